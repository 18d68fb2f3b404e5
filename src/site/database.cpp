#include "site/database.h"

#include "base/hash.h"

Database::Database(std::string const& file) : connection_{file, SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE}
{
    connection_.exec("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA foreign_keys = ON");
}

void Database::make(std::string const& tables)
{
    auto const version = static_cast<int>(stable_hash(tables));
    int const found = connection_.execAndGet("PRAGMA user_version").getInt();
    if (found != 0 && found != version)
        throw std::runtime_error{"The database has the tables of another version"};
    connection_.exec(tables);
    connection_.exec("PRAGMA user_version = " + std::to_string(version));
}

SQLite::Statement& Database::kept(char const* question)
{
    return statements_.try_emplace(question, connection_, question).first->second;
}
