/*
 * Builds the online parts, signs the website's calls as the present player and passes frames,
 * pauses and returns on to those that need them. Parts that use others, such as duo with friends
 * and progress, are built after them, in the order in which the header declares them.
 */
#include "online/online.h"

#include "player/player.h"

Online::Online(Website& its_site, Player& its_player, UserFiles const& files)
    : site{its_site},
      player{its_player},
      cloud{its_site, its_player, files},
      games{cloud, its_player, files},
      uploads{cloud, games, its_player, files},
      account{cloud, games},
      boards{its_site},
      progress{its_site, boards, its_player.state, its_player.profile},
      scores{its_site, boards, its_player.state, its_player.profile},
      rewards{its_site, boards, its_player.state, its_player.profile},
      letters{its_site, its_player.profile},
      telemetry{its_site, its_player, files},
      errors{its_site, files.path("")},
      reminders{its_player},
      push{its_site, its_player},
      guild{its_site, its_player.state, its_player.profile},
      chat{its_site, guild, its_player.state, its_player.profile},
      friends{its_site, progress, its_player.state, its_player.profile},
      duo{its_site, friends, progress, its_player},
      signs_{its_player.profile.changed.connect([this] { sign(); })}
{
    // The connection above hears only of later changes, so the player already loaded is signed in
    // here.
    sign();
}

void Online::sign()
{
    site.sign_as(player.profile->player_id, player.profile->player_secret);
}

void Online::frame(double seconds)
{
    uploads.frame(seconds);
    telemetry.frame(seconds);
    errors.frame(seconds, telemetry.enabled());
    // Uploads, telemetry and error reports go on without a running game. The parts below wait for
    // one, since their answers may pay into its purse.
    if (!player.is_running())
        return;
    progress.frame(seconds);
    boards.frame(seconds);
    scores.frame(seconds);
    rewards.frame(seconds);
    letters.frame(seconds);
    guild.frame(seconds);
    chat.frame(seconds);
    friends.frame(seconds);
    duo.frame();
}

void Online::pause()
{
    reminders.pause();
    telemetry.pause();
    errors.send(telemetry.enabled());
    uploads.pause();
}

void Online::resume()
{
    reminders.resume();
    telemetry.resume();
    uploads.resume();
}
