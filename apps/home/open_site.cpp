#include "open_site.h"

#include "base/files.h"
#include "base/log.h"
#include "site/recovery.h"

#include <filesystem>
#include <sqlite3.h>

namespace {

bool is_damage(SQLite::Exception const& trouble)
{
    return trouble.getErrorCode() == SQLITE_CORRUPT || trouble.getErrorCode() == SQLITE_NOTADB;
}

// Beside those that were set aside before: the first one may hold the most.
void set_aside(std::string const& file)
{
    std::string aside = file + ".old";
    for (int i = 2; file_exists(aside); ++i)
        aside = file + ".old" + std::to_string(i);
    std::error_code ignored;
    for (char const* part : {"-wal", "-shm"})
        std::filesystem::rename(file + part, aside + part, ignored);
    std::filesystem::rename(file, aside);
}

// The damaged one stays in its place until all has come over that still reads.
void bring_back(std::string const& file)
{
    std::string const sound = file + ".new";
    try {
        recover(file, sound);
    } catch (SQLite::Exception const& trouble) {
        if (!is_damage(trouble))
            throw;
        log_warning("Nothing comes back of " + file + ": " + trouble.what());
    }
    set_aside(file);
    std::filesystem::rename(sound, file);
}

} // namespace

std::unique_ptr<Site> open_site(std::string const& file, SiteKeys const& keys, std::function<double()> const& now)
try {
    try {
        return std::make_unique<Site>(file, keys, now);
    } catch (SQLite::Exception const& trouble) {
        if (!is_damage(trouble))
            throw;
        log_warning(file + " is damaged: " + trouble.what());
    }
    bring_back(file);
    return std::make_unique<Site>(file, keys, now);
} catch (std::exception const& trouble) {
    log_error("Cannot open " + file + ": " + trouble.what());
    return nullptr;
}
