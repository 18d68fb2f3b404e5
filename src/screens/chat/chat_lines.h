// The lines of a channel as speech bubbles, under their days.
#pragma once

#include "words/text.h"

class Box;
class ChatLog;
class ChatPanel;
struct Game;

void chat_lines(Box& list, Game& game, ChatPanel& panel, ChatLog const& log);

Words day_name(double at, double now); // in local time, both
