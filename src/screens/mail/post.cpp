/*
 * Puts letters into the profile's mailbox, settles their gifts in the running game and sends a
 * raven to announce new ones. News and team letters enter through send(), which queues their keys
 * until the raven drops them or the player opens them. Gifts and adjustments go through settle(),
 * called by the player's button or by apply_adjustments(), which runs at the start, on receipt and
 * at each new wave.
 */
#include "screens/mail/post.h"

#include "base/version.h"
#include "combat/combat.h"
#include "look/depths.h"
#include "look/landmarks.h"
#include "player/player.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/lessons/tutor.h"
#include "screens/mail/letters.h"
#include "screens/mail/raven.h"
#include "screens/navigation.h"
#include "screens/raid/raids.h"
#include "screens/toasts.h"
#include "stage/sound.h"

namespace {

constexpr int KNOWS_THE_GAME = 5; // the best wave of who has

// 1.4.2 and 1.4.7 bring the same news.
std::string_view news_line(std::string_view version)
{
    // Cuts at the second dot: "1.4.2" gives "1.4". Without a second dot, find() returns npos and
    // the whole text stays.
    std::size_t const dot = version.find('.');
    return dot == std::string_view::npos ? version : version.substr(0, version.find('.', dot + 1));
}

} // namespace

Post::Post(Game& game) : game_{game}
{
    game.stage.later([this] {
        tell_news();
        apply_adjustments();
    });
    fight_begins_ = game.fight.wave_started.connect([this](int) { // after a dungeon or a challenge, too
        // Settling may restart the fight, so it is put off rather than done inside the fight's own
        // signal. The restart does not loop, as a settled letter is no longer due.
        game_.stage.later([this] { apply_adjustments(); });
    });
}

void Post::tell_news()
{
    GameState const& state = game_.state;
    std::string_view const version = game_version();
    if (news_line(version) == news_line(game_.player.profile->news_seen))
        return;
    // Noted before the test below, so a beginner who gets no letter now will not get this one
    // later on reaching wave 5.
    game_.player.profile.edit().news_seen = version;
    if (state.waves->best_wave_ever >= KNOWS_THE_GAME || state.ascension->ascensions > 0)
        send(news_letter(state.clock.now()));
}

bool Post::send(Letter letter)
{
    // Copied first, because the move below may empty the letter.
    std::string const key = letter.key;
    if (!game_.player.profile.mail.add_letter(std::move(letter)))
        return false;
    awaited_.push_back(key);
    return true;
}

void Post::receive(std::vector<TeamLetter> const& letters)
{
    bool any = false;
    // The |= calls send() for every letter; a short-circuiting || would stop adding after the
    // first success.
    for (TeamLetter const& letter : letters)
        any |= send(Mailbox::letter_from_site(letter));
    if (!any)
        return;
    game_.player.profile.save_profile(); // the website gives each letter once
    apply_adjustments();
}

void Post::apply_adjustments()
{
    if (game_.state.waves.side_run_active())
        return;
    // The keys are gathered first because settle() changes the letters and may restart the fight,
    // which should not happen while walking the list.
    std::vector<std::string> due;
    for (Letter const& letter : game_.player.profile.mail.letters())
        if (letter.state == LetterState::due)
            due.push_back(letter.key);
    for (std::string const& key : due)
        settle(key);
}

bool Post::settle(std::string const& key)
{
    Player& player = game_.player;
    Letter const* const letter = player.profile.mail.find_letter(key);
    if (!letter)
        return false;
    LetterState const before = letter->state;
    // Saving first tests the disk: if it refuses, the gift has not been taken and stays in the
    // letter. Only a waiting gift brings a toast, since the player asked for it; a due adjustment
    // is tried again at a later wave.
    player.save_game();
    if (player.disk_refuses()) { // the game could not keep what the letter gives
        if (before == LetterState::waiting)
            game_.toasts.say("La partie ne peut pas être enregistrée : le cadeau reste dans la lettre.");
        return false;
    }
    LetterGift const applied = player.profile.mail.take_letter_gift(player.state, player.save_slot(), key);
    // The pointer leads into the mailbox, so it shows the state after the taking. An unchanged
    // state means that nothing was settled.
    if (letter->state == before)
        return false;
    player.save(); // at once
    if (Mailbox::gift_is_empty(applied))
        return true;
    tell_settled(*letter, applied);
    // Any change of wave, or a loss of levels, restarts the fight; a gift of 2 levels alone lets
    // it go on.
    if (applied.waves != 0 || applied.levels < 0)
        game_.fight.start();
    return true;
}

void Post::tell_settled(Letter const& letter, LetterGift const& applied)
{
    bool const adjusts = letter.state == LetterState::applied;
    std::string text =
        fill(adjusts ? Text{"Ajustement de votre partie : %s"} : "Récupéré : %s", {gift_summary(applied)});
    if (std::string const title = own_title(letter); adjusts && !title.empty())
        text += fill("\n« %s »", {title});
    game_.toasts.say(text);
    game_.sounds.play(SoundId::buy);
}

void Post::open_mailbox(std::string const& letter)
{
    // If the fight page cannot open, the letter stays unread and still awaits the raven.
    if (!game_.go.open(FIGHT_PAGE))
        return;
    std::erase(awaited_, letter); // the raven need not bring it
    mailbox = {.open = true, .letter = letter};
    game_.player.profile.mail.mark_letter_read(letter);
    game_.tutor.note(Deed::open_mail);
}

void Post::read_news()
{
    Letter news = news_letter(game_.state.clock.now());
    std::string const key = news.key;
    // The result does not matter: if the box already holds this news, the same key opens it. Going
    // past send() also spares the raven a flight.
    game_.player.profile.mail.add_letter(std::move(news));
    open_mailbox(key);
}

bool Post::awaits(std::string const& key) const
{
    return std::find(awaited_.begin(), awaited_.end(), key) != awaited_.end();
}

Post::Waiting Post::waiting() const
{
    Waiting waiting;
    for (Letter const& letter : game_.player.profile.mail.letters()) {
        // A letter still on its way is not counted, so the numbers rise when the raven drops it.
        if (awaits(letter.key))
            continue;
        waiting.unread += !letter.read;
        waiting.gifts += letter.state == LetterState::waiting;
    }
    return waiting;
}

void Post::show(Box& arena)
{
    Widget const* const box = arena.find(landmark::MAIL_SQUARE);
    if (raven_since_ >= 0 && box)
        arena.add<Raven>().cover().depth(ARENA_TOOLS + 1).show(game_.sprites, raven_since_, box->rect().middle());
    else if (!awaited_.empty())
        game_.stage.later([this] { send_raven(); }); // when it is known what else shows
}

void Post::send_raven()
{
    bool const free = game_.go.page() == FIGHT_PAGE && !game_.halted && !game_.dialogs.any() && !is_invited(game_);
    // Tested again here because show() may have queued several calls before the first one ran; a
    // flight in progress stops the rest.
    if (raven_since_ >= 0 || awaited_.empty() || !free || !game_.stage.find(landmark::MAIL_SQUARE))
        return;
    raven_since_ = game_.stage.time();
    // Both timers start now: one drops the letters, the other ends the flight, and the −1 it sets
    // allows the next.
    drop_ = game_.stage.after(Raven::IN + Raven::FALL, [this] { deliver(); });
    home_ = game_.stage.after(Raven::IN + Raven::OUT, [this] { raven_since_ = -1; });
}

void Post::deliver()
{
    // Done before looking for the box, so the letters count as delivered even if it is no longer
    // on the stage.
    awaited_.clear(); // also what came while it flew
    Widget* const box = game_.stage.find(landmark::MAIL_SQUARE);
    if (!box)
        return;
    game_.sounds.play(SoundId::loot);
    box->play({.zoom = 1.18f, .seconds = 0.38f, .curve = Curve::overshoot});
}
