/*
 * Carries what the player owns from one game state to another: take_from() adds it to this record,
 * and give_to() hands it on without granting a product twice.
 */
#include "player/belongings.h"

#include "data/shop.h"
#include "player/game_state.h"

void Belongings::fields(Fields& f)
{
    f("products", products);
    f("skins", skins);
    f("season", season);
}

void Belongings::take_from(GameState const& state)
{
    for (ProductId const id : FOREVER_ORDER)
        if (state.shop.owns(id))
            products.add(id);
    if (state.shop.owns(ProductId::artifacts_pack))
        products.add(ProductId::artifacts_pack);
    for (ClassId const id : state.looks->skins_owned)
        skins.add(id);
    if (state.season.season_premium())
        season = state.season->season.id;
}

void Belongings::give_to(GameState& state) const
{
    Batch const batch{state.announcer};
    for (ProductId const id : products)
        if (!state.shop.owns(id))
            state.shop.grant_purchase(id);
    // Outside the loop, because a state that already owned the pack was skipped there and may
    // still have its well closed.
    if (state.shop.owns(ProductId::artifacts_pack) && !state.well->artifacts_unlocked)
        state.well.open_well();
    state.looks.own_skins(skins);
    state.season.honour_pass(season);
}
