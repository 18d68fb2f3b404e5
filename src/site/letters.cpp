// Letters of the team to players. They are rows of the table: whoever writes one needs no page for it.
#include "site/visit.h"

namespace {

struct LetterOut {
    int id = 0;
    double sent_at = 0;
    int levels = 0;
    int waves = 0;
    int ascensions = 0;
    int shards = 0;
    int pearls = 0;
    std::string note;
    Json texts; // {"title_fr": "Merci !", "body_fr": ...}

    void fields(Fields& f)
    {
        f("id", id);
        f("sent_at", sent_at);
        f("levels", levels);
        f("waves", waves);
        f("ascensions", ascensions);
        f("shards", shards);
        f("pearls", pearls);
        f("note", note);
        for (std::size_t i = 0; i < texts.keys.size(); ++i)
            f(texts.keys[i], texts.items[i]);
    }
};

struct Letters {
    std::vector<LetterOut> letters;

    void fields(Fields& f) { f("letters", letters); }
};

// Each is given once. Older games know no pearls: such gifts wait for a newer one.
SiteReply give_letters(Visit& visit)
{
    bool pearls = false;
    Fields::reader(visit.body)("pearls", pearls);
    Letters out;
    Rows rows = visit.data.ask(
        "SELECT id, sent_at, levels, waves, ascensions, shards, pearls, note, texts FROM letters "
        "WHERE player = ? AND given_at IS NULL AND (pearls = 0 OR ?) ORDER BY id",
        visit.player, pearls);
    LetterOut each;
    std::string texts;
    while (rows.next(
        each.id, each.sent_at, each.levels, each.waves, each.ascensions, each.shards, each.pearls, each.note,
        texts)) {
        each.texts = Json::parse(texts);
        out.letters.push_back(each);
    }
    visit.data.change(
        "UPDATE letters SET given_at = ? WHERE player = ? AND given_at IS NULL AND (pearls = 0 OR ?)",
        visit.seconds(), visit.player, pearls);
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
