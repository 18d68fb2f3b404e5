/*
 * Builds the map popup afresh from the game's state: the next boss, a picker for a single wave,
 * and a winding road with one place per zone. The small ZoneMap carries what the player has chosen
 * between builds, and the buttons change it through handlers. Both the picker and the road end in
 * travel, which asks the wave state for the move and restarts the fight only if that agrees. While
 * the party is away from its adventure the map can still be read, but its travel buttons are
 * disabled.
 */
#include "screens/zone_map.h"

#include "combat/combat.h"
#include "data/enemies.h"
#include "look/figures.h"
#include "look/marks.h"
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
    return game.where() != Whereabouts::adventure;
}

int best_wave(Game const& game)
{
    // At least 1, also before any wave is on record. The clamps that use this as their upper end
    // start at 1 and need a range that is not reversed.
    return std::max(1, game.state.waves.main().best_wave_run);
}

// A zone only changes the message; null means that the wave was chosen in the picker. When the
// move is refused, the map stays open and the fight goes on untouched.
void travel(Game& game, ZoneMap& map, int wave, Zone const* zone)
{
    if (!game.state.waves.travel_to_wave(wave))
        return game.sounds.play(SoundId::fail);
    game.sounds.play(SoundId::encounter);
    map.open = false;
    game.fight.start();
    // Read back from the state after the move, so the message names the wave where the party
    // really stands.
    int const there = game.state.waves->wave;
    game.toasts.say(
        zone ? fill("%s : le groupe repart de la vague %d.", {zone->name, there})
             : fill("Le groupe repart de la vague %d.", {there}));
}

bool has_met(GameState const& state, Enemy const& boss)
{
    // The count belongs to a whole family, so it cannot tell which boss was met. Beyond it, this
    // boss needs a grade of its own, or its first wave must lie within the best ever reached.
    if (state.bestiary.bestiary_count(boss.family) <= 0)
        return false;
    return state.bestiary.boss_grade(boss.id) != Grade::none ||
        boss_waves(boss.id, 1).front() <= state.waves->best_wave_ever;
}

void next_boss(Box& card, Game& game, ZoneMap& map)
{
    GameState const& state = game.state;
    int const from = std::max(1, state.waves.main_wave());
    // Rounds up to a multiple of BOSS_EVERY, and a boss wave stays itself. Were it 10, wave 11
    // would give 20 and wave 20 would give 20 as well.
    int const wave = (from + BOSS_EVERY - 1) / BOSS_EVERY * BOSS_EVERY;
    Enemy const& boss = boss_for_wave(wave);
    // A boss not yet met keeps its name, looks and blow to itself; only its wave is told.
    if (!has_met(state, boss)) {
        card.text(fill("Prochain boss à la vague %d", {wave}), VALUE).centred();
        return;
    }
    Box& strip = card.row(STRIP).gap(12);
    strip.on_press([&game, &map, family = boss.family] { open_family(game, map.family, family); })
        .sound(SoundId::tap);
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
                    // The limit is worked out at the press, not when the button was built. From
                    // wave 5, -10 stops at 1; another press there changes nothing and plays the
                    // fail sound.
                    int const wanted = std::clamp(map.wave + by, 1, best_wave(game));
                    game.sounds.play(wanted == map.wave ? SoundId::fail : SoundId::tap);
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

// --- The road ---

constexpr float STEP = 124; // from place to place
constexpr float PLACE = 104;
constexpr Colour INK = rgb(0x4a2f1a); // on parchment
constexpr Colour FAR_INK{0.29f, 0.18f, 0.1f, 0.55f};
constexpr Colour RED = rgb(0xb8321e);
constexpr Colour GO_INK = rgb(0x2c6636);

// It winds upwards from the first place.
Point place_on_road(int place, Size road)
{
    // Even places lie on the left and odd ones on the right. The sine shifts each by at most 3% of
    // the width, so that the bends look uneven yet are the same at every drawing.
    float const x = (place % 2 == 0 ? 0.15f : 0.85f) + 0.03f * std::sin(static_cast<float>(place) * 1.7f);
    // Counted from the bottom: place 0 has its middle 62 + 10 = 72 above the lower edge, place 1
    // at 196. The height set in road() leaves the same 72 above the last place.
    return {x * road.width, road.height - STEP * (static_cast<float>(place) + 0.5f) - 10};
}

class Road : public With<Road> {
public:
    void show(int reached) { reached_ = reached; }

protected:
    void draw(Canvas& canvas) override
    {
        Point const corner{rect().x, rect().y};
        Size const road{rect().width, rect().height};
        // Each stretch takes its colour from its upper end. With 3 places reached, the stretches
        // 0-1 and 1-2 are red and 2-3 is faint. The count stands for the first so many zones, so
        // this relies on zones being reached in order.
        for (int place = 0; place + 1 < static_cast<int>(zones().size()); ++place)
            dotted_way(
                canvas, corner + place_on_road(place, road), corner + place_on_road(place + 1, road), 4,
                place + 1 < reached_ ? RED : FAR_INK);
    }

private:
    int reached_ = 0; // places
};

void zone_place(Box& road, Game& game, ZoneMap& map, int place)
{
    constexpr ButtonStyle FREE{};
    Zone const& zone = zones()[static_cast<std::size_t>(place)];
    Waves const& waves = game.state.waves;
    // 0 means that the zone has not been reached; the colours, the last line and the button all go
    // by it.
    int const target = waves.zone_travel_wave(zone);
    bool const here = zone_for_wave(std::max(1, waves.main_wave())).id == zone.id;
    bool const goes = target > 0 && !here && !is_away(game);
    bool const left = place % 2 == 0;
    Button& button =
        road.key(zone.id).button(silent(FREE), [&game, &map, target, &zone] { travel(game, map, target, &zone); });
    // The button is a strip across the whole road, so the text can be pressed as well as the
    // picture. Strips are 104 high and 124 apart, which keeps neighbours from overlapping.
    button.enabled(goes).at([place](Size, Rect const& all) {
        float const y = all.y + place_on_road(place, {all.width, all.height}).y;
        return Rect{all.x, y - PLACE / 2, all.width, PLACE};
    });
    // Only while the road is new, so that later builds do not pull the player back from where she
    // has scrolled.
    if (here && road.is_new())
        button.reveal();
    Picture& picture = button.picture({to_text(zone.id), "backgrounds/thumbs"}, PLACE);
    picture.art_tint(target > 0 ? Colour{} : Colour{0.6f, 0.54f, 0.48f, 1});
    picture.at([place](Size, Rect const& row) {
        // Only x is taken from the road here, hence the height of 0; the strip already stands at
        // the right y.
        return around({row.x + place_on_road(place, {row.width, 0}).x, row.middle().y}, PLACE, PLACE);
    });
    if (here)
        picture.column({.line = RED, .line_width = 5, .radius = PLACE / 2}).cover();
    Box& texts = button.column().gap(0).pack(Align::centre);
    texts.at([left](Size, Rect const& row) {
        // 0.18 is the side's 0.15 plus the largest shift of 0.03, so the text clears the picture
        // wherever it lies. On a road 500 wide it begins at 90 + 52 + 12 = 154 and is 338 wide,
        // which leaves 8 at the far edge.
        float const beside = 0.18f * row.width + PLACE / 2 + 12;
        return Rect{left ? row.x + beside : row.x + 8, row.y, row.width - beside - 8, row.height};
    });
    std::string const rule = zone.rule_name.empty() ? std::string{} : fill(" · %s", {zone.rule_name});
    auto const line = [&](Words const& words, float size, Colour ink) {
        Label& label = texts.text(words, {Face::bold, size, INK, true});
        label.ink(ink);
        if (!left)
            label.right();
    };
    line(fill("%s · vagues %d+%s", {zone.name, zone.from, rule}), 18, target > 0 ? INK : FAR_INK);
    if (here)
        line(fill("Vous êtes ici (vague %d)", {waves.main_wave()}), 16, RED);
    else if (target == 0)
        line("Pas encore atteinte", 16, FAR_INK);
    else
        line(fill("Y aller · vague %d", {target}), 16, goes ? GO_INK : FAR_INK);
}

void road(Box& card, Game& game, ZoneMap& map)
{
    auto const places = static_cast<int>(zones().size());
    Box& road = card.scroll().layer().height(STEP * static_cast<float>(places) + 20);
    road.add<Backdrop>().cover().show({"map", "roguelike_deckbuilding"});
    int reached = 0;
    for (Zone const& zone : zones())
        reached += game.state.waves.zone_travel_wave(zone) > 0;
    road.add<Road>().cover().show(reached);
    for (int place = 0; place < places; ++place)
        zone_place(road, game, map, place);
}

} // namespace

void ZoneMap::turn(Game const& game)
{
    open = !open;
    // Each turn puts the picker back on the party's own wave, held within what the picker can
    // reach.
    wave = std::clamp(game.state.waves.main_wave(), 1, best_wave(game));
}

void zone_map(Box& page, Game& game, ZoneMap& map)
{
    // Resets the whole state, not just open: the chosen wave and the family page go too. The
    // bestiary page gets the same action, so closing it that way closes the map behind it.
    Action const close = [&map] { map = {}; };
    if (map.family != FamilyId::none)
        return family_sheet(page, game, map.family, close);
    bool const beside = is_away(game);
    Box& card = popup(page, game, 560, close);
    card.text("La carte", MAP_TITLE).centred();
    // A mirrored fight is asked about first, since its message is more exact than the general one
    // for being away.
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
    road(card, game, map);
    card.button("Fermer", SECOND_BUTTON, close);
}
