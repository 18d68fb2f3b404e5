// The player's guild. Pages show `state()` and ask for what the player wishes; the answer is the new state. What she
// did and the website does not know yet stands in it already, and goes out again until the website has heard it.
#pragma once

#include "online/claim.h"
#include "wire/guild.h"

class GameState;

enum class GuildAct : std::uint8_t {
    look,
    found,
    join,
    leave,
    open,
    code,
    exclude,
    role,
    hand_over,
    change_class,
    horn,
    buff,
    upgrade,
    objective,
    enter_raid,
    invite,
    count
};

class Guild {
public:
    Guild(Website& site, GameState& state, Profile& profile);

    void frame(double seconds); // only while a party plays: what is paid needs its purse
    void watch();               // a page shows the guild: it is asked for more often
    void note_visit();          // the player has seen its pages: the day's notice has done its work

    Identity identity() const; // as the website is told who plays

    // To show
    GuildState const& state() const { return shown_; }
    bool is_known() const { return known_; }     // the website has told it once
    bool is_offline() const { return offline_; } // the state is as last seen
    bool is_looking() const { return calls_[static_cast<std::size_t>(Call::look)] != nullptr; }
    bool is_entering_raid() const { return calls_[static_cast<std::size_t>(Call::ticket)] != nullptr; }
    bool is_wishing() const { return calls_[static_cast<std::size_t>(Call::wish)] || founding_.is_out(); }
    bool is_claiming() const { return objective_.is_out(); }
    bool leads() const { return ::leads(shown_.me.role); }
    bool can_check_in() const;
    double buff_left(GuildBuff kind) const; // seconds
    int shards_waiting() const;             // the week's goal pays them
    bool notice_due() const;                // something waits there for the player

    // What players wish. One wish at a time: another one meanwhile is dropped
    void refresh();
    void found(std::string name);
    void join(std::string_view code); // as somebody typed it
    void join(int guild);             // one that is listed
    void leave();
    void order(GuildAct act, GuildOrder const& order); // only leaders and officers may
    void sound_horn();

    void check_in(int slot);
    void add_waves(int waves); // only those of the adventure count
    void claim_objective();
    void enter_raid();                     // `raid_opened` tells the way in
    void invite(std::vector<int> members); // `invitation_signed` brings what the raid server wants to see

    Signal<> told;                               // a new state
    Signal<std::string const&> lost;             // the guild of this name, without having left it
    Signal<GuildAct, std::string const&> failed; // with the website's reason, "offline" or "server"
    Signal<int, int> pot_paid;                   // shards, days
    Signal<int> objective_paid;                  // shards
    Signal<RaidEntrance const&> raid_opened;
    Signal<SignedTicket const&> invitation_signed;

private:
    enum class Call : std::uint8_t { look, wish, check_in, ticket, invitation, count };

    bool may_ask(GuildAct act); // who joins or founds needs a name
    void ask(Call call, SiteRequest request, Hear hear);
    void wish(GuildAct act, std::string body, std::function<void()> then = {});
    void fail(GuildAct act, Answer const& answer);

    void take(Json const& body);
    void send_what_waits();
    void send_check_in();
    void send_waves();
    void forget_waves();
    void claim_pot();
    void pay();
    void take_founding(Claim::Paid const& founding);
    void take_objective(Claim::Paid const& paid);
    void take_waves(Claim::Paid const& counted);
    void restore(); // what this player last saw of it
    void keep();    // so that the next start can show it
    void show();
    int waves_waiting() const;

    Website& site_;
    GameState& state_;
    Profile& profile_;
    PlayerId whose_;    // the player of whom all this tells
    GuildState told_{}; // as the website told it
    std::string day_;   // when it did
    GuildState shown_{};
    std::string shown_day_;
    bool known_ = false;
    bool offline_ = false;
    double since_look_;
    double since_watched_;
    double played_at_ = 0; // the last frame, by the website's clock
    Claim founding_;       // pays nobody, but costs: neither nothing nor twice
    Claim pot_;
    Claim objective_;
    Claim waves_;
    bool founds_ = false; // the player has just asked for it, and hears how it went
    bool claims_ = false; // she has just asked for what the week's goal pays
    std::array<Connection, static_cast<std::size_t>(Call::count)> calls_;
    struct { // from the treasury: whoever touches it again after a lost answer means the same one
        std::string what;
        std::string key;
    } purchase_;
};
