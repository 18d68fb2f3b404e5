// The last lines of all channels over the fight or, folded, how many of them are new.
#pragma once

class Box;
class ChatPanel;
struct Game;

float feed_below_party(Game const& game); // the height that it wants there on a computer
void chat_feed(Box& arena, Game& game, ChatPanel& panel);
