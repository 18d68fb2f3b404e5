/*
 * Builds the sheet of one bestiary family: portrait, bonus, members, healing grades and three
 * chapters. The tier reached decides what is told: story(), techniques() and weak_point() open at
 * tiers 1, 2 and 3, and until then promise() names the kills needed and the bonus to come.
 * open_family() only records the choice; the page that holds it then calls family_sheet() on each
 * build for as long as a family is chosen.
 */
#include "screens/journal/family_sheet.h"

#include "battle/banner.h"
#include "data/enemies.h"
#include "look/figures.h"
#include "look/marks.h"
#include "look/sprites.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "screens/journal/creature.h"
#include "screens/popup.h"
#include "stage/widgets.h"
#include "words/numbers.h"

namespace {

constexpr float WIDTH = 600;
constexpr int IN_A_ROW = 3;
constexpr TextStyle NAME{Face::display, 26, Ink::gold, true};
constexpr TextStyle GRADE{Face::bold, 18};

std::string vanquished(int count)
{
    return fill("%s vaincu%s", {grouped(count), agree(plural(count))});
}

Words name_of(Enemy const& enemy)
{
    return fill("%s", {enemy_name({enemy.id})});
}

bool is_boss(Enemy const& enemy)
{
    // Compared by id, so it doesn't matter whether the member and the boss list share the same
    // object.
    auto const is_it = [&enemy](Enemy const& other) { return other.id == enemy.id; };
    return std::any_of(bosses().begin(), bosses().end(), is_it) ||
        std::any_of(dungeon_bosses().begin(), dungeon_bosses().end(), is_it);
}

void head(Box& card, Game& game, BestiaryFamily const& family, Action const& close)
{
    int const kills = game.state.bestiary.bestiary_count(family.id);
    Box& row = card.row().gap(14);
    family_portrait(row, game, family, 96);
    Box& texts = row.column().gap(2).grow();
    texts.text(kills > 0 ? Words{family.name} : "???", NAME);
    texts.text(
        fill(
            "Palier %d / %d · %s", {game.state.bestiary.bestiary_tier(family.id), BESTIARY_TIERS, vanquished(kills)}),
        CAPTION);
    row.button("Fermer", PILL, close).width(120);
}

void bonus(Box& body, int tier)
{
    // Both tables are indexed by the tier itself, so entry 0 stands for a family without any tier
    // yet.
    int const damage = whole_percent(BESTIARY_TIER_DAMAGE[tier]);
    int const guard = whole_percent(BESTIARY_TIER_GUARD[tier]);
    // Damage alone decides whether there is a bonus to show, so a tier with guard must have damage
    // as well. Guard is added only once it is above zero.
    if (damage == 0) {
        body.text("Aucun bonus pour l'instant.", BODY).ink(Ink::soft);
        return;
    }
    std::string text = fill("Contre eux : dégâts +%d %%", {damage});
    if (guard > 0)
        text += fill(" · dégâts subis -%d %%", {guard});
    body.text(text, BODY).ink(Ink::heal);
}

void parade(Box& body, Game& game, std::vector<Enemy const*> const& members)
{
    body.text("Membres", SUBHEAD);
    Box& cells = body.grid(IN_A_ROW).gap(6);
    for (Enemy const* member : members) {
        Box& cell = cells.column().gap(2);
        // show() follows at once, because a Creature has no sheet to draw from until then.
        cell.add<Creature>().show(game.sprites, enemy_figure(member->id));
        cell.text(name_of(*member), CAPTION).centred();
    }
}

void grades(Box& body, Game const& game, std::vector<Enemy const*> const& members)
{
    bool has_boss = false;
    bool graded = false;
    for (Enemy const* member : members) {
        if (!is_boss(*member))
            continue;
        // The heading is written with the first boss found, so a family without bosses gets no
        // section at all.
        if (!std::exchange(has_boss, true))
            body.text("Notes de soin", SUBHEAD);
        Grade const grade = game.state.bestiary.boss_grade(member->id);
        // A single graded boss is enough: the explanation at the end is only for players who have
        // no grade in this family yet.
        graded = graded || grade != Grade::none;
        // A boss without a grade keeps its row, with a dash and the waiting colour.
        Paint const ink = grade == Grade::none ? Paint{Ink::waiting} : grade_colour(grade);
        Box& row = body.key(member->id).row().gap(10);
        Box& pill =
            row.column({.inside = {8, 3, 8, 5}, .fill = Ink::card_body, .line = ink, .line_width = 2, .radius = 12});
        pill.width(40).height(30);
        pill.text(grade == Grade::none ? std::string{"-"} : std::string{to_text(grade)}, GRADE).ink(ink).centred();
        row.text(name_of(*member), DETAIL).lines(1).grow();
    }
    if (has_boss && !graded)
        body.text(
            "Chaque boss vaincu reçoit une note de soin, de S à C : personne à terre, peu de soins en trop, coups "
            "signature tenus.",
            CAPTION);
}

// Returns the new part so that the call can be passed straight on to the function that fills it.
Box& chapter(Box& body, Words const& title, Where where = {})
{
    Box& part = body.column({}, where).gap(4);
    part.text(title, SUBHEAD);
    return part;
}

// What a tier will tell. `words` takes the kills that it needs and the bonus held then.
void promise(Box& part, BestiaryFamily const& family, int tier, Text words)
{
    // Tier 2 is announced by its guard, the others by their damage, which has to match the wording
    // that each caller passes in.
    double const bonus = tier == 2 ? BESTIARY_TIER_GUARD[tier] : BESTIARY_TIER_DAMAGE[tier];
    // Thresholds are stored from index 0, so tier 1 needs tiers[0] kills. `tier` must therefore be
    // at least 1. `words` must hold %s for the kills first, then %d for the bonus.
    int const kills = family.tiers[static_cast<std::size_t>(tier - 1)];
    part.text(fill(words, {vanquished(kills), whole_percent(bonus)}), CAPTION);
}

void story(Box& part, BestiaryFamily const& family, int tier)
{
    if (tier >= 1)
        part.text(family.lore, DETAIL);
    else
        promise(part, family, 1, "Palier 1 (%s) : son histoire et +%d %% de dégâts.");
}

void techniques(Box& part, BestiaryFamily const& family, int tier)
{
    // Below tier 2 the techniques are not even looked up; only the promise is written.
    if (tier < 2)
        return promise(part, family, 2, "Palier 2 (%s) : ses techniques et -%d %% de dégâts subis.");
    for (std::string const& line : bestiary_mechanics(family.id))
        part.text(line, DETAIL);
}

void weak_point(Box& part, BestiaryFamily const& family, int tier)
{
    if (tier >= 3)
        part.text(family.tip, DETAIL);
    else
        promise(part, family, 3, "Palier 3 (%s) : son point faible et +%d %% de dégâts.");
}

} // namespace

void open_family(Game& game, FamilyId& shown, FamilyId family)
{
    // `shown` belongs to the calling page, which must keep it between builds; setting it is what
    // makes the sheet appear.
    shown = family;
    game.state.bestiary.mark_bestiary_seen(family);
}

void family_portrait(Box& row, Game& game, BestiaryFamily const& family, float side, Where where)
{
    Figure const figure = enemy_figure(family.portrait);
    bool const met = game.state.bestiary.bestiary_count(family.id) > 0;
    Portrait& picture = row.add<Portrait>(where);
    picture.show(game.sprites.likeness(figure.folder), side);
    // A family that was never beaten keeps its shape but is darkened to a silhouette. The figure's
    // own tint is multiplied in, not replaced.
    picture.art_tint(met ? figure.tint : figure.tint * silhouette(game.stage.theme())).mirrored();
}

void family_sheet(Box& page, Game& game, FamilyId id, Action const& close)
{
    // An id that belongs to no family adds nothing to the page, not even an empty popup.
    BestiaryFamily const* const family = find_family(id);
    if (!family)
        return;
    int const tier = game.state.bestiary.bestiary_tier(id);
    std::vector<Enemy const*> const members = family_members(id);
    // The same action goes to the popup and to the button in the head, so both ways of closing
    // clear the page's choice.
    Box& card = popup(page, game, WIDTH, close);
    head(card, game, *family, close);
    Scroll& body = card.scroll();
    body.gap(10);
    bonus(body, tier);
    // The members stay hidden until the first tier. The grades further down don't depend on the
    // tier, so bosses are named there even before it.
    if (tier >= 1)
        parade(body, game, members);
    story(chapter(body, "Histoire"), *family, tier);
    techniques(chapter(body, "Techniques"), *family, tier);
    grades(body, game, members);
    weak_point(chapter(body, "Point faible"), *family, tier);
}
