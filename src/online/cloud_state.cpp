/*
 * Keeps what this device knows of its account and slots as JSON among the user's files. The two
 * fields methods name what is kept, for writing and for reading alike. load_cloud_state then mends
 * what it read, so that its callers get an account code that is valid or empty, and a device id.
 */
#include "online/cloud_state.h"

#include "base/digests.h"
#include "base/files.h"
#include "base/secure_random.h"
#include "wire/saves.h"

constexpr char const* FILE_NAME = "cloud.json";

void CloudSlot::fields(Fields& f)
{
    f("rev", revision, at_least(0));
    f("hash", hash);
    f("conflict", conflict);
    f("other_saved_at", other_saved_at, at_least(0));
    f("erased_at", erased_at, at_least(0));
    f("newer_elsewhere", newer_elsewhere);
    f("restored_rev", restored, at_least(0));
}

void CloudState::fields(Fields& f)
{
    f("enabled", enabled);
    f("code", code);
    // The keys count from 1, as slot() does: "1" is slots[0].
    f.object("slots", [this](Fields& each) {
        for (int number = 1; number <= SAVE_SLOTS; ++number)
            each(std::to_string(number), slot(number));
    });
    f("last_sent_at", last_sent_at, at_least(0));
    f("device", device);
    f("replaced", replaced);
    f("claim_pending", claim_pending);
    f("backed_up_version", backed_up_version);
    f("code_letter_sent", code_letter_sent);
    f("google_linked", google_linked);
}

bool CloudState::save(UserFiles const& files)
{
    return files.write(FILE_NAME, json_of(*this));
}

CloudState load_cloud_state(UserFiles const& files)
{
    CloudState state = read_as<CloudState>(read_record(files.path(FILE_NAME)));
    state.code = account_code(state.code);
    if (state.code.empty()) {
        state.replaced = state.claim_pending = state.google_linked = false;
        state.slots = {}; // nothing is on the website
    }
    if (!is_device_id(state.device)) {
        // Sixteen random bytes become 32 hex digits. They are written at once, so that the next
        // start finds the same id.
        state.device = to_hex(secure_bytes(16));
        state.save(files);
    }
    return state;
}
