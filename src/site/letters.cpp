// Letters of the team to players. They are rows of the table: whoever writes one needs no page for it.
#include "wire/letters.h"
#include "site/visit.h"

namespace {

// Each is given once.
SiteReply give_letters(Visit& visit)
{
    LettersWish wish{.pearls = false};
    Fields asked = Fields::reader(visit.body);
    wish.fields(asked);
    TeamLetters out;
    // A letter with pearls is read only if the wish says so. Without that, one with pearls = 50 is
    // neither told nor marked below, and waits for a request that takes pearls.
    Rows rows = visit.data.ask(
        "SELECT id, sent_at, levels, waves, ascensions, shards, pearls, note, texts FROM letters "
        "WHERE player = ? AND given_at IS NULL AND (pearls = 0 OR ?) ORDER BY id",
        visit.player, wish.pearls);
    TeamLetter each;
    std::string texts;
    // The targets stand in the order of the selected columns. `each` and `texts` are used again
    // for every row, so a column added to one list needs its place in the other.
    while (rows.next(
        each.id, each.sent_at, each.gift.levels, each.gift.waves, each.gift.ascensions, each.gift.shards,
        each.gift.pearls, each.note, texts)) {
        each.texts = Json::parse(texts);
        out.letters.push_back(each);
    }
    // The condition must stay the same as in the question above. Were it wider, letters would
    // count as given that nobody has seen; were it narrower, some would be given again.
    visit.data.change(
        "UPDATE letters SET given_at = ? WHERE player = ? AND given_at IS NULL AND (pearls = 0 OR ?)",
        visit.seconds(), visit.player, wish.pearls);
    return tell(out);
}

constexpr Route ROUTES[] = {
    {CLAIM_LETTERS, give_letters},
};

} // namespace

Subject const LETTERS{
    R"(CREATE TABLE IF NOT EXISTS letters (
           id INTEGER PRIMARY KEY AUTOINCREMENT, player TEXT NOT NULL, sent_at INTEGER NOT NULL DEFAULT 0,
           levels INTEGER NOT NULL DEFAULT 0, waves INTEGER NOT NULL DEFAULT 0, ascensions INTEGER NOT NULL DEFAULT 0,
           shards INTEGER NOT NULL DEFAULT 0, pearls INTEGER NOT NULL DEFAULT 0, note TEXT NOT NULL DEFAULT '',
           texts TEXT NOT NULL DEFAULT '{}', given_at INTEGER);
       CREATE INDEX IF NOT EXISTS letters_by_player ON letters (player, given_at))",
    ROUTES};
