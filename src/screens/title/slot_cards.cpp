// What the title screen shows of each saved game.
#include "base/device_clock.h"
#include "base/host_page.h"
#include "look/figures.h"
#include "look/marks.h"
#include "screens/class_looks.h"
#include "screens/title/title_screen.h"
#include "stage/sound.h"
#include "words/ago.h"
#include "words/lists.h"

namespace {

using Games = std::array<SaveCardInfo, SAVE_SLOTS>;

// Which most players want: the latest game, else the first slot.
int next_slot(Games const& games)
{
    // Orders by the time of saving, the earlier one first.
    auto const older = [](SaveCardInfo const& one, SaveCardInfo const& other) {
        return one.saved_at < other.saved_at;
    };
    // Of equal times, max_element gives the first, so games that all have the same time lead to
    // slot 1. Times of 10, 50 and 20 give index 1, and the 1 added makes it slot 2.
    return static_cast<int>(std::max_element(games.begin(), games.end(), older) - games.begin()) + 1;
}

void party_lines(Box& titles, SaveCardInfo const& game)
{
    std::string line{class_name(game.healer_class).str()};
    append_part(line, played_ago(game.saved_at, DEVICE_CLOCK.unix_seconds()), DOT);
    titles.text(line, CAPTION);
    // A wave of 0 means that no trial is waiting, and the line is left out.
    if (game.trial_wave > 0)
        titles.text(fill("Épreuve en pause à la vague %d", {game.trial_wave}), CAPTION).ink(Ink::shard);
}

} // namespace

// Also used by the title's dialogs about two versions, so both places word the age alike.
std::string played_ago(double saved_at, double now)
{
    return ago_text(
        {.now = "jouée à l'instant",
         .minutes = "jouée il y a %d min",
         .hours = "jouée il y a %d h",
         .days = "jouée il y a %d j"},
        saved_at, now);
}

void TitleScreen::slots(Box& panel)
{
    Box& cards = panel.scroll().gap(10); // the buttons below show on a low screen, too
    Games games;                         // each file is looked at once
    // All the cards are read before one is drawn, because next_slot has to compare them all.
    for (int slot = 1; slot <= SAVE_SLOTS; ++slot)
        games[static_cast<std::size_t>(slot - 1)] = player_.slots.save_card_info(slot);
    for (int slot = 1; slot <= SAVE_SLOTS; ++slot)
        slot_card(cards.key(slot), slot, games[static_cast<std::size_t>(slot - 1)], slot == next_slot(games));
    // Without saves_ the title does without its online parts; each use of it here is guarded by
    // such a test.
    if (saves_)
        saves_->news(panel);
    Box& buttons = panel.row().gap(10);
    if (saves_)
        saves_->way_back(buttons);
    if (doors_.quit && !IN_BROWSER) // which has buttons of its own for that
        buttons
            .button(
                "Quitter le jeu", SECOND_BUTTON,
                [this] {
                    // Saved first, since nothing after quit() can be relied on to run.
                    player_.save_game();
                    doors_.quit();
                })
            .width(150)
            .grow();
}

void TitleScreen::play_button(Box& box, int slot, Text const& words, ButtonStyle const& style)
{
    // While saves_ looks online, newer games may still be written to the slots, so none of them
    // can be started. TitleSaves limits that wait to a few seconds.
    box.button(words, silent(style), [this, slot] { play(slot); }).enabled(!saves_ || !saves_->is_looking());
}

// The state decides what can be done with a slot. A game that is too new can be neither played nor
// erased, an unreadable one can be erased, a good one both, and in what remains a new game can
// begin.
void TitleScreen::slot_card(Box& panel, int slot, SaveCardInfo const& game, bool is_next)
{
    using State = SlotContent::State;
    Box& card = panel.column(STRIP).gap(8);
    Box& top = card.row().gap(12);
    // The look is used for a good game alone; the other states have no hero to show.
    if (game.state == State::good)
        top.add<Portrait>().show(sprites_.portrait(game.look), 56);
    Box& titles = top.column().gap(0).grow();
    titles.text(fill("Partie %d", {slot}), TextStyle{Face::bold, 22, Ink::title});
    // The references last as long as this call, in which the helper is used up. The button's own
    // handler, which runs later, holds this and the slot by value.
    auto const erase = [&](Box& box) {
        box.button("×", CROSS, [this, slot] { ask_erase(slot); }).width(48).tip("Effacer cette partie");
    };

    if (game.state == State::too_new) {
        card.text(
            IN_BROWSER
                ? Text{"Cette partie vient d'une version plus récente du jeu. Rechargez la page pour la reprendre."}
                : "Cette partie vient d'une version plus récente du jeu. Mettez le jeu à jour pour la reprendre.",
            BODY);
    } else if (game.state == State::unreadable) {
        card.text(
            "Cette partie ne peut pas être lue. Remettez une copie gardée, ou effacez-la pour libérer "
            "l'emplacement.",
            BODY);
        // A kept copy may bring the game back, so this way is offered before the slot is given up.
        if (saves_)
            card.button("Copies gardées sur cet appareil", SECOND_BUTTON, [this] { saves_->show_copies(); });
        erase(top);
    } else if (game.state == State::good) {
        party_lines(titles, game);
        erase(top);
        Box& line = card.row().gap(12);
        line.text(game.summary, BODY).grow().align(Align::centre);
        // Widgets appear in the order they are added: a game that is not the next one has its
        // small button beside the summary, while the next one gets a large button under everything
        // else, added last.
        if (!is_next)
            play_button(line.column().width(150), slot, "Continuer", SECOND_BUTTON);
        if (saves_)
            saves_->slot_line(card, slot);
        if (is_next)
            play_button(card, slot, "Continuer", large(MAIN_BUTTON));
    } else {
        titles.text("Emplacement libre", CAPTION);
        // If no game is newer than the first, free slot, it counts as the next one and its button
        // stands out.
        play_button(top.column().width(190), slot, "Nouvelle partie", is_next ? MAIN_BUTTON : SECOND_BUTTON);
    }
}
