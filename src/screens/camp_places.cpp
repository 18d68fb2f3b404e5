#include "screens/camp_places.h"

#include <algorithm>

namespace {

using P = Place;
constexpr CampPlace CAMP_PLACES[] = {
    {P::fire, "Le feu", "compagnons · formation", {0.5f, 0.645f}},
    {P::altar, "L'autel", "sorts · talents", {0.12f, 0.325f}},
    {P::board, "Le panneau", "donjon · épreuve · deck", {0.45f, 0.305f}},
    {P::rack, "Le râtelier", "équipement", {0.86f, 0.372f}},
    {P::journal, "Le carnet", "quêtes · succès", {0.14f, 0.765f}},
    {P::chest, "Le coffre", "boutique", {0.86f, 0.765f}},
    {P::tent, "La tente", "réglages", {0.5f, 0.9f}},
    {P::well, "Le puits aux vœux", "artefacts", {0.13f, 0.535f}},
    {P::den, "La niche", "familiers", {0.87f, 0.575f}},
};

} // namespace

std::span<CampPlace const> camp_places()
{
    return CAMP_PLACES;
}

Text place_name(Place place)
{
    for (CampPlace const& row : CAMP_PLACES)
        if (row.id == place)
            return row.name;
    return place == Place::guild ? Text{"Guilde"} : Text{};
}

Page const* first_page(Place place)
{
    auto const found = std::find_if(
        std::begin(ALL_PAGES), std::end(ALL_PAGES), [place](Page const* page) { return page->place == place; });
    return found == std::end(ALL_PAGES) ? nullptr : *found;
}
