// The mailbox over the fight: the list of letters, one letter with its gift, and what deletes them.
#pragma once

class Box;
struct Game;

void mailbox_sheet(Box& page, Game& game);
