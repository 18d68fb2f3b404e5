/*
 * Sets up fights, has the enemies announce their moves, and foretells what those will do.
 * start_fight fills run.fight and opens the first turn through DeckMove::start_turn, which clears
 * what held for one turn, fills the hand and rolls new intents. end_turn hands the turn to a
 * DeckMove and gives back its events. Preview goes through the stored intents without changing the
 * run. Hero 0 is the healer throughout, and a hero's index is also the place in run.heroes.
 */
#include "deck/fight.h"

#include "data/enemies.h"
#include "deck/cards.h"
#include "deck/move.h"

namespace deck {

namespace {

// Only enemies of no zone come, and deeper floors let in later ones: min_wave up to 3 at depth 0,
// up to 9 at depth 2. The pool must not be empty, since the pick is used as an index.
Enemy const& roll_enemy(Random& dice, int depth)
{
    std::vector<Enemy const*> pool;
    for (Enemy const& enemy : enemies())
        if (enemy.zone == ZoneId::none && enemy.min_wave <= 3 + 3 * depth)
            pool.push_back(&enemy);
    return *pool[static_cast<std::size_t>(dice.pick(static_cast<int>(pool.size())))];
}

std::vector<DeckEnemy> roll_enemies(DeckRun& run, DeckRoom kind)
{
    int const depth = deck_depth(run.act, run.floor);
    if (kind == DeckRoom::boss) {
        // The first act picks among the first RD_FIRST_BOSSES rows only, so the order of the boss
        // table matters.
        std::size_t const known = run.act > 1 ? deck_bosses().size() : RD_FIRST_BOSSES;
        Enemy const& row = deck_bosses()[static_cast<std::size_t>(run.dice.pick(static_cast<int>(known)))];
        DeckEnemy boss = make_enemy(row, depth, RD_BOSS_HP, RD_BOSS_HIT);
        boss.boss = true;
        return {boss};
    }
    if (kind == DeckRoom::elite) {
        DeckEnemy elite = make_enemy(roll_enemy(run.dice, depth), depth, RD_ELITE_HP, RD_ELITE_HIT);
        elite.elite = true;
        return {elite};
    }
    // Below depth 3 the group is two and no dice are spent on its size; from there on it is three
    // with a chance of 0.7.
    std::vector<DeckEnemy> group(depth >= 3 && run.dice.chance(0.7) ? 3 : 2);
    for (DeckEnemy& enemy : group)
        enemy = make_enemy(roll_enemy(run.dice, depth), depth, 1, 1);
    return group;
}

// The value and target are fixed here, at the start of the turn, so that the screen can show them
// before the player answers.
EnemyIntent roll_intent(DeckRun& run, DeckEnemy& enemy)
{
    struct Chance {
        DeckIntent kind;
        double weight;
    };
    Enemy const& row = *find_enemy(enemy.name);
    bool const big = enemy.elite || enemy.boss;
    bool const poisons = row.ability == AbilityId::poison || row.ability == AbilityId::cast_poison;
    // Room for one more is judged when the intent is rolled, not when it is carried out.
    bool const calls = row.ability == AbilityId::cast_summon && run.fight.enemies.size() < RD_MAX_ENEMIES;
    std::array const chances{
        Chance{DeckIntent::attack, 60},
        Chance{DeckIntent::attack_all, big ? 30.0 : 15},
        Chance{DeckIntent::poison, poisons ? 35.0 : 0},
        Chance{DeckIntent::rage, enemy.rage >= 2 ? 0.0 : 8},
        Chance{DeckIntent::guard, big ? 6.0 : 12},
        Chance{DeckIntent::summon, calls ? 30.0 : 0},
    };
    double rest = 0;
    // The weights need not add up to 100. A plain enemy without abilities or rage has 60 + 15 + 8
    // + 12 = 95; a roll of 0.8 gives 76, which falls to 16, 1, 1 and -7, so it rages. A weight of
    // 0 is passed over, because rest is still above 0 there.
    for (Chance const& chance : chances)
        rest += chance.weight;
    rest *= run.dice.roll();
    EnemyIntent intent{DeckIntent::attack};
    for (Chance const& chance : chances)
        if (rest -= chance.weight; rest <= 0) {
            intent.kind = chance.kind;
            break;
        }
    double const hit = enemy.hit * (1 + RD_RAGE_STEP * enemy.rage);
    if (intent.kind == DeckIntent::attack)
        intent.value = std::round(hit * run.dice.between(0.9, 1.15));
    // A blow at everybody is weaker for each hero and has no spread: a hit of 20 without rage
    // gives 12, where a single blow gives 18 to 23.
    if (intent.kind == DeckIntent::attack_all)
        intent.value = std::round(hit * 0.6);
    if (intent.kind == DeckIntent::attack || intent.kind == DeckIntent::poison)
        intent.target = pick_target(run);
    return intent;
}

} // namespace

// Growth is linear in depth and multiplies with the factor of the room, so both change health and
// hit independently. The enemy starts at full health.
DeckEnemy make_enemy(Enemy const& row, int depth, double hp_factor, double hit_factor)
{
    DeckEnemy enemy;
    enemy.name = row.id;
    enemy.max_hp = enemy.hp = RD_ENEMY_HP * row.hp * (1 + RD_FLOOR_HP_GROWTH * depth) * hp_factor;
    enemy.hit = RD_ENEMY_HIT * row.dps * (1 + RD_FLOOR_HIT_GROWTH * depth) * hit_factor;
    return enemy;
}

int pick_target(DeckRun& run)
{
    std::vector<int> companions;
    for (DeckHero const& hero : run.heroes)
        if (hero.alive && !hero.is_healer())
            companions.push_back(hero.index);
    bool const healer = !healer_fell(run);
    // With no companion standing the answer is certain, and no dice are spent.
    if (companions.empty())
        return healer ? 0 : -1;
    if (healer && run.dice.chance(RD_HEALER_TARGET))
        return 0;
    return companions[static_cast<std::size_t>(run.dice.pick(static_cast<int>(companions.size())))];
}

int healthiest_companion(DeckRun const& run, int but)
{
    DeckHero const* best = nullptr;
    // On equal ratios the earlier hero stays. The hero with index `but` is left out, so nobody
    // becomes their own partner.
    for (DeckHero const& hero : run.heroes)
        if (hero.alive && !hero.is_healer() && hero.index != but && (!best || hero.ratio() > best->ratio()))
            best = &hero;
    return best ? best->index : -1;
}

int standing(DeckRun const& run)
{
    return static_cast<int>(
        std::count_if(run.heroes.begin(), run.heroes.end(), [](DeckHero const& hero) { return hero.alive; }));
}

bool healer_fell(DeckRun const& run)
{
    return !run.heroes.front().alive;
}

DeckHero const* most_wounded_hero(DeckRun const& run)
{
    DeckHero const* worst = nullptr;
    // The bound starts at 1, so heroes at full health never count as wounded.
    for (DeckHero const& hero : run.heroes)
        if (hero.alive && hero.ratio() < (worst ? worst->ratio() : 1))
            worst = &hero;
    return worst;
}

void start_fight(DeckRun& run, DeckRoom kind)
{
    // Drops the piles, the enemies and the turn count of the last fight before anything new is
    // rolled.
    run.fight = {};
    run.fight.kind = kind;
    run.fight.enemies = roll_enemies(run, kind);
    run.fight.draw = run.deck;
    shuffle(run.fight.draw, run.dice);
    for (DeckHero& hero : run.heroes) {
        // These outlast a turn, so they have to be cleared between fights. Health and poison are
        // carried over.
        hero.shield = hero.hot_power = hero.glyph = hero.lifeblade = 0;
        hero.hot = 0;
        hero.hp_turn = hero.hp;
    }
    run.phase = DeckPhase::fight;
    // The events of this first turn go away with the temporary move.
    DeckMove{run}.start_turn();
}

DeckEvents end_turn(DeckRun& run)
{
    if (run.phase != DeckPhase::fight)
        return {};
    DeckMove move{run};
    move.end_turn();
    return std::move(move.events);
}

// --- What the announced blows will do ---

namespace {

// Good for one call of `of`: the sum and the used dodges pile up inside.
class Preview {
public:
    explicit Preview(DeckRun const& run) : run_{run}, now_{run.fight.now}
    {
        // Copies, because the preview uses dodges up while the run must keep them.
        for (DeckHero const& hero : run.heroes)
            dodges_.push_back(hero.now.dodge);
    }

    Incoming of(int hero)
    {
        for (DeckEnemy const& enemy : run_.fight.enemies)
            add(enemy.intent, hero);
        // Stasis also wipes out what was passed on from blows at others. Poison stays as it was
        // found.
        if (run_.heroes[static_cast<std::size_t>(hero)].now.stasis)
            sum_.damage = 0;
        return sum_;
    }

private:
    void add(EnemyIntent const& intent, int hero)
    {
        if (intent.kind != DeckIntent::attack && intent.kind != DeckIntent::attack_all &&
            intent.kind != DeckIntent::poison)
            return;
        // Every hero aimed at is looked at, not only the one asked about, since a blow at one may
        // be borne by another.
        for (DeckHero const& aimed : run_.heroes) {
            bool const meant = intent.kind == DeckIntent::attack_all || aimed.index == intent.target;
            if (!aimed.alive || !meant || now_.invuln)
                continue;
            bool const poison = intent.kind == DeckIntent::poison;
            // Stasis comes before the dodge, so a blow it stops uses no dodge. Poison gets through
            // stasis but can be dodged.
            if (!poison && aimed.now.stasis)
                continue;
            // Dodges go in the order of the enemies: with one dodge and two blows, the first is
            // stopped and the second counts.
            if (int& dodge = dodges_[static_cast<std::size_t>(aimed.index)]; dodge > 0)
                --dodge;
            else if (poison)
                sum_.poison |= aimed.index == hero;
            else
                sum_.damage += share(aimed, hero, intent.value * (1 - now_.guard));
        }
    }

    // What a hero bears of a blow at somebody
    double share(DeckHero const& aimed, int hero, double blow) const
    {
        bool const healer = !healer_fell(run_);
        // The dragon comes before all other sharing: the healer bears each blow alone, lessened by
        // RD_DRAGON_GUARD, whoever it was aimed at.
        if (now_.dragon && healer)
            return hero == 0 ? blow * (1 - RD_DRAGON_GUARD) : 0;
        if (int const party = standing(run_); now_.web && party > 1)
            return blow / party;
        // The oath takes its share first and the link takes its share of what is left. A blow of
        // 20 with an oath of 0.5 and a link of 0.4 on the same hero gives the healer 10, the
        // partner 4 and the hero 6.
        double kept = blow;
        double borne = 0;
        if (aimed.index == now_.oath && healer) {
            double const sworn = kept * now_.oath_share;
            kept -= sworn;
            borne += hero == 0 ? sworn : 0;
        }
        if (int const partner = healthiest_companion(run_, aimed.index); aimed.index == now_.link && partner >= 0) {
            double const passed = kept * now_.link_share;
            kept -= passed;
            borne += hero == partner ? passed : 0;
        }
        return borne + (hero == aimed.index ? kept : 0);
    }

    DeckRun const& run_;
    DeckFight::Turn const& now_;
    std::vector<int> dodges_;
    Incoming sum_;
};

} // namespace

Incoming incoming(DeckRun const& run, int hero)
{
    return run.heroes[static_cast<std::size_t>(hero)].alive ? Preview{run}.of(hero) : Incoming{};
}

} // namespace deck

void DeckMove::start_turn()
{
    ++fight_.turn;
    ++run_.turns;
    bool const first = fight_.turn == 1;
    auto const at_first = [&](TalismanId id) { return first ? deck::talisman_value(run_, id) : 0; };
    // Cleared before the wards and draws below. Energy is set, not added, so what was left over is
    // lost.
    fight_.now = {};
    fight_.energy = RD_ENERGY + static_cast<int>(at_first(TalismanId::spring));
    for (DeckHero& hero : run_.heroes) {
        hero.now = {};
        if (double const ward = at_first(TalismanId::ward); hero.alive && ward > 0)
            shield(hero, ward);
    }
    int const hand = RD_HAND + static_cast<int>(at_first(TalismanId::hand));
    // Cards kept from the last turn count towards the hand; with a full hand the count is 0 or
    // less and nothing is drawn.
    draw_cards(hand - static_cast<int>(fight_.hand.size()));
    for (DeckHero& hero : run_.heroes)
        if (hero.alive && hero.hot > 0) {
            // Counted down before healing, so a hot of 1 still heals once.
            --hero.hot;
            recover(hero, hero.max_hp * hero.hot_power);
        }
    // Marks and stuns end here, while acid stays. The new intent also replaces the one a stun had
    // set.
    for (DeckEnemy& enemy : fight_.enemies) {
        enemy.mark_value = 0;
        enemy.stunned = false;
        enemy.intent = deck::roll_intent(run_, enemy);
    }
}
