// Blows, and what they end.
#include "deck/cards.h"
#include "deck/move.h"

using Event = DeckEventKind;

// --- The party strikes ---

void DeckMove::strike(DeckHero& hero, DeckEnemy& enemy, double share)
{
    if (!hero.alive || hero.dps <= 0)
        return;
    double const blow = hero.dps * RD_BLOW * fight_.now.party_mult * share;
    double const before = enemy.hp;
    // The two percentages multiply rather than add: a mark of 50 and acid of 20 make 1.5 * 1.2 =
    // 1.8 times the blow.
    wound(hero, enemy, blow * (1 + enemy.mark_value / 100) * (1 + enemy.acid / 100));
    // Only lost health feeds the hero; what the enemy's shield stopped gives nothing back.
    recover(hero, (before - enemy.hp) * (hero.lifeblade + fight_.now.lifeblade_all));
}

// The shield takes its part first: 50 against a shield of 30 costs 20 health. Health may end below
// zero and the enemy stays in the list, so the caller has to bury it afterwards.
void DeckMove::wound(DeckHero const& by, DeckEnemy& enemy, double amount)
{
    double const stopped = std::min(enemy.shield, amount);
    enemy.shield -= stopped;
    enemy.hp -= amount - stopped;
    tell(Event::blow, by.index, amount - stopped).enemy = place_of(enemy);
}

void DeckMove::drain(DeckEnemy& enemy, double percent)
{
    // Capping at the health left keeps the healing equal to what was really taken: 10 % of 200 is
    // 20, but an enemy with 15 left gives 15.
    double const drained = std::min(enemy.hp, enemy.max_hp * percent / 100); // a shield does not help
    enemy.hp -= drained;
    tell(Event::blow, 0, drained).enemy = place_of(enemy);
    if (DeckHero const* const worst = deck::most_wounded_hero(run_))
        recover(run_.heroes[static_cast<std::size_t>(worst->index)], drained);
}

void DeckMove::recover(DeckHero& hero, double amount)
{
    double const gain = std::min(amount, hero.max_hp - hero.hp);
    if (gain <= 0)
        return;
    hero.hp += gain;
    tell(Event::heal, hero.index, gain);
}

// True means that the enemy is gone from the list and the reference must not be used again.
bool DeckMove::bury(DeckEnemy const& enemy)
{
    if (enemy.hp > 0)
        return false;
    DeckEvent& fell = tell(Event::enemy_died);
    // Place and name are noted before the erase, which moves the later enemies one place down.
    fell.enemy = place_of(enemy);
    fell.name = enemy.name;
    fight_.enemies.erase(fight_.enemies.begin() + fell.enemy);
    ++run_.kills;
    return true;
}

bool DeckMove::win()
{
    if (!fight_.enemies.empty())
        return false;
    for (DeckHero& hero : run_.heroes) {
        hero.shield = 0;
        hero.poison = hero.hot = 0;
    }
    // Kept aside because the reset of the fight wipes it, while the act and the offer still depend
    // on it.
    DeckRoom const kind = fight_.kind;
    fight_ = {};
    // The act moves on before the offer is drawn, so the draw already sees the new one.
    if (kind == DeckRoom::boss)
        deck::next_act(run_);
    deck::draw_offer(run_, kind == DeckRoom::fight ? RD_TIER_WEIGHTS : RD_TREASURE_WEIGHTS);
    run_.phase = DeckPhase::reward;
    tell(Event::fight_won);
    return true;
}

// --- The turn ends ---

void DeckMove::end_turn()
{
    for (DeckHero& hero : run_.heroes) {
        // A hero before this one may have felled the last enemy, and the weakest of none cannot be
        // dereferenced.
        if (fight_.enemies.empty())
            break;
        DeckEnemy& weakest = *std::min_element(
            fight_.enemies.begin(), fight_.enemies.end(),
            [](DeckEnemy const& a, DeckEnemy const& b) { return a.hp < b.hp; });
        strike(hero, weakest, 1);
        bury(weakest);
    }
    if (win())
        return;

    for (DeckHero& hero : run_.heroes)
        hero.hp_turn = hero.hp;
    std::size_t place = 0; // who is called in the meantime acts next turn
    // The count is fixed beforehand, so newcomers at the back wait. The place moves on only if the
    // actor lives: when the second of three dies of its own blow, the third slides into place 1
    // and acts next.
    for (std::size_t left = fight_.enemies.size(); left > 0; --left)
        if (act(fight_.enemies[place]))
            ++place;
    // Reflected blows can empty the fight, but a party that has lost does not win by it.
    if (!lost() && win())
        return;

    // Comes after the enemies, so poison laid in this turn already burns once.
    burn_poison();
    if (lost()) {
        run_.result = deck::score(run_);
        run_.phase = DeckPhase::over;
        tell(Event::lost);
        return;
    }
    tell(Event::turn);
    start_turn();
}

bool DeckMove::lost() const
{
    // A lone survivor counts as a defeat, even if it is the healer.
    return deck::healer_fell(run_) || deck::standing(run_) == 1;
}

void DeckMove::burn_poison()
{
    double const burns = 1 - deck::talisman_value(run_, TalismanId::antidote) / 100;
    double const shields_left = deck::talisman_value(run_, TalismanId::bulwark) / 100;
    for (DeckHero& hero : run_.heroes) {
        if (hero.alive && hero.poison > 0) {
            --hero.poison;
            // Goes straight to the health, past the shield. With antidote at 40 and a guard of
            // 0.5, 0.6 * 0.5 = 0.3 of the usual burn is left. The turn of poison is used up even
            // when nothing burns.
            hurt(hero, hero.max_hp * RD_POISON_RATIO * burns * (1 - fight_.now.guard), true);
        }
        hero.shield *= shields_left;
    }
}

// --- An enemy acts ---

bool DeckMove::act(DeckEnemy& enemy)
{
    // Taken out first, since the enemy may be erased during its own act. The result is false only
    // in that case, and the loop over the enemies relies on it.
    EnemyIntent const intent = std::exchange(enemy.intent, {});
    switch (intent.kind) {
    case DeckIntent::attack:
        tell_of(Event::enemy_acts, enemy);
        if (DeckHero* const hero = target_of(intent))
            return attack(enemy, *hero, intent.value);
        return true;
    case DeckIntent::attack_all:
        tell_of(Event::enemy_acts, enemy);
        // Stops at the first false: an attacker felled by a reflected blow strikes nobody else,
        // and its reference is not touched again.
        return std::all_of(run_.heroes.begin(), run_.heroes.end(), [&](DeckHero& hero) {
            return !hero.alive || attack(enemy, hero, intent.value);
        });
    case DeckIntent::poison:
        tell_of(Event::enemy_acts, enemy);
        if (DeckHero* const hero = target_of(intent); hero && !fight_.now.invuln)
            poison(*hero);
        return true;
    case DeckIntent::summon:
        tell_of(Event::enemy_acts, enemy);
        summon(enemy);
        return true;
    case DeckIntent::rage:
        ++enemy.rage;
        tell_of(Event::rage, enemy);
        return true;
    case DeckIntent::guard:
        // Set, not added, so guarding twice does not pile up.
        enemy.shield = enemy.max_hp * RD_GUARD_RATIO;
        tell_of(Event::guard, enemy);
        return true;
    default: return true;
    }
}

DeckHero* DeckMove::target_of(EnemyIntent const& intent)
{
    int target = intent.target;
    // The hero aimed at may have fallen since the intent was made; then another is picked, and
    // null comes back if there is none.
    if (target < 0 || !run_.heroes[static_cast<std::size_t>(target)].alive)
        target = deck::pick_target(run_);
    return target < 0 ? nullptr : &run_.heroes[static_cast<std::size_t>(target)];
}

// What he takes may come back at the attacker.
bool DeckMove::attack(DeckEnemy& enemy, DeckHero& hero, double amount)
{
    std::size_t const before = events.size();
    hit(hero, amount);
    double taken = 0;
    // Reads from the new events what this hero took, shield included, and leaves out the parts
    // that others bore. With 10 absorbed and 20 damage, a reflect of 0.5 returns 15.
    for (std::size_t i = before; i < events.size(); ++i)
        if (events[i].hero == hero.index && (events[i].kind == Event::damage || events[i].kind == Event::absorbed))
            taken += events[i].amount;
    if (taken <= 0 || hero.now.reflect <= 0)
        return true;
    wound(hero, enemy, taken * hero.now.reflect);
    return !bury(enemy);
}

void DeckMove::poison(DeckHero& hero)
{
    if (hero.now.dodge > 0) {
        --hero.now.dodge;
        tell(Event::dodged, hero.index);
        return;
    }
    // A new dose restarts the count instead of adding to it.
    hero.poison = RD_POISON_TURNS;
    tell(Event::poison, hero.index);
}

void DeckMove::summon(DeckEnemy const& by)
{
    if (fight_.enemies.size() >= RD_MAX_ENEMIES)
        return;
    // The summoner's name must be in the table of enemies. If what it calls is not, the first
    // enemy comes instead.
    Enemy const* const called = find_enemy(find_enemy(by.name)->summons);
    Enemy const& row = called ? *called : enemies().front();
    fight_.enemies.push_back(deck::make_enemy(row, deck_depth(run_.act, run_.floor), 0.6, 0.8));
    tell(Event::summon).name = row.id;
}

// --- A hero is hit ---

void DeckMove::hit(DeckHero& hero, double amount)
{
    DeckFight::Turn const& now = fight_.now;
    bool const healer = !deck::healer_fell(run_);
    // Stands before the dodge, so that a blow which would do nothing does not use up a dodge.
    if (now.invuln || hero.now.stasis) {
        tell(Event::absorbed, hero.index);
        return;
    }
    if (hero.now.dodge > 0) {
        --hero.now.dodge;
        tell(Event::dodged, hero.index);
        return;
    }
    amount *= 1 - now.guard;
    // The healer takes every blow in place of its target, and web, oath and link are passed over.
    if (now.dragon && healer)
        return land(run_.heroes.front(), amount * (1 - RD_DRAGON_GUARD));
    // The party is counted before the parts land, so a death on the way does not make the others'
    // larger: 90 among three is 30 each.
    if (int const party = deck::standing(run_); now.web && party > 1) {
        for (DeckHero& one : run_.heroes)
            if (one.alive)
                land(one, amount / party);
        return;
    }
    // Oath and link follow each other, the second on what the first left: with both shares at 0.5,
    // a blow of 100 gives 50 to the healer, 25 to the partner and 25 to the hero.
    if (hero.index == now.oath && healer) {
        land(run_.heroes.front(), amount * now.oath_share);
        amount *= 1 - now.oath_share;
    }
    if (int const partner = deck::healthiest_companion(run_, hero.index); hero.index == now.link && partner >= 0) {
        land(run_.heroes[static_cast<std::size_t>(partner)], amount * now.link_share);
        amount *= 1 - now.link_share;
    }
    land(hero, amount);
}

void DeckMove::land(DeckHero& hero, double amount)
{
    if (amount <= 0)
        return;
    // Tested again because a diverted part can reach a hero other than the one that was aimed at.
    if (hero.now.stasis) {
        tell(Event::absorbed, hero.index);
        return;
    }
    double const stopped = std::min(hero.shield, amount);
    hero.shield -= stopped;
    if (stopped > 0)
        tell(Event::absorbed, hero.index, stopped);
    if (amount > stopped)
        hurt(hero, amount - stopped, false);
}

void DeckMove::hurt(DeckHero& hero, double amount, bool by_poison)
{
    // Poison does not pass through the hit, so invulnerability has to stop it here.
    if (!hero.alive || hero.now.stasis || (by_poison && fight_.now.invuln))
        return;
    double const glyph_line = hero.max_hp * RD_GLYPH_RATIO;
    // The glyph fires only on the way down across the line: with the line at 30, a fall from 40 to
    // 25 sets it off, one from 25 to 20 does not. A fatal blow leaves it unused.
    bool const above = hero.hp >= glyph_line;
    hero.hp -= amount;
    tell(Event::damage, hero.index, amount).poison = by_poison;
    if (hero.hp <= 0) {
        fall(hero);
    } else if (hero.glyph > 0 && above && hero.hp < glyph_line) {
        tell(Event::glyph_fired, hero.index);
        heal(hero, std::exchange(hero.glyph, 0));
    }
}

void DeckMove::fall(DeckHero& hero)
{
    if (fight_.rise > 0 && !hero.is_healer()) {
        // The exchange spends the rise, so the next companion to fall stays down. It is a
        // percentage: 40 of 200 max health gives 80, and never less than 1.
        hero.hp = std::max(1.0, hero.max_hp * std::exchange(fight_.rise, 0) / 100);
        tell(Event::risen, hero.index, hero.hp);
        return;
    }
    hero.hp = 0;
    hero.alive = false;
    hero.poison = hero.hot = 0;
    tell(Event::hero_died, hero.index);
}
