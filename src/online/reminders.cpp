/*
 * Decides when to ask for notifications, keeps the player's wish in step with the system's
 * permission, and hands the plan to the board. A yes or no ends in turn(), which stores the
 * switch, saves and signals `changed`. pause() plans anew from the present state and resume()
 * takes the plan back, so the two belong around each absence. Without a board these calls do
 * nothing or answer false, though disable() still stores the switch.
 */
#include "online/reminders.h"

#include "data/device.h"
#include "player/player.h"

namespace {

constexpr int REFUSALS_MOST = 2;    // then the system asks no more
constexpr double FIRST_SAMPLE = 60; // seconds, as the next one
constexpr double SAMPLE_EVERY = 30;

// Far enough from the plan's numbers that neither replaces the other: 4201 to 4206 beside 4101 to
// 4106.
int sample_id(ReminderKind kind)
{
    return reminder_id(kind) + 100;
}

} // namespace

void Reminders::use(NoticeBoard* board)
{
    board_ = board;
    asks_ = in_settings_ = false;
    permitted_ = board_ && board_->permitted();
}

bool Reminders::enabled() const
{
    return board_ && player_.state.settings.on(Switch::notify_enabled) && board_->permitted();
}

// Offers

bool Reminders::should_ask_at_launch() const
{
    NotifyPrompt const& prompt = player_.state.settings->notify_prompt;
    return board_ && !board_->permitted() && prompt.asks == 0 && prompt.denials == 0;
}

// A single refusal ends the offers, though enable() would still let the system ask a second time.
// The cooldown runs from the last offer counted, accepted or not.
bool Reminders::should_offer() const
{
    GameState const& state = player_.state;
    NotifyPrompt const& prompt = state.settings->notify_prompt;
    return board_ && !state.settings.on(Switch::notify_enabled) && prompt.denials == 0 &&
        prompt.asks < NOTIFY_OFFER_MAX && device_.unix_seconds() - prompt.last_at >= NOTIFY_OFFER_COOLDOWN_SECONDS &&
        state.lessons->tutorial_step < 0 && state.waves->best_wave_ever >= NOTIFY_OFFER_MIN_BEST_WAVE &&
        !state.waves.side_run_active();
}

void Reminders::count_offer()
{
    NotifyPrompt prompt = player_.state.settings->notify_prompt;
    ++prompt.asks;
    prompt.last_at = std::floor(device_.unix_seconds());
    player_.state.settings.note_notify_prompt(prompt);
    player_.save_game();
}

// Counted and saved first, so the offer counts even if the system's answer never comes.
void Reminders::accept_offer()
{
    count_offer();
    enable();
}

void Reminders::postpone_offer()
{
    count_offer();
}

// On and off

void Reminders::enable()
{
    if (!board_)
        return;
    if (board_->permitted())
        return hear(true);
    if (player_.state.settings->notify_prompt.denials >= REFUSALS_MOST)
        return blocked();
    // Set before the question, since the system's dialog may itself pause and resume the game:
    // resume() then leaves everything to the answer. The exchange below lets one answer through
    // and ignores a later one, or one that use() has made void.
    asks_ = true;
    board_->ask_permission([this](bool granted) {
        if (std::exchange(asks_, false))
            hear(granted);
    });
}

// The count of refusals is noted before turn(), which saves it along with the switch. At 1 the
// offers stop; at 2 enable() signals `blocked` instead of asking. A grant sets it back to 0.
void Reminders::hear(bool granted)
{
    if (granted) {
        forgive_refusals();
        return turn(true, Why::granted);
    }
    NotifyPrompt prompt = player_.state.settings->notify_prompt;
    ++prompt.denials;
    player_.state.settings.note_notify_prompt(prompt);
    turn(false, Why::denied);
}

void Reminders::forgive_refusals()
{
    NotifyPrompt prompt = player_.state.settings->notify_prompt;
    prompt.denials = 0;
    player_.state.settings.note_notify_prompt(prompt);
}

void Reminders::disable()
{
    turn(false, Why::toggle);
}

void Reminders::turn(bool on, Why why)
{
    player_.state.settings.set(Switch::notify_enabled, on);
    if (!on)
        cancel_all();
    // Looked at again here, so that resume() doesn't report the same change once more as the
    // system's.
    permitted_ = board_ && board_->permitted();
    player_.save_game();
    changed(on, why);
}

void Reminders::open_settings()
{
    if (!board_)
        return;
    in_settings_ = true;
    board_->open_settings();
}

// Away and back

void Reminders::cancel_plan()
{
    // Goes through all kinds, since no list is kept of what was scheduled. Callers must have
    // checked the board.
    for (int kind = 0; kind < static_cast<int>(ReminderKind::count); ++kind)
        board_->cancel(reminder_id(static_cast<ReminderKind>(kind)));
}

void Reminders::cancel_all()
{
    if (!board_)
        return;
    cancel_plan();
    for (int kind = 0; kind < static_cast<int>(ReminderKind::count); ++kind)
        board_->cancel(sample_id(static_cast<ReminderKind>(kind)));
}

void Reminders::pause()
{
    if (!board_ || !player_.is_running())
        return;
    // Before the check of enabled(): an old plan must go even when reminders were switched off.
    // Samples stay, as they are meant to come while she is away.
    cancel_plan();
    if (!enabled())
        return;
    NotifySnapshot const snapshot = notify_snapshot(player_.state, player_.profile);
    double const now = device_.unix_seconds();
    // The board wants whole seconds from now, at least 1. A raid is noted as reminded only once
    // the board has taken it.
    for (Reminder const& reminder : plan_reminders(snapshot, now, device_.zone_seconds()))
        if (board_->schedule(reminder_id(reminder.kind), reminder, std::max(1.0, std::floor(reminder.at - now))) &&
            reminder.kind == ReminderKind::guild_raid) {
            player_.profile.note_raid_reminded(snapshot.guild_raid);
            player_.profile.save_profile(); // no other frame may come
        }
}

bool Reminders::send_samples()
{
    if (!board_)
        return false;
    if (!board_->permitted()) {
        enable();
        return false;
    }
    // The six kinds come 30 seconds apart, from 60 to 210.
    double in = FIRST_SAMPLE;
    NotifySnapshot const snapshot = notify_snapshot(player_.state, player_.profile);
    for (Reminder const& sample : sample_reminders(snapshot, device_.unix_seconds(), device_.zone_seconds())) {
        board_->schedule(sample_id(sample.kind), sample, in);
        in += SAMPLE_EVERY;
    }
    return true;
}

void Reminders::resume()
{
    if (!board_)
        return;
    if (player_.is_running())
        cancel_all();
    if (asks_)
        return;
    bool const permitted = board_->permitted();
    // The exchange makes one visit to the settings count once, whatever came of it. Coming back
    // with permission is taken as a wish for reminders and turns them on.
    if (std::exchange(in_settings_, false) && permitted) {
        forgive_refusals();
        return turn(true, Why::settings);
    }
    // The permission changed elsewhere. The player's own switch stays as it was; listeners learn
    // what both come to.
    if (std::exchange(permitted_, permitted) != permitted)
        changed(enabled(), Why::system);
}
