/*
 * Supplies the rules and the French wording for each of the three resources a healer can pay with.
 * RESOURCES holds one row for each of mana, chi and blood, reached by reference through
 * resource_rule, while WORDINGS holds replacements for phrases that speak of mana elsewhere.
 * pool_text searches those replacements and returns an empty text when there is none, so a caller
 * must be ready to keep its own mana phrase. Both tables are constant, so the lookups share no
 * changing state and need no order of calls.
 */
#include "data/resources.h"

#include "data/classes/priest.h"
#include "data/divine.h"

namespace {

using R = ResourceId;
using P = PoolText;

// Shared by the mana and chi rows; blood sets its own 2 and 1.
constexpr double TAP = TAP_MANA_COST;
constexpr double CHEAP = TAP_CHEAP_MANA; // less for a tap heal, with the talent for it

// clang-format off
constexpr std::array RESOURCES{
    //           id       refills regenerates elan   pool                             rise           tap heal    word
    ResourceRule{R::mana,  true,  true,       true,  {140, 10, 20, DIVINE_MANA_STEP}, {7, 0.3, 0.5}, TAP, CHEAP, "mana",
                 "Pas assez de mana.", "Niveau %d ! Mana rechargé.", "%s : %d mana aspirés, le groupe est frappé !"},
    ResourceRule{R::chi,   true,  false,      false, {100, 3, 8, DIVINE_CHI_STEP},    {6, 0.3, 0.5}, TAP, CHEAP, "chi",
                 "Pas assez de chi.", "Niveau %d ! Chi rechargé.", "%s : %d chi aspirés, le groupe est frappé !"},
    ResourceRule{R::blood, false, false,      true,  {},                              {},            2,   1,     "PV",
                 "Trop peu de sang.", "Niveau %d !"},
};

struct Wording {
    ResourceId resource;
    PoolText place;
    Text text;
};

// Placeholders such as %d and %s stay unfilled here, so a new row must suit the values its caller
// fills in.
constexpr Wording WORDINGS[] = {
    {R::chi,   P::upgrade_name_mana,           "Chi maximum"},
    {R::chi,   P::upgrade_name_regen,          "Chi par coup"},
    {R::chi,   P::upgrade_desc_mana,           "+%s chi maximum."},
    {R::chi,   P::upgrade_desc_regen,          "+%s chi par coup."},
    {R::chi,   P::divine_desc_mana,            "Chi maximum +%d par rang."},
    {R::chi,   P::gambit_mana_above,           "Chi au-dessus du seuil"},
    {R::chi,   P::relic_tome_clarity,          "Chi par coup +%d %%."},
    {R::chi,   P::wave_blessing,               "Un souffle de répit : votre chi monte deux fois plus vite."},
    {R::chi,   P::wave_eclipse,                "Votre chi monte deux fois moins vite, mais vos soins critiques sont deux fois plus fréquents."},
    {R::chi,   P::duo_eclipse,                 "Le chi monte deux fois moins vite, mais les soins critiques sont deux fois plus fréquents."},
    {R::chi,   P::duo_tide,                    "Le chi monte 50 % plus vite, mais les coups montent plus vite aussi."},
    {R::chi,   P::challenge_scarce_mana,       "Le chi que vous rapporte chaque coup est réduit de %d %%."},
    {R::chi,   P::challenge_short_scarce_mana, "chi par coup -%d %%"},
    {R::blood, P::gambit_mana_above,           "PV au-dessus du seuil"},
    {R::blood, P::relic_tome_clarity,          "Sans effet pour vous : vos sorts coûtent des PV, pas du mana."},
    {R::blood, P::challenge_short_scarce_mana, "sans effet sur votre sang"},
    {R::blood, P::rule_note_only_mana,         "Sans effet sur votre sang : cette règle ne change que le mana."},
    {R::blood, P::rule_note_partly_mana,       "Pour vous, la partie sur le mana ne change rien : vous payez avec votre sang."},
};
// clang-format on
static_assert(rows_match_ids(RESOURCES));

} // namespace

// An id without a row gets the mana row, so the reference is valid for any id. With that row,
// pool.at(5, 2) gives 140 + 10 * 4 + 20 * 2 = 220.
ResourceRule const& resource_rule(ResourceId id)
{
    ResourceRule const* const rule = find_row(RESOURCES, id);
    return rule ? *rule : RESOURCES[0];
}

Text pool_text(ResourceId resource, PoolText place)
{
    for (Wording const& wording : WORDINGS)
        if (wording.resource == resource && wording.place == place)
            return wording.text;
    // Mana has no rows at all and blood has gaps, wave_blessing for one, so both end here.
    return {};
}
