/*
 * Turns the definition of a hero into an offer for the list of recruits: picture, title,
 * description, price and what happens on buying. The price and the lock depend on whether the
 * hero's wave has been reached. Buying goes through recruit(), which leaves the decision to the
 * party and then tells where the newcomer went.
 */
#include "screens/fire/recruit_offer.h"

#include "player/game_state.h"
#include "screens/fire/synergies.h"
#include "screens/game.h"
#include "screens/hero_header.h"
#include "screens/toasts.h"

namespace {

std::string recruit_detail(GameState const& state, Hero const& hero)
{
    std::string text = types_text(state, hero.id);
    // The line break is added only after a text about types, so a hero without one does not start
    // with an empty line.
    if (!text.empty())
        text += "\n";
    text += fill("%s %s PV · %s dégâts/s au niveau 1.", {hero.desc, Amount{hero.hp}, Amount{hero.dps}});
    std::string const woken = synergy_names(state.perks.synergies_woken_by(hero.id), ", ");
    // The sentence about synergies is left out when this hero would wake none.
    return woken.empty() ? text : text + " " + fill("Peut éveiller : %s.", {woken});
}

bool recruit(Game& game, Hero const& hero)
{
    Party& party = game.state.party;
    // The result goes back to the offer as the outcome of buying; a refusal is reported without a
    // toast.
    if (!party.recruit_hero(hero.id))
        return false;
    game.toasts.say(fill(
        party.active_party().has(hero.id) ? Text{"%s rejoint le groupe."}
                                          : "%s attend dans la Réserve : faites-le entrer.",
        {hero.name}));
    return true;
}

} // namespace

Offer recruit_offer(Game& game, HeroId id)
{
    GameState const& state = game.state;
    Hero const& hero = hero_def(id);
    // A locked hero shows the wave to reach where the price in gold would stand.
    bool const unlocked = state.party.hero_recruit_unlocked(id);
    return {
        .art = hero_face(game, id),
        .portrait = true,
        .title = fill("%s · %s", {hero.name, hero.title}),
        .detail = recruit_detail(state, hero),
        .price = unlocked ? in_gold(hero.cost, state) : Price{fill("Vague %d", {hero.unlock_wave})},
        .locked = !unlocked,
        .buy = [&game, &hero] { return recruit(game, hero); },
    };
}
