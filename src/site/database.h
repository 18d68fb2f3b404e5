// The website's memory. Each statement is prepared once and kept; values are bound, never written into it. What goes
// wrong is thrown, and ends the call that asked.
#pragma once

#include <SQLiteCpp/SQLiteCpp.h>
#include <SQLiteCpp/VariadicBind.h>
#include <algorithm>
#include <limits>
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

    bool next() { return statement_.executeStep(); }
    std::string text(int column) const { return statement_.getColumn(column).getString(); }
    int whole(int column) const // the nearest one that there is: sums may be beyond
    {
        constexpr std::int64_t MOST = std::numeric_limits<int>::max();
        return static_cast<int>(std::clamp(statement_.getColumn(column).getInt64(), -MOST, MOST));
    }
    double real(int column) const { return statement_.getColumn(column).getDouble(); }
    bool null(int column) const { return statement_.getColumn(column).isNull(); }

private:
    SQLite::Statement& statement_;
};

class Database {
public:
    // ":memory:" for one that is forgotten. Throws SQLITE_CORRUPT when any page is damaged.
    explicit Database(std::string const& file);

    // What an older version kept in other tables comes along, all or nothing. Throws when a newer one has made them.
    void make(std::string const& tables, std::span<NewColumn const> new_columns);
    void bring_back(std::string const& damaged); // the tables of that file that still read

    // The question is a literal, which is known by its address.
    template <class... Values>
    Rows ask(char const* question, Values const&... values)
    {
        SQLite::Statement& statement = kept(question);
        SQLite::bind(statement, values...);
        return Rows{statement};
    }
    template <class... Values>
    int number(char const* question, Values const&... values) // the first one of the answer; 0: there is none
    {
        Rows rows = ask(question, values...);
        return rows.next() ? rows.whole(0) : 0;
    }
    template <class... Values>
    int change(char const* order, Values const&... values) // how many rows
    {
        ask(order, values...).next();
        return connection_.getChanges();
    }
    int changes() const { return connection_.getTotalChanges(); } // rows, since it was opened
    int last_id() const { return static_cast<int>(connection_.getLastInsertRowid()); }

    SQLite::Transaction begin() // undone unless it is committed
    {
        return SQLite::Transaction{connection_, SQLite::TransactionBehavior::IMMEDIATE};
    }

private:
    SQLite::Statement& kept(char const* question);
    std::vector<std::string> texts(std::string const& question); // of one column
    void bring_over(std::string const& table, std::span<NewColumn const> new_columns);

    SQLite::Database connection_;
    std::unordered_map<char const*, SQLite::Statement> statements_;
};
