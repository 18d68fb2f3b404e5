/*
 * Stands between what is drawn and the two connections that carry talk: the chat, with the world
 * and the guild, and the raid client with its own channel. The feed and the window read logs,
 * names and states through it and hand the player's deeds back to it. A message can fail at once
 * or be refused later through a signal, and a typed draft is kept or given back in either case.
 * Each time it shows, the panel first makes sure that its channel still exists, then marks lines
 * as read, then draws the window or the feed.
 */
#include "screens/chat/chat_panel.h"

#include "base/utf8.h"
#include "combat/combat.h"
#include "online/online.h"
#include "online/online_play.h"
#include "player/player.h"
#include "screens/chat/chat_feed.h"
#include "screens/chat/chat_window.h"
#include "screens/chat/emotes.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/lessons/tutor.h"
#include "screens/navigation.h"
#include "screens/player_name.h"
#include "screens/toasts.h"
#include "stage/sound.h"

namespace {

constexpr Text NO_NETWORK = "Hors ligne : le salon demande le réseau.";
constexpr Text SUSPENDED = "Votre accès à la discussion est suspendu.";
constexpr Text TO_GUILD = "Connexion à la guilde…";
constexpr Text TO_CHAT = "Connexion au salon…";

struct Refusal {
    std::string_view why;
    Text words;
};
// What the player is told for each reason of a refusal. A reason without a row here brings up no
// toast.
constexpr Refusal REFUSALS[] = {
    {"too_fast", "Doucement : un message toutes les 2 secondes."},
    {"too_long", "Message trop long (200 caractères au plus)."},
    {"no_guild", TO_GUILD},
    {"not_joined", TO_CHAT},
    {"expired", TO_CHAT},
    {"muted", SUSPENDED},
};

// The first reason that applies is given, so the order counts: an attempt under way hides older
// trouble, and a missing name is named before anything that could not be mended without it. No
// trouble at all is taken for a missing network, and a trouble not listed gets the general words
// at the end.
Words why_closed(Game const& game)
{
    Chat const& chat = game.online->chat;
    if (chat.connecting())
        return TO_CHAT;
    if (game.player.profile->player_name.empty() || chat.trouble() == "no_name")
        return "Choisissez d'abord un nom de joueur.";
    if (chat.is_elsewhere())
        return "Discussion ouverte sur un autre appareil.";
    if (chat.trouble().empty())
        return NO_NETWORK;
    if (chat.trouble() == "bad_ticket")
        return "Le salon a refusé l'entrée.";
    bool const shut_out = chat.trouble() == "player_muted" || chat.trouble() == "player_banned";
    return shut_out ? SUSPENDED : "La discussion n'a pas pu s'ouvrir : réessayez dans un instant.";
}

} // namespace

// The handlers hold this panel's address, so it must stay in place while they are connected. The
// second argument of tell_refusal says whether the raid client or the chat refused, since the same
// reason means different things from each.
ChatPanel::ChatPanel(Game& game) : game_{game}
{
    learn_emotes(game.stage.fonts());
    connections_ = {
        chat().refused.connect([this](std::string_view why) { tell_refusal(why, false); }),
        game.play->raid_client.refused.connect([this](std::string_view why) { tell_refusal(why, true); }),
        chat().reported.connect([this](bool ok) { tell_reported(ok); }),
        game.play->raid_client.reported.connect([this](bool ok) { tell_reported(ok); }),
    };
}

// --- What is there ---

Chat& ChatPanel::chat() const
{
    return game_.online->chat;
}

ChatLog& ChatPanel::log(ChatChannel channel) const
{
    return channel == ChatChannel::raid ? game_.play->raid_client.talk
        : channel == ChatChannel::guild ? chat().guild
                                        : chat().world;
}

// The world is there at all times, but the other two come and go with the guild and with where the
// player is, so a channel chosen earlier may be gone by the next drawing.
bool ChatPanel::has(ChatChannel channel) const
{
    if (channel == ChatChannel::raid)
        return with_others(game_.where());
    return channel == ChatChannel::world || game_.online->guild.state().guild.has_value();
}

int ChatPanel::unread() const
{
    return chat().world.unread() + chat().guild.unread() + game_.play->raid_client.talk.unread();
}

Words ChatPanel::name(ChatChannel channel) const
{
    if (channel == ChatChannel::raid)
        return game_.play->raid_client.is_duo() ? Text{"Duo"} : "Raid";
    return channel == ChatChannel::guild ? Text{"Guilde"} : "Monde";
}

Words ChatPanel::status(ChatChannel channel) const
{
    // The player counts as one even while the log's number is still 0.
    int const people = std::max(1, log(channel).people);
    if (channel == ChatChannel::raid)
        return fill(game_.play->raid_client.is_duo() ? Text{"%d dans le duo"} : "%d dans le raid", {people});
    bool const in = channel == ChatChannel::guild ? chat().in_guild() : chat().joined();
    if (in)
        return fill("%d en ligne", {people});
    if (channel == ChatChannel::guild && chat().guild_down())
        return fill("Hors ligne : %s", {"le salon de guilde ne répond pas."});
    // If the chat is joined here, the channel must be the guild, as the world would have returned
    // above: its own connection is still to come. Otherwise the chat as a whole is closed, and the
    // reason for that is told.
    return chat().joined() ? Words{TO_GUILD} : why_closed(game_);
}

// --- What players do ---

void ChatPanel::open()
{
    // A second call must leave the window as it is, or it would throw away the channel chosen
    // since.
    if (view.open)
        return;
    view.open = true;
    view.picks_emote = false;
    if (has(ChatChannel::raid))
        view.channel = ChatChannel::raid;
    chat().connect();
    game_.tutor.note(Deed::open_chat);
}

void ChatPanel::open_on_room()
{
    if (!game_.go.open(FIGHT_PAGE))
        return;
    open();
    // open() leaves a window that is already open on its channel, so the raid is chosen here once
    // more.
    if (has(ChatChannel::raid))
        choose(ChatChannel::raid);
}

void ChatPanel::close()
{
    view.open = false;
}

void ChatPanel::fold(bool folded)
{
    game_.state.settings.set(Switch::chat_folded, folded);
    game_.state.save_soon();
}

void ChatPanel::choose(ChatChannel channel)
{
    view.channel = channel;
}

// True means that the text was handed over, not that it was accepted. Blank text fails silently, a
// missing name is asked for, and a channel that cannot take the text is named in a toast while the
// connection is tried again.
bool ChatPanel::send(std::string text)
{
    text = trimmed(text);
    // Forgets the previous text first, so that a refusal of this one cannot bring that back. Since
    // send_draft alone fills it again, a refused quick phrase does not turn up in the field.
    written_.clear();
    bool const to_guild = view.channel == ChatChannel::guild;
    if (text.empty())
        return false;
    if (game_.player.profile->player_name.empty()) {
        ask_player_name(game_);
        return false;
    }
    if (view.channel == ChatChannel::raid) {
        if (!game_.play->raid_client.say(std::move(text))) {
            tell_left();
            return false;
        }
    } else if (!(to_guild ? chat().say_to_guild(std::move(text)) : chat().say(std::move(text)))) {
        if (to_guild)
            chat().retry_guild();
        else
            chat().connect();
        game_.toasts.say(to_guild ? TO_GUILD : TO_CHAT);
        return false;
    }
    // Sets the flag and returns true in one step; the window clears the flag when it moves its
    // list to the end.
    return view.sent = true;
}

void ChatPanel::send_draft()
{
    // A copy is sent, so a failure leaves the draft in the field. On success it moves to written_,
    // and the field is empty for the next message.
    if (send(view.draft))
        written_ = std::exchange(view.draft, {});
}

void ChatPanel::retry_guild()
{
    chat().retry_guild();
    game_.toasts.say(TO_GUILD);
}

void ChatPanel::ask_report(ChatLine line)
{
    game_.sounds.play(SoundId::tap);
    std::string const question = fill(
        "Signaler ce message de %s ?\n\n« %s »\n\nL'équipe du jeu le lira avec les lignes qui le précèdent.",
        {line.name, with_emotes(line.text)});
    // The answer comes later, when the log may no longer hold the line, so the handler owns it. A
    // report that cannot leave is told at once; the outcome of one that did comes through the
    // reported signals.
    game_.dialogs.ask(question, [this, line = std::move(line)] {
        if (!(line.channel == "raid" ? game_.play->raid_client.report(line) : chat().report(line)))
            game_.toasts.say(NO_NETWORK);
    });
}

void ChatPanel::tell_left()
{
    game_.toasts.say(
        game_.play->raid_client.is_duo() ? Text{"Vous n'êtes plus dans le duo."} : "Vous n'êtes plus dans le raid.");
}

void ChatPanel::tell_refusal(std::string_view why, bool of_room)
{
    // The text returns only to an empty field, so that nothing typed since is lost: "Salut"
    // refused as too fast is back in the field if the player has not begun another message.
    if (view.draft.empty())
        view.draft = std::exchange(written_, {});
    // Must come before the table, whose row for the same reason speaks of connecting to the chat.
    // From the raid client it means that the player is no longer in the room.
    if (why == "not_joined" && of_room)
        return tell_left();
    for (Refusal const& refusal : REFUSALS)
        if (refusal.why == why)
            return game_.toasts.say(refusal.words);
}

void ChatPanel::tell_reported(bool ok)
{
    game_.toasts.say(
        ok ? Text{"Message signalé : merci, l'équipe du jeu le lira."}
           : "Ce message ne peut pas être signalé (déjà signalé, trop ancien ou le vôtre).");
}

// --- What shows ---

// Whoever sees the newest lines has read them.
void ChatPanel::mark_read()
{
    // An open window shows one channel, so that one alone is read. The unfolded feed mixes all
    // three and reads them all; the folded pill reads none, and its number keeps growing.
    bool const unfolded = !game_.state.settings.on(Switch::chat_folded);
    for (ChatChannel const channel : {ChatChannel::world, ChatChannel::guild, ChatChannel::raid})
        if (view.open ? channel == view.channel : unfolded)
            log(channel).mark_read();
}

void ChatPanel::show(Box& arena)
{
    if (game_.halted) // something else is read
        close();
    // The raid may have ended or the guild been left since the last drawing. This has to happen
    // before the lines are marked and drawn, as both go by this channel.
    if (!has(view.channel))
        view.channel = ChatChannel::world;
    // Before drawing, so that the numbers on the tabs leave out what is being read now.
    mark_read();
    if (view.open)
        chat_window(arena, game_, *this);
    else
        chat_feed(arena, game_, *this);
}
