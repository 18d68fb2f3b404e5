#include "wire/board.h"

void Progress::fields(Fields& f)
{
    f("name", name);
    f("healer_class", class_id);
    f("healer_level", level, at_least(1));
    f("ascensions", ascensions, at_least(0));
    f("waves", waves, at_least(0));
    f("best_wave", best_wave, at_least(0));
}

void ProgressRow::fields(Fields& f)
{
    f("rank", rank);
    f("token", token);
    f("me", me);
    Progress::fields(f);
}

void ProgressBoard::fields(Fields& f)
{
    f("top", top);
    f("me", me);
    f("players", players);
}
