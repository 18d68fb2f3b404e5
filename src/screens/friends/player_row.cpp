/*
 * Builds the row that stands for another player: class emblem, name, a line of facts and a title
 * if there is one. Friends get more than strangers: the gift badge, when they were last seen and
 * the bond. The caller receives the row and adds its buttons.
 */
#include "screens/friends/player_row.h"

#include "data/achievements.h"
#include "look/styles.h"
#include "player/game_state.h"
#include "screens/class_looks.h"
#include "screens/game.h"
#include "screens/raid/duo_card.h"
#include "stage/widgets.h"
#include "words/ago.h"
#include "words/lists.h"
#include "words/typesetting.h"

namespace {

constexpr float FACE = 44;

} // namespace

std::string seen_text(KnownPlayer const& player, double now)
{
    if (player.online)
        return fill("en jeu", {});
    return ago_text(
        {.now = "vu à l'instant", .minutes = "vu il y a %d min", .hours = "vu il y a %d h", .days = "vu il y a %d j"},
        player.seen_at, now);
}

Box& player_row(Box& list, Game& game, KnownPlayer const& player, bool is_friend)
{
    // The player's token is the key, so a row stays tied to its player when the order of the list
    // changes.
    Box& row = list.key(player.token.text).row(STRIP).gap(10);
    Picture& face = row.picture(class_emblem(player.class_id), FACE);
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
    // The title must be a known achievement and one that carries a title; otherwise the line is
    // left out.
    if (Achievement const* const title = find_achievement(player.title); title && title->title)
        texts.text(title->name, CAPTION).ink(Ink::gold);
    return row;
}
