/*
 * Starts, runs, saves and ends the one game that is open, and keeps the profile in step with it.
 * frame drives it: the state ticks, the game is saved on a wish or after enough play, then the
 * profile, and the time is asked for while it is unknown. slot_ and running_ tie the state to its
 * file, and save_game writes nothing unless running_ is set. Belongings go from the profile into a
 * game when it starts or loads, and come back before each save.
 */
#include "player/player.h"

#include "base/version.h"

namespace {

constexpr double AUTOSAVE_SECONDS = 30;
constexpr double RETRY_SECONDS = 30; // to ask what time it is
constexpr double LONGEST_FRAME = 60;

} // namespace

Player::Player(UserFiles const& files, ServerClock& clock, std::uint64_t seed)
    : state{clock, seed},
      profile{files},
      slots{files},
      files_{files},
      clock_{clock},
      last_frame_{clock.device().unix_seconds()}
{
    profile.load_profile();
    if (SlotContent const* const last = saved_last()) { // its sound and theme hold on the title, too
        state.load(last->record);
        state.reset_game();
    }
}

void Player::frame(double seconds)
{
    // Both clocks are noted before anything else. This closes the gap that has_slept measures, so
    // has_slept must be asked before the late frame runs.
    last_frame_ = {clock_.device().unix_seconds(), clock_.now()};
    if (running_) {
        state.tick(seconds);
        since_save_ += seconds;
        if (state.take_save_wish() || since_save_ >= AUTOSAVE_SECONDS)
            save_game();
    }
    save_profile();
    if (!running_)
        return;

    since_question_ += seconds;
    if (!clock_.is_known() && since_question_ >= RETRY_SECONDS) {
        since_question_ = 0;
        clock_wanted();
    }
}

bool Player::has_slept() const
{
    // Strictly more than 60 seconds: a gap of 60 is still a slow frame, 61 is sleep.
    return clock_.device().unix_seconds() - last_frame_.by_device > LONGEST_FRAME;
}

void Player::pause()
{
    // After a sleep now() would already lie behind it. With the last frame at 1000 and the pause
    // at 5000 on the device, the gap is 4000, so the absence begins at the website time of that
    // last frame. now() must be read before the clock forgets.
    if (running_) // before the save, which tells when it began
        state.time_away.begin_time_away(has_slept() ? last_frame_.by_website : clock_.now());
    clock_.forget(); // the device's counter may stand still while it sleeps
    save();          // no other frame may come
}

void Player::resume()
{
    // Otherwise the pause itself would look like a sleep to has_slept.
    last_frame_.by_device = clock_.device().unix_seconds();
    since_question_ = 0;
    if (running_)
        clock_wanted();
}

void Player::new_game(int slot)
{
    state.reset_game();
    profile->belongings.give_to(state);
    state.shop.stamp_start();
    state.lessons.set_tutorial_step(0);
    // Slot and running_ must be set before save_game, which refuses without the one and writes to
    // the other.
    slot_ = slot;
    running_ = true;
    save_game();
    if (!clock_.is_known())
        clock_wanted();
}

SlotContent const* Player::saved_last() const
{
    SlotContent const* last = nullptr;
    // Below any real time, so that even a save dated 0 is found. Of two with equal times the
    // lower-placed one in used_slots stays.
    double latest = -1;
    for (int slot : slots.used_slots()) {
        SlotContent const& content = slots.read_save(slot);
        double const saved_at = slots.save_card_info(slot).saved_at;
        if (content.state == SlotContent::State::good && saved_at > latest) {
            last = &content;
            latest = saved_at;
        }
    }
    return last;
}

bool Player::load_game(int slot)
{
    running_ = false;
    slot_ = slot;
    SlotContent const& content = slots.read_save(slot);
    if (content.state != SlotContent::State::good)
        return false;

    // The id is read on its own because record() puts it beside the state's fields, not among
    // them. adopt_player_id ignores one that is not valid.
    PlayerId player_id;
    Fields::reader(content.record)("player_id", player_id);
    profile.adopt_player_id(player_id);
    state.load(content.record);
    profile->belongings.give_to(state);
    running_ = true;
    if (state.well.settle_pearl_debts(slot, profile.mail.debts()))
        save_game();
    if (!clock_.is_known())
        clock_wanted();
    return true;
}

bool Player::save_game()
{
    if (!running_)
        return false;
    since_save_ = 0;
    // This save fulfils a wish that is still open; left standing, it would cause another save in
    // the next frame.
    state.take_save_wish();
    profile.keep_counts();
    remember_belongings(state);
    bool const written = slots.write_save(slot_, record());
    // A closed gate or a file of a newer game also leaves the save unwritten, but that is not the
    // disk's doing. While the flag is set, save_profile holds the profile back.
    disk_refuses_ = !written && files_.gate.allowed() && !slots.save_too_new(slot_);
    return written;
}

void Player::save()
{
    save_game();
    save_profile();
}

void Player::save_profile()
{
    // After the game, which holds what a letter gave. Where it does not fit on the disk, the letter keeps that.
    if (!disk_refuses_ && profile.take_save_wish())
        profile.save_profile();
}

void Player::remember_belongings(GameState const& game)
{
    // Works on a copy and compares, so that an autosave without a new belonging does not make the
    // profile be written too.
    Belongings all = profile->belongings;
    all.take_from(game);
    if (all != profile->belongings)
        profile.edit().belongings = std::move(all);
}

std::string Player::record() // the state's own, after what belongs to this device
{
    std::string out = "{";
    Fields fields = Fields::writer(out);
    std::string version{game_version()};
    PlayerId player_id = profile->player_id;
    double saved_at = std::floor(clock_.device().unix_seconds());
    fields("game_version", version);
    fields("player_id", player_id);
    fields("saved_at", saved_at);
    // Two objects become one: the state's opening brace is cut off and its closing brace ends the
    // whole. From {"a":1} only "a":1} is appended after the comma.
    return out + ',' + state.record().substr(1);
}

void Player::delete_save(int slot)
{
    if (SlotContent const& content = slots.read_save(slot); content.state == SlotContent::State::good) {
        // A separate state reads the doomed save, so the running game is not touched while its
        // belongings move to the profile.
        GameState erased{clock_}; // perhaps it was never opened since the profile keeps what was bought
        erased.load(content.record);
        remember_belongings(erased);
    }
    // Ended before the file goes, or the next autosave would write the slot again.
    if (slot == slot_)
        release_party();
    slots.delete_save(slot);
}

void Player::release_party()
{
    running_ = false;
    state.reset_game();
}

void Player::accept_server_time(double unix_seconds)
{
    clock_.anchor(unix_seconds);
}
