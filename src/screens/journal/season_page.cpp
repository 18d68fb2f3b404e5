// The month's season: thirty tiers with a gift on the free lane and one on the premium lane.
#include "data/skins.h"
#include "look/marks.h"
#include "look/sprites.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "screens/journal/rewards.h"
#include "screens/pages.h"
#include "screens/product_card.h"
#include "screens/purchases.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "words/lists.h"

namespace {

constexpr int AHEAD = 5; // tiers that show beyond the one reached
constexpr float BADGE = 48;
constexpr float LANE = 56;
constexpr float ICON = 26;
constexpr Colour FAR{1, 1, 1, 0.6f}; // not reached yet
constexpr TextStyle LANE_HEAD{Face::bold, 18, Ink::text};
constexpr TextStyle REWARD{Face::bold, 17, Ink::text};
constexpr TextStyle REACHED{Face::bold, 18, Ink::light, false, 2, Ink::dark};
constexpr TextStyle AHEAD_OF_US{Face::bold, 18, Ink::soft};
constexpr Frame DISC{.fill = Ink::badge, .line = Ink::badge_rim, .line_width = 2, .radius = 20};
constexpr Frame DISC_AHEAD{.fill = Ink::track, .line = Ink::rule, .line_width = 2, .radius = 20};

// Kept by the page between two builds, so that the longer list stays open once it was asked for.
struct Shown {
    bool all = false; // also tiers far ahead
};

// --- All at once ---

void claim_all(Game& game)
{
    // Tries both lanes of every tier reached, the free one first. Skins are named one by one in
    // the loop, while gold, shards and pearls are summed and added after it, so the message lists
    // skins before sums.
    GameState& state = game.state;
    Gains gains;
    std::string text;
    auto const add = [&text](std::string const& part) { append_part(text, part); };
    for (int tier = 1; tier <= state.season.season_tier(); ++tier)
        for (bool const premium : {false, true}) {
            Reward const reward = state.season.season_reward(tier, premium); // a skin may be pearls afterwards
            Gains more;
            // The amount is worked out before the claim, for the same reason as the reward is read
            // before it: the claim can change what the state answers. It joins the total only if
            // the claim succeeds.
            more.add(state, reward);
            if (state.season.claim_season(tier, premium).empty())
                continue;
            gains += more;
            if (reward.kind == RewardKind::skin)
                add(std::string{find_skin(reward.skin)->name.str()});
        }
    if (gains.gold > 0)
        add(fill("+%s or", {Amount{gains.gold}}));
    if (gains.shards > 0)
        add(fill("+%d éclat%s", {gains.shards, plural(gains.shards)}));
    // Pearls can be won before the artifacts are unlocked; the longer text then explains that they
    // are kept for later.
    if (gains.pearls > 0)
        add(fill(
            state.well->artifacts_unlocked ? Text{"+%d perle%s de lune"}
                                           : Text{"+%d perle%s de lune, gardées pour le puits aux vœux"},
            {gains.pearls, plural(gains.pearls)}));
    if (text.empty())
        return;
    game.sounds.play(SoundId::coin);
    game.toasts.say(fill("Saison : %s.", {text}));
}

void claim_all_row(Box& page, Game& game)
{
    int count = 0;
    for (int tier = 1; tier <= game.state.season.season_tier(); ++tier)
        for (bool const premium : {false, true})
            count += game.state.season.season_claimable(tier, premium);
    if (count > 0)
        claim_all_button(
            page, fill("Tout récupérer · %d récompense%s", {count, plural(count)}), [&game] { claim_all(game); });
}

// --- One tier ---

void claim(Game& game, int tier, bool premium)
{
    // An empty text means that the claim was refused, and the page then stays silent.
    std::string const reward = game.state.season.claim_season(tier, premium);
    if (reward.empty())
        return;
    game.sounds.play(SoundId::coin);
    game.toasts.say(fill("Palier %d : %s.", {tier, reward}));
}

// One gift takes one of three forms. If it can be taken, it is a button that claims it. If its
// tier is reached but the pass is missing, it is a button that leads to buying the pass. Otherwise
// it is a strip that cannot be pressed: received, locked or still ahead. The early returns make
// sure that only one of them is built.
void lane(Box& lanes, Game& game, int tier, bool premium)
{
    Season const& season = game.state.season;
    std::string const reward = season.season_reward_text(tier, premium);
    Art const art = reward_art(season.season_reward(tier, premium));
    bool const reached = tier <= season.season_tier();
    // Only the premium lane can be locked; the free one never asks for the pass.
    bool const locked = premium && !season.season_premium();
    if (season.season_claimable(tier, premium)) {
        Button& button =
            lanes.button(reward, silent(MAIN_BUTTON), [&game, tier, premium] { claim(game, tier, premium); });
        button.icon(art, ICON).height(LANE);
        return;
    }
    // A premium gift beyond the tier reached is left to the plain strip below, with its lock, so
    // the offer to buy stands only on gifts that the player has already reached.
    if (locked && reached && !season.season_claimed(tier, premium)) {
        lanes.button(reward, MONEY_BUTTON, [&game] { game.purchases.buy(ProductId::season_pass); })
            .icon({"icon_lock"}, 18)
            .height(LANE);
        return;
    }
    Box& strip = lanes.row(STRIP).gap(8).pack(Align::centre).height(LANE);
    // Tested before the lock, so a gift that was taken shows as received even when the pass is not
    // active.
    if (season.season_claimed(tier, premium))
        return received_mark(strip, "Reçu");
    if (locked)
        strip.picture({"icon_lock"}, 20);
    // A skin has no art here, as premium_lane draws its face instead. A locked gift shows its
    // picture at half strength.
    if (art)
        strip.picture(art, ICON).art_tint(grey(1, locked ? 0.5f : 1));
    strip.text(reward, locked ? CAPTION : REWARD).ink(reached && !locked ? Ink::text : Ink::soft).centred();
}

// The last gift of the premium lane is worn: its picture stands before it.
void premium_lane(Box& lanes, Game& game, int tier)
{
    Reward const reward = game.state.season.season_reward(tier, true);
    // Other rewards need no face and take the plain lane across the whole width.
    if (reward.kind != RewardKind::skin)
        return lane(lanes, game, tier, true);
    // The face is dimmed only while its tier is ahead and the gift not yet taken.
    bool const far = tier > game.state.season.season_tier() && !game.state.season.season_claimed(tier, true);
    Box& row = lanes.row().gap(8);
    Portrait& face = row.add<Portrait>();
    // The skin must be known to find_skin, since the result is used without a test.
    face.show(game.sprites.portrait(find_skin(reward.skin)->folder), 48);
    face.tint(far ? FAR : Colour{});
    lane(row.column().grow(), game, tier, true);
}

void tier_row(Box& page, Game& game, int tier)
{
    bool const reached = tier <= game.state.season.season_tier();
    // Keyed by tier because the first row shown moves as tiers are finished: the row of tier 5
    // remains the row of tier 5.
    Box& row = page.key(tier).row().gap(8);
    Box& badge = row.column().width(BADGE).column(reached ? DISC : DISC_AHEAD);
    badge.width(40).height(40).pack(Align::centre).align(Align::centre);
    badge.text(std::to_string(tier), reached ? REACHED : AHEAD_OF_US).centred();
    Box& lanes = row.grid(2).gap(8).grow();
    // The free lane goes in first to fill the left cell, in the order that lane_heads gives its
    // titles.
    lane(lanes, game, tier, false);
    premium_lane(lanes, game, tier);
    // Only when the page is first built, so that later changes do not pull the list away from
    // where the player is reading. With tier 7 reached, row 8 is revealed; at the last tier, the
    // minimum keeps to the last row.
    if (page.is_new() && tier == std::min(game.state.season.season_tier() + 1, SEASON_TIERS))
        row.reveal();
}

// --- The page ---

void progress(Box& page, Game const& game)
{
    Season const& season = game.state.season;
    int const tier = season.season_tier();
    int const points = season->season.points;
    // Points within the current tier. If a tier took 10 points, 47 points would leave 7 and fill
    // the bar to 0.7.
    int const more = points % SEASON_POINTS_PER_TIER;
    bool const complete = tier == SEASON_TIERS;
    heading(page, Season::season_label(game.state.clock));
    page.text(fill("Palier %d / %d · %d point%s", {tier, SEASON_TIERS, points, plural(points)}), STATUS);
    // At the last tier the remainder means nothing any more, so the bar is simply full. The cast
    // keeps the division from being cut to a whole number.
    page.bar(complete ? 1 : static_cast<double>(more) / SEASON_POINTS_PER_TIER, Ink::shard_fill)
        .framed(TRACK, FILLING)
        .height(16);
    page.text(
        complete ? Words{"Tous les paliers sont atteints."}
                 : Words{fill("Prochain palier : %d / %d points", {more, SEASON_POINTS_PER_TIER})},
        CAPTION);
    page.text(
        fill(
            "+%d point par objectif du jour, +%d par succès (une fois par saison). Un palier tous les %d points.",
            {SEASON_POINTS_DAILY, SEASON_POINTS_ACHIEVEMENT, SEASON_POINTS_PER_TIER}),
        CAPTION);
}

void lane_heads(Box& page)
{
    Box& row = page.row().gap(8);
    // Same space, gap and grid as in tier_row, so that the titles stand above their lanes; change
    // them together.
    row.space(BADGE);
    Box& lanes = row.grid(2).gap(8).grow();
    lanes.text("Gratuit", LANE_HEAD).centred();
    lanes.text("Premium", LANE_HEAD).ink(Ink::gold).centred();
}

// How many tiers from the first one on have nothing left to give.
int finished_tiers(Season const& season)
{
    // Stops at the first tier with something left, so a later one that was taken still has its
    // row. With the free gifts of tiers 1, 2, 3 and 5 taken and no pass, it gives 3. With the
    // pass, the premium gift must be taken as well, so buying it can bring finished rows back.
    int tier = 0;
    while (tier < season.season_tier() && season.season_claimed(tier + 1, false) &&
           (season.season_claimed(tier + 1, true) || !season.season_premium()))
        ++tier;
    return tier;
}

void finished_line(Box& page, int finished)
{
    // With no finished tier there is nothing to sum up, and the list starts at tier 1.
    if (finished == 0)
        return;
    received_mark(
        page.row(),
        finished == 1 ? Words{"Palier 1 : récompenses reçues"}
                      : Words{fill("Paliers 1 à %d : récompenses reçues", {finished})});
}

void season_page(Box& page, Game& game)
{
    Season const& season = game.state.season;
    auto const [summary, tiers] = halves(page, game.room);
    progress(summary, game);
    claim_all_row(summary, game);
    // The place of the offer is taken by the end date once the pass is active.
    if (season.season_premium())
        summary.text(Words{"Pass de saison actif."}.str() + " " + season_pass_until(game.state.clock), CAPTION)
            .ink(Ink::gold);
    else
        product_card(summary, game, ProductId::season_pass);

    lane_heads(tiers);
    int const finished = finished_tiers(season);
    finished_line(tiers, finished);
    // The button at the end of the list writes to this flag later, so it has to be a reference to
    // what the page keeps; a local copy would be gone by then.
    bool& all = page.keep<Shown>().all;
    // With 7 of 30 tiers reached, the list ends at 7 + 5 = 12 and the button offers the other 18.
    // If 3 are finished, the rows run from 4 to 12. The minimum keeps the list from going past the
    // last tier.
    int const last = all ? SEASON_TIERS : std::min(SEASON_TIERS, season.season_tier() + AHEAD);
    for (int tier = finished + 1; tier <= last; ++tier)
        tier_row(tiers, game, tier);
    // Once the flag is set, nothing is left over and the button disappears.
    if (int const more = SEASON_TIERS - last; more > 0)
        tiers
            .button(
                more == 1 ? Words{"Voir le palier suivant"} : Words{fill("Voir les %d paliers suivants", {more})},
                PILL, [&all] { all = true; })
            .align(Align::centre);
}

} // namespace

Page const SEASON_PAGE{
    .name = "Saison",
    .icon = {"icon_season"},
    .place = Place::journal,
    .columns = 2,
    .show = season_page,
    .notice =
        [](Game const& game) {
            return game.state.season.has_claimable_season() ? Notice{Words{"récompense de saison"}} : Notice{};
        },
};
