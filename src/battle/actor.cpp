#include "battle/actor.h"

void Actor::play(Pose next)
{
    if (next != Pose::idle && sheet->strip(next).frames == 0)
        return;
    pose = next;
    pose_age = 0;
}

void Actor::light_up(Colour colour)
{
    flash_colour = colour;
    flash.set(1);
    flash.send(0, 0.3f);
}
