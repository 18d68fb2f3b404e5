#include "open_site.h"

#include "base/files.h"
#include "base/log.h"

#include <filesystem>
#include <sqlite3.h>

namespace {

// Beside those that were set aside before: the first one may hold the most. Tells its new name.
std::string set_aside(std::string const& file)
{
    std::string aside = file + ".old";
    for (int i = 2; file_exists(aside); ++i)
        aside = file + ".old" + std::to_string(i);
    std::error_code ignored;
    for (char const* part : {"", "-wal", "-shm"})
        std::filesystem::rename(file + part, aside + part, ignored);
    return aside;
}

} // namespace

std::unique_ptr<Site> open_site(std::string const& file, SiteKeys const& keys, std::function<double()> const& now)
try {
    try {
        return std::make_unique<Site>(file, keys, now);
    } catch (SQLite::Exception const& trouble) {
        if (trouble.getErrorCode() != SQLITE_CORRUPT && trouble.getErrorCode() != SQLITE_NOTADB)
            throw;
        log_warning(file + " is set aside: " + trouble.what());
    }
    std::string const aside = set_aside(file);
    Database{file}.bring_back(aside);
    return std::make_unique<Site>(file, keys, now);
} catch (std::exception const& trouble) {
    log_error("Cannot open " + file + ": " + trouble.what());
    return nullptr;
}
