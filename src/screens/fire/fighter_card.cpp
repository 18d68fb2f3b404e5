/*
 * Builds the card of one fighter, with what can be done from it: joining the party, changing rows
 * and signing a lasting contract. The share of blows given to fighter_card() decides between the
 * two forms of the card, since a share of 0 means the bench. The buttons call the party directly,
 * and enter() and ask_for_contract() report the outcome by sound and toast. The party has the last
 * word on each change, so its refusal is handled when the button is pressed, not when the card is
 * drawn.
 */
#include "screens/fire/fighter_card.h"

#include "look/marks.h"
#include "look/picker.h"
#include "player/game_state.h"
#include "screens/dialogs.h"
#include "screens/fire/synergies.h"
#include "screens/game.h"
#include "screens/hero_header.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "words/numbers.h"

namespace {

constexpr float SIDE = 156;

// --- From the bench into the party ---

int slot_of(Party const& party, HeroId hero) // for none the first free one; -1: there is none
{
    // Only the open places are searched, so an empty one that is still closed does not count as
    // free. With four open, indices 0 to 3 are looked at, and -1 comes back if the hero is in none
    // of them.
    auto const first = party->party_slots.begin();
    auto const last = first + party.party_slot_count();
    auto const found = std::find(first, last, hero);
    return found == last ? -1 : static_cast<int>(found - first);
}

// With none as the replaced hero, this fills the first free place.
void enter(Game& game, HeroId hero, HeroId replaced)
{
    Party& party = game.state.party;
    // The slot is looked up at the moment of the click. The test for -1 comes first, so
    // set_party_slot() never gets a negative index; if either fails, the fail sound is the only
    // answer.
    if (int const slot = slot_of(party, replaced); slot < 0 || !party.set_party_slot(slot, hero))
        return game.sounds.play(SoundId::fail);
    game.sounds.play(SoundId::equip);
    Text const name = hero_def(hero).name;
    // The level is read for the message after it was taken over, so the toast names the new one.
    if (game.state.heroes.take_over_level(hero, replaced))
        game.toasts.say(fill("%s rejoint le groupe au niveau %d.", {name, game.state.heroes.hero_level(hero)}));
    else
        game.toasts.say(fill("%s rejoint le groupe.", {name}));
}

void enter_button(Box& side, Game& game, HeroId hero)
{
    // Silent, because enter() plays a sound of its own for success and for failure.
    Button& button =
        side.button("Faire entrer", silent(SECOND_BUTTON), [&game, hero] { enter(game, hero, HeroId::none); });
    if (slot_of(game.state.party, HeroId::none) >= 0)
        return;
    // The choices are listed in the order of this roll, and the callback keeps a copy of it, so
    // choice 2 means party[2] even if the party has changed since. If that member has left,
    // enter() finds no slot and refuses.
    HeroRoll const party = game.state.party.active_party();
    std::vector<Option> places;
    for (HeroId const member : party)
        places.push_back({fill("À la place de %s (%s)", {hero_def(member).name, hero_def(member).title})});
    opens_choices(side, button, places, -1, [&game, hero, party](int choice) { enter(game, hero, party[choice]); });
}

// --- A contract for ever ---

void ask_for_contract(Game& game, HeroId hero)
{
    Text const name = hero_def(hero).name;
    std::string const promise = fill(
        "%s reste à vos côtés après chaque ascension, à sa place dans le groupe, et repart du niveau 1 comme tout le "
        "monde.",
        {name});
    // Too few pearls lead to a plain message instead of a question. If the price were 10 and 7
    // were owned, 3 would be missing; at 0 or below the question is asked.
    if (int const missing = HERO_CONTRACT_PEARLS - game.state.well->pearls; missing > 0)
        return game.dialogs.tell(
            "Contrat permanent",
            promise + "\n\n" + fill("Il vous manque %d perle%s de lune.", {missing, plural(missing)}));
    std::string const question =
        fill("Signer un contrat permanent avec %s pour %d perles de lune ?", {name, HERO_CONTRACT_PEARLS});
    game.dialogs.ask(question + "\n\n" + promise, [&game, hero, name] {
        // The contract is made only here, after the answer; if the party refuses it, nothing is
        // played or said.
        if (!game.state.party.sign_hero_contract(hero))
            return;
        game.sounds.play(SoundId::buy);
        game.toasts.say(fill("Contrat signé avec %s.", {name}));
    });
}

void contract_line(Box& texts, Game& game, HeroId hero)
{
    Party const& party = game.state.party;
    // Three cases: not offered shows nothing, signed shows a gold caption, and otherwise a button
    // with the price starts the signing.
    if (!party.hero_contract_offered(hero))
        return;
    if (party.hero_contract_signed(hero))
        texts.text("Contrat permanent", CAPTION).ink(Ink::gold);
    else
        texts
            .button(
                fill("Contrat permanent · %d", {HERO_CONTRACT_PEARLS}), PILL,
                [&game, hero] { ask_for_contract(game, hero); })
            .icon({"icon_pearl"}, 18)
            .align(Align::start);
}

// --- The card ---

void place_button(Box& side, Game& game, HeroId hero, bool fights)
{
    bool const front = game.state.party.hero_row(hero) == PartyRow::front;
    // The healer is tested first and gets a caption instead of a button, so she can neither change
    // rows nor be sent through enter_button().
    if (hero == HeroId::healer) {
        side.text(front ? Text{"Toujours devant"} : "Toujours derrière", CAPTION).centred();
    } else if (!fights) {
        enter_button(side, game, hero);
    } else {
        // The target row is settled when the button is built. Pressing it twice asks for the same
        // row again and does not toggle.
        PartyRow const other = front ? PartyRow::back : PartyRow::front;
        side.button(front ? Text{"Reculer"} : "Avancer", SECOND_BUTTON, [&game, hero, other] {
            game.state.party.set_hero_row(hero, other);
        });
    }
}

} // namespace

void fighter_card(Box& box, Game& game, HeroId hero, double share)
{
    GameState const& state = game.state;
    // The share is the only sign of membership used here: a companion in the party with a share of
    // 0 would be offered the button for entering it.
    bool const fights = share > 0;
    Box& card = box.key(hero).row(STRIP).gap(12);
    card.add<Portrait>().show(hero_face(game, hero), 64);

    Box& texts = card.column().gap(2).grow();
    texts.text(name_and_title(game, hero), ROW_TITLE);
    level_row(texts, state, hero);
    // Gold is kept for fighters: on the bench the types stay soft, even if they would match a
    // synergy.
    texts.text(types_text(state, hero), CAPTION).ink(fights && wakes_synergy(state, hero) ? Ink::gold : Ink::soft);
    int const armor = whole_percent(state.heroes.hero_armor(hero));
    texts.text(fill("%s PV · %d %% d'armure", {Amount{state.heroes.hero_max_hp(hero)}, armor}), CAPTION);
    contract_line(texts, game, hero);

    Box& side = card.column().width(SIDE);
    if (fights) {
        bool const front = state.party.hero_row(hero) == PartyRow::front;
        tag(side, fill("%s des coups", {percent_fine_text(share)}), front ? Ink::danger : Ink::soft);
    }
    place_button(side, game, hero, fights);
}
