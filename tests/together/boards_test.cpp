/*
 * Lets two gamers send their scores to a website inside one World and checks the boards that come
 * back. reach puts a run into a gamer's queue and gives it time to go out; board then asks for the
 * table afresh. The World's clock decides which week is open, so a test can move on to the next
 * one.
 */
#include "base/date.h"
#include "data/trial.h"
#include "data/weeks.h"
#include "tests/together/world.h"

namespace {

struct Contest : World {
    Gamer& zoe = add("Zoé");
    Gamer& ali = add("Ali", ClassId::druid);
    int week = week_number(clock.unix_seconds());

    Contest() { pass(3); }

    void reach(Gamer& gamer, int score, int turns, ClassId with = ClassId::priest, int of_week = 0)
    {
        gamer.profile.scores.queue_score(
            {.board = "deck",
             .period = week_id(of_week > 0 ? of_week : week),
             .score = score,
             .detail = turns,
             .healer_class = with});
        pass(0.2);
    }
    Board board(Gamer& gamer, Boards::Key const& key)
    {
        // Without look_again an older answer could be shown. The first look sends the question,
        // the second takes what has come, or an empty board.
        gamer.online.boards.look_again(key.board);
        gamer.online.boards.look(key);
        pass(0.1);
        return gamer.online.boards.look(key).board.value_or(Board{});
    }
};

TEST(Boards, rank_the_best_run_of_each_player)
{
    Contest contest;
    contest.reach(contest.zoe, 9, 80);
    // Both have 9, but 70 turns beat 80, so Ali is first.
    contest.reach(contest.ali, 9, 70, ClassId::druid);
    contest.reach(contest.ali, 4, 20, ClassId::bard);
    // 30 would lead, but that week is over: the run leaves the queue and does not count.
    contest.reach(contest.zoe, 30, 1, ClassId::priest, contest.week - 2); // too late
    EXPECT_TRUE(contest.zoe.profile.scores.pending_scores().empty());

    Boards::Key key{"deck", week_id(contest.week)};
    Board const all = contest.board(contest.zoe, key);
    ASSERT_EQ(all.top.size(), 2u);
    EXPECT_EQ(all.top[0].name, "Ali");
    EXPECT_EQ(all.top[0].score, 9);
    EXPECT_EQ(all.me->rank, 2);
    EXPECT_FALSE(all.closed);
    key.class_id = ClassId::bard;
    EXPECT_EQ(contest.board(contest.zoe, key).top.at(0).score, 4);
    key.class_id = {};
    key.friends = true;
    EXPECT_EQ(contest.board(contest.zoe, key).players, 1);

    contest.clock.advance(8 * DAY_SECONDS);
    contest.zoe.clock.anchor(contest.clock.unix_seconds());
    EXPECT_TRUE(contest.board(contest.zoe, {"deck", week_id(contest.week)}).closed);
}

TEST(Boards, keep_scores_until_the_website_has_them)
{
    Contest contest;
    contest.site_says = 502;
    contest.reach(contest.zoe, 5, 50);
    EXPECT_EQ(contest.zoe.profile.scores.pending_scores().size(), 1u);
    contest.site_says = 0;
    contest.pass(61);
    EXPECT_TRUE(contest.zoe.profile.scores.pending_scores().empty());
    EXPECT_EQ(contest.board(contest.ali, {"deck", week_id(contest.week)}).players, 1);
}

} // namespace
