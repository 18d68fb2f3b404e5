/*
 * Animates one figure: it idles, and after each rest plays the next of its poses once. show() has
 * to run before tick() and draw(), since both use the sheet that it sets.
 */
#include "screens/journal/creature.h"

#include "stage/canvas.h"

namespace {

constexpr float REST = 1.3f; // seconds between two shows
constexpr std::array SHOWS{Pose::attack, Pose::hurt, Pose::taunt};
constexpr float STANDING_HEIGHT = 84; // taller ones are drawn smaller
constexpr float FEET_GAP = 8;

} // namespace

void Creature::show(Sprites& sprites, Figure const& figure)
{
    sheet_ = &sprites.figure(figure.folder);
    tint_ = figure.tint;
    // A body 168 high is drawn at half size, one of 60 at full size. The inner max keeps a height
    // of zero from dividing.
    size_ = std::min(1.0f, STANDING_HEIGHT / std::max(1.0f, sprites.body(figure.folder).height));
    if (is_new())
        rest_ = REST;
    clipped();
}

void Creature::tick(float seconds)
{
    time_ += seconds;
    if (pose_ != Pose::idle) {
        // The rest is not counted down while a pose plays, so the full pause follows it.
        if (sheet_->strip(pose_).ended(time_)) {
            pose_ = Pose::idle;
            time_ = 0;
        }
        return;
    }
    rest_ -= seconds;
    if (rest_ <= 0)
        next_pose();
}

void Creature::next_pose()
{
    rest_ = REST;
    // Poses without frames are skipped. If none has any, the figure idles for another REST before
    // trying again.
    for (std::size_t tries = 0; tries < SHOWS.size(); ++tries) {
        Pose const pose = SHOWS[shown_++ % SHOWS.size()];
        if (sheet_->strip(pose).frames == 0)
            continue;
        pose_ = pose;
        time_ = 0;
        return;
    }
}

void Creature::draw(Canvas& canvas)
{
    Strip const& strip = sheet_->strip(pose_);
    if (strip.frames == 0)
        return;
    Point const feet{rect().middle().x, rect().bottom() - FEET_GAP};
    canvas.shadow(around(feet, 46, 8), grey(0, 0.35f), 5, 4);
    canvas.picture(strip.frame(time_, pose_ == Pose::idle), sheet_->place(strip, feet, size_), tint_, true);
}
