#include "screens/altar/spell_texts.h"

#include "data/classes/alchemist.h"
#include "data/classes/bard.h"
#include "data/classes/cartomancer.h"
#include "data/classes/chronomancer.h"
#include "data/classes/dragon.h"
#include "data/classes/druid.h"
#include "data/classes/enchantress.h"
#include "data/classes/hemomancer.h"
#include "data/classes/illusionist.h"
#include "data/classes/monk.h"
#include "data/classes/necromancer.h"
#include "data/classes/priest.h"
#include "data/classes/scribe.h"
#include "data/classes/shaman.h"
#include "data/classes/templar.h"
#include "data/classes/weaver.h"
#include "player/classes/chronomancer.h"
#include "player/classes/dragon.h"
#include "player/classes/druid.h"
#include "player/classes/enchantress.h"
#include "player/classes/illusionist.h"
#include "player/classes/necromancer.h"
#include "player/classes/scribe.h"
#include "player/classes/weaver.h"
#include "player/game_state.h"
#include "words/numbers.h"

namespace {

// What the sentences take their numbers from.
struct Live {
    GameState const& her;
    Spell const& spell;
    double power;
    double duration;
    double blow; // what her unit strikes for

    double power_of(SpellId id) const
    {
        Spell const* const other = her.spells.spell_def(id);
        return other ? her.spells.spell_power(*other) : 0;
    }
    bool follows(SpecId path) const { return her.path->specialization == path; }
};

using Numbers = std::array<std::string, 4>;
struct Sentence {
    SpellKind kind{};
    Text words{};
    Numbers (*numbers)(Live const&) = nullptr;
};

std::string hp(double health)
{
    return short_number(health);
}
std::string time(double seconds)
{
    return seconds_text(seconds);
}
std::string share(double part)
{
    return percent_text(part);
}
std::string count(double number)
{
    return std::to_string(static_cast<long>(number));
}

using K = SpellKind;
using L = Live const&;
using N = Numbers;

constexpr Sentence OF_ALL[] = {
    {K::heal, "Soigne un allié de %s PV.", [](L l) -> N { return {hp(l.power)}; }},
    {K::hot, "Soigne un allié de %s PV/s pendant %s.",
     [](L l) -> N {
         return {hp(l.power), time(l.duration)};
     }},
    {K::aoe, "Soigne tout le groupe de %s PV.", [](L l) -> N { return {hp(l.power)}; }},
    {K::shield, "Protège un allié d'un bouclier de %s PV.", [](L l) -> N { return {hp(l.power)}; }},
    {K::invuln, "Rend tout le groupe invulnérable pendant %s.", [](L l) -> N { return {time(l.power)}; }},
    {K::revive, "Relève un allié tombé avec %s de ses PV.", [](L l) -> N { return {share(l.power)}; }},
    {K::party_hot, "Soigne tout le groupe de %s PV/s pendant %s.",
     [](L l) -> N {
         return {hp(l.power), time(l.duration)};
     }},
    {K::judgement, "Soigne tout le groupe de %s PV et inflige aux ennemis %s de leurs PV maximum.",
     [](L l) -> N {
         return {hp(l.power), share(JUDGEMENT_ENEMY_RATIO)};
     }},
    {K::party_shield, "Protège tout le groupe d'un bouclier de %s PV.", [](L l) -> N { return {hp(l.power)}; }},
    {K::cleanse, "Dissipe poison, étourdissement, anti-soin et malédiction sur un allié."},
    {K::interrupt, "Interrompt l'incantation d'un ennemi."},

    // The monk
    {K::life_palm, "Pendant %s, chacun de vos coups soigne l'allié le plus blessé de %s PV.",
     [](L l) -> N {
         return {time(l.duration), hp(l.power)};
     }},
    {K::chi_wave, "Soigne un allié de %s PV, puis rebondit vers le plus blessé en perdant %s à chaque rebond.",
     [](L l) -> N {
         return {hp(l.power), share(1 - CHI_WAVE_FALLOFF)};
     }},
    {K::transfer, "Donne %s de vos PV maximum à un allié, qui en reçoit %s.",
     [](L l) -> N {
         return {share(l.power), mult_text(TRANSFER_GAIN)};
     }},
    {K::guard, "Pendant %s, les coups destinés à un allié tombent sur vous, réduits de %s.",
     [](L l) -> N {
         return {time(l.duration), share(l.power)};
     }},
    {K::meditation, "Pendant %s, vous ne frappez plus et récupérez %s de vos PV et tout votre chi.",
     [](L l) -> N {
         return {time(l.duration), share(l.power)};
     }},
    {K::crane_flight, "Soigne tout le groupe de %s PV et dissipe ses maux.", [](L l) -> N { return {hp(l.power)}; }},
    {K::fists, "Pendant %s, vous frappez %s plus vite et chaque coup soigne l'allié le plus blessé de %s PV.",
     [](L l) -> N {
         return {time(FISTS_SECONDS), mult_text(FISTS_SPEED), hp(l.power)};
     }},
    {K::shell, "Pendant %s, le groupe subit %s de dégâts en moins.",
     [](L l) -> N {
         return {time(l.power), share(SHELL_RATIO)};
     }},

    // The bard
    {K::chord, "Soigne un allié de %s PV, %s de plus par seconde de mélodie, jusqu'à %s.",
     [](L l) -> N {
         double const step = CRESCENDO_PER_SECOND * (l.follows(SpecId::virtuoso) ? 2 : 1);
         return {hp(l.power), share(step), share(CRESCENDO_MAX)};
     }},
    {K::finale, "Arrête la mélodie et soigne tout le groupe de %s PV, plus le crescendo.",
     [](L l) -> N { return {hp(l.power)}; }},
    {K::solo, "Pendant %s, vos accords ne coûtent rien et n'ont pas de recharge.",
     [](L l) -> N { return {time(l.power)}; }},
    {K::hymn, "Pendant %s, la ballade et la marche jouent ensemble, sans mana.",
     [](L l) -> N { return {time(l.power)}; }},
    {K::charge, "Pendant %s, le groupe inflige %s de dégâts en plus et chaque coup soigne tout le monde.",
     [](L l) -> N {
         return {time(l.power), share(CHARGE_DAMAGE_BONUS)};
     }},

    // The druid
    {K::bloom, "Une floraison soigne un allié de %s PV/s pendant %s, jusqu'à %d sur le même allié.",
     [](L l) -> N {
         return {hp(l.power), time(l.duration), count(druid::bloom_max_stacks(l.her))};
     }},
    {K::shower, "Soigne tout le groupe de %s PV/s pendant %s, %s de plus sur qui porte une floraison.",
     [](L l) -> N {
         return {hp(l.power), time(l.duration), share(SHOWER_BLOOM_BONUS)};
     }},
    {K::bark, "Un allié subit %s de dégâts en moins pendant %s.",
     [](L l) -> N {
         return {share(l.power), time(l.duration)};
     }},
    {K::burst, "Consume les floraisons du groupe : chacune rend d'un coup ce qu'elle devait encore soigner, %s.",
     [](L l) -> N { return {mult_text(l.power)}; }},
    {K::forest, "Trois floraisons s'ouvrent sur chaque membre du groupe : %s PV/s chacune pendant %s.",
     [](L l) -> N {
         return {hp(l.power), time(l.duration)};
     }},
    {K::brambles,
     "Soigne tout le groupe de %s PV, laisse une floraison sur chacun et inflige aux ennemis %s de leurs PV maximum.",
     [](L l) -> N {
         return {hp(l.power), share(JUDGEMENT_ENEMY_RATIO)};
     }},
    {K::oak, "Soigne tout le groupe de %s PV ; une écorce retire à chacun %s des dégâts pendant %s.",
     [](L l) -> N {
         return {hp(l.power), share(BARK_THICK_RATIO), time(l.duration)};
     }},

    // The shaman
    {K::trance, "Pendant %s, vos totems agissent deux fois plus fort.", [](L l) -> N { return {time(l.power)}; }},
    {K::great_tide, "Soigne tout le groupe de %s PV et dresse un totem de pluie.",
     [](L l) -> N { return {hp(l.power)}; }},
    {K::quake, "Les ennemis cessent de frapper pendant %s. Un boss est seulement ralenti de %s.",
     [](L l) -> N {
         return {time(l.power), share(BOSS_SLOW_CAP)};
     }},
    {K::chain_lightning,
     "Un éclair frappe chaque ennemi pour %s dégâts, puis le groupe attaque %s plus vite pendant %s.",
     [](L l) -> N {
         return {hp(l.blow * l.power), share(CHAIN_HASTE), time(CHAIN_HASTE_SECONDS)};
     }},

    // The cartomancer
    {K::wheel, "Tire aussitôt une carte, qui sera un Grand arcane."},
    {K::world, "Pendant %s, tout le groupe reçoit la Force et le Chariot.", [](L l) -> N { return {time(l.power)}; }},
    {K::magician, "Joue les quatre arcanes d'un coup, chacun en Grand arcane."},

    // The hemomancer
    {K::blood_link, "Lie un allié, que %s de vos dégâts soignent ; ils vous soignent aussi, de %s.",
     [](L l) -> N {
         return {share(l.power), share(BLOOD_LIFESTEAL)};
     }},
    {K::bleed, "L'ennemi de tête saigne : %s dégâts en %s, dont %s vous reviennent en PV.",
     [](L l) -> N {
         return {hp(l.blow * l.power), time(l.duration), share(BLOOD_LIFESTEAL)};
     }},
    {K::pact, "Pendant %s, vos sorts ne coûtent rien et vous volez deux fois plus de vie.",
     [](L l) -> N { return {time(l.power)}; }},
    {K::scarlet_tide, "Soigne tout le groupe de %s PV ; pendant %s, la moitié de vos dégâts soigne aussi chacun.",
     [](L l) -> N {
         return {hp(l.power), time(SCARLET_TIDE_SECONDS)};
     }},
    {K::feast, "Draine %s PV à chaque ennemi et soigne d'autant chaque allié.",
     [](L l) -> N { return {hp(l.blow * l.power)}; }},
    {K::offering, "Vous perdez %s de vos PV et chaque allié reçoit un bouclier de trois fois cela.",
     [](L l) -> N { return {share(l.power)}; }},

    // The templar
    {K::consecration,
     "Pendant %s, le sol soigne chacun de %s PV/s et le groupe subit %s de dégâts en moins. S'éteint si vous tombez.",
     [](L l) -> N {
         return {time(l.duration), hp(l.power), share(CONSECRATION_RATIO)};
     }},
    {K::oath,
     "Vous lie à un héros : %s de ses coups passent sur vous, sans vous faire tomber, et vos soins sur lui gagnent "
     "%s. "
     "Le lien se rompt sous %s de vos PV.",
     [](L l) -> N {
         double const bonus = l.follows(SpecId::vow) ? VOW_HEAL_BONUS : OATH_HEAL_BONUS;
         return {share(l.power), share(bonus), share(OATH_BREAK_RATIO)};
     }},
    {K::sentence,
     "Frappe l'ennemi de tête pour %s dégâts et soigne le héros du serment, sinon le plus blessé, de %s PV.",
     [](L l) -> N {
         return {hp(l.blow * l.power), hp(l.blow * l.power * SENTENCE_HEAL_SHARE)};
     }},
    {K::rampart, "Pendant %s, le groupe subit %s de dégâts en moins. Coûte %d de Foi, pas de mana.",
     [](L l) -> N {
         return {time(l.power), share(RAMPART_RATIO), count(l.spell.faith)};
     }},
    {K::aegis, "Protège chaque héros d'un bouclier de %s PV. Coûte %d de Foi.",
     [](L l) -> N {
         return {hp(l.power), count(l.spell.faith)};
     }},
    {K::verdict, "Frappe chaque ennemi pour %s dégâts ; %s de chaque coup soigne tout le groupe. Coûte %d de Foi.",
     [](L l) -> N {
         return {hp(l.blow * l.power), share(VERDICT_HEAL_SHARE), count(l.spell.faith)};
     }},
    {K::eternal_vow,
     "Pendant %s, tout le groupe est lié : %s de tous les coups passent sur vous et vous ne pouvez pas tomber. "
     "Coûte %d de Foi.",
     [](L l) -> N {
         return {time(l.power), share(ETERNAL_VOW_SHARE), count(l.spell.faith)};
     }},

    // The alchemist
    {K::elixir, "Soigne tout le groupe de %s PV ; pendant %s, vos recettes font le double.",
     [](L l) -> N {
         return {hp(l.power), time(l.duration)};
     }},
    {K::panacea,
     "Soigne tout le groupe de %s PV et dissipe ses maux ; les %d prochains ingrédients déclenchent toutes leurs "
     "recettes.",
     [](L l) -> N {
         return {hp(l.power), count(PANACEA_CHARGES)};
     }},
    {K::opus, "Pendant %s, chaque ingrédient déclenche toutes ses recettes.",
     [](L l) -> N { return {time(l.power)}; }},
    {K::nitro, "Frappe chaque ennemi pour %s dégâts ; chacun perd %s d'action.",
     [](L l) -> N {
         return {hp(l.blow * l.power), time(NITRO_STUN_SECONDS)};
     }},

    // The chronomancer
    {K::rewind, "Rend à un allié ses meilleurs PV des %s passées, jamais moins qu'à présent, et le soigne de %s PV.",
     [](L l) -> N {
         return {time(chronomancer::rewind_seconds(l.her)), hp(l.power)};
     }},
    {K::hourglass,
     "Pendant %s, ce qu'un allié subit devient une dette, payée sur les %s suivantes. Un soin réduit d'abord la "
     "dette ; "
     "elle ne tue jamais.",
     [](L l) -> N {
         return {time(l.duration), time(DEBT_SECONDS)};
     }},
    {K::haste, "Pendant %s, le groupe attaque %s plus vite et vos incantations aussi.",
     [](L l) -> N {
         return {time(l.duration), share(l.power)};
     }},
    {K::stasis, "Fige un allié pendant %s : rien ne l'atteint, ni coup ni soin, et les ennemis changent de cible.",
     [](L l) -> N { return {time(l.duration)}; }},
    {K::echo, "Pendant %s, chaque soin se répète deux fois à %s, après 1 s et 2 s.",
     [](L l) -> N {
         return {time(l.duration), share(l.power)};
     }},
    {K::return_, "Le groupe retrouve ses meilleurs PV des %s passées et toutes vos recharges tombent à zéro.",
     [](L l) -> N { return {time(l.power)}; }},
    {K::loop, "Pendant %s, chaque soin se répète sur chaque allié à %s.",
     [](L l) -> N {
         return {time(l.power), share(LOOP_SHARE)};
     }},
    {K::time_stop, "Les ennemis ne bougent plus pendant %s. Un boss est seulement ralenti de %s.",
     [](L l) -> N {
         return {time(l.power), share(TIME_STOP_BOSS_SLOW)};
     }},

    // The weaver
    {K::thread,
     "Lie un héros au plus blessé des autres pendant %s : %s des coups passent de l'un à l'autre, et les soins "
     "refluent à %s.",
     [](L l) -> N {
         return {time(l.power), share(weaver::thread_share(l.her)), share(weaver::thread_heal_share(l.her))};
     }},
    {K::knot, "Protège un allié d'un bouclier de %s PV, %s de plus par fil qu'il tient.",
     [](L l) -> N {
         return {hp(l.power), share(KNOT_THREAD_BONUS)};
     }},
    {K::mend_all, "Soigne de %s PV chaque héros qui tient un fil, sinon la cible seule.",
     [](L l) -> N { return {hp(l.power)}; }},
    {K::weave, "Tend un fil de %s entre les deux héros les plus blessés.",
     [](L l) -> N { return {time(l.power_of(SpellId::thread))}; }},
    {K::scissors,
     "Coupe le plus ancien fil : %s des dégâts qu'il a partagés reviennent en soin, au moins %s PV, répartis entre "
     "ses "
     "bouts.",
     [](L l) -> N {
         return {share(SCISSORS_SHARED_RETURN * weaver::scissors_return_mult(l.her)), hp(l.power)};
     }},
    {K::web,
     "Pendant %s, tous les héros sont liés : chaque coup se répartit sur le groupe et nul ne tombe tant qu'un autre "
     "tient debout.",
     [](L l) -> N { return {time(l.power)}; }},
    {K::mend_web, "Soigne tout le groupe de %s PV et tend un fil entre les trois héros les plus blessés.",
     [](L l) -> N { return {hp(l.power)}; }},
    {K::great_cut,
     "Coupe tous les fils : %s des dégâts partagés reviennent en soin, au moins %s PV par fil, et les ennemis "
     "perdent %s "
     "d'action.",
     [](L l) -> N {
         return {share(l.power), hp(weaver::great_cut_least(l.her)), time(GREAT_CUT_HOLD_SECONDS)};
     }},

    // The necromancer
    {K::siphon, "L'ennemi de tête perd %s PV en %s, dont %s soignent l'allié le plus blessé. Rapporte une Âme.",
     [](L l) -> N {
         return {hp(l.power), time(l.duration), share(SIPHON_HEAL_SHARE)};
     }},
    {K::plague, "Pendant %s, chaque ennemi perd %s PV/s, dont %s soignent l'allié le plus blessé.",
     [](L l) -> N {
         return {time(l.duration), hp(l.power), share(PLAGUE_HEAL_SHARE)};
     }},
    {K::specter,
     "Un héros tombé se lève en spectre pendant %s : rien ne l'atteint et il frappe à %s de sa force, puis il "
     "retombe. "
     "Une résurrection le relève pour de bon. Coûte %d Âmes.",
     [](L l) -> N {
         return {time(l.power), share(necromancer::specter_power(l.her)), count(l.her.spells.spell_souls(l.spell))};
     }},
    {K::bone_ward, "Protège un allié d'un bouclier de %s PV ; qui le brise subit %s dégâts.",
     [](L l) -> N {
         return {hp(l.power), hp(l.blow * BONE_WARD_BREAK_BLOWS)};
     }},
    {K::cortege,
     "Pendant %s, chaque soin blesse aussi l'ennemi de tête de %s de sa valeur, et chaque ennemi tué soigne tout le "
     "groupe de %s PV. Coûte %d Âmes, pas de mana.",
     [](L l) -> N {
         return {
             time(l.power), share(CORTEGE_HURT_SHARE), hp(CORTEGE_KILL_POWER * l.her.healer.healing_multiplier()),
             count(l.her.spells.spell_souls(l.spell))};
     }},
    {K::dead_army,
     "Chaque héros tombé se lève en spectre pendant %s et chaque héros debout reçoit un bouclier de %s PV. "
     "Coûte %d Âmes.",
     [](L l) -> N {
         return {time(l.power_of(SpellId::specter)), hp(l.power), count(l.her.spells.spell_souls(l.spell))};
     }},
    {K::crow_swarm, "Pendant %s, chaque ennemi perd %s PV/s, dont %s soignent l'allié le plus blessé. Coûte %d Âmes.",
     [](L l) -> N {
         constexpr double USUAL_SECONDS = 4;
         double const seconds = l.spell.duration > 0 ? l.spell.duration : USUAL_SECONDS;
         return {time(seconds), hp(l.power), share(CROW_SWARM_HEAL_SHARE), count(l.her.spells.spell_souls(l.spell))};
     }},
    {K::reaping,
     "Consume toutes vos Âmes : chacune soigne tout le groupe de %s PV, et les ennemis perdent %s d'action. Il faut "
     "au "
     "moins 1 Âme.",
     [](L l) -> N {
         return {hp(l.power), time(REAPING_HOLD_SECONDS)};
     }},

    // The enchantress
    {K::empower, "Pendant %s, les héros enchantés attaquent %s plus vite et leurs enchantements font le double.",
     [](L l) -> N {
         return {time(l.power), share(enchantress::empower_haste(l.her))};
     }},
    {K::arsenal, "Pendant %s, chaque héros porte les trois lames.", [](L l) -> N { return {time(l.power)}; }},
    {K::eternal_forge, "Pendant %s, tous les enchantements font le double, et chacun repart pour %s.",
     [](L l) -> N {
         return {time(l.power), time(FORGE_SECONDS)};
     }},
    {K::steel_storm, "Chaque héros frappe %d fois d'un coup, et chaque coup déclenche son enchantement.",
     [](L l) -> N { return {count(l.power)}; }},
    {K::rune_bastion,
     "Pendant %s, les héros enchantés subissent %s de dégâts en moins et leurs boucliers ne s'usent pas.",
     [](L l) -> N {
         return {time(l.power), share(BASTION_RATIO)};
     }},

    // The illusionist
    {K::decoy,
     "Pendant %s, un leurre de la cible se tient devant le groupe avec %s de ses PV maximum et prend les coups.",
     [](L l) -> N {
         return {time(l.duration), share(l.power)};
     }},
    {K::mirror, "Pendant %s, la cible subit %s de dégâts en moins et renvoie %s de chaque coup.",
     [](L l) -> N {
         return {time(l.duration), share(MIRROR_GUARD_RATIO), share(l.power)};
     }},
    {K::mist, "Pendant %s, le groupe esquive %s des coups, moitié moins contre un boss.",
     [](L l) -> N {
         return {time(l.duration), share(l.power)};
     }},
    {K::dodge, "Pendant %s, la cible esquive les coups qui la visent, %d au plus.",
     [](L l) -> N {
         return {time(l.duration), count(std::round(l.power))};
     }},
    {K::mirage,
     "Pendant %s, chaque héros a un leurre à %s de ses PV maximum, et chaque coup esquivé rend %s de ses PV à qui "
     "l'esquive.",
     [](L l) -> N {
         return {time(l.power), share(l.power_of(SpellId::decoy)), share(illusionist::mirage_heal_ratio(l.her))};
     }},
    {K::great_veil, "Pendant %s, le groupe esquive tous les coups, même ceux d'un boss.",
     [](L l) -> N { return {time(l.power)}; }},
    {K::mirror_hall, "Pendant %s, chaque héros renvoie tous les coups qu'il subit.",
     [](L l) -> N { return {time(l.power)}; }},
    {K::masked_ball,
     "Pendant %s, chaque héros a un leurre à %s de ses PV maximum, et tout ce qui vise le groupe frappe les leurres.",
     [](L l) -> N {
         return {time(l.power), share(BALL_DECOY_SHARE)};
     }},

    // The scribe
    {K::glyph_mend,
     "Un glyphe de %s soigne l'allié quand il passe sous %s de ses PV : %s PV. Écrit sur un allié déjà en dessous, "
     "il "
     "attend que celui-ci remonte. %d glyphes au plus par héros.",
     [](L l) -> N {
         return {
             time(GLYPH_SECONDS), share(scribe::glyph_mend_ratio(l.her)), hp(l.power),
             count(scribe::glyph_max(l.her))};
     }},
    {K::glyph_ward, "Un glyphe de %s réduit le prochain coup qui prendrait plus de %s des PV de l'allié : -%s.",
     [](L l) -> N {
         return {time(GLYPH_SECONDS), share(GLYPH_WARD_BLOW_RATIO), share(l.power)};
     }},
    {K::glyph_rise,
     "Un glyphe de %s relève aussitôt l'allié avec %s de ses PV s'il tombe, sauf si tout le groupe tombe. %d au plus "
     "dans le groupe.",
     [](L l) -> N {
         return {time(GLYPH_SECONDS), share(l.power), count(scribe::glyph_rise_max(l.her))};
     }},
    {K::quill, "Soigne un allié de %s PV et ranime ses glyphes pour %s.",
     [](L l) -> N { return {hp(l.power), time(GLYPH_SECONDS)}; }},
    {K::codex, "Déclenche tous les glyphes d'un coup à %s, sans les effacer.",
     [](L l) -> N { return {share(l.power)}; }},
    {K::great_book, "Écrit un glyphe de soin et un glyphe de garde sur chaque héros."},
    {K::eternal_seal, "Pendant %s, aucun héros ne peut passer sous 1 PV.", [](L l) -> N { return {time(l.power)}; }},
    {K::manuscript, "Pendant %s, chaque soin que vous lancez écrit aussi un glyphe de soin sur sa cible.",
     [](L l) -> N { return {time(l.power)}; }},
};

// A dragon says more of some spells that others have, too.
constexpr Sentence OF_DRAGONS[] = {
    {K::heal, "Soigne un allié de %s PV. En dragon : un souffle soigne tout le groupe de %s PV.",
     [](L l) -> N {
         return {hp(l.power), hp(l.power * DRAGON_BREATH_HEAL_SHARE * dragon::breath_power(l.her))};
     }},
    {K::shield, "Protège un allié d'un bouclier de %s PV. En dragon : tout le groupe, de %s PV.",
     [](L l) -> N {
         return {hp(l.power), hp(l.power * DRAGON_SCALE_ALL_SHARE)};
     }},
    {K::party_hot, "Soigne tout le groupe de %s PV/s pendant %s. En dragon : d'un coup, de %s PV.",
     [](L l) -> N {
         return {hp(l.power), time(l.duration), hp(l.power * DRAGON_WIND_MULT)};
     }},
    {K::wing_shelter, "Pendant %s, la cible subit %s de dégâts en moins. En dragon : tout le groupe, %s.",
     [](L l) -> N {
         return {time(l.duration), share(l.power), share(DRAGON_WING_ALL_RATIO)};
     }},
    {K::roar, "Pendant %s, les ennemis frappent %s moins fort et votre Souffle monte de %d.",
     [](L l) -> N {
         return {time(l.duration), share(l.power), count(DRAGON_BREATH_ROAR)};
     }},
    {K::metamorph,
     "Souffle plein : vous devenez dragon pendant %s. Vous passez devant, les ennemis vous frappent (un boss, une "
     "fois "
     "sur deux), vos écailles retirent %s des dégâts, vous ne passez pas sous 1 PV et vos soins deviennent des "
     "souffles "
     "sur tout le groupe.",
     [](L l) -> N {
         return {time(l.power), share(dragon::scales(l.her))};
     }},
    {K::solar_dragon, "Souffle plein : vous devenez dragon pendant %s, et vos souffles soignent deux fois plus.",
     [](L l) -> N { return {time(l.power)}; }},
    {K::bronze_dragon,
     "Souffle plein : vous devenez dragon pendant %s ; chaque coup que vous subissez protège le héros le plus blessé "
     "d'un "
     "bouclier de %s de sa valeur.",
     [](L l) -> N {
         return {time(l.power), share(DRAGON_BRONZE_SHARE)};
     }},
    {K::celestial_dragon,
     "Souffle plein : vous devenez dragon pendant %s ; les ennemis frappent %s moins vite et le groupe esquive %s "
     "des "
     "coups.",
     [](L l) -> N {
         return {time(l.power), share(DRAGON_CELESTIAL_SLOW), share(DRAGON_CELESTIAL_DODGE)};
     }},
};

std::string entangle_text(L l)
{
    Text const words = l.follows(SpecId::root)
        ? Text{"Des racines empêchent les deux ennemis les plus dangereux de frapper pendant %s. Un boss est "
               "seulement ralenti de %s."}
        : "Des racines empêchent l'ennemi le plus dangereux de frapper pendant %s. Un boss est seulement ralenti "
          "de %s.";
    return fill(words, {time(l.power), share(BOSS_SLOW_CAP)});
}

std::string melody_text(L l)
{
    double const upkeep = l.her.spells.spell_upkeep(l.spell);
    std::string const cost = upkeep > 0 ? fill("%s mana/s", {decimal(upkeep)}) : Words{"sans coût"}.str();
    std::string const text = l.spell.id == SpellId::ballad
        ? fill("Mélodie (%s) : tout le groupe récupère %s PV/s.", {cost, hp(l.power)})
        : l.spell.id == SpellId::march
        ? fill("Mélodie (%s) : tout le groupe subit %s de dégâts en moins.", {cost, share(l.power)})
        : fill("Mélodie (%s) : tout le groupe attaque %s plus vite.", {cost, share(l.power)});
    return text + Words{" Une seule mélodie à la fois : relancez-la pour l'arrêter."}.str();
}

std::string totem_text(L l)
{
    std::string text;
    switch (l.spell.id) {
    case SpellId::rain_totem:
        text = fill(
            "Pendant %s, toutes les %s, soigne chaque allié de %s PV.",
            {time(l.duration), time(TOTEM_PULSE_SECONDS), hp(l.power)});
        break;
    case SpellId::stone_totem:
        text = fill("Pendant %s, le groupe subit %s de dégâts en moins.", {time(l.duration), share(l.power)});
        break;
    case SpellId::wind_totem:
        text = fill("Pendant %s, le groupe attaque %s plus vite.", {time(l.duration), share(l.power)});
        break;
    case SpellId::fire_totem:
        text = fill(
            "Pendant %s, brûle chaque seconde l'ennemi de tête de %s dégâts.",
            {time(l.duration), hp(l.blow * l.power)});
        break;
    default: return std::string{l.spell.desc.str()};
    }
    return text + Words{" Un totem de chaque élément à la fois ; il tient même si vous tombez."}.str();
}

std::string card_text(L l, double draw_seconds)
{
    std::string text;
    switch (l.spell.id) {
    case SpellId::strength:
        text = fill("Un héros frappe %s plus fort pendant %s.", {share(l.power), time(l.duration)});
        break;
    case SpellId::chariot:
        text = fill("Un héros attaque %s plus vite pendant %s.", {share(l.power), time(l.duration)});
        break;
    case SpellId::tower: text = fill("Protège un héros d'un bouclier de %s PV.", {hp(l.power)}); break;
    case SpellId::sun:
        text = fill("Soigne tout le groupe de %s PV, le double en Grand arcane.", {hp(l.power)});
        break;
    default: return std::string{l.spell.desc.str()};
    }
    return text +
        fill(" Elle se joue quand vous l'avez en main (un tirage toutes les %s) ; toutes les %d cartes du même "
             "arcane, "
             "un Grand arcane touche tout le groupe.",
             {time(draw_seconds), l.follows(SpecId::arcana) ? GRAND_ARCANA_EVERY_ARCANA : GRAND_ARCANA_EVERY});
}

std::string vial_text(L l)
{
    Ingredient const ingredient = ingredient_of(l.spell.id);
    std::string text;
    switch (ingredient) {
    case Ingredient::life: text = fill("Soigne un allié de %s PV. Ingrédient Vie.", {hp(l.power)}); break;
    case Ingredient::stone:
        text = fill("Protège un allié d'un bouclier de %s PV. Ingrédient Pierre.", {hp(l.power)});
        break;
    case Ingredient::acid:
        text = fill(
            "L'ennemi de tête subit %s dégâts en %s. Ingrédient Acide.", {hp(l.blow * l.power), time(l.duration)});
        break;
    case Ingredient::ember:
        text =
            fill("La cible attaque %s plus vite pendant %s. Ingrédient Braise.", {share(l.power), time(l.duration)});
        break;
    default: return std::string{l.spell.desc.str()};
    }
    for (Recipe const& recipe : recipes())
        if (recipe.holds(ingredient))
            text += "\n" +
                fill("Avec %s : %s, %s.", {ingredient_name(recipe.partner(ingredient)), recipe.name, recipe.desc});
    return text;
}

std::string blade_text(L l)
{
    switch (l.spell.id) {
    case SpellId::blade_life:
        return fill(
            "Pendant %s, chaque coup du héros enchanté le soigne de %s de ses dégâts. Un enchantement par héros, "
            "jamais "
            "sur vous ; il tombe avec le héros.",
            {time(l.duration), share(l.power)});
    case SpellId::blade_guard:
        return fill(
            "Pendant %s, chaque coup du héros enchanté lui donne un bouclier de %s de ses dégâts, cumulé jusqu'à %s "
            "PV.",
            {time(l.duration), share(l.power * enchantress::shield_mult(l.her)), hp(enchantress::guard_cap(l.her))});
    case SpellId::blade_echo:
        return fill(
            "Pendant %s, chaque coup du héros enchanté soigne l'allié le plus blessé de %s de ses dégâts.",
            {time(l.duration), share(l.power)});
    default: return std::string{l.spell.desc.str()};
    }
}

std::string filled(Text words, Numbers const& numbers)
{
    return fill(words, {numbers[0], numbers[1], numbers[2], numbers[3]});
}

Sentence const* find(std::span<Sentence const> sentences, SpellKind kind)
{
    auto const found = std::find_if(
        sentences.begin(), sentences.end(), [kind](Sentence const& sentence) { return sentence.kind == kind; });
    return found == sentences.end() ? nullptr : &*found;
}

} // namespace

std::string spell_text(GameState const& state, Spell const& spell, double draw_seconds)
{
    Live const live{
        state, spell, state.spells.spell_power(spell), state.spells.spell_duration(spell),
        state.heroes.hero_dps(HeroId::healer) * HERO_ATTACK_INTERVAL};
    if (state.healer->healer_class == ClassId::dragon)
        if (Sentence const* const sentence = find(OF_DRAGONS, spell.kind))
            return filled(sentence->words, sentence->numbers(live));
    switch (spell.kind) {
    case K::melody: return melody_text(live);
    case K::totem: return totem_text(live);
    case K::card: return card_text(live, draw_seconds);
    case K::vial: return vial_text(live);
    case K::enchant: return blade_text(live);
    case K::entangle: return entangle_text(live);
    default: break;
    }
    Sentence const* const sentence = find(OF_ALL, spell.kind);
    if (!sentence)
        return std::string{spell.desc.str()};
    return filled(sentence->words, sentence->numbers ? sentence->numbers(live) : Numbers{});
}
