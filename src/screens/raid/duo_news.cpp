/*
 * Takes a duo from its invitation to its pay. A call from the chat is only noted and makes the
 * friends' list refresh; once that is told, rooms that are still open become invitation cards, so
 * a late call never leads to a closed room. Accepting a card or challenging a friend first opens
 * the choice of spells, whose callback then joins or invites. From there RaidNews hands over the
 * room's events, while the waiting room is drawn on its own whenever she sits in one. The sets of
 * called and seen rooms keep a card from coming back.
 */
#include "screens/raid/duo_news.h"

#include "look/marks.h"
#include "online/online.h"
#include "online/online_play.h"
#include "player/player.h"
#include "screens/board/run_recap.h"
#include "screens/chat/chat_panel.h"
#include "screens/chat/emotes.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/journal.h"
#include "screens/navigation.h"
#include "screens/raid/duo_card.h"
#include "screens/raid/invitations.h"
#include "screens/raid/raid_news.h"
#include "screens/raid/seats.h"
#include "screens/raid/spell_pick.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "words/lists.h"
#include "words/numbers.h"

namespace {

constexpr std::size_t CHAT_LINES = 3;

std::string offline(Text what)
{
    return fill("Hors ligne : %s", {what});
}

struct RuleWords { // empty: not known
    std::string name;
    std::string desc;
};

RuleWords rule_words(Game const& game)
{
    DuoRule const& rule = duo_plan(game).rule;
    return {
        std::string{rule.name.str()},
        game.state.trial.duo_rule_desc(rule, game.player.profile.raid_healer_class(game.state))};
}

// A copy of the invitations, so adding her own room leaves the duo's state as it was.
std::vector<DuoCall> open_rooms(DuoState const& duo)
{
    std::vector<DuoCall> rooms = duo.invites;
    if (duo.hosting) // her friend may have come when she had left
        rooms.push_back(*duo.hosting);
    return rooms;
}

} // namespace

// The handlers capture this and use called_ and seen_. connections_ is declared after those sets
// and so is destroyed before them: keep it last.
DuoNews::DuoNews(Game& game, SpellPick& pick, Invitations& invitations)
    : game_{game}, pick_{pick}, invitations_{invitations}
{
    Duo& duo = game.online->duo;
    connections_ = {
        duo.refused.connect([this](std::string const& reason) { was_refused(reason); }),
        duo.paid.connect([this](DuoPayment const& paid) { was_paid(paid); }),
        duo.bought_day.connect([this](bool bought) {
            if (bought)
                game_.sounds.play(SoundId::relic);
            game_.toasts.say(
                bought ? Text{"Série sauvée : jouez un défi aujourd'hui pour la faire grandir."}
                       : "Le site n'a pas répondu : rien n'est encore payé.");
        }),
        game.online->friends.told.connect([this] { look_for_invitations(); }),
    };
}

// --- The way in ---

void DuoNews::challenge(SpeakerToken const& token, std::string const& name)
{
    // may_enter tells her the reason itself, so a bare return is enough.
    if (!may_enter(game_, true))
        return;
    // The invitation leaves from the callback, so nothing is sent while she still chooses her
    // spells. The callback outlives this call, which is why token and name are copied into it.
    pick_.open({.ok = fill("Inviter %s", {name}), .duo = true, .then = [this, token, name] {
                    game_.toasts.say(fill("Invitation de %s…", {name}));
                    game_.play->invite(token, name);
                }});
}

// When both friends have called each other, each sits alone in a room of her own, and just one may
// move. With rooms 41 and 42, she who waits in 41 finds 41 < 42 and goes over; she who waits in 42
// finds 42 < 41 false and stays. Without the comparison they could swap rooms and miss each other
// again.
bool DuoNews::waits_for(std::string const& name, int duo) const
{
    OnlinePlay const& play = *game_.play;
    RaidClient const& room = play.raid_client;
    return game_.where() == Whereabouts::waiting_room && room.is_duo() && room.talk.people < DUO_HEALERS &&
        play.mate() == name && play.last_duo() < duo;
}

void DuoNews::accept(int duo, std::string const& name)
{
    // Asked before may_enter, which could refuse her because she already sits in a room.
    if (waits_for(name, duo)) {
        game_.play->raid_client.leave();
        return game_.play->join(duo, name); // with the same spells
    }
    if (duo <= 0 || !may_enter(game_, true))
        return;
    // Marked as seen here too, since accept() can be reached without a card. If the card led here,
    // Invitations::answer() has already taken it out, and withdraw() finds nothing to close.
    seen_.insert(duo);
    invitations_.withdraw(raid_of_duo(duo));
    pick_.open({.ok = fill("Rejoindre %s", {name}), .duo = true, .room = duo, .then = [this, duo, name] {
                    game_.play->join(duo, name);
                }});
}

// Reasons without a line of their own fall through to the last message, so an unknown one still
// tells her something.
void DuoNews::was_refused(std::string_view reason)
{
    if (reason == "no_duo")
        return game_.toasts.say("Cette invitation n'est plus valable.");
    if (reason == "no_server")
        return game_.toasts.say(offline("le serveur du défi ne répond pas."));
    if (reason == "offline")
        return game_.toasts.say("Votre ami n'est plus en jeu : invitez-le quand il revient.");
    game_.toasts.say(
        reason == "no_progress" ? Text{"Votre profil arrive sur le site : réessayez dans un instant."}
                                : "Le site n'a pas répondu : réessayez dans un instant.");
}

// --- Invitations ---

// A hidden page hears it late, perhaps hours later: the website tells whether that room is still open.
void DuoNews::invited(int duo)
{
    // A set, so a call heard twice still counts once. The refresh ends in friends.told, which runs
    // look_for_invitations().
    called_.insert(duo);
    game_.online->friends.refresh();
}

void DuoNews::look_for_invitations()
{
    // Until the duo's state is known nothing is decided, and called_ keeps its rooms for the next
    // look.
    DuoState const* const duo = game_.online->duo.state();
    if (!duo)
        return;
    std::vector<DuoCall> const rooms = open_rooms(*duo);
    std::vector<std::string> open;
    for (DuoCall const& each : rooms)
        open.push_back(raid_of_duo(each.duo));
    // Closes the cards of duos that are no longer listed. With an empty list every duo's card
    // goes; those of the raid stay.
    invitations_.keep(true, open);
    for (DuoCall const& each : rooms) {
        bool const is_there = with_others(game_.where()) && game_.play->raid_client.room() == raid_of_duo(each.duo);
        // erase() has to come first: it uses up the call even when she is there already or is
        // choosing her spells, so it cannot pop up later. At the next look it returns 0 and the
        // room is passed over.
        if (called_.erase(each.duo) == 0 || is_there || pick_.is_for_duo(each.duo)) // or on her way there
            continue;
        // In a fight the call is spent on a toast, but the room does not enter seen_. If it is
        // still listed after the fight, the loop below can show its card.
        if (game_.where() == Whereabouts::raid)
            game_.toasts.say(fill("%s vous invite : finissez votre combat d'abord.", {each.name}));
        else
            call(each.duo, each.name);
    }
    // What follows are invitations that the website lists without a call from the chat. They can
    // wait until she is alone again.
    if (with_others(game_.where()))
        return;
    // Goes through duo->invites and not through rooms, so her own room never invites her here. One
    // card at each look is enough: call() puts it into seen_, and the next look takes the next
    // one. Thanks to seen_, a card put off with "Plus tard" does not return at every refresh.
    for (DuoCall const& each : duo->invites)
        if (each.duo > 0 && seen_.count(each.duo) == 0 && each.duo != game_.play->last_duo())
            return call(each.duo, each.name);
}

void DuoNews::call(int duo, std::string const& from)
{
    seen_.insert(duo);
    RuleWords const rule = rule_words(game_);
    // blocked is a question and not a fixed text: Invitations::show() asks it at each drawing, so
    // the button frees itself once the hindrance is over. It is empty for a player who waits in
    // her own older room, because accept() moves her from there.
    invitations_.add(
        {.key = raid_of_duo(duo),
         .duo = true,
         .from = from,
         .lead = "vous invite au défi en duo du jour.",
         .note = rule.name.empty() ? std::string{} : fill("Règle du jour : %s", {rule.name}) + ". " + rule.desc,
         .blocked = [this, duo, from] { return waits_for(from, duo) ? Text{} : why_not_enter(game_, true); },
         .accept = [this, duo, from] { accept(duo, from); }});
}

// --- The waiting room ---

void DuoNews::seats(Box& card)
{
    RaidClient& raid = game_.play->raid_client;
    std::string const& mate = game_.play->mate();
    int here = 0;
    // Only players who are here get a row and are counted; a seat may remain whose player is away.
    for (LobbySeat const& seat : raid.lobby().players)
        if (seat.here) {
            ++here;
            SeatLines const lines = show_seat(card.key(seat.player.text).row(STRIP).gap(12), game_, seat);
            spell_icons(lines.texts.wrap().gap(6), seat.class_id, seat.kept);
        }
    bool const full = here >= DUO_HEALERS;
    // Counts the seats and not who is here. If the friend had a seat and lost the connection,
    // there are two seats but one player here: neither called nor full, so the text says that she
    // waits for the friend, not that the invitation was just shown.
    bool const called =
        game_.play->mate_is_called() && raid.lobby().players.size() < DUO_HEALERS; // and not yet there
    // The order matters: a pending call comes before the plain waiting, and who may start is told
    // only when both are here.
    card.text(
            called      ? Words{fill("En attente de %s… L'invitation vient de s'afficher dans sa partie.", {mate})}
                : !full ? Words{fill("Vous attendez %s dans la salle du défi.", {mate})}
                : raid.is_leader() ? Words{"Vous êtes deux : lancez quand vous voulez."}
                                   : Words{fill("%s lance le défi quand vous êtes prêts.", {mate})},
            DETAIL)
        .ink(full ? Ink::heal : Ink::soft)
        .centred();
    std::vector<ChatLine> const& said = raid.chat();
    // Shows the last three lines. With 10 lines it begins at index 7; with 2 the minimum makes it
    // begin at 0, where 2 - 3 would wrap around to a huge unsigned number.
    for (std::size_t i = said.size() - std::min(CHAT_LINES, said.size()); i < said.size(); ++i)
        card.key(i).text(said[i].name + " · " + with_emotes(said[i].text), CAPTION);
    if (game_.chat)
        card.button(
                mate.empty() ? Words{"Discussion"} : fill("Parler à %s", {mate}), ACCENT_BUTTON,
                [this] {
                    // From now on show() leaves the room's card out, until the chat is closed.
                    talks_ = true;
                    game_.chat->open_on_room();
                })
            .name("talk");
    Box& buttons = card.row().gap(12);
    // raid refers to the client inside game_.play and not to a local object, so the capture stays
    // valid after this method returns.
    buttons.button("Quitter", SECOND_BUTTON, [&raid] { raid.leave(); }).grow();
    if (raid.is_leader())
        buttons
            .button(
                "Lancer", silent(MAIN_BUTTON),
                [this, &raid] {
                    game_.sounds.play(SoundId::buy);
                    raid.start();
                })
            .enabled(full)
            .grow()
            .name("start_duo");
}

void DuoNews::show(Box& screen)
{
    RaidClient& raid = game_.play->raid_client;
    // The lobby is empty until its first list of players has come; without that there is nobody to
    // show.
    bool const waits = raid.is_duo() && game_.where() == Whereabouts::waiting_room && !raid.lobby().players.empty();
    // Comes before the return below, so it is kept up to date at each drawing. The chat is touched
    // only while talks_ is true, and that is set only by a button that exists when there is a
    // chat.
    talks_ = talks_ && game_.chat->view.open; // then the room comes back
    if (!waits || raid.lobby().check || talks_ || pick_.is_open())
        return;
    Box& card = game_.dialogs.card(screen, "Défi en duo", [&raid] { raid.leave(); });
    duo_day(card, game_, true);
    seats(card);
}

// Needs no page of its own for a waiting room, as show() draws that over whatever is open. Only a
// fight that already runs has to be opened.
void DuoNews::has_joined()
{
    talks_ = false;
    if (game_.where() != Whereabouts::raid)
        return;
    game_.toasts.say("Défi en cours : à vos soins !");
    game_.go.open(FIGHT_PAGE);
}

void DuoNews::has_come(PlayerCame const& who)
{
    if (who.name.empty())
        return;
    bool const fights = game_.where() == Whereabouts::raid;
    if (!who.left) {
        game_.sounds.play(SoundId::relic);
        // She may hold a card to the friend's own room while the friend has just entered hers.
        // That card is matched by name, as its room has another number.
        if (DuoState const* const duo = game_.online->duo.state())
            for (DuoCall const& each : open_rooms(*duo))
                if (each.name == who.name)
                    invitations_.withdraw(raid_of_duo(each.duo)); // both had called, and she came
    }
    Text const words = !who.left ? Text{"%s est là !"}
        : fights                 ? Text{"%s a perdu la connexion : vous continuez seul."}
                                 : "%s a quitté la salle.";
    if (who.left && fights)
        game_.toasts.clear(); // this is urgent
    game_.toasts.say(fill(words, {who.name}));
}

void DuoNews::was_not_ready(ReadyFailed const& failed)
{
    // The choice of spells and the chat both hide the room's card, so both give way and she sees
    // where she can start again.
    pick_.close();
    talks_ = false;
    SpeakerToken const& me = game_.play->raid_client.me();
    // When neither was ready, both are in the list, and each is told about herself and not about
    // the other.
    bool const herself = std::find(failed.players.begin(), failed.players.end(), me) != failed.players.end();
    if (!herself)
        game_.toasts.say("Votre ami n'était pas prêt : relancez quand vous voulez.");
    else if (game_.play->raid_client.is_leader())
        game_.toasts.say("Vous n'étiez pas prêt : relancez quand vous voulez.");
    else
        game_.toasts.say(fill("Vous n'étiez pas prêt : %s peut relancer.", {game_.play->mate()}));
}

// The rule's line is added only when the rule is known; otherwise the first sentence stands alone.
void DuoNews::has_started()
{
    std::string words = Words{"Le défi commence : tenez le plus longtemps possible !"}.str();
    if (RuleWords const rule = rule_words(game_); !rule.name.empty())
        words += "\n" + colon(rule.name, rule.desc);
    game_.toasts.say(words, 6);
    game_.go.open(FIGHT_PAGE);
}

// --- The end ---

void DuoNews::has_finished(RaidReport const& report, std::vector<LastStand> const& party)
{
    DuoState const* const duo = game_.online->duo.state();
    // Without a state from the website the built-in number of seconds decides.
    double const needed = duo ? duo->pearl_seconds : DUO_PEARL_SECONDS;
    // Only whole seconds count, so the clock she reads and the verdict agree: 89.9 becomes 89,
    // which is not enough when 90 are needed.
    double const held = std::floor(report.seconds);
    game_.sounds.play(held >= needed ? SoundId::level : SoundId::fail);
    Words const title = fill("Vous avez tenu %s", {clock_text(held)});
    Words const reward = game_.state.well->artifacts_unlocked
        ? Text{"Les perles et le lien d'amitié arrivent dans un instant, si la journée en a encore pour vous."}
        : PEARLS_WAIT;
    // The reward is named only when they held long enough. Before the wishing well is open, the
    // text says that the pearls are kept for her.
    Words const lead = held >= needed
        ? Words{Words{"Bien joué à vous deux !"}.str() + " " + reward.str()}
        : fill(
              "Il fallait tenir %s pour les perles du jour. Répartissez-vous les cibles, et relancez : les essais "
              "sont libres.",
              {clock_text(needed)});
    game_.journal.log_line("Duo", title);
    RaidTally tally{.report = report, .mate = game_.play->mate(), .ending = {.party = party, .well = held >= needed}};
    // Whoever is not herself is taken for the friend. This relies on a duo's report naming no more
    // than two players: a third would overwrite the friend's amount.
    for (auto const& [player, amount] : report.healing)
        if (player == game_.play->raid_client.me().text)
            tally.healing = amount;
        else
            tally.mate_healing = amount;
    game_.recap.raid_ends(title, lead, std::move(tally));
}

// Comes from the website, apart from has_finished(), which could only announce the pay. So the
// recap gets the pearls afterwards; true marks a duo, where heard_late() passes false for a raid.
void DuoNews::was_paid(DuoPayment const& paid)
{
    std::string what;
    // A part that is zero is left out: 2 pearls and no shards read "+2 perles de lune".
    if (paid.pearls > 0)
        what = fill("+%d perle%s de lune", {paid.pearls, plural(paid.pearls)});
    if (paid.shards > 0)
        append_part(what, fill("+%d éclat%s", {paid.shards, plural(paid.shards)}));
    game_.sounds.play(SoundId::relic);
    game_.recap.raid_pays(true, paid.pearls);
    game_.toasts.say(fill("Défi en duo : %s.", {what}));
}
