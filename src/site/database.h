// The website's memory. Each statement is prepared once and kept; values are bound, never written into it. What goes
// wrong is thrown, and ends the call that asked.
#pragma once

#include <SQLiteCpp/SQLiteCpp.h>
#include <SQLiteCpp/VariadicBind.h>
#include <unordered_map>

// The answer to one question. Read it to its end or let it go before the same question is asked again.
class Rows {
public:
    explicit Rows(SQLite::Statement& statement) : statement_{statement} {}
    ~Rows() { statement_.tryReset(); }
    Rows(Rows const&) = delete;

    bool next() { return statement_.executeStep(); }
    std::string text(int column) const { return statement_.getColumn(column).getString(); }
    int whole(int column) const { return statement_.getColumn(column).getInt(); }
    double real(int column) const { return statement_.getColumn(column).getDouble(); }
    bool null(int column) const { return statement_.getColumn(column).isNull(); }

private:
    SQLite::Statement& statement_;
};

class Database {
public:
    explicit Database(std::string const& file); // ":memory:" for one that is forgotten

    void make(std::string const& tables); // throws when the file was made with others

    // The question is a literal, which is known by its address.
    template <class... Values>
    Rows ask(char const* question, Values const&... values)
    {
        SQLite::Statement& statement = kept(question);
        SQLite::bind(statement, values...);
        return Rows{statement};
    }
    template <class... Values>
    int change(char const* order, Values const&... values) // how many rows
    {
        ask(order, values...).next();
        return connection_.getChanges();
    }
    int last_id() const { return static_cast<int>(connection_.getLastInsertRowid()); }

    SQLite::Transaction begin() // undone unless it is committed
    {
        return SQLite::Transaction{connection_, SQLite::TransactionBehavior::IMMEDIATE};
    }

private:
    SQLite::Statement& kept(char const* question);

    SQLite::Database connection_;
    std::unordered_map<char const*, SQLite::Statement> statements_;
};
