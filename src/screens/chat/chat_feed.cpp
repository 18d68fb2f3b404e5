/*
 * Draws the small chat strip over the arena: folded, a pill with the number of unread lines;
 * unfolded, the newest lines of all channels together. It first settles the form and the width,
 * fills the row, adds the chevron and then gives the strip its place by one of three rules. A
 * press on the strip opens the panel's window, while the chevron switches the fold setting
 * instead. Nothing is remembered here: what shows is read from the panel, the settings and the
 * layout of the fight.
 */
#include "screens/chat/chat_feed.h"

#include "battle/fight_view.h"
#include "look/depths.h"
#include "look/styles.h"
#include "online/online.h"
#include "player/game_state.h"
#include "screens/arena_tools.h"
#include "screens/chat/chat_panel.h"
#include "screens/chat/emotes.h"
#include "screens/game.h"
#include "stage/widgets.h"

#include <numbers>

namespace {

constexpr std::size_t LINES = 4;
constexpr float HEIGHT = 34; // folded: on the arena's lower frame, beside the player's own cast
constexpr float OVER_FRAME = 26;
constexpr float NAME_SHARE = 0.38f; // at most
constexpr float LEAST_COLUMN = 60;  // below the party
constexpr float BELOW_PARTY = 150;  // unfolded, and what is told of fallen heroes
constexpr Colour SHADE{0.04f, 0.03f, 0.06f, 0.35f};
constexpr Colour GOLD = rgb(0xf6c667); // these lie on dark ground, by day, too
constexpr Colour OWN_INK = rgb(0xa5dc8e);
constexpr Colour GUILD_INK = rgb(0x8fd3e8);
constexpr Colour RAID_INK = rgb(0xf0a060);
constexpr Frame PILL_FRAME{.inside = {10, 2, 2, 4}, .fill = Colour{0.1f, 0.08f, 0.1f, 0.82f}, .radius = 12};
constexpr Frame FEED{.inside = {10, 6, 4, 8}, .fill = SHADE, .radius = 12};
constexpr TextStyle WRITTEN{Face::text, 18, Ink::light, false, 2.5f, Ink::dark};
constexpr TextStyle WHO{Face::bold, 18, GOLD, false, 2.5f, Ink::dark};
constexpr float LINE = 25;
constexpr float CHEVRON_WIDTH = 22;
constexpr ButtonStyle CHEVRON{.height = 28};

// One picture serves both states, turned by half a circle when folded. The press asks for the
// opposite of the state drawn here, so on a folded strip it calls fold(false).
void chevron(Box& row, ChatPanel& panel, bool folded)
{
    Button& button = row.button(CHEVRON, [&panel, folded] { panel.fold(!folded); });
    button.width(CHEVRON_WIDTH)
        .reach(8, 8)
        .align(Align::start)
        .tip(folded ? Text{"Déplier le chat"} : "Replier le chat");
    button.name("chat_fold")
        .picture({"icon_chevron"}, 20)
        .align(Align::centre)
        .turn(folded ? std::numbers::pi_v<float> : 0);
}

// Merges the ends of the three logs, each of which must run from old to new. No log can give more
// than `most` of the newest lines, so that many from each are enough: with 4 wanted and logs of
// 10, 2 and 0 lines, 6 are copied and the 2 oldest of them dropped.
std::vector<ChatLine> last_lines(ChatPanel const& panel, std::size_t most)
{
    std::vector<ChatLine> all;
    for (ChatChannel const channel : {ChatChannel::world, ChatChannel::guild, ChatChannel::raid}) {
        std::vector<ChatLine> const& lines = panel.log(channel).lines();
        // The smaller of the two numbers keeps the start inside a log that holds fewer lines than
        // wanted.
        all.insert(all.end(), lines.end() - static_cast<std::ptrdiff_t>(std::min(most, lines.size())), lines.end());
    }
    // Stable, so lines of equal time keep the order in which they were gathered: world, guild,
    // raid, and within each its log's own order.
    std::stable_sort(all.begin(), all.end(), [](ChatLine const& a, ChatLine const& b) { return a.at < b.at; });
    all.erase(all.begin(), all.end() - static_cast<std::ptrdiff_t>(std::min(most, all.size())));
    return all;
}

void feed_line(Box& column, ChatPanel const& panel, ChatLine const& line, float name_width)
{
    Box& row = column.row().gap(6);
    bool const raid = line.channel == "raid";
    bool const guild = line.channel == "guild";
    std::string who = line.name;
    // Done before measuring, so the channel's name counts towards the widest that the name may be.
    if (raid || guild)
        who = panel.name(raid ? ChatChannel::raid : ChatChannel::guild).str() + " · " + who;
    bool const mine = panel.chat().world.is_mine(line);
    float const width = column.stage().fonts().width(who, WHO) + 1;
    // The channel's colour comes before the player's own: OWN_INK shows just on own lines that are
    // neither of the raid nor of the guild.
    row.text(who, WHO)
        .ink(
            raid        ? RAID_INK
                : guild ? GUILD_INK
                : mine  ? OWN_INK
                        : GOLD)
        .width(std::min(width, name_width))
        .align(Align::start);
    row.text(with_emotes(line.text), WRITTEN).grow();
}

void unfolded(Box& feed, ChatPanel& panel, Size room)
{
    Box& column = feed.column().gap(2).grow();
    // How many lines of 25 fit inside the frame: 80 left inside give 3. At least one is shown even
    // if the room is too small or its height negative, and LINES caps the number in a tall one.
    auto const fitting = static_cast<std::size_t>(std::max(1.0f, (room.height - FEED.inside.down()) / LINE));
    std::vector<ChatLine> const lines = last_lines(panel, std::min(LINES, fitting));
    for (ChatLine const& line : lines)
        feed_line(column, panel, line, room.width * NAME_SHARE);
    if (lines.empty()) {
        // With nothing to show, the strip tells how the chat is doing. When it is neither joined
        // nor connecting, two short words stand in for the panel's longer reason, which would not
        // fit well here.
        bool const there = panel.chat().joined() || panel.chat().connecting();
        Words const status = there ? panel.status(ChatChannel::world) : Words{"hors ligne"};
        column.text(fill("%s · %s", {"Discussion", status}), WRITTEN);
    }
}

void folded(Box& feed, ChatPanel const& panel)
{
    int const unread = panel.unread();
    std::string const words = unread > 0 ? fill("Chat · %d", {unread}) : fill("Chat", {});
    feed.text(words, WHO).ink(unread > 0 ? Paint{GOLD} : Ink::light).shrinks(13).flashes().grow();
}

} // namespace

// Zero asks for no height at all: the folded pill lies on the arena's frame, and a low room has
// none to give.
float feed_below_party(Game const& game)
{
    return game.room.low || game.state.settings.on(Switch::chat_folded) ? 0 : BELOW_PARTY;
}

void chat_feed(Box& arena, Game& game, ChatPanel& panel)
{
    bool const is_folded = game.state.settings.on(Switch::chat_folded);
    Rect const party = game.fight_view.party();
    float const foot = game.stage.room().bottom() - 8;
    // The free strip under the party, with 8 kept clear above and below: a party ending at 500 in
    // a room ending at 700 leaves a height of 184. It turns negative if the party reaches too far
    // down, and the test for LEAST_COLUMN then sends the feed back into the arena.
    Rect const below_party{party.x, party.bottom() + 8, party.width, foot - party.bottom() - 8};
    bool const beside = !is_folded && game.room.desktop && below_party.height >= LEAST_COLUMN;
    float const width = beside ? below_party.width : std::clamp(arena.rect().width * 0.6f, 220.0f, 460.0f);

    Box& feed = arena.key(is_folded).row(is_folded ? PILL_FRAME : FEED).gap(8); // as far as the chevron reaches
    feed.name("chat_feed").depth(ARENA_TOOLS).clipped();
    feed.on_press([&panel] { panel.open(); }).sound(SoundId::tap).hand().reach(0, 6);
    feed.comes({.squash = 0.6f, .seconds = 0.16f, .curve = Curve::overshoot});
    is_folded ? folded(feed, panel)
              : unfolded(feed, panel, {width, beside ? below_party.height : arena.rect().height});
    chevron(feed, panel, is_folded);
    if (beside)
        feed.at([below_party](Size wish, Rect const&) {
            // Stands on the bottom of the strip and grows upwards, up to its full height: a wish
            // of 120 in 184 leaves 64 free above it.
            float const height = std::min(wish.height, below_party.height);
            return Rect{below_party.x, below_party.bottom() - height, below_party.width, height};
        });
    else if (is_folded)
        feed.at([](Size wish, Rect const& room) {
            // The height is fixed and the width limited to a share of the room, here at most 176
            // in a room 1000 wide, so that the pill leaves the rest of the frame free.
            return Rect{room.x, room.bottom() - OVER_FRAME, std::min(wish.width, room.width * 0.18f - 4), HEIGHT};
        });
    else
        feed.at([width, handle = shown_at(game.stage, "stats_handle")](Size wish, Rect const& room) {
            float const top = room.bottom() - OVER_FRAME - 4 - wish.height;
            return Rect{std::max(room.x, top < handle.bottom() ? handle.right() : 0) + 8, top, width, wish.height};
        });
}
