#include "player/save_slots.h"

#include "player/game_state.h"

std::filesystem::path SaveSlots::slot_path(int) const
{
    return {};
}

bool SaveSlots::has_save(int) const
{
    return {};
}

std::vector<int> SaveSlots::used_slots() const
{
    return {};
}

SlotContent const& SaveSlots::read_save(int) const
{
    static std::remove_cvref_t<SlotContent const&> const NONE{};
    return NONE;
}

bool SaveSlots::write_save(int, std::string_view)
{
    return {};
}

void SaveSlots::delete_save(int) {}

std::string SaveSlots::save_summary(int) const
{
    return {};
}

SaveCardInfo SaveSlots::save_card_info(int) const
{
    return {};
}
