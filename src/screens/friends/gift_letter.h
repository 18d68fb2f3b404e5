// The letter in which the gifts of friends wait, as the website's list tells of them. Taking it asks the website for
// them; what it really gave stands in the letter afterwards.
#pragma once

struct Game;
struct Letter;

Letter const* gift_letter(Game const& game); // null: nothing waits
void follow_gifts(Game& game);               // after each list
void note_gifts_taken(Game& game, int shards);
