#pragma once

#include "site/site.h"

#include <memory>

// A damaged database is set aside, and what still reads comes along. Any other trouble may pass, and what players
// have must still be there then: null, and the log tells why.
std::unique_ptr<Site> open_site(std::string const& file, SiteKeys const& keys, std::function<double()> const& now);
