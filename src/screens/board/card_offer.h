// The choice after every fifth wave of the weekly challenge: cards are dealt, turn over, and one of them is kept. It
// shows as long as the offer waits, wherever the player is.
#pragma once

class Box;
struct Game;

bool card_offer(Box& screen, Game& game); // false: none waits
