// Every achievement with its progress, the title that is worn, and what was done in all.
#include "look/marks.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "screens/journal/lifetime.h"
#include "screens/journal/rewards.h"
#include "screens/journal/titles.h"
#include "screens/pages.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/widgets.h"

namespace {

struct Folded {
    bool open = false; // those that were taken show, too
};

// The order matters: sorted_entries() compares these values, so whatever stands first here is
// listed first on the page.
enum class Group { waits, grows, taken };

struct Entry {
    Achievement const* achievement = nullptr;
    Group group{};
    double value = 0; // up to the goal
    double share = 0;
};

// What can be taken comes first, then whatever is nearest to its goal.
std::vector<Entry> sorted_entries(Achievements const& all)
{
    std::vector<Entry> entries;
    for (Achievement const& each : achievements()) {
        // Progress beyond the goal is cut off: 130 of 100 counts as 100, with a share of 1. The
        // goal must be above zero, since the share is divided by it.
        double const value = std::clamp(all.achievement_value(each), 0.0, each.goal);
        // Whether it was claimed is asked first. A claimed achievement may well still count as
        // done and would otherwise be offered again.
        Group const group = all.achievement_claimed(each.id) ? Group::taken
            : all.achievement_done(each)                     ? Group::waits
                                                             : Group::grows;
        entries.push_back({&each, group, value, value / each.goal});
    }
    // Within a group the larger share goes first, so 0.9 stands before 0.5. The sort is stable:
    // equal shares keep the order of achievements().
    std::stable_sort(entries.begin(), entries.end(), [](Entry const& one, Entry const& other) {
        return one.group != other.group ? one.group < other.group : one.share > other.share;
    });
    return entries;
}

void claim(Game& game, Achievement const& achievement)
{
    // Read before the claim, because season_gain() needs the count from before the reward to tell
    // what was added.
    int const points = game.state.season->season.points;
    AchievementReward const paid = game.state.achievements.claim_achievement(achievement.id);
    Gains const gains{.shards = paid.shards, .pearls = paid.pearls};
    // A claim that pays neither shards nor pearls ends without a sound or a message.
    if (gains.empty())
        return;
    game.sounds.play(SoundId::relic);
    std::string text =
        fill("Succès « %s » : %s%s.", {achievement.name, gains.str(), season_gain(game.state, points)});
    if (achievement.title)
        text += fill(" Nouveau titre : « %s ».", {achievement.name});
    game.toasts.say(text);
}

void claim_all(Game& game)
{
    int const points = game.state.season->season.points;
    Gains gains;
    // Every achievement is tried without asking whether it is done; that is left to
    // claim_achievement(). One that pays nothing adds nothing to the sum, and the sum is told in a
    // single message with one sound.
    for (Achievement const& each : achievements()) {
        AchievementReward const paid = game.state.achievements.claim_achievement(each.id);
        gains += {.shards = paid.shards, .pearls = paid.pearls};
    }
    if (gains.empty())
        return;
    game.sounds.play(SoundId::relic);
    game.toasts.say(fill("Succès : %s%s.", {gains.str(), season_gain(game.state, points)}));
}

void claim_all_row(Box& page, Game& game, std::vector<Entry> const& entries)
{
    int count = 0;
    Gains gains;
    for (Entry const& entry : entries)
        if (entry.group == Group::waits) {
            ++count;
            gains.add(game.state, entry.achievement->reward);
        }
    // A single waiting achievement has its own button in its row, so the common one appears only
    // from two on.
    if (count >= 2)
        claim_all_button(
            page, fill("Tout récupérer · %d succès (%s)", {count, gains.str()}), [&game] { claim_all(game); });
}

void reward_text(Box& row, Reward const& reward)
{
    // Any fraction of the amount is dropped here. Whatever is not pearls is worded and coloured as
    // shards.
    auto const amount = static_cast<int>(reward.amount);
    bool const pearls = reward.kind == RewardKind::pearls;
    row.picture(reward_art(reward), 18);
    row.text(fill(pearls ? Text{"%d perle%s"} : Text{"%d éclat%s"}, {amount, plural(amount)}), CAPTION)
        .ink(pearls ? Ink::pearl : Ink::shard);
}

// A cup for each deed: of bronze, silver or gold, and with a laurel for the hardest.
Art trophy(Reward const& reward)
{
    constexpr double GRAND_PEARLS = 40;
    // The two currencies have scales of their own: 40 pearls earn the same cup as 4 shards, while
    // 39 pearls get the one that 3 shards get. Pearls never get the two lower cups.
    if (reward.kind == RewardKind::pearls)
        return reward.amount >= GRAND_PEARLS ? Art{"icon_trophy_4"} : Art{"icon_trophy"};
    return reward.amount >= 4 ? Art{"icon_trophy_4"}
        : reward.amount >= 3  ? Art{"icon_trophy"}
        : reward.amount >= 2  ? Art{"icon_trophy_2"}
                              : Art{"icon_trophy_1"};
}

void achievement_row(Box& grid, Game& game, Entry const& entry)
{
    // This refers to the element of achievements(), not to the Entry, which is gone once the page
    // is built. The button's action below relies on that, since it runs later.
    Achievement const& achievement = *entry.achievement;
    bool const taken = entry.group == Group::taken;
    // Keyed by the achievement and not by its position, because a claim moves the row to another
    // place in the order.
    Box& strip = grid.key(achievement.id).row(STRIP).gap(12).tint(taken ? TAKEN : Colour{});
    bool const of_class = achievement.class_id != ClassId::none;
    // An achievement tied to a class shows that class's picture; all others show a cup chosen by
    // their reward.
    strip.picture(of_class ? Art{to_text(achievement.class_id), "classes"} : trophy(achievement.reward), 44);

    Box& texts = strip.column().gap(4).grow();
    Box& title = texts.wrap().gap(10);
    title.text(achievement.name, ROW_TITLE);
    if (achievement.title)
        tag(title, "titre", Ink::gold);
    texts.bar(entry.share, Ink::gold_fill).framed(TRACK, FILLING).height(12);
    texts.text(achievement.desc, CAPTION);
    Box& facts = texts.row().gap(6);
    facts.text(fill("%s / %s", {Amount{entry.value}, Amount{achievement.goal}}), CAPTION);
    facts.space(8);
    reward_text(facts, achievement.reward);

    // One that still grows gets neither mark nor button; its bar and its numbers say enough.
    if (taken)
        received_mark(strip, "Obtenu");
    else if (entry.group == Group::waits)
        claim_button(strip, [&game, &achievement] { claim(game, achievement); });
}

void lifetime(Box& page, Game const& game)
{
    constexpr float LEAST_PAIR = 400;
    heading(page, "Carnet de route");
    // The statistics share the width in up to three columns, none meant to be narrower than
    // LEAST_PAIR.
    Box& rows = page.column(STRIP).cells(LEAST_PAIR, 3).gap(6);
    for (LifetimeRow const& each : lifetime_rows(game.state)) {
        Box& row = rows.row({.inside = {8, 2, 8, 2}}).gap(12);
        row.text(each.label, DETAIL).grow();
        row.text(each.value, VALUE).right();
    }
}

void achievements_page(Box& page, Game& game)
{
    bool& open = page.keep<Folded>().open;
    // The choice lasts while the page is rebuilt, but each new visit starts with the taken ones
    // folded away.
    open = open && !page.is_new();
    std::vector<Entry> const entries = sorted_entries(game.state.achievements);
    // Counted from the saved claims, so the heading is right even while the taken rows are hidden.
    int const taken = game.state.achievements->achievements_claimed.size();

    heading(page, fill("Succès · %d / %d", {taken, entries.size()}));
    title_strip(page, game);
    claim_all_row(page, game, entries);
    Box& grid = cards(page, game.room);
    for (Entry const& entry : entries)
        if (open || entry.group != Group::taken)
            achievement_row(grid, game, entry);
    // The button goes away once pressed. Nothing on the page folds the rows again; that happens on
    // the next visit.
    if (taken > 0 && !open)
        page.button(
            taken == 1 ? Words{"Voir le succès obtenu"} : Words{fill("Voir les %d succès obtenus", {taken})},
            SECOND_BUTTON, [&open] { open = true; });
    lifetime(page, game);
}

} // namespace

Page const ACHIEVEMENTS_PAGE{
    .name = "Succès",
    .icon = {"icon_trophy"},
    .place = Place::journal,
    .show = achievements_page,
    .notice =
        [](Game const& game) {
            return game.state.achievements.has_claimable_achievement() ? Notice{Words{"succès à récupérer"}}
                                                                       : Notice{};
        },
};
