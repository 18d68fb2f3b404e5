/*
 * Draws a tile for each calendar day from the login state, and claims the present gift with its
 * sound, toast and loot card.
 */
#include "screens/login_calendar.h"

#include "look/marks.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "screens/journal/rewards.h"
#include "screens/rack/loot_card.h"
#include "screens/toasts.h"
#include "stage/sound.h"

void login_tiles(Box& box, Game& game)
{
    Login const& login = game.state.login;
    int const today = login->login_calendar.day;
    Box& row = box.row().gap(6);
    for (int day = 0; day < LOGIN_DAYS; ++day) {
        bool const last = day == LOGIN_DAYS - 1;
        // Days count from zero: with today at 2, J1 and J2 are ticked and dimmed, and J3 gets the
        // ready frame only while login_claimable() holds.
        bool const taken = day < today;
        Reward const reward = login.login_reward(day);
        Box& tile = row.column(day == today && login.login_claimable() ? SLOT_READY : SLOT).gap(2);
        tile.grow(last ? 1.4f : 1).height(96).tint(grey(1, taken ? 0.6f : 1)).align(Align::fill);
        Box& head = tile.row().gap(4).pack(Align::centre);
        head.text(fill("J%d", {day + 1}), TAG);
        if (taken)
            head.add<CheckMark>().look(14, Ink::light, Ink::dark);
        tile.picture(reward_art(reward), 32).align(Align::centre);
        if (!taken || reward.kind != RewardKind::gold) // gold grows with the party: it was less then
            tile.text(login.login_tile_text(day), TAG).centred().shrinks(11);
    }
}

bool claim_login_gift(Game& game)
{
    LoginGift const gift = game.state.login.claim_login();
    // An empty text means that nothing was given, so no sound or toast follows.
    if (gift.text.empty())
        return false;
    // Only a gift with an item uid above 0 has a card to show; the others sound like coins.
    game.sounds.play(gift.item.uid > 0 ? SoundId::loot : SoundId::coin);
    game.toasts.say(fill("Cadeau du jour : %s", {gift.text}));
    if (gift.item.uid > 0)
        show_loot(game, gift.item);
    return true;
}
