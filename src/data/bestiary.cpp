/*
 * Keeps the families of the book and writes the part of its text that depends on the game's
 * figures. A kill count becomes a tier through the thresholds in the family's row. For the
 * mechanics, each member of a family gets a line with the place where it is met, its hp and damage
 * with the boss factors applied, and its abilities; members with a signature get a second line.
 * Place and factors depend on the table that the enemy's row lies in: wave bosses, dungeon bosses
 * or neither. Texts are built anew at each call, and no state is kept between calls.
 */
#include "data/bestiary.h"

#include "data/dungeon.h"
#include "data/waves.h"
#include "words/numbers.h"

namespace {

using F = FamilyId;
using E = EnemyId;

// clang-format off
constexpr std::array FAMILIES{
    //             id            name                     portrait           kills for each tier
    BestiaryFamily{F::goblins,   "Gobelins",              E::goblin,         {25, 250, 2500},
        "Petits, verts, jamais seuls. Les sapeurs fabriquent leurs bombes eux-mêmes : on en croise peu de vieux.",
        "Interrompez la Nuée toxique du chaman. Le héros qui porte une bombe doit remonter à 90 % de PV avant l'explosion."},
    BestiaryFamily{F::slimes,    "Slimes",                E::slime,          {15, 150, 1500},
        "De la gelée qui a faim. On en trouve partout, surtout là où l'on vient de balayer.",
        "Le slime toxique empoisonne un coup sur deux. Purification dissipe le poison."},
    BestiaryFamily{F::skulls,    "Crânes",                E::skull,          {10, 100, 1000},
        "Ils ont perdu leur corps, pas leur rancune. Au donjon, un golem s'est bâti avec tout ce qu'ils ont laissé.",
        "La malédiction du crâne spectral passe d'un héros à l'autre : purifiez vite. Interrompez l'Avalanche d'os du golem."},
    BestiaryFamily{F::orcs,      "Orcs",                  E::orc,            {5, 60, 600},
        "Ils frappent d'abord. Ensuite aussi.",
        "L'écorcheur inflige l'anti-soin : purifiez sa victime avant de la soigner."},
    BestiaryFamily{F::mimics,    "Mimiques",              E::mimic,          {5, 60, 600},
        "Un coffre qui n'attendait que vous. Celui du donjon garde un trésor depuis si longtemps qu'il l'a mangé.",
        "Purification libère un héros étourdi. Quand le Gardien du coffre marque un héros, posez-lui un bouclier."},
    BestiaryFamily{F::deserters, "Déserteurs",            E::deserter,       {5, 60, 600},
        "D'anciens soldats du roi, partis avec leurs armes et sans leur solde. Depuis, ils la réclament aux passants.",
        "Le traqueur marque un héros, qui subit le double : posez-lui un bouclier. La Fiole d'huile du brigand se désamorce à 90 % de PV."},
    BestiaryFamily{F::beasts,    "Bêtes",                 E::wolf,           {15, 150, 1500},
        "Tout ce qui mord, pique ou gobe, de la forêt au marais. Au donjon, les rats se sont même donné un roi.",
        "Interrompez la Triple morsure de l'hydre et la Toile venimeuse de l'araignée-reine : elles empoisonnent tout le groupe. Le Roi des rats achève le plus blessé, remontez-le à temps."},
    BestiaryFamily{F::spirits,   "Esprits",               E::wisp,           {10, 100, 1000},
        "Des morts qui avaient encore quelque chose à dire. Les marais et les ruines en sont pleins.",
        "Leurs malédictions se propagent : purifiez le premier héros touché. Interrompez la Brume fétide du feu follet."},
    BestiaryFamily{F::trolls,    "Trolls",                E::troll,          {5, 60, 600},
        "Ils vivent dans les cavernes : les maisons ne tenaient pas. La plus grosse de la famille a préféré la vase.",
        "Le Coup de massue de l'ogre prend 60 % de leurs PV max à tous : interrompez-le. Après le Bourbier, purifiez l'anti-soin."},
    BestiaryFamily{F::demons,    "Démons",                E::boar,           {10, 100, 1000},
        "Les sangliers ouvrent la route, les diablotins la brûlent. Leur seigneur attend au bout du Néant.",
        "Le porteur d'une Braise maudite doit remonter à 90 % de PV. Gardez Interruption pour le Cataclysme du seigneur."},
    BestiaryFamily{F::golems,    "Gardiens de pierre",    E::gargoyle,       {5, 60, 600},
        "On les a taillés pour garder des palais. Les palais sont tombés, personne ne les a prévenus.",
        "La gargouille n'a aucune ruse, seulement du temps. Avant l'Effondrement du Ver des profondeurs, remontez tous les héros au-dessus de 50 % de PV : ils se le partagent."},
    BestiaryFamily{F::cults,     "Cultistes",             E::cultist,        {5, 60, 600},
        "Ils se réunissent masqués dans les ruines, pour ne pas se reconnaître au marché.",
        "Interrompez le nécromancien, sinon deux crânes se lèvent. Un bouclier protège le héros marqué. L'oracle et le sorcier vous réduisent au silence : soignez avant l'impact."},
    BestiaryFamily{F::knights,   "Garde du château",      E::royal_guard,    {5, 60, 600},
        "Le roi est déchu depuis longtemps. La relève, elle, n'est jamais venue.",
        "Interrompez la Volée de carreaux, qui frappe tout le groupe. Avant la Sentence royale, posez un bouclier sur votre héros de devant le plus solide."},
    BestiaryFamily{F::fire,      "Créatures du volcan",   E::salamander,     {5, 60, 600},
        "La lave les a faites et les tient au chaud. Le phénix, lui, recommence à chaque fois depuis les cendres.",
        "La Pluie de braises pose deux bombes : remontez les deux héros à 90 % de PV. Purifiez l'anti-soin de la salamandre."},
    BestiaryFamily{F::sands,     "Gardiens des sables",   E::mummy,          {5, 60, 600},
        "Ils veillent sur des tombeaux dont le nom s'est effacé. Le sphinx pose toujours sa question, mais frappe avant la réponse.",
        "Purifiez les Bandelettes maudites avant qu'elles se propagent. Le sphinx achève le plus blessé : n'en laissez traîner aucun."},
    BestiaryFamily{F::abyss,     "Créatures des abysses", E::siren,          {5, 60, 600},
        "En bas, il fait noir et quelqu'un chante. Personne n'est remonté pour dire si c'était juste.",
        "L'Étreinte du Kraken vous vise, vous : interrompez-la. Avant le Raz-de-marée, remontez tout le groupe au-dessus de 50 % de PV."},
    BestiaryFamily{F::heavens,   "Hôtes célestes",        E::herald,         {5, 60, 600},
        "Ils gardent les portes du ciel et tiennent la liste des invités. Vous n'y êtes pas.",
        "Interrompez la Trompette céleste. Posez un bouclier sur le héros que la roue regarde. Le Jugement de l'ange est une bombe : 90 % de PV la désamorcent."},
    BestiaryFamily{F::frost,     "Peuple des glaces",     E::yeti,           {5, 60, 600},
        "Le froid conserve tout, même la mauvaise humeur. Leur reine n'a pas souri depuis mille ans, de peur de se fendre.",
        "Interrompez la Morsure du froid et le Gel, ou purifiez le compagnon étourdi. Purification ôte aussi l'anti-soin du morse."},
    BestiaryFamily{F::void_,     "Créatures du Néant",    E::void_eye,       {5, 60, 600},
        "Rien ne vit dans le Néant. Les voici.",
        "Purifiez le héros que l'œil a maudit. Le rôdeur fond sur vous : interrompez-le, ou gardez vos propres PV hauts."},
    BestiaryFamily{F::jungle,    "Peuple de la jungle",   E::panther,        {5, 60, 600},
        "Ici, tout mange tout, et les plantes mangent le reste. Les lézards couronnent le dernier qui bouge encore.",
        "Un seul soin d'au moins 20 % de ses PV max libère un héros saisi par une plante. Interrompez les Spores du chaman. Le serpent achève le plus blessé : remontez-le à temps."},
    BestiaryFamily{F::forge,     "Forge des titans",      E::automaton,      {5, 60, 600},
        "Les titans sont partis, leur atelier tourne encore. Nul ne sait ce qu'il fabrique, lui non plus.",
        "Avant le marteau-pilon, remontez les héros de devant au-dessus de 80 % de PV : il leur fait moitié moins. Le Lingot ardent se désamorce à 90 %."},
    BestiaryFamily{F::crystal,   "Cœur de cristal",       E::crystal_beetle, {5, 60, 600},
        "Le cristal garde chaque lumière qui l'a traversé, et chaque visage. Cherchez bien : le vôtre y est déjà.",
        "Pendant la résonance, soignez un seul héros à la fois : un autre en profite. Interrompez les Pics de quartz et posez un bouclier sur le héros marqué."},
};
// clang-format on
static_assert(rows_match_ids(FAMILIES));

// Tells membership by address, not by id, so the enemy must be a reference to the row itself. A
// copy of a boss would lie outside the table, and member_line would describe it as a common enemy,
// without the boss factors.
bool is_in(std::span<Enemy const> table, Enemy const& enemy)
{
    return &enemy >= table.data() && &enemy < table.data() + table.size();
}

// An enemy of a zone with min_wave 12 gives the zone's name, then "dès la vague 12"; one without a
// zone gives the wave part alone.
std::string native_place(Enemy const& enemy)
{
    std::string const from = fill("dès la vague %d", {enemy.min_wave});
    return enemy.zone == ZoneId::none ? from : std::string{zone_def(enemy.zone).name.str()} + ", " + from;
}

// Names the waves where the boss stands, then his dungeon floor if he has one as well. The id is
// what links him to both.
std::string boss_place(Enemy const& boss)
{
    std::vector<int> const waves = boss_waves(boss.id);
    // The longer text reads three entries, so it is used only from three waves on; below that, the
    // first wave alone is named. Waves 10, 40, 70 and 100 would give "boss des vagues 10, 40,
    // 70…".
    std::string const place = waves.size() < 3 ? fill("boss de la vague %d", {waves.front()})
                                               : fill("boss des vagues %d, %d, %d…", {waves[0], waves[1], waves[2]});
    int const floor = dungeon_floor_of(boss.id);
    // Floor 0 means that he holds no floor of the dungeon, so the wave text stands alone.
    return floor == 0 ? place : place + fill(" et du donjon, étage %d", {floor});
}

// Finds the enemy's role first, because the role decides both the place and the factors, then
// writes everything as one line.
std::string member_line(Enemy const& enemy)
{
    // Copies, since the factors below are multiplied in for display and the table's row must keep
    // its plain figures.
    double hp = enemy.hp;
    double dps = enemy.dps;
    std::string place;
    // A wave boss who also holds a dungeon floor stays in this branch: his line shows the wave
    // figures, and boss_place only adds the floor.
    if (is_in(bosses(), enemy)) {
        hp *= BOSS_HP_MULT;
        dps *= BOSS_DPS_MULT;
        place = boss_place(enemy);
    } else if (is_in(dungeon_bosses(), enemy)) {
        // Dungeon bosses have an hp factor of their own but share the damage factor of the wave
        // bosses.
        hp *= DUNGEON_BOSS_HP_MULT;
        dps *= BOSS_DPS_MULT;
        place = fill("boss du donjon, étage %d", {dungeon_floor_of(enemy.id)});
    } else {
        place = native_place(enemy);
    }
    // The arguments fill the five %s in this order. The pattern puts nothing between damage and
    // abilities, so any separator has to come from ability_text; when that is empty, the line ends
    // at the damage.
    return fill(
        "%s (%s) : PV %s, dégâts %s%s",
        {enemy_name({enemy.id}), place, mult_text(hp), mult_text(dps), ability_text(enemy)});
}

} // namespace

std::span<BestiaryFamily const> bestiary()
{
    return FAMILIES;
}

BestiaryFamily const* find_family(FamilyId id)
{
    return find_row(FAMILIES, id);
}

// Counts the thresholds reached. They rise within each row, so the count is the tier: goblins need
// 25, 250 and 2500, and 300 kills pass two of them, which gives tier 2. Exactly 25 is enough for
// tier 1. The result runs from 0 to 3 and so fits the four entries of the header's bonus arrays.
int bestiary_tier_for(FamilyId id, int kills)
{
    int tier = 0;
    // A family without a row stays at tier 0, whatever the kills.
    if (BestiaryFamily const* const family = find_family(id))
        for (int needed : family->tiers)
            tier += kills >= needed;
    return tier;
}

// Lines come in the order of family_members, each signature right under its owner, and the rule
// that bosses share closes the list.
std::vector<std::string> bestiary_mechanics(FamilyId id)
{
    std::vector<std::string> lines;
    bool led = false;
    for (Enemy const* const member : family_members(id)) {
        lines.push_back(member_line(*member));
        // Members without a signature skip both the extra line and the flag, so they alone never
        // bring up the boss rule at the end.
        if (member->signature == Signature::none)
            continue;
        lines.push_back(signature_text(*member));
        led = true;
    }
    // Told once however many leaders the family has, and left out when it has none.
    // BOSS_PHASE_DAMAGE is a factor, so 1 is taken off to show only the extra: 1.5 would read as
    // 50 %. "Deux fois plus souvent" is written out in the text and follows no constant, so it has
    // to be edited by hand if that rule changes.
    if (led)
        lines.push_back(fill(
            "Boss : sous %d %% de PV, il frappe %d %% plus fort, incante deux fois plus souvent et "
            "appelle %d renforts.",
            {whole_percent(BOSS_PHASE_RATIO), whole_percent(BOSS_PHASE_DAMAGE - 1), BOSS_PHASE_ADDS}));
    return lines;
}
