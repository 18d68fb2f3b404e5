/*
 * Shows what each tier of the week's board pays and which tier the player holds now. place_now
 * takes rank and player count from the board; trial_standing turns them, with the best wave and
 * whether there is a name, into a tier and a sentence; trial_rewards draws the tiles and lights
 * the one that matches. Tiers are indexes into TRIAL_RANK_SHARDS, with first place at 0 and
 * participation last.
 */
#include "screens/board/trial_rewards.h"

#include "data/pearls.h"
#include "data/trial.h"
#include "look/marks.h"
#include "player/player.h"
#include "screens/board/leaderboard.h"
#include "screens/board/ranks.h"
#include "screens/game.h"
#include "wire/board.h"
#include "words/numbers.h"

namespace {

constexpr int PODIUM = 3;
constexpr int LAST_TIER = TRIAL_RANK_SHARDS.size() - 1;

std::string tier_title(int tier)
{
    // Tiers 0 to 2 become places 1 to 3. Those between podium and participation read
    // TRIAL_RANK_SHARES from its start, so tier 3 takes entry 0, and the table needs an entry for
    // each of them.
    if (tier < PODIUM)
        return podium_word(tier + 1);
    return tier == LAST_TIER
        ? std::string{Words{"Participation"}.str()}
        : fill("Top %d %%", {whole_percent(TRIAL_RANK_SHARES[static_cast<std::size_t>(tier - PODIUM)])});
}

void tier_tile(Box& tiles, Game const& game, int tier, bool lit)
{
    auto const at = static_cast<std::size_t>(tier);
    Box& tile = tiles.column(lit ? SLOT_READY : SLOT).gap(4).pack(Align::centre);
    tile.height(76).grow().tint(grey(1, lit ? 1 : 0.8f));
    tile.text(tier_title(tier), TAG).centred().shrinks();
    Box& pays = tile.row().gap(4).pack(Align::centre);
    pays.picture({"icon_shard"}, 24);
    pays.text(fill("×%d", {TRIAL_RANK_SHARDS[at]}), TAG);
    // The pearls are read with the same index as the shards, so RANK_PEARLS must cover the same
    // tiers.
    if (game.state.well->artifacts_unlocked) {
        pays.picture({"icon_pearl"}, 24);
        pays.text(fill("×%d", {RANK_PEARLS[at]}), TAG);
    }
}

void last_reward(Box& card, RewardPaid const& paid)
{
    // A negative week marks that there is no payment to show.
    if (paid.week < 0)
        return;
    std::string text = fill(
        "Dernière récompense : %s · +%d éclat%s",
        {place_text(paid.rank, paid.players), paid.shards, plural(paid.shards)});
    if (paid.pearls > 0)
        text += " · " + fill("+%d perles de lune", {paid.pearls});
    card.text(text, CAPTION).ink(Ink::heal);
}

struct PlaceNow { // on this week's board
    int rank = 0; // 0: not known
    int players = 0;
};

PlaceNow place_now(Game const& game)
{
    Board const* const board = trial_board(game);
    int const rank = board && board->me ? board->me->rank : 0;
    // A player count below the player's own rank is raised to it: rank 12 with 10 players gives 12
    // of 12. Without a board both are 0.
    return {rank, board ? std::max(rank, board->players) : 0};
}

} // namespace

std::string trial_record_text(Game const& game)
{
    int const best = game.state.trial->challenge.best;
    if (best <= 0)
        return std::string{Words{"Record de la semaine : aucune vague franchie"}.str()};
    std::string const record = fill("Record de la semaine : vague %d", {best});
    PlaceNow const place = place_now(game);
    return place.rank > 0 ? record + " · " + place_text(place.rank, place.players) : record;
}

// The order of the checks matters: without a wave passed there is no tier, even with a rank, and a
// known rank wins over a missing name. The last two cases both give participation and differ only
// in what they tell the player. Whoever passes a rank must pass the players too, since the tier
// follows from both.
TrialStanding trial_standing(int best_wave, bool has_name, int rank, int players)
{
    int const least = TRIAL_RANK_SHARDS[LAST_TIER];
    if (best_wave <= 0)
        return {-1, fill("Franchissez une vague pour gagner au moins %d éclat%s.", {least, plural(least)})};
    if (rank > 0) {
        int const tier = trial_rank_tier(rank, players);
        int const pays = TRIAL_RANK_SHARDS[static_cast<std::size_t>(tier)];
        return {
            tier,
            fill(
                "Place actuelle : %s sur %d joueur%s, soit %d éclat%s si la semaine finissait maintenant.",
                {place_word(rank), players, plural(players), pays, plural(pays)})};
    }
    if (!has_name)
        return {
            LAST_TIER,
            fill(
                "Sans nom de joueur, vous n'êtes pas classé. La participation vous est acquise (%d éclat%s). "
                "Choisissez un nom pour viser le podium.",
                {least, plural(least)})};
    return {
        LAST_TIER,
        fill(
            "Participation acquise (%d éclat%s) : votre place s'affiche dès que le classement répond.",
            {least, plural(least)})};
}

void trial_rewards(Box& card, Game const& game)
{
    Trial const& trial = game.state.trial;
    PlaceNow const place = place_now(game);
    TrialStanding const standing =
        trial_standing(trial->challenge.best, !game.player.profile->player_name.empty(), place.rank, place.players);
    Box& podium = card.row().gap(6);
    Box& others = card.row().gap(6);
    // While nothing is earned the standing's tier is -1, which matches no index here, so no tile
    // is lit.
    for (int tier = 0; tier <= LAST_TIER; ++tier)
        tier_tile(tier < PODIUM ? podium : others, game, tier, tier == standing.tier);
    card.text(standing.text, CAPTION).ink(standing.tier >= 0 ? Ink::shard : Ink::soft);
    last_reward(card, trial->trial_reward_last);
    card.text(
        "Le classement se fige le dimanche à 23 h 59 (UTC). Une épreuve encore en cours s'arrête à ce moment-là.",
        CAPTION);
}
