/*
 * Worker threads take tasks from one queue, read the pictures and put them into a list that take()
 * empties. One mutex guards the queue, the list and the sign to end. Pictures arrive in the order
 * in which they were finished, not asked for.
 */
#include "stage/picture_reader.h"

#include <condition_variable>
#include <deque>
#include <malloc.h>
#include <mutex>
#include <thread>
#include <utility>

struct PictureReader::Work {
    struct Task {
        std::string key;
        std::vector<std::string> names;
    };

    std::mutex lock; // of all that follows
    std::condition_variable changed;
    std::deque<Task> tasks;
    std::vector<Read> done;
    bool ends = false;
    std::vector<std::thread> threads;

    void run()
    {
        std::unique_lock locked{lock};
        while (true) {
            changed.wait(locked, [this] { return ends || !tasks.empty(); });
            if (ends)
                return;
            Task task = std::move(tasks.front());
            tasks.pop_front();
            // Read without the lock; otherwise the threads would work one after the other, and
            // ask() and take() would wait for a file.
            locked.unlock();
            std::optional<Image> image = read_for_drawing(task.names);
            locked.lock();
            done.push_back({std::move(task.key), std::move(image)});
        }
    }
};

PictureReader::PictureReader() : work_{std::make_unique<Work>()}
{
#ifdef M_MMAP_THRESHOLD
    mallopt(M_MMAP_THRESHOLD, 1 << 20); // pixels go back to the system at once; by itself it soon keeps their room
#endif
    // Eight hardware threads give 5 - 1 = 4 readers; an unknown count, 0, still gives one.
    unsigned const count = std::clamp(std::thread::hardware_concurrency(), 2u, 5u) - 1; // one draws
    for (unsigned i = 0; i < count; ++i)
        work_->threads.emplace_back([this] { work_->run(); });
}

PictureReader::~PictureReader()
{
    {
        std::scoped_lock const locked{work_->lock};
        // Set under the lock, or a thread between its check and its sleep could miss the call.
        // Queued tasks are dropped, but join() waits for pictures being read.
        work_->ends = true;
    }
    work_->changed.notify_all();
    for (std::thread& thread : work_->threads)
        thread.join();
}

void PictureReader::ask(std::string key, std::vector<std::string> names)
{
    {
        std::scoped_lock const locked{work_->lock};
        work_->tasks.push_back({std::move(key), std::move(names)});
    }
    work_->changed.notify_one();
}

std::vector<PictureReader::Read> PictureReader::take()
{
    std::scoped_lock const locked{work_->lock};
    return std::exchange(work_->done, {});
}
