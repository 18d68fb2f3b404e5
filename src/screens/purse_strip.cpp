/*
 * Draws a row with the player's sums and the buttons for how much one press buys, on pages where
 * something is spent. The sums are left out where the camp strip tells them, and the buttons where
 * the page has no amount to choose. The choice is written straight into the game's buys, where the
 * page's amount points.
 */
#include "screens/purse_strip.h"

#include "look/styles.h"
#include "player/game_state.h"
#include "screens/camp_page.h"
#include "screens/game.h"
#include "screens/navigation.h"
#include "stage/widgets.h"
#include "words/numbers.h"

namespace {

bool sells_by_levels(Game const& game, Page const& page)
{
    // An ascension keeps the choice visible even after the last shard is spent.
    bool const has_shards = game.state.purse->shards > 0 || game.state.ascension->ascensions > 0;
    return page.amount && (page.amount != &BuyAmounts::shards || has_shards);
}

void sum(Box& row, Art const& art, Words const& amount, Paint ink)
{
    Box& pair = row.row().gap(6);
    pair.picture(art, 26);
    pair.text(amount, SUBHEAD).ink(ink).shrinks();
}

} // namespace

void purse_strip(Box& panel, Game& game)
{
    Page const& front = game.go.page();
    Place const place = front.place;
    bool const spends = place == Place::altar || place == Place::fire || place == Place::rack;
    bool const camp_tells = has_camp_strip(game);
    bool const tells_itself = front == GAMBITS_PAGE || front == FORMATION_PAGE; // in its rows
    // Where the camp strip tells the sums, the row is only worth drawing for its buttons.
    if (!spends || tells_itself || (camp_tells && !sells_by_levels(game, front)))
        return;
    Box& row = panel.row().gap(10);
    if (!camp_tells) {
        sum(row, {"icon_coin"}, short_number(game.state.purse->gold), Ink::gold);
        sum(row, {"icon_shard"}, count_text(game.state.purse->shards), Ink::shard);
        if (place == Place::altar)
            sum(row, {"icon_xp"}, count_text(game.state.talents.talent_points_left()), Ink::shard);
    }
    row.space();
    if (!sells_by_levels(game, front))
        return;
    // A reference into the game, not a local copy: the buttons write to it after this function has
    // returned.
    int& chosen = game.buys.*front.amount;
    // 0 stands for "Max".
    for (int const amount : {1, 10, 0}) {
        Words const words = amount ? Words{fill("×%d", {amount})} : Words{"Max"};
        ButtonStyle const& style = amount == chosen ? GREEN_PILL : PILL;
        row.button(words, style, [&chosen, amount] { chosen = amount; }).width(80).height(44);
    }
}
