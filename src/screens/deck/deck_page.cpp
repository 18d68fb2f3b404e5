// The card run on the board: its rules, the week's record, and the run that waits.
#include "data/pearls.h"
#include "deck/cards.h"
#include "look/marks.h"
#include "player/game_state.h"
#include "screens/banner_card.h"
#include "screens/board/class_picker.h"
#include "screens/board/leaderboard.h"
#include "screens/board/ranks.h"
#include "screens/board/server_time.h"
#include "screens/deck/deck_screen.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/pages.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "words/lists.h"
#include "words/numbers.h"

namespace {

// Kept by the page from one call of deck_page to the next; callbacks of the buttons hold
// references into it, so it has to outlast them.
struct View {
    bool picks_class = false;
    DeckScreen deck;
};

void show_rules(Game& game)
{
    // The hand, energy and floor counts are filled in from the rules' constants, so this text
    // follows when they change.
    game.dialogs.tell(
        "Deckbuilding",
        fill(
            "Un run à part, au tour par tour : le soigneur de votre choix et quatre compagnons partent avec dix "
            "cartes, dont deux propres à sa classe. À chaque tour, %d cartes en main et %d points d'énergie ; les "
            "compagnons frappent tout seuls, les ennemis annoncent ce qu'ils feront. Les boucliers ne tiennent qu'un "
            "tour.",
            {RD_HAND, RD_ENERGY}) +
            "\n\n" +
            fill(
                "Sur la carte, choisissez votre chemin d'étage en étage : combats, élites, repos, trésors et "
                "événements, jusqu'au boss du dernier des %d étages. Le boss vaincu, l'acte suivant commence, plus "
                "dur, et ainsi de suite. Chaque victoire offre une carte.",
                {RD_FLOORS}) +
            "\n\n" +
            Words{"Le run s'arrête si le soigneur tombe ou si tous ses compagnons tombent. Le classement retient "
                  "l'acte et l'étage atteints, puis le moins de tours. Retentez autant que vous voulez jusqu'à "
                  "dimanche."}
                .str());
}

std::string record_text(DeckWeek const& week)
{
    // best counts floors on through the acts, so 0 stands for a week without a finished run;
    // deck_floor_text splits it into act and floor again.
    return week.best <= 0
        ? Words{"Aucun run terminé cette semaine."}.str()
        : fill("Record de la semaine : %s · %s", {deck_floor_text(week.best), deck_turns_text(week.turns)});
}

void rewards(Box& card, GameState const& state)
{
    // Until artifacts are unlocked, the player learns just how pearls become available; amounts
    // and the last payment are left out.
    if (!state.well->artifacts_unlocked) {
        card.text(
            "Le Deck paie en perles de lune selon votre rang final, dès que le puits aux vœux du camp est ouvert.",
            CAPTION);
        return;
    }
    std::array<Value, 5> pearls{};
    // The text below takes five numbers in this order, so RANK_PEARLS must hold exactly five,
    // podium first and participation last; a longer one would write past the array.
    std::copy(std::begin(RANK_PEARLS), std::end(RANK_PEARLS), pearls.begin());
    card.text(
        fill(
            "Fin de semaine, selon votre rang final : %d, %d et %d perles de lune pour le podium, %d pour le top 10 "
            "%%, %d pour la participation.",
            pearls),
        CAPTION);
    // A last reward without pearls gets no line.
    if (RewardPaid const& paid = state.deck_week->rd_reward_last; paid.pearls > 0)
        card.text(
                fill(
                    "Dernière récompense : %s · +%d perles de lune",
                    {place_text(paid.rank, paid.players), paid.pearls}),
                CAPTION)
            .ink(Ink::heal);
}

// floor starts at 0 within the act and is negative before its first room. Act 2 with floor 3 is
// passed on as RD_FLOORS + 4, which deck_floor_text shows as floor 4 of act 2.
std::string whereabouts(DeckRun const& run)
{
    if (run.floor >= 0)
        return deck_floor_text((run.act - 1) * RD_FLOORS + run.floor + 1);
    return run.act == 1 ? Words{"au départ"}.str() : fill("début de l'acte %d", {run.act});
}

void waiting_run(Box& card, Game& game, DeckScreen& deck)
{
    DeckRun const& run = run_of(game);
    // An act beyond the first with no floor entered means that the boss before it has been beaten,
    // so the text and the button speak of the new act.
    bool const new_act = run.floor < 0 && run.act > 1;
    auto const cards = static_cast<int>(run.deck.size());
    std::string text = fill("Run en cours · %s · %d carte%s", {whereabouts(run), cards, plural(cards)});
    // A class that isn't known here is left out of the line, and the rest still shows.
    if (HealerClass const* const healer = find_class(run.healer_class))
        text = std::string{healer->name.str()} + " · " + text;
    card.text(text, VALUE);
    if (new_act)
        card.text(
            fill("Acte %d terminé. Le groupe est soigné et plus fort. Rien ne presse.", {run.act - 1}), CAPTION);
    Words const go_on = new_act ? Words{fill("Lancer l'acte %d", {run.act})} : "Reprendre le run";
    card.button(go_on, large(MAIN_BUTTON), [&game, &deck] { open_deck_screen(game, deck); });
    card.button("Abandonner le run", SECOND_BUTTON, [&game] {
        // Giving up ends the run for good, so it waits for the player's answer; finish_deck_run
        // still counts the floors reached.
        game.dialogs.ask(
            "Abandonner le run ? Son deck est perdu ; les étages franchis comptent pour votre record de la semaine.",
            [&game] { finish_deck_run(game); });
    });
}

void pick_class(Box& page, Game& game, View& view)
{
    auto const close = [&view] { view.picks_class = false; };
    class_picker(
        page, game,
        {.title = "Deckbuilding",
         .lead =
             "Chaque soigneur a quatre cartes à lui. Il part avec deux exemplaires de la première. Les trois autres "
             "se trouvent en chemin.",
         .pick =
             [&game, &view, close](ClassId id) {
                 close();
                 game.sounds.play(SoundId::encounter);
                 // The run has to be started before the screen opens, as open_deck_screen sets up
                 // the table for the run at hand.
                 game.state.deck_week.rd_start(id);
                 open_deck_screen(game, view.deck);
             },
         .note =
             [](ClassId id) {
                 std::string names;
                 for (DeckCard const& card : class_deck_cards(id))
                     append_part(names, card.name.str());
                 return Words{names};
             }},
        close);
}

void deck_page(Box& page, Game& game)
{
    View& view = page.keep<View>();
    if (page.is_new()) // a raid or duo may have taken the player away
        view.picks_class = view.deck.open = view.deck.shows_deck = false;
    // Comes before the card is built, so that the record and the buttons below already show the
    // finished run's result. A screen that is open finishes such a run itself when it closes.
    if (game.state.deck_week->rd_run.phase == DeckPhase::over && !view.deck.open) // the game was closed at its end
        finish_deck_run(game);
    DeckWeeks const& weeks = game.state.deck_week;
    server_time(page, game);
    std::string const left = days_left_text(static_cast<double>(Trial::challenge_seconds_left(game.state.clock)));
    auto const [challenge, board] = with_board(page, game);
    Box& card = banner_card(
        challenge,
        {.painting = {"trial", "backgrounds"},
         .title = "Deckbuilding",
         .subtitle = fill("Classement final dans %s", {left}),
         .badge = [](Box& banner) { rule_badge(banner, "Tour par tour"); }});
    Box& row = card.row().gap(10);
    row.text("Jouez vos cartes de soin et choisissez votre chemin jusqu'au boss.", BODY).grow();
    row.button("Règles", PILL, [&game] { show_rules(game); }).width(104);
    card.text(record_text(weeks->rd_week), VALUE);
    rewards(card, game.state);
    // rd_active decides between a run to take up again and a new one; starting goes through the
    // class picker, not straight into a run.
    if (weeks.rd_active())
        waiting_run(card, game, view.deck);
    else
        card.button("Lancer un run", large(MAIN_BUTTON), [&view] { view.picks_class = true; });
    leaderboard(board, game, "deck");

    // Picker and screen are added after the page's own contents; picking a class closes the one
    // and opens the other.
    if (view.picks_class)
        pick_class(page, game, view);
    if (view.deck.open)
        show_deck_screen(page, game, view.deck);
}

} // namespace

Page const DECK_PAGE{
    .name = "Deck",
    .icon = {"magician", "spells"},
    .place = Place::board,
    .columns = 2,
    .show = deck_page,
    .under_way = [](Game const& game) { return game.state.deck_week.rd_active(); },
};
