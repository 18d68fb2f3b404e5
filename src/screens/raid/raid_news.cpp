/*
 * Ties the signals of the raid's room, the chat and the guild to what she sees and hears, and
 * passes on to DuoNews whatever belongs to a duo. A call to the raid is kept until the guild's
 * state confirms that the raid is open; then a card leads to join(), the choice of spells and the
 * request for a ticket. During the fight each move records who stands, because the scene at the
 * end is made from that record. When the connection ends, she gets either a farewell or a quick
 * way back.
 */
#include "screens/raid/raid_news.h"

#include "battle/fight_view.h"
#include "battle/hero_looks.h"
#include "data/skins.h"
#include "look/figures.h"
#include "look/sound_effects.h"
#include "look/sprites.h"
#include "look/styles.h"
#include "online/online.h"
#include "online/online_play.h"
#include "player/player.h"
#include "screens/arena_tools.h"
#include "screens/board/run_recap.h"
#include "screens/board/side_runs.h"
#include "screens/chat/chat_panel.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/journal.h"
#include "screens/navigation.h"
#include "screens/raid/duo_news.h"
#include "screens/raid/invitations.h"
#include "screens/raid/spell_pick.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/stage.h"
#include "stage/widgets.h"
#include "words/lists.h"
#include "words/numbers.h"

namespace {

constexpr float RETURN_SECONDS = 20; // in which one touch leads back

struct Farewell {
    std::string_view why;
    Text words;
    Text in_duo{}; // none: the same
};
// The third text is given only where a duo needs other words than the raid.
constexpr Farewell FAREWELLS[] = {
    {"full", "Salle complète", "Ce défi en duo est déjà complet ou commencé."},
    {"expired", "Le ticket a expiré : demandez-en un autre depuis la page Guilde."},
    {"over", "Ce raid est déjà terminé."},
    {"busy", "Le serveur du raid est plein pour le moment. Réessayez dans quelques minutes."}, // of a duo
    {"update", "Mettez le jeu à jour pour rejoindre le raid."},
    {"lobby_timeout", "La salle d'attente s'est fermée : sonnez à nouveau du cor.",
     "La salle d'attente du duo s'est fermée : invitez à nouveau votre ami."},
};

std::string farewell(std::string_view why, bool duo)
{
    if (why == "offline")
        return fill("Hors ligne : %s", {Text{"le serveur du raid ne répond pas."}});
    for (Farewell const& each : FAREWELLS)
        if (each.why == why)
            return std::string{(duo && !each.in_duo.empty() ? each.in_duo : each.words).str()};
    // A reason that the table lacks is shown as it came, so she has at least something to pass on.
    return fill("Le serveur du raid a refusé l'entrée (%s).", {why});
}

std::string monster()
{
    return fill("%s", {enemy_name({raid_monster().id, false})});
}

Words outcome(RaidReport const& report)
{
    // won is asked first; held means that the time ran out before the monster fell.
    return report.won ? Words{fill("%s vaincu !", {monster()})}
        : report.held ? Words{"Le groupe a tenu"}
                      : Words{"Groupe vaincu"};
}

} // namespace

// An empty text means that she may enter. Hindrances without a case here also give an empty text,
// so a new one lets her in until it gets its own words.
Text why_not_enter(Game const& game, bool duo)
{
    switch (game.play->hindrance()) {
    case Hindrance::with_others: return FINISH_RAID_FIRST;
    case Hindrance::side_run:
        return duo ? Text{"Terminez l'épreuve ou le donjon en cours avant le défi en duo."}
                   : "Terminez l'épreuve ou le donjon en cours avant le raid.";
    case Hindrance::no_name:
        return duo ? Text{"Le défi en duo demande un nom de soigneur : donnez-le depuis les Défis."}
                   : "Le raid demande un nom de soigneur : donnez-le depuis les Défis.";
    default: return {};
    }
}

// Besides answering, it tells her the reason in a toast, so callers simply return on false. Use
// why_not_enter() where nothing should be said, as when a card is drawn.
bool may_enter(Game& game, bool duo)
{
    Text const why = why_not_enter(game, duo);
    if (!why.empty())
        game.toasts.say(why);
    return why.empty();
}

RaidNews::RaidNews(Game& game, SpellPick& pick, Invitations& invitations, DuoNews& duo)
    : game_{game}, raid_{game.play->raid_client}, pick_{pick}, invitations_{invitations}, duo_{duo}
{
    // The room's signals serve raid and duo alike, so the handlers ask is_duo() first and leave
    // the rest to duo_. For a ticket that came late, may_enter is called for its toast alone: it
    // names what now stands in the way.
    connections_ = {
        game.play->fight_goes_on.connect([this] {
            offer_return("Le raid de votre guilde est ouvert : rejoignez vos compagnons face au Colosse.");
        }),
        game.play->ticket_came_late.connect([this](bool for_duo) { may_enter(game_, for_duo); }),
        raid_.joined.connect([this] { has_joined(); }),
        raid_.player_came.connect([this](PlayerCame const& who) {
            if (raid_.is_duo())
                return duo_.has_come(who);
            Text const words =
                who.left ? Text{"%s a quitté le raid (%d présent%s)."} : "%s rejoint le raid (%d présent%s).";
            // A player without a name is not announced.
            if (!who.name.empty())
                game_.toasts.say(fill(words, {who.name, who.players, plural(who.players)}));
        }),
        raid_.ready_failed.connect([this](ReadyFailed const& failed) {
            if (raid_.is_duo())
                return duo_.was_not_ready(failed);
            game_.toasts.say(
                failed.missing.empty()
                    ? Words{"Le chef peut relancer."}
                    : fill("Tout le monde n'était pas prêt : %s. Le chef peut relancer.", {joined(failed.missing)}));
        }),
        raid_.started.connect([this] { has_started(); }),
        raid_.moved.connect([this] {
            game_.stage.refresh(); // else some pictures of the fight were never drawn
            // Recorded at each move, so that party_ holds the last known state when the end
            // arrives.
            look_who_stands();
        }),
        game.play->raid_is_over.connect(
            [this](RaidReport const& report, int pearls) { has_finished(report, pearls); }),
        game.play->result_came_late.connect(
            [this](RaidReport const& report, int pearls) { heard_late(report, pearls); }),
        raid_.ended.connect([this](std::string_view why) { has_ended(why); }),
        raid_.failed.connect([this](std::string const& why) { game_.toasts.say(std::string{translate(why)}); }),
        raid_.called.connect([this](int reached, int asked) { tell_called(reached, asked); }),
        game.online->chat.invite_sent.connect(
            [this](InviteSent const& sent) { tell_called(sent.reached, sent.asked); }),
        game.online->chat.invite_refused.connect([this](std::string_view) { tell_called(0, 0); }),
        game.online->chat.raid_invited.connect([this](RaidInvite const& call) { invited(call); }),
        game.online->chat.duo_invited.connect(
            [this](DuoInvite const& call) { duo_.invited(std::atoi(call.duo.c_str())); }),
        game.online->guild.told.connect([this] { look_for_invitation(); }),
    };
}

// --- The way in ---

void RaidNews::join()
{
    if (!may_enter(game_, false))
        return;
    if (game_.play->raid_is_full()) {
        // The number of players comes from the last state of the guild, so a new one is fetched
        // for her next try.
        game_.online->guild.refresh(); // somebody may have left
        return game_.toasts.say("Salle complète");
    }
    // She is on her way, so a card for the same raid has no more use. If join() came from that
    // card, it is already gone.
    if (std::optional<GuildRaid> const& raid = game_.online->guild.state().raid)
        invitations_.withdraw(std::to_string(raid->id));
    // Shared by both ways in: at once if her healer still stands in the raid, else after the
    // choice of spells.
    auto const enter = [this] {
        game_.toasts.say("Demande du ticket au site…");
        game_.online->guild.enter_raid();
    };
    if (game_.play->stands_in_raid())
        return enter(); // with the spells that she has there
    pick_.open({.ok = "Rejoindre", .then = enter});
}

// A hidden page hears it late, perhaps hours later: the website tells whether that raid is still open.
void RaidNews::invited(RaidInvite const& call)
{
    // Only the latest call is kept. The refresh ends in guild.told, which runs
    // look_for_invitation().
    call_ = call;
    game_.online->guild.refresh();
}

void RaidNews::look_for_invitation()
{
    std::optional<GuildRaid> const& raid = game_.online->guild.state().raid;
    // "none" can never equal a raid's number written as text. So without an open raid, keep()
    // closes every card of a raid, and no call matches below. A raid that already has a result
    // counts as closed.
    std::string const open = raid && !raid->result ? std::to_string(raid->id) : "none";
    invitations_.keep(false, {open});
    // A call for another raid stays in call_, until the guild's state names that raid or a newer
    // call replaces it.
    if (!call_ || call_->raid != open)
        return;
    // Taken out before anything is shown, so the next state of the guild does not bring the same
    // call again.
    RaidInvite const call = *std::exchange(call_, {});
    if (pick_.is_for_raid())
        return; // she is on her way there
    if (game_.where() == Whereabouts::raid)
        return game_.toasts.say(fill("%s vous invite : finissez votre combat d'abord.", {call.from}));
    invitations_.add(
        {.key = call.raid,
         .from = call.from,
         .lead = fill("vous invite au raid de guilde contre le %s niveau %d.", {monster(), call.level}),
         .blocked = [this] { return why_not_enter(game_, false); },
         .accept = [this] { join(); }});
}

// Reports how many of those asked were reached. Serves the raid's horn, invitations by the chat,
// and refusals, which arrive as 0 of 0.
void RaidNews::tell_called(int reached, int asked)
{
    bool const friend_came = raid_.talk.people >= DUO_HEALERS; // at the same moment
    // In a duo's room she needs no toast: seats() already says that the friend was called or is
    // here. If nobody was reached and the friend has not come, it goes on to the messages below.
    if ((reached > 0 || friend_came) && raid_.is_duo() && with_others(game_.where()))
        return; // its room says so
    // Has to come before the test of reached, which is 0 too when nothing was sent.
    if (asked <= 0)
        return game_.toasts.say("L'invitation n'est pas partie : réessayez dans un instant.");
    if (reached <= 0)
        return game_.toasts.say("Personne n'a reçu l'invitation : ils ne sont plus dans le jeu.");
    // With 2 of 3 reached both numbers are told; with 3 of 3 one is enough.
    game_.toasts.say(
        reached < asked ? fill("Invitation reçue par %d membre%s sur %d.", {reached, plural(reached), asked})
                        : fill("Invitation envoyée à %d membre%s.", {reached, plural(reached)}));
}

void RaidNews::has_joined()
{
    game_.toasts.clear();                // how she came here
    game_.fight_view.banner().dismiss(); // it tells of her own run
    // The room's name is also the key of its invitation, for a raid as for a duo, so this closes a
    // card to the place where she now is.
    invitations_.withdraw(raid_.room());
    if (raid_.is_duo())
        return duo_.has_joined();
    // She may come into a waiting room or into the middle of a fight, and each has its own page.
    if (game_.where() != Whereabouts::raid) {
        game_.toasts.say("Connecté au raid : le chef le lance quand tout le monde est là.");
        return void(game_.go.open(RAID_PAGE));
    }
    game_.toasts.say("Raid en cours : à vos soins !");
    game_.go.open(FIGHT_PAGE);
}

// Asks for the pictures ahead of their use, so that figures need not appear late in the fight.
void RaidNews::fetch_figures() const
{
    if (!with_others(game_.where()))
        return;
    // The result of find() is not used: it is called so that the picture gets loaded.
    auto const look = [this](std::string_view folder) {
        for (Strip const& strip : game_.sprites.figure(folder).strips)
            if (strip.frames > 0)
                game_.stage.pictures().find(strip.art, game_.stage.theme());
    };
    RaidConfig const& config = raid_.config();
    // A duo meets new enemies stage by stage, so this looks at the current wave and two more: in
    // wave 4 at 4, 5 and 6. A raid has one monster.
    if (config.duo) // the next enemies
        for (int ahead = 0; ahead < 3; ++ahead)
            for (Enemy const* enemy :
                 duo_stage(config.day, game_.fight.current_wave + ahead, duo_rule(config.rule).extra))
                look(enemy_figure(enemy->id).folder);
    else
        look(enemy_figure(raid_monster().id).folder);
    // In the fight only the coming enemies are new; the party and the backdrop are fetched while
    // she waits.
    if (game_.where() == Whereabouts::raid)
        return;
    for (RaidFighter const& fighter : config.fighters)
        look(fighter_def(fighter.id).folder);
    for (LobbySeat const& seat : raid_.lobby().players)
        if (find_class(seat.class_id))
            look(seat.skin ? skin_folder(seat.class_id) : healer_sheets(seat.class_id).front());
    game_.stage.pictures().find({"raid", "backgrounds"}, game_.stage.theme());
}

// Everything that could cover the arena is closed first, for raid and duo alike; only then do
// their ways part. The old toasts are cleared before the new one is said, or it would go with
// them.
void RaidNews::has_started()
{
    game_.sounds.play(SoundId::encounter);
    pick_.close();
    game_.dialogs.make_way();
    if (game_.chat)
        game_.chat->close(); // its window covers the enemies
    game_.toasts.clear();    // who came and went while they waited
    if (raid_.is_duo())
        return duo_.has_started();
    game_.toasts.say(fill("Le raid commence : %d s pour abattre le %s !", {game_.fight.raid.seconds, monster()}));
    game_.go.open(FIGHT_PAGE);
}

// --- The end ---

void RaidNews::look_who_stands()
{
    // Built anew each time, so nobody is listed twice and the fallen are marked as soon as the
    // fight knows.
    party_.clear();
    for (HeroUnit const& hero : game_.fight.heroes)
        party_.push_back({std::string{figure_of(game_.fight, hero).folder}, hero.alive});
}

// Leaves the enemy out, which has_finished() adds.
Ending RaidNews::ending(bool well) const
{
    return {.party = party_, .well = well};
}

void RaidNews::has_finished(RaidReport const& report, int pearls)
{
    pick_.close();
    // The report decides here, not the room. The duo gets party_ along, since the record is kept
    // only in this class.
    if (report.duo)
        return duo_.has_finished(report, party_);
    game_.sounds.play(report.won ? SoundId::level : SoundId::fail);
    Words const title = outcome(report);
    std::string lead;
    // Each way of losing gets its own advice: too little damage when the time ran out, too little
    // healing when the group fell. After a victory lead stays empty.
    if (report.held)
        lead = fill(
            "Temps écoulé : il restait %d %% des PV du %s. Il manquait des dégâts : gardez les combattants debout et "
            "renforcés tout du long.",
            {whole_percent(report.monster_left), monster()});
    else if (!report.won)
        lead = fill(
            "Le groupe est tombé à %s. Il manquait des soins : répartissez-vous les cibles et gardez du mana pour le "
            "Piétinement.",
            {clock_text(std::round(report.seconds))});
    // Without an advice before it, the sentence on the ranking needs no line break.
    lead += (lead.empty() ? "" : "\n") +
        Words{"Le raid compte au classement de la semaine : niveau du monstre, part de ses PV enlevée, puis temps."}
            .str();
    game_.journal.log_line("Raid", title);
    // Holding out until the time is up counts as a good end as well, so the party cheers even
    // though the monster still stands beside it.
    RaidTally tally{.report = report, .pearls = pearls, .ending = ending(report.won || report.held)};
    tally.ending.foe = {std::string{enemy_figure(raid_monster().id).folder}, !report.won};
    // The report may hold no entry for her; her healing then keeps the tally's default.
    if (auto const mine = report.healing.find(raid_.me().text); mine != report.healing.end())
        tally.healing = mine->second;
    game_.recap.raid_ends(title, lead, std::move(tally));
}

// For a result that arrives when she is no longer at the raid. It gets a toast and a line in the
// journal instead of the whole recap, which is only told of the pearls.
void RaidNews::heard_late(RaidReport const& report, int pearls)
{
    Words const title = outcome(report);
    std::string words{title.str()};
    // With a victory and 2 pearls the toast ends in "vaincu ! · +2 perles de lune"; without pearls
    // nothing is added.
    if (pearls > 0)
        append_part(words, fill("+%d perle%s de lune", {pearls, plural(pearls)}), " · ");
    game_.sounds.play(report.won ? SoundId::level : SoundId::fail);
    game_.journal.log_line("Raid", title);
    game_.recap.raid_pays(false, pearls);
    game_.toasts.clear(); // no way leads back there
    game_.toasts.say(colon(fill("Raid", {}), words));
}

// Three cases: she left, which needs few words; the connection was lost, which offers a way back;
// anything else, which gets a farewell from the table.
void RaidNews::has_ended(std::string_view why)
{
    pick_.close();
    bool const duo = raid_.is_duo();
    // Says nothing when she left a raid and still has her guild, as that was her own doing.
    if (why == "left") { // as she wished, or with her guild
        if (duo)
            game_.toasts.say("Vous avez quitté le défi en duo.");
        else if (!game_.online->guild.state().guild)
            game_.toasts.say("Vous n'êtes plus dans le raid.");
    } else if (why == "lost") {
        offer_return("Connexion au raid perdue : rejoignez-le à nouveau depuis la page Guilde.");
    } else if (why != "busy" || duo) { // the guild's page counts the seconds
        game_.toasts.say(farewell(why, duo));
    }
}

// Her healer still stands in the fight: one touch, without another choice of spells.
void RaidNews::offer_return(Text of_raid)
{
    // A duo's number above zero means that her last shared fight was a duo. Then of_raid is not
    // used, and the friend is named instead.
    bool const duo = game_.play->last_duo() > 0;
    Words const words =
        duo ? Words{fill("Votre défi avec %s est toujours ouvert.", {game_.play->mate()})} : Words{of_raid};
    game_.toasts.clear(); // this is urgent
    // The card is built after this method may have returned, so duo and words are copied into it.
    game_.toasts.card(
        [this, duo, words](Box& card) {
            Box& row = card.row().gap(12);
            // Leaves room for the tools on both sides, and never grows wider than 560.
            row.width(std::min(560.0f, game_.stage.room().width - 2 * TOOLS_WIDTH - 40));
            row.text(words, DETAIL).ink(Ink::text).grow();
            row.button(
                   "Rejoindre", GREEN_PILL,
                   [this, duo] {
                       // Cleared before the question, as the other way round the reason that
                       // may_enter gives would be wiped away at once.
                       game_.toasts.clear();
                       // Asked again at the touch: she may have begun something else since the
                       // card appeared.
                       if (may_enter(game_, duo))
                           game_.play->go_back();
                   })
                .name("go_back");
        },
        RETURN_SECONDS);
}
