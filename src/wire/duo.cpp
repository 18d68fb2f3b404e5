/*
 * Lists the keys of what is told about the duo: the state of the day, a player's wish, the way
 * into a room, the payment and the board. DuoState nests the small types, each with its own fields
 * method. Reading and writing share these lists, except where a row's names and the number of
 * pairs need more care.
 */
#include "wire/duo.h"

void DuoCall::fields(Fields& f)
{
    f("duo", duo);
    f("name", name);
}

void DuoLoots::fields(Fields& f)
{
    f("max", max, at_least(0));
    f("taken", taken, at_least(0));
    f("with", with);
}

void DuoStreak::fields(Fields& f)
{
    f("days", days, at_least(0));
    f("played_today", played_today);
    f("at_risk", at_risk);
    f("price", price, at_least(0));
}

void DuoBest::fields(Fields& f)
{
    f("seconds", seconds, at_least(0));
    f("name", name);
}

void DuoDue::fields(Fields& f)
{
    f("count", count);
    f("shards", shards, at_least(0));
}

void DuoBond::fields(Fields& f)
{
    f("points", points, at_least(0));
    f("level", level, at_least(0));
}

void DuoState::fields(Fields& f)
{
    f("rule", rule);
    f("level", level, at_least(1));
    f("fighters", fighters);
    f("loots", loots);
    f("invites", invites);
    f("hosting", hosting);
    f("streak", streak);
    f("pearls", pearls, at_least(0));
    f("pearl_seconds", pearl_seconds, at_least(0));
    f("best", best);
    f("due", due);
}

void DuoWish::fields(Fields& f)
{
    if (f.reading() || !token.empty())
        f("token", token);
    f("duo", duo);
    f("pearls", pearls);
}

void DuoPass::fields(Fields& f)
{
    // The ticket goes under "invite" here, so the fields of SignedTicket are not called.
    f("invite", ticket);
    f("sig", sig);
}

void DuoEntrance::fields(Fields& f)
{
    f("url", url);
    // Called directly instead of under a key, so the pass lies beside "url" in the same object,
    // while invitation and recall get objects of their own.
    pass.fields(f);
    f("invitation", invitation);
    f("recall", recall);
}

void DuoPayment::fields(Fields& f)
{
    f("pearls", pearls, at_least(0));
    f("shards", shards, at_least(0));
}

void DuoRow::fields(Fields& f)
{
    f("rank", rank);
    if (f.reading()) { // a list of texts keeps each once, and two players may have the same name
        Json list;
        f("names", list);
        // Emptied first, or reading into a used row would add to its old names.
        names.clear();
        for (Json const& name : list.items)
            names.push_back(name.text);
    } else {
        f("names", names);
    }
    f("classes", classes);
    f("seconds", seconds, at_least(0));
    f("stage", stage, at_least(1));
    f("me", me);
}

void DuoBoard::fields(Fields& f)
{
    f("top", top);
    // The rows give pairs a starting value before its key is read: 7 rows make 7. So "top" has to
    // be read first.
    pairs = f.reading() ? static_cast<int>(top.size()) : pairs;
    f("pairs", pairs, at_least(0));
}
