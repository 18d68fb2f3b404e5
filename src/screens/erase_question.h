// What is asked before a saved game is erased, on the title screen as in the tent.
#pragma once

#include "screens/dialogs.h"

class SaveSlots;

void ask_to_erase(Dialogs& dialogs, SaveSlots const& slots, int slot, Action erase);
