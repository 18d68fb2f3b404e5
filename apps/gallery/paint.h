// Pictures without a window.
#pragma once

#include <string>

struct Request {
    std::string out{}; // folder
    std::string art{};
    std::string only{}; // names that hold this

    bool wants(std::string const& name) const { return name.find(only) != std::string::npos; }
};

void paint_exhibits(Request const& request);
void paint_pages(Request const& request);
void paint_guilds(Request const& request);
void paint_company(Request const& request);
