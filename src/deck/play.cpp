// What cards do.
#include "deck/cards.h"
#include "deck/move.h"

namespace deck {

namespace {

bool wants_companion(DeckCardKind kind)
{
    return kind == DeckCardKind::redirect || kind == DeckCardKind::link || kind == DeckCardKind::lifeblade;
}

// A target is a place in the row of enemies or in run.heroes, depending on the card. Cards for
// nobody take any number, including -1.
bool fits(DeckRun const& run, DeckCard const& card, int target)
{
    auto const among = [target](auto const& list) { return target >= 0 && target < static_cast<int>(list.size()); };
    if (card.target == DeckTarget::enemy)
        return among(run.fight.enemies);
    if (card.target == DeckTarget::none)
        return true;
    if (!among(run.heroes))
        return false;
    DeckHero const& hero = run.heroes[static_cast<std::size_t>(target)];
    // Revive asks for a fallen hero, all other cards for a standing one. Cards that bind a
    // companion are refused on the healer.
    return hero.alive == (card.kind != DeckCardKind::revive) && !(hero.is_healer() && wants_companion(card.kind));
}

} // namespace

double blood_cost(DeckRun const& run, DeckCard const& card)
{
    DeckHero const& healer = run.heroes.front();
    double const cost = healer.max_hp * card.special.blood / 100;
    // The healer must have more than the cost, so paying never kills: at a cost of 10, health of
    // 10 is too little. Cards without blood cost 0 and pass at any health.
    return cost <= 0 || healer.hp > cost ? cost : -1;
}

// The order matters: the index is checked before the hand is read, and the first reason found is
// the one told.
CardBlocker card_blocker(DeckRun const& run, int hand_index, int target)
{
    if (run.phase != DeckPhase::fight)
        return CardBlocker::phase;
    if (hand_index < 0 || hand_index >= static_cast<int>(run.fight.hand.size()))
        return CardBlocker::index;
    HeldCard const held = run.fight.hand[static_cast<std::size_t>(hand_index)];
    DeckCard const& card = *find_deck_card(held.id);
    if (card_cost(card, held.up) > run.fight.energy)
        return CardBlocker::energy;
    if (blood_cost(run, card) < 0)
        return CardBlocker::blood;
    return fits(run, card, target) ? CardBlocker::none : CardBlocker::target;
}

DeckEvents play_card(DeckRun& run, int hand_index, int target)
{
    if (card_blocker(run, hand_index, target) != CardBlocker::none)
        return {};
    // A copy, because the card is erased from the hand before it acts.
    HeldCard const held = run.fight.hand[static_cast<std::size_t>(hand_index)];
    DeckCard const& card = *find_deck_card(held.id);
    run.fight.energy -= card_cost(card, held.up);
    // It lies there before it acts: who draws may find it again.
    run.fight.hand.erase(run.fight.hand.begin() + hand_index);
    (card.special.exhaust ? run.fight.exhaust : run.fight.discard).push_back(held);

    DeckMove move{run};
    move.events.push_back({.kind = DeckEventKind::card, .card = card.id});
    // Blood is paid before the card acts, so its own healing can win it back. It goes straight off
    // the health, past any shield. The blocker above has already ruled out -1.
    if (double const blood = blood_cost(run, card); blood > 0) {
        run.heroes.front().hp -= blood;
        move.events.push_back({.kind = DeckEventKind::damage, .hero = 0, .amount = blood});
    }
    move.play(card, card_value(card, held.up), target);
    return std::move(move.events);
}

} // namespace deck

using Kind = DeckCardKind;
using Event = DeckEventKind;

void DeckMove::play(DeckCard const& card, double value, int target)
{
    // For a target of -1 this is a huge number, but then only the branch without a target may run;
    // fits has checked the others.
    auto const place = static_cast<std::size_t>(target);
    switch (card.target) {
    case DeckTarget::ally: return play_on(run_.heroes[place], card, value);
    case DeckTarget::enemy: return play_against(fight_.enemies[place], card, value);
    case DeckTarget::none: return play_for_all(card, value);
    }
}

void DeckMove::play_for_all(DeckCard const& card, double value)
{
    int const count = static_cast<int>(value);
    DeckFight::Turn& now = fight_.now;
    // Repeated cards do not add up, the strongest holds: 20 and then 30 leave 0.3, and so do 30
    // and then 20. The event tells the percent of the card just played.
    auto const raise = [&](double& mark, Event event) {
        mark = std::max(mark, value / 100);
        tell(event, -1, value);
    };
    switch (card.kind) {
    case Kind::heal_all: heal_party(value); break;
    case Kind::anthem: heal_party(value), rally(RD_ANTHEM_RALLY); break;
    case Kind::shield_all: shield_party(value); break;
    case Kind::random: play_at_random(value); break;
    case Kind::rally: rally(value); break;
    case Kind::draw: draw_cards(count), tell(Event::draw, -1, value); break;
    case Kind::energy: fight_.energy += count, tell(Event::energy, -1, value); break;
    case Kind::divine: now.invuln = true, tell(Event::divine); break;
    case Kind::web: now.web = true, tell(Event::web); break;
    case Kind::dragon: now.dragon = true, tell(Event::dragon), heal_party(value); break;
    // Kept on the fight and not in `now`, so it outlasts the turn.
    case Kind::rise: fight_.rise = std::max(fight_.rise, value), tell(Event::rise); break;
    case Kind::guard_all: raise(now.guard, Event::guard_all); break;
    case Kind::lifeblade_all:
        // The rally part adds up with each card played, while the share below only keeps its
        // highest.
        now.party_mult += RD_ARSENAL_RALLY / 100;
        raise(now.lifeblade_all, Event::lifeblade_all);
        break;
    case Kind::hot_all:
    case Kind::sacrifice:
        // Healing over time goes to all who stand, the healer included. The sacrifice heals
        // companions only; heal itself passes over the fallen.
        for (DeckHero& hero : run_.heroes)
            if (hero.alive && card.kind == Kind::hot_all)
                renew(hero, value);
            else if (!hero.is_healer() && card.kind == Kind::sacrifice)
                heal(hero, value);
        break;
    default: break;
    }
}

void DeckMove::play_on(DeckHero& hero, DeckCard const& card, double value)
{
    // Played twice on one hero, the larger share stays.
    auto const bind = [&](int& who, double& share, Event event) {
        // On another hero the old bond is gone: 50 on hero 2 and then 30 on hero 3 leaves 0.3 on
        // hero 3, but both on hero 2 leave 0.5. The share must be worked out before `who` is
        // overwritten.
        share = std::max(who == hero.index ? share : 0, value / 100);
        who = hero.index;
        tell(event, hero.index);
    };
    switch (card.kind) {
    case Kind::heal:
    case Kind::potion: heal(hero, value); break;
    case Kind::heal_draw: heal(hero, value), draw_cards(1), tell(Event::draw, -1, 1); break;
    case Kind::heal_hot: heal(hero, value), renew(hero, RD_BLOOM_HOT); break;
    case Kind::hot: renew(hero, value); break;
    case Kind::shield: shield(hero, value); break;
    case Kind::cleanse: hero.poison = 0, tell(Event::cleanse, hero.index), heal(hero, value); break;
    case Kind::revive: revive(hero, value); break;
    case Kind::redirect: bind(fight_.now.oath, fight_.now.oath_share, Event::oath); break;
    case Kind::link: bind(fight_.now.link, fight_.now.link_share, Event::link); break;
    // Rewind goes first so that the healing comes on top. From 40 with 70 to go back to and a heal
    // of 10, this gives 80; the other way round the rewind would only fill up to 70.
    case Kind::rewind: rewind(hero), heal(hero, value); break;
    case Kind::stasis: hero.now.stasis = true, tell(Event::stasis, hero.index); break;
    case Kind::glyph: hero.glyph = std::max(hero.glyph, value), tell(Event::glyph, hero.index); break;
    case Kind::dodge: hero.now.dodge += static_cast<int>(value), tell(Event::dodge, hero.index, value); break;
    case Kind::reflect:
        hero.now.reflect = std::max(hero.now.reflect, value / 100);
        tell(Event::reflect, hero.index, value);
        break;
    case Kind::lifeblade:
        hero.lifeblade = std::max(hero.lifeblade, value / 100);
        tell(Event::lifeblade, hero.index, value);
        break;
    default: break;
    }
}

void DeckMove::play_against(DeckEnemy& enemy, DeckCard const& card, double value)
{
    switch (card.kind) {
    case Kind::mark: {
        // A lasting mark goes into acid, which the next turn does not clear; any other is gone at
        // its start. In both the higher value stays.
        double& mark = card.special.lasting ? enemy.acid : enemy.mark_value;
        mark = std::max(mark, value);
        return tell_of(Event::mark, enemy);
    }
    case Kind::stun:
        enemy.stunned = true;
        // The announced move is replaced at once, so the preview no longer counts it.
        enemy.intent = {DeckIntent::stunned};
        return tell_of(Event::stun, enemy);
    case Kind::drain: drain(enemy, value); break;
    case Kind::strike:
        // The heroes strike one after another and stop once the enemy has no health left. He stays
        // in the row until all are done, so the reference holds.
        for (DeckHero& hero : run_.heroes)
            if (enemy.hp > 0)
                strike(hero, enemy, value / 100);
        break;
    default: return;
    }
    // Only drain and strike get here, as marks and stuns cannot kill. After he is buried `enemy`
    // must not be used, since the fallen leave the row.
    if (bury(enemy))
        win();
}

void DeckMove::play_at_random(double value)
{
    // The card's value counts for healing and shields only; the rally has a strength of its own.
    switch (run_.dice.pick(3)) {
    case 0: return heal_party(value);
    case 1: return shield_party(value);
    default: return rally(RD_RANDOM_RALLY);
    }
}

void DeckMove::rally(double percent)
{
    // Rallies add up within a turn: two of 25 raise the multiplier by 0.5.
    fight_.now.party_mult += percent / 100;
    tell(Event::rally, -1, percent);
}

void DeckMove::draw_cards(int count)
{
    for (; count > 0; --count) {
        // The discard pile comes back only when a card is needed and none is left to draw. The
        // swap leaves it empty.
        if (fight_.draw.empty()) {
            fight_.draw.swap(fight_.discard);
            deck::shuffle(fight_.draw, run_.dice);
        }
        // Both piles were empty, so the rest of the count is dropped. Exhausted cards do not
        // return.
        if (fight_.draw.empty())
            return;
        // The top of the pile is its back.
        fight_.hand.push_back(fight_.draw.back());
        fight_.draw.pop_back();
    }
}

void DeckMove::heal(DeckHero& hero, double percent)
{
    // Callers may pass anybody, since healing does not raise the fallen. The percent is of full
    // health, not of what is missing.
    if (hero.alive)
        recover(hero, hero.max_hp * percent / 100);
}

void DeckMove::heal_party(double percent)
{
    for (DeckHero& hero : run_.heroes)
        heal(hero, percent);
}

void DeckMove::shield(DeckHero& hero, double percent)
{
    // Shields add up without a limit here. Nothing checks that the hero stands, so callers have
    // to.
    hero.shield += hero.max_hp * percent / 100;
    tell(Event::shield, hero.index, hero.max_hp * percent / 100);
}

void DeckMove::shield_party(double percent)
{
    for (DeckHero& hero : run_.heroes)
        if (hero.alive)
            shield(hero, percent);
}

void DeckMove::renew(DeckHero& hero, double percent)
{
    // An effect still running keeps the higher power, one that ran out no longer counts. With 0.05
    // running, a new 3 percent keeps 0.05; after its end it gives 0.03. The turns start anew and
    // do not add up.
    hero.hot_power = std::max(hero.hot > 0 ? hero.hot_power : 0, percent / 100);
    hero.hot = RD_HOT_TURNS;
    tell(Event::hot, hero.index);
}

void DeckMove::revive(DeckHero& hero, double percent)
{
    hero.alive = true;
    // At least 1, so that nobody stands up with no health.
    hero.hp = std::max(1.0, hero.max_hp * percent / 100);
    hero.poison = 0;
    tell(Event::revive, hero.index);
}

void DeckMove::rewind(DeckHero& hero)
{
    // Goes back to the health noted in hp_turn, and only upwards: 70 noted and 40 now gives 30,
    // while a hero who has gained since then loses nothing.
    double const back = hero.hp_turn - hero.hp;
    if (back <= 0)
        return;
    hero.hp += back;
    tell(Event::rewind, hero.index, back);
}
