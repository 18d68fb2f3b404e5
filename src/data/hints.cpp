/*
 * Explains each danger of a fight to the player, in French, and says which kind of spell answers
 * it. One constant table holds a row for each hint: its id, its text and, in some rows, a spell
 * kind. threat_hint and answer_to look a row up by id, while elite_hint and signature_hint first
 * build such an id by putting a prefix before the name of a trait or a signature. Nothing is
 * stored between calls, so they may come in any order.
 */
#include "data/hints.h"

namespace {

using H = HintId;
using K = SpellKind;

// The journal makes a title of what stands before the first colon.
// clang-format off
constexpr std::array HINTS{
    ThreatHint{H::signature,       "Coup signature : chaque boss a le sien, imparable. Pendant les 5 s de la barre rouge, remontez le groupe et posez des boucliers ; un cadre cerclé de rouge le prendra seul."},
    ThreatHint{H::wound,           "Anti-soin : ce héros ne reçoit plus que la moitié de vos soins. Purification l'en délivre.", K::cleanse},
    ThreatHint{H::bomb,            "Bombe : remontez ce héros à 90 % de PV avant la fin du décompte, sinon elle blesse tout le groupe."},
    ThreatHint{H::mark,            "Marque : ce héros subit le double de dégâts pendant 6 s. Un bouclier les absorbe."},
    ThreatHint{H::curse,           "Malédiction : elle ronge ce héros et se propage toutes les 4 s. Purification la dissipe, et partout à la fois avec le talent Purification de groupe.", K::cleanse},
    ThreatHint{H::poison,          "Poison : ce héros perd 4 % de ses PV max par seconde. Purification le dissipe.", K::cleanse},
    ThreatHint{H::stun,            "Étourdissement : ce héros ne frappe plus pendant 3 s. Purification le libère.", K::cleanse},
    ThreatHint{H::cast,            "Incantation : lancez Interruption avant que la barre de l'ennemi soit pleine.", K::interrupt},
    ThreatHint{H::tap_fatigue,     "Petits soins en rafale : chacun coûte plus de mana que le précédent. Laissez souffler le soigneur entre deux."},
    ThreatHint{H::elite_vampirism, "Vampirisme : chaque coup soigne un peu cette élite. Le combat sera long, ménagez votre mana."},
    ThreatHint{H::elite_fury,      "Furie : sous 35 % de PV, cette élite frappe beaucoup plus vite. Gardez un soin pour la fin."},
    ThreatHint{H::elite_carapace,  "Cuirasse : cette élite subit 30 % de dégâts en moins. Le combat durera plus longtemps."},
    ThreatHint{H::elite_hex,       "Maléfice : un coup sur trois inflige l'anti-soin à sa cible. Purification l'en délivre.", K::cleanse},
    ThreatHint{H::elite_explosive, "Explosif : en tombant, cette élite blesse tout le groupe. Remontez les PV avant de l'achever."},
    ThreatHint{H::elite_siphon,    "Siphon : chaque coup vous vole un peu de mana. Gardez une réserve."},
    ThreatHint{H::elite_sunder,    "Brise-garde : ses coups traversent les boucliers. Soignez directement sa cible."},
    ThreatHint{H::sig_execute,     "Exécution : ce coup signature vise le héros le plus blessé au moment où la barre rouge commence. Son cadre clignote en rouge."},
    ThreatHint{H::sig_silence,     "Silence : ce coup signature frappe tout le groupe, puis bloque vos sorts 4 s. Avant l'impact, lancez des soins qui durent."},
    ThreatHint{H::sig_split,       "Dégâts partagés : les héros au-dessus de 50 % de PV se partagent ce coup signature. Plus ils sont nombreux, moins chacun en prend."},
};
// clang-format on
static_assert(rows_match_ids(HINTS));

} // namespace

std::span<ThreatHint const> threat_hints()
{
    return HINTS;
}

// An id without a row gives an empty Text, so a caller can ask first and test the result.
Text threat_hint(HintId id)
{
    ThreatHint const* const row = find_row(HINTS, id);
    return row ? row->text : Text{};
}

// Without a row the answer is none. A row that leaves out its last field, as bomb does, gives the
// default SpellKind instead.
SpellKind answer_to(HintId id)
{
    ThreatHint const* const row = find_row(HINTS, id);
    return row ? row->answer : K::none;
}

HintId elite_hint(EliteTrait trait)
{
    // The name of the trait is the link: "fury" becomes "elite_fury", which must be the name of a
    // HintId. Renaming one side alone still compiles, but the hint is no longer found.
    return from_text<HintId>("elite_" + std::string{to_text(trait)});
}

HintId signature_hint(Signature signature)
{
    // The table has rows of their own for execute, silence and split, so "split" leads to
    // sig_split. Another name comes back as none and falls to the general hint below.
    HintId const own = from_text<HintId>("sig_" + std::string{to_text(signature)});
    return own == HintId::none ? HintId::signature : own;
}
