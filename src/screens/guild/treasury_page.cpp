// The guild's treasury: bonuses for everybody, and upgrades that stay.
#include "data/table.h"
#include "look/marks.h"
#include "look/pips.h"
#include "online/online.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/guild/guild_parts.h"
#include "screens/guild/treasury.h"
#include "screens/navigation.h"
#include "screens/pages.h"
#include "words/numbers.h"

namespace {

// Seconds, the unit in which the time left of a buff is reckoned below.
constexpr double HOUR = 3600;
constexpr double SLACK = 60; // seconds
constexpr Art BLASON{"icon_guild"};
constexpr float BUTTON_WIDTH = 186;

constexpr std::array BUFFS{
    GuildBuffRow{GuildBuff::gold, "Bourse garnie", "+%s d'or", "or", {"icon_coin"}},
    GuildBuffRow{GuildBuff::xp, "Veillée d'étude", "+%s d'expérience", "expérience", {"icon_xp"}},
    GuildBuffRow{GuildBuff::heal, "Bénédiction", "+%s de soins", "soins", {"status_hot"}},
    GuildBuffRow{GuildBuff::hp, "Vigueur", "+%s de PV pour le groupe", "PV", {"status_shield"}},
};

struct UpgradeRow {
    GuildUpgrade id;
    Text name;
    Text effect;
    Art icon;
};
// The hall's effect takes a whole number (%d), the other two a percentage (%s). upgrade() picks
// the matching argument by id, so a new row needs the right placeholder for its branch there.
constexpr std::array UPGRADES{
    UpgradeRow{GuildUpgrade::hall, "La grande salle", "+%d places pour des membres par niveau", {"icon_team"}},
    UpgradeRow{GuildUpgrade::banner, "La bannière", "Bonus de guilde +%s plus forts par niveau", {"icon_season"}},
    UpgradeRow{GuildUpgrade::coffers, "Les coffres", "+%s de blasons par raid par niveau", {"icon_bag"}},
};
// The build stops if either table fails this check, so a row that is added or moved has to agree
// with its id.
static_assert(rows_match_ids(BUFFS) && rows_match_ids(UPGRADES));

// A row of both lists: its texts, to which its state is added, and the row itself for a button.
struct Wares {
    Box& row;
    Box& texts;
};
// Both lists are built from this, so their rows look alike. The caller adds state lines to `texts`
// and the button to `row`; these are references to boxes inside `list`, not copies.
Wares wares(Box& list, Art const& icon, Text name, std::string const& effect, bool lit)
{
    Box& row = guild_card(list, lit ? Paint{Ink::heal} : Paint{}).row().gap(12);
    row.picture(icon, 40);
    Box& texts = row.column().gap(3).grow();
    texts.text(name, {Face::display, 20, Ink::text, true});
    texts.text(effect, DETAIL);
    return {row, texts};
}

// Returns the button so that the caller can still disable it when the treasury falls short or a
// limit is reached.
Button& buy_button(Box& row, Words const& words, ButtonStyle const& style, Action buy)
{
    Button& button = row.button(words, compact(style), std::move(buy));
    button.icon(BLASON, 22).width(BUTTON_WIDTH).align(Align::centre);
    return button;
}

// Every member sees the effect and the time left; only those for whom leads() holds get as far as
// the button.
void buff(Box& list, Game& game, GuildBuffRow const& buff)
{
    Guild& guild = game.online->guild;
    GuildState const& state = guild.state();
    GuildRules const& rules = state.rules;
    int const cost = rules.buffs[buff.id].cost;
    double const left = guild.buff_left(buff.id);
    bool const runs = left > 0;
    std::string const effect = fill(buff.effect, {percent_text(state.buff_bonus(buff.id))});
    Wares const shown = wares(list.key(buff.id), buff.icon, buff.name, effect, runs);
    tag(shown.texts.row(), runs ? Words{fill("Actif encore %s", {duration_text(left)})} : Words{"Inactif"},
        runs ? Ink::heal : Ink::soft);
    if (!guild.leads())
        return;
    // A purchase must fit under the limit as a whole. With 24 h a purchase and a limit of 72 h, 48
    // h left still allows one, 49 h does not. The minute of slack keeps a few seconds too many,
    // such as 48 h and 30 s, from blocking a purchase that is meant to fit exactly.
    bool const has_room = left + rules.buff_hours * HOUR <= rules.buff_max_hours * HOUR + SLACK;
    // Pressing only sends an order with the buff's id. Nothing is deducted here; the cost and the
    // time are read from the guild's state whenever the row is built.
    buy_button(
        shown.row, runs ? fill("+%d h · %d", {rules.buff_hours, cost}) : fill("Activer · %d", {cost}), MAIN_BUTTON,
        [&guild, id = buff.id] { guild.order(GuildAct::buff, {.buff = id}); })
        .enabled(state.treasury.blasons >= cost && has_room);
}

void upgrade(Box& list, Game& game, UpgradeRow const& track)
{
    Guild& guild = game.online->guild;
    GuildTreasury const& treasury = guild.state().treasury;
    GuildRules::Upgrade const& rule = guild.state().rules.upgrades[track.id];
    int const level = treasury.upgrades[track.id];
    // There is one cost for each level that can be bought, so the length of the list is also the
    // highest level.
    int const levels = static_cast<int>(rule.costs.size());
    // The hall's step is a number of places and is cut to a whole number; the steps of the others
    // are shares and are written as percentages.
    std::string const effect = track.id == GuildUpgrade::hall ? fill(track.effect, {static_cast<int>(rule.step)})
                                                              : fill(track.effect, {percent_text(rule.step)});
    Wares const shown = wares(list.key(track.id), track.icon, track.name, effect, level > 0);
    Box& state = shown.texts.row().gap(10);
    PipBar& pips = state.add<PipBar>();
    // At least one pip is asked for, even when the rules list no costs.
    pips.show(std::max(1, levels), level);
    pips.paints(Ink::heal_fill, Ink::border).height(10).width(110).align(Align::centre);
    state.text(fill("Niveau %d / %d", {level, levels}), CAPTION).ink(level > 0 ? Ink::heal : Ink::soft);
    if (!guild.leads())
        return;
    // This has to return before the cost is looked up: at the highest level, costs[level] would
    // lie past the end.
    if (level >= levels) {
        shown.row.button("Maximum", compact(MAIN_BUTTON), {}).enabled(false).width(BUTTON_WIDTH).align(Align::centre);
        return;
    }
    // Levels count from 0, so the current level is the index of the next one's price: at level 1,
    // costs[1] is what level 2 costs.
    int const cost = rule.costs[static_cast<std::size_t>(level)];
    buy_button(shown.row, fill("Améliorer · %d", {cost}), ACCENT_BUTTON, [&guild, id = track.id] {
        guild.order(GuildAct::upgrade, {.upgrade = id});
    }).enabled(treasury.blasons >= cost);
}

void purse(Box& page, Game& game)
{
    Guild const& guild = game.online->guild;
    Box& row = guild_card(section(page, "Le trésor")).row().gap(12);
    row.picture(BLASON, 48);
    Box& texts = row.column().gap(2).grow();
    texts.text(fill("%d blasons", {guild.state().treasury.blasons}), STATUS).ink(Ink::gold).flashes();
    texts.text(
        guild.leads() ? Text{"Les raids le remplissent ; vous le dépensez en bonus pour toute la guilde."}
                      : "Le chef dépense le trésor pour toute la guilde.",
        CAPTION);
    // The rules are read when the button is pressed, not when the page is built, so the text
    // follows the guild's state of that moment.
    row.button(
           "Règles", PILL,
           [&game] { game.dialogs.tell("Le trésor", treasury_rule(game.online->guild.state().rules)); })
        .width(104);
}

void treasury_page(Box& page, Game& game)
{
    // guild_head() decides whether the rest is built; when it returns false, neither the treasury
    // nor the lists are added.
    if (!guild_head(page, game))
        return;
    purse(page, game);
    GuildRules const& rules = game.online->guild.state().rules;
    Box& pair = side_by_side(page, game);
    Box& buffs = section(pair, "Bonus de guilde");
    buffs.text(
        fill(
            "Pour tous les membres, dans l'aventure (ni épreuve, ni donjon, ni raid). Chaque achat ajoute %d h, "
            "jusqu'à %d h d'avance.",
            {rules.buff_hours, rules.buff_max_hours}),
        CAPTION);
    for (GuildBuffRow const& row : BUFFS)
        buff(buffs, game, row);
    Box& upgrades = section(pair, "Améliorations");
    for (UpgradeRow const& row : UPGRADES)
        upgrade(upgrades, game, row);
}

} // namespace

// The span points into a constant table that lives as long as the program, so callers may keep it
// or pointers to its rows.
std::span<GuildBuffRow const> guild_buffs()
{
    return BUFFS;
}

std::string treasury_rule(GuildRules const& rules)
{
    std::vector<std::string> factors;
    // One factor for each entry, in the order of the rules. The sentence speaks of 1 to 4 healers,
    // so the entries are expected to start with a single healer and to be four.
    for (double const factor : rules.group)
        factors.push_back("×" + decimal(factor));
    return fill(
        "Les raids remplissent le trésor, bien plus à plusieurs (%s de 1 à 4 soigneurs). Chaque jour, le meilleur "
        "raid paie ; un raid meilleur encore ne paie que la différence.",
        {joined(factors, DOT)});
}

void running_buffs(Box& page, Game& game)
{
    Guild const& guild = game.online->guild;
    // The running buffs are gathered first, because the section with its heading must not appear
    // when there are none.
    std::vector<GuildBuffRow const*> running;
    for (GuildBuffRow const& buff : BUFFS)
        if (guild.buff_left(buff.id) > 0)
            running.push_back(&buff);
    if (running.empty())
        return;
    Box& chips = section(page, "Bonus de guilde actifs").wrap().gap(8);
    // The inner fill() puts the bonus into the buff's own text, as in "+5 % d'or"; the outer one
    // adds the time left. Each chip leads to the treasury page.
    for (GuildBuffRow const* const buff : running)
        chips.key(buff->id)
            .button(
                fill(
                    "%s · %s",
                    {fill(buff->effect, {percent_text(guild.state().buff_bonus(buff->id))}),
                     duration_text(guild.buff_left(buff->id))}),
                button_of(BRASS, 48, 16, IN_PILL), [&game] { game.go.open(TREASURY_PAGE); })
            .icon(buff->icon, 24);
}

Page const TREASURY_PAGE{
    .name = "Trésor",
    .icon = {"icon_bag"},
    .place = Place::guild,
    .columns = 2,
    .show = treasury_page,
    .hidden = has_no_guild,
};
