/*
 * Lays out how a raid ended and who was present, with the same calls for reading and writing.
 * Fields that matter only in some cases, such as a duo's stage or a closed room, are left out when
 * written but looked for when read.
 */
#include "wire/raid_result.h"

namespace {

void amounts(Fields& f, std::string_view key, Amounts& by_name)
{
    f.object(key, [&](Fields& inner) {
        // The names become entries first, since the loop below visits only what the map already
        // holds.
        if (inner.reading())
            for (std::string const& name : inner.names())
                by_name[name];
        for (auto& [name, amount] : by_name)
            inner(name, amount, at_least(0));
    });
}

} // namespace

void names(Fields& f, std::string_view key, std::vector<std::string>& values)
{
    Json list = Json::list();
    for (std::string const& value : values)
        list.items.push_back(Json{value});
    f(key, list);
    // Anything but a list leaves the values as they were; in a list, items that are not text are
    // skipped.
    if (!f.reading() || !list.is(Json::Kind::list))
        return;
    values.clear();
    for (Json const& item : list.items)
        if (item.is(Json::Kind::text))
            values.push_back(item.text);
}

void RaidReport::fields(Fields& f)
{
    f("won", won);
    f("held", held);
    f("seconds", seconds, at_least(0));
    f("monster_left", monster_left, {0, 1});
    amounts(f, "damage", damage);
    amounts(f, "healing", healing);
    f("fighters_alive", fighters_alive, at_least(0));
    if (!f.reading() && !duo)
        return;
    std::string mode = duo ? "duo" : "";
    f("mode", mode);
    f("stage", stage, at_least(0));
    duo = mode == "duo";
}

void RaidResultPost::fields(Fields& f)
{
    f("raid", raid);
    f("guild", guild);
    f("result", result);
    f("finished_at", finished_at);
    f("players", players);
}

void PresencePost::fields(Fields& f)
{
    f("raid", raid);
    f("guild", guild);
    names(f, "players", players);
    f("started", started);
    if (f.reading() || closed)
        f("closed", closed);
}
