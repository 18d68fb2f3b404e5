/*
 * Holds the fixed list of achievements and hands it out, whole or one row at a time. Each row
 * joins an id to the stat it watches, the goal for that stat, a reward and the two French texts
 * for the player; a class and a title mark may follow. The list is built at compile time with the
 * small helpers above it and nothing changes it afterwards, so a player's progress has to be kept
 * elsewhere. The static_assert below the list stops the build if rows_match_ids turns it down, so
 * a new id and its row must be added together, each in its proper place.
 */
#include "data/achievements.h"

namespace {

using A = AchievementId;
using C = ClassId;
using S = StatId;
using V = ComputedStat;

// Has to be constexpr, because the table that calls it is: with a plain function the table could
// not be built at compile time. The count is taken as it comes, without a check for zero or less,
// so the rows themselves must give a sensible one. Those below give from 1 to 5. For each class
// the three rows come to six shards: 3 for the wave, 1 for the strike or the blows, and 2 for what
// is hers alone. A changed amount in one class puts it out of step with the others.
constexpr Reward shards(int count)
{
    // The cast is needed: braces refuse to turn an int into a double silently when its value is
    // not a constant, and a parameter is none, even in a constexpr function. Nothing is lost by
    // it, as a double holds each 32-bit whole number exactly: shards(3) gives 3.0.
    return {RewardKind::shards, static_cast<double>(count)};
}

// The second currency has a helper of its own, so that a row cannot name an amount and forget its
// kind. In the table shards and pearls do not mix: all rows up to the last class pay shards, and
// those after the classes pay pearls, from 15 to 80. The amounts are on another scale than those
// of the shards, so a row that changes from one helper to the other needs a new number as well.
constexpr Reward pearls(int count)
{
    // Only the kind differs from the shards: pearls(30) becomes the kind pearls with 30.0. Both
    // helpers fill the reward by position, so the kind must stay in front of the amount, in the
    // order in which Reward declares them.
    return {RewardKind::pearls, static_cast<double>(count)};
}

// Gives the last value of a row a name, where a bare true would say nothing. As the values go by
// position, a row with a title but no class must still write C::none before it, as waves_500 does;
// a row that needs neither ends after its texts, and a class row without a title ends after its
// class. The goal stands twice in many rows, as a number and within the French text, and nothing
// compares the two: to move waves_50 to 60, change both. The number in an id sets no goal:
// best_wave_30 asks for wave 35, as its text does.
constexpr bool TITLE = true;

// clang-format off
constexpr std::array ACHIEVEMENTS{
    Achievement{A::waves_50,         S::waves_cleared,             50, shards(1),
                "Randonneur", "Franchir 50 vagues"},
    Achievement{A::waves_500,        S::waves_cleared,            500, shards(3),
                "Grand voyageur", "Franchir 500 vagues", C::none, TITLE},
    Achievement{A::kills_300,        S::kills,                    300, shards(1),
                "Chasseur", "Vaincre 300 ennemis"},
    Achievement{A::kills_5000,       S::kills,                   5000, shards(3),
                "Fléau des monstres", "Vaincre 5 000 ennemis", C::none, TITLE},
    Achievement{A::healing_50k,      S::healing,               50'000, shards(1),
                "Mains bénies", "Soigner 50 000 PV"},
    Achievement{A::healing_2m,       S::healing,            2'000'000, shards(4),
                "Source de vie", "Soigner 2 000 000 PV", C::none, TITLE},
    Achievement{A::interrupts_50,    S::interrupts,                50, shards(2),
                "Silence !", "Interrompre 50 incantations"},
    Achievement{A::crits_100,        S::crits,                    100, shards(1),
                "Grâce critique", "Réussir 100 soins critiques"},
    Achievement{A::loot_30,          S::loot,                      30, shards(1),
                "Collectionneur", "Ramasser 30 armes"},
    Achievement{A::best_wave_30,     V::best_wave,                 35, shards(2),
                "Au cœur de la forêt", "Atteindre la vague 35"},
    Achievement{A::best_wave_60,     V::best_wave,                 60, shards(4),
                "Maître des cavernes", "Atteindre la vague 60"},
    Achievement{A::best_wave_90,     V::best_wave,                 90, shards(5),
                "Explorateur des ruines", "Atteindre la vague 90", C::none, TITLE},
    Achievement{A::ascend_1,         V::ascensions,                 1, shards(2),
                "Renaissance", "Faire une ascension"},
    Achievement{A::relics_all,       V::relics,                     9, shards(5),
                "Reliquaire", "Posséder les 9 reliques", C::none, TITLE},
    Achievement{A::fusions_20,       S::fusions,                   20, shards(1),
                "Forgeron", "Faire 20 fusions"},
    Achievement{A::bestiary_4,       V::bestiary_tier2,             4, shards(2),
                "Naturaliste", "Amener 4 familles du bestiaire au palier 2"},
    Achievement{A::dungeon_clear,    S::dungeon_clears,             1, shards(2),
                "Maître du donjon", "Terminer le donjon en entier", C::none, TITLE},
    Achievement{A::rescues_25,       S::rescues,                   25, shards(1),
                "Sauveur", "Sauver 25 héros tombés sous 10 % de PV"},
    Achievement{A::rescues_250,      S::rescues,                  250, shards(3),
                "Ange gardien", "Sauver 250 héros tombés sous 10 % de PV", C::none, TITLE},

    // Three for each class: a wave, her strike, and what only she does.
    Achievement{A::class_priest_waves,            S::best_wave_priest,                60, shards(3),
                "Grande prêtresse", "Atteindre la vague 60 en prêtresse", C::priest, TITLE},
    Achievement{A::class_priest_smites,           S::strikes_priest,                 100, shards(1),
                "Main de justice", "Frapper 100 fois de Châtiment", C::priest},
    Achievement{A::class_priest_rescues,          S::rescues_priest,                  50, shards(2),
                "Miracle", "Sauver 50 héros tombés sous 10 % de PV, en prêtresse", C::priest},
    Achievement{A::class_druid_waves,             S::best_wave_druid,                 60, shards(3),
                "Archidruide", "Atteindre la vague 60 en druide", C::druid, TITLE},
    Achievement{A::class_druid_vines,             S::strikes_druid,                  100, shards(1),
                "Maître des lianes", "Frapper 100 fois de Lianes", C::druid},
    Achievement{A::class_druid_blooms,            S::blooms_peak,                     12, shards(2),
                "Jardinier", "Garder 12 floraisons vivantes à la fois", C::druid},
    Achievement{A::class_bard_waves,              S::best_wave_bard,                  60, shards(3),
                "Maître barde", "Atteindre la vague 60 en barde", C::bard, TITLE},
    Achievement{A::class_bard_dissonances,        S::strikes_bard,                   100, shards(1),
                "Fausse note", "Frapper 100 fois de Dissonance", C::bard},
    Achievement{A::class_bard_finales,            S::finales_full,                    25, shards(2),
                "Crescendo", "Jouer 25 finals à plein crescendo", C::bard},
    Achievement{A::class_monk_waves,              S::best_wave_monk,                  60, shards(3),
                "Grand maître", "Atteindre la vague 60 en moine", C::monk, TITLE},
    Achievement{A::class_monk_blows,              S::monk_blows,                  10'000, shards(1),
                "Mille poings", "Porter 10 000 coups en moine", C::monk},
    Achievement{A::class_monk_guard,              S::guarded_blows,                  500, shards(2),
                "Mur vivant", "Détourner 500 coups avec la garde du tigre", C::monk},
    Achievement{A::class_shaman_waves,            S::best_wave_shaman,                60, shards(3),
                "Grand chaman", "Atteindre la vague 60 en chaman", C::shaman, TITLE},
    Achievement{A::class_shaman_bolts,            S::strikes_shaman,                 100, shards(1),
                "Maître de la foudre", "Frapper 100 fois de Foudre", C::shaman},
    Achievement{A::class_shaman_circle,           S::totem_circles,                   25, shards(2),
                "Les quatre éléments", "Dresser 25 fois le quatrième totem à côté des trois autres", C::shaman},
    Achievement{A::class_cartomancer_waves,       S::best_wave_cartomancer,           60, shards(3),
                "Grande cartomancienne", "Atteindre la vague 60 en cartomancienne", C::cartomancer, TITLE},
    Achievement{A::class_cartomancer_blades,      S::strikes_cartomancer,            100, shards(1),
                "Lames affûtées", "Frapper 100 fois de Lame", C::cartomancer},
    Achievement{A::class_cartomancer_grand,       S::grand_arcana,                    50, shards(2),
                "Grand jeu", "Jouer 50 Grands arcanes", C::cartomancer},
    Achievement{A::class_hemomancer_waves,        S::best_wave_hemomancer,            60, shards(3),
                "Grande hémomancienne", "Atteindre la vague 60 en hémomancienne", C::hemomancer, TITLE},
    Achievement{A::class_hemomancer_hemorrhages,  S::strikes_hemomancer,             100, shards(1),
                "Hémorragies", "Frapper 100 fois d'Hémorragie", C::hemomancer},
    Achievement{A::class_hemomancer_link,         S::link_healing,                50'000, shards(2),
                "Donneuse universelle", "Soigner 50 000 PV par le lien de sang", C::hemomancer},
    Achievement{A::class_templar_waves,           S::best_wave_templar,               60, shards(3),
                "Grande templière", "Atteindre la vague 60 en templière", C::templar, TITLE},
    Achievement{A::class_templar_hammers,         S::strikes_templar,                100, shards(1),
                "Marteaux sacrés", "Frapper 100 fois de Marteau sacré", C::templar},
    Achievement{A::class_templar_shields,         S::shield_absorbed_templar,    100'000, shards(2),
                "Rempart du groupe", "Absorber 100 000 PV de dégâts avec vos boucliers", C::templar},
    Achievement{A::class_chronomancer_waves,      S::best_wave_chronomancer,          60, shards(3),
                "Grand chronomancien", "Atteindre la vague 60 en chronomancien", C::chronomancer, TITLE},
    Achievement{A::class_chronomancer_fissures,   S::strikes_chronomancer,           100, shards(1),
                "Fissures", "Frapper 100 fois de Fissure", C::chronomancer},
    Achievement{A::class_chronomancer_rewind,     S::rewind_healing,              50'000, shards(2),
                "Maître du temps", "Rendre 50 000 PV en remontant le temps", C::chronomancer},
    Achievement{A::class_weaver_waves,            S::best_wave_weaver,                60, shards(3),
                "Grande tisseuse", "Atteindre la vague 60 en tisseuse", C::weaver, TITLE},
    Achievement{A::class_weaver_stings,           S::strikes_weaver,                 100, shards(1),
                "Piqûres", "Frapper 100 fois de Piqûre", C::weaver},
    Achievement{A::class_weaver_threads,          S::thread_shared,              100'000, shards(2),
                "Toile vivante", "Partager 100 000 PV de dégâts par vos fils", C::weaver},
    Achievement{A::class_alchemist_waves,         S::best_wave_alchemist,             60, shards(3),
                "Grand alchimiste", "Atteindre la vague 60 en alchimiste", C::alchemist, TITLE},
    Achievement{A::class_alchemist_mixes,         S::strikes_alchemist,              100, shards(1),
                "Grands mélanges", "Frapper 100 fois de Grand mélange", C::alchemist},
    Achievement{A::class_alchemist_recipes,       S::recipes_brewed,                 600, shards(2),
                "Toutes les recettes", "Déclencher 600 recettes", C::alchemist},
    Achievement{A::class_necromancer_waves,       S::best_wave_necromancer,           60, shards(3),
                "Grande nécromancienne", "Atteindre la vague 60 en nécromancienne", C::necromancer, TITLE},
    Achievement{A::class_necromancer_scythes,     S::strikes_necromancer,            100, shards(1),
                "Faux", "Frapper 100 fois de Faux", C::necromancer},
    Achievement{A::class_necromancer_specters,    S::specters_raised,                100, shards(2),
                "Cent spectres", "Relever 100 spectres", C::necromancer},
    Achievement{A::class_enchantress_waves,       S::best_wave_enchantress,           60, shards(3),
                "Grande enchanteresse", "Atteindre la vague 60 en enchanteresse", C::enchantress, TITLE},
    Achievement{A::class_enchantress_runes,       S::strikes_enchantress,            100, shards(1),
                "Runes brisées", "Frapper 100 fois de Rune brisée", C::enchantress},
    Achievement{A::class_enchantress_weapons,     S::enchant_healing,            100'000, shards(2),
                "Armes vivantes", "Soigner 100 000 PV avec vos enchantements", C::enchantress},
    Achievement{A::class_illusionist_waves,       S::best_wave_illusionist,           60, shards(3),
                "Grand illusionniste", "Atteindre la vague 60 en illusionniste", C::illusionist, TITLE},
    Achievement{A::class_illusionist_shatters,    S::strikes_illusionist,            100, shards(1),
                "Illusions brisées", "Frapper 100 fois d'Illusion brisée", C::illusionist},
    Achievement{A::class_illusionist_dodges,      S::blows_dodged,                10'000, shards(2),
                "Insaisissable", "Esquiver 10 000 coups", C::illusionist},
    Achievement{A::class_scribe_waves,            S::best_wave_scribe,                60, shards(3),
                "Grand scribe", "Atteindre la vague 60 en scribe", C::scribe, TITLE},
    Achievement{A::class_scribe_erasures,         S::strikes_scribe,                 100, shards(1),
                "Ratures", "Frapper 100 fois de Rature", C::scribe},
    Achievement{A::class_scribe_glyphs,           S::glyphs_triggered,              2000, shards(2),
                "Bibliothèque", "Déclencher 2 000 glyphes", C::scribe},
    Achievement{A::class_dragon_waves,            S::best_wave_dragon,                60, shards(3),
                "Grande dragonne", "Atteindre la vague 60 en dragonne", C::dragon, TITLE},
    Achievement{A::class_dragon_conflagrations,   S::strikes_dragon,                 100, shards(1),
                "Embrasements", "Frapper 100 fois d'Embrasement", C::dragon},
    Achievement{A::class_dragon_heart,            S::dragon_absorbed,            100'000, shards(2),
                "Cœur de dragon", "Encaisser 100 000 PV de dégâts en dragon", C::dragon},

    Achievement{A::elite_combos_25,  S::elite_combo_kills,         25, pearls(30),
                "Chasseur d'élites", "Vaincre 25 élites à deux traits", C::none, TITLE},
    Achievement{A::signatures_50,    S::signatures_held,           50, pearls(30),
                "Inébranlable", "Tenir 50 coups signature de boss sans perdre personne", C::none, TITLE},
    Achievement{A::grades_25,        S::top_grades,                25, pearls(30),
                "Soigneur d'élite", "Obtenir 25 notes de soin A ou S", C::none, TITLE},
    Achievement{A::curses_100,       S::curses_cleansed,          100, pearls(15),
                "Exorciste", "Purifier 100 malédictions"},
    Achievement{A::bombs_50,         S::bombs_defused,             50, pearls(15),
                "Démineur", "Désamorcer 50 bombes"},
    Achievement{A::best_wave_150,    V::best_wave,                150, pearls(40),
                "Voyageur des sables", "Atteindre la vague 150", C::none, TITLE},
    Achievement{A::best_wave_220,    V::best_wave,                220, pearls(60),
                "Au bord du Néant", "Atteindre la vague 220", C::none, TITLE},
    Achievement{A::best_wave_300,    V::best_wave,                300, pearls(80),
                "Au cœur du cristal", "Atteindre la vague 300", C::none, TITLE},
    Achievement{A::ascend_10,        V::ascensions,                10, pearls(40),
                "Éternel recommencement", "Faire 10 ascensions", C::none, TITLE},
    Achievement{A::play_100h,        V::play_hours,               100, pearls(30),
                "Vétéran", "Jouer 100 heures", C::none, TITLE},
    Achievement{A::raid_win,         S::raids_won,                  1, pearls(15),
                "Tombeur de colosse", "Vaincre le Colosse en raid de guilde"},
    Achievement{A::raid_wins_10,     S::raids_won,                 10, pearls(40),
                "Fléau des colosses", "Vaincre le Colosse 10 fois en raid de guilde", C::none, TITLE},
    Achievement{A::raid_flawless,    S::raids_flawless,             1, pearls(30),
                "Sans une perte", "Vaincre le Colosse sans perdre un combattant", C::none, TITLE},
    Achievement{A::friends_5,        S::friends_peak,               5, pearls(15),
                "Bien entouré", "Avoir 5 amis"},
    Achievement{A::gifts_30,         S::gifts_sent,                30, pearls(30),
                "Cœur généreux", "Envoyer 30 cadeaux à vos amis", C::none, TITLE},
};
// clang-format on
static_assert(rows_match_ids(ACHIEVEMENTS));

} // namespace

// For callers that go through the whole list. Several rows may watch one stat with different
// goals, as best_wave does at 35, 60, 90, 150, 220 and 300, so such a caller must not stop at the
// first row that fits a stat. The stat itself comes in two types, StatId and ComputedStat, and
// both have to be dealt with: the best wave of all is a ComputedStat, while the best wave in each
// class is a StatId.
std::span<Achievement const> achievements()
{
    // The span only points at the table and copies no row. It stays good for as long as the
    // program runs, because the table lives at namespace scope and not inside the function. Its
    // rows are const, so callers can read them but not change them. The length travels with the
    // span, so a row added to the table reaches callers without a change here.
    return ACHIEVEMENTS;
}

// The way in for code that has an id and wants its goal, reward or texts. The table sits in the
// unnamed namespace, out of reach of other sources, so they come to it through this function or
// achievements(). For a single id this one is the better choice, as it spares the caller a loop of
// her own.
Achievement const* find_achievement(AchievementId id)
{
    // No check is made here: what an id without a row leads to is up to find_row alone. Each call
    // looks the row up anew and keeps nothing between calls, so the order of calls does not
    // matter.
    return find_row(ACHIEVEMENTS, id);
}
