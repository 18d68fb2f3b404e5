#include "online/guild.h"

#include "player/game_state.h"
#include "player/profile.h"

Guild::Guild(Website& site, GameState const& state, Profile const& profile)
    : site_{site}, player_{state}, profile_{profile}
{}

Identity Guild::identity() const
{
    return {profile_->player_name, player_.healer.main_healer_class(), player_.healer->healer_level};
}

void Guild::refresh()
{
    Identity const me = identity();
    ask_state(
        {.path = "/api/guild?name=" + uri_encoded(me.name) + "&healer_class=" + std::string{to_text(me.class_id)} +
             "&healer_level=" + std::to_string(me.level)});
}

void Guild::wish(std::string_view path, GuildWish const& wish)
{
    ask_state({.method = HttpMethod::post, .path = std::string{path}, .body = json_of(wish)});
}

void Guild::ask_state(SiteRequest request)
{
    bool const only_looks = request.method == HttpMethod::get;
    question_ = ask(site_, std::move(request), Refuses::all_client_errors, [this, only_looks](Answer const& answer) {
        Connection const ends = std::exchange(question_, {}); // with this call: a listener may ask the next thing
        offline_ = answer.kind == Answer::Kind::offline;
        if (only_looks && offline_)
            return;
        if (!answer.ok())
            return failed(answer);
        state_ = read_as<GuildState>(answer.body);
        known_ = true;
    });
}

void Guild::enter_raid()
{
    ticket_ =
        ask(site_, {.method = HttpMethod::post, .path = "/api/guild/raid/ticket", .body = json_of(identity())},
            Refuses::all_client_errors, [this](Answer const& answer) {
                Connection const ends = std::exchange(ticket_, {});
                answer.ok() ? raid_opened(read_as<RaidEntrance>(answer.body)) : failed(answer);
            });
}
