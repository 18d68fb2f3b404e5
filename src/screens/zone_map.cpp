#include "screens/zone_map.h"

#include "combat/combat.h"
#include "data/enemies.h"
#include "look/figures.h"
#include "look/sprites.h"
#include "look/styles.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "screens/journal/family_sheet.h"
#include "screens/popup.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/widgets.h"

namespace {

constexpr TextStyle MAP_TITLE{Face::display, 26, Ink::title, false, 3, Ink::outline};

bool is_away(Game const& game) // the party has something else to do
{
    return game.state.waves.side_run_active() || game.fight.mirrored;
}

int best_wave(Game const& game)
{
    return std::max(1, game.state.waves->best_wave_run);
}

void travel(Game& game, ZoneMap& map, int wave, Zone const* zone)
{
    if (!game.state.waves.travel_to_wave(wave))
        return game.sounds.play("fail");
    game.sounds.play("encounter");
    map.open = false;
    game.fight.start();
    int const there = game.state.waves->wave;
    game.toasts.say(
        zone ? fill("%s : le groupe repart de la vague %d.", {zone->name, there})
             : fill("Le groupe repart de la vague %d.", {there}));
}

bool has_met(GameState const& state, Enemy const& boss)
{
    if (state.bestiary.bestiary_count(boss.family) <= 0)
        return false;
    return state.bestiary.boss_grade(boss.id) != Grade::none ||
        boss_waves(boss.id, 1).front() <= state.waves->best_wave_ever;
}

void next_boss(Box& card, Game& game, ZoneMap& map)
{
    GameState const& state = game.state;
    int const from = std::max(1, state.waves.main_wave());
    int const wave = (from + BOSS_EVERY - 1) / BOSS_EVERY * BOSS_EVERY;
    Enemy const& boss = boss_for_wave(wave);
    if (!has_met(state, boss)) {
        card.text(fill("Prochain boss à la vague %d", {wave}), VALUE).centred();
        return;
    }
    Box& strip = card.row(STRIP).gap(12);
    strip.on_press([&game, &map, family = boss.family] { open_family(game, map.family, family); }).sound("tap");
    Figure const figure = enemy_figure(boss.id);
    strip.picture(game.sprites.likeness(figure.folder), 44).art_tint(figure.tint);
    Box& texts = strip.column().gap(2).grow();
    texts.text(fill("Prochain boss à la vague %d : %s", {wave, enemy_name({boss.id})}), ROW_TITLE);
    std::string blow = fill("%s · %s", {boss.sig_name, signature_effect(boss.signature)});
    if (Grade const grade = state.bestiary.boss_grade(boss.id); grade != Grade::none)
        blow += " · " + fill("meilleure note %s", {to_text(grade)});
    texts.text(blow, CAPTION);
    strip.text("›", {Face::bold, 26, Ink::gold});
}

void wave_picker(Box& card, Game& game, ZoneMap& map)
{
    Box& row = card.row().gap(8).pack(Align::centre);
    auto const step = [&](int by) {
        row.key(by)
            .button(
                fill(by > 0 ? Text{"+%d"} : "%d", {by}), silent(SECOND_BUTTON),
                [&game, &map, by] {
                    int const wanted = std::clamp(map.wave + by, 1, best_wave(game));
                    game.sounds.play(wanted == map.wave ? "fail" : "tap");
                    map.wave = wanted;
                })
            .width(62);
    };
    step(-10);
    step(-1);
    row.text(fill("Vague %d", {map.wave}), ROW_TITLE).ink(Ink::title).centred().grow();
    step(1);
    step(10);
    card.button(
            fill("Y aller · vague %d", {map.wave}), silent(MAIN_BUTTON),
            [&game, &map] { travel(game, map, map.wave, nullptr); })
        .enabled(!is_away(game))
        .name("go_to_wave");
}

void zone_row(Box& list, Game& game, ZoneMap& map, Zone const& zone)
{
    Waves const& waves = game.state.waves;
    int const target = waves.zone_travel_wave(zone);
    bool const here = waves.fight_zone(std::max(1, waves.main_wave())).id == zone.id && !waves.side_run_active();
    ButtonStyle const& style = here ? CHOSEN_BUTTON : SECOND_BUTTON;
    Button& row =
        list.key(zone.id).button(silent(style), [&game, &map, target, &zone] { travel(game, map, target, &zone); });
    row.enabled(target > 0 && !here && !is_away(game)).height(74);
    Box& content = row.row().gap(12);
    content.picture({to_text(zone.id), "backgrounds/thumbs"}, 64).art_tint(grey(target > 0 ? 1 : 0.5f));
    Box& texts = content.column().gap(0).grow();
    std::string const rule = zone.rule_name.empty() ? std::string{} : fill(" · %s", {zone.rule_name});
    texts.text(fill("%s · vagues %d+%s", {zone.name, zone.from, rule}), {Face::bold, 17, Ink::button, true});
    texts.text(
        target == 0 ? Words{"Pas encore atteinte"}
            : here  ? Words{fill("Vous êtes ici (vague %d)", {waves.main_wave()})}
                    : Words{fill("Y aller · vague %d", {target})},
        {Face::text, 16, Ink::button, true});
}

} // namespace

void ZoneMap::turn(Game const& game)
{
    open = !open;
    wave = std::clamp(game.state.waves.main_wave(), 1, best_wave(game));
}

void zone_map(Box& page, Game& game, ZoneMap& map)
{
    Action const close = [&map] { map = {}; };
    if (map.family != FamilyId::none)
        return family_sheet(page, game, map.family, close);
    bool const beside = is_away(game);
    Box& card = popup(page, game, 560, close);
    card.text("La carte", MAP_TITLE).centred();
    card.text(
            game.fight.mirrored ? Words{"Raid ou duo en cours : la carte du groupe revient à la fin du combat."}
                : beside
                ? Words{"Partie annexe en cours : la carte du groupe revient à la fin."}
                : Words{fill(
                      "Record de cette ascension : vague %d. Vous pouvez retourner sur une vague déjà atteinte "
                      "pour farmer.",
                      {game.state.waves->best_wave_run})},
            CAPTION)
        .centred();
    if (!beside)
        next_boss(card, game, map);
    wave_picker(card, game, map);
    Box& list = card.scroll().gap(6);
    for (Zone const& zone : zones())
        zone_row(list, game, map, zone);
    card.button("Fermer", SECOND_BUTTON, close);
}
