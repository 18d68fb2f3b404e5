/*
 * Keeps the list of friends fresh and carries out what the player does with them: asking,
 * accepting, parting, giving, searching. Each such call ends in refresh, so the list shows what
 * the website made of it, and told lets others read the new list. Gifts go through a claim whose
 * answer is taken in frame. Search and profile share one helper, and are asked again when a call
 * concerned somebody they show.
 */
#include "online/friends.h"

#include "base/date.h"
#include "online/progress.h"
#include "player/calendar.h"
#include "player/game_state.h"
#include "player/profile.h"

namespace {

constexpr double REFRESH_EVERY = 300; // seconds, as all of these
constexpr double WATCHED_EVERY = 20;
constexpr double CLOCKS_DIFFER = 2;

} // namespace

void Friends::frame(double seconds)
{
    if (std::optional<Claim::Paid> const paid = gifts_.take())
        take_gifts(paid->answer);
    until_refresh_ -= seconds;
    double const age = REFRESH_EVERY - until_refresh_;
    double const since_midnight = DAY_SECONDS - daily_seconds_left(state_.clock);
    // A list from before midnight is out of date at once. Asked 100 seconds ago with midnight 40
    // seconds ago, it is renewed; one asked 30 seconds ago is not. The first two seconds are let
    // pass, since the website's midnight may come a little later.
    bool const is_of_yesterday = age > since_midnight && since_midnight > CLOCKS_DIFFER; // with another duo
    if (until_refresh_ <= 0 || is_of_yesterday)
        refresh();
}

void Friends::refresh()
{
    // Set before the answer is known, so a failure also waits the full time and is not repeated
    // each frame.
    until_refresh_ = REFRESH_EVERY;
    if (whose_ != profile_->player_id) { // a saved game brings its own player
        whose_ = profile_->player_id;
        list_ = {};
        known_ = false;
    }
    if (profile_->player_name.empty())
        return;
    ::ask(question_, site_, {.call = SEE_FRIENDS}, Refuses::unprocessable, [this](Answer const& answer) {
        // After a failure the old list stays, with failed_ beside it.
        failed_ = !answer.ok();
        if (failed_)
            return;
        list_ = read_as<FriendList>(answer.body);
        known_ = true;
        state_.achievements.note_friends(static_cast<int>(list_.friends.size()));
        // Comes after list_ and known_ are set, because listeners read the list from here.
        told();
        if (gifts_.is_open()) // an answer got lost
            gifts_.ask();
    });
}

void Friends::watch()
{
    // While the list is watched, it may be asked for again once it is more than 20 seconds old,
    // but not over a question that is still out.
    if (until_refresh_ < REFRESH_EVERY - WATCHED_EVERY && !is_looking())
        refresh();
}

// One call for each friend at a time. The list is asked for anew after it; an older answer on its way is forgotten.
void Friends::call(SpeakerToken const& token, SiteRequest request, Done done)
{
    if (is_busy(token))
        return;
    ::ask(
        calls_[token], site_, std::move(request), Refuses::all_client_errors,
        [this, token, done](Answer const& answer) {
            calls_.erase(token);
            if (answer.ok() && done)
                done(answer);
            else if (!answer.ok())
                failed(answer);
            if (answer.reason() == "no_progress")
                progress_.send_again();
            refresh();
            look_again(token);
        });
}

void Friends::ask_friend(KnownPlayer const& player)
{
    call(
        player.token, {.call = ASK_FRIEND, .body = json_of(FriendWish{player.token})},
        [this, name = player.name](Answer const& answer) {
            // Asking can make friends at once; the status in the answer decides which of the two
            // signals goes out.
            bool const friends = read_as<FriendAnswer>(answer.body).status == Relation::friends;
            (friends ? befriended : asked)(name);
        });
}

void Friends::accept(KnownPlayer const& player)
{
    call(
        player.token, {.call = ACCEPT_FRIEND, .piece = player.token.text},
        [this, name = player.name](Answer const&) { befriended(name); });
}

void Friends::part(KnownPlayer const& player)
{
    call(player.token, {.call = PART_FROM_FRIEND, .piece = player.token.text});
}

void Friends::give(KnownPlayer const& player)
{
    call(
        player.token, {.call = GIVE_TO_FRIEND, .piece = player.token.text},
        [this, name = player.name](Answer const&) {
            state_.achievements.note_gift_sent();
            given(name);
        });
}

void Friends::give_all()
{
    // ALL takes the place of a friend's token, so a second gift to all is dropped while the first
    // is out.
    call(ALL, {.call = GIVE_TO_ALL}, [this](Answer const& answer) {
        int const sent = read_as<GiftsSent>(answer.body).sent;
        // Each gift counts singly: 3 sent make three notes, but one signal.
        for (int i = 0; i < sent; ++i)
            state_.achievements.note_gift_sent();
        if (sent > 0)
            given_to_all(sent);
    });
}

void Friends::claim_gifts()
{
    // Marks that the player asked. A claim that refresh repeats by itself fails without a word.
    wants_gifts_ = true;
    gifts_.ask();
}

void Friends::take_gifts(Answer const& answer)
{
    bool const wanted = std::exchange(wants_gifts_, false);
    if (answer.ok()) {
        // The signal tells the shards that the achievements granted, not the number of gifts that
        // the website names.
        int const shards = state_.achievements.claim_friend_gifts(read_as<GiftsClaimed>(answer.body).claimed);
        state_.save_soon();
        claimed(shards);
    } else if (wanted) {
        failed(answer);
    }
    if (!gifts_.is_open()) // else the next list asks again
        refresh();
}

// Fills a Look from one answer. What was found before stays to be seen while it asks and after a
// failure. The answer writes through the pointer, so the Look must live as long as the question.
template <class T>
void Friends::ask_for(Look<T>* look, Connection* question, SiteRequest request)
{
    look->asks = true;
    ::ask(*question, site_, std::move(request), Refuses::unprocessable, [look](Answer const& answer) {
        look->asks = false;
        if (answer.ok())
            look->found = read_as<T>(answer.body);
    });
}

void Friends::ask_search()
{
    // A name may hold spaces or an &, which would break the query if not encoded.
    ask_for(&found_, &search_, {.call = SEARCH_PLAYERS, .query = "name=" + uri_encoded(found_.at)});
}

void Friends::ask_profile()
{
    ask_for(&seen_, &look_, {.call = SEE_PLAYER, .piece = seen_.at});
}

void Friends::search(std::string const& name)
{
    // A new Look forgets the earlier result, so the players found for one name never stand under
    // another. look_again keeps it instead.
    found_ = {.at = name};
    ask_search();
}

void Friends::look_at(SpeakerToken const& token)
{
    seen_ = {.at = token.text};
    ask_profile();
}

void Friends::look_again(SpeakerToken const& token)
{
    // Only what has been found is asked for again; a first question still on its way is left
    // alone.
    if (seen_.at == token.text && seen_.found)
        ask_profile();
    if (found_.found &&
        std::any_of(found_.found->players.begin(), found_.found->players.end(), [&](auto const& player) {
            return player.token == token;
        }))
        ask_search();
}
