/*
 * Decides which picture folder a hero or healer class is shown with. Heroes choose an outfit by
 * index, which counts only with the wardrobe, while a healer class can also wear a skin, which
 * covers the outfit. For the healer both are offered as one list, outfits first and the skin last.
 * Stored choices are limited when read, so they may exceed what is available now.
 */
#include "player/game_state.h"

#include "data/looks.h"

void Looks::settle(Fields const*)
{
    for (ClassId id : all_ids<ClassId>())
        if (!skin_owned(id))
            edit().skins_worn.remove(id);
}

bool Looks::has_wardrobe() const
{
    return state_.shop.owns(ProductId::wardrobe_pack);
}

// A hero without extra sheets still gets one folder, that of the plain look, although
// hero_skin_count() reports 0 for him.
std::span<std::string_view const> Looks::hero_skin_folders(HeroId hero) const
{
    if (hero == HeroId::healer)
        return healer_sheets(state_.healer->healer_class);
    auto const sheets = hero_skin_sheets(hero);
    return sheets.empty() ? std::span{&find_look(hero)->folder, 1} : sheets;
}

int Looks::hero_skin_count(HeroId hero) const
{
    return static_cast<int>(hero == HeroId::healer ? hero_skin_folders(hero).size() : hero_skin_sheets(hero).size());
}

// The stored index is capped, not changed: with 3 sheets a stored 4 shows as 2. This matters for
// the healer, whose one index is used with the sheets of each class.
int Looks::hero_skin(HeroId hero) const
{
    int const count = hero_skin_count(hero);
    return count == 0 || !has_wardrobe() ? 0 : std::min(data().hero_skins[hero], count - 1);
}

// The new index is compared with what is shown. Without the wardrobe nothing can change here,
// since 0 is already shown and the others are barred.
bool Looks::set_hero_skin(HeroId hero, int index)
{
    bool const exists = index >= 0 && index < hero_skin_count(hero);
    if (!exists || index == hero_skin(hero) || (index > 0 && !has_wardrobe()))
        return false;
    edit().hero_skins[hero] = index;
    tell_change();
    return true;
}

std::vector<HeroId> Looks::wardrobe_heroes() const
{
    std::vector<HeroId> heroes{HeroId::healer};
    for (HeroId hero : all_ids<HeroId>())
        if (state_.party->owned_heroes.has(hero))
            heroes.push_back(hero);
    return heroes;
}

bool Looks::wears_skin(ClassId id) const
{
    ClassId const asked = id == ClassId::none ? state_.healer->healer_class : id;
    return data().skins_worn.has(asked) && find_skin(asked);
}

bool Looks::grant_skin(ClassId id)
{
    if (!find_skin(id) || skin_owned(id))
        return false;
    edit().skins_owned.add(id);
    edit().skins_worn.add(id);
    tell_change();
    return true;
}

// Adds ownership only: nothing is put on, announced or saved here, unlike in grant_skin().
void Looks::own_skins(IdSet<ClassId> const& skins)
{
    for (ClassId const id : skins)
        if (find_skin(id))
            edit().skins_owned.add(id);
}

bool Looks::buy_skin(ClassId id)
{
    // The order protects the pearls: they are spent only once the skin is known to exist and not
    // to be owned, the same conditions grant_skin() checks.
    return find_skin(id) && !skin_owned(id) && state_.well.spend_pearls(SKIN_PEARLS) && grant_skin(id);
}

// Taking a skin off needs no ownership, only putting it on does.
bool Looks::set_skin_worn(ClassId id, bool worn)
{
    if (data().skins_worn.has(id) == worn || (worn && !skin_owned(id)))
        return false;
    if (worn)
        edit().skins_worn.add(id);
    else
        edit().skins_worn.remove(id);
    tell_change();
    return true;
}

std::string_view Looks::healer_look_folder(ClassId id, bool outfit) const
{
    ClassId const asked = find_class(id) ? id : state_.healer->healer_class;
    if (wears_skin(asked))
        return skin_folder(asked);
    auto const sheets = healer_sheets(asked);
    int const index = outfit && has_wardrobe() ? data().hero_skins[HeroId::healer] : 0;
    // The outfit index may come from a class with more sheets, so it is capped at the last one.
    // The list must not be empty.
    return sheets[std::min(static_cast<std::size_t>(index), sheets.size() - 1)];
}

std::vector<std::string_view> Looks::healer_looks() const
{
    auto const sheets = hero_skin_folders(HeroId::healer);
    std::vector<std::string_view> looks(sheets.begin(), sheets.end());
    if (find_skin(state_.healer->healer_class))
        looks.push_back(skin_folder(state_.healer->healer_class));
    return looks;
}

int Looks::healer_look() const
{
    return wears_skin() ? hero_skin_count(HeroId::healer) : hero_skin(HeroId::healer);
}

// With three outfits, 0 to 2 choose an outfit and 3 the skin. Without the wardrobe 0 is still
// accepted, which lets the healer take the skin off.
bool Looks::set_healer_look(int index)
{
    ClassId const healer_class = state_.healer->healer_class;
    int const skin = hero_skin_count(HeroId::healer);
    if (index == skin)
        return set_skin_worn(healer_class, true);
    if (index < 0 || index > skin || (index > 0 && !has_wardrobe()))
        return false;
    // Kept in its own variable so that the skin comes off in any case. If the outfit below is
    // already the chosen one, set_hero_skin() returns false, yet the look has changed.
    bool const undressed = set_skin_worn(healer_class, false);
    return set_hero_skin(HeroId::healer, index) || undressed;
}

void Looks::tell_change()
{
    state_.announcer.tell(Change::skins);
    state_.announcer.tell(Change::upgrades);
    state_.save_soon();
}
