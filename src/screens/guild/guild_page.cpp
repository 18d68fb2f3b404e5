// The player's guild, and the way into its raid.
#include "look/marks.h"
#include "look/styles.h"
#include "online/online.h"
#include "online/raid_client.h"
#include "player/player.h"
#include "player/profile.h"
#include "screens/game.h"
#include "screens/navigation.h"
#include "screens/pages.h"
#include "screens/toasts.h"
#include "stage/widgets.h"

namespace {

constexpr Text NOBODY_ANSWERS = "Le site ne répond pas : réessayez plus tard.";

struct Refusal {
    std::string_view reason;
    Text words;
};
constexpr Refusal REFUSALS[] = {
    {"no_name", "Choisissez d'abord un nom de joueur."},
    {"already_member", "Vous êtes déjà dans une guilde."},
    {"unknown_guild", "Cette guilde n'existe plus."},
    {"full", "Cette guilde est complète."},
    {"banned", "Ce nom de guilde n'est pas autorisé."},
    {"taken", "Ce nom de guilde est déjà pris."},
    {"no_raid", "Le cor n'a pas sonné : le raid n'est pas ouvert."},
};

Text why_not(Answer const& answer)
{
    if (answer.kind == Answer::Kind::offline)
        return NOBODY_ANSWERS;
    std::string const reason = answer.reason();
    for (Refusal const& refusal : REFUSALS)
        if (refusal.reason == reason)
            return refusal.words;
    return reason.empty() ? Text{"Le site a refusé la demande."} : "La demande n'a pas abouti.";
}

std::string spell_names(ClassId healer_class, std::vector<SpellId> const& spells)
{
    HealerClass const* const plays = find_class(healer_class);
    if (!plays) // a newer server may know others
        return {};
    std::string names;
    for (Spell const& spell : plays->spells)
        if (std::find(spells.begin(), spells.end(), spell.id) != spells.end())
            names += (names.empty() ? "" : " · ") + std::string{spell.name.str()};
    return names;
}

void waiting_room(Box& page, RaidClient& raid)
{
    heading(page, "Salle d'attente");
    Lobby const& lobby = raid.lobby();
    if (lobby.check)
        page.text(fill("%d s pour répondre", {static_cast<int>(std::ceil(lobby.check->left))}), STATUS);
    for (LobbySeat const& seat : lobby.players) {
        Box& row = page.key(seat.player).column(STRIP);
        Box& line = row.row();
        line.text(seat.name, ROW_TITLE).grow();
        line.text(!seat.here ? Text{"Parti"} : seat.ready ? Text{"Prêt"} : "En attente…", VALUE);
        row.text(spell_names(seat.class_id, seat.kept), CAPTION);
    }
    LobbySeat const* const mine = raid.my_seat();
    if (lobby.check && mine && !mine->ready)
        page.button("Prêt !", large(MAIN_BUTTON), [&raid] { raid.ready(); }).name("ready");
    else if (raid.is_leader() && !lobby.check)
        page.button("Lancer le raid", large(MAIN_BUTTON), [&raid] { raid.start(); }).name("start_raid");
    for (ChatLine const& said : raid.chat())
        page.text(said.name + " : " + said.text, DETAIL);
    page.button("Quitter", SECOND_BUTTON, [&raid] { raid.leave(); });
}

void own_guild(Box& page, Game& game)
{
    Guild& guild = game.online->guild;
    GuildState const& state = guild.state();
    heading(page, state.guild->name);
    for (GuildMember const& member : state.members)
        page.key(member.id).text(member.name + (member.online ? " ●" : ""), BODY);
    heading(page, "Raid");
    if (state.raid && !state.raid->result) {
        page.text(fill("Colosse niv. %d", {state.raid->level}), DETAIL);
        page.button(
                "Rejoindre le raid", large(MAIN_BUTTON),
                [&game, &guild] {
                    if (game.state.waves.side_run_active())
                        return game.toasts.say("Terminez l'épreuve ou le donjon en cours avant le raid.");
                    guild.enter_raid();
                })
            .name("enter_raid");
    } else {
        page.button("Sonner le cor", large(MAIN_BUTTON), [&guild] { guild.open_raid(); }).name("open_raid");
    }
}

void no_guild(Box& page, Game& game)
{
    Guild& guild = game.online->guild;
    if (game.player.profile->player_name.empty())
        return void(
            page.button("Choisir un nom de joueur", large(MAIN_BUTTON), [&game] { game.go.open(SETTINGS_PAGE); }));
    for (GuildLine const& open : guild.state().guilds)
        page.key(open.id).button(
            fill("Rejoindre %s (%d)", {open.name, open.members}), large(SECOND_BUTTON),
            [&guild, id = open.id] { guild.join(id); });
    page.button(
            "Fonder une guilde", large(MAIN_BUTTON),
            [&guild, &game] { guild.found("Guilde de " + game.player.profile->player_name); })
        .name("found_guild");
}

void guild_page(Box& page, Game& game)
{
    if (!game.online)
        return void(page.text(NOBODY_ANSWERS, STATUS));
    Guild& guild = game.online->guild;
    Connection& refused = page.keep<Connection>();
    if (!refused)
        refused = guild.failed.connect([&game](Answer const& answer) { game.toasts.say(why_not(answer)); });
    if (page.is_new() && !guild.is_asking())
        guild.refresh();
    if (guild.is_offline())
        page.text(NOBODY_ANSWERS, STATUS);
    if (game.raid->state() == RaidClient::State::waiting)
        waiting_room(page, *game.raid);
    else if (game.raid->state() == RaidClient::State::fighting)
        page.text("Raid en cours : à vos soins !", STATUS);
    else if (guild.state().guild)
        own_guild(page, game);
    else if (guild.is_known())
        no_guild(page, game);
}

} // namespace

Page const GUILD_PAGE{
    .name = "Guilde",
    .icon = {"icon_guild"},
    .place = Place::guild,
    .columns = 1,
    .show = guild_page,
};
