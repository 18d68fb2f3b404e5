// All that the program does with others. It lives as long as the program, not as long as a page: an answer that pays
// the player must never be lost because somebody went back to the title. What lives with the running game stands in
// OnlinePlay.
#pragma once

#include "online/account_link.h"
#include "online/chat.h"
#include "online/cloud_uploads.h"
#include "online/duo.h"
#include "online/error_reports.h"
#include "online/guild.h"
#include "online/letters.h"
#include "online/progress.h"
#include "online/push_messages.h"
#include "online/reminders.h"
#include "online/rewards.h"
#include "online/scores.h"
#include "online/telemetry.h"

struct Online {
    Online(Website& its_site, Player& its_player, UserFiles const& files);

    Website& site;
    Player& player;
    CloudAccount cloud;
    CloudGames games;
    CloudUploads uploads;
    AccountLink account;
    Boards boards;
    PublicProgress progress;
    Scores scores;
    Rewards rewards;
    Letters letters;
    Telemetry telemetry;
    ErrorReports errors;
    Reminders reminders;
    PushMessages push;
    Guild guild;
    Chat chat;
    Friends friends;
    Duo duo;

    void frame(double seconds);
    void pause(); // after the game was saved
    void resume();

private:
    void sign();

    Connection signs_; // a game of another device brings its player with it
};
