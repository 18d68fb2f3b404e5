/*
 * Writes each message to its stream and keeps the last ones in memory. One global log holds the
 * lines and the listener, and each public function locks it before touching either. Errors also go
 * to the listener, on the calling thread and under that same lock.
 */
#include "base/log.h"

#include <cstdio>
#include <deque>
#include <mutex>

namespace {

struct Log {
    std::mutex lock;
    std::deque<std::string> lines;
    ErrorListener* listener = nullptr;
};

Log& the_log()
{
    static Log* const log = new Log; // never destroyed: the last object to go may still write
    return *log;
}

// The caller must hold the lock: neither the lines nor their order are guarded here.
void write(Log& log, std::string_view kind, std::string_view text, std::FILE* to = stderr)
{
    std::string line{kind};
    line.append(text) += '\n';
    std::fwrite(line.data(), 1, line.size(), to);
    std::fflush(to); // it may be a file that somebody follows
    log.lines.push_back(std::move(line));
    if (log.lines.size() > KEPT_LOG_LINES)
        log.lines.pop_front();
}

} // namespace

void log_info(std::string_view text)
{
    std::scoped_lock const locked{the_log().lock};
    write(the_log(), "", text, stdout);
}

void log_warning(std::string_view text)
{
    std::scoped_lock const locked{the_log().lock};
    write(the_log(), "Warning: ", text);
}

void log_error(std::string_view text, CodePlace place)
{
    std::scoped_lock const locked{the_log().lock};
    write(the_log(), "Error: ", text);
    // The lock is still held, and it is not recursive: a listener that logged would wait for
    // itself.
    if (the_log().listener)
        (*the_log().listener)(text, place);
}

std::string last_log_lines()
{
    std::scoped_lock const locked{the_log().lock};
    std::string all;
    for (std::string const& line : the_log().lines)
        all += line;
    return all;
}

Connection listen_to_errors(ErrorListener listener)
{
    // The function given to the connection shares ownership, so the bare pointer in the log stays
    // valid as long as that function lives.
    auto const kept = std::make_shared<ErrorListener>(std::move(listener));
    std::scoped_lock const locked{the_log().lock};
    the_log().listener = kept.get();
    return {kept.get(), [kept](ErrorListener* gone) {
                std::scoped_lock const ending{the_log().lock}; // waits for a call on another thread
                // A newer listener may have taken the place; ending the older connection must not
                // remove it.
                if (the_log().listener == gone)
                    the_log().listener = nullptr;
            }};
}
