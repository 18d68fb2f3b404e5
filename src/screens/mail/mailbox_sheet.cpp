/*
 * Draws the mailbox popup from the view held in game.post.mailbox: either the list or the letter
 * that the view names. The handlers change that view or the mailbox itself, and the next drawing
 * follows from them. In the list, rows open a letter or, while choosing, tick it for deletion. An
 * opened letter offers its gift, which goes through Post::settle() or, for friends, through the
 * online service.
 */
#include "screens/mail/mailbox_sheet.h"

#include "look/marks.h"
#include "online/online.h"
#include "player/player.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/mail/letters.h"
#include "screens/mail/post.h"
#include "screens/popup.h"
#include "stage/sound.h"
#include "words/lists.h"
#include "words/typesetting.h"

namespace {

constexpr float CARD = 760;
constexpr float ROW = 72;
constexpr float CHECK = 30;
constexpr Colour KEPT{1, 1, 1, 0.5f}; // cannot be chosen
constexpr TextStyle TITLE{Face::display, 24, Ink::gold};
constexpr TextStyle LETTER_TITLE{Face::display, 22, Ink::gold, true};
constexpr TextStyle UNREAD{Face::bold, 18, Ink::text};
constexpr TextStyle READ{Face::text, 18, Ink::text};
constexpr TextStyle FACTS{Face::text, 16, Ink::soft, true};
constexpr TextStyle GIFT{Face::bold, 18, Ink::text};
constexpr Frame GIFT_MARK{.inside = {12, 5, 12, 5}, .fill = Ink::heal_fill, .radius = 14};

Mailbox& mailbox_of(Game& game)
{
    return game.player.profile.mail;
}

// Goes back one level: from choosing to the plain list, from a letter to the list, from the list
// to closed. Replacing the whole view when choosing ends also drops the ticks, so none survive
// into the next choice.
void step_back(MailboxView& view)
{
    if (view.chooses)
        view = {.open = true};
    else if (!view.letter.empty())
        view.letter.clear();
    else
        view = {};
}

void header(Box& card, MailboxView& view, bool reads)
{
    Box& head = card.row().gap(8);
    if (reads)
        head.button("‹", PILL, [&view] { view.letter.clear(); }).width(48).tip("Retour");
    head.picture("icon_mailbox", 30);
    head.text("Courrier", TITLE).grow();
    head.button("×", CROSS, [&view] { view = {}; }).width(48).tip("Fermer");
}

// --- The list ---

bool is_chosen(MailboxView const& view, std::string const& key)
{
    return std::find(view.chosen.begin(), view.chosen.end(), key) != view.chosen.end();
}

void choose(Game& game, std::string const& key)
{
    MailboxView& view = game.post.mailbox;
    // The row hands over a key, not a letter, so a letter that has gone by the time of the press
    // is simply ignored.
    Letter const* const letter = mailbox_of(game).find_letter(key);
    if (!letter)
        return;
    // A letter that cannot be deleted never gets into the chosen keys from here; the player is
    // told why instead.
    if (!Mailbox::letter_deletable(*letter)) {
        game.sounds.play(SoundId::fail);
        return game.dialogs.tell("Courrier", "Le cadeau de cette lettre attend encore. Ouvrez-la pour le récupérer.");
    }
    game.sounds.play(SoundId::tap);
    // erase() returns how many keys it removed. Zero means that the letter was not ticked, so it
    // is added now; otherwise the erasing was the unticking. A key is thus in the list at most
    // once.
    if (std::erase(view.chosen, key) == 0)
        view.chosen.push_back(key);
}

void ask_to_delete(Game& game, Text question, std::vector<std::string> keys)
{
    // The answer works on its own copy of the keys. Resetting the view empties the chosen list,
    // and without the copy nothing would be left to delete. It also deletes just the letters that
    // were counted in the question, even if others have been read since.
    game.dialogs.ask(fill(question, {keys.size()}), [&game, keys] {
        game.post.mailbox = {.open = true};
        mailbox_of(game).delete_letters(keys);
    });
}

void tools(Box& card, Game& game)
{
    // The handlers keep this reference, which is sound because the view belongs to the post and
    // not to the drawing.
    MailboxView& view = game.post.mailbox;
    Box& row = card.grid(2).gap(10);
    if (view.chooses) {
        row.button("Annuler", PILL, [&view] { view = {.open = true}; });
        row.button(
               fill("Supprimer (%d)", {view.chosen.size()}), compact(DANGER_BUTTON),
               [&game, &view] { ask_to_delete(game, "Lettres cochées à supprimer : %d.", view.chosen); })
            .enabled(!view.chosen.empty());
        return;
    }
    row.button("Sélectionner", PILL, [&view] { view.chooses = true; });
    // The read letters are gathered again at the press, so the number in the question is that of
    // the moment and not of the last drawing.
    row.button(
           "Supprimer les lues", compact(DANGER_BUTTON),
           [&game] {
               ask_to_delete(
                   game, "Lettres lues à supprimer : %d. Une lettre dont le cadeau attend reste dans la boîte.",
                   mailbox_of(game).read_letters_to_delete());
           })
        .enabled(!mailbox_of(game).read_letters_to_delete().empty());
}

void check_box(Box& row, bool shown, bool checked)
{
    // A letter that cannot be chosen gets an empty frame of the same size, so its icon and title
    // stay in line with the other rows.
    Box& box =
        row.column(shown ? Frame{.fill = Ink::track, .line = Ink::frame, .line_width = 2, .radius = 6} : Frame{});
    box.width(CHECK).height(CHECK).pack(Align::centre);
    if (checked)
        box.add<CheckMark>().align(Align::centre);
}

void letter_row(Box& list, Game& game, Letter const& letter)
{
    MailboxView const& view = game.post.mailbox;
    // Letters are dimmed only while choosing; in the plain list they all look available, since
    // each can be opened.
    bool const kept = view.chooses && !Mailbox::letter_deletable(letter);
    Box& row = list.key(letter.key).row(STRIP).gap(12).height(ROW);
    if (view.chooses)
        check_box(row, !kept, is_chosen(view, letter.key));
    row.picture(letter.read ? "icon_letter_open" : "icon_letter", 40).tint(kept ? KEPT : Colour{});
    Box& texts = row.column().gap(2).grow();
    texts.tint(kept ? KEPT : Colour{});
    texts.text(letter_title(letter), letter.read ? READ : UNREAD);
    std::string facts = letter_age(letter.sent_at, game.state.clock.now());
    append_part(facts, gift_summary(letter.gift), DOT);
    texts.text(with_groups_kept(facts), FACTS);
    if (letter.state == LetterState::waiting)
        row.column(GIFT_MARK).text("À récupérer", TAG);

    // The row itself is mute here because choose() plays either the tap or the failure sound. Both
    // handlers copy the key, as the letter may leave the list before the press.
    if (view.chooses)
        row.on_press([&game, key = letter.key] { choose(game, key); }).sound(SoundId::none);
    else
        row.on_press([&game, key = letter.key] { game.post.open_mailbox(key); }).sound(SoundId::tap);
}

void letter_list(Box& card, Game& game)
{
    std::vector<Letter> const& letters = mailbox_of(game).letters();
    if (letters.empty()) {
        card.text(
            "Pas encore de courrier. Le corbeau apporte ici les lettres de l'équipe du jeu et les nouveautés de "
            "chaque version.",
            LEAD);
        return;
    }
    tools(card, game);
    Scroll& list = card.scroll();
    list.height(ROW);
    for (Letter const& letter : letters)
        letter_row(list, game, letter);
}

// --- One letter ---

void take(Game& game, Letter const& letter)
{
    // Gifts of friends need game.online, which take_button() ensures by disabling the button
    // without it. For the others, settle() returns false when the letter is gone, the disk refuses
    // or the letter's state did not change.
    if (letter.kind == LetterKind::friends)
        game.online->friends.claim_gifts(); // the website has them
    else if (!game.post.settle(letter.key))
        game.sounds.play(SoundId::fail);
}

void take_button(Box& block, Game& game, Letter const& letter)
{
    bool const of_friends = letter.kind == LetterKind::friends;
    // During a side run the gift has to wait, just as apply_adjustments() does. Friends' gifts are
    // exempt from this, but need the online service and no claim already under way.
    bool const waits = !of_friends && game.state.waves.side_run_active();
    bool const out = of_friends && (!game.online || game.online->friends.claims_gifts());
    // The letter is captured by value, so the handler does not depend on the list it was drawn
    // from. The button is silent because the outcome chooses the sound: take() for a failure,
    // tell_settled() for a gift received.
    block.button("Récupérer", silent(large(MAIN_BUTTON)), [&game, letter] { take(game, letter); })
        .enabled(!waits && !out);
    block
        .text(
            waits ? Text{"À récupérer après l'épreuve ou le donjon en cours."} : "Le cadeau va à la partie en cours.",
            CAPTION)
        .centred();
}

void gift_block(Box& body, Game& game, Letter const& letter)
{
    if (Mailbox::gift_is_empty(letter.gift))
        return;
    Box& block = body.column(STRIP).gap(8);
    block.text(Mailbox::gift_takes_away(letter.gift) ? Text{"Ajustement"} : "Cadeau joint", SUBHEAD);
    for (GiftPart const& part : gift_parts())
        if (int const amount = letter.gift.*part.amount; amount != 0) {
            Box& row = block.row().gap(10);
            row.picture(part.icon, 28);
            row.text(part.name, GIFT).grow();
            row.text(signed_amount(amount), VALUE);
        }
    // A waiting gift ends with the button. Past this point nothing is left to press, only a line
    // on what became of the gift.
    if (letter.state == LetterState::waiting)
        return take_button(block, game, letter);
    Box& row = block.row().gap(8);
    if (letter.state == LetterState::taken)
        row.add<CheckMark>();
    row.text(letter.state == LetterState::taken ? Text{"Récupéré"} : "Appliqué à l'arrivée de la lettre.", CAPTION);
}

void open_letter(Box& card, Game& game, Letter const& letter)
{
    Scroll& body = card.key(letter.key).scroll();
    body.gap(12).height(ROW);
    body.text(letter_title(letter), LETTER_TITLE);
    body.text(letter_age(letter.sent_at, game.state.clock.now()), CAPTION);
    gift_block(body, game, letter);
    body.text(letter_body(letter), BODY);
    if (Mailbox::letter_deletable(letter))
        body.button(
                "Supprimer la lettre", compact(DANGER_BUTTON),
                [&game, key = letter.key] {
                    // Clearing the letter's key in the view leads back to the list.
                    mailbox_of(game).delete_letter(key);
                    game.post.mailbox.letter.clear();
                })
            .align(Align::centre);
}

} // namespace

void mailbox_sheet(Box& page, Game& game)
{
    // This also keeps the raven away, since send_raven() does not fly while the game is halted.
    game.halted = true;
    MailboxView& view = game.post.mailbox;
    // A key that matches no letter gives null, and the list is drawn.
    Letter const* const letter = mailbox_of(game).find_letter(view.letter);
    // Closing the popup shuts the whole mailbox, whereas the back action goes through step_back()
    // one level at a time.
    Box& card = popup(page, game, CARD, [&view] { view = {}; }).gap(10);
    card.on_back([&view] { step_back(view); });
    header(card, view, letter);
    if (letter)
        open_letter(card, game, *letter);
    else
        letter_list(card, game);
}
