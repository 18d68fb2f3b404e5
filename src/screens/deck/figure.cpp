/*
 * Animates one fighter from a sheet of poses. Each show hands over the wanted look and a counted
 * reaction; a changed count starts a pose, a leap and a flash of colour, which tick lets run out
 * and draw combines. The sheet is set in show, so show must come before the first tick or draw.
 */
#include "screens/deck/figure.h"

#include "stage/canvas.h"

namespace {

constexpr float UNDER_FEET = 10;
constexpr float ABOVE = 8;
constexpr float LEAST = 80; // also for low ones: they can be touched

} // namespace

void DeckFigure::show(Sprites& sprites, Look const& look, Reacting const& reacting)
{
    sheet_ = &sprites.figure(look.figure.folder);
    // Compared before look_ is overwritten, or a revival would go unseen.
    bool const rose = look_.fallen && !look.fallen;
    look_ = look;
    // A body of 60 at size 1 gives 78, raised to 80.
    if (look.height == 0)
        look_.height = std::max(LEAST, sprites.body(look.figure.folder).height * look.size + ABOVE + UNDER_FEET);
    if (look.fallen && pose_ != Pose::dead)
        take(Pose::dead);
    else if (rose)
        take(Pose::idle);
    // A newly made figure takes over the count without acting out an old reaction.
    if (reacting.count != reacted_ && !is_new())
        react(reacting.how);
    reacted_ = reacting.count;
}

void DeckFigure::take(Pose pose)
{
    // Without frames for a pose the current one goes on.
    if (sheet_->strip(pose).frames == 0)
        return;
    pose_ = pose;
    age_ = 0;
}

void DeckFigure::react(DeckReaction how)
{
    struct Row {
        Pose pose;
        float leap;
        Colour light;
    };
    Row const row = how == DeckReaction::hurt ? Row{Pose::hurt, -10, {1.5f, 0.6f, 0.6f, 1}}
        : how == DeckReaction::attack         ? Row{Pose::attack, 28, {}}
        : how == DeckReaction::heal           ? Row{Pose::idle, 0, {0.7f, 1.4f, 0.8f, 1}}
                                              : Row{Pose::idle, 0, {0.7f, 0.95f, 1.6f, 1}};
    // The fallen stay down, but still leap and flash.
    if (row.pose != Pose::idle && !look_.fallen)
        take(row.pose);
    leap_.set(row.leap);
    leap_.send(0, 0.3f);
    light_ = row.light;
    flash_.set(1);
    flash_.send(0, 0.4f);
}

void DeckFigure::tick(float seconds)
{
    age_ += seconds;
    leap_.tick(seconds);
    flash_.tick(seconds);
    // Idle and dead last until another pose is taken.
    if (pose_ != Pose::idle && pose_ != Pose::dead && sheet_->strip(pose_).ended(age_))
        take(Pose::idle);
}

void DeckFigure::draw(Canvas& canvas)
{
    Point const feet{rect().middle().x, rect().bottom() - UNDER_FEET};
    // A lower place shrinks the figure, feet kept on the ground: 100 instead of 150 gives 90 / 140
    // = 0.64.
    float const size = look_.size * std::min(1.0f, (rect().height - UNDER_FEET) / (look_.height - UNDER_FEET));
    // Painted before the move, so the shadow stays put during a leap.
    canvas.fill(around(feet + Point{0, 2}, 60 * size, 18 * size), grey(0, 0.32f), 9 * size);
    canvas.move({look_.looks_left ? -leap_.value() : leap_.value(), 0});
    Art const& own = sheet_->strip(pose_).art;
    bool const is_here = own && canvas.pictures.find(own, canvas.theme()); // else a browser still fetches it
    Strip const& strip = sheet_->strip(is_here ? pose_ : Pose::idle);
    canvas.picture(
        strip.frame(age_, pose_ == Pose::idle), sheet_->place(strip, feet, size),
        look_.figure.tint * mix({}, light_, flash_.value()), look_.looks_left);
}
