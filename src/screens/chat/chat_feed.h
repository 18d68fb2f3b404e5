// The last lines of all channels over the fight or, folded, how many of them are new.
#pragma once

class Box;
class ChatPanel;
struct Game;

void chat_feed(Box& arena, Game& game, ChatPanel& panel);
