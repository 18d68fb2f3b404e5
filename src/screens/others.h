// Where the game meets others and its website: all that shows, asks and tells of them over whatever page is in front.
#pragma once

#include "screens/chat/chat_panel.h"
#include "screens/friends/social_news.h"
#include "screens/guild/guild_news.h"
#include "screens/raid/raids.h"
#include "screens/site_news.h"
#include "screens/system_news.h"

struct Others {
    explicit Others(Game& game) : raids{game}, chat{game}, guild{game}, social{game}, site{game}, system{game}
    {
        game.raids = &raids;
        game.chat = &chat;
    }
    Others(Others const&) = delete;

    Raids raids;
    ChatPanel chat;
    GuildNews guild;
    SocialNews social;
    SiteNews site;
    SystemNews system;
};
