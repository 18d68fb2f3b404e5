/*
 * Turns a table of strokes into effects on the arena's figures. For each stroke the player works
 * out whom it concerns, turns its anchors into points for each of those figures, and then shows a
 * painted strip, scatters sparks or adds a drawn effect. Strokes run in table order and share one
 * remembered point, the end of the latest bolt, so a chain of bolts depends on that order. The
 * memory lasts for one call of play and starts afresh with the next.
 */
#include "battle/strokes.h"

namespace {

using Figures = List<Actor const*, MAX_HEROES>;

// The order of the fields matters: healer is looked up through arena, and last is set from healer.
struct Player {
    Arena& arena;
    Cue const& cue;
    Actor const* healer = arena.own_healer();
    Point last = healer ? healer->hands() : Point{};

    void play(Stroke const& stroke)
    {
        // The list can hold null, for a target out of range, a missing healer or a cue without a
        // figure; such entries are skipped here, so put can rely on a reference.
        for (Actor const* figure : figures(stroke.whom))
            if (figure)
                put(stroke, *figure);
    }

private:
    // Takes a plain function pointer, so the tests passed in cannot capture anything.
    Figures heroes(bool (*wanted)(HeroUnit const&)) const
    {
        Figures found;
        for (HeroUnit const& hero : arena.fight().heroes)
            if (wanted(hero))
                found.add(arena.hero(hero.index));
        return found;
    }

    Figures figures(Whom whom) const
    {
        Figures found;
        switch (whom) {
        case Whom::hero: found.add(arena.hero(cue.target)); break;
        case Whom::enemy: found.add(arena.enemy(cue.target)); break;
        case Whom::first_enemy: found.add(arena.enemy(0)); break;
        case Whom::given: found.add(cue.on); break;
        case Whom::healer: found.add(healer); break;
        case Whom::standing: return heroes([](HeroUnit const& hero) { return hero.alive; });
        case Whom::heroes: return heroes([](HeroUnit const&) { return true; });
        case Whom::enchanted: return heroes([](HeroUnit const& hero) { return hero.alive && !hero.enchant.empty(); });
        case Whom::specters:
            found = heroes([](HeroUnit const& hero) { return hero.ghost_time > 0; });
            // The aimed hero may be a specter already; without this test he would get the stroke
            // twice.
            if (Actor const* const aimed = arena.hero(cue.target); !found.has(aimed))
                found.add(aimed);
            break;
        case Whom::enemies:
            for (int place = 0; place < arena.fight().enemies.size(); ++place)
                found.add(arena.enemy(place));
        }
        return found;
    }

    Point find(Anchor const& spot, Actor const& on) const
    {
        switch (spot.part) {
        case Anchor::feet: return on.feet + spot.by;
        case Anchor::head: return on.head() + spot.by;
        case Anchor::heart: return on.middle() + spot.by;
        // Only the sideways part of the offset counts here; the height is the arena's upper edge.
        case Anchor::sky: return {on.feet.x + spot.by.x, arena.rect().y};
        case Anchor::last: return last;
        case Anchor::party_top: return Point{arena.party_box().middle().x, arena.party_box().y} + spot.by;
        case Anchor::party_feet: return {arena.party_box().middle().x, arena.party_box().bottom()};
        case Anchor::ground_ahead: return {arena.rect().x + arena.rect().width * 0.66f, arena.rect().bottom()};
        default: break;
        }
        // The anchors left over belong to the healer. Without her they fall back to the feet of
        // the struck figure, so that a point always comes out.
        if (!healer)
            return on.feet;
        return spot.part == Anchor::hands        ? healer->hands() + spot.by
            : spot.part == Anchor::throwing_hand ? healer->head() + Point{20, 10}
                                                 : healer->feet;
    }

    void put(Stroke const& stroke, Actor const& on)
    {
        PaintedEffect const& painted = arena.sprites().effect(stroke.strip);
        // A strip replaces the drawn look, and the return keeps both from showing. Shots go on, as
        // they need the way from at to to.
        if (painted && stroke.look != looks::shot) {
            arena.effects.show_strip(
                painted, find(stroke.stands, on), (stroke.strip_scales ? on.scale : 1) * stroke.strip_size,
                stroke.strip_alpha);
            return;
        }
        // A stroke may consist of a strip alone; if that is not painted, nothing is shown.
        if (!stroke.look)
            return;
        Paint const colour = stroke.colour ? stroke.colour : cue.colour;
        Point const at = find(stroke.at, on);
        if (stroke.look == looks::sparks) {
            arena.effects.spark(motes(stroke.count, stroke.life, stroke.way), at, stroke.room, colour);
            return;
        }
        // Both ends are found before last moves, so a bolt from last starts where the one before
        // it ended. With several figures under one stroke it leaps from each to the next.
        Point const to = find(stroke.to, on);
        if (stroke.look == looks::bolt)
            last = to;
        arena.effects.add(
            {.look = stroke.look,
             .at = at,
             .to = to,
             .colour = colour,
             .size = stroke.size,
             .from = stroke.from,
             .life = stroke.life,
             .painted = painted ? &painted : nullptr});
    }
};

} // namespace

void play(Arena& arena, std::span<Stroke const> strokes, Cue const& cue)
{
    Player player{arena, cue};
    for (Stroke const& stroke : strokes)
        player.play(stroke);
}
