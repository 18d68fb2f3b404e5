/*
 * Each fields method lists a message's keys once, and the same list serves reading and writing, so
 * a key cannot differ between the two. Where the directions must differ, the method asks
 * f.reading(). A Board is a Ranking itself and may hold further ones in its tabs; ranking()
 * chooses between them.
 */
#include "wire/board.h"

#include "base/enumerator_texts.h"

template <>
std::span<std::string_view const> id_texts<RunStatus>()
{
    return enumerator_texts<RunStatus>();
}

template <>
std::span<std::string_view const> id_texts<ProgressTab>()
{
    return enumerator_texts<ProgressTab>();
}

void Progress::fields(Fields& f)
{
    f("name", name);
    f("healer_class", class_id);
    f("healer_level", level, at_least(1));
    f("ascensions", ascensions, at_least(0));
    f("waves", waves, at_least(0));
    f("best_wave", best_wave, at_least(0));
}

void Score::fields(Fields& f)
{
    f("board", board);
    f("period", period);
    f("name", name);
    f("healer_class", class_id);
    f("healer_level", healer_level, at_least(1));
    f("score", score);
    f("detail", detail, at_least(0));
    f("level", level, at_least(0));
    // When writing, format 0 leaves the key out; when reading, it is asked for in any case.
    if (f.reading() || format > 0)
        f("format", format);
    if (f.reading() || status != RunStatus::none)
        f("status", status);
}

void ScoreAnswer::fields(Fields& f)
{
    f("improved", improved);
    f("rank", rank, at_least(0));
}

void BoardRow::fields(Fields& f)
{
    f("rank", rank, at_least(0));
    f("name", name);
    f("token", token);
    f("healer_class", class_id);
    f("healer_level", healer_level, at_least(0));
    f("title", title);
    f("me", me);
    f("score", score, at_least(0));
    f("detail", detail, at_least(0));
    f("level", level, at_least(0));
    f("status", status);
    f("ascensions", ascensions, at_least(0));
    f("waves", waves, at_least(0));
    f("best_wave", best_wave, at_least(0));
}

void Ranking::fields(Fields& f)
{
    f("top", top);
    f("me", me);
}

void Board::fields(Fields& f)
{
    f("healer_class", class_id);
    Ranking::fields(f);
    f("players", players, at_least(0));
    f("closed", closed);
    // A board without tabs neither writes the key nor opens it when reading, so its map stays
    // empty and ranking() falls back on its own rows.
    if (f.reading() ? f.has("tabs") : !tabs.empty())
        f.object("tabs", [this](Fields& inner) {
            // tabs[tab] adds the entry if it is missing, so a tab without rows is found later,
            // too.
            for (ProgressTab const tab : all_ids<ProgressTab>())
                inner(to_text(tab), tabs[tab]);
        });
}

// The reference points into this board and must not outlive it.
Ranking const& Board::ranking(ProgressTab tab) const
{
    auto const found = tabs.find(tab);
    return found == tabs.end() ? *this : found->second;
}
