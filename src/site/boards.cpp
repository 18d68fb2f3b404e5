// Boards: how far all players are, and the best runs of each day and week.
#include "site/boards.h"

#include "base/date.h"
#include "base/utf8.h"
#include "data/trial.h"
#include "data/weeks.h"
#include "site/players.h"
#include "wire/friends.h"

namespace {

constexpr double MARGIN = 600;                   // seconds; a period opens so much earlier and closes so much later
// Seven days for the week itself and 63 for the nine after it make 70; one day is to spare.
constexpr double SCORES_KEPT = 71 * DAY_SECONDS; // a week that has ended is known for nine more

// The default stands for no period: it is neither open at any present time nor ever closed.
struct Period {
    double begins = 0;
    double ends = 0; // 0: there is no such period

    // A day takes results from ten minutes before its midnight until ten minutes after the next,
    // so two neighbours are open together for twenty minutes.
    bool is_open(double now) const { return now >= begins - MARGIN && now <= ends + MARGIN; }
    bool is_closed(double now) const { return ends > 0 && now > ends + MARGIN; }
};

// A name is turned into its time and back and must come out the same. So a period has a single
// spelling, and no second board arises beside it. An unknown kind of board has no periods.
Period period_of(std::string_view board, std::string const& name)
{
    if (board == "dungeon") {
        double const begins = moment_of(name + "T00:00:00");
        return begins > 0 && day_text(begins) == name ? Period{begins, begins + DAY_SECONDS} : Period{};
    }
    int const week = week_of_id(name);
    bool const of_a_week = board == "trial" || board == "deck";
    return !of_a_week || week < 0 || week_id(week) != name ? Period{}
                                                           : Period{week_start(week), week_start(week + 1)};
}

// --- Orders ---

// Questions about players in an order. Their first value is who looks; # stands for the column that counts.
struct Order {
    std::string best;
    std::string friends; // her friends and herself
    std::string hers;    // her own row
    std::string place;   // 0: she has none
    std::string size;
};

// The order comes by value, so the pattern with its # stays as it was. The column becomes part of
// the SQL itself: it has to come from the code, never from a request, whose values are bound as
// parameters instead.
Order by(std::string_view column, Order order)
{
    for (std::string* const question : {&order.best, &order.friends, &order.hers, &order.place, &order.size})
        replace_all(*question, "#", column);
    return order;
}

// Both RUNS and CLIMBERS must select these thirteen columns in this order; each fills those it has
// no use for with zeros or an empty text. The rank is not among them.
bool read(Rows& rows, BoardRow& row)
{
    return rows.next(
        row.me, row.token, row.name, row.class_id, row.healer_level, row.title, row.score, row.detail, row.level,
        row.status, row.ascensions, row.waves, row.best_wave);
}

// Without a row of her own there is no rank to ask for, and the second question is spared.
template <class... Values>
std::optional<BoardRow> own_row(Visit& visit, Order const& order, Values const&... values)
{
    BoardRow row;
    Rows rows = visit.data.ask(order.hers, values...);
    if (!read(rows, row))
        return {};
    row.rank = visit.data.number(order.place, values...);
    return row;
}

// The question about the best stops at MOST_ROWS, so its count says nothing about the size of the
// board, and callers ask for that separately. The one about friends has no limit: there the count
// is the size.
template <class... Values> // returns how many rows it read
int rank(Ranking& ranking, Visit& visit, Order const& order, bool friends, Values const&... values)
{
    BoardRow row;
    Rows rows = visit.data.ask(friends ? order.friends : order.best, values...);
    while (read(rows, row)) {
        // Reading leaves the rank alone, so it counts up from row to row.
        ++row.rank;
        if (row.me)
            ranking.me = row;
        if (row.rank <= MOST_ROWS)
            ranking.top.push_back(row);
    }
    // She was not among the rows read, so her row and her rank are looked up by themselves.
    if (!ranking.me)
        ranking.me = own_row(visit, order, values...);
    return row.rank;
}

// These texts are put together when the program starts, in the order in which they stand here.
// Each has to come before the orders that use it.
std::string const FIRST_ROWS = " LIMIT " + std::to_string(MOST_ROWS);

// --- Runs ---

// clang-format off
std::string const OF_BOARD = "board = ?2 AND period = ?3 AND scores.# = ?4";
std::string const RUNS =
    "SELECT id = ?1, token, name, scores.healer_class, scores.healer_level, title, score, detail, level, status, 0, 0, 0 FROM ";
// With equal scores the smaller detail wins, then the earlier time. The comparison in the place
// question below has to follow the same order, or a player's rank would differ from her row in the
// list.
std::string const BY_SCORE = " ORDER BY score DESC, detail, at, scores.player";
// A place is one, plus the higher scores, plus the equal scores that come earlier. With 50, 40 and
// her own later 40, that is 1 + 1 + 1 = 3. CROSS JOIN makes SQLite keep the written order of the
// tables, so the best are read along the index of the ranking and the limit can stop early.
Order const RUN_ORDER{
    .best = RUNS + "scores CROSS JOIN players ON id = player WHERE " + OF_BOARD + BY_SCORE + FIRST_ROWS,
    .friends = RUNS + "circles CROSS JOIN scores ON scores.player = friend JOIN players ON id = friend "
        "WHERE circles.player = ?1 AND " + OF_BOARD + BY_SCORE,
    .hers = RUNS + "scores JOIN players ON id = player WHERE player = ?1 AND " + OF_BOARD,
    .place = "WITH her AS (SELECT * FROM scores WHERE player = ?1 AND " + OF_BOARD + ") "
        "SELECT 1 + (SELECT count(*) FROM scores WHERE " + OF_BOARD + " AND score > her.score) + "
        "(SELECT count(*) FROM scores WHERE " + OF_BOARD + " AND score = her.score "
        "AND (detail, at, player) < (her.detail, her.at, her.player)) FROM her",
    .size = "SELECT count(*) FROM scores WHERE " + OF_BOARD};
// clang-format on
Order const BEST_RUN_ORDER = by("best", RUN_ORDER); // of all classes: each player has one run that is marked so

SiteReply show_runs(Visit& visit)
{
    std::string const board = visit.query["board"];
    std::string const period = visit.query["period"];
    std::string const healer_class = visit.query["class"];
    bool const friends = visit.query["scope"] == "friends";
    Board all;
    if (!healer_class.empty())
        all.class_id = from_text<ClassId>(healer_class);
    // No class at all means the board of all classes; a class that is given but reads as none is
    // refused.
    if (all.class_id == ClassId::none)
        return refuse();
    Order const order = all.class_id ? by("healer_class", RUN_ORDER) : BEST_RUN_ORDER;
    // The text "1" matches the integer column best, since SQLite applies the affinity of the
    // column to a bound value it is compared with.
    std::string const value = all.class_id ? healer_class : "1";
    all.players = rank(all, visit, order, friends, visit.player, board, period, value);
    if (!friends)
        all.players = visit.data.number(order.size, visit.player, board, period, value);
    all.closed = period_of(board, period).is_closed(visit.now);
    // A run whose last report never came must not look unfinished for ever. This changes the
    // answer, not the table.
    if (all.closed) {
        for (BoardRow& row : all.top)
            row.status = RunStatus::done;
        if (all.me)
            all.me->status = RunStatus::done;
    }
    return tell(all);
}

SiteReply refuse_name()
{
    return {.status = 422, .body = R"({"errors":{"name":["banned"]}})"};
}

// The player keeps the class that she plays: a card run may have had another.
bool name_player(Visit& visit, Score const& run)
{
    // The values of the run serve a player who has no row yet; for all others the stored class and
    // level replace them.
    Identity identity{run.name, run.class_id, run.healer_level};
    visit.data.ask("SELECT healer_class, healer_level FROM players WHERE id = ?", visit.player)
        .next(identity.class_id, identity.level);
    return introduce(visit, identity);
}

SiteReply take_score(Visit& visit)
{
    Score const run = read_as<Score>(visit.body);
    Period const period = period_of(run.board, run.period);
    bool const of_old_rules = run.board == "trial" && run.format != TRIAL_FORMAT;
    // All of this is tested before the first write, so a refused run leaves no trace.
    if (run.score < 1 || of_old_rules || !period.is_open(visit.now))
        return refuse();
    if (!name_player(visit, run))
        return refuse_name();
    // The time of erasing is compared with the start of the period: whoever erased herself on a
    // Wednesday stays off that week's board, but can enter the next one.
    if (visit.data.ask("SELECT 1 FROM erased WHERE player = ? AND at >= ?", visit.player, period.begins).next())
        return refuse(); // she has left this board
    visit.data.change("UPDATE erased SET hidden = 0 WHERE player = ?", visit.player);

    // This has to be asked before the insert, which would otherwise find the new run itself. It
    // looks at all her classes. Detail is negated because less is better: with 12 and 300 stored,
    // a run of 12 and 280 is an improvement, while an equal one is not.
    bool const improved = !visit.data
                               .ask(
                                   "SELECT 1 FROM scores WHERE board = ? AND period = ? AND player = ? "
                                   "AND (score, -detail) >= (?, ?)",
                                   run.board, run.period, visit.player, run.score, -run.detail)
                               .next();
    // The table keeps one row for each class. A conflict changes it only if the new run is truly
    // better, so an equal result keeps its earlier time and with it its place.
    visit.data.change(
        "INSERT INTO scores (board, period, player, healer_class, score, detail, level, healer_level, at) "
        "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?) ON CONFLICT DO UPDATE "
        "SET score = excluded.score, detail = excluded.detail, level = excluded.level, "
        "healer_level = excluded.healer_level, at = excluded.at "
        "WHERE (excluded.score, -excluded.detail) > (score, -detail)",
        run.board, run.period, visit.player, run.class_id, run.score, run.detail, run.level, run.healer_level,
        visit.seconds());
    // A new row starts with best = 1, so the mark has to be set anew after each insert. The
    // comparison gives 1 for one class and 0 for the others: of two classes with 40 and 45, just
    // the row with 45 is marked.
    visit.data.change( // the status is of the player's run, whichever of her results shows
        "UPDATE scores SET status = ?1, best = healer_class = (SELECT healer_class FROM scores "
        "WHERE board = ?2 AND period = ?3 AND player = ?4 ORDER BY score DESC, detail, at, healer_class LIMIT 1) "
        "WHERE board = ?2 AND period = ?3 AND player = ?4",
        run.status, run.board, run.period, visit.player);
    visit.data.change("DELETE FROM scores WHERE at < ?", visit.now - SCORES_KEPT);
    // The place is that of her best run of all classes, which need not be the run just sent.
    return tell(
        ScoreAnswer{improved, visit.data.number(BEST_RUN_ORDER.place, visit.player, run.board, run.period, 1)});
}

// --- Progress ---

// clang-format off
std::string const CLIMBERS =
    "SELECT id = ?1, token, name, healer_class, healer_level, title, 0, 0, 0, '', ascensions, waves, best_wave FROM ";
// The # is replaced inside #_at as well: for waves this sorts by waves and then waves_at, so
// whoever got there first stands higher.
std::string const WHO_CAME_FIRST = " ORDER BY # DESC, #_at, token";
// Values that are null or negative keep a player out, since neither passes the test for >= 0. The
// question about the size names its column outright and has no #.
Order const PROGRESS_ORDER{
    .best = CLIMBERS + "players WHERE hidden = 0 AND # >= 0" + WHO_CAME_FIRST + FIRST_ROWS,
    .friends = CLIMBERS + "circles CROSS JOIN players ON id = friend WHERE player = ?1 AND # >= 0" + WHO_CAME_FIRST,
    .hers = CLIMBERS + "players WHERE id = ?1 AND hidden = 0 AND # >= 0",
    .place = "WITH her AS (SELECT * FROM players WHERE id = ?1 AND hidden = 0 AND # >= 0) "
        "SELECT 1 + (SELECT count(*) FROM players WHERE hidden = 0 AND # > her.#) + "
        "(SELECT count(*) FROM players WHERE hidden = 0 AND # = her.# AND (#_at, token) < (her.#_at, her.token)) FROM her",
    .size = "SELECT count(*) FROM players WHERE hidden = 0 AND waves >= 0"};
// clang-format on

Order order_of(ProgressTab tab) // each has a column of its name, and one that tells since when
{
    return by(to_text(tab), PROGRESS_ORDER);
}

SiteReply show_progress(Visit& visit)
{
    bool const friends = visit.query["scope"] == "friends";
    Board board;
    for (ProgressTab const tab : all_ids<ProgressTab>())
        board.players = rank(board.tabs[tab], visit, order_of(tab), friends, visit.player);
    // The size is the same for all tabs, so the pattern can be asked without putting in a column.
    if (!friends)
        board.players = visit.data.number(PROGRESS_ORDER.size);
    return tell(board);
}

SiteReply take_progress(Visit& visit)
{
    constexpr std::size_t MOST_BYTES = 16'000; // every game that looks reads the build and the statistics
    Progress const progress = read_as<Progress>(visit.body);
    Shown const shown = read_as<Shown>(visit.body);
    std::string build;
    std::string stats;
    append_json(build, shown.build);
    append_json(stats, shown.stats);
    // The limit holds for each text alone, measured in the form in which it will be stored.
    if (std::max(build.size(), stats.size()) > MOST_BYTES)
        return refuse();
    if (!introduce(visit, {progress.name, progress.class_id, progress.level}))
        return refuse_name();
    // A time moves only if its value changes: waves from 20 to 20 keep theirs, from 20 to 21 they
    // get the present one. SQL reads the old row on the right-hand sides, so the new values in the
    // same statement do not disturb the comparison. IS also treats two nulls as equal, which =
    // would not.
    visit.data.change(
        "UPDATE players SET ascensions_at = CASE WHEN ascensions IS ?2 THEN ascensions_at ELSE ?5 END, "
        "waves_at = CASE WHEN waves IS ?3 THEN waves_at ELSE ?5 END, "
        "best_wave_at = CASE WHEN best_wave IS ?4 THEN best_wave_at ELSE ?5 END, "
        "ascensions = ?2, waves = ?3, best_wave = ?4, title = ?6, profile = ?7, stats = ?8 WHERE id = ?1",
        visit.player, progress.ascensions, progress.waves, progress.best_wave, visit.seconds(), shown.title, build,
        stats);
    return {};
}

// The expression picks the same row as the update in take_score(): by score, detail, time and
// class. Both have to change together, or older rows would be marked by another rule.
constexpr NewColumn NEW_COLUMNS[] = {
    {"scores", "best", "board",
     "healer_class = (SELECT healer_class FROM older_scores AS hers WHERE board = older_scores.board "
     "AND period = older_scores.period AND player = older_scores.player "
     "ORDER BY score DESC, detail, at, healer_class LIMIT 1)"},
};

constexpr Route ROUTES[] = {
    {SEE_SCORES, show_runs},
    {SEND_SCORE, take_score},
    {SEE_PROGRESS, show_progress},
    {SEND_PROGRESS, take_progress},
};

} // namespace

// Asks for the place alone and reads no rows of the board.
int place_by(Visit& visit, ProgressTab tab, PlayerId const& player)
{
    return visit.data.number(order_of(tab).place, player);
}

std::optional<BoardRow> place_in_trial(Visit& visit, PlayerId const& player)
{
    // The values follow the numbered parameters of the order: player, board, period and the mark
    // of the best run. The week is the present one.
    return own_row(visit, BEST_RUN_ORDER, player, "trial", week_id(week_number(visit.now)), 1);
}

// The key contains the class, so a player has one run for each class in a period. The indexes by
// rank and by class begin with the columns that are compared for equality and go on in the order
// of BY_SCORE, so a board can be read without sorting; whoever changes that order must change
// them, too. The index by time serves the removal of old runs in take_score().
Subject const BOARDS{
    R"(CREATE TABLE IF NOT EXISTS scores (
           board TEXT, period TEXT, player TEXT REFERENCES players, healer_class TEXT, score INTEGER NOT NULL,
           detail INTEGER NOT NULL, level INTEGER NOT NULL, healer_level INTEGER NOT NULL, status TEXT NOT NULL DEFAULT '',
           at INTEGER NOT NULL, best INTEGER NOT NULL DEFAULT 1, PRIMARY KEY (board, period, player, healer_class)) WITHOUT ROWID;
       CREATE INDEX IF NOT EXISTS scores_by_rank ON scores (board, period, best, score DESC, detail, at, player);
       CREATE INDEX IF NOT EXISTS scores_by_class ON scores (board, period, healer_class, score DESC, detail, at, player);
       CREATE INDEX IF NOT EXISTS scores_by_player ON scores (player);
       CREATE INDEX IF NOT EXISTS scores_by_time ON scores (at))",
    ROUTES, NEW_COLUMNS};
