#include "site/recovery.h"

#include "base/files.h"
#include "base/log.h"

#include <SQLiteCpp/SQLiteCpp.h>
#include <sqlite3.h>
#include <vector>

namespace {

// At last the numbers that were given once: they are never given again.
constexpr char const* ALL_TABLES = R"(
    SELECT name, iif(name = 'sqlite_sequence', 'DELETE FROM sqlite_sequence', sql) FROM damaged.sqlite_master
    WHERE type = 'table' AND name NOT LIKE 'sqlite_stat%' ORDER BY name = 'sqlite_sequence', rowid)";

// The orders that copy what reads of a table, from its beginning to the first damaged page and then from its end.
std::string copying(SQLite::Database& data, std::string const& table)
{
    std::string const columns =
        data.execAndGet("SELECT group_concat(name) FROM pragma_table_info('" + table + "')").getString();
    std::string const rows = "SELECT " + columns + " FROM damaged." + table + " NOT INDEXED";
    std::string orders;
    for (char const* const direction :
         {"PRAGMA reverse_unordered_selects = OFF;", "PRAGMA reverse_unordered_selects = ON;"}) {
        data.exec(direction);
        SQLite::Statement reading{data, rows};
        int sound = 0;
        int state = 0;
        while ((state = reading.tryExecuteStep()) == SQLITE_ROW)
            ++sound;
        if (state != SQLITE_DONE && state != SQLITE_CORRUPT)
            throw SQLite::Exception{"Cannot read " + table, state};
        orders += direction;
        orders +=
            "INSERT OR IGNORE INTO " + table + " (" + columns + ") " + rows + " LIMIT " + std::to_string(sound) + ";";
        if (state == SQLITE_DONE)
            return orders;
    }
    log_warning("Not all comes back of " + table);
    return orders;
}

} // namespace

void recover(std::string const& damaged, std::string const& to)
{
    erase_file(to); // from a start that was broken off
    SQLite::Database data{to, SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE};
    SQLite::Statement attach{data, "ATTACH ? AS damaged"};
    attach.bind(1, damaged);
    attach.exec();
    std::vector<std::pair<std::string, std::string>> tables; // and the orders that make them
    SQLite::Statement each{data, ALL_TABLES};
    while (each.executeStep())
        tables.emplace_back(each.getColumn(0).getString(), each.getColumn(1).getString());
    std::string orders = "BEGIN;";
    for (auto const& [table, making] : tables)
        orders += making + ";" + copying(data, table);
    data.exec(orders + "COMMIT");
}
