/*
 * Gathers logged errors into groups and sends them to the website about once a minute. note may
 * come from any thread and only adds to groups_ under lock_; send takes the whole list out, and
 * puts it back if the answer does not settle the matter. Equal errors share one group with a
 * count, and the number of groups is bounded, so a flood of errors stays small.
 */
#include "online/error_reports.h"

#include "base/fields.h"
#include "base/utf8.h"
#include "online/ask.h"
#include "online/problem_report.h"

namespace {

constexpr double SEND_EVERY = 60; // seconds
constexpr double ANSWER_SECONDS = 20;
constexpr std::size_t GROUPS_MOST = 30;
constexpr int COUNT_MOST = 100000;

std::string cut(std::string_view text, int most)
{
    return std::string{first_characters(text, most)};
}

struct ErrorReport {
    std::vector<ErrorGroup> errors;
    std::string device;

    void fields(Fields& f)
    {
        f("errors", errors);
        f("device", device);
    }
};

} // namespace

void ErrorGroup::fields(Fields& f)
{
    // These two are the same for all groups, so they live only here; the backtrace goes out empty.
    std::string kind = "script"; // of the game's own code, as all that it logs
    std::string backtrace;
    f("kind", kind);
    f("message", message);
    f("source", source);
    f("function", function);
    f("backtrace", backtrace);
    f("count", count);
}

ErrorReports::ErrorReports(Website& site, std::string user_folder)
    : site_{site},
      user_folder_{std::move(user_folder)},
      listening_{listen_to_errors([this](std::string_view text, CodePlace const& place) { note(text, place); })}
{}

std::string ErrorReports::without_folder(std::string text) const
{
    replace_all(text, user_folder_, "user:/");
    return text;
}

std::string ErrorReports::last_log_lines() const
{
    return without_folder(::last_log_lines());
}

void ErrorReports::note(std::string_view message, CodePlace const& place)
{
    // The folder is replaced before the text is cut: a cut through the path would leave a piece
    // that no longer matches.
    std::string const text = without_folder(std::string{message});
    std::lock_guard const alone{lock_};
    add(
        {cut(text, 500), cut(std::string{place.file} + ":" + std::to_string(place.line), 200),
         cut(place.function, 120)});
}

// The caller must hold lock_. The mutex is not recursive, so add cannot take it itself.
void ErrorReports::add(ErrorGroup group)
{
    for (ErrorGroup& known : groups_)
        if (known.source == group.source && known.message == group.message) {
            // Stops at the most: 99999 and 5 more give 100000.
            known.count = std::min(COUNT_MOST, known.count + group.count);
            return;
        }
    if (groups_.size() < GROUPS_MOST)
        groups_.push_back(std::move(group));
}

void ErrorReports::frame(double seconds, bool allowed)
{
    since_sent_ += seconds;
    if (since_sent_ < SEND_EVERY)
        return;
    since_sent_ = 0;
    send(allowed);
}

void ErrorReports::send(bool allowed)
{
    if (sending_)
        return;
    std::vector<ErrorGroup> groups;
    {
        std::lock_guard const alone{lock_};
        // The lock ends before the request starts; an error logged on this thread while asking
        // would otherwise wait in note for ever.
        groups.swap(groups_);
    }
    // Without permission the groups just taken are dropped, so a later yes does not send them.
    if (groups.empty() || !allowed)
        return;
    sending_ = site_.ask(
        {.call = SEND_ERRORS,
         .body = json_of(ErrorReport{groups, platform() + " · " + system_line()}),
         .seconds = ANSWER_SECONDS},
        [this, groups](HttpReply const& reply) {
            sending_.reset();
            if (answer_of(reply).settles())
                return;
            std::lock_guard const alone{lock_};
            // Errors that came meanwhile are merged: 3 unsent and 2 new equal ones make 5.
            for (ErrorGroup const& group : groups)
                add(group);
        });
}
