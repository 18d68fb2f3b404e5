/*
 * Lays out the messages of a raid room, with the same calls for reading and writing. The type
 * under "t" is not among these fields: text_of() writes it before them.
 */
#include "wire/room_messages.h"

void RaidHealer::fields(Fields& f)
{
    f("healer_class", class_id);
    f("raid_spells", spells);
    f("skin", skin);
}

void JoinRoom::fields(Fields& f)
{
    // The ticket's fields stand in the message itself, beside the loadout, not under a key of
    // their own.
    pass.fields(f);
    f("loadout", healer);
    f("protocol", protocol);
}

void RaidOrder::fields(Fields& f)
{
    f("spell", spell);
    f("target", target);
}

void RoomJoined::fields(Fields& f)
{
    f("raid", raid);
    f("healer", seat);
    f("started", started);
    f("players", players);
    f("seconds", seconds, at_least(0));
    f("chat", chat);
    f("you", you);
    // Spells are written only once the fight has started; before that the key is missing.
    if (f.reading() || started)
        f("spells", spells);
}

void PlayerCame::fields(Fields& f)
{
    f("player", player);
    f("name", name);
    f("players", players);
    if (f.reading() || left)
        f("left", left);
}

void LobbySeat::fields(Fields& f)
{
    f("player", player);
    f("name", name);
    f("class", class_id);
    f("leader", leader);
    f("here", here);
    f("picks", picks);
    f("kept", kept);
    f("ready", ready);
    f("skin", skin);
}

void Lobby::fields(Fields& f)
{
    f("players", players);
    f("slots", slots);
    f("check", check);
}

void FightStarted::fields(Fields& f)
{
    f("seconds", seconds, at_least(0));
    f("spells", spells);
}
