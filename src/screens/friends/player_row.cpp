#include "screens/friends/player_row.h"

#include "data/achievements.h"
#include "look/styles.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "screens/raid/duo_card.h"
#include "stage/widgets.h"
#include "words/lists.h"
#include "words/typesetting.h"

namespace {

constexpr float FACE = 44;

} // namespace

std::string seen_text(KnownPlayer const& player, double now)
{
    constexpr long MINUTE = 60;
    constexpr long HOUR = 60 * MINUTE;
    if (player.online)
        return fill("en jeu", {});
    if (player.seen_at <= 0)
        return {};
    long const age = static_cast<long>(std::max(0.0, now - player.seen_at));
    if (age < MINUTE)
        return fill("vu à l'instant", {});
    if (age < HOUR)
        return fill("vu il y a %d min", {age / MINUTE});
    long const hours = age / HOUR;
    return hours < 24 ? fill("vu il y a %d h", {hours}) : fill("vu il y a %d j", {hours / 24});
}

Box& player_row(Box& list, Game& game, KnownPlayer const& player, bool is_friend)
{
    Box& row = list.key(player.token).row(STRIP).gap(10);
    ClassId const plays = player.class_id == ClassId::none ? ClassId::priest : player.class_id;
    Picture& face = row.picture({to_text(plays), "classes"}, FACE);
    if (is_friend && player.gift_waiting)
        face.picture({"icon_shard"}, 22).pin(1, 1, {4, 4});
    Box& texts = row.column().gap(0).grow();
    texts.text(player.name, {Face::bold, 18, Ink::text}).shrinks(14);
    std::string facts = fill("niv. %d", {player.level});
    if (player.best_wave > 0)
        append_part(facts, fill("vague max %d", {player.best_wave}), DOT);
    if (is_friend) {
        append_part(facts, seen_text(player, game.state.clock.now()), DOT);
        append_part(facts, bond_text(player).str(), DOT);
    }
    texts.text(with_groups_kept(facts), CAPTION).ink(is_friend && player.online ? Ink::heal : Ink::soft);
    if (Achievement const* const title = find_achievement(player.title); title && title->title)
        texts.text(title->name, CAPTION).ink(Ink::gold);
    return row;
}
