/*
 * Holds the catalogue of everything sold for money, as French text ready to show, and links the
 * skin products to their classes. PRODUCTS is a constant table; products hands out the whole of
 * it, find_product picks one row, and skin_class works from the numbering of the ids without
 * reading the table. A row only describes an offer: it has no field for what the purchase grants,
 * and its price is a text, not a number. Amounts quoted in a description must therefore be kept in
 * step by hand with the constants that govern them.
 */
#include "data/shop.h"

namespace {

using P = ProductId;

// One text for all sixteen skins, so it must not name a class. The other products write their own
// hint as the last field of their row, or leave it out and get an empty one, as xp_pack does.
constexpr Text SKIN_WHERE =
    "Votre soigneur de cette classe la porte déjà. Pour en changer : « Apparence », page Attributs.";

// Builds a skin's row from the three things that differ between skins: id, name and description.
// Icon, price, the missing badge and the hint are set here once, so changing the price in this
// function changes it for all sixteen skins together. A skin that needs a price or badge of its
// own has to be written as a full Product row instead. It is constexpr because PRODUCTS is built
// from it at compile time.
constexpr Product skin(ProductId id, Text name, Text desc)
{
    return {id, "icon_wardrobe", name, "2,99 €", {}, desc, SKIN_WHERE};
}

// clang-format off
constexpr std::array PRODUCTS{
    Product{P::gambit_pack,        "icon_gambits", "Pack Gambits", "5,99 €", "Recommandé",
            "Vos sorts partent tout seuls selon vos règles (ex. : allié sous 50 % de PV › Soin majeur), même hors "
            "ligne. Les 3 règles tout de suite, sans attendre les niveaux 36 et 42, et 2 règles de plus : 5 au "
            "lieu de 3 (hors épreuve de la semaine).",
            "Vos règles sont à l'autel, page Gambits."},
    Product{P::xp_pack,            "icon_xp", "Sagesse", "1,99 €", {},
            "+50 % d'XP en jouant (hors épreuve de la semaine)."},
    Product{P::gold_pack,          "icon_coin", "Fortune", "1,99 €", {},
            "+50 % d'or en jouant (hors épreuve de la semaine)."},
    Product{P::offline_xp_pack,    "icon_moon_xp", "Rêves studieux", "1,99 €", {},
            "+50 % d'XP pendant vos absences (hors épreuve de la semaine)."},
    Product{P::offline_gold_pack,  "icon_moon_coin", "Coffre de nuit", "1,99 €", {},
            "+50 % d'or pendant vos absences (hors épreuve de la semaine)."},
    Product{P::prosperity_pack,    "icon_coin", "Prospérité", "4,99 €", {},
            "+50 % d'or et +50 % d'XP, en jouant et pendant vos absences (hors épreuve de la semaine) : les "
            "quatre bonus en un seul achat."},
    Product{P::prosperity_rest,    "icon_coin", "Prospérité : le reste", "2,99 €", {},
            "Les bonus +50 % qui vous manquent encore (or et XP, en jouant et pendant vos absences, hors épreuve "
            "de la semaine) : vous en avez déjà acheté une partie."},
    Product{P::starter_pack,       "icon_star", "Pack de départ", "5,99 €", {},
            "Le Pack Gambits, les Colorisations et 50 éclats d'âme, pour moins cher que séparément. En vente les "
            "3 premiers jours de la partie.",
            "Vos règles sont à l'autel, page Gambits ; vos colorisations sur chaque personnage."},
    Product{P::auto_upgrade_pack,  "icon_speed", "Amélioration auto", "2,99 €", {},
            "L'amélioration auto tout de suite, sans les 150 éclats d'âme : allumez-la sur les pages Sorts, "
            "Attributs et Compagnons, et l'or s'y dépense seul, sur l'amélioration la moins chère. Seulement les "
            "sorts que vous lancez ; elle garde de quoi recruter le prochain compagnon ; en pause pendant "
            "l'épreuve de la semaine.",
            "Activez-la sur les pages Sorts, Attributs et Compagnons."},
    Product{P::no_ads,             "icon_combat", "Sans publicité", "4,99 €", {},
            "Pour toujours, les récompenses offertes contre une publicité tombent tout de suite, sans la "
            "regarder."},
    Product{P::wardrobe_pack,      "icon_wardrobe", "Colorisations", "1,99 €", {},
            "2 colorisations de plus (le même dessin, d'autres couleurs) pour votre soigneur, toutes les classes "
            "sauf le moine, et pour chacun de vos compagnons, à changer quand vous voulez.",
            "Touchez « Colorisation » sur chaque personnage."},
    Product{P::season_pass,        "icon_season", "Pass de saison", "4,99 €", {},
            "Vitesse x3 et les récompenses sans regarder de publicité. La voie premium de la saison s'ouvre "
            "aussi. Ses paliers donnent des éclats d'âme, des perles de lune et de l'or. Vous gagnez l'apparence "
            "du mois au dernier palier, ou 100 perles de lune si vous l'avez déjà.",
            "Récupérez vos paliers dans le carnet, page Saison."},
    Product{P::artifacts_pack,     "icon_pearl", "Pack du puits", "9,99 €", {},
            "Ouvre tout de suite le puits aux vœux, sans les 100 éclats d'âme : ses 300 perles de lune, et 10 "
            "vœux offerts en plus.",
            "Le puits aux vœux est au camp, à gauche du feu."},
    Product{P::wishes_pack,        "icon_wishes", "10 vœux", "4,99 €", {},
            "10 vœux pour le puits, sans faire monter le prix de la semaine. Un seul achat.",
            "Vos vœux vous attendent au puits, au camp."},
    Product{P::pearls_small,       "icon_pearls_1", "Bourse de perles", "1,99 €", {},
            "200 perles de lune, pour les vœux du puits et vos familiers.",
            "Vos perles sont au puits aux vœux et chez vos familiers."},
    Product{P::pearls_medium,      "icon_pearls_2", "Sac de perles", "4,99 €", {},
            "550 perles de lune, pour les vœux du puits et vos familiers.",
            "Vos perles sont au puits aux vœux et chez vos familiers."},
    Product{P::pearls_large,       "icon_pearls_3", "Coffret de perles", "9,99 €", {},
            "1200 perles de lune, pour les vœux du puits et vos familiers.",
            "Vos perles sont au puits aux vœux et chez vos familiers."},
    Product{P::pearls_huge,        "icon_pearls_4", "Trésor des marées", "19,99 €", "Le meilleur prix",
            "2600 perles de lune, pour les vœux du puits et vos familiers.",
            "Vos perles sont au puits aux vœux et chez vos familiers."},
    Product{P::offline_cap_pack,   "icon_moon", "Veille prolongée", "4,99 €", {},
            "Le groupe combat jusqu'à 12 h d'absence au lieu de 6 h."},

    skin(P::skin_priest, "Apparence : Prêtresse d'hiver",
         "Un nouveau dessin de la Prêtresse, à porter quand vous voulez. Aucun effet sur les combats."),
    skin(P::skin_druid, "Apparence : Druide d'automne",
         "Un nouveau dessin du Druide, à porter quand vous voulez. Aucun effet sur les combats."),
    skin(P::skin_bard, "Apparence : Barde des mers",
         "Un nouveau dessin du Barde, à porter quand vous voulez. Aucun effet sur les combats."),
    skin(P::skin_monk, "Apparence : Moine de jade",
         "Un nouveau dessin du Moine, à porter quand vous voulez. Aucun effet sur les combats."),
    skin(P::skin_shaman, "Apparence : Chaman des sables",
         "Un nouveau dessin du Chaman, à porter quand vous voulez. Aucun effet sur les combats."),
    skin(P::skin_cartomancer, "Apparence : Cartomancienne de minuit",
         "Un nouveau dessin de la Cartomancienne, à porter quand vous voulez. Aucun effet sur les combats."),
    skin(P::skin_hemomancer, "Apparence : Hémomancienne du bal",
         "Un nouveau dessin de l'Hémomancienne, à porter quand vous voulez. Aucun effet sur les combats."),
    skin(P::skin_templar, "Apparence : Templière d'onyx",
         "Un nouveau dessin de la Templière, à porter quand vous voulez. Aucun effet sur les combats."),
    skin(P::skin_chronomancer, "Apparence : Chronomancien des étoiles",
         "Un nouveau dessin du Chronomancien, à porter quand vous voulez. Aucun effet sur les combats."),
    skin(P::skin_weaver, "Apparence : Tisseuse d'argent",
         "Un nouveau dessin de la Tisseuse, à porter quand vous voulez. Aucun effet sur les combats."),
    skin(P::skin_alchemist, "Apparence : Alchimiste de la peste",
         "Un nouveau dessin de l'Alchimiste, à porter quand vous voulez. Aucun effet sur les combats."),
    skin(P::skin_necromancer, "Apparence : Nécromancienne de l'aube",
         "Un nouveau dessin de la Nécromancienne, à porter quand vous voulez. Aucun effet sur les combats."),
    skin(P::skin_enchantress, "Apparence : Enchanteresse du nord",
         "Un nouveau dessin de l'Enchanteresse, à porter quand vous voulez. Aucun effet sur les combats."),
    skin(P::skin_illusionist, "Apparence : Illusionniste de foire",
         "Un nouveau dessin de l'Illusionniste, à porter quand vous voulez. Aucun effet sur les combats."),
    skin(P::skin_scribe, "Apparence : Scribe impérial",
         "Un nouveau dessin du Scribe, à porter quand vous voulez. Aucun effet sur les combats."),
    skin(P::skin_dragon, "Apparence : Dragonne d'argent",
         "Un nouveau dessin de la Dragonne et de sa forme de dragon, à porter quand vous voulez. Aucun effet sur les combats."),
};
// clang-format on
static_assert(rows_match_ids(PRODUCTS));

} // namespace

// The span looks straight into the constant table, so nothing is copied and it stays valid for the
// whole run. It holds every row, including the four single bonuses listed in RETIRED, the starter
// pack that is on offer for only a few days, and prosperity_rest, meant for players who own part
// of the bonuses. Deciding what a given player may see is left to the caller.
std::span<Product const> products()
{
    return PRODUCTS;
}

// The pointer leads into the constant table: the caller must not free it and may keep it as long
// as it likes. It can be null for an id without a row, so test it before use, above all when the
// id comes from stored or received data.
Product const* find_product(ProductId id)
{
    return find_row(PRODUCTS, id);
}

// Relies on the skin ids forming one unbroken block in ProductId, from skin_priest to skin_dragon,
// in the same order as the classes in ClassId. An id slipped into the middle of that block would
// shift every class after it, and a skin added behind skin_dragon stays unknown here until the
// upper bound is moved.
ClassId skin_class(ProductId id)
{
    if (id < P::skin_priest || id > P::skin_dragon)
        return ClassId::none;
    // The classes are numbered from 1, hence the + 1. skin_priest gives 0 + 1 = 1, the first
    // class; skin_dragon lies 15 further on and gives 15 + 1 = 16, the index that skins.cpp
    // asserts for the dragon.
    return static_cast<ClassId>(index_of(id) - index_of(P::skin_priest) + 1);
}
