// The guild's raid: the Colossus, the waiting room, and how the last raids went.
#include "data/raid.h"
#include "look/figures.h"
#include "look/marks.h"
#include "look/sprites.h"
#include "online/online.h"
#include "online/online_play.h"
#include "player/game_state.h"
#include "screens/dialogs.h"
#include "screens/friends/profile_sheet.h"
#include "screens/game.h"
#include "screens/guild/fighters.h"
#include "screens/guild/guild_parts.h"
#include "screens/guild/raid_card.h"
#include "screens/guild/treasury.h"
#include "screens/navigation.h"
#include "screens/pages.h"
#include "screens/raid/raids.h"
#include "screens/raid/waiting_room.h"
#include "words/numbers.h"

namespace {

// Shows where the guild's raid stands and what the player can do next. raid_card is the centre: it
// draws the monster and the line from standing, then hands over to in_the_raid, open_raid or
// closed_raid, depending on where the player is and whether a raid is open. The guild state tells
// three cases apart: no raid, a raid without a result, which is open, and a raid with its result,
// which is over. raid_page sets the waiting room, the fighters and the past raids around that
// card, while the compact form leaves out the rules and leads to the full page.
constexpr TextStyle TITLE{Face::display, 24, Ink::text, true};

Value monster()
{
    return enemy_name({raid_monster().id, false});
}

// The duo challenge uses the same waiting room, so the place alone is not enough. The place is
// tested first, and game.play is touched only when the player is in that room.
bool waits_for_raid(Game const& game)
{
    return game.where() == Whereabouts::waiting_room && !game.play->raid_client.is_duo();
}

// A raid that has its result still stays in the state, so its presence does not mean it is open.
// When this is false and state.raid is set, the result can be dereferenced; standing and
// closed_raid count on that.
bool is_open(GuildState const& state)
{
    return state.raid && !state.raid->result;
}

std::string held_text(double monster_left)
{
    return fill("Tenu jusqu'au bout : %d %% de ses PV restants.", {whole_percent(monster_left)});
}

// One line: where it stands.

struct Standing {
    std::string words;
    Paint ink;
};

// The first case that fits wins: where the player is, then an open raid, then the last result,
// then the invitation to sound the horn. Being inside comes before the rest because the guild's
// raid may be open or over while she is in a duo.
Standing standing(Game const& game)
{
    Guild const& guild = game.online->guild;
    GuildState const& state = guild.state();
    if (Whereabouts const at = game.where(); !in_own_fight(at)) {
        // Duo is asked first, since a duo can be in the same places as a raid and would otherwise
        // be announced as one.
        Text const words = game.play->raid_client.is_duo() ? Text{"Vous êtes dans le défi en duo."}
            : at == Whereabouts::raid                      ? Text{"Raid en cours : à vos soins !"}
                                                           : "Vous êtes dans le raid.";
        return {std::string{words.str()}, Ink::heal};
    }
    if (is_open(state)) {
        std::size_t const present = state.raid->present.size();
        return {
            fill("Le cor a sonné : %d soigneur%s dans la salle.", {present, plural(static_cast<double>(present))}),
            Ink::heal};
    }
    if (state.raid) {
        // Needs no test: the open case has returned above, so a raid that gets this far has a
        // result.
        RaidReport const& result = *state.raid->result;
        // Rounded before it is formatted, so 89.6 seconds count as 90.
        std::string const time = clock_text(std::round(result.seconds));
        if (result.won)
            return {fill("Vaincu en %s.", {time}), Ink::heal};
        return result.held ? Standing{held_text(result.monster_left), Ink::text}
                           : Standing{fill("Groupe vaincu après %s.", {time}), Ink::danger};
    }
    if (guild.leads())
        return {std::string{Words{"Sonnez le cor pour ouvrir le raid à toute la guilde."}.str()}, Ink::text};
    return {std::string{Words{"Le chef sonne le cor pour l'ouvrir."}.str()}, Ink::soft};
}

// The next step

// Until the server has told who sits there.
void first_moment(Box& card, RaidClient& raid)
{
    int const present = raid.talk.people;
    card.text(fill("Connecté au raid · %d présent%s", {present, plural(present)}), CAPTION);
    if (raid.is_leader())
        card.button("Lancer le raid", MAIN_BUTTON, [&raid] { raid.start(); });
    else
        card.text("Le chef lance le raid quand tout le monde est là.", CAPTION);
}

void in_the_raid(Box& card, Game& game, bool compact)
{
    RaidClient& raid = game.play->raid_client;
    // A fight under way takes precedence, then the duo, then the link from the compact card. On
    // the full page, waiting for a raid gives none of these buttons, as the player is already
    // looking at it.
    bool const fights = game.where() == Whereabouts::raid;
    if (fights)
        card.button("Retour au combat", MAIN_BUTTON, [&game] { game.go.open(FIGHT_PAGE); });
    else if (raid.is_duo())
        card.button("Voir le défi", MAIN_BUTTON, [&game] { game.go.open(DUO_PAGE); });
    else if (compact)
        card.button("Voir le raid", MAIN_BUTTON, [&game] { game.go.open(RAID_PAGE); });
    // Once the lobby has players, raid_page shows the waiting room below this card, so the head
    // count and the leave button stop here. They fill the gap before that. The compact card and a
    // duo end here too.
    if (compact || raid.is_duo() || !raid.lobby().players.empty())
        return;
    if (game.where() == Whereabouts::waiting_room)
        first_moment(card, raid);
    card.button("Quitter le raid", SECOND_BUTTON, [&game] { ask_to_leave_raid(game); });
}

void open_raid(Box& card, Game& game)
{
    // Rounded up so that the wait does not end early: with 0.2 seconds left this gives 1 and the
    // button stays disabled, where cutting off the fraction would give 0 and offer to join at
    // once.
    int const wait = static_cast<int>(std::ceil(game.play->raid_client.server_full()));
    if (wait > 0) {
        card.text("Le serveur du raid est plein pour le moment.", CAPTION).ink(Ink::danger);
        card.button(fill("Réessayer dans %d s", {wait}), MAIN_BUTTON, {}).enabled(false);
    } else {
        card.button("Rejoindre le raid", MAIN_BUTTON, [&game] { game.raids->raid_news.join(); }).name("enter_raid");
    }
}

void closed_raid(Box& card, Game& game, bool compact)
{
    Guild& guild = game.online->guild;
    GuildState const& state = guild.state();
    int const level = state.colossus_level();
    if (guild.leads()) {
        // Reads the result without a test, so this may be called only when no raid is open;
        // raid_card sees to that. The level on the button is the one to be fought next, which can
        // differ from the level of the last raid.
        Words const words = !state.raid ? Words{"Sonner le cor"}
            : state.raid->result->won   ? Words{fill("Relancer au niveau %d", {level})}
                                        : Words{fill("Retenter le niveau %d", {level})};
        card.button(words, ACCENT_BUTTON, [&guild] { guild.sound_horn(); }).name("open_raid");
    } else if (compact) {
        card.button("Voir le raid", ACCENT_BUTTON, [&game] { game.go.open(RAID_PAGE); });
    } else if (state.raid) {
        // Without an earlier raid nothing is added here, because standing already says that the
        // leader sounds the horn.
        card.text("Le chef peut sonner le cor pour rejouer.", CAPTION);
    }
}

void best_of_week(Box& card, GuildState const& state)
{
    if (!state.raid_best)
        return;
    BestRaid const& best = *state.raid_best;
    Box& lines = card.column().gap(2);
    // best.share is the part of the monster's health taken away, the opposite of monster_left in
    // the results, which is the part that remained.
    lines
        .text(
            fill(
                "Meilleur de la semaine : %d %% des PV du %s niveau %d enlevés en %s.",
                {whole_percent(best.share), monster(), best.level, clock_text(std::round(best.seconds))}),
            CAPTION)
        .ink(Ink::gold);
    // A rank of zero or less is not shown.
    if (best.rank > 0)
        lines.text(fill("Rang %d au classement des guildes.", {best.rank}), CAPTION);
}

void show_rules(Game& game)
{
    GuildState const& state = game.online->guild.state();
    std::string const blank = "\n\n";
    // One text in paragraphs. The figures come from the raid's constants, the slot function and
    // the guild's rules, so the explanation follows when those change. The level is the one at the
    // moment of the press.
    game.dialogs.tell(
        "Le raid",
        fill(
            "Les quatre combattants et jusqu'à quatre soigneurs contre le %s niveau %d, en direct. Le raid se "
            "rejoue à volonté : le classement garde le meilleur de la semaine.",
            {monster(), state.colossus_level()}) +
            blank +
            fill(
                "Chaque victoire relance le Colosse un niveau plus haut : +%d %% de PV et +%d %% de frappe par "
                "niveau, vos soigneurs restent au niveau de l'équipe, et le trésor paie davantage. Retour au niveau "
                "de l'équipe chaque lundi.",
                {whole_percent(RAID_CLIMB_HP), whole_percent(RAID_CLIMB_DPS)}) +
            blank +
            fill(
                "À deux soigneurs ou plus, le Colosse marque un soigneur : il perd %d %% de ses PV chaque seconde "
                "pendant %d s, et seul un autre soigneur peut le soigner.",
                {whole_percent(RAID_BRAND_RATIO_PER_SECOND), static_cast<int>(RAID_BRAND_SECONDS)}) +
            blank +
            fill(
                "Seul, un soigneur emporte %d sorts. À quatre, chacun n'en emporte que %d. Choisissez des sorts qui "
                "se complètent.",
                {raid_spell_slots(1), raid_spell_slots(4)}) +
            blank + treasury_rule(state.rules));
}

// What is over

void best_healer(Box& card, Game& game, PastRaid::Healer const& best)
{
    Box& row = card.row();
    row.text(fill("Meilleur soigneur : %s (%s soins)", {best.name, short_number(best.healing)}), CAPTION)
        .ink(Ink::gold)
        .grow();
    // Without a token there is no profile to open, so the row stays plain text. The press holds
    // copies of the token and name, since the list of past raids can change before it comes.
    if (!best.token.empty())
        row.sound(SoundId::tap).hand().on_press([&game, known = KnownPlayer{.token = best.token, .name = best.name}] {
            show_profile(game, known);
        });
}

void past_raid(Box& list, Game& game, PastRaid const& raid)
{
    Box& card = guild_card(list, raid.won ? Paint{Ink::heal} : Paint{}).gap(3);
    card.name("past_raid");
    Box& head = card.row().gap(10);
    head.text(fill("niv. %d", {raid.level}), VALUE).ink(Ink::text);
    std::string const time = clock_text(std::round(raid.seconds));
    // Won is tested before held, and whatever is neither counts as a fall. The colours below
    // follow the same order and must change along with it.
    std::string const outcome = raid.won ? fill("%s vaincu en %s", {monster(), time})
        : raid.held                      ? held_text(raid.monster_left)
                                         : fill("Groupe tombé à %s", {time});
    head.text(outcome, {Face::bold, 18})
        .ink(
            raid.won        ? Ink::heal
                : raid.held ? Ink::gold
                            : Ink::danger)
        .shrinks(14)
        .grow();
    if (raid.finished_at > 0)
        head.text(when_text(game, raid.finished_at), {Face::text, 16, Ink::soft});
    // Has to come before front(), which is undefined on an empty list.
    if (raid.healers.empty())
        return;
    // The first healer is taken as the best: nothing here sorts, so the list must arrive with the
    // most healing in front. Less than one point of healing earns no mention.
    if (raid.healers.front().healing >= 1)
        best_healer(card, game, raid.healers.front());
    std::vector<std::string> names;
    for (PastRaid::Healer const& healer : raid.healers)
        names.push_back(healer.name);
    // A lone healer gets no list, since the line above already names the one who healed.
    if (names.size() > 1)
        card.text(fill("Soigneurs : %s", {joined(names)}), CAPTION);
}

void past_raids(Box& box, Game& game)
{
    GuildState const& state = game.online->guild.state();
    if (state.raids.empty())
        return;
    Box& list = section(box, "Derniers raids");
    for (PastRaid const& raid : state.raids)
        past_raid(list, game, raid);
}

void raid_page(Box& page, Game& game)
{
    if (!guild_head(page, game))
        return;
    Box& pair = side_by_side(page, game);
    Box& raid = section(pair, "Le raid");
    raid_card(raid, game, false);
    // The counterpart of the test in in_the_raid: with an empty lobby the card shows its head
    // count, with players the room takes over, so the two do not appear together.
    if (waits_for_raid(game) && !game.play->raid_client.lobby().players.empty())
        waiting_room(raid, game);
    // The past raids are drawn once. On a narrow screen they follow the raid, before the team; on
    // a wide one they go under the team in the other column.
    bool const wide = game.room.columns > 1;
    if (!wide)
        past_raids(raid, game);
    Box& team = section(pair, "L'équipe");
    team.text(
        "Touchez un combattant pour voir ses forces. Les pointages du jour les font monter de niveau.", CAPTION);
    fighter_tiles(team, game);
    if (wide) // where the raid leaves more room
        past_raids(team, game);
}

} // namespace

void raid_card(Box& box, Game& game, bool compact)
{
    GuildState const& state = game.online->guild.state();
    bool const open = is_open(state);
    bool const inside = with_others(game.where());
    // How many levels the Colossus stands above the team. At 14 against 12 this is 2, and the tag
    // below shows twice the health and damage added per level; at zero or less there is no tag.
    int const climb = state.colossus_level() - state.team_level();
    Box& card = guild_card(box, open || inside ? Paint{Ink::heal} : Paint{});
    Box& head = card.row().gap(12);
    Box& stage = head.column({.fill = Ink::bar, .line = Ink::frame, .line_width = 2, .radius = 12}).clipped();
    // Being inside outweighs compact: the picture is then 64 on either page. Its contents follow
    // from side, the figure being 10 smaller than its frame.
    float const side = inside ? 64 : compact ? 84 : 118; // the waiting room needs the place
    stage.width(side).height(side);
    stage.add<Backdrop>().cover({2, 2, 2, 2}).show({"raid", "backgrounds", {0, 0.1f, 1, 0.4f}});
    stage.picture(game.sprites.likeness(enemy_figure(raid_monster().id).folder), side - 10).pin(0.5f, 1);

    Box& texts = head.column().gap(4).grow();
    // A raid in the state gives the level it was opened at, even once it is over; otherwise the
    // next one is announced. It never falls below 1.
    int const level = std::max(1, state.raid ? state.raid->level : state.colossus_level());
    texts.text(fill("%s · niveau %d", {monster(), level}), TITLE);
    if (climb > 0)
        tag(texts.wrap(),
            fill(
                "Plus fort que l'équipe : PV +%d %%, frappe +%d %%",
                {whole_percent(climb * RAID_CLIMB_HP), whole_percent(climb * RAID_CLIMB_DPS)}),
            Ink::gold);
    Standing const now = standing(game);
    texts.text(now.words, DETAIL).ink(now.ink);
    if (!compact)
        head.button("Règles", PILL, [&game] { show_rules(game); }).width(104);

    // Left out for a player who is inside, and when nobody is present, where the line would end
    // after its colon.
    if (open && !inside && !state.raid->present.empty())
        card.text(fill("Dans la salle : %s", {joined(state.raid->present)}), CAPTION).ink(Ink::heal);
    if (state.raid && state.raid->result && state.raid->blasons > 0)
        card.text(fill("+%d blasons pour le trésor", {state.raid->blasons}), VALUE);
    best_of_week(card, state);
    // Inside comes before open, as both can be true: someone already in the raid needs the way
    // back, not a button to join it again.
    if (inside)
        in_the_raid(card, game, compact);
    else if (open)
        open_raid(card, game);
    else
        closed_raid(card, game, compact);
}

Page const RAID_PAGE{
    .name = "Raid",
    .icon = {"icon_combat"},
    .place = Place::guild,
    .columns = 2,
    .show = raid_page,
    .marked =
        [](Game const& game) {
            // The mark calls for players who could still join, so it goes out for one already with
            // others. The test of game.online comes first because is_open reads through it.
            return game.online && is_open(game.online->guild.state()) && !with_others(game.where());
        },
    .under_way = waits_for_raid,
    .hidden = has_no_guild,
};
