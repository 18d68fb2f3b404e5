/*
 * Joins the running game to the shared fights: it brings the player into a raid or duo, notes in
 * her profile which room she was in, leads her back to a fight she dropped out of, and pays her
 * when it ends. Signals drive most of it. An entrance from the guild or duo leads to enter(), a
 * joined or started room to note_room(), and the end to pay(). If she missed the end, the guild's
 * next state brings it through look_for_result(). frame() runs the two timers that ask the website
 * again.
 */
#include "online/online_play.h"

#include "online/online.h"
#include "player/player.h"

namespace {

constexpr double LEAVING_SECONDS = 1;  // until the website knows that somebody has left a room
constexpr double PAYING_SECONDS = 2.5; // until it knows how a raid or duo went

// True only in the frame in which the time runs out: 1 second left and frames of 0.6 give false,
// then true, then false from there on, as nothing waits any more.
bool runs_out(double& left, double seconds)
{
    bool const waits = left > 0;
    run_down(left, seconds);
    return waits && left <= 0;
}

} // namespace

OnlinePlay::OnlinePlay(Online& online, Combat& fight)
    : raid_client{fight, online.site},
      online_{online},
      mate_{online.player.profile->last_mate},
      looks_back_{last_duo() > 0 || !online.player.state.well->raids_to_pay.empty()},
      connections_{
          online.guild.raid_opened.connect([this](RaidEntrance const& way) {
              if (may_still_enter(false))
                  enter(way.url, way.pass);
          }),
          online.duo.opened.connect([this](DuoEntrance const& way) {
              if (may_still_enter(true))
                  enter(way);
          }),
          online.guild.told.connect([this] {
              look_for_fight(false);
              look_for_result();
          }),
          online.friends.told.connect([this] { look_for_fight(true); }),
          raid_client.joined.connect([this] {
              note_room();
              online_.guild.refresh(); // the last one may have ended without her
              // The exchange empties call_, so one entrance calls the friend at most once, even if
              // the room is joined again.
              if (call_ && where() == Whereabouts::waiting_room && raid_client.talk.people < DUO_HEALERS)
                  call(*std::exchange(call_, {})); // else her friend is there
          }),
          raid_client.started.connect([this] { note_room(); }),
          raid_client.called.connect([this](int reached, int) { mate_is_called_ = reached > 0; }),
          online.chat.invite_sent.connect([this](InviteSent const& sent) { mate_is_called_ = sent.reached > 0; }),
          raid_client.finished.connect([this](FightFinished const& end) { pay(end); }),
          raid_client.ended.connect([this](std::string_view) { until_guild_ = until_friends_ = LEAVING_SECONDS; }),
          fight.wave_cleared.connect([this](int, double, double) {
              if (where() == Whereabouts::trial)
                  online_.scores.submit_trial_record();
              // Waves of a side run bring the guild nothing and ask for no letters; a trial has
              // handed in its record just above.
              if (in_side_run(where()))
                  return;
              online_.guild.add_waves(1);
              online_.letters.ask();
          }),
      }
{
    online.scores.submit_trial_record(true);
    ask_for_news();
    if (online.player.profile->player_name.empty())
        ask_for_name();
}

void OnlinePlay::player_returns()
{
    online_.scores.flush();
    online_.chat.connect();
    ask_for_news();
}

void OnlinePlay::take_new_name()
{
    online_.scores.submit_trial_record(true);
    online_.boards.look_again();
    online_.chat.take_new_name();
    online_.push.refresh();
    ask_for_news();
}

void OnlinePlay::ask_for_news()
{
    online_.guild.refresh(); // another device of hers may have joined one
    online_.progress.send();
    online_.letters.ask(true);
    online_.friends.refresh();
}

// A game from another device brings its player, but not her name: the board of her friends knows it.
void OnlinePlay::ask_for_name()
{
    ask(name_question_, online_.site, {.call = SEE_PROGRESS, .query = "scope=friends"}, Refuses::unprocessable,
        [this](Answer const& answer) {
            Profile& profile = online_.player.profile;
            Board const board = read_as<Board>(answer.body);
            std::optional<BoardRow> const& me = board.ranking(ProgressTab::general).me;
            // Looks at the name again, as she may have typed one while the question was out; hers
            // then stands.
            if (me && profile->player_name.empty() && profile.set_player_name(me->name))
                take_new_name();
        });
}

// Whose page was loaded anew, or whose phone threw the game away, has left her healer in the fight.
void OnlinePlay::look_for_fight(bool duo)
{
    int const number = last_duo();
    // The guild's and the friends' news come in either order. Only the one that fits the last
    // fight, a duo if its number is above 0, may use up the single look back.
    if (!looks_back_ || duo != (number > 0))
        return;
    looks_back_ = false;
    bool goes_on = !duo && stands_in_raid();
    if (DuoState const* const today = online_.duo.state(); duo && today) {
        auto const is_it = [number](DuoCall const& each) { return each.duo == number; };
        goes_on = (today->hosting && is_it(*today->hosting)) ||
            std::any_of(today->invites.begin(), today->invites.end(), is_it);
    }
    // Offered only from the adventure, so it does not interrupt whatever else she has begun
    // meanwhile.
    if (goes_on && where() == Whereabouts::adventure)
        fight_goes_on();
}

bool OnlinePlay::awaits_news() const
{
    return name_question_ || online_.guild.is_entering_raid() || hindrance() == Hindrance::with_others ||
        (looks_back_ && (online_.guild.is_looking() || online_.friends.is_looking()));
}

void OnlinePlay::frame(double seconds)
{
    raid_client.frame(seconds);
    Guild const& guild = online_.guild;
    if (where() == Whereabouts::waiting_room && !raid_client.is_duo() && guild.is_known() && !guild.state().guild)
        raid_client.leave(); // it was her guild's
    if (runs_out(until_guild_, seconds))
        online_.guild.refresh();
    if (runs_out(until_friends_, seconds))
        online_.friends.refresh();
}

Whereabouts OnlinePlay::where() const
{
    return whereabouts(online_.player.state, &raid_client);
}

// --- The way in ---

Hindrance OnlinePlay::hindrance() const
{
    Whereabouts const at = where();
    // The first hindrance that holds is the one told: being with others, or asking for a duo, goes
    // before a side run, and that before a missing name.
    return with_others(at) || online_.duo.is_asking() ? Hindrance::with_others
        : in_side_run(at)                             ? Hindrance::side_run
        : online_.player.profile->player_name.empty() ? Hindrance::no_name
                                                      : Hindrance::none;
}

bool OnlinePlay::may_still_enter(bool duo)
{
    // Checked again when the ticket arrives, because she may have started something else since she
    // asked for it.
    bool const may = hindrance() == Hindrance::none;
    if (!may)
        ticket_came_late(duo);
    return may;
}

void OnlinePlay::invite(SpeakerToken token, std::string name)
{
    // Kept apart from mate_ until the entrance comes, so an invitation that leads nowhere does not
    // rename the partner of the last duo.
    asked_mate_ = std::move(name);
    online_.duo.invite(std::move(token));
}

void OnlinePlay::join(int duo, std::string name)
{
    asked_mate_ = std::move(name);
    online_.duo.join(duo);
}

int OnlinePlay::last_duo() const
{
    return online_.player.profile->last_duo;
}

bool OnlinePlay::stands_in_raid() const
{
    std::optional<GuildRaid> const& open = online_.guild.state().raid;
    return open && open->started && !open->result && online_.player.state.well.awaits_raid(std::to_string(open->id));
}

bool OnlinePlay::raid_is_full() const
{
    std::optional<GuildRaid> const& open = online_.guild.state().raid;
    // Her own raid is never full for her: the place she left there is still hers.
    if (!open || open->result || stands_in_raid())
        return false;
    // Her own name may still be listed as present, so only the others are counted against the
    // places.
    auto const is_other = [this](std::string const& name) { return name != online_.player.profile->player_name; };
    return std::count_if(open->present.begin(), open->present.end(), is_other) >= RAID_HEALERS;
}

void OnlinePlay::go_back()
{
    if (int const duo = last_duo(); duo > 0)
        join(duo, mate_);
    else
        online_.guild.enter_raid();
}

void OnlinePlay::note_room()
{
    ProfileData& profile = online_.player.profile.edit();
    std::string const number{duo_number(raid_client.room())};
    // 0 stands for a raid, which is how look_for_fight() and go_back() later tell the two apart.
    profile.last_duo = raid_client.is_duo() ? std::atoi(number.c_str()) : 0;
    profile.last_mate = mate_;
    // This runs on joining and again at the start, so somebody who sat in the waiting room is
    // noted once the raid begins. Without the note, its result would not be paid if she misses the
    // end.
    if (!raid_client.is_duo() && where() == Whereabouts::raid) // a waiting room keeps no healer
        online_.player.state.well.await_raid(raid_client.room());
}

void OnlinePlay::enter(DuoEntrance const& way)
{
    mate_ = asked_mate_;
    enter(way.url, way.pass);
    // Must follow the other enter(), which clears call_. It is sent when the room has been joined.
    if (std::optional<DuoPass> const& pass = way.invitation ? way.invitation : way.recall)
        call_ = *pass;
}

void OnlinePlay::enter(std::string const& url, SignedTicket const& pass)
{
    GameState& state = online_.player.state;
    Profile const& profile = online_.player.profile;
    ClassId const plays = profile.raid_healer_class(state);
    state.save_soon();
    call_.reset();
    mate_is_called_ = false;
    raid_client.join(
        url, pass,
        {plays, {profile->raid_spells.begin(), profile->raid_spells.end()}, state.looks.wears_skin(plays)});
}

// Several servers may share the raids, but everybody's chat is on one of them.
bool OnlinePlay::call(SignedTicket const& pass)
{
    // The raid's own server is asked only if the chat could not take the call.
    return online_.chat.invite(pass) || raid_client.call(pass);
}

// --- The end ---

void OnlinePlay::pay(FightFinished const& end)
{
    RaidReport const& report = end.result;
    ServerClock const& clock = online_.player.state.clock;
    // Older servers do not say when it ended. While nobody knows the day, a victory waits until her guild tells it.
    double const finished_at = end.finished_at > 0 ? end.finished_at : clock.is_known() ? clock.now() : 0;
    // Stays 0 for a duo, and for a victory whose day is unknown. That raid is left unsettled, so
    // look_for_result() can pay it later; a defeat pays nothing and is settled without a day.
    int pearls = 0;
    if (report.duo)
        until_friends_ = PAYING_SECONDS; // what it pays comes with their list
    else if (finished_at > 0 || !report.won)
        pearls = claim_reward(raid_client.room(), report, finished_at);
    // Asked at once and again after 2.5 seconds, as the website may not have heard the result the
    // first time.
    online_.guild.refresh();
    until_guild_ = PAYING_SECONDS;
    raid_is_over(report, pearls);
}

void OnlinePlay::look_for_result()
{
    GuildState const& guild = online_.guild.state();
    for (auto raid = guild.raids.rbegin(); raid != guild.raids.rend(); ++raid) // oldest first: their days pay in turn
        take_result(
            raid->id, {.won = raid->won, .held = raid->held, .fighters_alive = raid->fighters_alive},
            raid->finished_at);
    if (guild.raid && guild.raid->result && !guild.raids.empty()) // the newest one: not every website numbers them
        take_result(guild.raid->id, *guild.raid->result, guild.raids.front().finished_at);
}

void OnlinePlay::take_result(int raid, RaidReport const& report, double finished_at)
{
    std::string const room = std::to_string(raid);
    bool const is_there = with_others(where()) && raid_client.room() == room; // or nearly, and hears the end herself
    // Somebody still in that room is paid by pay() instead. During a side run the raid stays
    // awaited, and a later state of the guild tries again.
    if (online_.player.state.well.awaits_raid(room) && !is_there && !in_side_run(where()))
        result_came_late(report, claim_reward(room, report, finished_at));
}

int OnlinePlay::claim_reward(std::string const& raid, RaidReport const& report, double finished_at)
{
    GameState& state = online_.player.state;
    // Done before the look at victory, so a lost raid is no longer awaited either, and a result
    // told by both the raid server and the guild pays once.
    state.well.settle_raid(raid); // each one counts once, whoever tells its result
    if (!report.won)
        return 0;
    state.achievements.note_raid_won(report.fighters_alive);
    return state.well.claim_raid_pearls(finished_at);
}
