/*
 * Builds the two halves of a fight as widgets: the figures of heroes and enemies on the stage, and
 * the row of hero frames with health, states and forecasts. What is drawn is worked out from the
 * run and from the table, which holds the chosen card and the aimed hero or enemy. Presses go back
 * to the table as taps with an index, so the rules are not applied here. Handles of the built
 * boxes are appended to table.news in the order of the heroes and enemies, which ties a position
 * in those lists to a position in the run.
 */
#include "screens/deck/fight_side.h"

#include "data/enemies.h"
#include "data/looks.h"
#include "look/styles.h"
#include "player/player.h"
#include "screens/deck/hand.h"
#include "screens/deck/health.h"
#include "screens/deck/preview.h"
#include "screens/game.h"
#include "stage/widgets.h"
#include "words/lists.h"

namespace {

// Both sides are laid out inside this width around the middle of the room, so they do not drift
// apart on a very wide screen. In a room of 1600 each half is 690.
constexpr float BATTLE_WIDTH = 1380;
constexpr Size HERO{112, 150}; // of size 1
constexpr float FOE = 182;     // the widest place for one
constexpr float NAMES = 22;    // below the figures
constexpr float HATS = 10;     // above them
constexpr Colour AIMED{1.55f, 1.45f, 1.1f, 1};
constexpr Colour LIT{1.25f, 1.2f, 0.9f, 1};
constexpr Paint VENOM = rgb(0x9fe08a);
constexpr TextStyle NAME{Face::bold, 16, Ink::light, false, 3, Ink::dark};

// On a phone the party stands before its enemies, elsewhere beside them.
struct Stand {
    bool before = false;
    float size = 1;  // of figures
    float depth = 0; // from the front to the back

    // The name keeps its height whatever the size, and the width stops growing at 1.1. Size 1.35
    // gives 123.2 by 128 * 1.35 + 22 = 194.8.
    Size hero() const { return {HERO.width * std::min(size, 1.1f), (HERO.height - NAMES) * size + NAMES}; }
    float party() const { return hero().height + depth; }
    // The factor by which the party is squeezed to fit, at most 1. Standing before the enemies it
    // may take half the stage, but must leave them 124, a limit that takes over below a stage of
    // 248. With a party of about 209, a stage of 400 gives 200 / 209 = 0.96, and a stage of 200
    // gives 76 / 209 = 0.36.
    float share(float stage) const // of their height, where it is low
    {
        constexpr float LEAST_FOES = 124; // high
        return std::min(1.0f, (before ? std::min(stage / 2, stage - LEAST_FOES) : stage) / party());
    }
};

// Chooses the layout from the shape of the screen; the figures and the enemies' row must both use
// the same result, or they would overlap.
Stand stand_on(Size screen)
{
    if (screen.width < screen.height)
        return {true, 1.12f, 44};
    return {false, screen.height >= 1000 ? 1.35f : 1.0f, screen.height >= 1000 ? 40.0f : 26.0f};
}

// Where each hero stands: 0 to 1 from left to right, and from the front to the back.
constexpr Point FORMATION[] = {{0.5f, 1}, {1, 0}, {0.25f, 0.2f}, {0, 0.9f}, {0.75f, 0.35f}};

// The healer bears the player's own name once there is one; with an empty name he falls back to
// the name in his definition, as the companions do.
Words name_of(Game const& game, DeckHero const& hero)
{
    if (std::string const& name = game.player.profile->player_name; hero.is_healer() && !name.empty())
        return name;
    return hero_def(hero.id).name;
}

// The dragon form is for a living healer during its effect. If his class has no such sheets, the
// usual figure stands in, so front() is not called on an empty list.
Figure figure_of(DeckRun const& run, DeckHero const& hero)
{
    bool const changed = hero.is_healer() && hero.alive && run.fight.now.dragon;
    auto const forms = healer_sheets(run.healer_class, true);
    return changed && !forms.empty() ? Figure{forms.front()} : hero_figure(hero.id, run.healer_class);
}

// Who would gain by the chosen card.
bool is_lit(DeckRun const& run, DeckTable const& table, DeckHero const& hero)
{
    // A card for an ally lights those whom the table accepts as its target. A card without a
    // single target lights those for whom the preview has something to tell, so the light and the
    // words in the frame agree.
    DeckCard const* const card = table.chosen_card(run);
    if (!card || card->target == DeckTarget::enemy)
        return false;
    if (card->target == DeckTarget::ally)
        return table.fits(run, hero.index);
    return !card_preview(run, table.chosen, hero, table.hero).words.empty();
}

// Light goes before the grey of the fallen, so a fallen hero whom the chosen card can raise still
// shines. Being aimed at without being lit changes nothing.
Colour light_of(bool lit, bool aimed, bool stands = true)
{
    return lit && aimed ? AIMED : lit ? LIT : stands ? Colour{} : grey(0.55f);
}

// --- The party ---

void hero(Box& stage, Game& game, DeckTable& table, DeckHero const& who, Stand const& stand)
{
    DeckRun const& run = run_of(game);
    Point const slot = FORMATION[who.index];
    Size const own = stand.hero();
    Box& place = stage.key(who.index).add<Box>().gap(0).width(own.width);
    // The place is worked out from the room handed in, with copies of the slot and the stand,
    // since the locals of this call are gone by a later layout. In a room of 1600 by 400 at size
    // 1, the hero of slot {0.5, 1} gets left = 118 and x = 118 + 0.5 * (674 - 112) = 399. His top
    // is at 400 - (150 + 26) = 224, so his feet are 26 above those of the front.
    place.at([slot, stand, own](Size, Rect const& room) {
        float const half = std::min(room.width, BATTLE_WIDTH) / 2;
        float const across = stand.before ? room.width : half - 16;
        float const left = stand.before ? room.x : room.middle().x - half + 8;
        float const share = stand.share(room.height);
        return Rect{
            left + slot.x * (across - own.width), room.bottom() - share * (own.height + slot.y * stand.depth),
            own.width, share * own.height};
    });
    bool const lit = is_lit(run, table, who);
    // Those in front get 10 and those at the back 0, so a nearer figure covers a farther one where
    // they overlap.
    place.tint(light_of(lit, table.hero == who.index, who.alive)).depth(static_cast<int>(10 * (1 - slot.y)));
    place.on_press([&game, &table, index = who.index] { table.tap_hero(game, index); })
        .sound(SoundId::none)
        .hand(lit);
    // The height is given here, without the name's line, so the figure does not measure its own
    // body and heroes of one stand have equal places. The index also picks this hero's entry in
    // the news, which carries his latest reaction.
    place.add<DeckFigure>().show(
        game.sprites,
        {.figure = figure_of(run, who),
         .size = stand.size,
         .fallen = !who.alive,
         .height = stand.hero().height - NAMES},
        table.news.heroes[static_cast<std::size_t>(who.index)]);
    place.text(name_of(game, who), NAME).ink(lit || who.is_healer() ? Ink::gold_card : Ink::light).centred();
    table.news.figures.push_back(place.handle());
}

Paint intent_ink(DeckIntent intent)
{
    switch (intent) {
    case DeckIntent::attack:
    case DeckIntent::attack_all: return rgb(0xe56c51);
    case DeckIntent::poison: return rgb(0x6cc26a);
    case DeckIntent::rage: return rgb(0xf2a33a);
    case DeckIntent::guard: return rgb(0x7aa7d8);
    case DeckIntent::summon: return rgb(0xc9a0e8);
    default: return rgb(0x9a9a9a);
    }
}

// A negative target means that nobody is named. An enemy without an intent gets a space instead of
// an empty text, so its line keeps its height; kinds that fall to the default show their name
// alone.
Words intent_words(Game const& game, EnemyIntent const& intent)
{
    DeckRun const& run = run_of(game);
    Text const name = deck_intent_name(intent.kind);
    Words const target =
        intent.target >= 0 ? name_of(game, run.heroes[static_cast<std::size_t>(intent.target)]) : Words{};
    switch (intent.kind) {
    case DeckIntent::none: return std::string{" "};
    case DeckIntent::attack: return fill("%s %s › %s", {name, Amount{intent.value}, target});
    case DeckIntent::attack_all: return fill("%s %s › %s", {"Attaque", Amount{intent.value}, "Tous"});
    case DeckIntent::poison: return target.empty() ? Words{name} : Words{fill("%s › %s", {name, target})};
    default: return name;
    }
}

void intent(Box& place, Game& game, EnemyIntent const& intent, float width)
{
    constexpr float SIGN = 22;
    constexpr float GAP = 4;
    Box& row = place.row().gap(GAP).pack(Align::centre);
    // An enemy without an intent has no sign, just the blank line.
    if (intent.kind != DeckIntent::none)
        row.picture({"intent_" + std::string{to_text(intent.kind)}, "roguelike_deckbuilding"}, SIGN);
    TextStyle style = NAME;
    style.wraps = true;
    std::string words = intent_words(game, intent).str();
    // The text must fit beside the sign: a place of 182 leaves 182 - 22 - 4 = 156. If it is
    // longer, the break is put before the arrow, so that the target moves down as a whole. Words
    // without an arrow are left to the ordinary wrapping.
    if (game.stage.fonts().width(words, style) > width - SIGN - GAP)
        replace_all(words, " › ", "\n› "); // the sign stays beside them
    row.text(words, style).ink(intent_ink(intent.kind)).centred();
}

// Joins the figures under an enemy into one text, beginning with its health; shield, rage and mark
// are added when they are above zero.
std::string marks_of(DeckEnemy const& enemy)
{
    std::string text;
    auto const add = [&text](std::string mark) {
        // The text may wrap in its place, so the spaces inside a mark are made unbreakable and a
        // word is not parted from its number.
        replace_all(mark, " ", NO_BREAK_SPACE);
        append_part(text, mark, DOT);
    };
    add(fill("%s", {Amount{enemy.hp}}));
    if (enemy.shield > 0)
        add(fill("Garde %s", {Amount{enemy.shield}}));
    if (enemy.rage > 0)
        add(fill("Colère ×%d", {enemy.rage}));
    // Two different effects share this word, and it appears once even if both are present.
    if (enemy.mark_value > 0 || enemy.acid > 0)
        add(Words{"Marqué"}.str());
    return text;
}

// The index is the enemy's position in the fight and serves as key, as target of the tap and as
// entry in the news. Size and width come from deck_stage, which has already made them fit the
// number of enemies.
void enemy(Box& row, Game& game, DeckTable& table, int index, float size, float width)
{
    DeckRun const& run = run_of(game);
    DeckEnemy const& who = run.fight.enemies[static_cast<std::size_t>(index)];
    DeckCard const* const card = table.chosen_card(run);
    bool const lit = card && card->target == DeckTarget::enemy && table.fits(run, index);
    Box& place = row.key(index).add<Box>().gap(2);
    place.width(width).align(Align::end).tint(light_of(lit, table.enemy == index));
    place.on_press([&game, &table, index] { table.tap_enemy(game, index); }).sound(SoundId::none).hand(lit);
    intent(place, game, who.intent, width);
    Figure figure = enemy_figure(who.name);
    // The golden tone is multiplied into the figure's own tint, so an enemy that already has a
    // colour keeps it.
    if (who.elite)
        figure.tint = figure.tint * Colour{1.15f, 1.05f, 0.8f, 1};
    // No height is given, so the figure takes it from its painted body; a boss at 1.3 times the
    // size therefore also gets a taller place.
    place.add<DeckFigure>().show(
        game.sprites, {.figure = figure, .size = who.boss ? size * 1.3f : size, .looks_left = true},
        table.news.foes[static_cast<std::size_t>(index)]);
    std::string name = fill("%s", {enemy_name({who.name})});
    if (who.elite)
        name += " · " + Words{"Élite"}.str();
    place.text(name, NAME).ink(lit ? Ink::gold_card : Ink::light).centred().shrinks();
    bool const flat = flat_table(game);
    // The bar stays 10 narrower than the place, up to 182 on a flat table and 112 elsewhere. A
    // place of 120 gives min(110, 112) = 110.
    place.bar(who.hp / who.max_hp, Ink::enemy)
        .framed(TRACK, FILLING)
        .height(flat ? 12.0f : 16.0f)
        .width(std::min(width - 10, flat ? FOE : HERO.width))
        .align(Align::centre);
    TextStyle marks = TABLE_PRINT;
    marks.wraps = true;
    place.text(marks_of(who), marks).centred();
    table.news.enemies.push_back(place.handle());
}

// --- Frames ---

DeckHealth::Health health_of(Game const& game, DeckTable const& table, DeckHero const& who, bool previews)
{
    DeckRun const& run = run_of(game);
    DeckHealth::Health health{.now = who.hp, .most = who.max_hp, .shield = who.alive ? who.shield : 0};
    // Outside a fight, or for a fallen hero, nothing is forecast and the bar shows the bare
    // health.
    if (run.phase != DeckPhase::fight || !who.alive)
        return health;
    // The bar tells one forecast at a time: what the chosen card would do, or else what the
    // enemies have announced.
    if (previews) {
        CardPreview const preview = card_preview(run, table.chosen, who, table.hero);
        health.lost = preview.damage;
        health.gained = preview.heal;
        health.shield_after = who.shield + preview.shield;
    } else {
        // The shield takes the first part of the blow: 12 announced against a shield of 5 lose 7,
        // against a shield of 15 they lose 0. The line written by announce still says 12, as it
        // does not subtract the shield.
        health.lost = std::max(0.0, deck::incoming(run, who.index).damage - who.shield);
    }
    return health;
}

// Damage goes before poison, and less than 1 does not count as damage. With neither, the line
// keeps the space its caller put there, so the frame does not change height.
void announce(Label& line, DeckRun const& run, DeckHero const& who)
{
    Incoming const coming = deck::incoming(run, who.index);
    if (coming.damage >= 1)
        line.say(fill("-%s annoncés", {Amount{coming.damage}}), TABLE_PRINT);
    else if (coming.poison)
        line.say("Poison annoncé", TABLE_PRINT);
    line.centred().shrinks(10).ink(coming.damage >= 1 ? Paint{Ink::health_low} : VENOM);
}

struct State {
    Art sign;
    std::string number;
    std::string words;
};

// The order is the order on the screen, and its first two entries match the order in which
// state_line picks its ink.
std::vector<State> states_of(DeckHero const& who)
{
    std::vector<State> states;
    if (who.shield > 0)
        states.push_back(
            {"status_shield", fill("%s", {Amount{who.shield}}), fill("Bouclier %s", {Amount{who.shield}})});
    if (who.poison > 0)
        states.push_back({"status_poison", std::to_string(who.poison), fill("Poison %d", {who.poison})});
    if (who.hot > 0)
        states.push_back({"status_hot", std::to_string(who.hot), fill("Rénovation %d", {who.hot})});
    return states;
}

void state_line(Box& frame, Game const& game, DeckHero const& who)
{
    // One ink serves the whole line: a shielded and poisoned hero shows both states in the
    // shield's colour.
    Paint const ink = who.shield > 0 ? Paint{Ink::shield_fill} : who.poison > 0 ? VENOM : Paint{Ink::light};
    std::vector<State> const states = states_of(who);
    // Words are kept for up to two states in a wide room and for one elsewhere. A hero with shield
    // 8 and poison 3 in a narrow room thus shows two signs with 8 and 3 instead of the words.
    if (states.size() > (game.room.wide && !flat_table(game) ? 2 : 1)) { // their words have no room beside each other
        Box& row = frame.row().gap(1).pack(Align::centre);
        for (State const& state : states) {
            row.picture(state.sign, 14);
            row.text(state.number, TABLE_PRINT).ink(ink).shrinks(10);
        }
        return;
    }
    std::string text;
    for (State const& state : states)
        append_part(text, state.words, DOT);
    frame.text(text.empty() ? " " : text, TABLE_PRINT).ink(ink).centred().shrinks(10);
}

// The same parts go into different parents. On a flat table the name and the points share a line
// above the bar, to the right of the portrait; otherwise the name stands beside the portrait, and
// the bar and the points follow below it in the frame.
void name_and_health(Box& frame, Game& game, DeckHero const& who, DeckHealth::Health const& health)
{
    Box& head = frame.row().gap(5);
    head.picture(game.sprites.portrait(hero_figure(who.id, run_of(game).healer_class).folder), 34);
    bool const flat = flat_table(game); // all of it stands beside the portrait
    Box& beside = flat ? head.column().gap(2).grow() : frame;
    Box& line = flat ? beside.row() : head;
    line.text(name_of(game, who), NAME).ink(who.is_healer() ? Ink::gold_card : Ink::light).shrinks(10).grow();
    beside.add<DeckHealth>().show(health);
    Box& points = flat ? line : frame;
    points.text(who.alive ? Words{fill("%s / %s", {Amount{who.hp}, Amount{who.max_hp}})} : Words{"K.O."}, TABLE_PRINT)
        .centred();
}

void hero_frame(Box& row, Game& game, DeckTable& table, DeckHero const& who)
{
    DeckRun const& run = run_of(game);
    bool const lit = is_lit(run, table, who);
    bool const aimed = lit && table.hero == who.index;
    DeckCard const* const card = table.chosen_card(run);
    // A card paid with blood also touches the healer when another hero is its target, so his frame
    // must show the cost as soon as somebody is aimed at.
    bool const costs_blood = who.is_healer() && table.hero >= 0 && card && card->special.blood > 0;
    // A card for an ally is previewed on the aimed hero, and on the healer if it costs blood.
    // Other cards are previewed in every frame, as they need no hero to be chosen.
    bool const previews = card && (card->target != DeckTarget::ally || table.hero == who.index || costs_blood);

    Frame const look{
        .inside = {6, 5, 6, 5},
        .fill = aimed ? Colour{0.34f, 0.25f, 0.1f, 0.96f}
            : lit     ? Colour{0.2f, 0.15f, 0.08f, 0.9f}
                      : Colour{0.12f, 0.08f, 0.06f, 0.78f},
        .line = aimed ? Paint{rgb(0xffe9a6)}
            : lit     ? Paint{Ink::gold_card}
                      : Paint{Colour{0.55f, 0.4f, 0.25f, 1}},
        .line_width = aimed ? 4.0f
            : lit           ? 3.0f
                            : 2.0f,
        .radius = 10};
    Box& frame = row.key(who.index).column(look).gap(2).grow();
    frame.tint(who.alive ? Colour{} : grey(0.55f));
    frame.on_press([&game, &table, index = who.index] { table.tap_hero(game, index); })
        .sound(SoundId::none)
        .hand(lit);
    name_and_health(frame, game, who, health_of(game, table, who, previews));
    // The rooms outside a fight show the frames too, but without states or forecasts. The handle
    // is still recorded, so the list stays complete.
    if (run.phase != DeckPhase::fight)
        return table.news.frames.push_back(frame.handle());
    Box& below = flat_table(game) ? frame.row().pack(Align::centre) : frame;
    state_line(below, game, who);
    // The space reserves the line; either the preview or the announcement replaces it below.
    Label& line = below.text(std::string{" "}, {Face::bold, 16, Ink::health_low, false, 3, Ink::dark}).centred();
    CardPreview const preview = previews ? card_preview(run, table.chosen, who, table.hero) : CardPreview{};
    // The words of a card replace the enemies' announcement. A preview without words lets a living
    // hero's announcement through, even while a card is chosen.
    if (!preview.words.empty())
        line.say(preview.words, TABLE_PRINT), line.centred().shrinks(10).ink(preview.ink);
    else if (who.alive)
        announce(line, run, who);
    table.news.frames.push_back(frame.handle());
}

} // namespace

// Places the party freely in a layer and the enemies in a row within the same layer. The handles
// of the stage, the figures and the enemies are recorded on the way.
void deck_stage(Box& page, Game& game, DeckTable& table)
{
    DeckRun const& run = run_of(game);
    Box& stage = page.layer().grow();
    table.news.stage = stage.handle();
    Stand const stand = stand_on(game.stage.screen());
    for (DeckHero const& each : run.heroes)
        hero(stage, game, table, each, stand);
    Box& row = stage.row().gap(6).pack(Align::centre);
    // On a phone the enemies get what the party leaves above itself: 600 high, with a party of
    // about 209 and 10 for hats, leaves about 381. Elsewhere they get the right half, starting at
    // the middle.
    row.at([stand](Size, Rect const& room) {
        if (stand.before)
            return Rect{room.x, room.y, room.width, room.height - stand.share(room.height) * (stand.party() + HATS)};
        float const half = std::min(room.width, BATTLE_WIDTH) / 2;
        return Rect{room.middle().x, room.y, half, room.height};
    });
    auto const count = static_cast<float>(run.fight.enemies.size());
    float const free = std::min(game.stage.room().width - 20, BATTLE_WIDTH) / (stand.before ? 1 : 2);
    float const most = flat_table(game) ? 2 * FOE : FOE * stand.size; // there, what is told of one stays on a line
    // The enemies divide the free width after the gaps of 6. At size 1 with 690 free, three would
    // get (690 - 12) / 3 = 226 and are held to 182, while five get 133.2. With no enemies the
    // division gives infinity, the minimum keeps the upper bound and the loop below does not run.
    float const width = std::min(most, (free - 6 * (count - 1)) / count);
    // A narrow place also shrinks the figure: on a phone with 370 free, three enemies get 119.3
    // each, so the size is 119.3 / 112 = 1.07 instead of 1.12.
    for (int i = 0; i < static_cast<int>(run.fight.enemies.size()); ++i)
        enemy(row, game, table, i, std::min(stand.size, width / HERO.width), width);
}

// The frames grow to share one row of at most 1180, in the order of the heroes.
void deck_party(Box& page, Game& game, DeckTable& table)
{
    Box& row = page.row().gap(6).align(Align::centre);
    row.width(std::min(game.stage.room().width - 20, 1180.0f));
    for (DeckHero const& hero : run_of(game).heroes)
        hero_frame(row, game, table, hero);
}
