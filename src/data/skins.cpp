/*
 * Maps heroes and healer classes to the names of their pictures. HEALER_SKINS describes the one
 * special skin of each class: its name, folder, product and monthly announcement, reached through
 * find_skin and skin_folder. The ordinary sheets, up to three a character, are kept apart:
 * healer_sheets finds them by class and hero_skin_sheets by hero. The spans and pointers handed
 * out lead into constant tables, so they stay valid for the whole run.
 */
#include "data/skins.h"

namespace {

using C = ClassId;
using P = ProductId;

// clang-format off
constexpr std::array HEALER_SKINS{
    HealerSkin{C::priest,       "Prêtresse d'hiver",         "hero_priest_skin",       P::skin_priest,
               "Ce mois-ci : la Prêtresse d'hiver au dernier palier premium."},
    HealerSkin{C::druid,        "Druide d'automne",          "hero_druid_skin",        P::skin_druid,
               "Ce mois-ci : le Druide d'automne au dernier palier premium."},
    HealerSkin{C::bard,         "Barde des mers",            "hero_bard_skin",         P::skin_bard,
               "Ce mois-ci : le Barde des mers au dernier palier premium."},
    HealerSkin{C::monk,         "Moine de jade",             "hero_monk_skin",         P::skin_monk,
               "Ce mois-ci : le Moine de jade au dernier palier premium."},
    HealerSkin{C::shaman,       "Chaman des sables",         "hero_shaman_skin",       P::skin_shaman,
               "Ce mois-ci : le Chaman des sables au dernier palier premium."},
    HealerSkin{C::cartomancer,  "Cartomancienne de minuit",  "hero_cartomancer_skin",  P::skin_cartomancer,
               "Ce mois-ci : la Cartomancienne de minuit au dernier palier premium."},
    HealerSkin{C::hemomancer,   "Hémomancienne du bal",      "hero_hemomancer_skin",   P::skin_hemomancer,
               "Ce mois-ci : l'Hémomancienne du bal au dernier palier premium."},
    HealerSkin{C::templar,      "Templière d'onyx",          "hero_templar_skin",      P::skin_templar,
               "Ce mois-ci : la Templière d'onyx au dernier palier premium."},
    HealerSkin{C::chronomancer, "Chronomancien des étoiles", "hero_chronomancer_skin", P::skin_chronomancer,
               "Ce mois-ci : le Chronomancien des étoiles au dernier palier premium."},
    HealerSkin{C::weaver,       "Tisseuse d'argent",         "hero_weaver_skin",       P::skin_weaver,
               "Ce mois-ci : la Tisseuse d'argent au dernier palier premium."},
    HealerSkin{C::alchemist,    "Alchimiste de la peste",    "hero_alchemist_skin",    P::skin_alchemist,
               "Ce mois-ci : l'Alchimiste de la peste au dernier palier premium."},
    HealerSkin{C::necromancer,  "Nécromancienne de l'aube",  "hero_necromancer_skin",  P::skin_necromancer,
               "Ce mois-ci : la Nécromancienne de l'aube au dernier palier premium."},
    HealerSkin{C::enchantress,  "Enchanteresse du nord",     "hero_enchantress_skin",  P::skin_enchantress,
               "Ce mois-ci : l'Enchanteresse du nord au dernier palier premium."},
    HealerSkin{C::illusionist,  "Illusionniste de foire",    "hero_illusionist_skin",  P::skin_illusionist,
               "Ce mois-ci : l'Illusionniste de foire au dernier palier premium."},
    HealerSkin{C::scribe,       "Scribe impérial",           "hero_scribe_skin",       P::skin_scribe,
               "Ce mois-ci : le Scribe impérial au dernier palier premium."},
    HealerSkin{C::dragon,       "Dragonne d'argent",         "hero_dragon_skin",       P::skin_dragon,
               "Ce mois-ci : la Dragonne d'argent au dernier palier premium.", "hero_dragon_form_skin"},
};
// clang-format on
static_assert(rows_match_ids(HEALER_SKINS));

using Sheets = std::array<std::string_view, 3>;

// The rows carry no id: a class finds its sheets by position alone, so they must stand in the
// order of ClassId. The monk names a single sheet, which leaves his other two entries empty.
constexpr std::array HEALERS{
    Sheets{"hero_priest", "hero_priest_2", "hero_priest_3"},
    Sheets{"hero_druid", "hero_druid_2", "hero_druid_3"},
    Sheets{"hero_bard", "hero_bard_2", "hero_bard_3"},
    Sheets{"hero_monk"},
    Sheets{"hero_shaman", "hero_shaman_2", "hero_shaman_3"},
    Sheets{"hero_cartomancer", "hero_cartomancer_2", "hero_cartomancer_3"},
    Sheets{"hero_hemomancer", "hero_hemomancer_2", "hero_hemomancer_3"},
    Sheets{"hero_templar", "hero_templar_2", "hero_templar_3"},
    Sheets{"hero_chronomancer", "hero_chronomancer_2", "hero_chronomancer_3"},
    Sheets{"hero_weaver", "hero_weaver_2", "hero_weaver_3"},
    Sheets{"hero_alchemist", "hero_alchemist_2", "hero_alchemist_3"},
    Sheets{"hero_necromancer", "hero_necromancer_2", "hero_necromancer_3"},
    Sheets{"hero_enchantress", "hero_enchantress_2", "hero_enchantress_3"},
    Sheets{"hero_illusionist", "hero_illusionist_2", "hero_illusionist_3"},
    Sheets{"hero_scribe", "hero_scribe_2", "hero_scribe_3"},
    Sheets{"hero_dragon", "hero_dragon_2", "hero_dragon_3"},
};
// Catches a missing or surplus row, 16 against the dragon's index of 16, but not two rows that
// have changed places.
static_assert(HEALERS.size() == index_of(ClassId::dragon));
constexpr Sheets DRAGON_FORM{"hero_dragon_form", "hero_dragon_form_2", "hero_dragon_form_3"};
constexpr Sheets ARCHER{"hero_archer", "hero_archer_2", "hero_archer_3"};
constexpr Sheets MAGE{"hero_mage", "hero_mage_2", "hero_mage_3"};
constexpr Sheets ROGUE{"hero_rogue", "hero_rogue_2", "hero_rogue_3"};
constexpr Sheets TANK{"hero_tank", "hero_tank_2", "hero_tank_3"};
constexpr Sheets PALADIN{"hero_paladin", "hero_paladin_2", "hero_paladin_3"};
constexpr Sheets BERSERKER{"hero_berserker", "hero_berserker_2", "hero_berserker_3"};

} // namespace

std::span<HealerSkin const> healer_skins()
{
    return HEALER_SKINS;
}

// Null when the class has no row, a case that skin_folder turns into an empty name.
HealerSkin const* find_skin(ClassId id)
{
    return find_row(HEALER_SKINS, id);
}

std::string_view skin_folder(ClassId id, bool form)
{
    HealerSkin const* const skin = find_skin(id);
    if (!skin)
        return {};
    // Only the dragon's row names a form folder, so asking for the form of another class yields no
    // folder.
    return form ? skin->form_folder : skin->folder;
}

// Heroes outside the seven cases get an empty span, which callers can test for. The healer's
// answer is the priest's row whatever her class, so take her real pictures from healer_sheets.
std::span<std::string_view const> hero_skin_sheets(HeroId id)
{
    switch (id) {
    case HeroId::healer: return HEALERS.front(); // only a sign that there are some: hers come from the class
    case HeroId::warrior: return TANK;
    case HeroId::rogue: return ROGUE;
    case HeroId::mage: return MAGE;
    case HeroId::archer: return ARCHER;
    case HeroId::paladin: return PALADIN;
    case HeroId::berserker: return BERSERKER;
    default: return {};
    }
}

std::span<std::string_view const> healer_sheets(ClassId id, bool form)
{
    // Only the dragon has a second form; the others get an empty span rather than their usual
    // sheets. The empty span is spelled out so that both branches share one type.
    if (form)
        return id == ClassId::dragon ? DRAGON_FORM : std::span<std::string_view const>{};
    // Class indices start at 1 and rows at 0, so the dragon, 16, reads row 15. `none` has no row
    // of its own and borrows the first, the priest's. Binding a reference matters: the span
    // returned below would dangle if it looked into a local copy.
    Sheets const& sheets = HEALERS[id == ClassId::none ? 0 : index_of(id) - 1];
    // Cuts the monk's span to one, so that his two empty names never reach a caller as sheets.
    return std::span{sheets}.first(id == ClassId::monk ? 1 : sheets.size());
}
