/*
 * Without threads, ask() only queues, and take() does the reading itself, in the order of asking.
 * What does not fit into one call stays queued for the next, so take() has to be called again and
 * again.
 */
#include "stage/picture_reader.h"

#include <chrono>
#include <deque>
#include <utility>

struct PictureReader::Work {
    struct Task {
        std::string key;
        std::vector<std::string> names;
    };
    std::deque<Task> tasks;
};

PictureReader::PictureReader() : work_{std::make_unique<Work>()} {}

PictureReader::~PictureReader() = default;

void PictureReader::ask(std::string key, std::vector<std::string> names)
{
    work_->tasks.push_back({std::move(key), std::move(names)});
}

std::vector<PictureReader::Read> PictureReader::take()
{
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::milliseconds ENOUGH{8}; // of one frame
    std::vector<Read> done;
    // The clock is looked at only between pictures: one that needs 30 milliseconds is still read
    // to its end.
    for (auto const start = Clock::now(); !work_->tasks.empty() && Clock::now() - start < ENOUGH;) {
        Work::Task task = std::move(work_->tasks.front());
        work_->tasks.pop_front();
        done.push_back({std::move(task.key), read_for_drawing(task.names)});
    }
    return done;
}
