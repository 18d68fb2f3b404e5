/*
 * Builds the leaderboard block that several pages share: title, filters, then the rows or the
 * reason why there are none. What the viewer chose is one Choice kept at the root of the stage, so
 * a scope picked on one board holds on the others. leaderboard turns the board's name and that
 * choice into a key, looks it up among the online boards and passes the result through rows to
 * board_row, which also draws the full list in the dialog and last week's champions. Without an
 * online part it adds nothing.
 */
#include "screens/board/leaderboard.h"

#include "data/achievements.h"
#include "data/classes.h"
#include "data/dungeon.h"
#include "data/weeks.h"
#include "look/marks.h"
#include "look/picker.h"
#include "online/online.h"
#include "player/calendar.h"
#include "player/player.h"
#include "screens/board/ranks.h"
#include "screens/class_looks.h"
#include "screens/deck/deck_screen.h"
#include "screens/dialogs.h"
#include "screens/friends/profile_sheet.h"
#include "screens/game.h"
#include "screens/navigation.h"
#include "screens/pages.h"
#include "screens/player_name.h"
#include "screens/toasts.h"
#include "words/lists.h"
#include "words/numbers.h"

namespace {

constexpr std::size_t SHOWN = 5;
constexpr std::size_t CHAMPIONS = 3;
constexpr Art MEDALS[] = {{"medal_gold", "ui"}, {"medal_silver", "ui"}, {"medal_bronze", "ui"}};
constexpr float PLACE_WIDTH = 40;
constexpr ButtonStyle SCOPE = compact(TAB);
constexpr TextStyle PLACE{Face::bold, 18, Ink::gold};
constexpr TextStyle FACTS{Face::text, 16, Ink::soft};
constexpr TextStyle LEVEL{Face::bold, 16, Ink::soft};

struct Choice { // of what to see, the same on all boards
    bool friends = false;
    ClassId deck_class{}; // none: all
    ProgressTab tab = ProgressTab::general;
};

struct TabRow {
    ProgressTab tab;
    Text name;
    Text pill;
    Text rule;
};
constexpr Text FIRST_COMES_FIRST = "À égalité, le premier arrivé passe devant.";
// clang-format off
constexpr TabRow PROGRESS_TABS[] = {
    {ProgressTab::general,    "Général",             "Général",    "D'abord les ascensions, puis le total des vagues."},
    {ProgressTab::ascensions, "Ascensions",          "Ascensions", "Le plus d'ascensions en tête."},
    {ProgressTab::waves,      "Vagues",              "Vagues",     "On additionne la meilleure vague de chaque cycle."},
    {ProgressTab::best_wave,  "Vague la plus haute", "Vague max",  "La vague la plus haute jamais atteinte."},
};
// clang-format on

Choice& choice_of(Game const& game)
{
    // The buttons' handlers hold this reference after the block is built, so the choice has to
    // live in a box that outlasts the page, as the root does.
    return game.stage.root().keep<Choice>();
}

// The tab must have a row in PROGRESS_TABS, because the result is dereferenced unchecked;
// ProgressTab::none has none. The callers pass the tab of the Choice, which starts at general and
// is set only from those rows.
TabRow const& tab_row(ProgressTab tab)
{
    return *std::find_if(
        std::begin(PROGRESS_TABS), std::end(PROGRESS_TABS), [tab](TabRow const& row) { return row.tab == tab; });
}

bool is_weekly(std::string_view board)
{
    return board == "trial" || board == "deck";
}

int week_of(Game const& game) // that the challenge plays
{
    int const week = game.state.trial->challenge.week;
    // A negative week means that the challenge has none yet; the clock then tells which one to
    // show.
    return week < 0 ? week_number(game.state.clock.now()) : week;
}

// Says which board to look up. The dungeon changes by server date, trial and deck by week, and any
// other board, such as progress, gets no period. The class is set for the deck only, so a class
// chosen there does not narrow the other boards, although they share the Choice.
Boards::Key key_of(Game const& game, std::string_view board, Choice const& choice)
{
    Boards::Key key{.board = std::string{board}, .friends = among_friends(game)};
    if (board == "dungeon")
        key.period = server_date(game.state.clock);
    else if (is_weekly(board))
        key.period = week_id(week_of(game));
    if (board == "deck")
        key.class_id = choice.deck_class;
    return key;
}

// --- One row ---

std::string score_text(std::string_view board, ProgressTab tab, BoardRow const& row)
{
    if (board == "trial")
        return fill("vague %d", {row.score});
    if (board == "deck")
        return fill("%s · %s", {deck_floor_text(row.score), deck_turns_text(row.detail)});
    if (board == "dungeon") {
        // A row without a level leaves that part out together with its separator. With level 12
        // and 3 of 5 floors, the text begins "niv. 12 · 3/5"; with level 0 it begins "3/5".
        std::string const level = row.level > 0 ? fill("niv. %d", {row.level}) + " · " : std::string{};
        return level + fill("%d/%d", {row.score, dungeon_floors().size()}) + " · " + duration_text(row.detail);
    }
    std::string const ascensions = fill("%d ascension%s", {row.ascensions, plural(row.ascensions)});
    std::string const waves = fill("%d vague%s", {row.waves, plural(row.waves)});
    switch (tab) {
    case ProgressTab::ascensions: return ascensions;
    case ProgressTab::waves: return waves;
    case ProgressTab::best_wave: return fill("Vague %d", {row.best_wave});
    // Both general and none end here.
    default: return fill("%s · %s", {ascensions, waves});
    }
}

Text status_text(RunStatus status)
{
    switch (status) {
    case RunStatus::running: return "en cours";
    case RunStatus::paused: return "en pause";
    case RunStatus::done: return "terminée";
    default: return {};
    }
}

// The row as a single text, for the message that board_row shows when there is no profile to open.
std::string in_words(std::string_view board, ProgressTab tab, BoardRow const& row)
{
    std::string words = row.name;
    append_part(words, class_name(row.class_id).str(), DOT);
    if (row.healer_level > 0)
        append_part(words, fill("niv. %d", {row.healer_level}), DOT);
    append_part(words, score_text(board, tab, row), DOT);
    append_part(words, status_text(row.status).str(), DOT);
    return words;
}

// Medal and number both take at least PLACE_WIDTH, so the names line up below each other. A number
// that needs more room, as a player far down the board may have, widens its column instead of
// being cut.
void place_mark(Box& line, int rank)
{
    std::string const place = fill("%d.", {rank});
    // The lower bound matters as much as the upper one: rank 0 would read in front of the table.
    // Rank 3 takes MEDALS[2], rank 4 is written "4.".
    if (rank >= 1 && rank <= static_cast<int>(std::size(MEDALS)))
        line.column().width(PLACE_WIDTH).picture(MEDALS[rank - 1], 28).align(Align::centre);
    else
        line.text(place, PLACE).right().width(std::max(PLACE_WIDTH, line.stage().fonts().width(place, PLACE) + 1));
}

void who_it_is(Box& line, BoardRow const& row)
{
    Box& who = line.column().gap(0).grow();
    Box& first = who.row().gap(6);
    first.text(row.name, {row.me ? Face::bold : Face::text, 18, row.me ? Ink::heal : Ink::text}).shrinks(15);
    if (row.healer_level > 0) { // a long name ends in "…" before it takes that room
        std::string const level = fill("niv. %d", {row.healer_level});
        first.text(level, LEVEL).width(line.stage().fonts().width(level, LEVEL) + 1);
    }
    Box& second = who.row().gap(8);
    if (Text const plays = class_name(row.class_id); !plays.empty())
        second.text(plays, FACTS);
    // Two tests: the id has to belong to an achievement, and that achievement has to carry a
    // title. Otherwise the line ends after the class.
    if (Achievement const* const title = find_achievement(row.title); title && title->title)
        second.text(title->name, FACTS).ink(Ink::gold).grow();
}

void board_row(Box& list, Game& game, std::string_view board, ProgressTab tab, BoardRow const& row)
{
    // The rank is the key, so it should occur once per list. The player's own row, added by rows,
    // has a rank above SHOWN and so does not meet those of the first five places.
    Box& line = list.key(row.rank).row().gap(8);
    place_mark(line, row.rank);
    line.picture(class_emblem(row.class_id), 26);
    who_it_is(line, row);
    Box& result = line.column().gap(0);
    result.text(score_text(board, tab, row), {row.me ? Face::bold : Face::text, 18, row.me ? Ink::heal : Ink::soft})
        .right();
    if (row.status != RunStatus::none)
        result.text(status_text(row.status), FACTS)
            .ink(
                row.status == RunStatus::running      ? Ink::heal
                    : row.status == RunStatus::paused ? Ink::gold
                                                      : Ink::soft)
            .right();
    // Row and words are copied into the handler, so a press does not depend on the board still
    // being held by then. An empty token means that no profile can be opened, and the words are
    // shown instead.
    line.on_press([&game, row, words = in_words(board, tab, row)] {
            if (row.token.empty())
                game.toasts.say(words);
            else
                show_profile(game, {row.token, row.name, row.class_id});
        })
        .sound(SoundId::tap);
}

// --- The whole ---

ClassId own_deck_class(Game const& game)
{
    DeckRun const& run = game.state.deck_week->rd_run;
    // The class of the deck run counts first, because that is the one her score was made with.
    // Until the run has a valid class, the main healer stands in.
    return find_class(run.healer_class) ? run.healer_class : game.state.healer.main_healer_class();
}

// All runs, those with the player's own class, or those with another one.
void class_choice(Box& block, Game const& game, Choice& choice)
{
    ClassId const own = own_deck_class(game);
    ClassId const chosen = choice.deck_class;
    Box& row = block.row().gap(6);
    row.button("Tous", SCOPE, [&choice] { choice.deck_class = ClassId::none; })
        .lit(chosen == ClassId::none)
        .width(88);
    row.button(class_name(own), SCOPE, [&choice, own] { choice.deck_class = own; })
        .icon(class_emblem(own), 24)
        .lit(chosen == own)
        .grow();

    std::vector<Option> options;
    for (ClassId const id : all_ids<ClassId>())
        options.push_back({class_name(id)});
    // The third button plays two parts: it asks for another class, or, once one is chosen, bears
    // that class's name and emblem and is lit.
    bool const another = chosen != ClassId::none && chosen != own;
    Button& other = row.button(another ? class_name(chosen) : Text{"Autre classe"}, SCOPE, {});
    if (another)
        other.icon(class_emblem(chosen), 24);
    other.lit(another).grow().name("other_class");
    // Options leave out none, so an option is the class value minus one: class 3 is option 2, and
    // picking option 2 gives 3 again. No class gives -1, which is no option at all. This holds
    // only while the ids run from 1 without gaps, in the order of all_ids.
    opens_choices(block, other, options, static_cast<int>(chosen) - 1, [&choice](int option) {
        choice.deck_class = static_cast<ClassId>(option + 1);
    });
    if (chosen != ClassId::none)
        block.text(fill("Les runs joués avec %s, classés entre eux.", {class_name(chosen)}), CAPTION);
}

void progress_tabs(Box& block, Choice& choice)
{
    Box& row = block.grid(2).gap(6);
    for (TabRow const& each : PROGRESS_TABS)
        row.key(each.tab)
            .button(each.pill, SCOPE, [&choice, &each] { choice.tab = each.tab; })
            .lit(choice.tab == each.tab);
    block.text(tab_row(choice.tab).rule, CAPTION);
    // The general rule already names what decides after the ascensions, so the line about ties is
    // left to the other tabs.
    if (choice.tab != ProgressTab::general)
        block.text(FIRST_COMES_FIRST, CAPTION);
}

// Explains a missing board by the way the last request ended. An ok without a board is no failure,
// so rows_to_come fills the place. Only offline offers another try; any other answer is told as a
// closed board.
void not_there(Box& block, Game& game, std::string_view board, Boards::View const& view)
{
    if (view.last == Answer::Kind::ok)
        return rows_to_come(block);
    if (view.last != Answer::Kind::offline)
        return void(block.text(
            "Le classement est momentanément fermé. Vos scores sont gardés et partiront plus tard.", CAPTION));
    block.text(fill("Hors ligne : %s", {"le classement n'a pas pu être chargé."}), CAPTION);
    // The name is copied into a string, because the view passed in need not live until the press.
    block.button("Réessayer", PILL, [&game, board = std::string{board}] { game.online->boards.look_again(board); })
        .align(Align::centre);
}

// The dialog keeps its own copy of the rows, so the list stays as it was when opened, whatever
// happens to the board behind it.
void show_all(Game& game, std::string board, ProgressTab tab, std::vector<BoardRow> top, Words const& title)
{
    game.dialogs.open(title, [&game, board, tab, top = std::move(top)](Box& card, Action const& close) {
        Box& list = card.scroll().gap(8).height(160);
        for (BoardRow const& row : top)
            board_row(list, game, board, tab, row);
        card.button("Fermer", SECOND_BUTTON, close);
    });
}

// Her own row may lack the class of her run.
BoardRow own_row(Game const& game, std::string_view board, BoardRow row)
{
    // The row came in by value, so marking it leaves the board it was taken from untouched.
    row.me = true;
    if (find_class(row.class_id))
        return row;
    ClassId const best = game.state.trial->challenge.best_class;
    // On the trial board the class of the best attempt is the one that belongs to the score. Other
    // boards, and a trial without a best class, take the main healer.
    row.class_id = board == "trial" && best != ClassId::none ? best : game.state.healer.main_healer_class();
    return row;
}

void rows(Box& block, Game& game, std::string_view board, ProgressTab tab, Board const& all, Words const& title)
{
    Ranking const& ranking = all.ranking(tab);
    if (ranking.top.empty())
        return void(block.text("Personne encore : soyez le premier.", CAPTION));
    for (std::size_t i = 0; i < std::min(SHOWN, ranking.top.size()); ++i)
        board_row(block, game, board, tab, ranking.top[i]);
    // The player's row follows only if the loop has not reached it: rank 5 is already shown, rank
    // 12 is added as a sixth line.
    if (ranking.me && ranking.me->rank > static_cast<int>(SHOWN))
        board_row(block, game, board, tab, own_row(game, board, *ranking.me));
    Box& foot = block.row().gap(8);
    foot.text(fill("%d joueur%s", {all.players, plural(all.players)}), CAPTION).grow();
    // With five rows or fewer, all are on the page already and the button is left out. With 50 it
    // reads "Voir le top 50".
    if (ranking.top.size() > SHOWN)
        foot.button(
            fill("Voir le top %d", {ranking.top.size()}), PILL,
            [&game, board = std::string{board}, tab, top = ranking.top, title] {
                show_all(game, board, tab, top, title);
            });
}

void champions(Box& block, Game& game)
{
    // Week numbers count up by one, so the week before the one being played is one less, also when
    // that one comes from the clock.
    Boards::View const& view = game.online->boards.look({.board = "trial", .period = week_id(week_of(game) - 1)});
    // Ends without a word while the board is absent or empty, since the block above already tells
    // about a failed connection.
    if (!view.board || view.board->top.empty())
        return;
    Box& frame = block.column(
        {.inside = {10, 8, 10, 10}, .fill = rgb(0xe0a835, 0.1f), .line = Ink::gold, .line_width = 2, .radius = 12});
    frame.text("Champions de la semaine passée", SUBHEAD);
    for (std::size_t i = 0; i < std::min(CHAMPIONS, view.board->top.size()); ++i) {
        // A copy, so that the status can be cleared: whether a run is paused or done says nothing
        // about a week that is over, and board_row leaves out none.
        BoardRow row = view.board->top[i];
        row.status = RunStatus::none;
        board_row(frame, game, "trial", {}, row);
    }
}

} // namespace

// Sets only board and period in the key, so the viewer's choice of friends has no effect on it.
// The result is null without an online part and until a board has arrived; otherwise it points
// into the view that the online boards hold, and the caller does not own it.
Board const* trial_board(Game const& game)
{
    if (!game.online)
        return nullptr;
    Boards::View const& view = game.online->boards.look({.board = "trial", .period = week_id(week_of(game))});
    return view.board ? &*view.board : nullptr;
}

bool among_friends(Game const& game)
{
    // Without a name leaderboard shows no scope pills, so a choice of friends made earlier would
    // leave no way back to the world. The name is therefore part of the test, and key_of asks here
    // instead of reading the choice.
    return choice_of(game).friends && !game.player.profile->player_name.empty();
}

// The pills only write the choice and fetch nothing; key_of reads it the next time the block is
// built.
void scope_pills(Box& head, Game& game)
{
    Choice& choice = choice_of(game);
    for (bool const friends : {false, true})
        head.key(friends)
            .button(friends ? Text{"Amis"} : "Monde", SCOPE, [&choice, friends] { choice.friends = friends; })
            .lit(choice.friends == friends);
}

Halves with_board(Box& page, Game const& game)
{
    // Without an online part leaderboard stays empty, and halving the page would leave a bare
    // column beside the challenge.
    return game.online ? halves(page, game.room) : Halves{page, page};
}

void leaderboard(Box& page, Game& game, std::string_view board)
{
    if (!game.online)
        return;
    Choice& choice = choice_of(game);
    bool const named = !game.player.profile->player_name.empty();
    bool const friends_only = among_friends(game);
    bool const progress = board == "progress";
    Text const title = progress ? Text{"Classement de toute la partie"}
        : is_weekly(board)      ? Text{"Classement de la semaine"}
                                : "Classement du jour";
    Box& block = page.column(STRIP).gap(8);
    block.name("leaderboard");
    Box& head = block.row().gap(6);
    head.text(title, {Face::bold, 20, Ink::gold, true}).grow();
    if (named)
        scope_pills(head, game);
    if (board == "deck")
        class_choice(block, game, choice);
    if (progress)
        progress_tabs(block, choice);

    Friends const& friends = game.online->friends;
    // Waits until the friend list is known. Before that the board is looked up as usual, so a
    // player who has friends is not told for a moment that there are none. The return also skips
    // the lookup.
    if (friends_only && friends.is_known() && friends.list().friends.empty()) {
        block.text("Pas encore d'amis : ce classement vous mesure à eux.", CAPTION);
        block.button("Trouver des amis", ACCENT_BUTTON, [&game] { game.go.open(FRIENDS_PAGE); });
        return;
    }
    // No return here, unlike above: a player without a name still sees the board below the
    // request.
    if (!named) {
        block.text("Choisissez un nom pour apparaître au classement.", CAPTION);
        block.button("Choisir un nom", ACCENT_BUTTON, [&game] { ask_player_name(game); });
    }
    Boards::View const& view = game.online->boards.look(key_of(game, board, choice));
    // Only the progress board has several rankings to choose from, so the others ask for none. It
    // also gives the dialog a title that names the tab, as in "Progression · Vagues".
    if (view.board)
        rows(
            block, game, board, progress ? choice.tab : ProgressTab::none, *view.board,
            progress ? Words{fill("%s · %s", {"Progression", tab_row(choice.tab).name})} : title);
    else
        not_there(block, game, board, view);
    // The champions come from the board of all players, so they are left out when the view is
    // narrowed to friends.
    if (board == "trial" && !friends_only)
        champions(block, game);
}
