/*
 * Builds the panel for each phase of a card run outside its fights: talisman, map, reward or
 * treasure, rest, event and the final recap. deck_room() chooses the builder from the phase of the
 * run, unless the player is picking a card, which takes the place of the rest or event room. The
 * builders only read the run; changes go from the buttons through move() to the rules. What the
 * player has half decided, such as a card touched once, lives in DeckRooms between two builds of
 * the panel.
 */
#include "screens/deck/rooms.h"

#include "deck/cards.h"
#include "look/styles.h"
#include "player/game_state.h"
#include "screens/deck/card_face.h"
#include "screens/deck/deck_map.h"
#include "screens/game.h"
#include "screens/popup.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "words/numbers.h"

namespace {

constexpr TextStyle TITLE{Face::display, 26, Ink::title, true};
constexpr std::size_t LEAST_CARDS = 5; // the altar takes none of these

// A move of the rules, with its sound. What they refuse sounds, too.
template <class Rule>
void move(Game& game, SoundId sound, Rule rule)
{
    // The rule runs first and its answer picks the sound, so each move sounds exactly once.
    // Buttons that lead here are therefore silent themselves.
    game.sounds.play(game.state.deck_week.rd_move(rule) ? sound : SoundId::fail);
}

void title(Box& panel, Words const& words)
{
    panel.text(words, TITLE).centred();
}

void caption(Box& panel, Words const& words)
{
    panel.text(words, LEAD).centred();
}

void scene(Box& panel, std::string_view name)
{
    panel.picture({"scene_" + std::string{name}, "roguelike_deckbuilding"}, 180).align(Align::centre);
}

void deck_line(Box& panel, DeckRun const& run)
{
    auto const cards = static_cast<int>(run.deck.size());
    panel.text(fill("Deck : %d carte%s", {cards, plural(cards)}), CAPTION).centred();
}

void take_talisman(Box& panel, Game& game, DeckTable& table)
{
    title(panel, "Choisissez un talisman");
    caption(panel, "Il vous suit jusqu'à la fin du run.");
    DeckRun const& run = run_of(game);
    for (int i = 0; i < static_cast<int>(run.talismans.size()); ++i) {
        // The id must be a known one, as the result is used without a test. The press handler
        // keeps a reference to this talisman, so it has to outlive the button.
        Talisman const& talisman = *find_talisman(run.talismans[static_cast<std::size_t>(i)]);
        Button& button = panel.key(talisman.id).button(TILE, [&game, &table, &talisman, i] {
            // The rule is given the position in the offer, not the id.
            move(game, SoundId::equip, [i](DeckRun& now) { return deck::take_talisman(now, i); });
            table.news.say(std::string{talisman.name.str()}, game.stage.theme().colour(Ink::gold_card));
        });
        Box& row = button.row().gap(14);
        row.picture({talisman.icon, "spells"}, 48);
        Box& words = row.column().gap(0).grow();
        words.text(talisman.name, ROW_TITLE).ink(Ink::button);
        words.text(deck::talisman_text(talisman), CAPTION).ink(Ink::button);
    }
}

void offer(Box& panel, Game& game, DeckTable& table, DeckExits const& exits)
{
    DeckRun const& run = run_of(game);
    bool const treasure = run.phase == DeckPhase::treasure;
    if (run.act_won) {
        // The run already counts the next act here: with act at 2, the title speaks of act 1 and
        // the caption of act 2.
        title(panel, fill("Acte %d terminé !", {run.act - 1}));
        caption(panel, fill("Le groupe est soigné et plus fort. L'acte %d sera plus dur.", {run.act}));
    } else {
        title(panel, treasure ? "Trésor" : Words{"Victoire !"});
    }
    caption(panel, "Gardez une carte pour votre deck, ou passez.");
    if (treasure && !flat_table(game))
        scene(panel, "treasure");

    // Runs long after offer() has returned, so it holds its own copy of act_over instead of a
    // reference to exits. An index of -1 passes without a card.
    auto const take = [&game, &table, act_over = exits.act_over](int index, std::string card) {
        // Read before the move, which may change the run.
        bool const leaves = run_of(game).act_won;
        move(game, index < 0 ? SoundId::tap : SoundId::buy, [index](DeckRun& now) {
            return deck::take_offer(now, index);
        });
        // At the end of an act the player leaves through act_over() and no news is told; otherwise
        // only a taken card is announced, since passing gives an empty name.
        if (leaves)
            act_over();
        else if (!card.empty())
            table.news.say(fill("%s rejoint le deck.", {card}), game.stage.theme().colour(Ink::gold_card));
    };
    // At least 1, so that an empty offer does not divide by zero.
    auto const count = static_cast<float>(std::max<std::size_t>(1, run.offer.size()));
    // What is left for the cards after the margins and the gaps of 10 between them. A room 400
    // wide with three cards leaves 380 - 60 - 20 = 300, so each card gets 100; a wide one of 1200
    // leaves 680, and the cards stop at 190.
    float const room = std::min(game.stage.room().width - 20, 760.0f) - 60 - 10 * (count - 1);
    float const width = std::floor(std::clamp(room / count, 90.0f, game.room.wide ? 190.0f : 180.0f));
    Box& row = panel.row().gap(10).pack(Align::centre);
    for (int i = 0; i < static_cast<int>(run.offer.size()); ++i) {
        DeckCardId const id = run.offer[static_cast<std::size_t>(i)];
        Box& card = row.key(id).add<Box>().gap(0);
        deck_card_face(card, game, {id}, width, flat_table(game));
        std::string name{find_deck_card(id)->name.str()};
        // The name is copied into the handler, as the local string ends with this turn of the
        // loop. The card makes no sound of its own because move() does.
        card.on_press([take, i, name] { take(i, name); }).sound(SoundId::none).hand();
    }
    panel.button("Passer", silent(SECOND_BUTTON), [take] { take(-1, {}); });
    deck_line(panel, run);
}

// Two touches on a card, so that nobody loses one by mistake.
void pick_card(Box& panel, Game& game, DeckRooms& rooms)
{
    DeckRun const& run = run_of(game);
    bool const upgrade = rooms.pick == DeckPick::upgrade;
    title(panel, upgrade ? "Quelle carte améliorer ?" : Words{"Quelle carte laisser ?"});
    if (upgrade)
        caption(panel, "Chaque carte montre son effet une fois améliorée.");
    // A copy in the same order, so that a position in it is also one in the run's deck and can be
    // handed to the rules.
    std::vector<HeldCard> shown = run.deck;
    // When a card is to be left behind, upgrade is false and each card keeps its own state.
    for (HeldCard& card : shown)
        card.up |= upgrade;
    Scroll& list = panel.scroll().grow();
    deck_grid(list, game, shown, panel.wishes().width - 60, [&](Box& card, int i) {
        // Asked of the run's deck, because in the copy every card already looks upgraded.
        bool const closed = upgrade && run.deck[static_cast<std::size_t>(i)].up;
        bool const chosen = rooms.picked == i;
        card.tint(
                closed       ? grey(0.55f)
                    : chosen ? Colour{1.15f, 1.12f, 1, 1}
                             : Colour{})
            .sound(SoundId::none)
            .hand(!closed);
        if (chosen)
            card.column({.line = Ink::gold_card, .line_width = 3, .radius = 10}).cover();
        card.on_press([&game, &rooms, i, upgrade, closed] {
            if (closed)
                return;
            // The exchange stores the new choice and returns the old one. Touching card 3 and then
            // card 5 only moves the choice to 5 and starts the wait again.
            if (std::exchange(rooms.picked, i) != i) {
                rooms.picked_at = game.stage.time();
                return game.sounds.play(SoundId::tap);
            }
            // A second touch within the time of a double click is ignored, so a quick double tap
            // cannot spend the card. It leaves picked_at alone, and a later touch still counts.
            if (game.stage.time() <= rooms.picked_at + DOUBLE_CLICK)
                return;
            move(game, upgrade ? SoundId::level : SoundId::unequip, [i, upgrade](DeckRun& now) {
                return upgrade ? deck::rest_upgrade(now, i) : deck::event_choice(now, i);
            });
            // Drops the choice whatever the rules answered, so the index cannot point at another
            // card in a changed deck.
            rooms = {};
        });
    });
    // A negative index means nothing is chosen, and one past the end must not reach the vector
    // below.
    if (rooms.picked < 0 || rooms.picked >= static_cast<int>(shown.size())) {
        caption(panel, "Touchez une carte pour la choisir.");
    } else {
        HeldCard const held = shown[static_cast<std::size_t>(rooms.picked)];
        DeckCard const& card = *find_deck_card(held.id);
        Text const ask = upgrade ? Text{"Touchez-la encore pour l'améliorer."}
                                 : Text{"Touchez-la encore pour la laisser sur l'autel."};
        caption(panel, fill("%s · %s %s", {deck::card_title(card, held.up), deck::card_text(card, held.up), ask}));
    }
    panel.button("Retour", SECOND_BUTTON, [&rooms] { rooms = {}; });
}

void rest(Box& panel, Game& game, DeckRooms& rooms)
{
    title(panel, "Repos");
    scene(panel, "rest");
    caption(panel, "Un feu de camp. Le repos relève aussi les héros tombés.");
    Words const heal = fill("Se reposer · +%d %% de PV pour tous", {whole_percent(RD_REST_HEAL)});
    panel.button(heal, silent(MAIN_BUTTON), [&game] {
        move(game, SoundId::heal, [](DeckRun& run) { return deck::rest_heal(run); });
    });
    // Changes only the state of the rooms; the run stays in its rest phase until a card has been
    // upgraded, so the player can still come back and heal.
    panel.button("Améliorer une carte", ACCENT_BUTTON, [&rooms] { rooms.pick = DeckPick::upgrade; });
}

void event(Box& panel, Game& game, DeckRooms& rooms)
{
    DeckRun const& run = run_of(game);
    // The choice without a card serves twice: it drinks at the fountain and walks past the altar.
    // Only the sound differs.
    auto const pass = [&game](SoundId sound) {
        move(game, sound, [](DeckRun& now) { return deck::event_choice(now); });
    };
    if (run.event == DeckPlace::fountain) {
        title(panel, "Fontaine");
        scene(panel, "fountain");
        caption(
            panel, "Une eau claire coule dans les ruines. Chaque héros encore debout regagne la moitié de ses PV.");
        panel.button("Boire", silent(MAIN_BUTTON), [pass] { pass(SoundId::heal); });
        return;
    }
    title(panel, "Autel");
    scene(panel, "altar");
    caption(panel, "Un autel oublié. Une carte laissée ici quitte votre deck pour de bon.");
    // With 5 cards the button is off, with 6 one can still be left.
    panel.button("Retirer une carte", ACCENT_BUTTON, [&rooms] { rooms.pick = DeckPick::leave; })
        .enabled(run.deck.size() > LEAST_CARDS);
    panel.button("Passer", silent(SECOND_BUTTON), [pass] { pass(SoundId::tap); });
}

void recap(Box& panel, Game const& game, DeckExits const& exits)
{
    DeckRun const& run = run_of(game);
    DeckScore const score = deck::score(run);
    // The score counts floors across all acts. act_of() and floor_of() split that number into the
    // act and the floor within it; in the first act it is printed as it is.
    int const act = deck::act_of(score.floors);
    title(panel, "Défaite");
    Words const reached = act == 1
        ? fill("Étage %d / %d · %d tour%s", {score.floors, RD_FLOORS, score.turns, plural(score.turns)})
        : fill(
              "Acte %d · étage %d / %d · %d tour%s",
              std::array<Value, 5>{act, deck::floor_of(score.floors), RD_FLOORS, score.turns, plural(score.turns)});
    panel.text(reached, SUBHEAD).centred();
    caption(
        panel,
        deck::healer_fell(run) ? "Votre soigneur est tombé. Le run s'arrête là."
                               : Words{"Tous vos compagnons sont tombés. Le run s'arrête là."});
    deck_line(panel, run);
    panel.button("Retour aux défis", MAIN_BUTTON, exits.finish);
}

} // namespace

std::string talisman_line(DeckRun const& run)
{
    // A run without a talisman gives an empty line.
    Talisman const* const talisman = find_talisman(run.talisman);
    return talisman ? fill("Talisman : %s · %s", {talisman->name, deck::talisman_text(*talisman)}) : std::string{};
}

void deck_room(Box& panel, Game& game, DeckRooms& rooms, DeckTable& table, DeckExits const& exits)
{
    DeckRun const& run = run_of(game);
    // Only rest and event rooms let a card be picked. A pick left over from one of them is dropped
    // here, or it would cover the room of the next phase.
    if (run.phase != DeckPhase::rest && run.phase != DeckPhase::event)
        rooms.pick = {};
    // Comes before the switch, so the list of cards stays in front until a card is settled or the
    // player goes back.
    if (rooms.pick != DeckPick::none)
        return pick_card(panel, game, rooms);
    switch (run.phase) {
    case DeckPhase::talisman: return take_talisman(panel, game, table);
    case DeckPhase::map: return deck_map(panel, game, table, exits.see_deck);
    case DeckPhase::reward:
    case DeckPhase::treasure: return offer(panel, game, table, exits);
    case DeckPhase::rest: return rest(panel, game, rooms);
    case DeckPhase::event: return event(panel, game, rooms);
    case DeckPhase::over: return recap(panel, game, exits);
    // The remaining phases, the fight among them, have no room and leave the panel as it is.
    default: return;
    }
}
