#include "site/recovery.h"

#include "base/files.h"
#include "base/log.h"

#include <SQLiteCpp/SQLiteCpp.h>
#include <algorithm>
#include <sqlite3.h>
#include <vector>

namespace {

struct Table {
    std::string name;    // quoted, as its columns are: the team may have called them anything
    std::string columns; // none where the damage is in what makes it
    std::string making;
};

constexpr std::int64_t WIDEST_GAP = 1LL << 62; // between the numbers of two rows

constexpr char const* ALL_TABLES = R"(
    SELECT printf('"%w"', name),
           (SELECT group_concat(printf('"%w"', name)) FROM pragma_table_info(tables.name, 'damaged')), sql
    FROM damaged.sqlite_master AS tables WHERE type = 'table')";

// False at the end and at a damaged page, whose rows may claim to be huge. Any other trouble may pass.
bool reads(SQLite::Statement& rows)
{
    int const state = rows.tryExecuteStep();
    if (state != SQLITE_ROW && state != SQLITE_DONE && state != SQLITE_CORRUPT && state != SQLITE_TOOBIG &&
        state != SQLITE_NOMEM)
        throw SQLite::Exception{"Cannot read a damaged database", state};
    return state == SQLITE_ROW;
}

std::vector<Table> tables_of(SQLite::Database& data)
{
    std::vector<Table> tables;
    for (SQLite::Statement each{data, ALL_TABLES}; reads(each);) {
        Table const table{
            each.getColumn(0).getString(), each.getColumn(1).getString(), each.getColumn(2).getString()};
        // The numbers that were given once come first: each table goes on with its own.
        tables.insert(table.name == R"("sqlite_sequence")" ? tables.begin() : tables.end(), table);
    }
    return tables;
}

// The orders that copy what reads of a table: from its beginning and from its end, and where rows have numbers also
// behind each damaged page. They stop before the damage: one that met it would copy nothing. Steps over a gap grow
// with it: where old rows are gone, those from the beginning may go too far.
std::string copying(SQLite::Database& data, Table const& table)
{
    if (table.columns.empty())
        return {};
    bool const numbered = data.tryExec("SELECT _rowid_ FROM damaged." + table.name + " LIMIT 0") == SQLITE_OK;
    std::string const columns = (numbered ? "_rowid_, " : "") + table.columns;
    std::string orders;
    for (bool const backwards : {false, true}) {
        std::string const direction =
            backwards ? "PRAGMA reverse_unordered_selects = ON;" : "PRAGMA reverse_unordered_selects = OFF;";
        std::int64_t last = backwards ? INT64_MAX : 0;    // the furthest number that has read
        auto const copy = [&](std::string const& where) { // false: it met damage
            std::string const rows = "SELECT " + columns + " FROM damaged." + table.name + " NOT INDEXED" + where;
            data.exec(direction);
            SQLite::Statement reading{data, rows};
            int sound = 0;
            for (; reads(reading); ++sound) {
                std::int64_t const number = reading.getColumn(0).getInt64();
                last = backwards ? std::min(last, number) : std::max(last, number);
            }
            if (sound > 0)
                orders += direction + "INSERT OR IGNORE INTO main." + table.name + " (" + columns + ") " + rows +
                    " LIMIT " + std::to_string(sound) + ";";
            return reading.isDone();
        };
        bool ended = copy("");
        if (ended)
            return orders;
        for (std::int64_t gap = 1; numbered && !ended && gap < WIDEST_GAP; gap += 1 + gap / 16) {
            std::int64_t const before = last;
            std::string const from = std::to_string(last);
            std::string const step = std::to_string(gap);
            ended = copy(
                backwards ? " WHERE _rowid_ < " + from + " - " + step : " WHERE _rowid_ > " + from + " + " + step);
            if (last != before)
                gap = 0;
        }
    }
    log_warning("Not all comes back of " + table.name);
    return orders;
}

} // namespace

void recover(std::string const& damaged, std::string const& to)
{
    erase_file(to); // from a start that was broken off
    SQLite::Database data{to, SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE};
    data.exec("PRAGMA writable_schema = ON"); // reads a file that was cut off, too, and half a list of tables
    data.exec("PRAGMA user_version = " + std::to_string(RECOVERED));
    SQLite::Statement attach{data, "ATTACH ? AS damaged"};
    attach.bind(1, damaged);
    attach.exec();
    std::vector<std::string> orders; // after all reading: a transaction that meets damage may write no more
    for (Table const& table : tables_of(data))
        orders.push_back(table.making + ";" + copying(data, table));
    SQLite::Transaction all{data};
    for (std::string const& each : orders)
        if (int const state = data.tryExec(each); state == SQLITE_ERROR)
            log_warning("A table stays behind: " + std::string{data.getErrorMsg()});
        else if (state != SQLITE_OK)
            throw SQLite::Exception{data.getHandle(), state};
    all.commit();
}
