/*
 * Builds a run and moves it from phase to phase. new_run rolls the map, the party and the talisman
 * offer, take_talisman opens the map, and enter_room climbs one floor and then sets the phase or
 * starts the fight that the room asks for. Rests and events lead back to the map phase here.
 * Chance comes from the run's own dice, so the order of the rolls is part of the result: one more
 * roll in between changes what a seed yields.
 */
#include "deck/run.h"

#include "data/heroes.h"
#include "deck/cards.h"
#include "deck/fight.h"

namespace deck {

namespace {

constexpr int LAST = RD_FLOORS - 1;
constexpr int LEAST_CARDS = 5; // the altar leaves that many

// Floors 0 and 1 hold fights, the last one the boss and the one before it a rest; none of these
// uses up a roll.
DeckRoom roll_room(int floor, Random& dice)
{
    if (floor == LAST)
        return DeckRoom::boss;
    if (floor == LAST - 1)
        return DeckRoom::rest;
    if (floor < 2)
        return DeckRoom::fight;
    double const roll = dice.roll() * 100;
    // Each bound includes the shares before it: 52 for fights, 16 for elites, 12 for rests, 9 for
    // treasures, 11 for events. A roll of 60 is past 52 and below 68, thus an elite.
    return roll < 52 ? DeckRoom::fight
        : roll < 68  ? DeckRoom::elite
        : roll < 80  ? DeckRoom::rest
        : roll < 89  ? DeckRoom::treasure
                     : DeckRoom::event;
}

std::vector<MapRoom> roll_floor(int floor, Random& dice)
{
    // Floor 0 gets two rooms without a roll, since || stops before the dice. Floors between it and
    // the last have two with a chance of 0.45, else three.
    std::size_t const rooms = floor == LAST ? 1 : floor == 0 || dice.chance(0.45) ? 2 : 3;
    std::vector<MapRoom> row(rooms);
    for (std::size_t i = 0; i < rooms; ++i) {
        row[i].kind = roll_room(floor, dice);
        // Two rooms take the outer columns 0 and 2, a single one the middle.
        row[i].col = static_cast<int>(rooms == 1 ? 1 : rooms == 2 ? 2 * i : i);
    }
    return row;
}

// From each room the way leads to one or two next to each other, and to every room from somewhere. The rule leans to
// the right, so half of the floors, by chance, are linked from their right side.
void link_floors(std::vector<MapRoom>& below, std::vector<MapRoom> const& above, bool mirrored)
{
    std::size_t const from = below.size();
    std::size_t const to = above.size();
    for (std::size_t i = 0; i < from; ++i) {
        std::vector<int>& next = below[mirrored ? from - 1 - i : i].next;
        // Neighbouring ranges meet or overlap, so no room above is left out. From 2 rooms to 3,
        // room 0 gets 0 and 1, and room 1 gets 1 and 2, as min cuts off the 3. From 3 to 2 they
        // get 0, then 0 and 1, then 1.
        for (std::size_t room = i * to / from; room <= std::min(to - 1, (i + 1) * to / from); ++room)
            next.push_back(static_cast<int>(mirrored ? to - 1 - room : room));
        // A mirrored floor was filled from the right; sorting puts its rooms in the same order as
        // the others.
        std::sort(next.begin(), next.end());
    }
}

DeckMap build_map(Random& dice)
{
    DeckMap map;
    for (int floor = 0; floor <= LAST; ++floor)
        map.push_back(roll_floor(floor, dice));
    for (std::size_t floor = 0; floor + 1 < map.size(); ++floor)
        link_floors(map[floor], map[floor + 1], dice.chance(0.5));
    return map;
}

DeckHero make_hero(HeroId id, int index)
{
    Hero const& row = hero_def(id);
    DeckHero hero;
    hero.id = id;
    hero.index = index;
    hero.max_hp = hero.hp = row.hp * RD_HP_SCALE;
    hero.dps = hero.is_healer() ? 0 : row.dps;
    return hero;
}

} // namespace

DeckRun new_run(int week, std::uint32_t seed, ClassId healer_class)
{
    DeckRun run;
    run.week = week;
    run.dice = Random{seed};
    run.healer_class = healer_class;
    run.phase = DeckPhase::talisman;
    run.map = build_map(run.dice);
    for (Talisman const& talisman : talismans())
        run.talismans.push_back(talisman.id);
    // The whole list is shuffled before it is cut, so that chance decides which talismans remain.
    shuffle(run.talismans, run.dice);
    run.talismans.resize(RD_TALISMAN_OFFER);
    for (DeckCardId const card : starter_deck(healer_class))
        run.deck.push_back({card});
    run.heroes.push_back(make_hero(HeroId::healer, 0));
    // The size before the push is the hero's place in the list, so index and position agree, with
    // the healer at 0.
    for (HeroId const id : RD_PARTY)
        run.heroes.push_back(make_hero(id, static_cast<int>(run.heroes.size())));
    return run;
}

DeckScore score(DeckRun const& run)
{
    // While a fight is recorded, its floor does not count yet: on floor 3 that makes 3 cleared
    // floors, without a fight 4, since floors start at 0. Before the first room max keeps the sum
    // from falling below the finished acts.
    int const cleared = run.fight.kind == DeckRoom::none ? run.floor + 1 : run.floor;
    return {.floors = (run.act - 1) * RD_FLOORS + std::max(0, cleared), .turns = run.turns, .act = run.act};
}

int act_of(int floors)
{
    // One is taken off first so that the last floor of an act still belongs to it: RD_FLOORS gives
    // act 1, RD_FLOORS + 1 gives act 2. floor_of then counts from 1 to RD_FLOORS within the act.
    return floors <= 0 ? 1 : (floors - 1) / RD_FLOORS + 1;
}

int floor_of(int floors)
{
    return floors - (act_of(floors) - 1) * RD_FLOORS;
}

// --- The way ---

MapRoom const* room(DeckRun const& run, int floor, int node)
{
    if (floor < 0 || floor >= static_cast<int>(run.map.size()))
        return nullptr;
    std::vector<MapRoom> const& row = run.map[static_cast<std::size_t>(floor)];
    return node >= 0 && node < static_cast<int>(row.size()) ? &row[static_cast<std::size_t>(node)] : nullptr;
}

MapRoom const* current_room(DeckRun const& run)
{
    return room(run, run.floor, run.node);
}

std::vector<int> available_rooms(DeckRun const& run)
{
    if (MapRoom const* const here = current_room(run))
        return here->next;
    // Before the first room all of floor 0 is open. With floor at 0 or more the loop never runs,
    // and the list stays empty.
    std::vector<int> rooms;
    for (int i = 0; run.floor < 0 && room(run, 0, i); ++i)
        rooms.push_back(i);
    return rooms;
}

bool enter_room(DeckRun& run, int node)
{
    std::vector<int> const open = available_rooms(run);
    if (run.phase != DeckPhase::map || std::find(open.begin(), open.end(), node) == open.end())
        return false;
    ++run.floor;
    run.node = node;
    // The floor had to go up first, as node counts within the floor above. The pointer needs no
    // check because node came from available_rooms.
    switch (DeckRoom const kind = current_room(run)->kind; kind) {
    case DeckRoom::rest: run.phase = DeckPhase::rest; break;
    case DeckRoom::treasure:
        draw_offer(run, RD_TREASURE_WEIGHTS);
        run.phase = DeckPhase::treasure;
        break;
    case DeckRoom::event:
        run.event = run.dice.chance(0.5) ? DeckPlace::fountain : DeckPlace::altar;
        run.phase = DeckPhase::event;
        break;
    default: start_fight(run, kind);
    }
    return true;
}

void next_act(DeckRun& run)
{
    ++run.act;
    run.act_won = true;
    run.map = build_map(run.dice);
    // Back before the first room, so that available_rooms offers floor 0 of the new map. The phase
    // is left to the caller.
    run.floor = run.node = -1;
    for (DeckHero& hero : run.heroes) {
        hero.max_hp *= 1 + RD_ACT_HP_BONUS;
        hero.dps *= 1 + RD_ACT_DPS_BONUS;
        // Must follow the raise of max_hp, or the heroes would start the act below full health.
        // The bonuses compound from act to act.
        hero.hp = hero.max_hp;
        hero.alive = true;
    }
}

// --- Talismans ---

std::string talisman_text(Talisman const& talisman)
{
    return fill(talisman.desc, {talisman.value});
}

double talisman_value(DeckRun const& run, TalismanId id)
{
    // The talisman is looked up after the ids match, so the pointer is followed just for the one
    // that the run holds.
    return run.talisman == id ? find_talisman(id)->value : 0;
}

bool take_talisman(DeckRun& run, int index)
{
    if (run.phase != DeckPhase::talisman || index < 0 || index >= static_cast<int>(run.talismans.size()))
        return false;
    run.talisman = run.talismans[static_cast<std::size_t>(index)];
    run.talismans.clear();
    run.phase = DeckPhase::map;
    // talisman_value reads run.talisman, which therefore had to be set above. An edge of 10 makes
    // dps 1.1 times as high; any other talisman gives 0 and leaves it alone.
    for (DeckHero& hero : run.heroes)
        hero.dps *= 1 + talisman_value(run, TalismanId::edge) / 100;
    return true;
}

// --- Rooms without a fight ---

bool rest_heal(DeckRun& run)
{
    if (run.phase != DeckPhase::rest)
        return false;
    for (DeckHero& hero : run.heroes) {
        // A rest raises the fallen too, unlike the fountain, which passes them by.
        hero.alive = true;
        hero.hp = std::min(hero.max_hp, hero.hp + hero.max_hp * RD_REST_HEAL);
        hero.poison = 0;
    }
    run.phase = DeckPhase::map;
    return true;
}

bool rest_upgrade(DeckRun& run, int card)
{
    if (run.phase != DeckPhase::rest || card < 0 || card >= static_cast<int>(run.deck.size()))
        return false;
    // exchange marks the card and returns what it was before. For a card already upgraded nothing
    // changes and the phase stays, so another choice is still possible.
    if (std::exchange(run.deck[static_cast<std::size_t>(card)].up, true))
        return false;
    run.phase = DeckPhase::map;
    return true;
}

bool event_choice(DeckRun& run, int card)
{
    constexpr double FOUNTAIN_HEAL = 0.5;
    if (run.phase != DeckPhase::event)
        return false;
    if (run.event == DeckPlace::fountain) {
        for (DeckHero& hero : run.heroes)
            if (hero.alive)
                hero.hp = std::min(hero.max_hp, hero.hp + hero.max_hp * FOUNTAIN_HEAL);
    } else if (int const cards = static_cast<int>(run.deck.size());
               card >= 0 && card < cards && cards > LEAST_CARDS) {
        // A deck of 6 may shrink to 5, one of 5 stays whole. An index outside the deck burns
        // nothing either, but the visit still ends and counts as a move.
        run.deck.erase(run.deck.begin() + card);
    }
    run.phase = DeckPhase::map;
    return true;
}

} // namespace deck
