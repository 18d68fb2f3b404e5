/*
 * Tells which products the player owns, which the shop shows her, and hands over what a purchase
 * brings. offers() builds on owns(), and purchase() checks both the product and owns() before it
 * calls grant(), which does not check again. Ownership is spread over the shop's list, the looks,
 * the season and the upgrades, so owns() is the place to ask.
 */
#include "online/store.h"

#include "data/pearls.h"
#include "player/game_state.h"

using P = ProductId;

constexpr Text UNAVAILABLE = "La boutique n'est pas encore disponible.";

int Store::retired_owned() const
{
    int count = 0;
    for (ProductId const id : RETIRED)
        count += state_.shop.owns(id);
    return count;
}

// Skins are asked of the looks, so one that came another way counts, too. Consumables are never
// owned and can be bought again. Either prosperity product, or all the retired ones together,
// counts as both.
bool Store::owns(ProductId id) const
{
    if (ClassId const skin = skin_class(id); skin != ClassId::none)
        return state_.looks.skin_owned(skin);
    if (CONSUMABLE.has(id))
        return false;
    switch (id) {
    case P::season_pass: return state_.season.season_premium(); // for this month
    case P::auto_upgrade_pack: return state_.upgrades->auto_upgrade_unlocked || state_.shop.owns(id);
    case P::prosperity_pack:
    case P::prosperity_rest:
        return state_.shop.owns(P::prosperity_pack) || state_.shop.owns(P::prosperity_rest) ||
            retired_owned() == RETIRED.size();
    default: return state_.shop.owns(id);
    }
}

bool Store::offers(ProductId id) const
{
    if (!find_product(id) || owns(id))
        return false;
    // The count picks one way to the whole set. Were RETIRED four products, 0 owned would offer
    // prosperity_pack, 1 or 2 prosperity_rest, and 3 the single one still missing; with 4, owns()
    // has already said no above.
    int const retired = retired_owned();
    if (RETIRED.has(id)) // the last one that is missing
        return retired == RETIRED.size() - 1 && !owns(P::prosperity_pack);
    if (CONSUMABLE.has(id))
        return state_.well->artifacts_unlocked;
    switch (id) {
    case P::prosperity_pack: return retired == 0;
    case P::prosperity_rest: return retired == 1 || retired == 2;
    case P::starter_pack: return state_.shop.starter_pack_open() && !owns(P::gambit_pack) && !owns(P::wardrobe_pack);
    default: return true;
    }
}

// An empty text means that there is nothing to tell: it was granted, or she had it already.
Text Store::purchase(ProductId id)
{
    if (!find_product(id))
        return "Produit inconnu.";
    if (owns(id))
        return {};
    if (!SIMULATED_PURCHASES)
        return UNAVAILABLE;
    return grant(id) ? Text{} : "Le Pass de saison s'achète dès que la connexion revient.";
}

bool Store::grant(ProductId id)
{
    Batch const batch{state_.announcer};
    // Tried before anything else is given, so a refusal leaves nothing half granted.
    if (id == P::season_pass && !state_.season.activate_season_premium())
        return false; // nobody knows yet which month it is
    // The pass is kept by the season and consumables are used up, so neither goes on the list of
    // lasting purchases.
    if (id != P::season_pass && !CONSUMABLE.has(id))
        state_.shop.grant_purchase(id);
    // Pearls and skins are looked up by product, apart from the switch below, so one product can
    // bring several things.
    if (int const pearls = pack_pearls(id); pearls > 0)
        state_.well.grant_bought_pearls(pearls);
    if (ClassId const skin = skin_class(id); skin != ClassId::none)
        state_.looks.grant_skin(skin);
    switch (id) {
    case P::artifacts_pack: state_.well.grant_artifacts_pack(); break;
    case P::wishes_pack: state_.well.add_free_wishes(WISHES_PACK_WISHES); break;
    case P::starter_pack: state_.shop.grant_starter_pack(); break;
    // prosperity_rest itself was recorded above; this adds the full pack, for checks that ask the
    // shop about that one.
    case P::prosperity_rest: state_.shop.grant_purchase(P::prosperity_pack); break;
    default: break;
    }
    state_.save_soon();
    return true;
}

Text Store::restore_purchases()
{
    return SIMULATED_PURCHASES ? Text{"Les achats « Pour toujours » valent pour toutes vos parties."} : UNAVAILABLE;
}

// A season pass stops the ads as long as it holds, no_ads for good.
bool Store::skips_ads() const
{
    return state_.shop.owns(P::no_ads) || state_.season.season_premium();
}
