/*
 * Plays the effects that go with a finished recipe and with dealt cards. A recipe settles a table
 * of strokes and a colour, and both go to play() together, because the strokes leave their own
 * paint empty. Cards bypass play() and add their effects to the arena directly, one pair for each
 * hero who receives one. Nothing is kept here between calls.
 */
#include "battle/card_looks.h"

#include "battle/strokes.h"

namespace {

using enum Whom;
using namespace tone;

// clang-format off
constexpr Stroke BURST[] = {
    glow(given, CHEST, {}, 50, 0.6f),
    ring(given, {}, 10, 66, 0.6f),
    ring(given, {}, 6, 40, 0.45f, CHEST),
    sparks(given, CHEST, {}, 14, 0.5f, Way::up, {18, 8}),
};
constexpr Stroke CORROSION[] = {
    glow(given, CHEST, {}, 50, 0.6f),
    ring(given, {}, 10, 66, 0.6f),
    ring(given, {}, 6, 40, 0.45f, CHEST),
    sparks(given, CHEST, {}, 14, 0.5f, Way::down, {18, 8}),
};
// The shapes are those of CORROSION, but they fall on the enemies instead of the given actor.
constexpr Stroke EXPLOSION[] = {
    glow(enemies, CHEST, {}, 50, 0.6f),
    ring(enemies, {}, 10, 66, 0.6f),
    ring(enemies, {}, 6, 40, 0.45f, CHEST),
    sparks(enemies, CHEST, {}, 14, 0.5f, Way::down, {18, 8}),
};
// clang-format on

Paint colour_of(Arcana arcana)
{
    switch (arcana) {
    case Arcana::strength: return rgb(0xffb347);
    case Arcana::chariot: return CARD;
    case Arcana::tower: return Ink::shield_fill;
    case Arcana::sun: return HEAL;
    default: return GOLD;
    }
}

} // namespace

Paint colour_of(RecipeId recipe)
{
    switch (recipe) {
    case RecipeId::guard_elixir: return rgb(0xa8e6b0);
    case RecipeId::transmutation: return rgb(0xc7f26b);
    case RecipeId::tonic: return rgb(0xffb347);
    case RecipeId::corrosion: return rgb(0xb5e03a);
    case RecipeId::alloy: return rgb(0xe6e2d8);
    case RecipeId::explosion: return BLAST;
    default: return GOLD;
    }
}

void recipe_burst(Arena& arena, RecipeId recipe, Actor const* on)
{
    // Sparks rise for helpful brews through BURST, which also serves any recipe not named here;
    // the other two tables let them fall.
    std::span<Stroke const> const strokes = recipe == RecipeId::explosion ? std::span<Stroke const>{EXPLOSION}
        : recipe == RecipeId::corrosion                                   ? std::span<Stroke const>{CORROSION}
                                                                          : std::span<Stroke const>{BURST};
    play(arena, strokes, {.colour = colour_of(recipe), .on = on});
    if (recipe == RecipeId::explosion)
        arena.shake(4);
}

void card_flight(Arena& arena, int from, Arcana arcana, int target, bool grand)
{
    // Without a thrower on the arena nothing is shown, not even the golden glow of a grand card.
    Actor const* const thrower = arena.hero(from);
    if (!thrower)
        return;
    for (HeroUnit const& hero : arena.fight().heroes) {
        // A negative target deals to the living only. A named one gets his card even when dead, as
        // long as the arena has an actor for him.
        bool const gets_one = target < 0 ? hero.alive : hero.index == target;
        Actor const* const to = gets_one ? arena.hero(hero.index) : nullptr;
        if (!to)
            continue;
        arena.effects.add(
            {.look = looks::dealt_card,
             .at = thrower->head() + Point{24, 20},
             .to = to->head() + Point{0, 30},
             .colour = grand ? GRAND : WHITE,
             .art = {to_text(arcana), "sprites/cards"}});
        arena.effects.add(
            {.look = looks::ring, .at = to->feet, .colour = colour_of(arcana), .size = 48, .from = 10, .life = 0.7f});
    }
    if (!grand)
        return;
    // The glow follows the longer side: a party box of 300 by 200 gives 180, a little more than
    // the 150 from its middle to the far edge.
    Rect const party = arena.party_box();
    float const radius = 0.6f * std::max(party.width, party.height);
    arena.effects.add({.look = looks::glow, .at = party.middle(), .colour = GOLD, .size = radius, .life = 0.7f});
}
