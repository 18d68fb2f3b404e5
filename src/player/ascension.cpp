#include "player/game_state.h"

void Ascension::settle(Fields const*) {}

int Ascension::ascension_min_wave() const
{
    return {};
}

int Ascension::shards_on_ascension() const
{
    return {};
}

int Ascension::next_shard_wave() const
{
    return {};
}

int Ascension::ascend()
{
    return {};
}

bool Ascension::healer_class_unlocked(ClassId, bool) const
{
    return {};
}

ClassId Ascension::upcoming_healer_class() const
{
    return {};
}

bool Ascension::set_next_healer_class(ClassId)
{
    return {};
}

int Ascension::gift_ascensions(int)
{
    return {};
}
