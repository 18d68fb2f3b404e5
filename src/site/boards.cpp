// Boards: how far all players are, and the best runs of each day and week.
#include "site/boards.h"

#include "base/date.h"
#include "data/trial.h"
#include "data/weeks.h"
#include "site/players.h"
#include "wire/friends.h"

#include <tuple>
#include <unordered_set>

namespace {

constexpr double CLOCKS_DIFFER = 600;            // a period opens earlier and closes later by this
constexpr double SCORES_KEPT = 71 * DAY_SECONDS; // so that a week that has ended is known for nine more

struct Period {
    double begins = 0;
    double ends = 0; // 0: there is no such period

    bool is_open(double now) const { return now >= begins - CLOCKS_DIFFER && now <= ends + CLOCKS_DIFFER; }
    bool is_closed(double now) const { return ends > 0 && now > ends + CLOCKS_DIFFER; }
};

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

void rank(Ranking& ranking, BoardRow row, int place)
{
    row.rank = place;
    if (row.me)
        ranking.me = row;
    if (place <= MOST_ROWS)
        ranking.top.push_back(std::move(row));
}

// --- Runs ---

// clang-format off
constexpr char const* BEST_RUNS = // ?2: among friends alone
    "SELECT players.id, token, name, scores.healer_class, scores.healer_level, title, score, detail, level, status "
    "FROM scores JOIN players ON players.id = player WHERE board = ?3 AND period = ?4 "
    "AND (?5 = '' OR scores.healer_class = ?5) AND (?2 = 0 OR players.id = ?1 OR EXISTS (SELECT 1 FROM friendships "
    "WHERE friends_since IS NOT NULL AND ((asker = ?1 AND asked = players.id) OR (asked = ?1 AND asker = players.id)))) "
    "ORDER BY score DESC, detail, at, player";
constexpr char const* EVERYBODY = // the same. Who has left the boards is still seen by her friends
    "SELECT id, token, name, healer_class, healer_level, title, ascensions, waves, best_wave, ascensions_at, waves_at, "
    "best_wave_at FROM players "
    "WHERE waves IS NOT NULL AND (?2 = 0 OR id = ?1 OR EXISTS (SELECT 1 FROM friendships "
    "WHERE friends_since IS NOT NULL AND ((asker = ?1 AND asked = players.id) OR (asked = ?1 AND asker = players.id)))) "
    "AND (?2 = 1 OR id NOT IN (SELECT player FROM erased WHERE hidden))";
// clang-format on

Board best_runs(
    Visit& visit, std::string const& board, std::string const& period, std::string const& healer_class, bool friends)
{
    Board all;
    all.closed = period_of(board, period).is_closed(visit.now);
    std::unordered_set<std::string> ranked; // with the best of her runs
    Rows rows = visit.data.ask(BEST_RUNS, visit.player, friends ? 1 : 0, board, period, healer_class);
    BoardRow row;
    std::string player;
    while (rows.next(
        player, row.token, row.name, row.class_id, row.healer_level, row.title, row.score, row.detail, row.level,
        row.status)) {
        if (!ranked.insert(player).second)
            continue;
        row.me = player == visit.player;
        if (all.closed)
            row.status = RunStatus::done;
        rank(all, row, ++all.players);
    }
    return all;
}

SiteReply show_runs(Visit& visit)
{
    std::string const healer_class = visit.query["class"];
    if (!healer_class.empty() && from_text<ClassId>(healer_class) == ClassId::none)
        return refuse();
    Board const board = best_runs(
        visit, visit.query["board"], visit.query["period"], healer_class, visit.query["scope"] == "friends");
    SiteReply reply = tell(board);
    if (!healer_class.empty())
        reply.body.insert(1, R"("healer_class":")" + healer_class + R"(",)");
    return reply;
}

SiteReply refuse_name()
{
    return {.status = 422, .body = R"({"errors":{"name":["banned"]}})"};
}

// The player keeps the class that she plays: a card run may have had another.
bool name_player(Visit& visit, Score const& run)
{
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
    if (run.score < 1 || of_old_rules || !period.is_open(visit.now))
        return refuse();
    if (!name_player(visit, run))
        return refuse_name();
    if (visit.data.ask("SELECT 1 FROM erased WHERE player = ? AND at >= ?", visit.player, period.begins).next())
        return refuse(); // she has left this board
    visit.data.change("UPDATE erased SET hidden = 0 WHERE player = ?", visit.player);

    auto const own = [&] { return best_runs(visit, run.board, run.period, {}, false).me; };
    std::optional<BoardRow> const before = own();
    visit.data.change(
        "INSERT INTO scores (board, period, player, healer_class, score, detail, level, healer_level, at) "
        "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?) ON CONFLICT DO UPDATE "
        "SET score = excluded.score, detail = excluded.detail, level = excluded.level, "
        "healer_level = excluded.healer_level, at = excluded.at "
        "WHERE excluded.score > score OR (excluded.score = score AND excluded.detail < detail)",
        run.board, run.period, visit.player, run.class_id, run.score, run.detail, run.level, run.healer_level,
        visit.seconds());
    visit.data.change( // of the player's run, whichever of her results shows
        "UPDATE scores SET status = ? WHERE board = ? AND period = ? AND player = ?", run.status, run.board,
        run.period, visit.player);
    visit.data.change("DELETE FROM scores WHERE at < ?", visit.now - SCORES_KEPT);
    BoardRow const now = own().value_or(BoardRow{});
    bool const improved =
        !before || now.score > before->score || (now.score == before->score && now.detail < before->detail);
    return tell(ScoreAnswer{improved, now.rank});
}

// --- Progress ---

struct Climber {
    BoardRow row;
    double ascensions_at = 0;
    double waves_at = 0;
    double best_wave_at = 0;
};

// The lowest comes first: of equals, who got there before.
std::tuple<int, int, double> place_of(Climber const& who, ProgressTab tab)
{
    switch (tab) {
    case ProgressTab::ascensions: return {-who.row.ascensions, 0, who.ascensions_at};
    case ProgressTab::waves: return {-who.row.waves, 0, who.waves_at};
    case ProgressTab::best_wave: return {-who.row.best_wave, 0, who.best_wave_at};
    default: return {-who.row.ascensions, -who.row.waves, std::max(who.ascensions_at, who.waves_at)};
    }
}

SiteReply show_progress(Visit& visit)
{
    std::vector<Climber> players;
    Rows rows = visit.data.ask(EVERYBODY, visit.player, visit.query["scope"] == "friends" ? 1 : 0);
    Climber who;
    std::string id;
    while (rows.next(
        id, who.row.token, who.row.name, who.row.class_id, who.row.healer_level, who.row.title, who.row.ascensions,
        who.row.waves, who.row.best_wave, who.ascensions_at, who.waves_at, who.best_wave_at)) {
        who.row.me = id == visit.player;
        players.push_back(who);
    }
    Board board;
    board.players = static_cast<int>(players.size());
    for (ProgressTab const tab : all_ids<ProgressTab>()) {
        std::sort(players.begin(), players.end(), [tab](Climber const& a, Climber const& b) {
            return std::pair{place_of(a, tab), std::string_view{a.row.token}} <
                std::pair{place_of(b, tab), std::string_view{b.row.token}};
        });
        Ranking& ranking = board.tabs[tab];
        for (int place = 0; Climber const& each : players)
            rank(ranking, each.row, ++place);
    }
    return tell(board);
}

SiteReply take_progress(Visit& visit)
{
    constexpr std::size_t MOST_BYTES = 16'000; // of each: every game that looks reads them
    Progress const progress = read_as<Progress>(visit.body);
    Shown const shown = read_as<Shown>(visit.body);
    std::string build;
    std::string stats;
    append_json(build, shown.build);
    append_json(stats, shown.stats);
    if (std::max(build.size(), stats.size()) > MOST_BYTES)
        return refuse();
    if (!introduce(visit, {progress.name, progress.class_id, progress.level}))
        return refuse_name();
    visit.data.change(
        "UPDATE players SET ascensions_at = CASE WHEN ascensions IS ?2 THEN ascensions_at ELSE ?5 END, "
        "waves_at = CASE WHEN waves IS ?3 THEN waves_at ELSE ?5 END, "
        "best_wave_at = CASE WHEN best_wave IS ?4 THEN best_wave_at ELSE ?5 END, "
        "ascensions = ?2, waves = ?3, best_wave = ?4, title = ?6, profile = ?7, stats = ?8 WHERE id = ?1",
        visit.player, progress.ascensions, progress.waves, progress.best_wave, visit.seconds(), shown.title, build,
        stats);
    return {};
}

constexpr Route ROUTES[] = {
    {SEE_SCORES, show_runs},
    {SEND_SCORE, take_score},
    {SEE_PROGRESS, show_progress},
    {SEND_PROGRESS, take_progress},
};

} // namespace

std::optional<BoardRow> place_in_trial(Visit& visit, std::string const& player)
{
    Visit her = visit;
    her.player = player;
    return best_runs(her, "trial", week_id(week_number(visit.now)), {}, false).me;
}

Subject const BOARDS{
    R"(CREATE TABLE IF NOT EXISTS scores (
           board TEXT, period TEXT, player TEXT REFERENCES players, healer_class TEXT, score INTEGER NOT NULL,
           detail INTEGER NOT NULL, level INTEGER NOT NULL, healer_level INTEGER NOT NULL, status TEXT NOT NULL DEFAULT '',
           at INTEGER NOT NULL, PRIMARY KEY (board, period, player, healer_class)) WITHOUT ROWID;
       CREATE INDEX IF NOT EXISTS scores_by_time ON scores (at))",
    ROUTES};
