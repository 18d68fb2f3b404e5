#include "open_site.h"

#include "base/files.h"
#include "base/log.h"
#include "site/recovery.h"

#include <filesystem>
#include <sqlite3.h>

namespace {

// What still reads of a damaged database bears this name once it is whole. From then on it counts: where a start is
// broken off, the next one puts it in place.
constexpr char const* RECOVERED = ".recovered";

bool is_damage(SQLite::Exception const& trouble)
{
    return trouble.getErrorCode() == SQLITE_CORRUPT || trouble.getErrorCode() == SQLITE_NOTADB;
}

void bring_back(std::string const& file)
{
    std::string const copy = file + ".new";
    try {
        recover(file, copy);
    } catch (SQLite::Exception const& trouble) {
        if (!is_damage(trouble)) {
            erase_file(copy); // others need the rest of a full disk
            throw;
        }
        log_warning("Nothing comes back of " + file + ": " + trouble.what());
    }
    std::filesystem::rename(copy, file + RECOVERED);
}

// The damaged one goes beside those that were set aside before: the first one may hold the most.
void put_in_place(std::string const& file)
{
    std::string aside = file + ".old";
    for (int i = 2; file_exists(aside); ++i)
        aside = file + ".old" + std::to_string(i);
    // Some may be gone, with a start that was broken off. The database is the last: until then the name is free.
    std::error_code gone;
    for (char const* const part : {"-wal", "-shm", ""})
        std::filesystem::rename(file + part, aside + part, gone);
    std::filesystem::rename(file + RECOVERED, file);
}

} // namespace

std::unique_ptr<Site> open_site(std::string const& file, SiteKeys const& keys, std::function<double()> const& now)
try {
    if (file_exists(file + RECOVERED))
        put_in_place(file);
    try {
        return std::make_unique<Site>(file, keys, now);
    } catch (SQLite::Exception const& trouble) {
        if (!is_damage(trouble))
            throw;
        log_warning(file + " is damaged: " + trouble.what());
    }
    bring_back(file);
    put_in_place(file);
    return std::make_unique<Site>(file, keys, now);
} catch (std::exception const& trouble) {
    log_error("Cannot open " + file + ": " + trouble.what());
    return nullptr;
}
