// The player's guild. Pages show `state()` and ask for what the player wishes; the answer is the new state.
#pragma once

#include "online/ask.h"
#include "wire/guild.h"

class GameState;
class Profile;

class Guild {
public:
    Guild(Website& site, GameState const& state, Profile const& profile);

    GuildState const& state() const { return state_; }
    bool is_known() const { return known_; } // the website has told it
    bool is_asking() const { return question_ != nullptr; }
    bool is_offline() const { return offline_; } // the state is as last seen

    void refresh();
    void found(std::string name) { wish("/api/guilds", {identity(), std::move(name)}); }
    void join(int guild) { wish("/api/guilds/join", {identity(), {}, guild}); }
    void open_raid() { wish("/api/guild/raid/open", {identity()}); }
    void enter_raid(); // `raid_opened` tells the way in

    Signal<Answer const&> failed; // or refused, by its reason
    Signal<RaidEntrance const&> raid_opened;

private:
    Identity identity() const;
    void wish(std::string_view path, GuildWish const& wish);
    void ask_state(SiteRequest request);

    Website& site_;
    GameState const& player_;
    Profile const& profile_;
    GuildState state_;
    bool known_ = false;
    bool offline_ = false;
    Connection question_;
    Connection ticket_;
};
