#include "open_site.h"

#include "base/files.h"
#include "base/log.h"
#include "site/recovery.h"

#include <filesystem>
#include <sqlite3.h>

namespace {

constexpr char const* COPY = ".new"; // what still reads of a damaged database

// Damage may also claim to be huge, or of a kind that nobody knows. A lack of memory or room passes.
bool is_damage(SQLite::Exception const& trouble)
{
    constexpr int KINDS[] = {SQLITE_CORRUPT, SQLITE_NOTADB, SQLITE_TOOBIG, SQLITE_ERROR};
    return std::find(std::begin(KINDS), std::end(KINDS), trouble.getErrorCode()) != std::end(KINDS);
}

void replace_damaged(std::string const& file)
{
    try {
        recover(file, file + COPY);
    } catch (SQLite::Exception const& trouble) {
        if (!is_damage(trouble))
            throw;
        log_warning("Nothing comes back of " + file + ": " + trouble.what());
    }
    std::string aside = file + ".old"; // beside those that were set aside before: the first one may hold the most
    for (int i = 2; file_exists(aside); ++i)
        aside = file + ".old" + std::to_string(i);
    std::error_code gone;
    for (char const* const part : {"-wal", "-shm"}) // the new one would take them for its own
        std::filesystem::rename(file + part, aside + part, gone);
    std::filesystem::rename(file, aside);
    std::filesystem::rename(file + COPY, file);
}

Database open_database(std::string const& file)
{
    try {
        return Database{file};
    } catch (SQLite::Exception const& trouble) {
        if (!is_damage(trouble))
            throw;
        log_warning(file + " is damaged: " + trouble.what());
    }
    replace_damaged(file);
    return Database{file};
}

} // namespace

std::unique_ptr<Site> open_site(std::string const& file, SiteKeys const& keys, std::function<double()> const& now)
try {
    if (!file_exists(file) && file_exists(file + COPY)) // a start was killed just before it put this in place
        std::filesystem::rename(file + COPY, file);
    return std::make_unique<Site>(open_database(file), keys, now);
} catch (std::exception const& trouble) {
    log_error("Cannot open " + file + ": " + trouble.what());
    return nullptr;
}
