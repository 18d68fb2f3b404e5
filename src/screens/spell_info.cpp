/*
 * Fills the card of a held spell with its facts, its text, the learnt talents, the path's note and
 * what prevents casting it. spell_info() leads; it takes the healer's state from seat 0 and the
 * passing values, such as cost and rest, from the fight. An id without a spell definition is taken
 * for the tap heal, which tap_info() describes on its own. The helpers for talents and path add a
 * line only when they have something to say.
 */
#include "screens/spell_info.h"

#include "battle/spell_state.h"
#include "data/classes/dragon.h"
#include "look/figures.h"
#include "look/styles.h"
#include "player/game_state.h"
#include "screens/altar/spell_offer.h"
#include "screens/altar/spell_texts.h"
#include "screens/game.h"
#include "stage/widgets.h"
#include "words/lists.h"
#include "words/numbers.h"
#include "words/typesetting.h"

namespace {

// Rounds up, so that a small lack is not told as none: 0.2 becomes 1, and 2.3 becomes 3.
int raised(double amount)
{
    return static_cast<int>(std::ceil(amount));
}

void header(Box& card, Art const& art, Words const& name, Words const& facts)
{
    Box& row = card.row().gap(12);
    row.picture(art, 56);
    Box& texts = row.column().gap(0).grow();
    texts.text(name, {Face::display, 26, Ink::gold, true});
    texts.text(with_groups_kept(facts.str()), DETAIL);
}

std::string price(Combat const& fight, Spell const& spell)
{
    // Faith comes first: a spell that costs it shows no other price here.
    if (spell.faith > 0)
        return fill("%d Foi", {static_cast<int>(spell.faith)});
    // The cost as the fight has it now, not the one in the spell's data. Anything below 1 reads as
    // free, so 0.6 gives "sans coût".
    double const cost = fight.spell_cost_now(spell);
    Text const resource = fight.seat_at(0).loadout->healer.resource_rule().word;
    return cost >= 1 ? fill("%d %s", {Amount{cost}, resource}) : fill("sans coût", {});
}

// Rank, price, time and rest, in one line.
std::string spell_facts(Combat const& fight, Spell const& spell)
{
    GameState const& her = *fight.seat_at(0).loadout;
    std::string text;
    // All facts pass through here, so a fact that does not apply is simply not added and the
    // separators are left to append_part.
    auto const add = [&text](std::string const& fact) { append_part(text, fact, DOT); };
    if (takes_ranks(spell))
        add(fill("Rang %d", {her.spells.spell_rank(spell.id)}));
    add(price(fight, spell));
    // The cast drops the fraction: 2.7 is told as 2, and a price below one soul adds no fact.
    if (int const souls = static_cast<int>(her.spells.spell_souls(spell)); souls > 0)
        add(fill("%d Âme%s", {souls, plural(souls)}));
    if (is_form_spell(spell))
        add(fill("Souffle plein", {}));
    double const cast = her.spells.spell_cast_time(spell);
    add(cast > 0 ? fill("incantation %s", {seconds_text(cast)}) : fill("instantané", {}));
    add(fill("recharge %s", {seconds_text(her.spells.spell_cooldown(spell))}));
    return text;
}

// Why it cannot be cast now.
std::vector<std::string> spell_blockers(Combat const& fight, Spell const& spell)
{
    // The reasons add up, since a spell can be resting and too dear at once. An empty list means
    // that none of these checks holds it back.
    Seat const& seat = fight.seat_at(0);
    Shortage const lacks = shortage(fight, spell);
    std::vector<std::string> reasons;
    // A rest that is almost over is still told as LEAST_TOLD, so the line does not count down to
    // zero while the spell is blocked.
    if (double const left = seat.cooldowns.left(spell.id); left > 0)
        reasons.push_back(fill("Recharge : %s", {seconds_text(std::max(LEAST_TOLD, left))}));
    // A negative index means that no enemy cast can be interrupted at present.
    if (spell.kind == SpellKind::interrupt && fight.interruptible_cast_index() < 0)
        reasons.push_back(fill("Aucun ennemi n'incante", {}));
    // Blood and resource exclude each other in the list: when blood is short, a lack of the
    // resource is not told as well.
    if (lacks.blood)
        reasons.push_back(fill("Trop peu de sang", {}));
    else if (lacks.resource > 0)
        reasons.push_back(
            fill("Il manque %d %s", {Amount{std::ceil(lacks.resource)}, seat.loadout->healer.resource_rule().word}));
    if (lacks.souls > 0)
        reasons.push_back(fill("Manque %d Âme%s", {raised(lacks.souls), plural(raised(lacks.souls))}));
    if (lacks.faith > 0)
        reasons.push_back(fill("Il manque %d Foi", {raised(lacks.faith)}));
    if (lacks.breath > 0)
        reasons.push_back(fill("Il manque %d de Souffle", {raised(lacks.breath)}));
    return reasons;
}

void learnt_talents(Box& card, GameState const& her, SpellId spell)
{
    std::string text;
    // Walks the tree of this class for this spell and strings the learnt talents into one
    // paragraph, each as name and description. With none learnt the card gets no line.
    for (Talent const& talent : talent_tree(her.healer->healer_class, spell))
        if (her.talents.has_talent(talent.id))
            append_part(text, colon(talent.name.str(), talent_desc(talent)), " ");
    if (!text.empty())
        card.text(fill("Talents : ", {}) + text, DETAIL).ink(Ink::shard);
}

// What the healer's path makes of the spell.
void path_note(Box& card, GameState const& her, SpellId spell)
{
    HealerPath const* const path = her.path.path();
    // True for the spell that the path's ultimate replaces. Once the ultimate is active, the
    // announcement below would be out of date, so the note is dropped.
    bool const is_last = path && spell == path->ultimate.id;
    if (!path || (is_last && her.spells.ultimate_active()))
        return;
    std::string text;
    // The text is assigned, not appended: if a path had two notes for one spell, the later one
    // would stand.
    for (HealerPath::Note const& note : path->notes)
        if (note.spell == spell)
            text = note.text.str();
    // Follows the path's own note if there is one, otherwise stands alone. French sets a space
    // before the semicolon, hence the choice by language; the full stop is added once, at the end.
    if (is_last)
        append_part(
            text, fill("devient %s au niveau %d", {path->ultimate.name, SPEC_ULTIMATE_LEVEL}),
            spoken_language() == LanguageId::fr ? " ; " : "; ");
    if (!text.empty())
        card.text(colon(path->name.str(), text) + ".", DETAIL).ink(Ink::gold);
}

void tap_info(Box& card, GameState const& her)
{
    Healer const& healer = her.healer;
    Amount const cost{healer.tap_mana_cost()};
    // The tap heal is ranked as a healer upgrade, not among the spells, so spell_facts() cannot
    // describe it.
    int const rank = healer.healer_upgrade_level(HealerUpgradeId::tap);
    header(
        card, {"tap", "spells"}, "Petit soin",
        fill("Rang %d · %d %s · instantané · sans recharge", {rank, cost, healer.resource_rule().word}));
    card.text(tap_text(her), BODY);
    learnt_talents(card, her, SpellId::tap);
    card.text("Pas de case dans la barre de sorts : il s'améliore à l'autel, page Sorts.", DETAIL);
}

} // namespace

void spell_info(Box& card, Game& game, SpellId id)
{
    GameState const& her = *game.fight.seat_at(0).loadout;
    // Null is a normal answer here, not a failure: it selects the tap heal's card.
    Spell const* const spell = her.spells.spell_def(id);
    if (!spell)
        return tap_info(card, her);

    // Decides three things: a locked spell shows its unlock level instead of facts, its plain
    // description instead of the text worked out for this healer, and no reasons at the end.
    bool const open = her.spells.is_spell_unlocked(*spell);
    header(
        card, spell_art(*spell), spell->name,
        open ? spell_facts(game.fight, *spell) : fill("Se débloque au niveau %d", {spell->unlock_level}));
    card.text(open ? Words{spell_text(her, *spell, cartomancer::draw_seconds(game.fight))} : spell->desc, BODY);
    learnt_talents(card, her, id);
    path_note(card, her, id);
    if (can_be_aimed(*spell))
        card.text("Glissez le sort sur un héros pour choisir la cible.", DETAIL);
    card.text(
        fill(
            "Touchez un héros : petit soin (%d %s).",
            {Amount{her.healer.tap_mana_cost()}, her.healer.resource_rule().word}),
        DETAIL);
    if (open)
        for (std::string const& reason : spell_blockers(game.fight, *spell)) // last: nothing hops when they go
            card.text(reason, DETAIL).ink(Ink::danger);
}
