/*
 * Lets the player edit an ordered list of spells for the raid in a dialog. The working copy is a
 * Picks kept by the dialog's card; the seat's picks fill it once, or the suggested ones if the
 * seat has none. The tiles and the suggestion button change only this copy. Confirming writes it
 * to the profile and hands it to the raid client, while cancelling just closes the dialog.
 */
#include "screens/guild/raid_spells.h"

#include "data/classes.h"
#include "data/raid.h"
#include "look/figures.h"
#include "look/marks.h"
#include "online/raid_client.h"
#include "player/player.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/stage.h"

namespace {

struct Picks {
    bool begun = false;
    std::vector<SpellId> spells;

    std::ptrdiff_t rank(SpellId id) const // from 0; as many as there are: not among them
    {
        return std::find(spells.begin(), spells.end(), id) - spells.begin();
    }
};

void toggle(Game& game, Picks& picks, SpellId id)
{
    // Giving back comes first, so a pressed tile works even when all slots are taken. The later
    // picks move up: without A, the list A, B, C becomes B, C, and B is now first.
    if (std::erase(picks.spells, id) > 0)
        return;
    if (picks.spells.size() < RAID_SPELL_PICKS)
        return picks.spells.push_back(id);
    game.toasts.say(fill("Vos %d emplacements sont pris : rendez un sort d'abord.", {RAID_SPELL_PICKS}));
}

void spell_tile(Box& tiles, Game& game, Picks& picks, Spell const& spell)
{
    // A missing spell yields the list's size, so the comparison below is also the test for being
    // picked. The shown number is one higher than the rank.
    auto const rank = static_cast<std::size_t>(picks.rank(spell.id));
    bool const picked = rank < picks.spells.size();
    Button& tile = tiles.key(spell.id).button(
        picked ? button_of(GREEN, 60, 16, IN_PILL) : button_of(PEACH, 60, 16, IN_PILL),
        [&game, &picks, id = spell.id] { toggle(game, picks, id); });
    tile.tip(spell.desc);
    Box& row = tile.row().gap(8);
    row.picture(spell_art(spell), 38);
    row.text(
           picked ? Words{fill("%d · %s", {rank + 1, spell.name})} : Words{spell.name}, {Face::bold, 17, Ink::button})
        .shrinks(12)
        .grow();
}

void suggest(Picks& picks, ClassId plays)
{
    SpellPicks const best = raid_suggested_spells(plays);
    picks.spells.assign(best.begin(), best.end());
}

} // namespace

void pick_raid_spells(Game& game)
{
    LobbySeat const* const mine = game.raid->my_seat();
    HealerClass const* const plays = mine ? find_class(mine->class_id) : nullptr;
    if (!plays)
        return;
    game.dialogs.open("Vos sorts, dans l'ordre", [&game, plays](Box& card, Action const& close) {
        // The seat is looked up again, as the one found before opening may be gone by the time the
        // card is built. Closing is put off until the build is over.
        LobbySeat const* const seat = game.raid->my_seat();
        if (!seat)
            return game.stage.later(close); // the fight has begun
        Picks& picks = card.keep<Picks>();
        // std::exchange gives false only the first time, so later builds of the card don't
        // overwrite the player's changes with the seat's picks.
        if (!std::exchange(picks.begun, true))
            picks.spells = seat->picks;
        // Only a new card gets the suggestion. Otherwise a player who gives back every spell would
        // see the list fill up again.
        if (picks.spells.empty() && card.is_new())
            suggest(picks, plays->id);
        card.text(
            fill(
                "Touchez un sort ci-dessous pour le prendre, un emplacement pour le rendre. Le raid garde les %d "
                "premiers si vous êtes seul, %d à deux, %d à trois, %d à quatre.",
                {raid_spell_slots(1), raid_spell_slots(2), raid_spell_slots(3), raid_spell_slots(4)}),
            CAPTION);
        Box& tiles = card.scroll().grid(2).gap(6);
        for (Spell const& spell : plays->spells)
            spell_tile(tiles, game, picks, spell);
        card.button("Choix conseillé", PILL, [&picks, plays] { suggest(picks, plays->id); });
        Box& buttons = card.row().gap(12);
        buttons.button("Annuler", SECOND_BUTTON, close).grow();
        buttons
            .button(
                "Valider", silent(MAIN_BUTTON),
                [&game, &picks, plays, close] {
                    ProfileData& profile = game.player.profile.edit();
                    profile.raid_class = plays->id;
                    // The stored list is replaced, not extended, and keeps the order of the picks,
                    // which decides what stays when there are fewer slots.
                    profile.raid_spells.clear();
                    for (SpellId const spell : picks.spells)
                        profile.raid_spells.add(spell);
                    game.raid->pick(picks.spells);
                    game.sounds.play("buy");
                    close();
                })
            .enabled(!picks.spells.empty())
            .grow();
    });
}
