#include "screens/raid/raid_news.h"

#include "look/sound_effects.h"
#include "online/online.h"
#include "online/raid_client.h"
#include "player/player.h"
#include "screens/game.h"
#include "screens/navigation.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/stage.h"

namespace {

struct Farewell {
    std::string_view why;
    Text words;
};
constexpr Text LOST = "Connexion au raid perdue : rejoignez-le à nouveau depuis la page Guilde.";
constexpr Farewell FAREWELLS[] = {
    {"left", LOST},
    {"lost", LOST},
    {"full", "Ce défi en duo est déjà complet ou commencé."},
    {"expired", "Le ticket a expiré : demandez-en un autre depuis la page Guilde."},
    {"over", "Ce raid est déjà terminé."},
    {"update", "Mettez le jeu à jour pour rejoindre le raid."},
    {"lobby_timeout", "La salle d'attente s'est fermée : sonnez à nouveau du cor."},
};

std::string farewell(std::string_view why)
{
    if (why == "offline")
        return fill("Hors ligne : %s", {Text{"le serveur du raid ne répond pas."}});
    for (Farewell const& each : FAREWELLS)
        if (each.why == why)
            return std::string{each.words.str()};
    return fill("Le serveur du raid a refusé l'entrée (%s).", {why});
}

std::string joined_names(std::vector<std::string> const& names)
{
    std::string all;
    for (std::string const& name : names)
        all += (all.empty() ? "" : ", ") + name;
    return all;
}

} // namespace

RaidNews::RaidNews(Game& game) : game_{game}
{
    RaidClient& raid = *game.raid;
    connections_ = {
        game.online->guild.raid_opened.connect([this](RaidEntrance const& way) { enter(way); }),
        raid.joined.connect([this] { has_joined(); }),
        raid.player_came.connect([this](PlayerCame const& who) {
            Text const words =
                who.left ? Text{"%s a quitté le raid (%d présent%s)."} : "%s rejoint le raid (%d présent%s).";
            game_.toasts.say(fill(words, {who.name, who.players, plural(who.players)}));
        }),
        raid.ready_failed.connect([this](ReadyFailed const& failed) {
            game_.toasts.say(
                fill("Tout le monde n'était pas prêt : %s. Le chef peut relancer.", {joined_names(failed.missing)}));
        }),
        raid.started.connect([this] { has_started(); }),
        raid.moved.connect([this] { game_.stage.refresh(); }), // else some pictures of the fight were never drawn
        raid.finished.connect([this](RaidReport const& report) { has_finished(report); }),
        raid.ended.connect([this](std::string_view why) { has_ended(why); }),
    };
}

void RaidNews::enter(RaidEntrance const& way)
{
    ClassId const plays = game_.player.profile.raid_healer_class(game_.state);
    IdList<SpellId> const& picks = game_.player.profile->raid_spells;
    game_.raid->join(way.url, way.pass, {plays, {picks.begin(), picks.end()}, game_.state.looks.wears_skin(plays)});
}

void RaidNews::has_joined()
{
    if (game_.raid->state() != RaidClient::State::fighting) {
        game_.toasts.say("Connecté au raid : le chef le lance quand tout le monde est là.");
        return void(game_.go.open(RAID_PAGE));
    }
    game_.toasts.say("Raid en cours : à vos soins !");
    game_.go.open(FIGHT_PAGE);
}

void RaidNews::has_started()
{
    game_.sounds.play("encounter");
    game_.toasts.say(fill(
        "Le raid commence : %d s pour abattre le %s !",
        {game_.fight.raid.seconds, enemy_name({raid_monster().id, false})}));
    game_.go.open(FIGHT_PAGE);
}

void RaidNews::has_finished(RaidReport const& report)
{
    game_.sounds.play(report.won ? "level" : "fail");
    if (report.won)
        game_.toasts.say(fill("%s vaincu !", {enemy_name({raid_monster().id, false})}));
    else
        game_.toasts.say(report.held ? Text{"Le groupe a tenu"} : "Groupe vaincu");
    game_.online->guild.refresh();
}

void RaidNews::has_ended(std::string_view why)
{
    if (why != "busy") // the guild's page counts the seconds
        game_.toasts.say(farewell(why));
    game_.online->guild.refresh();
}
