// What the familiar that came along tells of itself when it is held during a fight.
#pragma once

class Box;
struct Game;

void familiar_info(Box& card, Game& game);
