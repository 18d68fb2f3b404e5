/*
 * Copies the talents, gambits, relics, weapons and party of the class being played into one of its
 * places, and puts them back through the methods of the topics they came from. Saving takes the
 * state as it stands. Loading can succeed in part: what is refused is counted by kind and the rest
 * still goes in. Neither does anything while a trial runs.
 */
#include "base/utf8.h"
#include "player/game_state.h"
#include "words/lists.h"

namespace {

// Entries keep their position: from [{}, {...}] the second place is filled and the first is left
// as it was. A list that is too short leaves the remaining places alone, and surplus entries are
// dropped.
void read_slots(Json const& list, std::span<Build> slots)
{
    if (!list.is(Json::Kind::list))
        return;
    for (std::size_t slot = 0; slot < std::min(slots.size(), list.items.size()); ++slot) {
        Json const& saved = list.items[slot];
        if (!saved.is(Json::Kind::object) || saved.keys.empty())
            continue;
        Fields fields = Fields::reader(saved);
        // Has to come before fields(), which returns at once for a place that is not saved.
        slots[slot].saved = true;
        slots[slot].fields(fields);
    }
}

bool is_slot(int slot)
{
    return slot >= 0 && slot < BUILD_SLOTS;
}

} // namespace

void Build::fields(Fields& f)
{
    if (!saved)
        return; // an empty place is written as {}
    f("name", name);
    f("spec", spec);
    f("talents", talents);
    f("gambits", gambits);
    f("relics", relics);
    f("weapons", weapons, at_least(0));
    f("slots", slots);
    f("rows", rows);
}

void BuildsGame::fields(Fields& f)
{
    f.object("builds", [&](Fields& classes) {
        for (ClassId id : all_ids<ClassId>()) {
            auto& slots = builds[id];
            if (classes.reading()) {
                Json list;
                classes(to_text(id), list);
                read_slots(list, slots);
            } else if (std::any_of(slots.begin(), slots.end(), [](Build const& build) { return build.saved; })) {
                // One saved place is enough for the whole row to be written, so that each build
                // returns to its own position. A class without any is left out.
                std::vector<Build> list(slots.begin(), slots.end());
                classes(to_text(id), list);
            }
        }
    });
}

std::span<Build const, BUILD_SLOTS> Builds::build_slots() const
{
    return data().builds[state_.healer->healer_class];
}

bool Builds::builds_available() const
{
    return !state_.trial.trial_running();
}

bool Builds::save_build(int slot)
{
    if (!is_slot(slot) || !builds_available())
        return false;
    Build& build = edit().builds[state_.healer->healer_class][static_cast<std::size_t>(slot)];
    // The new Build is complete before it is assigned, so build.name here still reads the old
    // name.
    build = {
        .saved = true,
        .name = build.name,
        .spec = state_.path->specialization,
        .talents = state_.talents->talents,
        .gambits = state_.gambits->gambits,
        .relics = state_.relics->relics_equipped,
        .weapons = state_.gear->equipment,
        .slots = state_.party->party_slots,
        .rows = state_.party->hero_rows,
    };
    state_.announcer.tell(Change::meta);
    state_.save_soon();
    return true;
}

void Builds::rename_build(int slot, std::string const& name)
{
    if (!is_slot(slot) || !build_slots()[static_cast<std::size_t>(slot)].saved)
        return;
    Build& build = edit().builds[state_.healer->healer_class][static_cast<std::size_t>(slot)];
    // Trimmed before the cut, so that blanks at the start do not use up letters.
    build.name = first_characters(trimmed(name), BUILD_NAME_MAX);
    state_.save_soon();
}

BuildReport Builds::load_build(int slot)
{
    BuildReport refused;
    if (!is_slot(slot) || !builds_available() || !build_slots()[static_cast<std::size_t>(slot)].saved)
        return refused;
    // A copy, so that nothing the calls below do to the state can alter what is being put back.
    Build const build = build_slots()[static_cast<std::size_t>(slot)];
    Batch const batch{state_.announcer};

    // A build without a path leaves the present one.
    if (build.spec != SpecId::none)
        state_.path.choose_specialization(build.spec);
    // The present talents go first; those of the build are then learned in the order it lists
    // them, and each refusal adds 1.
    state_.talents.reset_talents();
    for (TalentId id : build.talents)
        refused.talents += !state_.talents.learn_talent(id);
    for (std::size_t i = 0; i < build.gambits.size(); ++i)
        state_.gambits.set_gambit(static_cast<int>(i), build.gambits[i]);
    for (RelicSlot place : all_ids<RelicSlot>()) {
        RelicId const relic = build.relics[place];
        // none is passed on too, so that a place that was empty in the build is set to empty. An
        // unowned relic is counted, and its place keeps what it has.
        if (relic == RelicId::none || state_.relics.has_relic_owned(relic))
            state_.relics.equip_relic(place, relic);
        else
            ++refused.relics;
    }
    refused.heroes = place_party(build);
    for (HeroId hero : all_ids<HeroId>())
        if (build.weapons[hero] != 0)
            refused.weapons += !state_.gear.equip_item(hero, build.weapons[hero]);
    state_.announcer.tell(Change::upgrades);
    state_.save_soon();
    return refused;
}

int Builds::place_party(Build const& build)
{
    // Only the slots open now are filled. A hero who is not owned leaves the slot as it is: with
    // three slots open and the second hero missing, slots 0 and 2 are set and 1 is returned. Rows
    // are set for heroes outside the party as well.
    int missing = 0;
    for (int place = 0; place < state_.party.party_slot_count(); ++place) {
        HeroId const hero = build.slots[static_cast<std::size_t>(place)];
        if (hero != HeroId::none && !state_.party->owned_heroes.has(hero))
            ++missing;
        else
            state_.party.set_party_slot(place, hero);
    }
    for (HeroId hero : all_ids<HeroId>())
        state_.party.set_hero_row(hero, build.rows[hero]);
    return missing;
}

std::string Builds::build_summary(Build const& build) const
{
    // With 5 rules in the build and 3 slots open, only the first 3 are looked at. The smaller
    // number also keeps the end of the range inside the list.
    auto const open =
        std::min<std::size_t>(build.gambits.size(), static_cast<std::size_t>(state_.gambits.gambit_slot_count()));
    auto const rules = std::count_if(
        build.gambits.begin(), build.gambits.begin() + static_cast<std::ptrdiff_t>(open),
        [](GambitRule const& rule) { return rule.enabled; });
    auto const& relics = build.relics.values;
    auto const& weapons = build.weapons.values;
    auto const relics_worn =
        std::count_if(relics.begin(), relics.end(), [](RelicId id) { return id != RelicId::none; });
    auto const weapons_worn = std::count_if(weapons.begin(), weapons.end(), [](int uid) { return uid != 0; });

    std::string text;
    auto const add = [&](std::string const& part) { append_part(text, part, DOT); };
    auto const add_count = [&](Text pattern, auto count) {
        if (count > 0)
            add(fill(pattern, {count, plural(static_cast<double>(count))}));
    };
    if (HealerPath const* const path = find_path(build.spec))
        add(std::string{path->name.str()});
    // Talents are named even when there are 0; the counts below are left out then.
    add(fill("%d talent%s", {build.talents.size(), plural(build.talents.size())}));
    add_count("%d règle%s", rules);
    add_count("%d relique%s", relics_worn);
    add_count("%d arme%s", weapons_worn);
    return text;
}
