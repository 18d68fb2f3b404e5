// No statement of the website may read a whole table: while it does, nobody else is answered. What a website asks its
// database in any test is looked at, so a new route needs no line here.
#pragma once

#include <SQLiteCpp/SQLiteCpp.h>
#include <gtest/gtest.h>
#include <set>
#include <sqlite3.h>

class Plans { // watches the next database that is opened
public:
    Plans()
    {
        static int const registered = sqlite3_auto_extension(reinterpret_cast<void (*)()>(begin));
        watches_next = registered == SQLITE_OK;
    }

private:
    static inline bool watches_next = false;

    static int begin(sqlite3* connection, char const**, void const*)
    {
        return std::exchange(watches_next, false) ? sqlite3_trace_v2(connection, SQLITE_TRACE_STMT, check, connection)
                                                  : SQLITE_OK;
    }
    static int check(unsigned, void* connection, void* running, void*)
    {
        static std::set<std::string> known;
        std::string const statement = sqlite3_sql(static_cast<sqlite3_stmt*>(running));
        if (!statement.starts_with("EXPLAIN") && known.insert(statement).second) {
            EXPECT_EQ(whole_table_in(static_cast<sqlite3*>(connection), statement), "") << statement;
        }
        return 0;
    }
    static std::string whole_table_in(sqlite3* connection, std::string const& statement) // empty: it reads none
    {
        std::string found;
        std::set<std::string> made; // by the statement itself
        sqlite3_stmt* plan = nullptr;
        sqlite3_prepare_v2(connection, ("EXPLAIN QUERY PLAN " + statement).c_str(), -1, &plan, nullptr);
        while (sqlite3_step(plan) == SQLITE_ROW) {
            std::string const step = reinterpret_cast<char const*>(sqlite3_column_text(plan, 3));
            std::string const rest = step.substr(step.find(' ') + 1);
            std::string const name = rest.substr(0, rest.find(' '));
            if (step.starts_with("MATERIALIZE ") || step.starts_with("CO-ROUTINE "))
                made.insert(name);
            if (step.starts_with("SCAN ") && !made.contains(name) && is_players_table(step))
                found = step;
        }
        sqlite3_finalize(plan);
        return found;
    }
    static bool is_players_table(std::string const& step) // not one that helps to change others
    {
        for (char const* const word : {"CONSTANT ROW", "VIRTUAL TABLE", "sqlite_", "older_"})
            if (step.find(word) != std::string::npos)
                return false;
        return true;
    }
};
