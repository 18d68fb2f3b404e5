/*
 * Glyphs hang on the heroes and remember their writer by seat index. write() puts them there and
 * keeps the limits; from then on glyphs_pass() ages them, and three events spend them: low health
 * a mend, a big blow a ward, death a rise. The codex instead fires the scribe's own glyphs and
 * leaves them in place. Aiming has two ways: an automatic order holds back where glyphs are still
 * fresh, while one by hand may renew them early.
 */
#include "combat/classes/scribe.h"

#include "combat/seat_line.h"
#include "combat/spells.h"
#include "data/classes/scribe.h"
#include "player/classes/scribe.h"

namespace {

using T = TalentId;
using K = SpellKind;
using G = GlyphKind;

bool is_same(Glyph const& one, Glyph const& other)
{
    // Serials are counted by each writer for himself, so two scribes can both have a number 3;
    // only writer and serial together name one glyph.
    return one.by == other.by && one.serial == other.serial;
}

bool erase(HeroUnit& hero, Glyph const& glyph) // false: it has gone already
{
    int const before = hero.glyphs.size();
    hero.glyphs.remove_if([&](Glyph const& one) { return is_same(one, glyph); });
    return hero.glyphs.size() < before;
}

Glyph const* own_glyph(Seat const& seat, HeroUnit const& hero, GlyphKind kind)
{
    for (Glyph const& glyph : hero.glyphs)
        if (glyph.by == seat.index && glyph.kind == kind)
            return &glyph;
    return nullptr;
}

// Writing

void drop_oldest_rise(Seat& seat)
{
    HeroUnit* bearer = nullptr;
    for (HeroUnit& hero : seat.fight.heroes) {
        Glyph const* const glyph = own_glyph(seat, hero, G::rise);
        if (glyph && (!bearer || glyph->serial < own_glyph(seat, *bearer, G::rise)->serial))
            bearer = &hero;
    }
    // Needs at least one rise by this seat, which write() has counted just before. The glyph is
    // copied because erase() compares with it while the list is being changed.
    erase(*bearer, Glyph{*own_glyph(seat, *bearer, G::rise)});
}

int count_rises(Seat const& seat)
{
    int count = 0;
    for (HeroUnit const& hero : seat.fight.heroes)
        count += own_glyph(seat, hero, G::rise) != nullptr;
    return count;
}

void write(Seat& seat, HeroUnit& hero, GlyphKind kind)
{
    if (!hero.alive)
        return;
    // A mend written on somebody already low would fire at the next check. It starts unarmed
    // instead, and mend_check() arms it when he is back above the mark: with a mark of 0.4,
    // written at 0.3, armed at 0.5, fired at 0.35.
    bool const armed = kind != G::mend || hero.health() >= scribe::glyph_mend_ratio(*seat.loadout);
    int const charges = kind == G::ward && seat.has(T::glyph_ward_twice) ? 2 : 1;
    // The old one of the same kind goes before the new one comes, so a scribe has at most one of a
    // kind on a hero, and renewing does not cost another glyph its place.
    hero.glyphs.remove_if([&](Glyph const& one) { return one.by == seat.index && one.kind == kind; });
    hero.glyphs.add({kind, GLYPH_SECONDS, armed, seat.index, charges, ++seat.scribe.written});
    while (hero.glyphs.size() > scribe::glyph_max(*seat.loadout))
        hero.glyphs.remove_first();
    // Runs after the new glyph is in. That one has the highest serial, so an older rise elsewhere
    // in the party gives way.
    while (kind == G::rise && count_rises(seat) > scribe::glyph_rise_max(*seat.loadout))
        drop_oldest_rise(seat);
}

// Acting

void tell(Combat& fight, HeroUnit const& hero, GlyphKind kind)
{
    fight.count(StatId::glyphs_triggered);
    fight.glyph_fired(hero.index, kind);
}

void mend(Seat& writer, HeroUnit& hero, double power, Source source)
{
    writer.heal(hero, power, source);
    double const regen = GLYPH_MEND_REGEN_POWER * writer.healing();
    if (writer.has(T::glyph_mend_regen) && hero.hot.now() <= regen) // a stronger one keeps even its time
        writer.lay_hot(hero, regen, GLYPH_MEND_REGEN_SECONDS, source_of(SpellId::glyph_mend));
}

void fire(Combat& fight, HeroUnit& hero, Glyph const& glyph, double factor, Source source)
{
    Seat& writer = fight.seat_at(glyph.by);
    double const power = writer.power_of(spell_of(glyph.kind)) * factor;
    if (glyph.kind == G::mend)
        mend(writer, hero, power, source);
    if (glyph.kind == G::ward)
        writer.shield(hero, hero.max_hp * GLYPH_WARD_CODEX_SHARE * power, source);
    if (glyph.kind == G::rise)
        writer.heal(hero, hero.max_hp * power, source);
    tell(fight, hero, glyph.kind);
}

// Choosing whom to write on

bool wants(Seat const& seat, HeroUnit const& hero, GlyphKind kind)
{
    Glyph const* const glyph = own_glyph(seat, hero, kind);
    return hero.alive && (!glyph || glyph->left < GLYPH_AUTO_REFRESH_SECONDS);
}

HeroUnit* tank(Combat const& fight) // the strongest in front
{
    HeroUnit* best = nullptr;
    for (HeroUnit& hero : fight.standing())
        if (hero.row == PartyRow::front && (!best || hero.max_hp > best->max_hp))
            best = &hero;
    return best;
}

// In whose favour a glyph is written: a ward for who is in danger, all for the tank, then for the frail.
HeroLineup readers(Combat const& fight, GlyphKind kind)
{
    HeroLineup const standing = fight.standing();
    HeroLineup order;
    HeroUnit const* const endangered = kind == G::ward ? fight.shield_target() : nullptr;
    if (endangered)
        order.add(fight.heroes.now()[endangered->index]);
    HeroUnit* const strongest = tank(fight);
    if (strongest && !order.has(*strongest))
        order.add(*strongest);
    // With a tank, a ward goes no further than the endangered hero and him; the rest are listed
    // only when nobody stands in front.
    if (kind == G::ward && strongest)
        return order;
    // Adds the smallest maximum health first: after a tank of 900, heroes of 500, 300 and 400
    // follow as 300, 400, 500.
    while (order.size() < standing.size()) {
        HeroUnit* next = nullptr;
        for (HeroUnit& hero : standing.now())
            if (!order.has(hero) && (!next || hero.max_hp < next->max_hp))
                next = &hero;
        order.add(*next);
    }
    return order;
}

HeroUnit const* first_to_expire(Seat const& seat, HeroLineup const& order, GlyphKind kind)
{
    HeroUnit const* first = nullptr;
    // Each hero in the order must bear the glyph, or the pointer would be null. reader_for() comes
    // here only by hand, after wants() has turned all of them down.
    for (HeroUnit const& hero : order)
        if (!first || own_glyph(seat, hero, kind)->left < own_glyph(seat, *first, kind)->left)
            first = &hero;
    return first;
}

bool rises_hold(Seat const& seat) // no room for another that a rule would write
{
    int held = 0;
    for (HeroUnit const& hero : seat.fight.heroes)
        held += hero.alive && own_glyph(seat, hero, G::rise) && !wants(seat, hero, G::rise);
    return held >= scribe::glyph_rise_max(*seat.loadout);
}

HeroUnit const* reader_for(Order const& order, GlyphKind kind)
{
    Seat const& seat = order.seat;
    // Another rise would make write() drop the scribe's oldest, so an automatic order waits until
    // one is gone or about to expire.
    if (order.automatic && kind == G::rise && rises_hold(seat))
        return nullptr;
    bool const heeds_name = order.named && !(order.automatic && kind == G::mend); // a rule names who is low already
    if (heeds_name) {
        bool const fits = order.automatic ? wants(seat, *order.named, kind) : order.named->alive;
        return fits ? order.named : nullptr;
    }

    HeroLineup const all = readers(seat.fight, kind);
    // An automatic mend is for the first two in the order alone; by hand the whole list is open.
    int const last = order.automatic && kind == G::mend ? std::min(2, all.size()) : all.size();
    for (int place = 0; place < last; ++place)
        if (wants(seat, all[place], kind))
            return &all[place];
    return order.automatic ? nullptr : first_to_expire(seat, all, kind);
}

Aim at_reader(Order const& order)
{
    HeroUnit const* const hero = reader_for(order, glyph_of(order.spell.kind));
    if (!hero && order.automatic)
        return {.unwanted = true};
    return at_hero(hero, "Aucun allié debout.");
}

void glyph(Cast& cast)
{
    write(cast.seat, *cast.target, glyph_of(cast.spell.kind));
}

// quill

Aim at_quill(Order const& order)
{
    HeroUnit const* hero = healed_by(order);
    double least = 0;
    if (!order.named && !hero) // nobody to heal, but perhaps a glyph to light again
        for (HeroUnit const& bearer : order.seat.fight.heroes)
            for (Glyph const& glyph : bearer.glyphs)
                if (bearer.alive && (!hero || glyph.left < least)) {
                    hero = &bearer;
                    least = glyph.left;
                }
    return at_hero(hero, nobody_to_heal(order.seat));
}

void quill(Cast& cast)
{
    HeroUnit& hero = *cast.target;
    cast.seat.heal(hero, cast.power, cast.source());
    // Lights the glyphs of other writers too. The larger value stays, so time added by the codex
    // is not cut back.
    for (Glyph& glyph : hero.glyphs)
        glyph.left = std::max(glyph.left, GLYPH_SECONDS);
    // Written after the heal, since the health he has now decides whether the mend starts armed.
    if (cast.seat.has(T::quill_write))
        write(cast.seat, hero, G::mend);
    if (cast.seat.has(T::quill_clean))
        hero.ailments.poison_time = 0;
}

// codex and the ultimates that replace it

Aim at_glyphs(Order const& order)
{
    Seat const& seat = order.seat;
    if (seat.fight.mirrored) // it does not know who wrote what: the server answers
        return {};
    for (HeroUnit const& hero : seat.fight.heroes) {
        bool const own = std::any_of(
            hero.glyphs.begin(), hero.glyphs.end(), [&](Glyph const& glyph) { return glyph.by == seat.index; });
        if (hero.alive && (own || (hero.glyphs.empty() && seat.has(T::codex_wide))))
            return {};
    }
    return {.refusal = "Aucun glyphe à déclencher."};
}

void codex(Cast& cast)
{
    Seat& seat = cast.seat;
    cast.bounces = false;
    double const longer = seat.has(T::codex_keep) ? CODEX_KEEP_SECONDS : 0;
    for (HeroUnit& hero : cast.fight.standing())
        for (Glyph const& glyph : hero.glyphs.now()) {
            if (glyph.by != seat.index)
                continue;
            fire(cast.fight, hero, glyph, cast.power, cast.source());
            // The glyph in hand comes from now(), so its match is looked up in the hero's own list
            // to lengthen the one that counts.
            for (Glyph& one : hero.glyphs)
                one.left += is_same(one, glyph) ? longer : 0;
        }
    // A second round, so that the mends written here are not set off by the same codex.
    if (seat.has(T::codex_wide))
        for (HeroUnit& hero : cast.fight.standing())
            if (hero.glyphs.empty())
                write(seat, hero, G::mend);
}

void great_book(Cast& cast)
{
    for (HeroUnit& hero : cast.fight.standing()) {
        write(cast.seat, hero, G::mend);
        write(cast.seat, hero, G::ward);
    }
}

void eternal_seal(Cast& cast)
{
    cast.seat.scribe.seal_time = cast.power;
}

void begin_manuscript(Cast& cast)
{
    cast.seat.scribe.manuscript_time = cast.power;
}

constexpr SpellRules SPELLS[] = {
    {K::glyph_mend, at_reader, glyph},
    {K::glyph_ward, at_reader, glyph},
    {K::glyph_rise, at_reader, glyph},
    {K::quill, at_quill, quill, show_heal},
    {K::codex, at_glyphs, codex},
    {K::great_book, at_party, great_book},
    {K::eternal_seal, at_party, eternal_seal},
    {K::manuscript, at_party, begin_manuscript},
};

void tick(Seat& seat, double step)
{
    run_down(seat.scribe.seal_time, step);
    run_down(seat.scribe.manuscript_time, step);
}

void erasure(Seat& seat, double& damage)
{
    if (seat.is(SpecId::script))
        damage *= 1 + SCRIPT_ERASURE_BONUS;
    if (HeroUnit* const hero = seat.fight.lowest())
        write(seat, *hero, G::mend);
}

void clear(Seat& seat)
{
    seat.scribe.seal_time = seat.scribe.manuscript_time = 0;
    for (HeroUnit& hero : seat.fight.heroes)
        hero.glyphs.clear();
}

void line(Seat& seat, SeatLine& line)
{
    line.number("seal", seat.scribe.seal_time);
    line.number("manuscript", seat.scribe.manuscript_time);
}

} // namespace

constexpr ClassRules scribe::RULES{
    .id = ClassId::scribe,
    .spells = SPELLS,
    .tick = tick,
    .strike = erasure,
    .wipe = clear,
    .retreat = clear,
    .line = line,
};

void scribe::glyph_ward(Hit& hit) // only against a big blow, and one glyph a blow
{
    if (hit.amount <= hit.hero.max_hp * GLYPH_WARD_BLOW_RATIO)
        return;
    for (Glyph& glyph : hit.hero.glyphs) {
        if (glyph.kind != G::ward)
            continue;
        Seat& writer = hit.fight.seat_at(glyph.by);
        hit.spare(std::min(GLYPH_WARD_CAP, writer.power_of(SpellId::glyph_ward)), source_of(SpellId::glyph_ward));
        // Copied for erase(), which changes the list the reference leads into. The glyph is not
        // read after that, and the return below ends the loop over the changed list.
        if (--glyph.charges == 0)
            erase(hit.hero, Glyph{glyph});
        tell(hit.fight, hit.hero, G::ward);
        if (hit.blow && writer.has(T::glyph_ward_counter))
            writer.hurt(hit.striker, writer.blow());
        return;
    }
}

void scribe::seal(Hit& hit)
{
    double const before = hit.amount;
    for (Seat const& seat : hit.fight.healers)
        if (seat.scribe.seal_time > 0)
            hit.leave_a_point();
    // Booked once after the loop, so several seals do not count the same damage twice.
    if (hit.amount < before)
        hit.fight.book_absorbed(source_of(SpellId::codex), before - hit.amount);
}

void scribe::rise(Hit& hit) // not for the last hero who stands
{
    HeroUnit& hero = hit.hero;
    Combat& fight = hit.fight;
    if (hero.hp > 0 || fight.standing().size() < 2)
        return;
    for (Glyph const& glyph : hero.glyphs.now()) {
        if (glyph.kind != G::rise)
            continue;
        // Spent before he rises, so one glyph saves him once. It is still read below, which is why
        // the loop runs over now() and not over the list itself.
        erase(hero, glyph);
        Seat& writer = fight.seat_at(glyph.by);
        Source const source = source_of(SpellId::glyph_rise);
        hero.hp = std::max(1.0, hero.max_hp * writer.power_of(SpellId::glyph_rise));
        // His health was set directly and not by heal(), so the writer is credited separately.
        credit(writer, hero, source, hero.hp);
        double const shield = RISE_SHIELD_POWER * writer.healing() * writer.loadout->healer.shield_multiplier();
        if (writer.has(T::rise_shield))
            writer.shield(hero, shield, source);
        tell(fight, hero, G::rise);
        Text const told = about(hero, "Glyphe de retour : vous vous relevez !", "Glyphe de retour : %s se relève !");
        return fight.say(told, name_of(hero));
    }
}

void scribe::glyphs_pass(Combat& fight, HeroUnit& hero, double step)
{
    for (Glyph& glyph : hero.glyphs)
        glyph.left -= step;
    // Expired ones go first, so none of them can still fire in the check below.
    hero.glyphs.remove_if([](Glyph const& glyph) { return glyph.left <= 0; });
    mend_check(fight, hero);
}

void scribe::mend_check(Combat& fight, HeroUnit& hero)
{
    for (Glyph const& glyph : hero.glyphs.now()) {
        if (glyph.kind != G::mend || !hero.alive)
            continue;
        bool const low = hero.health() < glyph_mend_ratio(*fight.seat_at(glyph.by).loadout);
        // Health is read anew for each glyph: if the first mend lifts him over the mark, that of a
        // second scribe stays for later. Erasing comes before firing, and its answer keeps a glyph
        // that has already gone from firing.
        if (low && glyph.armed && erase(hero, glyph))
            fire(fight, hero, glyph, 1, source_of(SpellId::glyph_mend));
        if (!low)
            for (Glyph& one : hero.glyphs)
                one.armed = one.armed || is_same(one, glyph);
    }
}

void scribe::manuscript(Cast& cast)
{
    bool const heals = cast.spell.kind == K::heal || cast.spell.kind == K::quill;
    if (heals && cast.target && cast.seat.scribe.manuscript_time > 0)
        write(cast.seat, *cast.target, G::mend);
}
