/*
 * Runs a hand of one card, drawn at random by a clock, by the wheel or by the class strike. A card
 * still held when the next is drawn is landed first if its cost can be met, and is lost otherwise.
 * Played cards pass through card, which settles whether the effect is grand, empties the hand and
 * lets the arcana act on one hero or on everybody. Boosts and tower shields left behind are read
 * by the stage functions near the end. Whoever changes the hand must also report it through
 * hand_changed.
 */
#include "combat/classes/cartomancer.h"

#include "combat/seat_line.h"
#include "combat/spells.h"
#include "player/classes/cartomancer.h"

namespace {

using A = Arcana;
using K = SpellKind;
using S = SpellId;
using T = TalentId;

// The only cards that can be drawn. The pool takes its capacity from here, so a new card needs no
// other size changed.
constexpr S CARDS[] = {S::strength, S::sun, S::tower, S::chariot};

// the hand

List<S, std::size(CARDS)> card_pool(Seat const& seat)
{
    List<S, std::size(CARDS)> pool;
    for (S card : CARDS) {
        Spell const* const spell = seat.loadout->spells.spell_def(card);
        // A card must exist in the loadout, be unlocked and be brought along; users of the pool
        // may rely on its definition being there.
        if (spell && seat.loadout->spells.is_spell_unlocked(*spell) && seat.brought(card))
            pool.add(card);
    }
    return pool;
}

// Does not report the change: callers do so once the new hand is settled, which spares a report of
// an empty hand in between.
void empty_hand(Seat& seat)
{
    seat.cartomancer.hand = S::none;
    seat.cartomancer.hand_grand = false;
}

// The card still in hand when the next one comes. The wheel that draws it is paid afterwards, so it must stay within
// her means.
void play_held_card(Seat& seat, bool by_wheel)
{
    Combat& fight = seat.fight;
    Spell const* const card = seat.loadout->spells.spell_def(seat.cartomancer.hand);
    if (!card || !fight.can_cast(*card, seat.index))
        return;
    Spell const* const wheel = by_wheel ? seat.loadout->spells.spell_def(S::wheel) : nullptr;
    // With 100 mana, a card for 30 and a wheel for 80, the card is not played, as 110 would be
    // owed. Drawn by the clock, the same card is played.
    double const owed = wheel ? fight.spell_cost_now(*wheel, seat.index) : 0;
    bool const affordable = seat.mana >= fight.spell_cost_now(*card, seat.index) + owed;
    if (affordable && !aim_of(order_for(seat, *card, nullptr, true)).refused())
        land_spell(seat, card->id, nullptr, true);
}

void draw(Seat& seat, bool by_wheel)
{
    Combat& fight = seat.fight;
    // Restarted first, so a draw from any origin delays the next one by the clock, even if the
    // pool turns out empty.
    seat.cartomancer.draw_clock = cartomancer::draw_seconds(fight);
    auto const pool = card_pool(seat);
    if (pool.empty())
        return;
    if (seat.cartomancer.hand != S::none) {
        play_held_card(seat, by_wheel);
        // Also drops a card that could not be played, so none is ever carried over.
        empty_hand(seat);
        // The card just landed may have won the fight. Then no new one is drawn, but the emptied
        // hand must still be shown.
        if (fight.over())
            return fight.hand_changed();
    }
    seat.cartomancer.hand = pool[fight.random.pick(pool.size())];
    // Only the wheel draws a card grand; others become so by their count.
    seat.cartomancer.hand_grand = by_wheel;
    fight.hand_changed();
}

// The clock stands still while the seat is down or has no card to draw.
void tick(Seat& seat, double step)
{
    if (!seat.stands() || card_pool(seat).empty())
        return;
    seat.cartomancer.draw_clock -= step;
    if (seat.cartomancer.draw_clock <= 0)
        draw(seat, false);
}

// what cards do

void give_buff(Seat& seat, HeroUnit& hero, A arcana, double ratio, double seconds)
{
    (arcana == A::strength ? hero.boosts.force : hero.boosts.chariot).lay(ratio, seconds);
    // The giver is noted for strength alone, as leech later asks that seat for its talent.
    if (arcana == A::strength)
        hero.boosts.force_by = seat.index;
}

// A grand card goes to all who stand and reports nobody. Otherwise it goes to the named hero or
// the best hitter, and the strength talent adds the next best. Only the first is returned, since a
// single target is reported.
HeroUnit* buff(Seat& seat, Spell const& card, HeroUnit* named, bool grand)
{
    Combat& fight = seat.fight;
    A const arcana = arcana_of(card.id);
    double const ratio = seat.loadout->spells.spell_power(card);
    double const seconds = seat.loadout->spells.spell_duration(card);
    if (grand) {
        for (HeroUnit& hero : fight.standing())
            give_buff(seat, hero, arcana, ratio, seconds);
        return nullptr;
    }
    HeroUnit* const target = named ? named : best_hitter(fight);
    HeroUnit* const next = arcana == A::strength && seat.has(T::strength_twin) ? best_hitter(fight, target) : nullptr;
    // Either may be null: nobody left to choose, or no talent for a second.
    for (HeroUnit* hero : {target, next})
        if (hero)
            give_buff(seat, *hero, arcana, ratio, seconds);
    return target;
}

HeroUnit* raise_tower(Seat& seat, Spell const& card, HeroUnit* named, bool grand)
{
    double const power = seat.loadout->spells.spell_power(card);
    if (grand) {
        seat.shield_all(power, source_of(card.id));
        return nullptr;
    }
    HeroUnit* const target = named ? named : seat.fight.shield_target();
    if (target)
        seat.shield(*target, power, source_of(card.id));
    return target;
}

// Grand raises the power and with it the linger, but not the scorch. The linger is a share of the
// heal made into a rate: 100 with a share of 0.3 over 6 seconds gives 5 a second.
void shine(Seat& seat, Spell const& card, bool grand)
{
    double const power = seat.loadout->spells.spell_power(card) * (grand ? GRAND_SUN_MULT : 1);
    for (HeroUnit& hero : seat.fight.standing()) {
        seat.heal(hero, power, source_of(card.id));
        if (seat.has(T::sun_rise))
            seat.lay_hot(hero, power * SUN_RISE_SHARE / SUN_RISE_SECONDS, SUN_RISE_SECONDS, source_of(card.id));
    }
    if (seat.has(T::sun_scorch))
        seat.strike_all(SUN_SCORCH_BLOWS);
}

// On whom it acted; null: on everybody, or on nobody.
HeroUnit* take_effect(Seat& seat, Spell const& card, HeroUnit* named, bool grand)
{
    switch (arcana_of(card.id)) {
    case A::strength:
    case A::chariot: return buff(seat, card, named, grand);
    case A::tower: return raise_tower(seat, card, named, grand);
    default: shine(seat, card, grand); return nullptr;
    }
}

// An order by rule is quietly unwanted when the card is not held, while a player's own order gets
// a reason.
Aim at_card(Order const& order)
{
    if (order.seat.cartomancer.hand == order.spell.id)
        return at_party(order);
    return order.by_rule() ? Aim{.unwanted = true} : Aim{.refusal = "Cette carte n'est pas en main."};
}

void card(Cast& cast)
{
    Seat& seat = cast.seat;
    Combat& fight = cast.fight;
    A const arcana = arcana_of(cast.spell.id);
    // Must be asked before the count and the hand change, because it reads both.
    bool const grand = cartomancer::will_be_grand(seat, cast.spell.id);
    // With grand on every third, the count goes 0, 1, 2; the third card finds 2 + 1 and is grand,
    // and the count returns to 0.
    if (!seat.cartomancer.hand_grand) // one that was drawn grand counts for nothing
        seat.cartomancer.arcana_counts[arcana] = grand ? 0 : seat.cartomancer.arcana_counts[arcana] + 1;
    empty_hand(seat);
    fight.hand_changed();
    fight.count(StatId::grand_arcana, grand);

    // A named hero who has fallen counts as not named, so the effect picks its own target.
    HeroUnit* const named = cast.named && cast.named->alive ? &fight.heroes[cast.named->index] : nullptr;
    HeroUnit const* const target = take_effect(seat, cast.spell, named, grand);
    // -1 stands for everybody as well as for nobody.
    cast.reported = target ? target->index : -1;
    fight.card_played(seat.index, arcana, cast.reported, grand);
}

// wheel and the ultimates that replace it

void wheel(Cast& cast)
{
    Seat& seat = cast.seat;
    if (seat.has(T::wheel_luck))
        seat.heal_all(WHEEL_LUCK_POWER * seat.healing(), cast.source());
    if (seat.has(T::wheel_fate))
        seat.strike_all(WHEEL_FATE_BLOWS);
    // Marks the new card as grand, and makes a card still held leave enough mana for the wheel.
    draw(seat, true);
}

// The strength of both boosts comes from the cards themselves; the power of this spell is how long
// they last, in seconds.
void world(Cast& cast)
{
    for (HeroUnit& hero : cast.fight.standing()) {
        give_buff(cast.seat, hero, A::strength, cast.seat.power_of(S::strength), cast.power);
        give_buff(cast.seat, hero, A::chariot, cast.seat.power_of(S::chariot), cast.power);
    }
}

// Lets each card of the pool act as grand without playing it: the hand, the counts and the draw
// clock stay as they are.
void magician(Cast& cast)
{
    for (S card : card_pool(cast.seat)) {
        cast.fight.count(StatId::grand_arcana);
        take_effect(cast.seat, *cast.seat.loadout->spells.spell_def(card), nullptr, true);
        cast.fight.card_played(cast.seat.index, arcana_of(card), -1, true);
    }
}

constexpr SpellRules SPELLS[] = {
    {K::card, at_card, card},
    {K::wheel, at_none, wheel},
    {K::world, at_party, world},
    {K::magician, at_party, magician},
};

// An additional draw, with all that comes with one: the held card is landed or lost and the clock
// starts anew.
void blade(Seat& seat, double&)
{
    draw(seat, false);
}

// The first draw has its own delay. The arcana counts are left as they are.
void wipe(Seat& seat)
{
    empty_hand(seat);
    seat.cartomancer.draw_clock = CARD_FIRST_DRAW;
    seat.fight.hand_changed();
}

void line(Seat& seat, SeatLine& line)
{
    Cartomancer& hers = seat.cartomancer;
    // Remembered because the line overwrites the hand when it is read, and the end compares the
    // two.
    S const hand = hers.hand;
    bool const was_grand = hers.hand_grand;
    // What is sent is whether the card will be grand, not just whether it was drawn so. The reader
    // stores it as drawn grand and then needs no counts.
    bool grand = cartomancer::will_be_grand(seat, hand); // also by count: only the server counts
    line.id("hand", hers.hand);
    line.flag("grand", grand);
    if (!line.reading())
        return;
    hers.hand_grand = grand;
    // Anything read that is not a card leaves an empty hand, without a stray grand flag.
    if (arcana_of(hers.hand) == A::none)
        empty_hand(seat);
    if (hers.hand != hand || hers.hand_grand != was_grand)
        seat.fight.hand_changed();
}

} // namespace

constexpr ClassRules cartomancer::RULES{
    .id = ClassId::cartomancer,
    .spells = SPELLS,
    .tick = tick,
    .strike = blade,
    .wipe = wipe,
    .line = line,
};

// Any seat with the talent protects, whoever gave the boost; leech below asks the giver instead.
void cartomancer::chariot_guard(Hit& hit)
{
    if (hit.hero.boosts.chariot.time > 0 && hit.fight.anyone_has(T::chariot_guard))
        hit.spare(CHARIOT_GUARD_RATIO, source_of(S::chariot));
}

// Acts only on the hit that breaks a tower shield. The two talents are looked up separately, so
// different seats may answer for them.
void cartomancer::tower(Hit& hit)
{
    if (!hit.broken || hit.shield != source_of(S::tower))
        return;
    if (Seat* const seat = hit.fight.first_with(T::tower_refuge))
        seat->heal(hit.hero, hit.hero.max_hp * TOWER_REFUGE_RATIO, hit.shield);
    if (Seat* const seat = hit.fight.first_with(T::tower_bolt))
        seat->strike(TOWER_BOLT_BLOWS);
}

// Raises cleave to at least this share and never lowers a larger one.
void cartomancer::trample(Blow& blow)
{
    if (blow.hero.boosts.chariot.time > 0 && blow.fight.anyone_has(T::chariot_trample))
        blow.cleave = std::max(blow.cleave, CHARIOT_TRAMPLE_SHARE);
}

// Requires the talent of the very seat that gave the strength, and heals by the damage as it
// stands by then.
void cartomancer::leech(Blow& blow)
{
    Seat& giver = blow.fight.seat_at(blow.hero.boosts.force_by);
    if (blow.hero.boosts.force.time > 0 && giver.has(T::strength_leech))
        giver.soothe(blow.hero, blow.damage * STRENGTH_LEECH_RATIO, source_of(S::strength));
}

// Empty text means no objection. Automatic orders get none here, as nobody is there to read it.
Text cartomancer::not_in_hand(Order const& order)
{
    bool const held = order.spell.kind != K::card || order.seat.cartomancer.hand == order.spell.id;
    return held || order.automatic ? Text{} : "Cette carte n'est pas en main.";
}

// The added 1 is the card about to be played, so this holds only before its count is raised. A
// card drawn grand needs no count.
bool cartomancer::will_be_grand(Seat const& seat, SpellId card)
{
    A const arcana = arcana_of(card);
    if (arcana == A::none)
        return false;
    bool const drawn_grand = seat.cartomancer.hand == card && seat.cartomancer.hand_grand;
    return drawn_grand || seat.cartomancer.arcana_counts[arcana] + 1 >= grand_every(*seat.loadout);
}

double cartomancer::draw_seconds(Combat const& fight)
{
    return fight.raid_active() ? RAID_CARD_DRAW_SECONDS : CARD_DRAW_SECONDS;
}
