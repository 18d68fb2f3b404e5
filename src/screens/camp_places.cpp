/*
 * Keeps one constant table of the camp's places and answers from it, or from the list of all
 * pages, what screens ask about a place. A row is found by its id in a plain search, so the order
 * of rows matters only to callers who walk the whole span. Pages are tied to a place by their own
 * place field, and a place without a fixed hint is described by the pages that name it.
 */
#include "screens/camp_places.h"

#include "words/lists.h"
#include "words/typesetting.h"

namespace {

// clang-format off
using P = Place;
// A row holds the id, name and hint, the spot in the ordinary painting, then the spot in the wide
// one. A spot is the middle of the pill, then the touch zone as x, y, width and height, all as
// shares of the painting: the fire's zone starts at 0.355 and is 0.29 wide, so it ends at 0.645,
// centred on 0.5. A number at the end replaces the default 236 for the widest hint.
constexpr CampPlace CAMP_PLACES[] = {
    {P::fire,    "Le feu",            {},          {{0.5f, 0.645f},  {0.355f, 0.385f, 0.29f, 0.145f}},  // between two seats
                                                   {{0.5f, 0.845f},  {0.44f, 0.53f, 0.12f, 0.13f}}, 110},
    {P::altar,   "L'autel",           {},          {{0.12f, 0.336f}, {0, 0.06f, 0.2f, 0.235f}},
                                                   {{0.165f, 0.47f}, {0.11f, 0.115f, 0.11f, 0.315f}}},
    {P::board,   "Le panneau",        {},          {{0.45f, 0.29f},  {0.29f, 0.165f, 0.31f, 0.125f}},
                                                   {{0.355f, 0.438f}, {0.273f, 0.173f, 0.165f, 0.225f}}},
    {P::rack,    "Le râtelier",       {},          {{0.86f, 0.372f}, {0.77f, 0.19f, 0.23f, 0.21f}},
                                                   {{0.86f, 0.515f}, {0.81f, 0.195f, 0.105f, 0.28f}}},
    {P::journal, "Le carnet",         {},          {{0.14f, 0.765f}, {0, 0.59f, 0.25f, 0.155f}},
                                                   {{0.27f, 0.94f}, {0.215f, 0.736f, 0.102f, 0.17f}}},
    {P::chest,   "Le coffre",         "boutique",  {{0.86f, 0.765f}, {0.74f, 0.58f, 0.26f, 0.175f}},
                                                   {{0.745f, 0.945f}, {0.692f, 0.736f, 0.108f, 0.175f}}},
    {P::tent,    "La tente",          "réglages",  {{0.5f, 0.9f},    {0.255f, 0.745f, 0.49f, 0.215f}},
                                                   {{0.652f, 0.478f}, {0.529f, 0.125f, 0.245f, 0.317f}}},
    {P::well,    "Le puits aux vœux", "artefacts", {{0.13f, 0.535f}, {0.01f, 0.33f, 0.24f, 0.18f}},
                                                   {{0.112f, 0.765f}, {0.05f, 0.474f, 0.122f, 0.255f}}},
    {P::den,     "La niche",          "familiers", {{0.87f, 0.575f}, {0.76f, 0.4f, 0.24f, 0.15f}},
                                                   {{0.885f, 0.8f}, {0.824f, 0.568f, 0.125f, 0.205f}}, 150},
};
// clang-format on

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
    // The guild has no row above, so its name is given here; another place without a row gets an
    // empty text.
    return place == Place::guild ? Text{"Guilde"} : Text{};
}

std::string_view widget_name(Place place)
{
    switch (place) {
    case Place::rack: return "camp_rack";
    case Place::journal: return "camp_journal";
    case Place::well: return "camp_well";
    case Place::den: return "camp_den";
    // An empty view means that the pill has no fixed name.
    default: return {};
    }
}

Words place_hint(CampPlace const& place)
{
    // A hint in the table wins. Otherwise the page names are joined in the order of ALL_PAGES, and
    // a place without pages ends up with an empty hint.
    if (!place.hint.empty())
        return place.hint;
    std::string hint;
    for (Page const* page : pages_of(place.id))
        append_part(hint, within_sentence(page->name.str()), DOT);
    return hint;
}

std::vector<Page const*> pages_of(Place place)
{
    std::vector<Page const*> pages;
    for (Page const* page : ALL_PAGES)
        if (page->place == place)
            pages.push_back(page);
    return pages;
}
