// What belongs to the device and not to one game: who the player is, sound and screen, mail, scores to be sent.
// The request secret in it signs the player's requests: its file is readable by its owner alone, and nothing logs it.
#pragma once

#include "base/signal.h"
#include "foundations/user_files.h"
#include "player/belongings.h"
#include "player/mail.h"
#include "player/scores.h"
#include "wire/identity.h"

// What the website has not heard yet goes out again until it has. Each belongs to the player who did it.
struct GuildCheckIn {
    PlayerId player_id;
    std::string day; // empty: none waits
    int slot = 0;    // whom she trained

    void fields(Fields& f);
};
struct GuildWaves { // cleared for the guild's weekly goal
    PlayerId player_id;
    int waves = 0;

    void fields(Fields& f);
};
struct OpenClaim { // a call that pays
    PlayerId player_id;
    std::string path;
    std::string key; // by which the website knows it again
    std::string body;

    void fields(Fields& f);
};

struct ProfileData {
    PlayerId player_id;
    std::string player_secret;
    std::string player_name; // empty: not chosen
    bool name_prompted = false;
    double music_volume = 1;
    double sound_volume = 1;
    std::string music_pinned; // a track, the mark of the shuffle, or empty
    bool battery_saver = false;
    bool keep_screen_on = true;
    std::string news_seen; // the version whose news were read
    Belongings belongings;
    Json guild_cache; // as the website last told it
    GuildCheckIn guild_checkin;
    GuildWaves guild_waves;
    std::string guild_seen_day; // when its page was last looked at
    std::vector<OpenClaim> claims;
    int guild_raid_reminded = 0;
    ClassId raid_class{};
    IdList<SpellId> raid_spells;
    int last_duo = 0;      // that the player has entered; 0: none, or she was in a raid since
    std::string last_mate; // her friend in the last duo

    void fields(Fields& f);
};

class Profile {
public:
    explicit Profile(UserFiles const& files) : files_{files} {}

    Mailbox mail;
    ScoreQueue scores;
    Signal<> changed; // sound, pace of the frames and screen follow

    ProfileData const* operator->() const { return &data_; }
    ProfileData const& operator*() const { return data_; }
    ProfileData& edit(); // the owner writes the file at the end of the frame
    ProfileData& count() // after the game's next save: what happens all the time
    {
        counted_ = true;
        return data_;
    }
    void keep_counts() { save_wanted_ |= std::exchange(counted_, false); }

    void load_profile(); // draws id and secret when they are missing
    bool save_profile(); // now
    bool take_save_wish();

    bool set_player_name(std::string_view name);
    void mark_name_prompted();
    void adopt_player_id(PlayerId const& id); // from a save of another device
    void note_raid_reminded(int raid_id);
    void queue_trial_record(GameState const& state); // of a player with a name

    std::vector<ClassId> raid_classes(GameState const& state) const;
    ClassId raid_healer_class(GameState const& state) const; // chosen, or the main game's

private:
    UserFiles const& files_;
    ProfileData data_;
    bool save_wanted_ = false;
    bool counted_ = false;
};
