/*
 * Turns what the guild reports through its signals into toasts, with a sound when shards are paid.
 * The constructor makes the connections and the object holds them, so the telling lasts as long as
 * it does. A failure arrives as a short reason: has_failed looks it up in REFUSALS, why_not fits
 * the words to the act, and afterwards the guild is refreshed or the player asked for a name where
 * the reason calls for it.
 */
#include "screens/guild/guild_news.h"

#include "online/online.h"
#include "online/online_play.h"
#include "screens/game.h"
#include "screens/navigation.h"
#include "screens/player_name.h"
#include "screens/toasts.h"
#include "stage/sound.h"

namespace {

struct Refusal {
    std::string_view reason;
    Text words;
    bool look_again = false; // the page shows something else than the website
};
// The words of "kicked" and "too_soon" hold a %d for a number of days, which why_not fills in. It
// passes the days of a class change for every reason but "kicked", so a new entry with another
// number needs a case there.
constexpr Refusal REFUSALS[] = {
    {"offline", "Le site ne répond pas : réessayez plus tard."},
    {"server", "Le site a refusé la demande."},
    {"no_name", "Choisissez d'abord un nom de joueur."},
    {"shards", "Il vous manque des éclats pour fonder une guilde."},
    {"side_run", "Terminez l'épreuve ou le donjon en cours pour fonder une guilde."},
    {"already_member", "Vous êtes déjà dans une guilde.", true},
    {"cooldown", "Un jour d'attente après avoir quitté une guilde.", true},
    {"unknown_code", "Aucune guilde n'a ce code."},
    {"unknown_guild", "Cette guilde n'existe plus."},
    {"full", "Cette guilde est complète."},
    {"banned", "Ce nom de guilde n'est pas autorisé."},
    {"taken", "Ce nom de guilde est déjà pris."},
    {"already", "Déjà pointé aujourd'hui."},
    {"joined_today", "Le pointage ouvre le lendemain de votre arrivée.", true},
    {"kicked", "Cette guilde vous a exclu : %d jours d'attente avant d'y revenir.", true},
    {"closed", "Cette guilde est fermée : il faut son code pour la rejoindre.", true},
    {"too_soon", "Ce combattant a changé de classe il y a moins de %d jours."},
    {"poor", "Pas assez de blasons."},
    {"same_class", "Cette classe est déjà dans l'équipe."},
    {"max", "Amélioration au maximum."},
    {"no_raid", "Le cor n'a pas sonné : le raid n'est pas ouvert."},
    {"no_member", "Personne de la guilde à inviter."},
};
constexpr Refusal ANY{"", "La demande n'a pas abouti."};

std::string no_raid_server()
{
    return fill("Hors ligne : %s", {Text{"le serveur du raid ne répond pas."}});
}

std::string why_not(GuildAct act, Refusal const& refusal, GuildRules const& rules)
{
    // The same reason means different things for different acts: "full" is a guild without places
    // in the table, but a raid's room here. This must come before the next test, which would
    // otherwise swallow it.
    if (act == GuildAct::enter_raid && refusal.reason == "full")
        return std::string{Words{"Salle complète"}.str()};
    // Entering a raid gives one general answer for the remaining reasons, except "no_raid", which
    // keeps its own words from the table.
    if (act == GuildAct::enter_raid && refusal.reason != "no_raid")
        return std::string{Words{"Le raid n'a pas pu s'ouvrir : réessayez dans un instant."}.str()};
    if (refusal.reason == "max" && act == GuildAct::buff)
        return std::string{Words{"Ce bonus court déjà trois jours."}.str()};
    return fill(refusal.words, {refusal.reason == "kicked" ? rules.kick_days : rules.class_change_days});
}

} // namespace

GuildNews::GuildNews(Game& game) : game_{game}
{
    Guild& guild = game.online->guild;
    // Serves both payments and passes over zero or fewer shards without sound or words. The two
    // connections copy it, so it may be used after the constructor has returned.
    auto const paid = [this](int shards, std::string const& words) {
        if (shards <= 0)
            return;
        game_.sounds.play(SoundId::loot);
        game_.toasts.say(words);
    };
    connections_ = {
        guild.lost.connect([this](std::string const& name) {
            game_.toasts.say(fill("Vous n'êtes plus dans la guilde %s.", {name}));
        }),
        guild.failed.connect([this](GuildAct act, std::string const& reason) { has_failed(act, reason); }),
        guild.objective_paid.connect([paid](int shards) {
            paid(shards, fill("Objectif de la semaine : +%d éclat%s d'âme.", {shards, plural(shards)}));
        }),
        guild.pot_paid.connect([paid](int shards, int days) {
            paid(
                shards,
                fill(
                    "Cagnotte de la guilde : +%d éclat%s d'âme (%d jour%s).",
                    {shards, plural(shards), days, plural(days)}));
        }),
        guild.invitation_signed.connect([this](SignedTicket const& pass) {
            if (!game_.play->call(pass))
                game_.toasts.say(no_raid_server());
        }),
    };
}

void GuildNews::has_failed(GuildAct act, std::string const& reason)
{
    if (act == GuildAct::look && (reason == "offline" || game_.go.page().place != Place::guild))
        return; // the page says so, or nobody asked
    Guild& guild = game_.online->guild;
    auto const found = std::find_if(std::begin(REFUSALS), std::end(REFUSALS), [&reason](Refusal const& refusal) {
        return refusal.reason == reason;
    });
    Refusal const& refusal = found == std::end(REFUSALS) ? ANY : *found;
    // "no_server" is not in the table, so refusal is ANY for it; its words come from
    // no_raid_server instead.
    game_.toasts.say(reason == "no_server" ? no_raid_server() : why_not(act, refusal, guild.state().rules));
    // These failures suggest that the state held here is out of date, so it is asked for again
    // after the toast.
    if (refusal.look_again || act == GuildAct::open)
        guild.refresh();
    if (reason == "no_name") // none, or one that the website does not allow
        ask_player_name(game_);
}
