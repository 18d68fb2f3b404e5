// Enemies, waves, bosses and zones as players see and hear them.
#include "battle/attacks.h"
#include "battle/presenter.h"
#include "battle/recap.h"
#include "battle/zone_looks.h"
#include "data/device.h"
#include "data/trial.h"
#include "data/zones.h"
#include "look/inks.h"
#include "player/game_state.h"
#include "stage/stage.h"
#include "words/numbers.h"

namespace {

constexpr float ENEMY_SIZE = 18; // of the numbers over them
constexpr Colour WHEN_HIT{1, 0.7f, 0.7f, 1};
constexpr Colour FURIOUS{1, 0.4f, 0.4f, 1};
constexpr Colour THIN_AIR = rgb(0xf3e3a6);
constexpr Colour BLIZZARD = rgb(0xbfe3ff);
constexpr Colour SNAP = rgb(0x7fe05a);
constexpr Colour RESONANCE = rgb(0x4fe3d6);

} // namespace

// Sounds of deaths, casts and interruptions come even while the arena is hidden. Light, words and
// numbers need figures on view and mostly go through seen.
void Presenter::listen_to_enemies()
{
    auto const keep = [this](Connection connection) { connections_.push_back(std::move(connection)); };
    keep(fight_.enemy_attacked.connect(seen([this](int enemy, int hero) { enemy_attack(arena_, enemy, hero); })));
    keep(fight_.enemy_damaged.connect(seen([this](int enemy, double amount) { hurt_enemy(enemy, amount); })));
    keep(fight_.enemy_healed.connect(seen([this](int enemy, double amount) {
        word(arena_.enemy(enemy), "+" + short_number(amount), Ink::heal_fill, 18);
    })));
    keep(fight_.enemy_died.connect([this](EnemyName) { sound(SoundId::kill); }));
    keep(fight_.elite_enraged.connect(seen([this](int enemy) {
        Actor* const figure = arena_.enemy(enemy);
        if (!figure)
            return;
        figure->light_up(FURIOUS);
        figure->anticipate();
        word(figure, "Furie !", Ink::boss);
    })));
    keep(fight_.enemy_cast_started.connect([this](EnemyName name, Text) { start_cast(name); }));
    keep(fight_.enemy_cast_interrupted.connect([this](EnemyName) {
        sound(SoundId::interrupt);
        arena_.shake(4);
    }));
    keep(fight_.enemy_cast_resolved.connect(seen([this](EnemyName, Text, bool) {
        party_burst(arena_, Ink::boss);
        arena_.shake(12);
    })));
    // Not wrapped as a whole, but nothing comes of it while the arena is hidden: vibrate asks for
    // that by itself, and the taunt is guarded here.
    keep(fight_.signature_started.connect([this](int enemy) {
        vibrate(HAPTIC_CAST_MS);
        if (arena_.shown())
            enemy_taunt(arena_, enemy);
    }));
    // A signature that the party held off passes without a shake.
    keep(fight_.signature_resolved.connect([this](EnemyName, bool held) {
        if (!held)
            arena_.shake(8);
    }));
    keep(fight_.sweep_started.connect(seen([this](int) { enemy_taunt(arena_, 0); })));
    keep(fight_.boss_phase_started.connect([this](int enemy) {
        sound(SoundId::encounter);
        arena_.shake(10);
        enemy_taunt(arena_, enemy);
        // The index may no longer fit the list of enemies when this is told, so it is checked
        // before use; the banner then goes without a name.
        Value const name = fight_.enemies.has(enemy) ? enemy_name(fight_.enemies[enemy].name()) : Value{""};
        Text const told = fight_.raid_active() ? Text{"%s entre en rage !"} : "%s appelle des renforts";
        announce("Phase 2", fill(told, {name}), Ink::boss);
    }));
}

void Presenter::listen_to_waves()
{
    auto const keep = [this](Connection connection) { connections_.push_back(std::move(connection)); };
    keep(fight_.wave_started.connect([this](int wave) { start_wave(wave); }));
    // Only stored here: the banners of a wave, a floor or a relic carry it. It has to be told
    // before wave_cleared or dungeon_floor_cleared, or their banner shows no grade.
    keep(fight_.boss_graded.connect([this](BossGrade const& grade) { grade_ = grade.letter; }));
    keep(fight_.wave_cleared.connect([this](int wave, double gold, double xp) { end_wave(wave, gold, xp); }));
    keep(fight_.dungeon_floor_cleared.connect(
        [this](int floor, FloorReward const& reward) { end_floor(floor, reward); }));
    keep(fight_.party_wiped.connect([this] { retreat(); }));
    keep(fight_.wave_enraged.connect(seen([this] {
        sound(SoundId::cast_warn);
        vibrate(HAPTIC_CAST_MS);
        arena_.shake(6);
        for (int enemy = 0; enemy < fight_.enemies.size(); ++enemy)
            if (Actor* const figure = arena_.enemy(enemy))
                figure->light_up(FURIOUS);
        enemy_taunt(arena_);
        announce("Enrage !", "Les deux camps frappent plus fort", Ink::boss);
    })));
    // Told once in the presenter's life. The flag is set inside seen, so a fury that begins while
    // the arena is hidden does not use up the announcement.
    keep(fight_.fury_started.connect(seen([this] {
        if (!std::exchange(fury_announced_, true))
            announce("Acharnement !", "Le groupe frappe de plus en plus fort", Ink::heal_fill);
    })));
}

void Presenter::listen_to_zones()
{
    auto const keep = [this](Connection connection) { connections_.push_back(std::move(connection)); };
    keep(fight_.zone_pulse.connect(seen([this](ZoneRule rule, int hero, SpellId) { strike_by_zone(rule, hero); })));
    keep(fight_.zone_threat_resolved.connect(
        seen([this](Threat threat, int hero, bool avoided) { end_threat(threat, hero, avoided); })));
    keep(fight_.event_started.connect([this](FightEvent event, int enemy) { start_event(event, enemy); }));
}

void Presenter::hurt_enemy(int enemy, double amount)
{
    Actor* const figure = arena_.enemy(enemy);
    if (!figure)
        return;
    figure->play(Pose::hurt);
    figure->light_up(WHEN_HIT);
    // Enemies share the sums with heroes; the figure's id keeps them apart. Their number is the
    // running total in one size, without a minus and without regard to their health.
    Sum& sum = add_up(*figure, false, amount);
    show(sum, short_number(sum.amount), colour(Ink::light), ENEMY_SIZE);
}

void Presenter::start_cast(EnemyName name)
{
    sound(SoundId::cast_warn);
    // The signal gives only a name, so the enemies are searched for a boss of that name who is
    // casting now. The first one ends the search, and two of a kind do not make the phone tremble
    // twice.
    for (EnemyUnit const& enemy : fight_.enemies)
        if (enemy.name() == name && enemy.boss && enemy.casting)
            return vibrate(HAPTIC_CAST_MS);
}

void Presenter::start_wave(int wave)
{
    GameState const& state = fight_.player;
    // An arena without a size has not been laid out yet and counts as not shown. The boss banner
    // must still come then, while sound, shake and taunt are left out.
    bool const opens = arena_.rect().empty(); // the game: this wave begins before the first picture
    if (!arena_.shown() && !opens)
        return;
    // The guard's effect is tried on each enemy, and a figure that cannot have it lights up gold
    // instead. A mirrored fight is left out, since the zone is read from this player's own waves.
    if (!opens && !fight_.mirrored && state.waves.fight_zone(wave).rule == ZoneRule::royal_guard)
        for (int enemy = 0; enemy < fight_.enemies.size(); ++enemy)
            if (!enemy_fx(arena_, "royal_guard", enemy))
                if (Actor* const figure = arena_.enemy(enemy))
                    figure->light_up(colour(Ink::gold_fill));
    // From here on the first enemy is read, for the boss flag and the name.
    if (fight_.enemies.empty())
        return;
    // In a mirrored fight the enemy himself says whether he is a boss; the player's own waves may
    // stand elsewhere and are not asked.
    bool const boss = fight_.mirrored ? fight_.enemies[0].boss : state.waves.is_boss_fight(wave);
    if (!boss)
        return;
    if (!opens) {
        sound(SoundId::encounter);
        arena_.shake(8);
        enemy_taunt(arena_, 0);
    }
    // In a dungeon the wave's number is that of the floor: wave 7 is announced as "Étage 7".
    Words const title = state.dungeon.dungeon_active() ? Words{fill("Étage %d", {wave})} : "BOSS";
    announce(title, fill("%s", {enemy_name(fight_.enemies[0].name())}), Ink::boss);
}

void Presenter::end_wave(int wave, double gold, double xp)
{
    GameState const& state = fight_.player;
    bool const trial = state.trial.trial_running();
    sound(SoundId::wave);
    if (arena_.shown()) {
        party_victory(arena_);
        coin_burst(arena_);
    }
    // The signal brings the plain amounts, and the player's multipliers are applied here for the
    // text alone. With 200 gold and a multiplier of 1.5 it reads 300. During a trial the
    // experience is multiplied once more.
    std::string reward = fill(
        "+%s or · +%s XP",
        {Amount{gold * state.purse.gold_multiplier()},
         Amount{xp * state.healer.xp_multiplier() * (trial ? TRIAL_XP_MULT : 1)}});
    if (fight_.wave_stats.rescues > 0)
        reward += " · " + rescues_text(fight_.wave_stats.rescues);
    if (relics_found_.empty()) // they tell of the reward, too
        announce(fill("Vague %d terminée", {wave}), reward, Ink::gold_fill, grade_);
    // Kept for the relic banner, which runs later and puts it under the names. It is moved only
    // now, because the wave's own banner above still needs a copy.
    reward_ = std::move(reward);
    // Not cleared at once: a relic banner already put off still reads the grade. Without the
    // reset, the next wave would carry the seal of this one.
    stage_.later([this] { grade_ = {}; });
}

// Unlike end_wave this neither stores reward_ nor gives way to relics: the floor's banner is
// always announced, with the next floor as its subtitle if there is nothing to tell of gains.
void Presenter::end_floor(int floor, FloorReward const& reward)
{
    if (reward.items.empty()) // weapons sound by themselves
        sound(SoundId::wave);
    if (arena_.shown()) {
        coin_burst(arena_);
        party_victory(arena_);
    }
    std::string const gains = Dungeon::dungeon_reward_text(reward);
    announce(
        fill("Étage %d vaincu", {floor}), gains.empty() ? Words{"Étage suivant"} : Words{gains}, Ink::shard_fill,
        grade_);
    stage_.later([this] { grade_ = {}; });
}

// The vibration passes the gap, so a defeat is felt even right after another one.
void Presenter::retreat()
{
    sound(SoundId::wipe);
    vibrate(HAPTIC_WIPE_MS, true);
    arena_.shake(8);
    enemy_taunt(arena_);
    // After the weekly challenge the main run goes on at once, and what was told of the lost one is over.
    if (fight_.state != Combat::State::RESTING)
        return banner_.dismiss();
    stage_.later([this] { // whoever else hears of it may lead the party further back
        // Read when this runs and not when the party falls, so that the number is the one it
        // really returns to. The first fall, if there is one to tell, takes a second line.
        std::string text = fill("Repos, puis retour à la vague %d", {fight_.player.waves->wave});
        if (std::string const fall = first_fall_text(fight_, arena_.healer_name); !fall.empty())
            text += "\n" + fall;
        announce("Retraite !", text, Ink::harm);
    });
}

// The zone's rule decides whom a pulse concerns: the hero it names, the player's own healer, or
// several heroes. The two helpers serve the first two cases; the rest is written out below.
void Presenter::strike_by_zone(ZoneRule rule, int hero)
{
    int const healer = own_healer();
    Actor* const figure = arena_.hero(hero);
    // These rules weigh on healing, so effect and word go to the player's healer whichever hero
    // was named. If the effect cannot be drawn on him, a burst over the party in the same tint
    // stands in.
    auto const at_healer = [&](ZoneLook look, Words const& words, Colour tint) {
        sound(SoundId::cast_warn);
        if (!zone_fx(arena_, look, healer))
            party_burst(arena_, tint);
        word(arena_.hero(healer), words, tint);
    };
    // Here nothing stands in for an effect that cannot be drawn. The sound comes in any case, and
    // the light only if the hero has a figure.
    auto const at_hero = [&](ZoneLook look, SoundId noise, Paint paint) {
        sound(noise);
        zone_fx(arena_, look, hero);
        if (figure)
            figure->light_up(colour(paint));
    };
    switch (rule) {
    case ZoneRule::thorns: {
        bool drawn = false;
        // The effect is asked for before drawn is looked at, so it runs for each living hero. With
        // drawn first, the thorns would stop after the first hero who got them. The burst is for
        // when nobody did.
        for (HeroUnit const& unit : fight_.heroes)
            drawn = (unit.alive && zone_fx(arena_, ZoneLook::thorns, unit.index)) || drawn;
        if (!drawn)
            party_burst(arena_, rgb(0x7a9a3a));
        return;
    }
    case ZoneRule::rockfall: arena_.shake(5); return at_hero(ZoneLook::rockfall, SoundId::hit, Ink::stun);
    case ZoneRule::bog: return at_hero(ZoneLook::miasma, SoundId::poison, Ink::poison);
    case ZoneRule::silence:
        sound(SoundId::cast_warn);
        zone_fx(arena_, ZoneLook::silence, healer);
        return;
    // This and the next two only put a word over the hero; they bring no sound or effect of their
    // own.
    case ZoneRule::lava: return word(figure, "Lave !", Ink::lava);
    case ZoneRule::scarabs: return word(figure, "Scarabées !", Ink::scarab);
    case ZoneRule::darkness: return word(figure, "Ténèbres !", lighter(Ink::darkness));
    case ZoneRule::thin_air: return at_healer(ZoneLook::thin_air, "Air raréfié !", THIN_AIR);
    case ZoneRule::blizzard: return at_healer(ZoneLook::blizzard, "Blizzard !", BLIZZARD);
    case ZoneRule::void_:
        at_hero(ZoneLook::void_, SoundId::hit, Ink::darkness);
        return word(figure, "Vide !", lighter(Ink::darkness));
    case ZoneRule::carnivore: at_hero(ZoneLook::thorns, SoundId::hit, SNAP); return word(figure, "Happé !", SNAP);
    case ZoneRule::steam_hammer:
        sound(SoundId::cast_warn);
        // The hero named by the pulse does not matter here: the word goes to everyone whose hammer
        // time still runs.
        for (HeroUnit const& unit : fight_.heroes)
            if (unit.ailments.hammer_time > 0)
                word(arena_.hero(unit.index), "Marteau-pilon !", Ink::gold_fill);
        return;
    case ZoneRule::resonance:
        sound(SoundId::cast_warn);
        // The tint lasts as long as the word promises, since both take the same constant.
        zone_tint(arena_, RESONANCE, static_cast<float>(RESONANCE_SECONDS));
        party_burst(arena_, RESONANCE);
        return word(arena_.hero(healer), fill("Résonance %d s", {RESONANCE_SECONDS}), RESONANCE);
    default: return;
    }
}

void Presenter::end_threat(Threat threat, int hero, bool avoided)
{
    // The figure is asked for first, so without one the end of a threat passes without sound or
    // shake, too.
    Actor const* const figure = arena_.hero(hero);
    if (!figure)
        return;
    zone_threat_end(arena_, threat, hero, avoided);
    switch (threat) {
    case Threat::lava:
    // Both end in a blow unless a shield took it. An avoided one gets a word and no sound; one
    // that lands shakes the arena by 6 for lava and by 5 for the hammer.
    case Threat::hammer:
        if (avoided)
            return word(figure, "Absorbé !", Ink::shield_fill);
        sound(SoundId::hit);
        return arena_.shake(threat == Threat::lava ? 6 : 5);
    // Darkness ends in light whether or not it counts as avoided.
    case Threat::dark: sound(SoundId::cleanse); return word(figure, "Lumière !", Ink::gold_fill);
    case Threat::snap:
        if (!avoided) // the plant let go by itself
            return;
        sound(SoundId::cleanse);
        return word(figure, "Libéré !", Ink::heal_fill);
    default: return;
    }
}

void Presenter::start_event(FightEvent event, int enemy)
{
    sound(SoundId::cast_warn);
    if (!arena_.shown())
        return;
    arena_.shake(5);
    // Focus draws its line from the enemy, and miasma concerns the party and leaves the index
    // alone. Any other event is taken as an enemy's doing and lights him up, if he has a figure.
    if (event == FightEvent::focus)
        threat_line(arena_, enemy);
    else if (event == FightEvent::miasma)
        party_burst(arena_, Ink::poison);
    else if (Actor* const figure = arena_.enemy(enemy)) {
        figure->light_up(FURIOUS);
        figure->anticipate();
    }
}
