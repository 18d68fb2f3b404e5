// Where everybody in the arena stands.
#include "battle/ambience.h"
#include "battle/arena.h"
#include "battle/slots.h"
#include "battle/spots.h"
#include "data/looks.h"
#include "player/game_state.h"
#include "stage/stage.h"

namespace {

constexpr float ELITE_SIZE = 1.12f;
constexpr float HALF_FOOT = 24;
constexpr float BOSS_FOOT = 1.8f;

// Half the width of floor that somebody needs, before the scale of his place. A boss whose look
// has a foot of 1 gets 24 * 1.8 = 43.2.
float half_foot(Actor const& actor)
{
    if (!actor.enemy)
        return HALF_FOOT;
    EnemyLook const* const look = find_look(actor.enemy->id);
    return HALF_FOOT * (actor.enemy->boss ? BOSS_FOOT : 1) * (look ? look->foot : 1);
}

float own_size(Actor const& actor)
{
    return actor.enemy && actor.enemy->is_elite() ? ELITE_SIZE : 1;
}

Stander stander(Actor const& actor, Fonts const& fonts)
{
    float const size = own_size(actor);
    // Placed at the origin, so the frame is measured from the feet; half its width is how far the
    // picture reaches.
    Rect const frame = actor.sheet->place(actor.sheet->strip(Pose::idle), {}, actor.size * size);
    return {
        .half_foot = half_foot(actor),
        .reach = frame.width / 2,
        .body = {actor.painted.width * size, actor.painted.height * size},
        .plate = actor.plate.area(fonts),
        .is_hero = actor.is_hero};
}

bool is_healer(Actor const* actor)
{
    return actor->hero->is_healer();
}

// The player's healer stands nearest to the player: at the second place of the back row, as soon as there is one.
void bring_healer_near(std::vector<Actor*>& back)
{
    // Searches from the end, so of several healers the last one is moved: A, H1, B, H2 becomes A,
    // H2, B, H1. Whoever stood at that place takes the healer's old one.
    auto const last = std::find_if(back.rbegin(), back.rend(), is_healer);
    if (last != back.rend())
        std::iter_swap(last, back.begin() + (back.size() > 1 ? 1 : 0));
}

} // namespace

std::string place_of(Combat const& fight)
{
    // The order decides when several are active: a raid hides a dungeon, and a dungeon hides a
    // trial. The name serves both as key of the painting and as zone of the air.
    if (fight.raid_active())
        return "raid";
    // Three paintings take turns: floors 1, 2, 3 give 1, 2, 3, and floor 4 begins again with 1.
    if (fight.player.dungeon.dungeon_active())
        return "dungeon_" + std::to_string((fight.player.dungeon->dungeon.floor - 1) % 3 + 1);
    if (fight.player.trial.trial_running())
        return "trial";
    return std::string{to_text(zone_for_wave(fight.current_wave).id)};
}

void Arena::arrange()
{
    Box::arrange();
    // The ground remembers the area it was made for, so the figures are placed anew when the arena
    // has moved or changed its size.
    if (!(ground_.arena() == rect()))
        stand();
}

void Arena::look_around()
{
    std::string const zone = place_of(fight_);
    // The cloud is made anew only for another zone or area; otherwise what already drifts goes on
    // undisturbed. The comparison needs the old zone_, which is overwritten below.
    if (zone != zone_ || !(ground_.arena() == rect())) {
        std::optional<SparkStyle> const air = ambience(zone);
        air_ = air ? std::optional{SparkCloud{*air}} : std::nullopt;
    }
    zone_ = zone;
    Pictures const& pictures = stage().pictures();
    Size const plain = pictures.size({zone_, "backgrounds"});
    Size const wide = pictures.size({zone_ + "_desktop", "backgrounds"});
    // Made anew at each call, from the picture sizes known at that moment.
    ground_ = {rect(), painting_tiles(zone_, rect(), plain, wide), right_tools_height};
}

// Whoever comes first gets what he wants: the front before the back, healers before their row, heroes before enemies,
// and those who stand there already before newcomers.
void Arena::stand()
{
    if (rect().empty())
        return;
    // Must be asked before look_around(), which sets zone_ and ground_ to the new state;
    // afterwards the answer would always be yes.
    bool const same_floor = zone_ == place_of(fight_) && ground_.arena() == rect();
    look_around();
    std::vector<Actor*> front;
    std::vector<Actor*> back;
    for (HeroUnit const& unit : fight_.heroes)
        if (Actor* const actor = hero(unit.index)) {
            // A healer who deals no damage goes to the back, even if his row is the front.
            bool const strikes = !unit.is_healer() || unit.dps > 0;
            (unit.row == PartyRow::front && strikes ? front : back).push_back(actor);
        }
    bring_healer_near(back);
    Spots spots{ground_};
    place_row(front, front_slot, spots);
    place_row(back, back_slot, spots);
    std::vector<Actor*> newcomers;
    // On the same floor an enemy who already has a place keeps it and merely reserves it in spots.
    // On a new floor, or with feet still at 0, he counts as a newcomer.
    for (int at = 0; at < fight_.enemies.size(); ++at)
        if (Actor* const actor = enemy(at); actor && same_floor && actor->feet.y > 0)
            spots.keep(actor->feet, stander(*actor, stage().fonts()));
        else if (actor)
            newcomers.push_back(actor);
    // Bosses choose first, as they need the most room; among the others the order stays.
    std::stable_partition(newcomers.begin(), newcomers.end(), [](Actor const* actor) { return actor->enemy->boss; });
    for (Actor* const actor : newcomers)
        place(*actor, spots);
    // place() sends everybody who stood somewhere on a walk from there. On another floor that old
    // place means nothing, so they appear at the new one at once.
    if (!same_floor)
        for (Actor& actor : actors_)
            actor.strays.set(0);
    // Those farther away come first, the nearer ones after them. It has to be the last step:
    // sorting moves the actors, and the pointers collected above would then point to others.
    std::stable_sort(
        actors_.begin(), actors_.end(), [](Actor const& a, Actor const& b) { return a.feet.y < b.feet.y; });
}

void Arena::place_row(std::vector<Actor*> const& row, Slot (*slot_at)(int), Spots& spots)
{
    // Slots follow the order of the row and are given before anybody is placed, so the healers'
    // earlier choice does not change who has which slot.
    for (std::size_t i = 0; i < row.size(); ++i)
        row[i]->slot = slot_at(static_cast<int>(i));
    // From the last healer to the first, then the others from the front of the row.
    for (auto actor = row.rbegin(); actor != row.rend(); ++actor)
        if (is_healer(*actor))
            place(**actor, spots);
    for (Actor* const actor : row)
        if (!is_healer(actor))
            place(*actor, spots);
}

void Arena::place(Actor& actor, Spots& spots)
{
    constexpr float EDGE = 4;
    constexpr float LOW = 2.4f; // times as wide as high: there the floor is shallow, too
    // Where he is seen now, not where his feet belong: if he is called away in the middle of a
    // walk, he goes on from there without a jump.
    Point const before = actor.feet + actor.stray();
    Stander const who = stander(actor, stage().fonts());
    Rect const band = ground_.band();
    float const enemy_side = band.x + band.width * Ground::ENEMY_SIDE;
    // A boss needs more than half of a narrow arena; in a low one, and in raids, the heroes need it themselves.
    bool const needs_room = fight_.raid_active() || rect().width > LOW * rect().height;
    // Leaves 372 to the right of the heroes where the width allows it. An arena 600 wide and 400
    // high would give 0.38, which is raised to 0.47.
    float const party_side =
        needs_room ? Ground::PARTY_SIDE : std::clamp(1 - 372 / rect().width, 0.47f, Ground::PARTY_SIDE);
    // Where the feet may be so that the plate stays 4 away from both sides: with a plate from -40
    // to 40 and an arena from 0 to 400, from 44 to 356.
    Lane const inside{rect().x + EDGE - who.plate.x, rect().right() - EDGE - who.plate.right()};
    Lane lane = inside;
    if (actor.is_hero)
        lane.to = std::min(lane.to, band.x + band.width * party_side);
    else
        lane.from = std::max(lane.from, enemy_side);
    // The outer max keeps the lane from turning round when the wings need more than there is.
    if (actor.in_form) // the dragon's wings stay on her side
        lane.to = std::max(lane.from, std::min(lane.to, enemy_side - actor.painted.width / 2));

    actor.feet = spots.take(ground_.spot(actor.slot), lane, who);
    // The scale depends on how near the feet are, so it can be known only after the spot is taken.
    actor.scale = ground_.scale(actor.feet) * own_size(actor);
    // The spot may lie outside the lane that was asked for; the edges of the arena hold in any
    // case.
    actor.feet.x = std::max(inside.from, std::min(inside.to, actor.feet.x));
    if (before.y > 0) // he stood there
        actor.walk_from(before);
}

std::vector<std::string> Arena::misplaced_units() const
{
    std::vector<std::string> names;
    // Whoever is leaving is passed over, since his place may no longer fit the floor.
    for (Actor const& actor : actors_)
        if (actor.stays() && !ground_.on_floor(actor.feet, half_foot(actor) * actor.scale))
            names.push_back(actor.plate.name);
    return names;
}
