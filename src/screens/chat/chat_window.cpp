/*
 * Builds the chat window from top to bottom: header, channel tabs, lines, quick phrases and the
 * field to write in. Where height is short, the tabs and phrases are left out, so that the lines
 * and the field keep their room. The parts work together through the panel's view: its channel
 * decides which log is shown, which phrases are offered and where a message goes, and its emote
 * flag swaps the phrases for the picker. The list also writes back how much has been seen, from
 * which the button for new messages follows.
 */
#include "screens/chat/chat_window.h"

#include "base/utf8.h"
#include "battle/fight_view.h"
#include "data/friends.h"
#include "look/depths.h"
#include "look/landmarks.h"
#include "look/styles.h"
#include "online/online.h"
#include "online/online_play.h"
#include "screens/arena_tools.h"
#include "screens/chat/chat_lines.h"
#include "screens/chat/chat_panel.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/navigation.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "words/clicks.h"

namespace {

constexpr float WIDTH = 470; // where the fight has room beside it
// In a wide room, the top moves above the arena's edge if that is needed to reach this height.
constexpr float LEAST_HEIGHT = 420;
constexpr float FOR_CASTS = 74; // under it: the enemies' casts, and the player's own
constexpr float NEEDED = 350;   // all parts of it fit, with a line or two to read
constexpr float LOW = 900;      // a keyboard covers the rest: only what is needed to write
constexpr float TOO_LOW = 420;  // to read in: then the party, whose spells the keyboard hides anyway, is covered, too
constexpr int COUNTED_FROM = 150; // characters
constexpr int EMOTES_IN_ROW = 6;

constexpr Text TO_ALL[] = {"Salut !", "GG !", "Un raid ?", "Merci !"};
constexpr Text TO_RAID[] = {"Prêt !", "Soins !", "Plus de mana !", "Bien joué !"};
constexpr Text TO_DUO[] = {"Je prends la gauche", "Je prends la droite", "Soigne le tank",
                           "Boss, tiens bon !",   "Plus de mana !",      "Bien joué !"};

constexpr ButtonStyle TOOL = button_of(PEACH, 48, 16, {8, 3, 8, 7});
constexpr ButtonStyle SEND = compact(MAIN_BUTTON);
constexpr ButtonStyle CHIP = button_of(PEACH, 44, 16, {6, 3, 6, 7});

void header(Box& card, ChatPanel& panel, Action close)
{
    ChatChannel const channel = panel.view.channel;
    // The guild can be down while the rest of the chat is joined, so it is asked for separately;
    // it then gets the warning dot and a button to try again.
    bool const down = channel == ChatChannel::guild && panel.chat().guild_down();
    Box& head = card.row().gap(8);
    head.text("Discussion", {Face::display, 22, Ink::gold});
    Box& status = head.row().gap(6).grow();
    Paint const dot = down || !panel.chat().joined() ? Ink::health_low : Ink::heal;
    status.column({.fill = dot, .radius = 5}).width(10).height(10).align(Align::centre);
    status.text(panel.status(channel), {Face::text, 16, Ink::soft}).shrinks(13).grow();
    if (down)
        head.button("Réessayer", PILL, [&panel] { panel.retry_guild(); }).name("chat_retry");
    head.button("×", CROSS, std::move(close)).width(48).tip("Fermer").name("chat_close");
}

void tabs(Box& card, ChatPanel& panel)
{
    constexpr ChatChannel CHANNELS[] = {ChatChannel::world, ChatChannel::guild, ChatChannel::raid};
    // Counted beforehand, as the grid needs its number of columns. With the world alone there is
    // nothing to choose, and no row is made.
    auto const open = std::count_if(
        std::begin(CHANNELS), std::end(CHANNELS), [&](ChatChannel channel) { return panel.has(channel); });
    if (open < 2)
        return;
    Box& row = card.grid(static_cast<int>(open)).gap(6);
    for (ChatChannel const channel : CHANNELS) {
        if (!panel.has(channel))
            continue;
        int const unread = panel.log(channel).unread();
        Words const name = panel.name(channel);
        row.key(channel)
            .button(
                unread > 0 ? fill("%s (%d)", {name, unread}) : name.str(), compact(TAB),
                [&panel, channel] { panel.choose(channel); })
            .lit(channel == panel.view.channel);
    }
}

// Stands in for an empty list. For the world and the guild the words depend on the connection, so
// that a channel that is merely cut off does not look like one where nobody has spoken.
Words hint(Game const& game, ChatPanel const& panel)
{
    switch (panel.view.channel) {
    case ChatChannel::raid:
        return game.play->raid_client.is_duo()
            ? Text{"Seul votre ami lit ce canal : répartissez-vous les cibles."}
            : "Votre groupe de raid vous lit pendant le combat : coordonnez-vous !";
    case ChatChannel::guild:
        return panel.chat().in_guild() ? Words{"Personne n'a encore parlé dans la guilde : lancez la discussion !"}
                                       : panel.status(ChatChannel::guild);
    default:
        return panel.chat().joined() ? Text{"Personne n'a encore parlé : dites bonjour !"}
                                     : "La discussion revient toute seule dès que le salon répond.";
    }
}

void lines(Box& card, Game& game, ChatPanel& panel)
{
    ChatPanel::View& view = panel.view;
    ChatLog& log = panel.log(view.channel);
    Box& place = card.layer().grow().height(80).name(landmark::CHAT_LINES);
    if (log.lines().empty())
        return void(place.text(hint(game, panel), LEAD).centred().align(Align::centre));
    Scroll& list = place.page(view.channel);
    list.follow_end().gap(6).pack(Align::end);
    chat_lines(list, game, panel, log);
    // Reads the flag and clears it, so a sent message moves the list once and the player can
    // scroll up again afterwards. It stands before the test for a new list, so that it is cleared
    // in that case, too.
    if (std::exchange(view.sent, false) || list.is_new())
        list.to_end();
    log.read_above = !list.at_end();
    // While the end shows, seen keeps up with what was heard; when the player has scrolled up, it
    // stands still. With 40 seen and 42 heard, two lines have come in below, and the button
    // appears until the end is reached.
    if (list.is_new() || list.at_end())
        view.seen = log.heard();
    if (view.seen != log.heard())
        place.button("Nouveaux messages", compact(ACCENT_BUTTON), [&list] { list.to_end(); })
            .name("chat_jump")
            .pin(0.5f, 1, {0, -4});
}

void quick_phrases(Box& card, Game& game, ChatPanel& panel)
{
    bool const in_room = panel.view.channel == ChatChannel::raid;
    bool const duo = in_room && game.play->raid_client.is_duo();
    // TO_RAID and TO_ALL must have the same length: arrays of different lengths would turn into
    // bare pointers here, from which no span can be made. TO_DUO is longer and is therefore
    // wrapped in a span first.
    std::span<Text const> const phrases = duo ? std::span<Text const>{TO_DUO} : in_room ? TO_RAID : TO_ALL;
    // Six phrases for a duo fill two rows of 3, and the other four fill a single row; a change in
    // the length of a list needs a look at these columns.
    Box& row = card.grid(duo ? 3 : 4).gap(4);
    // A phrase is sent at once and goes past the draft, so a half-written message stays in the
    // field.
    for (Text const phrase : phrases)
        row.key(phrase.french()).button(phrase, CHIP, [&panel, phrase] { panel.send(std::string{phrase.str()}); });
}

void emotes(Box& card, ChatPanel& panel, Field& field)
{
    Box& grid = card.grid(EMOTES_IN_ROW).gap(4);
    for (std::string_view const emote : CHAT_EMOTES)
        grid.key(emote)
            .button(
                TOOL,
                [&panel, &field, emote] {
                    // Goes into the draft as a name between colons, such as :laugh:. Then the
                    // picker closes and the field takes the focus back, so that the player can
                    // write on.
                    field.insert(":" + std::string{emote} + ":");
                    panel.view.picks_emote = false;
                    field.focus();
                })
            .picture({emote, "emotes"}, 30)
            .align(Align::centre);
}

Field& writing(Box& card, Game& game, ChatPanel& panel)
{
    std::string& draft = panel.view.draft;
    // Created now so that it lies above the row, but filled at the very end, since the emote
    // buttons need the field, which does not exist yet.
    Box& above = card.column();
    Box& row = card.row().gap(6);
    row.button(TOOL, [&panel] { panel.view.picks_emote = !panel.view.picks_emote; })
        .width(52)
        .name("chat_emotes")
        .picture({"laugh", "emotes"}, 28)
        .align(Align::centre);
    Field& field = row.add<Field>();
    // Shared by the button and the Enter key. The focus goes back to the field even if nothing was
    // sent, ready for the next try.
    auto const send = [&panel, &field] {
        panel.send_draft();
        field.focus();
    };
    auto const enter = [&game, send] {
        if (game.dialogs.any()) // over what is written
            return;
        game.sounds.play(SoundId::tap); // as the button does
        send();
    };
    field.show(draft, "Votre message…", {Face::text, 18, Ink::text}, CHAT_MOST_LETTERS).on_enter(enter).grow();
    field.name("chat_field");
    // Done once, when the field first appears, and only where players click: on a touch screen,
    // focus would bring up the keyboard before anyone wants to write.
    if (field.is_new() && speaks_of_clicks())
        field.focus();
    // The same trimming as in the panel's send, so the button is off for a draft of nothing but
    // spaces.
    row.button("Envoyer", SEND, send).enabled(!trimmed(draft).empty()).name("chat_send");
    if (panel.view.picks_emote)
        emotes(above, panel, field);
    if (int const letters = count_characters(draft); letters >= COUNTED_FROM)
        card.text(fill("%d / %d", {letters, CHAT_MOST_LETTERS}), {Face::text, 16, Ink::soft}).right();
    return field;
}

// Returns a rule that is run later with the room's rectangle. The arena is captured by value, as
// this function's own copy is gone by then.
Spot place_of(Game const& game)
{
    Rect const arena = game.fight_view.arena();
    if (game.room.wide)
        return [arena](Size, Rect const& room) {
            // The bottom leaves FOR_CASTS free but lies at least NEEDED below the room's top, and
            // stays inside the room. With an arena from 100 to 800 in a room from 0 to 900, the
            // window goes from 106 to 726. If the arena ended at 500, the bottom would be 426, and
            // the top would rise to 6 to reach LEAST_HEIGHT.
            float const free = std::max(arena.bottom() - FOR_CASTS, room.y + NEEDED);
            float const bottom = std::min(free, room.bottom() - 6);
            float const top = std::max(room.y + 6, std::min(arena.y + 6, bottom - LEAST_HEIGHT));
            return Rect{arena.right() - TOOLS_WIDTH - WIDTH, top, WIDTH, bottom - top};
        };
    return [arena](Size, Rect const& room) {
        float const top = room.y + 6;
        float const over_party = arena.bottom() - (room.height < LOW ? 0 : FOR_CASTS);
        // Stays above the party if that leaves TOO_LOW to read in; otherwise it reaches down to
        // the room's end. In a room from 0 to 700 with the arena ending at 400, 394 would be left,
        // which is too little, so the bottom becomes 694.
        float const bottom = over_party - top >= TOO_LOW ? over_party : room.bottom() - 6;
        return Rect{room.x + 8, top, room.width - 16, std::min(bottom, room.bottom() - 6) - top};
    };
}

bool is_low(Game const& game)
{
    Rect const room = game.stage.room();
    // A keyboard is recognised by the room it takes: on a screen 1000 high, a room ending at 740
    // counts as having one. In a room that is not wide, the height alone decides.
    bool const has_keyboard = room.bottom() < game.stage.screen().height * 0.75f;
    return game.room.wide ? has_keyboard : room.height < LOW;
}

} // namespace

void chat_window(Box& arena, Game& game, ChatPanel& panel)
{
    Action const close = [&game, &panel] {
        panel.close();
        if (RAID_PAGE.under_way(game)) // nobody stands in the arena yet
            game.go.open(RAID_PAGE);
    };
    Box& card = arena.over(PANEL, CHAT);
    card.name(landmark::CHAT_WINDOW).gap(8).solid().at(place_of(game)).on_back(close).fade(0.12f);
    bool const low = is_low(game);
    header(card, panel, close);
    if (!low)
        tabs(card, panel);
    lines(card, game, panel);
    if (!low && !panel.view.picks_emote)
        quick_phrases(card, game, panel);
    // The field is handed back so that a touch elsewhere on the card can return the focus to it.
    Field& field = writing(card, game, panel);
    if (speaks_of_clicks()) // else the next letters would cast spells
        card.on_touch([&field](Point) { field.focus(); });
}
