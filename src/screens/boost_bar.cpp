/*
 * Builds a row of small buttons for combat speed, gambits, guild bonuses and synergies. The speed
 * button is always there; the helpers for the other three look at the game first and add nothing
 * when they have nothing to show. All of them go through pill, which sets the common height and
 * text size. Their presses run later and refer to the Game, which must outlive the buttons.
 */
#include "screens/boost_bar.h"

#include "combat/combat.h"
#include "data/perks.h"
#include "data/seasons.h"
#include "look/styles.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "screens/guild/treasury.h"
#include "screens/navigation.h"
#include "screens/toasts.h"
#include "stage/widgets.h"
#include "words/lists.h"
#include "words/numbers.h"

namespace {

Button& pill(
    Box& row, Words const& words, ButtonStyle const& style, Art const& icon, float width, Action press,
    Where where = {})
{
    // The style is shared and comes in as const, so the larger text goes into a copy.
    ButtonStyle larger = style;
    larger.text.size = 18;
    Button& pill = row.button(words, larger, std::move(press), where);
    pill.icon(icon, 24).width(width).height(40).reach(4, 8);
    return pill;
}

void change_speed(Game& game)
{
    Settings& settings = game.state.settings;
    int const speed = settings.next_speed();
    settings.set_speed_pick(speed);
    std::string words = fill("Combat en vitesse x%d.", {speed});
    // The hint about the pass needs both: the press landed on the highest free speed, and the
    // player's own limit is no higher. With a higher limit the same speed is announced without it.
    if (speed == SPEED_FREE_MAX && settings.max_speed() == SPEED_FREE_MAX)
        words += " " + fill("La vitesse x3 vient avec le Pass de saison.", {});
    game.toasts.say(words);
}

// Whoever presses "Pause" may want the fight to stand still.
std::string gambits_rest(Text what)
{
    return std::string{what.str()} + "\n" +
        Words{"Le combat continue. Touchez Aventure, en bas, pour l'arrêter."}.str();
}

void toggle_gambits(Game& game)
{
    // This is the state after the press, so the toast below tells what now holds.
    bool const on = !game.state.gambits->gambits_enabled;
    game.state.gambits.set_gambits_enabled(on);
    game.state.save_soon();
    game.toasts.say(
        on ? Words{"Gambits activés : vos règles jouent toutes seules."}
           : gambits_rest("Gambits en pause : plus rien ne se lance tout seul."));
}

void gambit_switch(Box& row, Game& game)
{
    Gambits const& gambits = game.state.gambits;
    if (gambits.gambit_slot_count() == 0 || gambits.gambits_banned())
        return;
    bool const on = gambits->gambits_enabled;
    pill(
        row, on ? Text{"Auto"} : "Pause", on ? GREEN_PILL : PILL, on ? Art{"icon_gambits"} : Art{"icon_gambits_off"},
        112, [&game] { toggle_gambits(game); })
        .tip(
            on ? Words{"Gambits : vos règles jouent toutes seules"}
               : gambits_rest("Gambits en pause : rien ne se lance tout seul"));
}

void guild_badge(Box& row, Game& game)
{
    // The number on the badge counts the bonuses above zero, not their strength: bonuses of 5 %
    // and 10 % show 2, and the tip lists both.
    std::vector<std::string> lines;
    for (GuildBuffRow const& buff : guild_buffs())
        if (double const ratio = game.state.buffs.guild_buff(buff.id); ratio > 0)
            lines.push_back(fill("+%s %s", {percent_text(ratio), buff.gain}));
    if (!lines.empty())
        pill(row, std::to_string(lines.size()), PILL, {"icon_guild"}, 72, [&game] {
            game.go.open(TREASURY_PAGE);
        }).tip(colon(fill("Bonus de guilde", {}), joined(lines)));
}

void synergy_badge(Box& row, Game& game)
{
    std::vector<std::string> names;
    for (ActiveSynergy const& synergy : game.state.perks.active_synergies())
        names.push_back(fill("%s %d", {find_synergy(synergy.type)->name, synergy.members}));
    if (names.empty() || game.fight.raid_active())
        return;
    std::string const summary = colon(fill("Synergies", {}), joined(names, DOT));
    // The summary is captured by value because the press comes after this function has returned.
    // During a side run the press tells the synergies in a toast and stays on the screen instead
    // of opening the formation page.
    pill(row, std::to_string(names.size()), PILL, {"icon_formation"}, 72, [&game, summary] {
        if (game.state.waves.side_run_active())
            game.toasts.say(summary);
        else
            game.go.open(FORMATION_PAGE);
    }).tip(summary);
}

} // namespace

void boost_bar(Box& row, Game& game)
{
    Box& bar = row.row().gap(6);
    // The cast cuts off fractions, for the label and the colour alike: 1.5 would show as x1 on a
    // plain pill.
    auto const speed = static_cast<int>(game.state.settings.combat_speed());
    pill(
        bar, fill("x%d", {speed}), speed > 1 ? GREEN_PILL : PILL, {"icon_speed"}, 80, [&game] { change_speed(game); })
        .name("speed")
        .tip("Vitesse du combat");
    gambit_switch(bar, game);
    guild_badge(bar, game);
    synergy_badge(bar, game);
}
