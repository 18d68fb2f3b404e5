// Where players read and write: the channels, their lines, quick phrases, small faces and the line to write on.
#pragma once

class Box;
class ChatPanel;
struct Game;

void chat_window(Box& arena, Game& game, ChatPanel& panel);
