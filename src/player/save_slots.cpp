/*
 * Reads, remembers, writes and deletes the save files, and derives from a save's JSON what the
 * title card shows, whether a newer game wrote it and which of two saves is further. read_save is
 * the hub: it compares the file's stamp with the remembered one and reads again when they differ,
 * and the summary, the card and the state checks all work from its result. Asking can change the
 * disk, since has_save may recover a lost file. write_save consults the same state before it
 * replaces anything.
 */
#include "player/save_slots.h"

#include "base/digests.h"
#include "base/fields.h"
#include "base/files.h"
#include "base/version.h"
#include "data/classes.h"
#include "data/skins.h"
#include "data/waves.h"
#include "words/text.h"
#include "words/typesetting.h"

#include <filesystem>

namespace {

// A number of a record, whole and within what a game can have.
int whole(Json const& record, std::string_view key, int otherwise)
{
    // The fallback goes in first and stays when the record lacks the key.
    int value = otherwise;
    Fields::reader(record)(key, value);
    return value;
}

// Older games saved in the middle of a side run, too, whose wave then stands in the main game's place.
int main_wave(Json const& record)
{
    // The first active side run decides. A record with wave 7 and an active dungeon whose
    // return_wave is 42 gives 42; with no active run it gives 7.
    for (char const* side_run : {"challenge", "dungeon"}) {
        Json const* const run = record.find(side_run);
        bool active = false;
        if (run)
            Fields::reader (*run)("active", active);
        if (active)
            return whole(*run, "return_wave", 1);
    }
    return whole(record, "wave", 1);
}

std::string stamp_of(std::string const& path)
{
    std::error_code error;
    auto const time = std::filesystem::last_write_time(path, error).time_since_epoch().count();
    auto const size = std::filesystem::file_size(path, error);
    // An empty stamp never counts as a match in read_save, so a file whose size cannot be had is
    // read afresh each time.
    return error ? std::string{} : std::to_string(static_cast<long long>(time)) + ' ' + std::to_string(size);
}

bool is_game(Json const& record) // else it came into its place by mistake
{
    // A newer game's save passes even without the familiar keys; otherwise one of the three is
    // enough.
    return save_from_newer_game(record, game_version()) || record.find("wave") || record.find("gold") ||
        record.find("healer_level");
}

SlotContent read_slot(std::string const& path)
{
    using State = SlotContent::State;
    Json record = read_record(path, is_game);
    SlotContent content{.state = State::good, .record = {}, .text = read_file(path)}; // a copy may stand there now
    content.hash = md5(content.text);
    // The newer save is sorted out before migration, so its record is not handed on: the caller
    // gets only state, text and hash.
    if (!record.is(Json::Kind::object))
        content.state = file_exists(path) ? State::unreadable : State::missing;
    else if (save_from_newer_game(record, game_version()))
        content.state = State::too_new;
    else
        content.record = migrate_save(std::move(record));
    return content;
}

std::array<int, 3> progress_of_save(Json const& record) // ascensions, waves of all runs, waves cleared
{
    // The order is the order of comparison. Without best_wave_run the current wave stands in, and
    // without ascended_waves an estimate from the ascensions does, clamped so that an absurd count
    // cannot inflate it. With 300 ended waves and a best of 40 in this run, the second figure is
    // 340.
    int const ascensions = whole(record, "ascensions", 0);
    int const run = whole(record, "best_wave_run", whole(record, "wave", 1));
    int const ended = whole(record, "ascended_waves", ascension_waves_estimate(std::clamp(ascensions, 0, 1000)));
    Json const* const stats = record.find("stats");
    return {ascensions, ended + run, stats ? whole(*stats, "waves_cleared", 0) : 0};
}

} // namespace

std::string slot_file(int slot)
{
    return slot <= 1 ? "save.json" : "save_" + std::to_string(slot) + ".json";
}

bool SaveSlots::has_save(int slot) const
{
    std::string const path = files_.path(slot_file(slot));
    // Recovery is tried only when the file is absent, and is_game judges what may be put back.
    return file_exists(path) || recover_file(path, is_game);
}

std::vector<int> SaveSlots::used_slots() const
{
    std::vector<int> used;
    for (int slot = 1; slot <= SAVE_SLOTS; ++slot)
        if (has_save(slot))
            used.push_back(slot);
    return used;
}

// The reference points into the cache: a later call for the same slot may replace what it shows.
SlotContent const& SaveSlots::read_save(int slot) const
{
    Remembered& read = read_[static_cast<std::size_t>(std::clamp(slot, 1, SAVE_SLOTS) - 1)];
    std::string const path = files_.path(slot_file(slot));
    // has_save has to run before the stamp is taken, as it may bring the file back.
    std::string stamp = has_save(slot) ? stamp_of(path) : std::string{};
    if (read.stamp != stamp || stamp.empty()) {
        read.content = read_slot(path);
        read.stamp = stamp_of(path); // reading may have put a copy in the place of a damaged file
    }
    return read.content;
}

bool SaveSlots::write_save(int slot, std::string_view record)
{
    // This check reads the slot as it stands on disk now; a refusal leaves the file untouched.
    if (save_too_new(slot))
        return false;
    // Two writes of equal length within one tick of the clock would give the same stamp; clearing
    // it forces the next read to go to the disk.
    read_[static_cast<std::size_t>(std::clamp(slot, 1, SAVE_SLOTS) - 1)].stamp.clear(); // files have coarse clocks
    return files_.write(slot_file(slot), record);
}

void SaveSlots::delete_save(int slot)
{
    erase_record(files_.path(slot_file(slot)));
}

std::string SaveSlots::save_summary(int slot) const
{
    SlotContent const& content = read_save(slot);
    return content.state == SlotContent::State::good ? summary_of_save(content.record) : std::string{};
}

SaveCardInfo SaveSlots::save_card_info(int slot) const
{
    SlotContent const& content = read_save(slot);
    Json const& record = content.record;
    if (!record.is(Json::Kind::object))
        return {.state = content.state};

    SaveCardInfo info{.state = content.state, .summary = summary_of_save(record), .healer_class = ClassId::priest};
    Fields fields = Fields::reader(record);
    fields("healer_class", info.healer_class);
    fields("saved_at", info.saved_at, at_least(0));
    // The skin and the sheets below are looked up by class, so an unknown one is replaced first.
    if (!find_class(info.healer_class))
        info.healer_class = ClassId::priest;
    // 0 means that no attempt waits; a waiting one shows at least wave 1.
    if (Json const* const waiting = record.find("trial_paused"); waiting && !waiting->items.empty())
        info.trial_wave = std::max(1, whole(*waiting, "wave", 1));

    IdSet<ClassId> worn;
    IdSet<ClassId> owned;
    fields("skins_worn", worn);
    fields("skins_owned", owned);
    if (worn.has(info.healer_class) && owned.has(info.healer_class))
        info.skin = skin_folder(info.healer_class);

    IdSet<ProductId> purchases;
    PerId<HeroId, int> outfits;
    fields("purchases", purchases);
    fields("hero_skins", outfits, at_least(0));
    auto const sheets = healer_sheets(info.healer_class);
    // A chosen outfit counts only with the pack bought. Its index is held to the last sheet below:
    // with three sheets, outfit 5 shows the one at index 2. There must be at least one sheet, or
    // the subtraction would wrap around.
    auto const outfit =
        purchases.has(ProductId::wardrobe_pack) ? static_cast<std::size_t>(outfits[HeroId::healer]) : 0;
    info.look = !info.skin.empty() ? info.skin : sheets[std::min(outfit, sheets.size() - 1)];
    return info;
}

std::string summary_of_save(Json const& record)
{
    int const ascensions = whole(record, "ascensions", 0);
    return with_groups_kept(fill(
        "Vague %d · Niveau %d · %d ascension%s",
        {std::max(1, main_wave(record)), std::max(1, whole(record, "healer_level", 1)), ascensions,
         plural(ascensions)}));
}

int save_version_of(Json const& record)
{
    return whole(record, "version", 1);
}

bool save_from_newer_game(Json const& record, std::string_view running_version)
{
    std::string written_by;
    Fields::reader(record)("game_version", written_by);
    // Either sign is enough: a higher save form or a later game version. An empty running version
    // switches the second test off, and a record without a version never counts as later.
    return save_version_of(record) > SAVE_VERSION ||
        (!running_version.empty() && compare_versions(written_by, running_version) > 0);
}

int compare_versions(std::string_view one, std::string_view other)
{
    // An empty version sorts before any other, and two empty ones are equal.
    if (one.empty() || other.empty())
        return static_cast<int>(other.empty()) - static_cast<int>(one.empty());

    // Cuts off the text up to the next dot and reads its digits, skipping other characters. An
    // exhausted version yields 0, so 1.2 equals 1.2.0, and 1.10 is above 1.9 because 10 is
    // compared with 9 as a number. The limit on number keeps long digit strings from overflowing.
    auto const next_part = [](std::string_view& rest) {
        std::string_view const part = rest.substr(0, rest.find('.'));
        rest.remove_prefix(std::min(rest.size(), part.size() + 1));
        long long number = 0;
        for (char letter : part)
            if (letter >= '0' && letter <= '9' && number < 1'000'000'000)
                number = number * 10 + (letter - '0');
        return number;
    };
    while (!one.empty() || !other.empty()) {
        long long const a = next_part(one);
        long long const b = next_part(other);
        if (a != b)
            return a > b ? 1 : -1;
    }
    return 0;
}

Json migrate_save(Json record) // what the first version lacks has its defaults
{
    Json const wave{static_cast<double>(main_wave(record))};
    // The wave is replaced in place, keys and items sharing their index; a record without a wave
    // gains none. A second pass over the result changes nothing.
    for (std::size_t i = 0; i < record.keys.size(); ++i)
        if (record.keys[i] == "wave")
            record.items[i] = wave;
    return record;
}

int compare_progress(Json const& one, Json const& other)
{
    auto const a = progress_of_save(one);
    auto const b = progress_of_save(other);
    // Arrays compare from the front, so 2 ascensions with 10 waves are further than 1 ascension
    // with 900.
    return a == b ? 0 : a > b ? 1 : -1;
}
