/*
 * Holds the guild's state twice: told_ is the website's last word, and shown_ is built from it by
 * show(), with a new day, the player's check-in and her waiting waves added. A full answer goes
 * through take(), which replaces told_, rebuilds shown_ and stores the state in the profile, where
 * restore() finds it at the next start. frame() drives the rest: it collects settled claims in
 * pay() and looks again when time has passed. Code that changes told_ must call show() where pages
 * would see it, and keep() so that it lasts.
 */
#include "online/guild.h"

#include "base/date.h"
#include "base/digests.h"
#include "base/secure_random.h"
#include "player/calendar.h"
#include "player/game_state.h"
#include "player/profile.h"

namespace {

constexpr double LOOK_WATCHED = 90; // seconds between two looks
constexpr double LOOK_HIDDEN = 240;
constexpr double WATCHED_SECONDS = 3; // since a page last asked
constexpr double AWAY_SECONDS = 60;   // without a frame: the party has rested, or the device has slept
// Up to nine waves stay in the profile; the tenth sends them, or the next answered look does,
// whatever their number.
constexpr int WAVES_AT_ONCE = 10;

SiteCall const& call_of(GuildAct act)
{
    switch (act) {
    case GuildAct::look: return SEE_GUILD;
    case GuildAct::found: return FOUND_GUILD;
    case GuildAct::join: return JOIN_GUILD;
    case GuildAct::leave: return LEAVE_GUILD;
    case GuildAct::open: return OPEN_OR_CLOSE_GUILD;
    case GuildAct::code: return RENEW_GUILD_CODE;
    case GuildAct::exclude: return EXCLUDE_MEMBER;
    case GuildAct::role: return CHANGE_ROLE;
    case GuildAct::hand_over: return HAND_GUILD_OVER;
    case GuildAct::change_class: return CHANGE_FIGHTERS;
    case GuildAct::horn: return SOUND_HORN;
    case GuildAct::buff: return BUY_GUILD_BUFF;
    case GuildAct::upgrade: return BUY_GUILD_UPGRADE;
    case GuildAct::objective: return CLAIM_OBJECTIVE;
    case GuildAct::enter_raid: return ENTER_RAID;
    case GuildAct::invite: return CALL_MEMBERS;
    case GuildAct::count: break;
    }
    return SEE_GUILD;
}

// After midnight nobody has checked in, whatever the website told the day before.
void begin_day(GuildState& state)
{
    state.me.checked_in = false;
    // Assumed until the website answers again, since only it knows what the new day allows.
    state.me.can_check_in = true;
    state.me.trained_slot = 0;
    state.today.checkins = 0;
    for (GuildMember& member : state.members) {
        member.checked_in = false;
        member.trained_slot = 0;
    }
}

// Works on the shown copy alone. show() calls it only while told_ has her not checked in, so with
// 4 check-ins told the pages show 5, and her own is not added again once the website counts it.
void add_own_check_in(GuildState& state, int slot)
{
    state.me.checked_in = true;
    state.me.trained_slot = slot;
    ++state.today.checkins;
    for (GuildMember& member : state.members) {
        if (!member.me)
            continue;
        member.checked_in = true;
        member.trained_slot = slot;
    }
    for (GuildFighter& fighter : state.fighters)
        if (fighter.slot == slot)
            fighter.train();
}

} // namespace

// since_look_ begins at its limit, so a restored guild is looked at without a first wait;
// since_watched_ begins at its limit too, so no page counts as watching before watch() is called.
Guild::Guild(Website& site, GameState& state, Profile& profile)
    : site_{site},
      state_{state},
      profile_{profile},
      since_look_{LOOK_HIDDEN},
      since_watched_{WATCHED_SECONDS},
      founding_{site, profile, FOUND_GUILD},
      pot_{site, profile, CLAIM_POT},
      objective_{site, profile, CLAIM_OBJECTIVE},
      waves_{site, profile, ADD_GUILD_WAVES, Refuses::all_client_errors}
{
    restore();
}

void Guild::frame(double seconds)
{
    // The profile may have become another player's since the last frame; her cache must be in
    // place before anything below pays or asks.
    if (whose_ != profile_->player_id)
        restore();
    if (shown_day_ != server_date(state_.clock))
        show();
    pay();
    since_look_ += seconds;
    since_watched_ += seconds;
    bool const watched = since_watched_ < WATCHED_SECONDS;
    double const now = state_.clock.now();
    // The exchange notes this frame's time in every frame, so only a gap between two frames
    // counts, not the time played.
    bool const returns = now - std::exchange(played_at_, now) > AWAY_SECONDS; // another device may have found a guild
    // With a page open a look is due after 90 seconds, without one after 240 and only for guild
    // members. Somebody without a guild and without an open page is asked for only after a return.
    if (returns || ((told_.guild || watched) && since_look_ >= (watched ? LOOK_WATCHED : LOOK_HIDDEN)))
        refresh();
}

void Guild::watch()
{
    since_watched_ = 0;
}

void Guild::note_visit()
{
    // The comparison keeps repeated visits on one day from editing the profile again.
    if (profile_->guild_seen_day != shown_day_)
        profile_.edit().guild_seen_day = shown_day_;
}

bool Guild::can_check_in() const
{
    return shown_.guild && !shown_.me.checked_in && shown_.me.can_check_in;
}

double Guild::buff_left(GuildBuff kind) const
{
    // The treasury holds the moment a buff ends, by the website's clock: an end at 1000 with the
    // clock at 940 leaves 60 seconds, and one that has passed gives 0.
    return std::max(0.0, shown_.treasury.buffs[kind] - state_.clock.now());
}

int Guild::shards_waiting() const
{
    // Reads told_ and not shown_, because show() adds waves there that the website has not counted
    // yet.
    return told_.guild && told_.objective ? told_.objective->shards_waiting() : 0;
}

bool Guild::notice_due() const
{
    // note_visit() silences only the reminder to check in. Rewards and shards keep the notice up
    // until they are paid.
    bool const new_day = can_check_in() && profile_->guild_seen_day != shown_day_;
    return shown_.guild && (new_day || !told_.me.rewards.empty() || shards_waiting() > 0);
}

// Asking

Identity Guild::identity() const
{
    return {profile_->player_name, state_.healer.main_healer_class(), std::max(1, state_.healer.main_healer_level())};
}

void Guild::ask(Call call, SiteRequest request, Hear hear)
{
    // Each kind of call has one slot, and a second request of that kind is dropped while the first
    // is open. The player is noted at sending, so an answer that comes after a change of player is
    // ignored and cannot fill her guild with somebody else's.
    Connection& open = calls_[static_cast<std::size_t>(call)];
    if (open)
        return;
    ::ask(
        open, site_, std::move(request), Refuses::all_client_errors,
        [this, whose = profile_->player_id, hear = std::move(hear)](Answer const& answer) {
            if (whose == profile_->player_id)
                hear(answer);
        });
}

void Guild::refresh()
{
    since_look_ = 0;
    // Without emptying the slot, ask() would also drop the new request in favour of the old one.
    calls_[static_cast<std::size_t>(Call::look)] = {}; // it may tell of before
    Identity const me = identity();
    SiteRequest request{
        .call = SEE_GUILD,
        .query = "name=" + uri_encoded(me.name) + "&healer_class=" + std::string{to_text(me.class_id)} +
            "&healer_level=" + std::to_string(me.level)};
    ask(Call::look, std::move(request), [this](Answer const& answer) {
        if (!answer.ok())
            return fail(GuildAct::look, answer);
        take(answer.body);
        // Comes after take(), since what may be sent depends on the guild and the rewards just
        // told.
        send_what_waits();
    });
}

void Guild::wish(GuildAct act, std::string body, std::function<void()> then)
{
    if (is_wishing())
        return;
    SiteRequest request{.call = call_of(act), .body = std::move(body)};
    if (request.call.pays == Pays::yes) {
        // The same path and body as the last unsettled purchase keep its key, so a buff ordered
        // again after a lost answer goes out as the same order. Another purchase, or the same one
        // after a settled answer, gets a new random key.
        if (std::string what = request.path() + request.body; purchase_.what != what)
            purchase_ = {std::move(what), to_hex(secure_bytes(16))};
        request.more_headers.push_back({"Idempotency-Key", purchase_.key});
    }
    ask(Call::wish, std::move(request), [this, act, then = std::move(then)](Answer const& answer) {
        if (answer.settles())
            purchase_ = {};
        else
            refresh(); // it may be done all the same
        if (!answer.ok())
            return fail(act, answer);
        // Runs before the body is read. For leaving, it builds the state without a guild itself,
        // which is why the body is not taken then.
        if (then)
            then();
        if (act != GuildAct::leave)
            take(answer.body);
    });
}

void Guild::fail(GuildAct act, Answer const& answer)
{
    std::string const reason = answer.reason();
    // Stays set until take() clears it, so a later failure of another kind does not hide that the
    // state is old.
    offline_ = offline_ || answer.kind == Answer::Kind::offline;
    failed(act, answer.kind == Answer::Kind::offline ? "offline" : reason.empty() ? "server" : reason);
}

bool Guild::may_ask(GuildAct act)
{
    bool const has_name = !profile_->player_name.empty();
    if (!has_name)
        failed(act, "no_name");
    return has_name;
}

void Guild::found(std::string name)
{
    if (is_wishing())
        return;
    if (state_.waves.side_run_active())
        return failed(GuildAct::found, "side_run");
    if (!may_ask(GuildAct::found))
        return;
    // Only a check against the price last told: the shards are spent in take_founding(), once the
    // website has agreed.
    if (state_.purse->shards < told_.rules.found_cost)
        return failed(GuildAct::found, "shards");
    founding_.ask(json_of(GuildWish{identity(), std::move(name)}));
    // Set only when the claim is really out, so that a failure at this point is told here as
    // "disk" and not a second time by take_founding().
    founds_ = founding_.is_out();
    if (!founds_)
        failed(GuildAct::found, "disk");
}

void Guild::join(std::string_view code)
{
    if (may_ask(GuildAct::join))
        wish(GuildAct::join, json_of(GuildWish{identity(), {}, clean_guild_code(code)}));
}

void Guild::join(int guild)
{
    if (may_ask(GuildAct::join))
        wish(GuildAct::join, json_of(GuildWish{identity(), {}, {}, guild}));
}

void Guild::leave()
{
    wish(GuildAct::leave, {}, [this] {
        // The rules outlive the guild, because found() reads the price from them. The waiting
        // check-in and waves were meant for the guild she left and go with it.
        GuildRules const rules = told_.rules;
        told_ = {};
        told_.rules = rules;
        told_.cooling_down = true;
        profile_.edit().guild_checkin = {};
        forget_waves();
        show();
        keep();
        refresh(); // which guilds have room
    });
}

void Guild::order(GuildAct act, GuildOrder const& order)
{
    wish(act, act == GuildAct::code ? std::string{} : json_of(order));
}

void Guild::sound_horn()
{
    wish(GuildAct::horn, json_of(identity()));
}

void Guild::enter_raid()
{
    SiteRequest request{.call = ENTER_RAID, .body = json_of(identity())};
    ask(Call::ticket, std::move(request), [this](Answer const& answer) {
        RaidEntrance const way = read_as<RaidEntrance>(answer.body);
        if (answer.kind == Answer::Kind::refused)
            refresh(); // the raid has ended meanwhile
        // A good answer without an address, ticket or signature opens nothing, so it is told as a
        // failure with an empty answer in its place.
        if (!answer.ok() || way.url.empty() || way.pass.ticket.empty() || way.pass.sig.empty())
            return fail(GuildAct::enter_raid, answer.ok() ? Answer{} : answer);
        raid_opened(way);
    });
}

void Guild::invite(std::vector<int> members)
{
    RaidCall call{identity(), std::move(members)};
    SiteRequest request{.call = CALL_MEMBERS, .body = json_of(call)};
    ask(Call::invitation, std::move(request), [this](Answer const& answer) {
        SignedCall const pass = read_as<SignedCall>(answer.body);
        if (!answer.ok() || pass.ticket.empty() || pass.sig.empty())
            return fail(GuildAct::invite, answer.ok() ? Answer{} : answer);
        invitation_signed(pass);
    });
}

// What the website does not know yet

void Guild::send_what_waits()
{
    send_check_in();
    send_waves();
    claim_pot();
    // The answers to these two change the purse, so they wait until a side run is over.
    // claim_pot() makes the same check itself.
    if (state_.waves.side_run_active())
        return;
    if (objective_.is_open())
        objective_.ask();
    if (founding_.is_open() && told_.guild) // perhaps by that call
        founding_.ask();
}

void Guild::check_in(int slot)
{
    if (!can_check_in())
        return;
    // Stored before it is sent, so a lost answer or a restart does not lose it. show() then marks
    // her as checked in, and a second press ends at can_check_in().
    profile_.edit().guild_checkin = {whose_, shown_day_, slot};
    show();
    send_check_in();
}

void Guild::send_check_in()
{
    GuildCheckIn const& waiting = profile_->guild_checkin;
    if (waiting.day.empty() || calls_[static_cast<std::size_t>(Call::check_in)])
        return;
    // A check-in is good only for its own day, player and a standing guild. One left over from
    // yesterday is dropped and not sent as today's.
    if (waiting.day != shown_day_ || waiting.player_id != whose_ || !told_.guild) {
        profile_.edit().guild_checkin = {};
        return;
    }
    GuildWish wanted{identity()};
    wanted.slot = waiting.slot;
    SiteRequest request{.call = CHECK_IN, .body = json_of(wanted)};
    ask(Call::check_in, std::move(request), [this](Answer const& answer) {
        // Without a settled answer it stays in the profile, and the next answered look sends it
        // again.
        if (!answer.settles())
            return;
        profile_.edit().guild_checkin = {};
        if (answer.ok()) {
            take(answer.body);
            claim_pot();
        } else { // perhaps it was done by an earlier call
            // The waiting check-in is gone, so this takes back the mark that show() had added,
            // until the refresh brings the truth.
            show();
            refresh();
        }
    });
}

int Guild::waves_waiting() const
{
    // Waves stored for another player count as none, and add_waves() then overwrites them with
    // this player's.
    return profile_->guild_waves.player_id == whose_ ? profile_->guild_waves.waves : 0;
}

void Guild::add_waves(int waves)
{
    if (!told_.guild || waves <= 0)
        return;
    profile_.count().guild_waves = {whose_, waves_waiting() + waves};
    show();
    if (waves_waiting() >= WAVES_AT_ONCE)
        send_waves();
}

void Guild::send_waves()
{
    if (!told_.guild)
        return;
    if (waves_.is_open()) // those whose answer got lost go again, alone
        waves_.ask();
    else if (waves_waiting() > 0)
        waves_.ask(json_of(GuildEffort{waves_waiting()}));
}

void Guild::forget_waves() // the next guild has no part in them
{
    waves_.forget();
    profile_.edit().guild_waves = {};
}

// What is paid

void Guild::claim_pot()
{
    // Rewards that are told are claimed by their days. With none told, a claim still open is asked
    // for again as it was.
    if (state_.waves.side_run_active() || (told_.me.rewards.empty() && !pot_.is_open()))
        return;
    if (told_.me.rewards.empty())
        return pot_.ask();
    PotClaim claim;
    for (GuildMe::Reward const& reward : told_.me.rewards)
        claim.days.push_back(reward.day);
    pot_.ask(json_of(claim));
}

void Guild::claim_objective()
{
    if (state_.waves.side_run_active() || (shards_waiting() <= 0 && !objective_.is_open()))
        return;
    // Tells the player's own press from the quiet repeats in send_what_waits(): only after a press
    // is a failure reported.
    claims_ = true;
    objective_.ask();
}

void Guild::pay()
{
    if (std::optional<Claim::Paid> const paid = pot_.take(); paid && paid->answer.ok()) {
        GuildPayment const pot = read_as<GuildPayment>(paid->answer.body);
        state_.purse.grant_shards(pot.shards);
        // Emptied at once, or notice_due() would still announce them and claim_pot() would claim
        // them again before the next look.
        told_.me.rewards.clear();
        keep();
        pot_paid(pot.shards, pot.days);
        if (paid->late)
            refresh();
    }
    if (std::optional<Claim::Paid> const paid = objective_.take())
        take_objective(*paid);
    if (std::optional<Claim::Paid> const counted = waves_.take(); counted && counted->answer.settles())
        take_waves(*counted);
    if (std::optional<Claim::Paid> const founding = founding_.take())
        take_founding(*founding);
}

void Guild::take_objective(Claim::Paid const& paid)
{
    bool const is_told = std::exchange(claims_, false);
    if (!paid.answer.ok()) {
        if (is_told)
            fail(GuildAct::objective, paid.answer);
        return;
    }
    GuildPayment const reached = read_as<GuildPayment>(paid.answer.body);
    state_.purse.grant_shards(reached.shards);
    // A late answer pays its shards all the same, but its objective is not taken over; the refresh
    // below brings the present one.
    if (reached.objective && !paid.late)
        told_.objective = reached.objective;
    show();
    keep();
    objective_paid(reached.shards);
    if (paid.late)
        refresh();
}

void Guild::take_waves(Claim::Paid const& counted)
{
    int const sent = read_as<GuildEffort>(Json::parse(counted.body)).waves;
    // Takes off what the claim had sent, read from its own body, not all that waits: with 10 sent
    // and 2 cleared meanwhile, 12 - 10 leaves 2 for the next claim. A settled refusal takes them
    // off as well, so they are not sent for ever.
    profile_.edit().guild_waves.waves = std::max(0, waves_waiting() - sent);
    if (GuildPayment const now = read_as<GuildPayment>(counted.answer.body); now.objective && !counted.late)
        told_.objective = now.objective;
    show();
    keep();
    if (counted.late)
        refresh();
}

void Guild::take_founding(Claim::Paid const& founding)
{
    bool const is_told = std::exchange(founds_, false);
    // The price leaves the purse here, so a refused founding costs nothing.
    if (founding.answer.ok()) {
        state_.purse.spend_shards(told_.rules.found_cost); // as it was shown
        if (!founding.late)
            return take(founding.answer.body);
    } else if (is_told) {
        fail(GuildAct::found, founding.answer);
    }
    if (is_told && founding.answer.kind != Answer::Kind::refused)
        refresh(); // the guild may stand all the same
}

// What is known

void Guild::take(Json const& body)
{
    whose_ = profile_->player_id;
    std::optional<OwnGuild> const before = std::exchange(told_, read_as<GuildState>(body)).guild;
    day_ = server_date(state_.clock);
    known_ = true;
    offline_ = false;
    // Without a guild nobody can count them, and a guild joined later must not get them.
    if (!told_.guild && waves_waiting() > 0)
        forget_waves();
    show();
    keep();
    // `before` is the guild of the state just replaced, so the loss is told once: the next answer
    // without a guild finds none before it.
    if (before && !told_.guild && !told_.cooling_down) // else she left it, perhaps on another device
        lost(before->name);
    // A look still under way was sent before this answer and could bring back an older state, so a
    // new one replaces it.
    if (is_looking())
        refresh();
    // Last, so that listeners find shown_, the cache and the flags already in agreement.
    told();
}

void Guild::keep()
{
    std::string cache = "{";
    Fields fields = Fields::writer(cache);
    // The player and the day are stored along with the state: restore() ignores a cache of
    // somebody else, and show() clears check-ins of an earlier day.
    fields("player_id", whose_);
    fields("state", told_);
    fields("day", day_);
    profile_.edit().guild_cache = Json::parse(cache + "}");
}

void Guild::restore()
{
    whose_ = profile_->player_id;
    told_ = {};
    day_ = server_date(state_.clock);
    PlayerId player;
    Fields cache = Fields::reader(profile_->guild_cache);
    cache("player_id", player);
    // If the cache is another player's or empty, told_ stays blank and the guild counts as unknown
    // until the website answers.
    known_ = player == whose_ && cache.has("state");
    if (known_) {
        cache("state", told_);
        cache("day", day_);
    }
    show();
}

// The website's last word, and what happened since: a new day, the player's check-in, her waves.
void Guild::show()
{
    // Starts from told_ each time, so the additions below never pile up, however often this runs.
    shown_ = told_;
    shown_day_ = server_date(state_.clock);
    // Must come before the player's own check-in is added, which it would wipe out again.
    if (day_ != shown_day_)
        begin_day(shown_);
    GuildCheckIn const& waiting = profile_->guild_checkin;
    if (shown_.guild && !shown_.me.checked_in && waiting.day == shown_day_ && waiting.player_id == whose_)
        add_own_check_in(shown_, waiting.slot);
    if (shown_.objective) {
        // With 40 waves told, 5 of them hers, and 3 waiting, pages show 43 and 8. Once
        // take_waves() has taken the 3 off, the told numbers carry them.
        shown_.objective->total += waves_waiting();
        shown_.objective->mine += waves_waiting();
    }

    // Gathered anew each time, so buffs that have run out or belonged to a guild she left are
    // missing from the set handed over.
    PerId<GuildBuff, TimedBonus> buffs;
    for (GuildBuff const kind : all_ids<GuildBuff>())
        if (shown_.guild && buff_left(kind) > 0)
            buffs[kind] = {shown_.buff_bonus(kind), shown_.treasury.buffs[kind]};
    state_.buffs.set_guild_buffs(buffs);
}
