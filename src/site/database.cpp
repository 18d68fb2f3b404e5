#include "site/database.h"

#include "base/hash.h"
#include "base/log.h"
#include "site/recovery.h"

#include <sqlite3.h>

namespace {

constexpr int PATIENCE = 2000; // milliseconds: the team may be writing by hand
constexpr char const* ASIDE = "older_";
constexpr char const* ALL_TABLES = "SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite%'";

std::string columns_of(std::string const& table)
{
    return "SELECT name FROM pragma_table_info('" + table + "')";
}

using Columns = std::vector<std::string>;

bool has(Columns const& columns, std::string_view name)
{
    return std::find(columns.begin(), columns.end(), name) != columns.end();
}

// The order that copies all rows of a table.
std::string copying(
    std::string const& table, Columns const& columns, std::string const& older, Columns const& older_columns,
    std::span<NewColumn const> new_columns)
{
    std::string into;
    std::string from;
    for (std::string const& column : columns) {
        auto const added = std::find_if(new_columns.begin(), new_columns.end(), [&](NewColumn const& each) {
            return each.table == table && each.column == column && has(older_columns, each.was);
        });
        bool const was_there = has(older_columns, column);
        if (!was_there && added == new_columns.end())
            continue;
        into += (into.empty() ? "" : ", ") + column;
        from += (from.empty() ? "" : ", ") + (was_there ? column : added->made_of);
    }
    return "INSERT INTO " + table + " (" + into + ") SELECT " + from + " FROM " + older;
}

} // namespace

Database::Database(std::string const& file)
    : connection_{file, SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE, PATIENCE}
{
    connection_.exec("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA foreign_keys = ON");
    // Else the calls that need a damaged page would fail for ever.
    if (std::string const fault = connection_.execAndGet("PRAGMA integrity_check(1)").getString(); fault != "ok")
        throw SQLite::Exception{fault, SQLITE_CORRUPT};
}

void Database::make(std::string const& tables, std::span<NewColumn const> new_columns)
{
    auto const version = static_cast<int>(stable_hash(tables));
    if (connection_.execAndGet("PRAGMA user_version").getInt() == version)
        return;
    Database form{":memory:"};
    form.connection_.exec(tables);
    // The tables move one by one. What refers to them means the new ones from then on.
    connection_.exec("PRAGMA foreign_keys = OFF; PRAGMA legacy_alter_table = ON");
    SQLite::Transaction all = begin();
    // The team's own views stay, and what belongs to tables of its own, unless the new form needs the name.
    std::string const names = form.texts("SELECT group_concat(quote(name)) FROM sqlite_master").front();
    std::string const in_ours = " COLLATE NOCASE IN (" + names + ")";
    std::string const of_ours =
        "type <> 'table' AND sql IS NOT NULL AND (tbl_name" + in_ours + " OR name" + in_ours + ")";
    for (std::string const& each :
         texts("SELECT printf('%s \"%w\"', type, name) FROM sqlite_master WHERE " + of_ours))
        connection_.exec("DROP " + each);
    std::vector<std::string> older = texts(ALL_TABLES);
    std::erase_if(older, [ours = form.texts(ALL_TABLES)](std::string const& table) {
        return !has(ours, table); // the team's own, or of a newer version: it stays as it is
    });
    if (!older.empty())
        log_info("The database takes on its new form. Nobody is answered until it has, which may take minutes.");
    for (std::string const& table : older)
        connection_.exec("ALTER TABLE " + table + " RENAME TO " + ASIDE + table);
    connection_.exec(tables);
    for (std::size_t i = 0; i < older.size(); ++i) {
        log_info("Table " + std::to_string(i + 1) + " of " + std::to_string(older.size()) + ": " + older[i]);
        bring_over(older[i], new_columns);
    }
    connection_.exec("PRAGMA user_version = " + std::to_string(version));
    all.commit();
    connection_.exec("PRAGMA foreign_keys = ON");
}

void Database::bring_over(std::string const& table, std::span<NewColumn const> new_columns)
{
    std::string const older = ASIDE + table;
    Columns const older_columns = texts(columns_of(older));
    Columns const columns = texts(columns_of(table));
    // Damage renames columns, too. What fits nowhere stays in the file that was set aside.
    bool const recovered = connection_.execAndGet("PRAGMA user_version").getInt() == RECOVERED;
    for (std::string const& column : older_columns)
        if (!recovered && !has(columns, column) &&
            std::none_of(new_columns.begin(), new_columns.end(), [&](NewColumn const& each) {
                return each.table == table && each.was == column;
            }))
            throw std::runtime_error{"A newer version has made " + table + "." + column};
    try {
        bring_lost_parents(table, older);
        connection_.exec(copying(table, columns, older, older_columns, new_columns));
    } catch (SQLite::Exception const& trouble) {
        int const kind = trouble.getErrorCode();
        if (!recovered || (kind != SQLITE_ERROR && kind != SQLITE_CONSTRAINT && kind != SQLITE_MISMATCH))
            throw;
        log_warning("Table " + table + " stays behind: " + trouble.what());
    }
    // Numbers that were given once are never given again.
    connection_.exec("DELETE FROM sqlite_sequence WHERE name = '" + table + "'");
    connection_.exec("UPDATE sqlite_sequence SET name = '" + table + "' WHERE name = '" + older + "'");
    connection_.exec("DROP TABLE " + older);
}

// A row that a damaged page took comes anew with its table's defaults. Where these make no whole one, those that
// refer to it go, too.
void Database::bring_lost_parents(std::string const& table, std::string const& older)
{
    Rows references =
        ask(R"(SELECT "from", "table", name, lower(type)
               FROM pragma_foreign_key_list(?) JOIN pragma_table_info("table") WHERE pk)",
            table);
    for (std::string child, parent, key, type; references.next(child, parent, key, type);) // damage may read as any
        connection_.exec(
            "INSERT OR IGNORE INTO " + parent + " (" + key + ") SELECT DISTINCT " + child + " FROM " + older +
            " WHERE typeof(" + child + ") = '" + type + "'; DELETE FROM " + older + " WHERE " + child +
            " NOT IN (SELECT " + key + " FROM " + parent + ")");
}

std::vector<std::string> Database::texts(std::string const& question)
{
    std::vector<std::string> texts;
    for (SQLite::Statement statement{connection_, question}; statement.executeStep();)
        texts.push_back(statement.getColumn(0).getString());
    return texts;
}

SQLite::Statement& Database::kept(std::string const& question)
{
    return statements_.try_emplace(question, connection_, question).first->second;
}
