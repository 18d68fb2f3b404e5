// Tells the team which errors players meet. Equal ones are counted, not repeated.
#pragma once

#include "base/log.h"
#include "online/website.h"

#include <mutex>

struct ErrorGroup {
    std::string message;
    std::string source; // file and line
    std::string function;
    int count = 1; // how often it came since it was last sent

    void fields(class Fields& f);
};

class ErrorReports {
public:
    ErrorReports(Website& site, std::string user_folder);

    void frame(double seconds, bool allowed); // the player says whether
    void send(bool allowed);
    void note(std::string_view message, CodePlace const& place); // from any thread
    std::string last_log_lines() const;                          // for a problem report

private:
    std::string without_folder(std::string text) const;
    void add(ErrorGroup group);

    Website& site_;
    std::string user_folder_; // its path may hold somebody's name
    std::mutex lock_;
    std::vector<ErrorGroup> groups_;
    double since_sent_ = 0;
    Connection sending_;
    Connection listening_; // ends first
};
