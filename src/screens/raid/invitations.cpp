/*
 * Keeps one invitation open and lets the others queue behind it. add() opens or queues, and show()
 * draws the open one from the time it has left. A card that is not replaced by a newer one of its
 * room leaves through answer(), whether she accepts, declines, lets the minute pass or the room
 * closes; answer() then brings up the next.
 */
#include "screens/raid/invitations.h"

#include "battle/fight_view.h"
#include "look/depths.h"
#include "look/marks.h"
#include "online/online.h"
#include "player/game_state.h"
#include "screens/class_looks.h"
#include "screens/game.h"
#include "screens/navigation.h"
#include "screens/popup.h"
#include "stage/sound.h"

namespace {

constexpr float SECONDS = 60;
constexpr float WIDTH = 540;
constexpr float FACE = 72;

} // namespace

void Invitations::add(Invitation invitation)
{
    std::erase_if(waiting_, [&](Invitation const& older) { return older.key == invitation.key; });
    // A newer invitation with the key of the open one goes on to open(), which replaces it and
    // starts the minute anew.
    if (open_ && open_->key != invitation.key)
        return waiting_.push_back(std::move(invitation));
    open(std::move(invitation));
}

void Invitations::withdraw(std::string_view key)
{
    std::erase_if(waiting_, [key](Invitation const& each) { return each.key == key; });
    if (open_ && open_->key == key)
        answer(false);
}

void Invitations::keep(bool duo, std::vector<std::string> const& open)
{
    auto const is_over = [&](Invitation const& each) {
        return each.duo == duo && std::find(open.begin(), open.end(), each.key) == open.end();
    };
    // The waiting ones go first: answer(false) opens the next in line, which might otherwise be
    // one that is over.
    std::erase_if(waiting_, is_over);
    if (open_ && is_over(*open_))
        answer(false);
}

void Invitations::open(Invitation invitation)
{
    open_ = std::move(invitation);
    // show() uses this number as the card's key, so each opening makes a new card and not a
    // changed old one.
    ++count_;
    // until_ is for the countdown on the card, end_ does the closing; both use the same 60
    // seconds. The reminder rings after 30.
    until_ = game_.stage.time() + SECONDS;
    reminder_ = game_.stage.after(SECONDS / 2, [this] { call(SoundId::relic, 250); });
    end_ = game_.stage.after(SECONDS, [this] { answer(false); });
    call(SoundId::encounter, 400);
    game_.stage.refresh();
}

void Invitations::call(SoundId sound, int milliseconds)
{
    game_.sounds.play(sound);
    if (game_.state.settings.on(Switch::haptics_enabled))
        game_.stage.device().vibrate(milliseconds);
}

void Invitations::answer(bool yes)
{
    // open_ must hold an invitation here. It is emptied before accept() runs, because that may
    // call withdraw() or add(), which look at open_.
    Invitation const answered = *std::exchange(open_, {});
    // The timers go with their card: an end that still struck would find nothing open, or would
    // close the next card.
    reminder_ = end_ = {};
    if (yes)
        answered.accept();
    // accept() may have opened another invitation itself; the queue then waits for that one.
    if (open_ || waiting_.empty())
        return;
    Invitation next = std::move(waiting_.front());
    waiting_.erase(waiting_.begin());
    open(std::move(next));
}

// Looks for the name among the friends, then in the guild, and takes the first entry with a known
// class. Without one, an icon tells duo from raid.
Art Invitations::face(Invitation const& invitation) const
{
    ClassId plays{};
    for (KnownPlayer const& known : game_.online->friends.list().friends)
        if (plays == ClassId::none && known.name == invitation.from)
            plays = known.class_id;
    for (GuildMember const& member : game_.online->guild.state().members)
        if (plays == ClassId::none && member.name == invitation.from)
            plays = member.class_id;
    if (plays != ClassId::none)
        return class_face(game_, plays);
    return {invitation.duo ? "icon_challenge" : "icon_guild"};
}

void Invitations::show(Box& screen)
{
    if (!open_)
        return;
    bool const over_fight = game_.go.page() == FIGHT_PAGE && !game_.halted; // in the middle while she reads letters
    Rect const arena = over_fight ? game_.fight_view.arena() : Rect{};
    Box& card = screen.key(count_).column(POPUP).gap(10);
    card.name("invitation").depth(DIALOGS + 1).solid().on_back([this] { answer(false); });
    card.width(std::min(WIDTH, game_.stage.room().width - 24)).fade(0.16f);
    card.at([arena](Size wish, Rect const& room) {
        if (arena.empty())
            return around(room.middle(), wish.width, wish.height);
        // Normally 8 below the arena's top, but a tall card moves up to end inside it. With an
        // arena from 100 to 400, a card of 120 stands at 108, one of 350 at 42. It never goes
        // higher than 8 below the room's edge.
        float const lowest = std::min(arena.y + 8, arena.bottom() - wish.height - 8);
        return Rect{arena.middle().x - wish.width / 2, std::max(room.y + 8, lowest), wish.width, wish.height};
    });
    card.text(open_->duo ? Text{"Invitation au défi en duo"} : "Invitation au raid", SECTION).centred().shrinks(20);
    Box& who = card.row().gap(14);
    who.add<Portrait>().show(face(*open_), FACE);
    Box& texts = who.column().gap(2).grow();
    texts.text(open_->from, {Face::display, 24, Ink::gold}).shrinks(16);
    texts.text(open_->lead, {Face::text, 18, Ink::text, true});
    if (!open_->note.empty())
        card.text(open_->note, CAPTION);
    Text const blocked = open_->blocked ? open_->blocked() : Text{};
    if (!blocked.empty())
        card.text(blocked, CAPTION).ink(Ink::shard);
    // Never negative, should a drawing come after the end. Rounding up below shows 1 while 0.4
    // seconds are left, so 0 appears only when the time is up.
    double const left = std::max(0.0, until_ - game_.stage.time());
    card.bar(left / SECONDS, Ink::gold_fill).glides().height(10);
    card.text(fill("%d s pour répondre", {static_cast<int>(std::ceil(left))}), CAPTION).centred();
    Box& buttons = card.row().gap(10);
    buttons.button("Plus tard", SECOND_BUTTON, [this] { answer(false); }).width(150);
    buttons
        .button(
            "Rejoindre", silent(MAIN_BUTTON),
            [this] {
                game_.sounds.play(SoundId::buy);
                answer(true);
            })
        .enabled(blocked.empty())
        .grow()
        .name("accept");
    ignore_early_touch(card);
}
