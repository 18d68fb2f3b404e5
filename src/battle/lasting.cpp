/*
 * Turns the present state of the fight into effects that stay on the arena for as long as their
 * cause does. Each call of show_lasting makes a fresh Round, which reads heroes, party, links and
 * decoys and hands an effect to the arena for whatever holds at that moment; what was not kept by
 * the end of the round ends. So nothing here switches an effect off. The auras of a hero come from
 * a table that pairs a test with a painted strip, and light_of supplies a drawn look where no
 * strip was painted. Only decoys look back at the round before, to notice a blow.
 */
#include "battle/lasting.h"

#include "battle/looks.h"
#include "battle/tones.h"
#include "battle/totems.h"
#include "data/classes/scribe.h"
#include "data/zones.h"

namespace {

using H = HeroUnit const&;
using L = Lasting;
using namespace tone;

// --- What lies on a hero. Points start at his feet; his body is as he is painted ---

template <double Ailments::*TIME>
bool ails(H hero)
{
    // The time is a template argument, so that each ailment gives a plain function whose address
    // fits into the table.
    return hero.ailments.*TIME > 0;
}
bool is_shielded(H hero)
{
    // A remainder below one point, such as 0.4, no longer shows.
    return hero.shield.amount >= 1;
}
bool grows(H hero)
{
    return hero.hot.time > 0;
}
bool blossoms(H hero)
{
    return hero.boosts.bloom_time > 0;
}
bool owes(H hero) // the hourglass that still runs shows it, too
{
    return hero.ailments.debt >= 1 && hero.ailments.hourglass_time <= 0;
}

// A row of the table below. `at` and `alpha` serve the painted strip alone: light_of picks its own
// place and colour, so moving a row's point does not move its substitute.
struct Aura {
    L shows{};
    bool (*lies_on)(H) = nullptr;
    std::string_view strip{};
    Point at{};
    float alpha = 1;
};
using A = Ailments;

// clang-format off
constexpr Aura AURAS[] = {
    //                                      painted as         where        alpha
    {L::shield,    is_shielded,             "status_shield",   {0, 6},      0.7f},
    {L::hot,       grows},
    {L::poison,    ails<&A::poison_time>,   "status_poison",   {0, -50},    0.85f},
    {L::stun,      ails<&A::stun_time>,     "status_stun",     {0, -112}},
    {L::bomb,      ails<&A::bomb_time>,     "status_bomb",     {26, -104}},
    {L::mark,      ails<&A::mark_time>,     "status_mark",     {0, -56},    0.85f},
    {L::brand,     ails<&A::brand_time>},
    {L::curse,     ails<&A::curse_time>,    "status_curse",    {0, -54},    0.7f},
    {L::wound,     ails<&A::wound_time>,    "status_wound",    {0, -60},    0.9f},
    {L::lava,      ails<&A::lava_time>,     "lava_pool",       {0, 4}},
    {L::scarab,    ails<&A::scarab_time>,   "scarabs",         {},          0.72f},
    {L::dark,      ails<&A::dark_time>,     "darkness",        {},          0.72f},
    {L::snap,      ails<&A::snap_time>},
    {L::hammer,    ails<&A::hammer_time>},
    {L::bloom,     blossoms},
    {L::hourglass, ails<&A::hourglass_time>},
    {L::debt,      owes},
    {L::stasis,    ails<&A::stasis_time>},
};
// clang-format on

Effect always_sparks(Point at, Paint colour, int count, Way way, Size half)
{
    return {
        .look = looks::sparks,
        .at = at,
        .colour = colour,
        .room = {half.width * 2, half.height * 2},
        .sparks = SparkCloud{motes(count, 0, way)}};
}

// Its width and height are shares of the body's.
Effect around_body(Effect::Look look, Rect const& body, Paint colour, Size shares, float least, Size squash)
{
    // `squash` is a range here: its width is the least and its height the most that the ratio of
    // height to radius may be. For the shield on a body of 80 by 120, the radius is max(46, 60) =
    // 60 and the ratio 0.58 * 120 / 60 = 1.16, within 0.85 and 1.4. A body 40 wide would get the
    // least radius, 46.
    float const radius = std::max(least, shares.width * body.width);
    float const high = std::clamp(shares.height * body.height / radius, squash.width, squash.height);
    return {.look = look, .at = body.middle(), .colour = colour, .size = radius, .squash = high};
}

Effect strip_of(Aura const& aura, PaintedEffect const& painted)
{
    // The effect keeps a pointer to `painted`, which therefore has to outlive it; a local copy
    // must not be passed in.
    return {
        .look = aura.shows == L::lava ? looks::rising_strip : looks::strip,
        .at = aura.at,
        .colour = grey(1, aura.alpha),
        .size = 1,
        .painted = &painted};
}

// Where nothing was painted for it.
Effect light_of(L shows, Rect const& body)
{
    constexpr Paint SAND = rgb(0xffd25a);
    Point const middle = body.middle();
    // The body's upper edge, straight over the feet. Up is minus y, so subtracting a point with a
    // positive y goes higher.
    Point const above{0, body.y};
    switch (shows) {
    case L::shield: return around_body(looks::bubble, body, Ink::shield_fill, {0.75f, 0.58f}, 46, {0.85f, 1.4f});
    case L::stasis: return around_body(looks::veil, body, FROST, {0.7f, 0.6f}, 44, {0.9f, 1.5f});
    case L::hot: return always_sparks({0, -8}, LEAF, 10, Way::up, {20, 4});
    case L::bloom: return always_sparks({0, -6}, Ink::bloom, 8, Way::up, {22, 4});
    case L::poison: return always_sparks(middle, Ink::poison, 8, Way::down, {14, 16});
    case L::curse: return always_sparks(middle, Ink::curse, 10, Way::up, {18, 20});
    case L::wound: return always_sparks(middle - Point{0, 10}, Ink::wound, 6, Way::down, {12, 8});
    case L::snap: return always_sparks(middle, SNAP, 10, Way::up, {20, std::max(14.0f, 0.3f * body.height)});
    case L::stun: return {.look = looks::stars, .at = above - Point{0, 4}, .colour = SAND, .size = 22};
    case L::brand: return {.look = looks::stars, .at = {0, -110}, .colour = Ink::health_low, .size = 22};
    case L::mark: return {.look = looks::stars, .at = {0, -110}, .colour = Ink::mark, .size = 22};
    case L::bomb: return {.look = looks::ring, .colour = Ink::bomb, .size = 44, .from = 16, .cycle = 0.7f};
    case L::lava: return {.look = looks::lava_pool, .at = {0, -8}, .colour = Ink::lava, .size = 46};
    case L::scarab: return {.look = looks::swarm, .at = middle + Point{0, 8}, .colour = rgb(0x6b4a1f)};
    case L::dark:
        return {
            .look = looks::shroud, .at = middle, .colour = Ink::darkness, .size = std::max(44.0f, body.height / 2)};
    case L::hammer: return {.look = looks::hammer_shadow, .at = {0, -6}, .size = std::max(40.0f, 0.55f * body.width)};
    case L::hourglass: return {.look = looks::hourglass, .at = above - Point{0, 14}, .colour = SAND};
    // Of the rows in the table only the debt ends up here. A new row needs a case of its own, or
    // it shows an empty hourglass whenever its strip is missing.
    default: return {.look = looks::empty_hourglass, .at = above - Point{0, 14}};
    }
}

// --- A round: all that lasts is kept, and the rest ends ---

class Round {
public:
    explicit Round(Arena& arena) : arena_{arena} {}

    void heroes()
    {
        // The fallen and those without a figure are passed over, so whatever lay on them is not
        // kept and ends with this round.
        for (HeroUnit const& hero : fight_.heroes)
            if (Actor const* const actor = hero.alive ? arena_.hero(hero.index) : nullptr) {
                for (Aura const& aura : AURAS)
                    if (aura.lies_on(hero))
                        lay(aura, *actor);
                glyphs(hero, *actor);
                blades(hero, *actor);
            }
    }

    void party()
    {
        Rect const box = arena_.party_box();
        // The first healer counts as one's own. Without him, or without a party box, none of the
        // effects below is kept, not even those that belong to the whole fight.
        Seat const* const own = fight_.healers.empty() ? nullptr : &fight_.healers.front();
        if (box.empty() || !own)
            return;
        cast(*own);
        if (fight_.invuln_time > 0) {
            // For a box of 400 by 150 this gives 200 + 70 = 270, pressed to 0.8 of that in height.
            float const radius = std::max(box.width, box.height) / 2 + 70;
            keep(
                L::invuln,
                {.look = looks::bubble, .at = box.middle(), .colour = GOLD, .size = radius, .squash = 0.8f});
        }
        if (own->party_hot.time > 0)
            keep(
                L::party_hot,
                always_sparks({box.middle().x, box.y - 30}, HEAL, 36, Way::down, {box.width / 2 + 30, 12}));
        ground(L::consecration, looks::consecration, templar::consecration_left(*own), box);
        ground(L::mist, looks::mist, illusionist::mist_left(fight_), box);
        card(own->cartomancer.hand, *own);
    }

    void links()
    {
        // Runs on through the three lists, because their links share L::link and have no figure of
        // their own to tell them apart. Starting again at 0 for each list would give two links the
        // same number.
        int which = 0;
        auto const tie = [&](HeroUnit const* from, HeroUnit const* to, bool gold) {
            Actor const* const one = from ? arena_.hero(from->index) : nullptr;
            Actor const* const other = to ? arena_.hero(to->index) : nullptr;
            // A link with an end that has no figure is left out and uses up no number.
            if (one && other)
                keep(
                    L::link,
                    {.look = gold ? looks::gold_link : looks::blood_link,
                     .at = one->head() + Point{0, 44},
                     .to = other->head() + Point{0, 44},
                     .under = true,
                     .which = which++});
        };
        for (HeroLink const& link : hemomancer::blood_links(fight_))
            tie(link.from, link.to, link.gold);
        for (HeroLink const& link : templar::oath_links(fight_))
            tie(link.from, link.to, link.gold);
        for (HeroLink const& link : weaver::thread_links(fight_))
            tie(link.from, link.to, link.gold);
    }

    void decoys()
    {
        for (DecoyEntry const& decoy : illusionist::decoy_list(fight_))
            if (Actor const* const actor = arena_.hero(decoy.index))
                stand_beside(*actor, static_cast<float>(decoy.ratio), static_cast<float>(decoy.left));
    }

private:
    void keep(L shows, Effect effect)
    {
        effect.shows = shows;
        arena_.effects.keep(std::move(effect));
    }

    void lay(Aura const& aura, Actor const& actor)
    {
        PaintedEffect const& painted = arena_.sprites().effect(aura.strip);
        Effect effect = painted ? strip_of(aura, painted) : light_of(aura.shows, own_body(actor));
        if (aura.shows == L::lava || aura.shows == L::hammer) { // grow until they strike
            // One cycle lasts as long as the warning in the fight, so the growth stays in step if
            // that time is changed.
            effect.cycle = static_cast<float>(aura.shows == L::lava ? LAVA_WARNING : STEAM_HAMMER_WARNING);
            effect.under = true;
        }
        effect.on = actor.id;
        keep(aura.shows, std::move(effect));
    }

    // Side by side over the head.
    static float beside(int place, int count, float step)
    {
        // Centred on the figure: with a step of 17, three stand at -17, 0 and 17, two at -8.5 and
        // 8.5. The halving has to be done in float, or an even row would stand off centre.
        return (static_cast<float>(place) - static_cast<float>(count - 1) / 2) * step;
    }

    void glyphs(HeroUnit const& hero, Actor const& actor)
    {
        // Collected first, since the place of each depends on how many are still running. They are
        // numbered by place, so two of the same kind remain two effects.
        List<GlyphKind, 4> written;
        for (Glyph const& glyph : hero.glyphs)
            if (glyph.left > 0)
                written.add(glyph.kind);
        for (int i = 0; i < written.size(); ++i) {
            GlyphKind const kind = written[i];
            keep(
                L::glyph,
                {.look = kind == GlyphKind::mend ? looks::glyph_mend
                     : kind == GlyphKind::ward   ? looks::glyph_ward
                                                 : looks::glyph_rise,
                 .at = {beside(i, written.size(), 17), own_body(actor).y - 12},
                 .on = actor.id,
                 .which = i});
        }
    }

    void blades(HeroUnit const& hero, Actor const& actor)
    {
        int place = 0;
        for (Blade const blade : hero.enchant) {
            Point const at{beside(place++, hero.enchant.size(), 15), own_body(actor).y - 14};
            // Numbered by kind and not by place: when a blade before it goes, this one moves over
            // but keeps its number.
            keep(
                L::blade,
                {.look = looks::blade,
                 .at = at,
                 .colour = tone::of(blade),
                 .on = actor.id,
                 .which = static_cast<int>(blade)});
        }
    }

    void ground(L shows, Effect::Look look, double left, Rect const& box)
    {
        // With 1 second left the alpha is 0.5; from 2 seconds up it is full. The two points are
        // opposite corners of the box, not a middle and a size.
        if (left > 0) // the last two seconds fade it
            keep(
                shows,
                {.look = look,
                 .at = {box.x, box.y},
                 .to = {box.right(), box.bottom()},
                 .colour = grey(1, std::min(1.0f, static_cast<float>(left) / 2)),
                 .under = true});
    }

    void cast(Seat const& own)
    {
        Actor const* const healer = own.is_casting() ? arena_.own_healer() : nullptr;
        if (!healer)
            return;
        Effect ring = around_body(looks::bubble, own_body(*healer), GOLD, {0.7f, 0.55f}, 42, {0.85f, 1.4f});
        ring.on = healer->id;
        keep(L::cast, std::move(ring));
    }

    void card(SpellId hand, Seat const& own)
    {
        Actor const* const holder = own.unit ? arena_.hero(own.unit->index) : nullptr;
        if (hand == SpellId::none || !holder)
            return;
        Point const at{34, -98};
        // Decides both the glow behind the card and the card's tint, so the two agree within a
        // round.
        bool const grand = cartomancer::will_be_grand(own, hand);
        if (grand)
            keep(
                L::card_glow,
                {.look = looks::glow, .at = at, .colour = GOLD, .size = 44, .cycle = 1.2f, .on = holder->id});
        keep(
            L::card,
            {.look = looks::held_card,
             .at = at,
             .colour = grand ? GRAND : WHITE,
             .art = {to_text(hand), "sprites/cards"},
             .on = holder->id,
             .which = static_cast<int>(hand)});
    }

    // A see-through likeness. A blow makes it light up.
    void stand_beside(Actor const& hero, float health, float left)
    {
        constexpr float STEP = 44;
        constexpr Colour TINT{1.1f, 1.2f, 1.35f, 0.45f};
        // Fades with health, but only down to 0.55, and to nothing in its last second. At half
        // health with 0.5 s left: 0.775 * 0.5 = 0.39.
        float const visible = (0.55f + 0.45f * health) * std::min(1.0f, left);
        Effect decoy{
            .look = looks::decoy,
            .at = {STEP, 0},
            .colour = TINT.faded(visible),
            .size = hero.size,
            .from = health,
            .sheet = hero.sheet,
            .on = hero.id};
        // Has to be asked before keep below, which stores the new health in `from`. No earlier
        // decoy means that it has just appeared and gets a glow; that glow hangs on no figure, so
        // its place is worked out in the arena, with the hero's scale.
        Effect const* const known = arena_.effects.kept(L::decoy, 0, hero.id);
        if (!known) {
            Point const middle = hero.head() + Point{STEP * hero.scale, 40};
            arena_.effects.add({.look = looks::glow, .at = middle, .colour = TINT, .size = 40, .life = 0.4f});
        } else if (health < known->from - 0.001f) {
            // The margin above lets tiny losses pass: from 0.8 to 0.7995 nothing flashes, from 0.8
            // to 0.75 it does. The flash is a brighter copy with the same alpha that lives 0.2 s
            // and is added, not kept, so it needs no later round.
            Effect flash = decoy;
            flash.colour = Colour{1.6f, 1.6f, 1.8f, TINT.alpha * visible};
            flash.life = 0.2f;
            arena_.effects.add(std::move(flash));
        }
        keep(L::decoy, std::move(decoy));
    }

    Arena& arena_;
    // Initialised from arena_, so it must stay declared after it.
    Combat const& fight_ = arena_.fight();
};

} // namespace

void show_lasting(Arena& arena)
{
    Round round{arena};
    show_totems(arena);
    round.party();
    round.links();
    round.heroes();
    round.decoys();
    // Must come last: an effect that is kept only after this call would already have been ended.
    // Anything new that should last has to be kept above, in each round.
    arena.effects.end_others();
}
