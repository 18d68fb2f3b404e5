/*
 * Draws the card on which everybody confirms before the fight, and leads from it to the spell
 * choice. ready_check reads the lobby afresh whenever it is called, so the countdown, the seats
 * and the button follow what the raid client holds. Nothing is remembered here: answers and new
 * spells go straight to that client.
 */
#include "screens/raid/ready_check.h"

#include "data/classes.h"
#include "look/styles.h"
#include "online/online_play.h"
#include "player/player.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/raid/seats.h"
#include "screens/raid/spell_pick.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "words/lists.h"

namespace {

void seat_row(Box& list, Game& game, LobbySeat const& seat)
{
    SeatLines const lines = show_seat(list.key(seat.player.text).row(STRIP).gap(12), game, seat);
    lines.name.text(seat.ready ? Text{"Prêt"} : "En attente…", VALUE).ink(seat.ready ? Ink::heal : Ink::soft);
    spell_icons(lines.texts.wrap().gap(6), seat.class_id, seat.kept);
    std::string names;
    // An id that the seat's class does not know gives null and is left out of the names.
    for (SpellId const id : seat.kept)
        if (Spell const* const spell = find_class_spell(seat.class_id, id))
            append_part(names, spell->name.str(), DOT);
    lines.texts.text(names, CAPTION);
}

} // namespace

void change_raid_spells(Game& game, SpellPick& pick)
{
    // The action runs after SpellPick::confirm has written the picks to the profile, so it sends
    // what was just chosen, not the list from before.
    pick.open({.ok = "Valider", .duo = game.play->raid_client.is_duo(), .then = [&game] {
                   IdList<SpellId> const& spells = game.player.profile->raid_spells;
                   game.play->raid_client.pick({spells.begin(), spells.end()});
               }});
}

void ready_check(Box& screen, Game& game, SpellPick& pick)
{
    RaidClient& raid = game.play->raid_client;
    Lobby const& lobby = raid.lobby();
    // The card gives way while the spell choice is open, and comes back when that closes if the
    // check still runs.
    if (!lobby.check || pick.is_open())
        return;
    bool const duo = raid.is_duo();
    Action const change = [&game, &pick] { change_raid_spells(game, pick); };
    Box& card = game.dialogs.card(screen, duo ? Text{"Prêt pour le duo ?"} : "Prêt pour le raid ?", change);
    if (card.is_new()) {
        game.sounds.play(SoundId::encounter);
        game.dialogs.make_way();
    }
    // Rounded up: 0.2 s left still reads 1, and 0 shows only when the time has run out.
    card.text(fill("%d s pour répondre", {static_cast<int>(std::ceil(lobby.check->left))}), VALUE).centred();
    card.text(
        fill(
            duo ? Text{"Le défi va commencer. Voici les sorts de chacun, %d par soigneur. Vérifiez qu'ils se "
                       "complètent."}
                : "Le chef lance le raid. Voici les sorts de chacun, %d par soigneur. Vérifiez qu'ils se complètent.",
            {lobby.slots}),
        DETAIL);
    Box& seats = card.scroll().gap(8);
    for (LobbySeat const& seat : lobby.players)
        if (seat.here)
            seat_row(seats, game, seat);
    // A player without a seat gives null here and counts as not ready.
    LobbySeat const* const mine = raid.my_seat();
    bool const ready = mine && mine->ready;
    Box& buttons = card.row().gap(12);
    buttons.button("Changer mes sorts", SECOND_BUTTON, change).grow();
    buttons
        .button(
            ready ? Text{"Vous êtes prêt"} : "Prêt !", silent(MAIN_BUTTON),
            [&game] {
                game.sounds.play(SoundId::buy);
                game.play->raid_client.ready();
            })
        .enabled(!ready)
        .grow()
        .name("ready");
}
