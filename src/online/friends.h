// The player's friends, as the website keeps them: requests in both directions, a gift a day for each, and what
// players see of each other. The website's list also tells of the day's duo.
#pragma once

#include "online/claim.h"
#include "wire/friends.h"

#include <map>

class GameState;
class Profile;
class PublicProgress;

class Friends {
public:
    Friends(Website& site, PublicProgress& progress, GameState& state, Profile& profile)
        : site_{site}, progress_{progress}, state_{state}, profile_{profile}, gifts_{site, profile, CLAIM_GIFTS}
    {}

    void frame(double seconds);
    void refresh();
    void watch(); // a page shows them: they are asked for more often, since a friend may wait

    void ask_friend(KnownPlayer const& player);
    void accept(KnownPlayer const& player);
    void part(KnownPlayer const& player); // ends a friendship or a request, whoever asked
    void give(KnownPlayer const& player);
    void give_all();
    void claim_gifts(); // `claimed` answers
    void search(std::string const& name);
    void look_at(SpeakerToken const& token);

    // To show
    FriendList const& list() const { return list_; }
    bool is_known() const { return known_; } // the website has told it
    bool is_looking() const { return question_ != nullptr; }
    bool has_failed() const { return failed_; }
    bool is_full() const { return list_.size() >= static_cast<std::size_t>(FRIENDS_MAX); }
    bool is_busy(SpeakerToken const& token) const { return calls_.contains(token); }
    bool gives_all() const { return is_busy(ALL); }
    bool claims_gifts() const { return gifts_.is_out(); }

    template <class T>
    struct Look {         // what the player looks up
        std::string at{}; // whose token, or which name
        bool asks = false;
        std::optional<T> found{}; // nothing: not yet, or the website has not answered
    };
    Look<FoundPlayers> const& found() const { return found_; }
    Look<PlayerProfile> const& profile() const { return seen_; }

    // To tell
    Signal<> told;                         // a new list
    Signal<std::string const&> befriended; // by name, as the next two
    Signal<std::string const&> asked;
    Signal<std::string const&> given;
    Signal<int> given_to_all;
    Signal<int> claimed; // soul shards
    Signal<Answer const&> failed;

private:
    inline static SpeakerToken const ALL{};
    using Done = std::function<void(Answer const&)>;
    void call(SpeakerToken const& token, SiteRequest request, Done done = {});
    void take_gifts(Answer const& answer);
    template <class T>
    void ask_for(Look<T>* look, Connection* question, SiteRequest request);
    void look_again(SpeakerToken const& token); // what this player and she are to each other has changed
    void ask_search();
    void ask_profile();

    Website& site_;
    PublicProgress& progress_;
    GameState& state_;
    Profile const& profile_;
    Claim gifts_;
    bool wants_gifts_ = false; // the player has asked: she hears of a failure
    PlayerId whose_;           // the player of whom the list tells
    FriendList list_;
    bool known_ = false;
    bool failed_ = false;
    Look<FoundPlayers> found_;
    Look<PlayerProfile> seen_;
    Connection question_;
    Connection search_;
    Connection look_;
    std::map<SpeakerToken, Connection> calls_; // by friend
    double until_refresh_ = 2;
};
