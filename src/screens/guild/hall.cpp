/*
 * Draws the banner on top of the guild's pages: name and summary over a painted hall. On
 * GUILD_PAGE alone it grows higher and the fighters stand in it, each opening his sheet when
 * pressed. guild_hall tells each Trainee what to show, while the Trainee counts his own time and
 * picks the frame from it.
 */
#include "screens/guild/hall.h"

#include "look/sprites.h"
#include "look/styles.h"
#include "online/online.h"
#include "screens/game.h"
#include "screens/guild/fighters.h"
#include "screens/navigation.h"
#include "stage/stage.h"
#include "stage/widgets.h"

namespace {

constexpr float HEIGHT = 180; // with its fighters
constexpr float FIGHTER = 120;
constexpr float SMALL_FIGHTER = 92; // in a low window: the buttons to train them stand below
constexpr float LOW = 1400;

// Darker where its name stands.
class Hall : public With<Hall, Box> {
public:
    Hall() { flow(Flow::column, {.inside = {18, 10, 18, 8}}).gap(0); }

protected:
    void draw(Canvas& canvas) override
    {
        constexpr Colour SHADE{0.1f, 0.05f, 0.1f, 0.75f};
        Rect const& all = rect();
        float const floor = 0.73f; // of the painting, which shows from the windows to here
        canvas.cover({"castle_desktop", "backgrounds", {0, 0.04f, 1, floor}}, all, {0.95f, 0.9f, 0.85f, 1});
        // The shade lies behind the texts and fades out over 84, or over the whole hall if that is
        // lower.
        canvas.gradient({all.x, all.y, all.width, std::min(all.height, 84.0f)}, SHADE, SHADE.faded(0));
        canvas.outline(all, canvas.ink(Ink::frame), 2, 6);
    }
};

// One of them in the hall. Those whom somebody trained today go on practising.
class Trainee : public With<Trainee> {
public:
    void show(Sheet const& sheet, float height, bool trains, int turn)
    {
        // Only the address is kept, so the sheet must outlive this widget. draw follows it without
        // a test, so show has to be called before the first drawing.
        sheet_ = &sheet;
        height_ = height;
        trains_ = trains;
        turn_ = static_cast<float>(turn);
    }

protected:
    Widths content_widths() const override { return {60, 110}; }
    float content_height(float) const override { return height_; }
    void tick(float seconds) override { time_ += seconds; }
    void draw(Canvas& canvas) override
    {
        constexpr float PAUSE = 2.6f; // between two blows
        // Everything is measured for a height of 150: at 120 the size is 0.8 and the feet stand
        // 11.2 above the bottom.
        float const size = rect().height / 150;
        Point const feet{rect().middle().x, rect().bottom() - 14 * size};
        canvas.shadow(around(feet, 52 * size, 18 * size), grey(0, 0.4f), 5, 9 * size);
        Strip const& blow = sheet_->strip(Pose::attack);
        // Time within the current round of 2.6 seconds. Each fighter is 0.9 seconds ahead of the
        // one before, so the blows do not all fall at once: when the first is at 0, the third is
        // at 1.8.
        float const since = std::fmod(time_ + turn_ * 0.9f, PAUSE);
        // A blow is shown only until its strip has ended; for the rest of the round, or if the
        // sheet has no attack frames, he stands idle.
        bool const strikes = trains_ && blow.frames > 0 && !blow.ended(since);
        Strip const& strip = strikes ? blow : sheet_->strip(Pose::idle);
        canvas.picture(
            strip.frame(strikes ? since : time_ + turn_, !strikes), sheet_->place(strip, feet, size), {}, turn_ > 1);
    }

private:
    Sheet const* sheet_ = nullptr;
    float height_ = FIGHTER;
    bool trains_ = false;
    float turn_ = 0;
    float time_ = 0;
};

} // namespace

void guild_hall(Box& page, Game& game, Words const& name, Words const& summary)
{
    constexpr TextStyle TITLE{Face::display, 30, Ink::light, false, 4, Ink::dark};
    constexpr TextStyle LINE{Face::bold, 17, Ink::light, false, 2.5f, Ink::dark};
    Hall& hall = page.add<Hall>();
    hall.text(name, TITLE).shrinks(20);
    hall.text(summary, LINE).shrinks();
    if (game.go.page() != GUILD_PAGE)
        return;
    hall.height(HEIGHT).space();
    Box& floor = hall.row().gap(0).pack(Align::centre);
    GuildState const& state = game.online->guild.state();
    // The height of the window decides here, not that of the hall, which stays at 180.
    float const height = game.stage.screen().height < LOW ? SMALL_FIGHTER : FIGHTER;
    for (int turn = 0; GuildFighter const& fighter : state.fighters) {
        bool const trains =
            std::any_of(state.members.begin(), state.members.end(), [&fighter](GuildMember const& member) {
                return member.trained_slot == fighter.slot;
            });
        Trainee& trainee = floor.key(fighter.slot).add<Trainee>();
        trainee.show(game.sprites.figure(fighter_def(fighter.id).folder), height, trains, turn++);
        trainee.grow()
            .on_press([&game, slot = fighter.slot] { open_fighter(game, slot); })
            .sound(SoundId::tap)
            .hand();
    }
}
