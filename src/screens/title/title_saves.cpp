/*
 * Brings saved games from the website or from kept copies into the slots of this device. At the
 * start it looks under the own account, takes what is newer and asks about versions that need a
 * choice. Another account is reached through a sheet, by code or by Google, and both ways meet in
 * hear_search and offer. Kept copies have a sheet of their own. Pending requests live in question_
 * and search_, and leave() drops them; what the title shows comes from looks_, offers_retry_ and
 * note_.
 */
#include "screens/title/title_saves.h"

#include "base/host_page.h"
#include "base/utf8.h"
#include "look/styles.h"
#include "online/online.h"
#include "player/player.h"
#include "screens/dialogs.h"
#include "screens/page_sign_in.h"
#include "screens/pasting.h"
#include "screens/tent/online_saves.h"
#include "screens/title/title_screen.h"
#include "stage/field.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "wire/saves.h"
#include "words/lists.h"

namespace {

constexpr float PATIENCE = 4; // seconds; then the games can be played as they are here
constexpr std::string_view CODE_FIELD = "save_code";
constexpr int CODE_MOST = 20; // letters, with dashes and blanks
constexpr Text NOT_WRITTEN = "%s : impossible de l'écrire sur cet appareil. Libérez de la place, puis réessayez.";

// For a lookup by code, a refusal means that the code is unknown, so the player is told to check
// the letters.
Text failure_text(Answer::Kind answer)
{
    switch (answer) {
    case Answer::Kind::refused: return "Aucune sauvegarde sous ce code. Vérifiez chaque lettre.";
    case Answer::Kind::offline: return "Serveur injoignable. Vérifiez la connexion, puis réessayez.";
    default: return "Le serveur n'a pas pu répondre. Réessayez plus tard.";
    }
}

// Describes one version for the choice between two, by its summary and its age. The time starts at
// 0, so it has a value before the record is read, and an empty age adds no blank line.
std::string version_text(Json const& record)
{
    double saved_at = 0;
    Fields::reader(record)("saved_at", saved_at);
    std::string const ago = played_ago(saved_at, DEVICE_CLOCK.unix_seconds());
    return summary_of_save(record) + (ago.empty() ? "" : "\n" + ago);
}

} // namespace

TitleSaves::TitleSaves(Parts parts)
    : parts_{parts},
      games_{parts.online.games},
      account_ear_{
          parts.online.account.answered.connect([this](SignInAnswer const& answer) { hear_account(answer); })}
{
    // The own account is asked first; the sheet for another one may then open while that answer is
    // still on its way.
    look();
    if (parts_.online.account.sign_in_again()) // the player comes from the tent to see what that account holds
        ask_code();
}

// The player's own account

void TitleSaves::look()
{
    CloudState const& state = parts_.online.cloud.state();
    // Without a code, or with sending switched off, there is nothing to look up, and the play
    // buttons are never held back.
    if (state.code.empty() || !state.enabled)
        return;
    looks_ = true;
    // The timer gives up the waiting, not the question: the games can be played and a retry is
    // offered, but a late answer is still heard below.
    patience_ = parts_.stage.after(PATIENCE, [this] {
        looks_ = false;
        offers_retry_ = true;
    });
    games_.fetch(question_, state.code, [this](OnlineBackup const& found) {
        // Stops the timer first; otherwise it could offer a retry after a good answer.
        patience_ = {};
        looks_ = false;
        note_.clear();
        offers_retry_ = has_failed(found);
        // Where the game was opened on another device, a failure matters more: nothing is sent
        // from here, so the player is told to connect.
        if (!offers_retry_)
            take(found);
        else if (parts_.online.cloud.state().replaced)
            note_ =
                Text{"Partie ouverte sur un autre appareil : connectez-vous à Internet pour la récupérer ici."}.str();
        parts_.stage.refresh();
    });
}

// Of the own account. One that the website no longer knows is forgotten by now: nothing comes from there.
bool TitleSaves::has_failed(OnlineBackup const& found) const
{
    // The code is read again now and not remembered from the question, because it may be gone
    // since then.
    return found.answer != Answer::Kind::ok && !parts_.online.cloud.state().code.empty();
}

// Dropping the pending requests and the timer keeps their handlers from running later on a screen
// that has been left.
void TitleSaves::leave()
{
    question_.reset();
    search_.reset();
    patience_ = {};
    looks_ = is_retrying_ = false;
}

// Another one takes its place: what this one holds must not come any more.
void TitleSaves::forget_account()
{
    leave();
    offers_retry_ = false;
    note_.clear();
}

// take_newer has already written what could be taken without asking, and returns the rest as
// questions. The result is true if something came or needs a choice; look_again uses it to tell
// that all is up to date.
bool TitleSaves::take(OnlineBackup const& found)
{
    CloudGames::Arrival const news = games_.take_newer(found);
    versions_ = news.asks;
    if (!news.taken.slots.empty())
        tell_brought(news.taken, news.written);
    ask_next_version();
    return !news.taken.slots.empty() || !news.asks.empty();
}

std::string TitleSaves::names_of(std::vector<int> const& slots) const
{
    std::string names;
    for (int const slot : slots)
        append_part(names, fill("Partie %d", {slot}));
    return names;
}

// Names the games that were to be written and were not. With copies for 1, 2 and 3, of which 1 was
// written and 2 is too new here, it names slot 3 alone. Empty if nothing went wrong.
std::string TitleSaves::trouble(OnlineBackup const& copies, std::vector<int> const& written) const
{
    std::vector<int> missing;
    for (auto const& each : copies.slots)
        if (std::find(written.begin(), written.end(), each.first) == written.end() &&
            !parts_.online.player.slots.save_too_new(each.first)) // that one was to stay
            missing.push_back(each.first);
    return missing.empty() ? "" : fill(NOT_WRITTEN, {names_of(missing)});
}

void TitleSaves::tell_brought(OnlineBackup const& copies, std::vector<int> const& written)
{
    // The trouble is worked out first and then set under the good news, so a partial success shows
    // both.
    note_ = trouble(copies, written);
    if (!written.empty())
        note_ = fill("Mis à jour depuis un autre appareil : %s.", {names_of(written)}) +
            (note_.empty() ? "" : "\n" + note_);
    // One written game is enough for the good sound.
    parts_.sounds.play(written.empty() ? SoundId::fail : SoundId::buy);
}

void TitleSaves::ask_next_version()
{
    if (versions_.empty())
        return;
    // Works on the first entry, which stays in versions_ until the player has chosen. The
    // references serve to word the dialog and are not kept by its handlers.
    auto const& [slot, online] = *versions_.begin();
    std::string const here = version_text(parts_.online.player.slots.read_save(slot).record);
    std::string const there = version_text(online.record);
    // Wraps a choice so that it first takes the entry out, then acts on it, then asks about the
    // next. With slots 1 and 3 waiting, the answer for 1 leaves 3, whose dialog follows; after
    // that the map is empty and the chain ends.
    auto const then = [this](std::function<void(int, OnlineCopy const&)> act) {
        return [this, act = std::move(act)] {
            auto const version = versions_.extract(versions_.begin());
            act(version.key(), version.mapped());
            ask_next_version();
        };
    };
    // Applied as a backup of one slot under the own code, so a failed writing is told in the same
    // way as for games that came unasked.
    Action const take_online = then([this](int of, OnlineCopy const& copy) {
        OnlineBackup const copies{.slots = {{of, copy}}};
        tell_brought(copies, games_.apply(parts_.online.cloud.state().code, copies));
    });
    Action const keep_here = then([this](int of, OnlineCopy const& copy) {
        games_.keep_local(of, copy);
        parts_.sounds.play(SoundId::buy);
    });
    // A version put back by the support is asked about in words of its own, as it need not be
    // behind or ahead of the one here.
    parts_.dialogs.ask(
        online.restored ? fill("Partie %d remise par le support", {slot})
                        : fill("Deux versions de la partie %d", {slot}),
        online.restored ? fill(
                              "Le support a remis une version de cette partie : la reprendre ?\n\nCet appareil : "
                              "%s\n\nRemise par le support : %s\n\nCelle que vous ne gardez pas reste en copie.",
                              {here, there})
                        : fill(
                              "La version en ligne est allée moins loin que celle de cet appareil.\n\nCet appareil "
                              ": %s\n\nEn ligne : %s\n\nCelle que vous ne gardez pas reste en copie.",
                              {here, there}),
        {{online.restored ? Text{"Reprendre celle du support"} : "Prendre celle en ligne", take_online},
         {"Garder celle de cet appareil", keep_here}},
        true);
}

void TitleSaves::look_again()
{
    // Disables the button in news() while the answer is due. Unlike in look(), the games can be
    // played meanwhile.
    is_retrying_ = true;
    games_.fetch(question_, parts_.online.cloud.state().code, [this](OnlineBackup const& found) {
        is_retrying_ = false;
        parts_.stage.refresh();
        // Decided before the dialogs, so that a failure leaves the retry on the title and a
        // success removes it.
        offers_retry_ = has_failed(found);
        if (offers_retry_)
            return parts_.dialogs.tell("Synchroniser", failure_text(found.answer));
        note_.clear();
        if (!take(found))
            parts_.dialogs.tell("Synchroniser", "Vos parties sont à jour : rien de plus récent en ligne.");
    });
}

// What stands on the title screen

void TitleSaves::slot_line(Box& card, int slot) const
{
    CloudSlot const& known = parts_.online.cloud.state().slot(slot);
    Text words;
    // One warning at most, the most pressing first: a version that this program cannot read, then
    // a choice to come, then a conflict.
    if (known.newer_elsewhere)
        words = IN_BROWSER ? Text{"Un autre appareil joue cette partie avec une version plus récente du jeu. "
                                  "Rechargez la page pour la reprendre ici."}
                           : "Un autre appareil joue cette partie avec une version plus récente du jeu. Mettez le "
                             "jeu à jour pour la reprendre ici.";
    else if (known.restored > 0)
        words = "Le support a remis une version de cette partie : le jeu vous demandera laquelle garder dès qu'il "
                "joindra le site.";
    else if (known.conflict)
        words = "Un autre appareil est allé plus loin dans cette partie : celle-ci n'est plus envoyée en ligne.";
    if (!words.empty())
        card.text(words, CAPTION).ink(Ink::danger);
}

void TitleSaves::news(Box& panel)
{
    if (looks_)
        panel.button("Synchronisation…", ACCENT_BUTTON, {}).enabled(false);
    else if (offers_retry_) {
        // A running retry keeps its button in place, disabled and with another label.
        Text const label = is_retrying_ ? Text{"Recherche en cours…"} : "Synchroniser";
        panel.button(label, ACCENT_BUTTON, [this] { look_again(); }).enabled(!is_retrying_);
    }
    if (!note_.empty())
        panel.text(note_, CAPTION).centred();
}

void TitleSaves::way_back(Box& buttons)
{
    buttons.button("Récupérer une partie", SECOND_BUTTON, [this] { ask_code(); }).grow(2);
}

// Any account, by its code

void TitleSaves::ask_code()
{
    // The sheet starts empty, and a search left over from an earlier one is dropped so that it
    // cannot answer into this one.
    typed_.clear();
    message_ = {};
    search_.reset();
    // Counted once on opening, since the builder below runs again at each drawing.
    std::size_t const kept = games_.copies.all().size();
    parts_.dialogs.open("Récupérer une partie", [this, kept](Box& card, Action const& close) {
        // Kept because the answers of hear_search and hear_account come from outside the builder,
        // yet have to close the sheet.
        close_sheet_ = close;
        code_sheet(card);
        if (kept > 0)
            card.button(fill("Copies gardées sur cet appareil (%d)", {kept}), ACCENT_BUTTON, [this, close] {
                // Closed before the copies open, so that the two sheets do not lie on each other.
                close();
                show_copies();
            });
        Box& buttons = card.row().gap(12);
        buttons.button("Annuler", SECOND_BUTTON, close).grow();
        buttons.button("Chercher", MAIN_BUTTON, [this] { search(); })
            .enabled(!search_ && !parts_.online.account.is_busy())
            .grow();
    });
}

void TitleSaves::code_sheet(Box& card)
{
    AccountLink& account = parts_.online.account;
    if (account.offered()) {
        card.button("Continuer avec Google", GOOGLE_BUTTON, [&account] { account.sign_in(); })
            .enabled(!account.is_busy())
            .name(CONTINUE_WITH)
            .width(GOOGLE_WIDTH)
            .align(Align::centre);
        card.text("Ou avec le code de sauvegarde :", CAPTION).centred();
    }
    card.text(
        "Entrez le code de sauvegarde en ligne : il s'affiche dans La tente de l'appareil qui a joué ces parties.",
        LEAD);
    Box& row = card.row().gap(10);
    Field& field = row.add<Field>();
    field.show(typed_, std::string{"R4TW-9GZC-6NPE"}, {Face::bold, 22, Ink::text}, CODE_MOST)
        .on_enter([this] { search(); })
        .name(CODE_FIELD);
    field.grow();
    // Once, when the field appears; later drawings leave the focus where it is.
    if (field.is_new())
        field.focus();
    row.button("Coller", SECOND_BUTTON, [this] { paste(); }).width(130);
    // One line of state at most: waiting for Google hides the search, and either of them hides an
    // older message.
    if (account.is_busy())
        card.text("Connexion à Google…", BODY);
    else if (search_)
        card.text("Recherche en cours…", BODY);
    else if (!message_.empty())
        card.text(message_, BODY).ink(Ink::danger);
    if (std::string const& own = parts_.online.cloud.state().code; !own.empty())
        card.text(fill("Code de cet appareil : %s", {grouped_code(own)}), CAPTION);
}

void TitleSaves::paste()
{
    std::string const text = pasted_words(parts_.stage, "Collez ou tapez votre code de sauvegarde :");
    std::string const code = account_code(text);
    if (text.empty())
        return;
    // A whole code is shown in groups and searched at once. Anything else stays in the field to be
    // corrected, cut to what it can hold: 12 letters with 2 dashes make 14 of the 20 characters.
    typed_ = code.empty() ? std::string{first_characters(text, CODE_MOST)} : grouped_code(code);
    message_ = {};
    if (!code.empty())
        search();
}

void TitleSaves::search()
{
    std::string const code = account_code(typed_);
    // The button is disabled during a search, but Enter and pasting come here as well, so a second
    // search is stopped at this point.
    if (search_)
        return;
    if (code.empty()) {
        message_ = "Le code compte 12 lettres et chiffres, comme R4TW-9GZC-6NPE.";
        return;
    }
    // The code is captured by value: the player may type on while the answer is due, and the games
    // belong to the code that was asked for.
    games_.fetch(search_, code, [this, code](OnlineBackup const& found) { hear_search(code, found); });
}

// Takes the games found under a code, whether it was typed or came with a Google account. A
// failure or an empty result becomes a message in the open sheet; otherwise the sheet gives way to
// the offer.
void TitleSaves::hear_search(std::string const& code, OnlineBackup const& found)
{
    parts_.stage.refresh();
    // The field is looked up by name as the sign that the sheet is still open; without it, no
    // dialog may appear unasked.
    if (!parts_.stage.find(CODE_FIELD))
        return; // the player has closed the sheet
    std::string const games = slot_texts(found);
    if (found.answer != Answer::Kind::ok) {
        message_ = failure_text(found.answer);
    } else if (found.slots.empty() && found.too_new.empty()) {
        message_ = "Ce code ne contient encore aucune partie.";
    } else if (games.empty()) { // those there are too new, or those here, which stay
        message_ = "Cette partie vient d'une version plus récente du jeu. Mettez le jeu à jour pour la reprendre.";
    } else {
        close_sheet_();
        offer(code, found, games);
    }
}

void TitleSaves::hear_account(SignInAnswer const& answer)
{
    parts_.stage.refresh();
    message_ = sign_in_text(answer.trouble);
    if (answer.trouble != SignInTrouble::none)
        return;
    // Not adopted means that the account has its own code and games, which are offered like those
    // of a typed code.
    if (!answer.adopted)
        return hear_search(answer.code, answer.backup);
    // The device now belongs to that account, so an answer still due for the earlier state is
    // dropped before the news is told.
    forget_account();
    // Empty if no sheet has been opened yet.
    if (close_sheet_)
        close_sheet_();
    parts_.dialogs.tell(
        "Compte Google",
        "Votre compte Google est lié à cet appareil. Vos parties sont envoyées en ligne, et "
        "« Continuer avec Google » les ramène sur un autre appareil.");
}

std::string TitleSaves::text_here(int slot) const
{
    std::string const summary = parts_.online.player.slots.save_summary(slot);
    return summary.empty() ? fill("Sur cet appareil : emplacement libre", {})
                           : fill("Remplace sur cet appareil : %s", {summary});
}

// Lists each game found with what it would replace here. Slots that may not be written over are
// left out, so the text can be empty although games were found; hear_search tells that case apart.
std::string TitleSaves::slot_texts(OnlineBackup const& found) const
{
    std::string text;
    for (auto const& [slot, online] : found.slots) {
        if (parts_.online.player.slots.save_too_new(slot))
            continue; // it will not be written over
        append_part(
            text,
            fill("Partie %d : %s", {slot, summary_of_save(online.record)}) + "\n" +
                fill("Envoyée : %s", {local_time_text(online.saved_at)}) + "\n" + text_here(slot),
            "\n\n");
    }
    return text;
}

void TitleSaves::offer(std::string const& code, OnlineBackup const& found, std::string const& games)
{
    bool replaces = false;
    // One occupied slot among those found is enough to speak of replacing. With two games found
    // and both slots free, the button reads "Récupérer les parties".
    for (auto const& each : found.slots)
        replaces |= !parts_.online.player.slots.save_summary(each.first).empty();
    std::string const shown = grouped_code(code);
    parts_.dialogs.ask(
        "Récupérer ces parties ?",
        replaces ? fill(
                       "%s\n\nUne copie de chaque partie remplacée reste sur cet appareil. Ensuite, cet appareil "
                       "envoie ses parties sous le code %s.",
                       {games, shown})
                 : fill("%s\n\nEnsuite, cet appareil envoie ses parties sous le code %s.", {games, shown}),
        {{"Annuler"},
         {replaces                      ? Text{"Remplacer"}
              : found.slots.size() == 1 ? Text{"Récupérer la partie"}
                                        : "Récupérer les parties",
          [this, code, found] {
              // Before the writing: an answer for the old account, arriving later, could otherwise
              // put its games over the new ones.
              forget_account();
              std::vector<int> const written = games_.apply(code, found);
              parts_.sounds.play(written.empty() ? SoundId::fail : SoundId::buy);
              // A partial success plays the good sound above and still names here what could not
              // be written.
              if (std::string const words = trouble(found, written); !words.empty())
                  parts_.dialogs.tell("Récupérer une partie", words);
          }}});
}

// Copies on this device

void TitleSaves::show_copies()
{
    copies_.clear();
    for (SaveCopy& copy : games_.copies.all()) {
        // The summary is made before the copy is moved on the next line. It is made once on
        // opening, so the sheet does not read and parse files at each drawing.
        std::string summary = summary_of_save(Json::parse(games_.copies.text(copy)));
        copies_.push_back({std::move(copy), std::move(summary)});
    }
    parts_.dialogs.open(
        "Copies gardées sur cet appareil", [this](Box& card, Action const& close) { copies_sheet(card, close); });
}

void TitleSaves::copies_sheet(Box& card, Action const& close)
{
    card.text(
        "Avant de remplacer une partie, le jeu en garde une copie ici. Remettez-en une à sa place : la partie qui "
        "s'y trouve est gardée à son tour.",
        LEAD);
    Box& list = card.scroll().gap(8);
    for (KeptCopy const& kept : copies_) {
        // The file is the key, so each row keeps its widgets when the list changes.
        Box& row = list.key(kept.copy.file).row(STRIP).gap(12);
        Box& texts = row.column().gap(2).grow();
        texts.text(fill("Partie %d : %s", {kept.copy.slot, kept.summary}), BODY);
        texts.text(fill("Gardée : %s", {local_time_text(kept.copy.at)}), CAPTION);
        row.button(
               "Remettre", SECOND_BUTTON,
               [this, close, kept] {
                   // Closes this sheet before the question. The kept copy is captured by value,
                   // because copies_ is filled anew whenever the sheet is opened.
                   close();
                   ask_to_restore(kept);
               })
            .enabled(!parts_.online.player.slots.save_too_new(kept.copy.slot)) // nothing takes that one's place
            .width(140);
    }
    card.button("Fermer", SECOND_BUTTON, close);
}

void TitleSaves::ask_to_restore(KeptCopy const& kept)
{
    int const slot = kept.copy.slot;
    std::string text = fill("Partie %d : %s", {slot, kept.summary}) + "\n" + text_here(slot);
    // Added only if the slot holds a game; for a free one there is nothing to keep.
    if (!parts_.online.player.slots.save_summary(slot).empty())
        text += "\n\n" + fill("La partie remplacée est gardée en copie à son tour.", {});
    parts_.dialogs.ask(
        "Remettre cette copie ?", text, {{"Annuler"}, {"Remettre", [this, copy = kept.copy] { put_back(copy); }}});
}

void TitleSaves::put_back(SaveCopy const& copy)
{
    bool const done = games_.restore(copy);
    // After a success the uploads are told, so that the restored game goes online soon; a failed
    // one has changed nothing worth sending.
    if (done)
        parts_.online.uploads.soon();
    parts_.sounds.play(done ? SoundId::buy : SoundId::fail);
    if (!done)
        parts_.dialogs.tell("Copies gardées sur cet appareil", fill(NOT_WRITTEN, {names_of({copy.slot})}));
}
