#include "player/profile.h"

#include "player/game_state.h"

void ProfileData::fields(Fields&) {}

ProfileData& Profile::edit()
{
    save_wanted_ = true;
    return data_;
}

void Profile::load_profile(std::string) {}

void Profile::save_profile() {}

std::string Profile::player_name_error(std::string_view)
{
    return {};
}

bool Profile::set_player_name(std::string_view)
{
    return {};
}

void Profile::mark_name_prompted() {}

void Profile::adopt_player_id(std::string_view) {}

void Profile::note_raid_reminded(int) {}

std::vector<ClassId> Profile::raid_classes(GameState const&) const
{
    return {};
}

ClassId Profile::raid_healer_class(GameState const&) const
{
    return {};
}
