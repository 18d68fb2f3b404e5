// Other looks: one skin for each healer class, two more colourings for the first companions.
#pragma once

#include "data/table.h"

struct HealerSkin {
    ClassId id{};
    Text name{};
    std::string_view folder{}; // of its pictures
    ProductId product{};
    Text season{};                  // what the season pass says in its month
    std::string_view form_folder{}; // of her other form: the dragon has one
};

inline constexpr int SKIN_PEARLS = 300;

std::span<HealerSkin const> healer_skins();
HealerSkin const* find_skin(ClassId id);
std::string_view skin_folder(ClassId id, bool form = false); // empty: there is none

// The folders of a hero's colourings, the plain one first. Later companions have none to choose from.
std::span<std::string_view const> hero_skin_sheets(HeroId id);

// The folders of a healer class, the plain one first, then her outfits; the dragon has as many for her other form.
std::span<std::string_view const> healer_sheets(ClassId id, bool form = false);
