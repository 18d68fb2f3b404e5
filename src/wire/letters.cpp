/*
 * Lays out a team letter; the gift's amounts stand beside the letter's own fields, not in an
 * object of their own.
 */
#include "wire/letters.h"

void LetterGift::fields(Fields& f)
{
    f("levels", levels);
    f("waves", waves);
    f("ascensions", ascensions);
    f("shards", shards);
    f("pearls", pearls);
}

void TeamLetter::fields(Fields& f)
{
    f("id", id);
    f("sent_at", sent_at, at_least(0));
    gift.fields(f);
    f("note", note);
    // Reading comes last: the texts are what nothing above asked for.
    if (f.reading())
        texts = f.unasked();
    else
        for (std::size_t i = 0; i < texts.keys.size(); ++i)
            f(texts.keys[i], texts.items[i]);
}
