#include "player/player.h"

#include "base/version.h"

namespace {

constexpr double AUTOSAVE_SECONDS = 30;
constexpr double RETRY_SECONDS = 30; // to ask what time it is

} // namespace

Player::Player(UserFiles const& files, ServerClock& clock, std::uint64_t seed)
    : state{clock, seed}, profile{files}, slots{files}, clock_{clock}
{
    profile.load_profile();
}

void Player::frame(double seconds)
{
    if (running_) {
        state.tick(seconds);
        since_save_ += seconds;
        if (state.take_save_wish() || since_save_ >= AUTOSAVE_SECONDS)
            save_game();
    }
    if (profile.take_save_wish()) // after the game, which holds what a letter gave
        profile.save_profile();
    if (!running_)
        return;

    since_question_ += seconds;
    if (state.time_away.time_away_waiting() && !clock_.is_known() && since_question_ >= RETRY_SECONDS) {
        since_question_ = 0;
        clock_wanted();
    }
}

void Player::pause()
{
    if (running_)
        state.time_away.begin_time_away(); // before the save, which tells when it began
    clock_.forget();                       // the device's counter may stand still while it sleeps
    save_game();
    if (profile.take_save_wish()) // no other frame may come
        profile.save_profile();
}

void Player::resume()
{
    since_question_ = 0;
    if (running_)
        clock_wanted();
}

void Player::new_game(int slot)
{
    if (!running_)
        if (SlotContent const* const lender = whose_kept_parts(slot))
            state.load(lender->record);
    state.reset_game();
    state.shop.stamp_start();
    state.lessons.set_tutorial_step(0);
    slot_ = slot;
    running_ = true;
    save_game();
    if (!clock_.is_known())
        clock_wanted();
}

SlotContent const* Player::whose_kept_parts(int slot) const
{
    std::vector<int> candidates = slots.used_slots();
    candidates.insert(candidates.begin(), slot);
    for (int candidate : candidates)
        if (SlotContent const& content = slots.read_save(candidate); content.state == SlotContent::State::good)
            return &content;
    return nullptr;
}

bool Player::load_game(int slot)
{
    running_ = false;
    slot_ = slot;
    SlotContent const& content = slots.read_save(slot);
    if (content.state != SlotContent::State::good)
        return false;

    std::string player_id;
    Fields::reader(content.record)("player_id", player_id);
    profile.adopt_player_id(player_id);
    state.load(content.record);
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
    state.take_save_wish();
    return slots.write_save(slot_, record());
}

std::string Player::record() // the state's own, after what belongs to this device
{
    std::string out = "{";
    Fields fields = Fields::writer(out);
    std::string version{game_version()};
    std::string player_id = profile->player_id;
    double saved_at = std::floor(DEVICE_CLOCK.unix_seconds());
    fields("game_version", version);
    fields("player_id", player_id);
    fields("saved_at", saved_at);
    return out + ',' + state.record().substr(1);
}

void Player::delete_save(int slot)
{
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
