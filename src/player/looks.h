// Outfits of the heroes and skins of the healer classes.
#pragma once

#include "data/skins.h"
#include "player/topic.h"

struct LooksKept {
    static constexpr Life LIFE = Life::kept;
    PerId<HeroId, int> hero_skins; // outfit; the healer's serves every class
    IdSet<ClassId> skins_owned;
    IdSet<ClassId> skins_worn;

    void fields(Fields& f)
    {
        f("hero_skins", hero_skins, at_least(0));
        f("skins_owned", skins_owned);
        f("skins_worn", skins_worn);
    }
};

class Looks : public Topic<LooksKept> {
public:
    using Topic::Topic;
    void settle(Fields const* loaded) override;

    int hero_skin_count(HeroId hero) const;
    int hero_skin(HeroId hero) const; // 0 without the wardrobe
    std::span<std::string_view const> hero_skin_folders(HeroId hero) const;
    bool set_hero_skin(HeroId hero, int index);
    std::vector<HeroId> wardrobe_heroes() const; // the healer and who was recruited

    // Class skins. `none` asks for the class being played.
    bool skin_owned(ClassId id) const { return data().skins_owned.has(id); }
    bool wears_skin(ClassId id = {}) const;
    bool grant_skin(ClassId id); // owns and wears it
    void own_skins(IdSet<ClassId> const& skins);
    bool buy_skin(ClassId id); // for pearls
    bool set_skin_worn(ClassId id, bool worn);

    std::string_view healer_look_folder(ClassId id = {}, bool outfit = true) const;
    std::vector<std::string_view> healer_looks() const; // the outfits, then the skin
    int healer_look() const;                            // which of these she wears
    bool set_healer_look(int index);

private:
    bool has_wardrobe() const; // without it everybody wears the plain look
    void tell_change();
};
