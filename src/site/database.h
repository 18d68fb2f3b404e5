// The website's memory. Each statement is prepared once and kept; values are bound, never written into it. What goes
// wrong is thrown, and ends the call that asked.
#pragma once

#include "base/fields.h"

#include <SQLiteCpp/SQLiteCpp.h>
#include <SQLiteCpp/VariadicBind.h>
#include <algorithm>
#include <limits>
#include <optional>
#include <span>
#include <unordered_map>
#include <vector>

// What a column is made of when a database comes from a version that did not know it. Other new columns take their
// default.
struct NewColumn {
    char const* table;
    char const* column;
    char const* was;     // a column that the older table must have for it; it may be gone today
    char const* made_of; // SQL, from the older row
};

// The answer to one question. Read it to its end or let it go before the same question is asked again.
class Rows {
public:
    explicit Rows(SQLite::Statement& statement) : statement_{statement} {}
    ~Rows() { statement_.tryReset(); }
    Rows(Rows const&) = delete;

    // Reads the next row, columns in the order in which they were asked for. False: there is none.
    template <class... Values>
    bool next(Values&... values)
    {
        if (!statement_.executeStep())
            return false;
        int column = 0;
        (read(statement_.getColumn(column++), values), ...);
        return true;
    }

private:
    static void read(SQLite::Column const& column, int& value) // the nearest one that there is: sums may be beyond
    {
        constexpr std::int64_t MOST = std::numeric_limits<int>::max();
        value = static_cast<int>(std::clamp(column.getInt64(), -MOST, MOST));
    }
    static void read(SQLite::Column const& column, double& value) { value = column.getDouble(); }
    static void read(SQLite::Column const& column, bool& value) { value = column.getInt() != 0; }
    static void read(SQLite::Column const& column, std::string& value) { value = column.getString(); }
    template <Id T>
    static void read(SQLite::Column const& column, T& value)
    {
        value = from_text<T>(column.getString());
    }
    template <NamedText T>
    static void read(SQLite::Column const& column, T& value)
    {
        value.text = column.getString();
    }
    template <class T>
    static void read(SQLite::Column const& column, std::optional<T>& value)
    {
        value.reset();
        if (!column.isNull())
            read(column, value.emplace());
    }

    SQLite::Statement& statement_;
};

class Database {
public:
    // ":memory:" for one that is forgotten. Throws SQLITE_CORRUPT when any page is damaged.
    explicit Database(std::string const& file);

    // What an older version kept in other tables comes along, all or nothing, and after damage whatever still fits. A
    // row that others refer to and that was lost comes anew with its table's defaults. Throws when a newer version
    // has made the tables.
    void make(std::string const& tables, std::span<NewColumn const> new_columns);

    template <class... Values>
    Rows ask(std::string const& question, Values const&... values)
    {
        SQLite::Statement& statement = kept(question);
        SQLite::bind(statement, as_kept(values)...);
        return Rows{statement};
    }
    template <class... Values>
    int number(std::string const& question, Values const&... values) // the answer's first value; 0: there is none
    {
        int number = 0;
        ask(question, values...).next(number);
        return number;
    }
    template <class... Values>
    int change(std::string const& order, Values const&... values) // returns how many rows it changed
    {
        ask(order, values...).next();
        return connection_.getChanges();
    }
    int changes() const { return connection_.getTotalChanges(); } // rows changed since it was opened
    int last_id() const { return static_cast<int>(connection_.getLastInsertRowid()); }

    SQLite::Transaction begin() // undone unless it is committed
    {
        return SQLite::Transaction{connection_, SQLite::TransactionBehavior::IMMEDIATE};
    }

private:
    template <class T>
    static decltype(auto) as_kept(T const& value)
    {
        if constexpr (Id<T>)
            return std::string{to_text(value)};
        else if constexpr (NamedText<T>)
            return (value.text);
        else
            return (value);
    }
    SQLite::Statement& kept(std::string const& question);
    std::vector<std::string> texts(std::string const& question); // one column's
    void bring_over(std::string const& table, std::span<NewColumn const> new_columns);
    void bring_lost_parents(std::string const& table, std::string const& older);

    SQLite::Database connection_;
    std::unordered_map<std::string, SQLite::Statement> statements_;
};
