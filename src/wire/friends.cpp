/*
 * Lists the keys by which players are shown to each other, from an entry in a friend list to a
 * full profile. PlayerProfile builds on KnownPlayer and adds to its keys.
 */
#include "wire/friends.h"

template <>
std::span<std::string_view const> id_texts<Relation>()
{
    // The texts follow the order of Relation's values, with none for count. A new relation needs
    // its text at the same place, or the later ones shift.
    static constexpr std::string_view TEXTS[] = {"none", "friends", "outgoing", "incoming", "self"};
    return TEXTS;
}

void KnownPlayer::fields(Fields& f)
{
    f("token", token);
    f("name", name);
    f("healer_class", class_id);
    f("healer_level", level, at_least(1));
    f("best_wave", best_wave);
    f("relation", relation);
    f("title", title);
    f("online", online);
    f("seen_at", seen_at, at_least(0));
    f("gift_waiting", gift_waiting);
    f("gift_sent", gift_sent);
    f("bond", bond);
}

void FriendGifts::fields(Fields& f)
{
    f("waiting", waiting, at_least(0));
    f("claimed_today", claimed_today, at_least(0));
    f("cap", cap, at_least(0));
}

void FriendList::fields(Fields& f)
{
    f("friends", friends);
    f("incoming", incoming);
    f("outgoing", outgoing);
    f("gifts", gifts);
    f("duo", duo);
}

void PlayerProfile::Standing::fields(Fields& f)
{
    f("score", score);
    f("rank", rank);
}

void PlayerProfile::fields(Fields& f)
{
    KnownPlayer::fields(f);
    // KnownPlayer::fields has handled this member as "relation" already; a profile being written
    // carries it under both keys.
    f("friend", relation);
    f("ascensions", ascensions, at_least(0));
    f("waves", waves, at_least(0));
    f("best_wave_rank", best_wave_rank);
    f("trial", trial);
    f("guild", guild);
    f("stats", stats);
    f("build", build);
}

void Shown::fields(Fields& f)
{
    f("title", title);
    // The build is called "profile" here, but "build" in PlayerProfile.
    f("profile", build);
    f("stats", stats);
}
