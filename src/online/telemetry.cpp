/*
 * Gathers milestones and play sessions in a record on disk and sends them to the website in
 * batches. Each frame adds to the running session, and at longer intervals milestones are checked
 * and a report is sent; a pause closes the session, writes the record and tries to send at once.
 * What was sent stays in the record until an answer settles it, so a lost connection only delays
 * it. A milestone among the known ones is not noted again, whether it was ever sent or not.
 */
#include "online/telemetry.h"

#include "base/files.h"
#include "player/player.h"

namespace {

constexpr char const* FILE_NAME = "telemetry.json";
constexpr double CHECK_EVERY = 15; // seconds, as the next ones
constexpr double FLUSH_EVERY = 300;
constexpr double SHORTEST_SESSION = 20;
constexpr double NEW_GAME = 180;
constexpr double ANSWER_SECONDS = 20;
constexpr std::size_t SESSIONS_MOST = 40;

struct MilestoneRow {
    std::string_view id;
    bool (*reached)(GameState const& state);
};

template <int WAVE>
bool wave(GameState const& state)
{
    return state.waves->best_wave_ever >= WAVE;
}

template <int LEVEL>
bool level(GameState const& state)
{
    return state.healer->healer_level >= LEVEL;
}

// clang-format off
constexpr MilestoneRow MILESTONES[] = {
    {"start",         [](GameState const&) { return true; }},
    {"tutorial_done", [](GameState const& state) { return state.lessons->tutorial_step < 0; }},
    {"wave_10",       wave<10>},
    {"level_5",       level<5>},
    {"wave_20",       wave<20>},
    {"level_10",      level<10>},
    {"wave_40",       wave<40>},
    {"dungeon",       [](GameState const& state) { return state.stats[StatId::dungeon_floors] > 0; }},
    {"ascension",     [](GameState const& state) { return state.ascension->ascensions > 0; }},
    {"wave_60",       wave<60>},
    {"trial",         [](GameState const& state) { return state.trial->trial_attempt_best > 0; }},
    {"wish",          [](GameState const& state) { return state.stats[StatId::wishes] > 0; }},
    {"familiar",      [](GameState const& state) { return state.stats[StatId::familiars] > 0; }},
    {"wave_100",      wave<100>},
    {"level_20",      level<20>},
    {"raid_won",      [](GameState const& state) { return state.stats[StatId::raids_won] > 0; }},
    {"wave_200",      wave<200>},
    {"ad",            [](GameState const&) { return false; }}, // the shop tells these two
    {"purchase",      [](GameState const&) { return false; }},
};
// clang-format on

} // namespace

void Milestone::fields(Fields& f)
{
    f("id", id);
    f("minutes", minutes, at_least(0));
}

void PlaySession::fields(Fields& f)
{
    f("started_at", started_at, at_least(0));
    f("seconds", seconds, at_least(0));
    f("waves", waves, at_least(0));
    f.object("screens", [this](Fields& each) {
        // In reading, the names in the record become keys first, so that the loop below has
        // entries to read into; in writing, the map already has them.
        if (each.reading())
            for (std::string const& name : each.names())
                screens[name] = 0;
        for (auto& [name, times] : screens)
            each(name, times, at_least(0));
    });
}

void Telemetry::Kept::fields(Fields& f)
{
    f("enabled", enabled);
    f("known", known);
    f("milestones", milestones);
    f("sessions", sessions);
}

Telemetry::Telemetry(Website& site, Player& player, UserFiles const& files, DeviceClock const& device)
    : site_{site},
      player_{player},
      files_{files},
      device_{device},
      kept_{read_as<Kept>(read_record(files.path(FILE_NAME)))}
{
    begin_session();
}

void Telemetry::save()
{
    files_.write(FILE_NAME, json_of(kept_));
}

void Telemetry::set_enabled(bool on)
{
    check_milestones(); // what was reached while nobody counted is never told
    // Turned only after the check: when counting is switched on, note() still sees it off and puts
    // old milestones among the known without queueing them.
    kept_.enabled = on;
    if (!on) {
        kept_.milestones.clear();
        kept_.sessions.clear();
    }
    // The session so far is dropped without being stored, so play from before the switch is in no
    // report.
    begin_session();
    save();
}

void Telemetry::note_screen(std::string_view name)
{
    if (kept_.enabled && !name.empty())
        ++session_.screens[std::string{name}];
}

void Telemetry::frame(double seconds)
{
    if (!kept_.enabled)
        return;
    count_play(seconds);
    since_check_ += seconds;
    since_flush_ += seconds;
    if (since_check_ >= CHECK_EVERY) {
        since_check_ = 0;
        check_milestones();
    }
    if (since_flush_ >= FLUSH_EVERY) {
        since_flush_ = 0;
        flush();
    }
}

// Only what is played now: a game that was just loaded brings the waves of its whole life.
void Telemetry::count_play(double seconds)
{
    // Forgetting the total here makes the next running game set its own starting point.
    if (!player_.is_running())
        return waves_.reset();
    session_.seconds += std::min(seconds, 1.0); // a longer one was a pause that nobody told
    double const cleared = player_.state.stats[StatId::waves_cleared];
    // The first frame of a game only sets the mark: with 500 waves cleared in its life it adds 0,
    // and when the total becomes 501 it adds 1. The lower bound covers a total that falls, as when
    // a game with fewer waves takes over.
    session_.waves += static_cast<int>(std::max(0.0, cleared - waves_.value_or(cleared)));
    waves_ = cleared;
}

void Telemetry::pause()
{
    // The session goes into the record before save() writes it and flush() sends it. The save is
    // needed even if no milestone is new, since note() writes only for those.
    end_session();
    check_milestones();
    save();
    flush();
}

// Whoever had played before this was counted has reached much, but not now: it is known without being told.
void Telemetry::check_milestones()
{
    if (!player_.is_running())
        return;
    // "start" is reached by every running game, so its presence means that an earlier check has
    // been made. It must be looked up before the loop, which adds it.
    bool const is_counted = std::find(kept_.known.begin(), kept_.known.end(), "start") != kept_.known.end();
    // With a fresh record, a game of 7200 seconds has its milestones noted in silence, while one
    // of 60 seconds has them sent. After that first check, all new ones are told.
    bool const tells = is_counted || player_.state.stats[StatId::play_time] < NEW_GAME;
    for (MilestoneRow const& row : MILESTONES)
        if (row.reached(player_.state))
            note(row.id, tells);
}

void Telemetry::reach(std::string_view milestone)
{
    // Told whatever the play time, since the caller reports it as it happens; with counting off it
    // is still only remembered.
    note(milestone, true);
}

void Telemetry::note(std::string_view milestone, bool send)
{
    if (std::find(kept_.known.begin(), kept_.known.end(), milestone) != kept_.known.end())
        return;
    // Remembered even when it is not sent, so that switching counting on later does not bring it
    // up as new.
    kept_.known.emplace_back(milestone);
    if (kept_.enabled && send)
        kept_.milestones.push_back(
            {std::string{milestone}, static_cast<int>(player_.state.stats[StatId::play_time] / 60)});
    save();
}

void Telemetry::begin_session()
{
    // This time also serves as the session's identity when flush() removes what was sent.
    session_ = {.started_at = std::floor(device_.unix_seconds())};
    waves_.reset();
}

void Telemetry::end_session()
{
    session_.seconds = std::floor(session_.seconds);
    // Shorter sessions are dropped, not joined to the next one: 19.9 seconds become 19 and are not
    // kept.
    if (kept_.enabled && session_.seconds >= SHORTEST_SESSION) {
        kept_.sessions.push_back(session_);
        // While nothing can be sent, the list stays bounded: the 41st session pushes out the
        // oldest.
        if (kept_.sessions.size() > SESSIONS_MOST)
            kept_.sessions.erase(kept_.sessions.begin());
    }
    begin_session();
}

void Telemetry::flush()
{
    // One report is under way at a time. With the gate closed nothing is sent, because the removal
    // of what was sent could not be written down and the same entries would go out again.
    if (!kept_.enabled || sending_ || (kept_.milestones.empty() && kept_.sessions.empty()) || !files_.gate.allowed())
        return;
    struct Report {
        std::vector<Milestone> milestones;
        std::vector<PlaySession> sessions;

        void fields(Fields& f)
        {
            f("milestones", milestones);
            f("sessions", sessions);
        }
    };
    // A copy, because milestones and sessions may be added while the answer is awaited; the
    // callback needs to know exactly what went out.
    Report const batch{kept_.milestones, kept_.sessions};
    sending_ = site_.ask(
        {.call = SEND_STATISTICS, .body = json_of(batch), .seconds = ANSWER_SECONDS},
        [this, batch](HttpReply const& reply) {
            // Done for every answer, so that after a failure a later flush() may try again with
            // the entries that are still kept.
            sending_.reset();
            if (!answer_of(reply).settles())
                return;
            // Builds a test for one member: milestones match by id, sessions by their start. If
            // "wave_10" was sent and "level_5" came meanwhile, only "wave_10" is removed.
            auto const was_sent = [](auto const& sent, auto member) {
                return [&sent, member](auto const& one) {
                    return std::any_of(
                        sent.begin(), sent.end(), [&](auto const& other) { return one.*member == other.*member; });
                };
            };
            std::erase_if(kept_.milestones, was_sent(batch.milestones, &Milestone::id)); // more may have come since
            std::erase_if(kept_.sessions, was_sent(batch.sessions, &PlaySession::started_at));
            save();
        });
}
