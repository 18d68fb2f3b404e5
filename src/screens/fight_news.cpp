/*
 * Turns the signals of the fight, and of a new level, into toasts, journal lines and a sound. The
 * constructor makes the connections and keeps them in connections_; after that the signals drive
 * everything. A new wave tells its zone at once, and 0.3 seconds later the casting hint and at
 * most one spell that is still to be introduced. The lessons remember which hints were given. A
 * hint is held back unmarked while the fight is not watched, so a later wave can still bring it.
 */
#include "screens/fight_news.h"

#include "battle/fight_view.h"
#include "battle/recap.h"
#include "data/quests.h"
#include "data/zones.h"
#include "player/game_state.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/journal.h"
#include "screens/lessons/tutor.h"
#include "screens/navigation.h"
#include "screens/toasts.h"
#include "stage/sound.h"

namespace {

constexpr float REPORT_OPENS = 0.3f; // seconds; after hours away it comes first

// Being in the book is not enough: a spell of this kind counts only once it is unlocked.
bool knows(Spells const& hers, SpellKind kind)
{
    SpellBook const& book = hers.spells();
    return std::any_of(book.begin(), book.end(), [&](Spell const& spell) {
        return spell.kind == kind && hers.is_spell_unlocked(spell);
    });
}

} // namespace

FightNews::FightNews(Game& game) : game_{game}
{
    log_waves();
    tell_zones();
    connections_.push_back(game.state.events.level_up.connect([this](int level) {
        // The level is copied into the delayed call, and whether anyone watches is asked when that
        // call runs, not when the level came. A spell passed over here stays unmarked, and
        // introduce_next() finds it at a later wave.
        new_level_ = game_.stage.after(REPORT_OPENS, [this, level] {
            for (Spell const& spell : game_.state.spells.spells())
                if (spell.unlock_level == level && fight_is_watched())
                    introduce(spell);
        });
    }));
    connections_.push_back(game.fight.wave_started.connect([this](int wave) { begin_wave(wave); }));
    connections_.push_back(
        game.fight.wave_event_started.connect([this](WaveEvent const& event) { tell_event(event); }));
}

// In the order in which players read it.
void FightNews::begin_wave(int wave)
{
    game_.toasts.wave_turns();
    enter_zone(wave);
    new_wave_ = game_.stage.after(REPORT_OPENS, [this] {
        tell_gestures();
        introduce_next();
    });
}

// A zone's rule is told when the party comes in, to whoever watches.
void FightNews::enter_zone(int wave)
{
    // Leaving before the exchange below keeps zone_ as it was.
    if (game_.fight.mirrored) // the stages of a duo lie in no zone
        return;
    Zone const& zone = game_.state.waves.fight_zone(wave);
    // The zone is remembered before the tests, so a rule that went untold because another page was
    // open is not told late, at the next wave of the same zone. Coming from none to A is silent, A
    // to A is silent, and A to B speaks if B has a rule.
    ZoneId const before = std::exchange(zone_, zone.id);
    if (before == ZoneId::none || before == zone.id || zone.rule_name.empty() || game_.go.page() != FIGHT_PAGE)
        return;
    // A trial names the rule alone, without the zone.
    std::string const name = game_.state.trial.trial_running() ? std::string{zone.rule_name.str()}
                                                               : fill("%s · %s", {zone.name, zone.rule_name});
    std::string const rule = colon(name, zone.rule_desc.str());
    if (game_.state.dungeon.dungeon_active())
        game_.toasts.call(rule); // the next floor has one of its own
    else
        game_.toasts.say(rule);
}

void FightNews::tell_event(WaveEvent const& event)
{
    game_.sounds.play(SoundId::encounter);
    game_.toasts.call(colon(event.name.str(), game_.state.trial_cards.wave_event_desc(event)));
}

void FightNews::log_waves()
{
    Combat& fight = game_.fight;
    // Both connections below take a copy of this local lambda, which is gone by the time they
    // fire. It reads wave_stats and last_grade during the signal, so these must still describe the
    // wave or floor that has just ended.
    auto const log = [this](Text label, int wave) {
        game_.journal.log_line(recap_text(label, wave, game_.fight.wave_stats));
        if (BossGrade const& grade = game_.fight.last_grade; grade.letter != Grade::none)
            game_.journal.log_line(grade_text(grade));
    };
    connections_.push_back(fight.wave_cleared.connect([log](int wave, double, double) { log("Bilan vague", wave); }));
    connections_.push_back(
        fight.dungeon_floor_cleared.connect([log](int floor, FloorReward const&) { log("Bilan étage", floor); }));
}

void FightNews::tell_zones()
{
    Combat& fight = game_.fight;
    connections_.push_back(fight.zone_pulse.connect([this](ZoneRule rule, int, SpellId silenced) {
        // The pulse may come without a known spell; the test for null below then keeps it quiet,
        // as it does for rules other than silence.
        Spell const* const spell = game_.state.spells.spell_def(silenced);
        if (rule == ZoneRule::silence && spell && game_.go.page() == FIGHT_PAGE)
            game_.toasts.call(fill("Silence : %s indisponible %d s.", {spell->name, SILENCE_SECONDS}));
    }));
    connections_.push_back(fight.event_started.connect([this](FightEvent event, int enemy) {
        // Without an unlocked cleanse the usual advice would be of no use, so the words ask for
        // healing instead.
        bool const too_early = event == FightEvent::miasma && !knows(game_.state.spells, SpellKind::cleanse);
        Text const words = too_early ? "Miasme sur tout le groupe\nSoignez !" : find_fight_event(event)->toast;
        EnemyLineup const& enemies = game_.fight.enemies;
        // The words serve as a pattern for the enemy's name only if the index is in the lineup;
        // otherwise they are shown as they stand.
        game_.toasts.call(
            enemies.has(enemy) ? fill(words, {enemy_name(enemies[enemy].name())}) : std::string{words.str()});
    }));
}

// Asked before a hint is marked as seen: an open dialog, a halted game or another page would hide
// it.
bool FightNews::fight_is_watched() const
{
    return game_.go.page() == FIGHT_PAGE && !game_.halted && !game_.dialogs.any();
}

void FightNews::tell_gestures()
{
    Lessons& lessons = game_.state.lessons;
    bool const heard = fight_is_watched() && !game_.toasts.speaks(); // what has to wait may be lost
    // see_threat_hint() has to come last, because it uses up the one showing. Asked earlier, it
    // would spend the hint while nobody can read it or while the first tutorial still runs.
    if (!heard || lessons.first_tutorial_running() || !lessons.see_threat_hint("gestures"))
        return;
    Healer const& healer = game_.state.healer;
    int const cost = static_cast<int>(healer.tap_mana_cost());
    Text const resource = healer.resource_rule().word;
    // Without a name for the first key there is nothing to press, so even a desktop then gets the
    // words for touch.
    if (!game_.room.desktop || game_.fight_view.key_name(0).empty())
        return game_.toasts.hint(fill(
            "Touchez un sort pour soigner le plus blessé.\nGlissez-le sur le héros à soigner.\nTouchez un héros pour "
            "un petit soin (%d %s).",
            {cost, resource}));
    auto const key = [this](int place) { return game_.fight_view.key_name(place); };
    // Nine places in two runs, 0 to 3 and 4 to 8, of which only the ends are named. If those keys
    // were called A, D, F and J, this would read "A-D · F-J".
    std::string const keys = fill("%s-%s · %s-%s", {key(0), key(3), key(4), key(8)});
    game_.toasts.hint(fill(
        "Cliquez sur un sort ou appuyez sur sa touche (%s) pour soigner le plus blessé.\nPour choisir le héros, "
        "gardez la souris dessus et appuyez sur la touche.\nCliquez sur un héros pour un petit soin (%d %s).",
        {keys, cost, resource}));
}

void FightNews::introduce(Spell const& spell)
{
    GameState& state = game_.state;
    // The order matters: the hint is marked as seen even if the spell has been cast already.
    // Otherwise introduce_next(), which stops at the first unseen spell, would meet the same one
    // at each wave and never reach those behind it.
    if (!state.lessons.see_threat_hint("spell:" + std::string{to_text(spell.id)}) ||
        state.achievements->spell_casts[spell.id] > 0)
        return;
    game_.toasts.hint(std::string{spell.name.str()} + "\n" + std::string{spell.desc.str()});
    game_.fight_view.spells().introduce(spell.id);
}

void FightNews::introduce_next()
{
    GameState const& state = game_.state;
    // Toasts are asked again here because tell_gestures() has run just before and may have spoken;
    // the spell then waits for another wave.
    if (!fight_is_watched() || game_.where() != Whereabouts::adventure || game_.tutor.plays() ||
        game_.toasts.speaks())
        return;
    // One spell at most for each wave, in the order of the book; those of level 1 are passed over.
    // A spell that was cast before uses up its turn in silence.
    for (Spell const& spell : state.spells.spells())
        if (spell.unlock_level > 1 && state.spells.is_spell_unlocked(spell) &&
            !state.lessons.threat_hint_seen("spell:" + std::string{to_text(spell.id)}))
            return introduce(spell);
}
