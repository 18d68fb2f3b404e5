/*
 * Holds the table of lessons: for each its steps, the deed that makes it needless and, where
 * needed, a test of the game's state that says when it is useful. The tutor walks the table from
 * the top and begins the first lesson that is not done and whose test passes, so the order of the
 * entries is their priority. The step functions run when a lesson begins and may read the state to
 * choose their words. Beside the table stand the first steps of a new player and the introduction
 * to a healer class, which the tutor asks for directly.
 */
#include "screens/lessons/lesson_table.h"

#include "online/online.h"
#include "player/player.h"
#include "screens/game.h"
#include "screens/lessons/tutor.h"
#include "stage/box.h"

namespace {

using Steps = std::vector<LessonStep>;

constexpr int WALL_BUYS = 3;  // that the gold must pay to be worth a lesson
constexpr int MAIL_LEVEL = 5; // of the healer
constexpr int REPORT_LEVEL = 6;
constexpr int DRAWER_LEVEL = 8;
constexpr int GUILD_LEVEL = 15;
constexpr std::string_view TO_HEALER = "healer_square";
constexpr std::string_view TO_TEAM = "team_square";
constexpr std::string_view TO_CAMP = "icon_camp";
constexpr std::string_view TO_GUILD = "icon_guild";
constexpr std::string_view CHAT_FIELD = "chat_field";

// Puts a step in front that rings the healer's square and waits until that page is open; the step
// handed over follows as the second.
Steps to_the_altar(Text first, LessonStep second)
{
    return {{first, Deed::open_healer, {TO_HEALER}}, std::move(second)};
}

// --- Why the party keeps falling, and what would help ---

enum class Lever { none, healer, team, gear, talent, recruit };

// Picks one remedy, and the order decides: gold for three purchases comes before gear, gear before
// talents, talents before a recruit. A party that can pay three spell upgrades and also has a
// better weapon gets Lever::healer. The answer is worked out anew at each call, so it can change
// as gold is spent.
Lever wall_lever(GameState const& state)
{
    Upgrades const& upgrades = state.upgrades;
    if (upgrades.purse_pays(UpgradeScope::spells, WALL_BUYS) ||
        upgrades.purse_pays(UpgradeScope::attributes, WALL_BUYS))
        return Lever::healer;
    if (upgrades.purse_pays(UpgradeScope::party, WALL_BUYS))
        return Lever::team;
    if (state.gear.has_better_gear())
        return Lever::gear;
    if (state.talents.can_learn_any_talent())
        return Lever::talent;
    return state.party.has_affordable_recruit() ? Lever::recruit : Lever::none;
}

// Turns the lever into two steps, one that leads to the right place and one that says what to do
// there. It asks wall_lever() again instead of being told the result, so it must cope with every
// value, even none, which the lesson's test ruled out only for the moment it was made.
Steps wall_steps(Game const& game)
{
    GameState const& state = game.state;
    Text const healer =
        "Le groupe bute toujours sur la même vague. Il lui faut plus de force. Touchez le carré de votre "
        "soigneur, en haut à gauche de l'arène.";
    Text const team =
        "Le groupe bute toujours sur la même vague. Il lui faut plus de force. Touchez le carré de l'équipe.";
    // The tab comes first and the button second: the tutor rings the last name it can find, so the
    // ring stays on the tab until the button is on screen.
    auto const spend = [](std::string_view tab) {
        return LessonStep{
            "Le bouton « Dépenser » met tout l'or dans les améliorations, la moins chère d'abord.",
            Deed::buy,
            {tab, "bulk_upgrade"}};
    };
    switch (wall_lever(state)) {
    case Lever::healer: {
        // Lever::healer means that spells or attributes can be paid three times. If it is not the
        // spells it must be the attributes, and the ring goes to icon_mana.
        bool const spells = state.upgrades.purse_pays(UpgradeScope::spells, WALL_BUYS);
        return to_the_altar(healer, spend(spells ? "icon_spells" : "icon_mana"));
    }
    case Lever::team: return {{team, Deed::open_team, {TO_TEAM}}, spend("icon_team")};
    case Lever::gear:
        return {
            {"Le groupe bute toujours sur la même vague. Une meilleure arme l'attend. Touchez Camp, en bas, puis Le "
             "râtelier.",
             Deed::open_rack,
             {TO_CAMP, "camp_rack"}},
            {"« Équiper le meilleur » arme tout le groupe d'un coup. Le groupe repartira plus fort."}};
    case Lever::talent:
        // The second step names no widget, so it gets no ring; learning a talent moves it on.
        return to_the_altar(
            healer,
            {"Un point de talent vous attend dans Sorts. Apprenez un talent, le groupe repartira plus fort.",
             Deed::talent});
    case Lever::recruit:
        return {
            {team, Deed::open_team, {TO_TEAM}},
            {"Ouvrez Formation : une recrue vous attend en bas de la page. Le groupe repartira plus fort.",
             Deed::recruit,
             {"icon_formation"}}};
    default: return to_the_altar(healer, spend("icon_spells")); // read again later, when nothing is missing
    }
}

// --- The others ---

Steps spell_info(Game const&)
{
    // class_steps() takes the front of this list, so at least one step must stay here, and the
    // first must make sense on its own.
    return {{"Gardez le doigt sur un sort : sa fiche dit ce qu'il fait.", Deed::info, {"spell"}}};
}

Steps healer(Game const&)
{
    // Leaving the healer's page before the purchase sends the lesson back to its first step.
    // Leaving it during the closing words, which wait for nothing, ends the lesson.
    return {
        {"Votre or rend le groupe plus fort. Touchez le carré de votre soigneur, en haut à gauche de l'arène.",
         Deed::open_healer,
         {TO_HEALER}},
        {"Tout ce qui est à vous est ici : rangs des sorts, attributs. Achetez ce que l'or permet.",
         Deed::buy,
         {"icon_mana", "bulk_upgrade"}},
        {"Un point rouge sur le carré dira quand revenir. Fermez la page, le groupe vous attend."}};
}

Steps team(Game const&)
{
    // The second step goes on with whatever purchase is noted as Deed::buy; the deed does not say
    // whose upgrade it was.
    return {
        {"Vos compagnons aussi grandissent avec l'or. Touchez le carré de l'équipe.", Deed::open_team, {TO_TEAM}},
        {"« Dépenser » améliore tout le groupe, le moins cher d'abord. Chaque carte a aussi son bouton.",
         Deed::buy,
         {"icon_team", "bulk_upgrade"}},
        {"Aux niveaux 10 et 25, chaque compagnon choisit ici un atout gratuit."}};
}

Steps talents(Game const&)
{
    return to_the_altar(
        "Un point de talent ! Touchez le carré de votre soigneur.",
        {"Deux talents attendent sous chaque sort. Lisez-en un, apprenez-le : les points se déplacent gratuitement.",
         Deed::talent});
}

Steps gear(Game const&)
{
    // equip_best is ringed while the player reads, but pressing it is not awaited: only the
    // panel's button goes on, and leaving the rack ends the lesson.
    return {
        {"Un ennemi a laissé une arme. Touchez Camp, en bas, puis Le râtelier.",
         Deed::open_rack,
         {TO_CAMP, "camp_rack"}},
        {"« Équiper le meilleur » arme tout le groupe. Trois armes identiques en font une, avec une étoile de plus ; "
         "trois armes à 5 étoiles montent d'un rang.",
         Deed::none,
         {"equip_best"}}};
}

Steps relic(Game const&)
{
    // icon_relic stands alone in its step, so Tutor::page_to_come() names no page for it and the
    // ring has to show the way to the tab.
    return to_the_altar(
        "Le boss gardait des reliques : elles sont à vous pour toujours. Touchez le carré de votre soigneur, puis "
        "Reliques.",
        {"On porte un bâton, un grimoire et un talisman. Les prochains boss en laissent d'autres, la première fois.",
         Deed::none,
         {"icon_relic"}});
}

Steps challenges(Game const&)
{
    return {
        {"Le donjon est ouvert ! Touchez Défis, en bas.", Deed::open_challenges, {"icon_challenge"}},
        {"Le donjon et l'épreuve de la semaine se jouent à la main, sans gambits, et se classent."}};
}

Steps report(Game const&)
{
    // The journal opens as a popup over the fight, not as a page. Closing it during the second
    // step ends the lesson, as only reading is left.
    return {
        {"Que s'est-il passé dans le combat ? Touchez le carré du journal.", Deed::open_report, {"journal_square"}},
        {"Chaque vague laisse sa trace : retraites, boss, butin. Le combat attend pendant que vous lisez."}};
}

Steps drawer(Game const&)
{
    return {
        {"Des chiffres sans arrêter le combat : touchez la poignée sombre, au bord gauche de l'arène.",
         Deed::open_drawer,
         {"stats_handle"}},
        {"Dégâts, soins et dégâts subis, pour la vague ou la session. Touchez une barre pour son débit."}};
}

Steps journal(Game const&)
{
    return {
        {"Un objectif du jour est accompli. Touchez Camp, en bas, puis Le carnet.",
         Deed::open_journal,
         {TO_CAMP, "camp_journal"}},
        {"Quêtes, bestiaire, succès et saison sont ici. Un point rouge dit ce qui est à récupérer."}};
}

Steps recruit(Game const&)
{
    // The table gives this lesson Deed::recruit as found_by, though no step here waits for it.
    // Hiring marks the lesson as done, while steps already on screen stay until they are read or
    // left.
    return {
        {"Vous pouvez engager un compagnon. Touchez le carré de l'équipe.", Deed::open_team, {TO_TEAM}},
        {"Ouvrez Formation : les recrues sont en bas. Origines et rôles éveillent des synergies.",
         Deed::none,
         {"icon_formation"}}};
}

Steps mail(Game const&)
{
    return {
        {"Un corbeau a déposé une lettre. Touchez la boîte aux lettres.", Deed::open_mail, {"mail_square"}},
        {"Nouveautés et cadeaux arrivent ici. Ouvrez une lettre pour prendre son cadeau."}};
}

Steps chat(Game const&)
{
    // While the chat is open the tutor shows only a step whose first name is CHAT_FIELD, so the
    // second step must keep that name in front.
    return {
        {"D'autres joueurs discutent. Touchez Chat, dans le coin du combat.", Deed::open_chat, {"chat_feed"}},
        {"Écrivez en bas, puis Envoyer. Le combat continue : votre groupe reste sous vos yeux.",
         Deed::none,
         {CHAT_FIELD}}};
}

Steps guild(Game const&)
{
    return {
        {"Des guildes cherchent des soigneurs. Touchez Guilde, en bas.", Deed::open_guild, {TO_GUILD}},
        {"Rejoignez une guilde ouverte, ou fondez la vôtre. Un pointage par jour entraîne ses combattants et vous "
         "rapporte des éclats d'âme."}};
}

Steps check_in(Game const&)
{
    // One step for the whole way: the guild button is ringed until a widget called train can be
    // found, then that one.
    return {
        {"Votre guilde attend votre pointage du jour. Touchez Guilde, en bas, puis Entraîner sous le combattant de "
         "votre choix.",
         Deed::check_in,
         {TO_GUILD, "train"}}};
}

Steps gambits(Game const&)
{
    // Waits for the gambits page itself. Opening another page of the healer's place does not move
    // the step on, only the ring, from the square to the tab.
    return {
        {"Une règle lance déjà votre soin majeur quand un allié passe sous 50 % de PV. Touchez le carré de votre "
         "soigneur, puis Gambits.",
         Deed::open_gambits,
         {TO_HEALER, "icon_gambits"}},
        {"Une règle, c'est une condition puis un sort. Les règles jouent aussi pendant votre absence."}};
}

Steps well(Game const&)
{
    return {
        {"Le puits aux vœux est ouvert, et un vœu est à votre portée. Touchez Camp, en bas, puis le puits.",
         Deed::open_well,
         {TO_CAMP, "camp_well"}},
        {"Un vœu coûte des perles de lune et fait grandir un artefact. Tous ceux que vous avez agissent ensemble."}};
}

Steps den(Game const&)
{
    return {
        {"Vos perles de lune suffisent pour adopter un familier. Touchez Camp, en bas, puis La niche.",
         Deed::open_den,
         {TO_CAMP, "camp_den"}},
        {"Un familier à la fois vous suit au combat. Les perles le font grandir jusqu'au niveau 5."}};
}

Steps ascension(Game const& game)
{
    Steps steps{
        {"L'ascension est prête. Touchez le carré de votre soigneur, puis Ascension.",
         Deed::open_ascension,
         {TO_HEALER, "icon_ascension"}},
        {"Vous repartez de la vague 1 avec des éclats d'âme, qui achètent des pouvoirs durables. Plus loin vous êtes "
         "allé, plus il y en a."}};
    // Adds a third step if a class other than the one now played is unlocked. The break keeps it
    // to one: with four classes open the lesson still has three steps.
    for (ClassId const id : all_ids<ClassId>())
        if (id != game.state.healer->healer_class && game.state.ascension.healer_class_unlocked(id, true)) {
            steps.push_back(
                {"Votre prochaine vie peut changer de soigneur. Touchez une classe ouverte pour la choisir.",
                 Deed::none,
                 {"next_life"}});
            break;
        }
    return steps;
}

bool in_window(Game const& game, int from)
{
    // The window is half open: from 6 it takes levels 6 to 25, from 8 levels 8 to 27. A player
    // beyond it is no longer offered the lesson.
    constexpr int WINDOW = 20;
    int const level = game.state.healer->healer_level;
    return level >= from && level < from + WINDOW;
}

// Also if she has found her spells: their ranks cost mana, which grows with her attributes.
bool healer_can_grow(Game const& game)
{
    // Asks for a healer without a single upgrade and gold for at least one attribute. One purchase
    // of whatever kind makes the lesson needless.
    return game.state.healer->healer_upgrades == PerId<HealerUpgradeId, int>{} &&
        game.state.upgrades.purse_pays(UpgradeScope::attributes, 1);
}

bool team_can_grow(Game const& game)
{
    // The healer's own entry is passed over, as this asks about the companions. One upgrade on one
    // of them is enough to answer no.
    for (HeroId const hero : all_ids<HeroId>())
        if (hero != HeroId::healer && game.state.heroes->hero_upgrades[hero] != PerId<HeroUpgradeId, int>{})
            return false;
    // Here the gold must pay three purchases, where the healer's lesson is content with one.
    return game.state.upgrades.purse_pays(UpgradeScope::party, WALL_BUYS);
}

// clang-format off
constexpr Lesson LESSONS[] = {
    {"wall", "Bloqué sur une vague", false, {}, wall_steps, [](Game const& game) {
        // Being stuck is not enough: without a lever the lesson would have nothing to advise. It
        // also keeps quiet while an automatic upgrade is on.
        return game.tutor.party_is_stuck() && !game.state.upgrades.auto_upgrade_any_on() &&
            wall_lever(game.state) != Lever::none; }},
    {"spell_info", "La fiche d'un sort", false, Deed::info, spell_info},
    {"healer", "Renforcer le soigneur", false, {}, healer, healer_can_grow},
    {"team", "Renforcer les compagnons", false, {}, team, team_can_grow},
    {"talents", "Les talents", false, Deed::talent, talents, [](Game const& game) {
        return game.state.talents->talents.empty() && game.state.talents.can_learn_any_talent(); }},
    {"gear", "Les armes", false, Deed::open_rack, gear, [](Game const& game) {
        // Compared with an empty table, so one weapon on one hero already makes the lesson
        // needless.
        return game.state.gear->equipment == PerId<HeroId, int>{} && game.state.gear.has_better_gear(); }},
    {"relic", "Les reliques", false, {}, relic, [](Game const& game) {
        return game.state.lessons->relics_seen.empty() && game.state.lessons.has_unseen_relic(); }},
    {"challenges", "Les défis", true, Deed::open_challenges, challenges, [](Game const& game) {
        return game.state.dungeon.dungeon_notice() && game.state.stats[StatId::dungeon_floors] == 0; }},
    {"report", "Le journal de combat", true, Deed::open_report, report, [](Game const& game) {
        return in_window(game, REPORT_LEVEL); }},
    {"drawer", "Les chiffres du combat", true, Deed::open_drawer, drawer, [](Game const& game) {
        return in_window(game, DRAWER_LEVEL); }},
    {"journal", "Le carnet", true, Deed::open_journal, journal, [](Game const& game) {
        return game.state.quests.has_claimable_daily(); }},
    {"recruit", "Recruter un compagnon", false, Deed::recruit, recruit, [](Game const& game) {
        // A roster of exactly the base size still qualifies, one hero more does not.
        return game.state.party->owned_heroes.size() <= BASE_PARTY_SLOTS && game.state.party.has_affordable_recruit(); }},
    {"mail", "Le courrier", true, Deed::open_mail, mail, [](Game const& game) {
        return game.state.healer->healer_level >= MAIL_LEVEL && game.player.profile.mail.unread_mail() > 0; }},
    {"chat", "Le chat", true, Deed::open_chat, chat, [](Game const& game) {
        // game.online may be null, so it is tested before anything behind it is read. Without a
        // line in the world chat there is no talk to point to yet, and the lesson waits.
        return game.online && game.online->chat.joined() && !game.online->chat.world.lines().empty(); }},
    {"guild", "Les guildes", true, Deed::open_guild, guild, [](Game const& game) {
        // Unlike the windows above, this level has no upper end: at 15 or 60 the lesson comes up
        // as long as the player has a name but no guild.
        return game.online && game.state.healer->healer_level >= GUILD_LEVEL && !game.online->guild.state().guild &&
            !game.online->guild.is_offline() && !game.player.profile->player_name.empty(); }},
    {"checkin", "Le pointage de guilde", true, Deed::check_in, check_in, [](Game const& game) {
        return game.online && game.online->guild.can_check_in(); }},
    {"gambits", "Les gambits", false, Deed::open_gambits, gambits, [](Game const& game) {
        return game.state.gambits.gambit_slot_count() > 0 && game.state.lessons->gambit_slots_seen == 0; }},
    {"well", "Le puits aux vœux", true, Deed::open_well, well, [](Game const& game) {
        return game.state.well->artifacts == PerId<BoonId, int>{} && game.state.well.can_wish(); }},
    {"den", "La niche", true, Deed::open_den, den, [](Game const& game) {
        return game.state.familiars.familiar_notice() == FamiliarNotice::adopt &&
            game.state.familiars->familiars == PerId<FamiliarId, int>{}; }},
    {"ascension", "L'ascension", false, Deed::open_ascension, ascension, [](Game const& game) {
        return game.state.ascension->ascensions == 0 && game.state.ascension.can_ascend(); }},
};
// clang-format on

} // namespace

std::span<Lesson const> all_lessons()
{
    // The array is constant and lives as long as the program, so the span, and pointers from
    // find_lesson(), may be kept.
    return LESSONS;
}

Lesson const* find_lesson(std::string_view id)
{
    // Gives null for ids outside the table, among them those that begin with "class:". Finished
    // lessons are recorded by id, so renaming one makes it new again for players who had done it.
    for (Lesson const& lesson : LESSONS)
        if (lesson.id == id)
            return &lesson;
    return nullptr;
}

std::vector<LessonStep> first_steps()
{
    // The tutorial's progress is stored as an index into this list, with 1 for the spell. Adding
    // or moving a step changes what a returning player is shown.
    return {
        {"Votre groupe se bat tout seul. Vous êtes le soigneur : touchez un héros blessé pour lui rendre des PV.",
         Deed::tap,
         {"hero"}},
        {"Votre soin majeur est en bas. Touchez-le : il soigne le plus blessé. Glissez-le sur un héros pour choisir.",
         Deed::cast,
         {"spell"}},
        {"Le mana revient lentement. Gardez-en pour les coups durs.", Deed::none, {"mana"}}};
}

std::vector<LessonStep> class_steps(Game const& game)
{
    HealerClass const& plays = game.state.healer.healer_class_def();
    // The sentence is joined into a finished string here, so it cannot follow a change of
    // language; the tutor begins the lesson anew for that.
    std::string const text = fill("Nouvelle vie : %s.", {plays.name}) + " " + std::string{plays.tagline.str()} +
        ". " + std::string{plays.desc.str()};
    return {{text}, spell_info(game).front()};
}

bool only_in_the_fight(Deed deed)
{
    // These deeds need the arena itself. While a page, a popup or the chat lies over the fight,
    // the tutor hides the steps that wait for them.
    return deed == Deed::tap || deed == Deed::cast || deed == Deed::info;
}

bool speaks_of_chat(LessonStep const& step)
{
    // Only the first name is compared. A step without widgets has an empty one there, which does
    // not match.
    return step.point[0] == CHAT_FIELD;
}
