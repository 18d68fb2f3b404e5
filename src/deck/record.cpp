// The record of a run in files.
#include "deck/run.h"

#include "base/enumerator_texts.h"
#include "data/heroes.h"

#include <charconv>

template <>
std::span<std::string_view const> id_texts<DeckPhase>()
{
    return enumerator_texts<DeckPhase>();
}

template <>
std::span<std::string_view const> id_texts<DeckPlace>()
{
    return enumerator_texts<DeckPlace>();
}

namespace {

constexpr double MOST_ACTS = 1000; // nobody gets that far
constexpr Range SHARE{0, 1};
// An index into the heroes: -1 for nobody, 0 for the healer, then the companions up to the size of
// RD_PARTY.
constexpr Range FIGHTER{-1, static_cast<double>(RD_PARTY.size())};

// A card without a known id has to go, because playing one uses the result of its lookup
// unchecked.
void forget_unknown(std::vector<HeldCard>& cards)
{
    std::erase_if(cards, [](HeldCard const& card) { return card.id == DeckCardId::none; });
}

// All 64 bits: a number of a file holds fewer.
void dice_field(Fields& f, Random& dice)
{
    std::string text = std::to_string(dice.state());
    f("rng", text);
    // Starts from the present state, so a text that is no number leaves the dice as they were.
    std::uint64_t state = dice.state();
    std::from_chars(text.data(), text.data() + text.size(), state);
    if (f.reading())
        dice = Random{state};
}

// Every floor needs a room, and every room before the last floor needs a way on to rooms that
// exist: with three rooms above, next may hold 0 to 2. Rooms of the last floor must lead nowhere.
bool leads_on(DeckMap const& map)
{
    if (map.size() != RD_FLOORS)
        return false;
    for (std::size_t floor = 0; floor < map.size(); ++floor) {
        bool const last = floor + 1 == map.size();
        for (MapRoom const& room : map[floor]) {
            bool const lost = std::any_of(room.next.begin(), room.next.end(), [&](int next) {
                // `last` is asked first, since there is no floor + 1 to look at on the last floor.
                return last || next < 0 || next >= static_cast<int>(map[floor + 1].size());
            });
            if (room.kind == DeckRoom::none || lost || (!last && room.next.empty()))
                return false;
        }
        if (map[floor].empty())
            return false;
    }
    return true;
}

// Checks what ranges of single fields cannot: whether the parts of a run fit together. The code of
// a fight relies on it, as it takes the first hero for the healer without looking.
bool can_go_on(DeckRun const& run)
{
    bool const fights = run.phase == DeckPhase::fight;
    bool const party = run.heroes.size() == RD_PARTY.size() + 1 && run.heroes.front().is_healer() &&
        std::none_of(run.heroes.begin() + 1, run.heroes.end(),
                     [](DeckHero const& hero) { return hero.id == HeroId::none || hero.is_healer(); });
    // Floor and node are either both unset, before the first room, or both set and pointing to a
    // room of the map.
    return party && leads_on(run.map) && (run.floor < 0) == (run.node < 0) &&
        (run.floor < 0 || deck::current_room(run)) &&
        (!fights || (run.fight.kind != DeckRoom::none && !run.fight.enemies.empty())) &&
        (run.phase != DeckPhase::talisman || !run.talismans.empty());
}

} // namespace

void HeldCard::fields(Fields& f)
{
    f("id", id);
    f("up", up);
}

void MapRoom::fields(Fields& f)
{
    f("kind", kind);
    f("col", col, {0, 2});
    f("next", next);
}

void DeckHero::fields(Fields& f)
{
    // Has to come before max_hp, whose fallback is looked up by this id.
    f("id", id);
    f("alive", alive);
    f("hp", hp, at_least(0));
    if (f.reading())
        max_hp = hero_def(id).hp * RD_HP_SCALE; // else nobody whose record lacks it could be healed
    f("max_hp", max_hp, at_least(1));
    f("dps", dps, at_least(0));
    f("shield", shield, at_least(0));
    f("poison", poison, at_least(0));
    f("hot", hot, at_least(0));
    f("hot_power", hot_power, SHARE);
    f("hp_turn", hp_turn, at_least(0));
    f("glyph", glyph, at_least(0));
    f("lifeblade", lifeblade, at_least(0));
    f("stasis", now.stasis);
    f("dodge", now.dodge, at_least(0));
    f("reflect", now.reflect, at_least(0));
}

void EnemyIntent::fields(Fields& f)
{
    f("kind", kind);
    f("value", value, at_least(0));
    f("target", target, FIGHTER);
}

void DeckEnemy::fields(Fields& f)
{
    f("name", name);
    f("hp", hp, at_least(0));
    // A record without max_hp takes the present health as full, but at least 1, so ratios never
    // divide by 0. This needs hp to be read first.
    if (f.reading())
        max_hp = std::max(1.0, hp);
    f("max_hp", max_hp, at_least(1));
    f("hit", hit, at_least(0));
    f("shield", shield, at_least(0));
    f("rage", rage, at_least(0));
    f("stunned", stunned);
    f("mark_value", mark_value, at_least(0));
    f("acid", acid, at_least(0));
    f("boss", boss);
    f("elite", elite);
    f("intent", intent);
}

void DeckFight::fields(Fields& f)
{
    f("kind", kind);
    f("enemies", enemies);
    // Rolling an intent looks the enemy up by name and uses the row unchecked, so unknown ones are
    // removed. Those beyond RD_MAX_ENEMIES are cut off after that, so that they do not take a
    // known enemy's place.
    std::erase_if(enemies, [](DeckEnemy const& enemy) { return enemy.name == EnemyId::none; });
    if (enemies.size() > RD_MAX_ENEMIES)
        enemies.resize(RD_MAX_ENEMIES);
    f("hand", hand);
    f("draw", draw);
    f("discard", discard);
    f("exhaust", exhaust);
    for (auto* const cards : {&hand, &draw, &discard, &exhaust})
        forget_unknown(*cards);
    f("energy", energy, at_least(0));
    f("turn", turn, at_least(0));
    f("rise", rise, at_least(0));
    f("party_mult", now.party_mult, at_least(0));
    f("invuln", now.invuln);
    f("oath", now.oath, FIGHTER);
    f("oath_share", now.oath_share, SHARE);
    f("guard", now.guard, SHARE);
    f("link", now.link, FIGHTER);
    f("link_share", now.link_share, SHARE);
    f("web", now.web);
    f("lifeblade_all", now.lifeblade_all, at_least(0));
    f("dragon", now.dragon);
}

void DeckScore::fields(Fields& f)
{
    f("floors", floors, at_least(0));
    f("turns", turns, at_least(0));
    f("act", act, {1, MOST_ACTS});
}

void DeckRun::fields(Fields& f)
{
    f("week", week, at_least(-1));
    dice_field(f, dice);
    f("healer_class", healer_class);
    f("act", act, {1, MOST_ACTS});
    f("floor", floor, {-1, RD_FLOORS - 1});
    f("node", node, {-1, 2});
    f("phase", phase);
    f("turns", turns, at_least(0));
    f("kills", kills, at_least(0));
    f("map", map);
    f("heroes", heroes);
    // The index is not in the record. It must equal the place in the list, as targets, oaths and
    // links are used to look heroes up.
    for (std::size_t i = 0; i < heroes.size(); ++i)
        heroes[i].index = static_cast<int>(i);
    f("deck", deck);
    forget_unknown(deck);
    // Between fights with no kind set nothing is written, but reading always asks for the field.
    if (f.reading() || fight.kind != DeckRoom::none)
        f("fight", fight);
    f("offer", offer);
    f("result", result);
    f("talisman", talisman);
    f("talismans", talismans);
    f("event", event);
    f("act_won", act_won);
    // Only after all fields, because the check compares them with each other. A run that does not
    // hold together is replaced whole by a fresh one and not mended in parts.
    if (f.reading() && !can_go_on(*this))
        *this = DeckRun{};
}
