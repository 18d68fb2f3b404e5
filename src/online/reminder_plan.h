// Which reminders a player finds while she is away, and when: never at night, one a day at most, three at most.
#pragma once

#include "player/reports.h"

#include <span>

enum class ReminderKind : std::uint8_t { offline_full, daily, challenge, season_end, trial_end, guild_raid, count };
int reminder_id(ReminderKind kind); // by which the system knows it

struct Reminder {
    ReminderKind kind{};
    double at = 0; // Unix seconds
    std::string title;
    std::string body;
};

// `zone` is what local time is ahead of UTC, in seconds.
std::vector<Reminder> plan_reminders(NotifySnapshot const& player, double now, int zone);
std::vector<Reminder> possible_reminders(NotifySnapshot const& player, double now, int zone); // at any hour
std::vector<Reminder> pick_reminders(std::span<Reminder const> possible, double now, int zone);
std::vector<Reminder> sample_reminders(NotifySnapshot player, double now, int zone); // one of each kind

std::string reminder_rules_text();
std::string reminder_offer_text(double longest_absence);
std::string reminder_settings_text();
