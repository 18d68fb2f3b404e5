/*
 * Keeps the device's own record in one JSON file: the player's identity, settings, claims still
 * open, mail and scores. Changes made through edit() only raise a wish; take_save_wish joins it
 * with those of mail and scores, and the owner then calls save_profile. load_profile replaces
 * everything in memory, repairs what cannot be used and guarantees an id and a secret.
 */
#include "player/profile.h"

#include "base/files.h"
#include "base/utf8.h"
#include "player/game_state.h"
#include "wire/identity.h"

namespace {

constexpr char const* FILE_NAME = "player.json";

} // namespace

void GuildCheckIn::fields(Fields& f)
{
    f("player_id", player_id);
    f("day", day);
    f("slot", slot, at_least(0));
}

void GuildWaves::fields(Fields& f)
{
    f("player_id", player_id);
    f("waves", waves, at_least(0));
}

void OpenClaim::fields(Fields& f)
{
    f("player_id", player_id);
    f("path", path);
    f("key", key);
    f("body", body);
}

void ProfileData::fields(Fields& f)
{
    // One list serves reading and writing, so a renamed field no longer finds what existing files
    // hold under its old name. Mail and scores write into the same object and must not use these
    // names.
    f("name", player_name);
    f("id", player_id);
    f("secret", player_secret);
    f("prompted", name_prompted);
    f("news_seen", news_seen);
    f("belongings", belongings);
    f("music_volume", music_volume, {0, 1});
    f("sound_volume", sound_volume, {0, 1});
    f("music_pinned", music_pinned);
    f("battery_saver", battery_saver);
    f("keep_screen_on", keep_screen_on);
    f("guild", guild_cache);
    f("guild_checkin", guild_checkin);
    f("guild_seen", guild_seen_day);
    f("guild_waves", guild_waves);
    f("claims", claims);
    f("raid_spells", raid_spells);
    f("last_duo", last_duo, at_least(0));
    f("last_mate", last_mate);
    f("raid_reminded", guild_raid_reminded, at_least(0));
    f("raid_class", raid_class);
}

ProfileData& Profile::edit()
{
    // The wish is raised even if the caller then changes nothing, so compare first where a call is
    // frequent.
    save_wanted_ = true;
    return data_;
}

void Profile::load_profile()
{
    // Emptied first: with a missing or unreadable file the defaults stand, and the checks below
    // draw a new identity.
    data_ = {};
    mail = {};
    scores = {};
    Json const record = read_record(files_.path(FILE_NAME));
    if (record.is(Json::Kind::object)) {
        Fields fields = Fields::reader(record);
        data_.fields(fields);
        mail.fields(fields);
        scores.fields(fields);
    }
    // Whoever looks into the cache may count on an object, even before the website has told
    // anything.
    if (!data_.guild_cache.is(Json::Kind::object))
        data_.guild_cache = Json::object();
    if (!player_name_error(data_.player_name).empty())
        data_.player_name.clear();

    // Judged before the repairs, which would hide that something was missing. Id and secret are
    // replaced one by one: a good id survives a bad secret. What was drawn is written at once, so
    // that the next start finds the same player.
    bool const complete = is_player_id(data_.player_id) && is_secret(data_.player_secret);
    if (!is_player_id(data_.player_id))
        data_.player_id = new_player_id();
    if (!is_secret(data_.player_secret))
        data_.player_secret = new_player_secret();
    if (!complete)
        save_profile();
    changed();
}

bool Profile::take_save_wish()
{
    // Both are taken before the || below, which would stop at the first true and leave the other
    // wish for a second write.
    bool const of_mail = mail.take_change();
    bool const of_scores = scores.take_change();
    return std::exchange(save_wanted_, false) || of_mail || of_scores;
}

bool Profile::save_profile()
{
    save_wanted_ = false;
    std::string record = "{";
    Fields fields = Fields::writer(record);
    data_.fields(fields);
    mail.fields(fields);
    scores.fields(fields);
    return files_.write(FILE_NAME, record + "}");
}

bool Profile::set_player_name(std::string_view name)
{
    if (!player_name_error(name).empty())
        return false;
    edit().player_name = clean_player_name(name);
    // Having chosen a name counts as having been asked for one.
    edit().name_prompted = true;
    changed();
    return true;
}

void Profile::mark_name_prompted()
{
    edit().name_prompted = true;
}

void Profile::adopt_player_id(PlayerId const& id)
{
    // The id of the same player changes nothing, so loading her own saves neither writes the file
    // nor signals.
    if (is_player_id(id) && id != data_.player_id) {
        edit().player_id = id;
        edit().last_duo = 0; // nobody else goes back there
        changed();
    }
}

void Profile::note_raid_reminded(int raid_id)
{
    // Ids from 1 up are real; the same raid again does not cause another write.
    if (raid_id > 0 && raid_id != data_.guild_raid_reminded)
        edit().guild_raid_reminded = raid_id;
}

void Profile::queue_trial_record(GameState const& state)
{
    if (!data_.player_name.empty())
        scores.queue_trial_record(state);
}

std::vector<ClassId> Profile::raid_classes(GameState const& state) const
{
    std::vector<ClassId> open;
    for (ClassId id : all_ids<ClassId>())
        if (state.ascension.healer_class_unlocked(id))
            open.push_back(id);
    return open;
}

ClassId Profile::raid_healer_class(GameState const& state) const
{
    // The choice belongs to the device, the unlocked classes to the game in hand. Where that game
    // lacks the class, its main one stands in, and the stored choice remains for a game that has
    // it.
    return state.ascension.healer_class_unlocked(data_.raid_class) ? data_.raid_class
                                                                   : state.healer.main_healer_class();
}
