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

namespace {

constexpr float REPORT_OPENS = 0.3f; // seconds; after hours away it comes first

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
        new_level_ = game_.stage.after(REPORT_OPENS, [this, level] {
            for (Spell const& spell : game_.state.spells.spells())
                if (spell.unlock_level == level && fight_is_watched())
                    introduce(spell);
        });
    }));
    connections_.push_back(game.fight.wave_started.connect([this](int) {
        game_.toasts.wave_turns();
        new_wave_ = game_.stage.after(REPORT_OPENS, [this] { introduce_next(); });
    }));
}

void FightNews::log_waves()
{
    Combat& fight = game_.fight;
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
        Spell const* const spell = game_.state.spells.spell_def(silenced);
        if (rule == ZoneRule::silence && spell && game_.go.page() == FIGHT_PAGE)
            game_.toasts.call(fill("Silence : %s indisponible %d s.", {spell->name, SILENCE_SECONDS}));
    }));
    connections_.push_back(fight.event_started.connect([this](FightEvent event, int enemy) {
        bool const too_early = event == FightEvent::miasma && !knows(game_.state.spells, SpellKind::cleanse);
        Text const words = too_early ? "Miasme sur tout le groupe\nSoignez !" : find_fight_event(event)->toast;
        EnemyLineup const& enemies = game_.fight.enemies;
        game_.toasts.call(
            enemies.has(enemy) ? fill(words, {enemy_name(enemies[enemy].name())}) : std::string{words.str()});
    }));
}

bool FightNews::fight_is_watched() const
{
    return game_.go.page() == FIGHT_PAGE && !game_.halted && !game_.dialogs.any();
}

void FightNews::introduce(Spell const& spell)
{
    GameState& state = game_.state;
    if (!state.lessons.see_threat_hint("spell:" + std::string{to_text(spell.id)}) ||
        state.achievements->spell_casts[spell.id] > 0)
        return;
    game_.toasts.hint(std::string{spell.name.str()} + "\n" + std::string{spell.desc.str()});
    game_.fight_view.spells().introduce(spell.id);
}

void FightNews::introduce_next()
{
    GameState const& state = game_.state;
    if (!fight_is_watched() || game_.fight.mirrored || state.waves.side_run_active() || game_.tutor.plays() ||
        game_.toasts.shows())
        return;
    for (Spell const& spell : state.spells.spells())
        if (spell.unlock_level > 1 && state.spells.is_spell_unlocked(spell) &&
            !state.lessons.threat_hint_seen("spell:" + std::string{to_text(spell.id)}))
            return introduce(spell);
}
