/*
 * Keeps copies of save slots as files whose names hold time and slot, so no index is needed.
 * keep() writes a copy before a slot is overwritten and then removes the oldest; found() lists
 * them by name alone, while all() also reads them and leaves out those that don't parse. All slots
 * share one limit of COPIES_KEPT.
 */
#include "online/save_copies.h"

#include "base/files.h"

#include <charconv>
#include <filesystem>

namespace {

constexpr std::size_t COPIES_KEPT = 9;
constexpr std::string_view FOLDER = "backups/";

// "1798761600_save_2.json"; anything else has no slot.
SaveCopy named(std::string const& file)
{
    SaveCopy copy{.file = file};
    char const* const end = file.data() + file.size();
    long long at = 0;
    auto const [after, error] = std::from_chars(file.data(), end, at);
    constexpr std::string_view MIDDLE = "_save_";
    std::string_view const rest{after, static_cast<std::size_t>(end - after)};
    if (error != std::errc{} || !rest.starts_with(MIDDLE) || rest.size() != MIDDLE.size() + 6 ||
        !rest.ends_with(".json"))
        return copy;
    int const slot = rest[MIDDLE.size()] - '0';
    copy.slot = slot >= 1 && slot <= SAVE_SLOTS ? slot : 0;
    copy.at = static_cast<double>(at);
    return copy;
}

} // namespace

std::vector<SaveCopy> SaveCopies::found() const
{
    std::vector<SaveCopy> copies;
    std::error_code none; // without the folder there are no copies
    for (auto const& entry : std::filesystem::directory_iterator{files_.path(FOLDER), none})
        if (SaveCopy copy = named(entry.path().filename().string()); copy.slot > 0)
            copies.push_back(std::move(copy));
    // A directory comes in no certain order. keep() relies on this one: the oldest in front to be
    // erased, the latest time at the back.
    std::sort(copies.begin(), copies.end(), [](SaveCopy const& a, SaveCopy const& b) {
        return std::pair{a.at, a.slot} < std::pair{b.at, b.slot};
    });
    return copies;
}

std::string SaveCopies::text(SaveCopy const& copy) const
{
    return read_file(files_.path(std::string{FOLDER} + copy.file));
}

std::vector<SaveCopy> SaveCopies::all() const
{
    std::vector<SaveCopy> copies = found();
    std::erase_if(copies, [this](SaveCopy const& copy) { return !Json::parse(text(copy)).is(Json::Kind::object); });
    std::reverse(copies.begin(), copies.end());
    return copies;
}

// The new time is the clock's or one more than the latest copy's, whichever is greater: with a
// copy at 1000 and a clock set back to 900 it is 1001. A slot that is missing or unreadable gives
// true without a copy.
bool SaveCopies::keep(int slot) const
{
    SlotContent const& content = slots_.read_save(slot);
    if (content.state == SlotContent::State::missing || content.state == SlotContent::State::unreadable)
        return true;
    std::vector<SaveCopy> copies = found();
    // Searched from the back, so the first match is the slot's newest. An unchanged game gets no
    // second copy, which would push out an older one.
    auto const newest =
        std::find_if(copies.rbegin(), copies.rend(), [&](SaveCopy const& copy) { return copy.slot == slot; });
    if (newest != copies.rend() && text(*newest) == content.text)
        return true;

    // Later than all others, whatever the clock says: the first to go is never the one that was just kept.
    double const at = std::max(std::floor(device_.unix_seconds()), copies.empty() ? 0 : copies.back().at + 1);
    std::error_code ignored; // then the file cannot be written either
    std::filesystem::create_directories(files_.path(FOLDER), ignored);
    std::string const file =
        std::string{FOLDER} + std::to_string(static_cast<long long>(at)) + "_save_" + std::to_string(slot) + ".json";
    // Written before anything is erased: if the disk refuses, the old copies are all still there.
    if (!files_.write(file, content.text))
        return false;
    // `copies` doesn't hold the new one. With 9 old ones the first goes, and 8 and the new one
    // make 9; with 8 none goes. The sum on the left avoids a subtraction that would wrap below
    // zero.
    for (std::size_t i = 0; i + COPIES_KEPT <= copies.size(); ++i)
        erase_file(files_.path(std::string{FOLDER} + copies[i].file));
    return true;
}
