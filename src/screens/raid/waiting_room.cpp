/*
 * Draws the raid's waiting room: who sits there with which spells, and the ways to call others,
 * start, change spells or leave. The seats come from the raid client's lobby and the members from
 * the guild's state, read again at each drawing, and presses go back to those two. Only the ticks
 * in the invitation dialog and the waits after a call are kept here, in one Calls at the root of
 * the stage, which the dialog and its buttons share.
 */
#include "screens/raid/waiting_room.h"

#include "data/raid.h"
#include "look/marks.h"
#include "online/online.h"
#include "online/online_play.h"
#include "screens/chat/chat_panel.h"
#include "screens/class_looks.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/guild/guild_parts.h"
#include "screens/raid/raids.h"
#include "screens/raid/ready_check.h"
#include "screens/raid/seats.h"
#include "stage/stage.h"

#include <set>

namespace {

constexpr float FACE = 48;
constexpr double CALL_AGAIN = 30; // seconds

// The seats

// Those that she keeps, then pale those for which there is no room.
void spells(Box& line, LobbySeat const& seat)
{
    Box& row = line.row().gap(4);
    row.align(Align::centre);
    spell_icons(row, seat.class_id, seat.kept);
    // What she picked minus what she keeps: with picks 1, 2, 3, 4 and 1, 2 kept, the pale ones are
    // 3 and 4. Their order stays that of her picks.
    std::vector<SpellId> left = seat.picks;
    std::erase_if(
        left, [&seat](SpellId id) { return std::find(seat.kept.begin(), seat.kept.end(), id) != seat.kept.end(); });
    spell_icons(row, seat.class_id, left, grey(1, 0.3f));
}

void seat_row(Box& card, Game& game, LobbySeat const& seat, bool checked)
{
    Box& row = card.key(seat.player.text).row().gap(12);
    SeatLines const lines = show_seat(row, game, seat);
    if (seat.leader)
        tag(lines.name, "chef", Ink::gold);
    // The ready flag counts only during a check and for somebody who is still here; otherwise the
    // line keeps its soft ink.
    bool const ready = checked && seat.here && seat.ready;
    // The order of the tests matters: whoever has left is shown as gone even if a check runs and
    // her flag is set.
    Text const state = !seat.here ? Text{"a quitté la salle"}
        : !checked                ? Text{"dans la salle"}
        : seat.ready              ? Text{"a validé"}
                                  : "en attente";
    std::string about{class_name(seat.class_id).str()};
    append_part(about, state.str(), DOT);
    lines.texts.text(about, CAPTION).ink(ready ? Ink::heal : Ink::soft);
    spells(row, seat);
}

void free_place(Box& card)
{
    Box& row = card.row().gap(12);
    row.column({.line = Ink::border, .line_width = 2, .radius = 12}).width(FACE).height(FACE);
    row.text("Place libre", CAPTION).grow();
}

// Calling others. Whoever was just called is left in peace for a while, whatever page shows meanwhile.

struct Calls {
    // Ids of the members ticked in the dialog, emptied whenever it opens.
    std::set<int> picked;
    // Entries are not removed when their time is over; wait_left then counts them as 0.
    std::map<int, double> waits; // until when, by the device's counter
};

// Kept at the root and not in the dialog's card, since the waits must outlast the dialog.
Calls& calls_of(Game const& game)
{
    return game.stage.root().keep<Calls>();
}

double seconds_now()
{
    return static_cast<double>(DEVICE_CLOCK.milliseconds()) / 1000;
}

// Whole seconds until the member can be called again, rounded up, and 0 if she was never called or
// the time is over. Called at 100, she waits until 130: at 117.4 there are 12.6 s left, shown as
// 13.
int wait_left(Calls const& calls, int member)
{
    auto const found = calls.waits.find(member);
    return found == calls.waits.end() ? 0 : std::max(0, static_cast<int>(std::ceil(found->second - seconds_now())));
}

// Members who are online, are not the player and do not sit in the room; one who has left the room
// can be called again. The pointers lead into the guild's state, so use them for the current
// drawing and do not store them.
std::vector<GuildMember const*> callable(Game const& game)
{
    std::vector<GuildMember const*> members;
    std::vector<LobbySeat> const& seats = game.play->raid_client.lobby().players;
    for (GuildMember const& member : game.online->guild.state().members) {
        bool const is_here = std::any_of(seats.begin(), seats.end(), [&member](LobbySeat const& seat) {
            return seat.here && seat.name == member.name; // the room knows no other name of hers
        });
        if (!member.me && member.online && !is_here)
            members.push_back(&member);
    }
    return members;
}

void member_row(Box& list, Game& game, Calls& calls, GuildMember const& member)
{
    int const wait = wait_left(calls, member.id);
    bool const picked = calls.picked.count(member.id) > 0;
    Box& row = guild_card(list.key(member.id), picked ? Paint{Ink::heal} : Paint{}).row().gap(12);
    row.tint(grey(1, wait > 0 ? 0.6f : 1));
    row.add<Portrait>().show(class_face(game, member.class_id), 44);
    Box& texts = row.column().gap(0).grow();
    texts.text(member.name, HEALER_NAME);
    // The row ends here for somebody called a short while ago: without a tick or a press handler
    // she cannot be picked until her wait is over.
    if (wait > 0) {
        texts.text(fill("Appelé : nouvel appel dans %d s", {wait}), CAPTION).ink(Ink::gold);
        return;
    }
    std::string about{class_name(member.class_id).str()};
    if (member.level > 0)
        append_part(about, fill("niv. %d", {member.level}), DOT);
    texts.text(about, CAPTION);
    Box& tick = row.column(
        {.fill = picked ? Paint{Ink::heal_fill} : Paint{},
         .line = picked ? Ink::heal : Ink::border,
         .line_width = 2,
         .radius = 8});
    tick.width(30).height(30).align(Align::centre);
    if (picked)
        tick.add<CheckMark>().look(20, Ink::light).pin(0.5f, 0.5f);
    // The handler sits on the row's parent, the card around it, so the whole card reacts. erase
    // returns 0 if the id was not ticked, and only then is it inserted. The id is copied, as the
    // member's entry may have changed by the time of the press.
    row.parent()->sound(SoundId::tap).hand().on_press([&calls, id = member.id] {
        if (calls.picked.erase(id) == 0)
            calls.picked.insert(id);
    });
}

void ask_whom(Game& game)
{
    // Ticks from an earlier dialog are dropped, but the waits stay.
    calls_of(game).picked.clear();
    game.dialogs.open("Inviter au raid", [&game](Box& card, Action const& close) {
        Calls& calls = calls_of(game);
        // Closing is left to later, because this code runs while the card is still being drawn.
        if (game.where() != Whereabouts::waiting_room)
            return game.stage.later(close); // the fight has begun
        card.text("Choisissez qui appeler : l'invitation s'affiche dans leur partie, où qu'ils soient.", DETAIL);
        std::vector<GuildMember const*> const members = callable(game);
        std::set<int> free;
        for (GuildMember const* member : members)
            if (wait_left(calls, member->id) == 0)
                free.insert(member->id);
        // A ticked member may meanwhile have gone offline or entered the room. Dropping her here
        // keeps the number on the button and the list that is sent to those who can be called.
        std::erase_if(calls.picked, [&free](int id) { return free.count(id) == 0; });
        // After the line above, the ticks are a subset of free, so equality means that everybody
        // is ticked. With free 3 and 7, a tick on 3 alone offers to select all, and ticks on both
        // offer to clear them. Two empty sets are equal as well, but the button needs at least two
        // free members.
        bool const all = calls.picked == free;
        if (free.size() > 1)
            card.button(all ? Text{"Tout désélectionner"} : "Tout sélectionner", PILL, [&calls, all, free] {
                calls.picked = all ? std::set<int>{} : free;
            });
        if (members.empty())
            card.text("Aucun autre membre de la guilde n'est en ligne.", CAPTION);
        Box& list = card.scroll().gap(8);
        for (GuildMember const* member : members)
            member_row(list, game, calls, *member);
        // callable passes over those who are offline, so their names are gathered from the guild's
        // state.
        std::vector<std::string> away;
        for (GuildMember const& member : game.online->guild.state().members)
            if (!member.me && !member.online)
                away.push_back(member.name);
        if (!away.empty())
            list.text(fill("Hors ligne : %s", {joined(away)}), CAPTION);
        Box& buttons = card.row().gap(12);
        buttons.button("Annuler", SECOND_BUTTON, close).width(150);
        buttons
            .button(
                fill("Envoyer l'invitation (%d)", {calls.picked.size()}), MAIN_BUTTON,
                [&game, &calls, close] {
                    // The wait runs from this press, whatever becomes of the invitation. It is
                    // noted per member, so the others can still be called at once.
                    for (int const id : calls.picked)
                        calls.waits[id] = seconds_now() + CALL_AGAIN;
                    game.online->guild.invite({calls.picked.begin(), calls.picked.end()});
                    close();
                })
            .enabled(!calls.picked.empty())
            .grow();
    });
}

void call_button(Box& card, Game& game, int here)
{
    // Counts members who are still waiting after a call, too, so the dialog can open with nobody
    // free to tick.
    std::size_t const count = callable(game).size();
    Words const words = here >= RAID_HEALERS ? Words{"Salle complète"}
        : count == 0                         ? Words{"Aucun autre membre en ligne"}
                                             : Words{fill("Inviter des membres (%d en ligne)", {count})};
    card.button(words, SECOND_BUTTON, [&game] { ask_whom(game); })
        .icon({"icon_team"})
        .enabled(here < RAID_HEALERS && count > 0)
        .name("call_members");
}

void start_line(Box& card, RaidClient& raid, int here)
{
    // waiting_room leaves this line out while the player's own answer is awaited, so a running
    // check is taken to mean that she has given it.
    if (raid.lobby().check)
        card.text("Vous êtes prêt : le raid part quand tout le monde l'est.", DETAIL).ink(Ink::heal);
    else if (raid.is_leader())
        card.button(
                fill("Lancer le raid (%d soigneur%s)", {here, plural(here)}), large(MAIN_BUTTON),
                [&raid] { raid.start(); })
            .name("start_raid");
    else
        card.text("Le chef lance le raid quand tout le monde est là.", DETAIL);
}

} // namespace

void waiting_room(Box& box, Game& game)
{
    RaidClient& raid = game.play->raid_client;
    Lobby const& lobby = raid.lobby();
    // The lobby also lists those who have left, so its size would be too high.
    auto const here = static_cast<int>(
        std::count_if(lobby.players.begin(), lobby.players.end(), [](LobbySeat const& seat) { return seat.here; }));
    Box& card = guild_card(box, Ink::heal);
    Box& head = card.row();
    head.text("Salle d'attente", {Face::display, 24, Ink::text}).grow();
    if (lobby.check)
        head.text(fill("Prêt ? %d s", {std::ceil(lobby.check->left)}), STATUS).ink(Ink::gold);
    card.text(
        fill(
            "%d soigneur%s sur 4. Chacun garde %d sorts. Plus vous êtes nombreux, moins chacun en emporte. "
            "Choisissez des sorts qui se complètent.",
            {here, plural(here), lobby.slots}),
        CAPTION);
    LobbySeat const* const mine = raid.my_seat();
    // While she has yet to answer, the start line is left out, as it would tell her that she is
    // ready.
    bool const is_asked = lobby.check && mine && !mine->ready;
    if (here <= 1)
        card.text("Conseillé : deux soigneurs ou plus. Seul, le Colosse est une épreuve de haut vol.", CAPTION)
            .ink(Ink::gold);
    std::vector<LobbySeat const*> seats; // who is there first: somebody may have come in the place of one who left
    // Two passes put those present first and let the departed fill what remains. With four places,
    // three present and two gone, the three show and then the first of the gone; with four
    // present, no departed one shows.
    for (bool const is_here : {true, false})
        for (LobbySeat const& seat : lobby.players)
            if (seat.here == is_here && seats.size() < RAID_HEALERS)
                seats.push_back(&seat);
    // Taken seats are keyed by player and free ones by place, so a row belongs to its player even
    // when she moves up.
    for (std::size_t place = 0; place < RAID_HEALERS; ++place)
        place < seats.size() ? seat_row(card, game, *seats[place], lobby.check.has_value())
                             : free_place(card.key(place));
    call_button(card, game, here);
    if (!is_asked)
        start_line(card, raid, here);
    Box& buttons = card.row().gap(10);
    // This needs game.raids to be set, whereas the chat may be missing and is tested before its
    // button is drawn.
    buttons.button("Mes sorts", ACCENT_BUTTON, [&game] { change_raid_spells(game, game.raids->pick); }).grow();
    if (game.chat)
        buttons.button("Discussion", ACCENT_BUTTON, [&game] { game.chat->open_on_room(); }).grow();
    buttons.button("Quitter le raid", SECOND_BUTTON, [&game] { ask_to_leave_raid(game); }).grow();
}

// Only asks: the client leaves in the action handed to the dialog, so until she agrees she keeps
// her seat.
void ask_to_leave_raid(Game& game)
{
    game.dialogs.ask("Quitter le raid ? Votre soigneur reste dans le combat, et vous pouvez revenir.", [&game] {
        game.play->raid_client.leave();
    });
}
