/*
 * Turns a letter's kind, details and gift into the French texts that the mailbox and the toasts
 * show. Titles and bodies branch on the kind, and a kind without its own case falls back on the
 * text stored with the letter. One table of gift parts feeds both the one-line summary and the
 * rows of the opened letter. The news letter made at the end is read back here by the names of its
 * details, so both sides must use the same names.
 */
#include "screens/mail/letters.h"

#include "base/version.h"
#include "data/friends.h"
#include "words/ago.h"
#include "words/lists.h"
#include "words/numbers.h"

#include <cmath>

namespace {

// Written anew for each version that brings something.
constexpr Text NEWS =
    "Le camp s'agrandit. Au carnet, vos quêtes, vos succès et la saison ; au puits aux vœux, des artefacts qui "
    "agissent tout le temps ; à la niche, douze familiers, dont un vous suit partout.\n\n"
    "Les défis changent chaque semaine : une épreuve avec sa règle, un Deck à composer, et le donjon du jour pour "
    "vos clés.\n\n"
    "Bons soins à tous ! Une idée, un souci ? Écrivez-nous depuis la tente.";

// clang-format off
constexpr GiftPart GIFT_PARTS[] = {
    // icon            name               in a line               amount
    {"icon_xp",        "Niveaux",         "Niveaux %s",           &LetterGift::levels},
    {"icon_wave",      "Vagues",          "Vagues %s",            &LetterGift::waves},
    {"icon_ascension", "Ascensions",      "Ascensions %s",        &LetterGift::ascensions},
    {"icon_shard",     "Éclats d'âme",    "Éclats d'âme %s",      &LetterGift::shards},
    {"icon_pearl",     "Perles de lune",  "Perles de lune %s",    &LetterGift::pearls},
};
// clang-format on

std::string detail(Letter const& letter, std::string_view name)
{
    // A missing detail gives an empty string, so callers can test the text alone.
    Json const* const found = letter.details.find(name);
    return found ? found->text : std::string{};
}

int slot_of(Letter const& letter)
{
    // A slot that is missing or not a number counts as 1.
    Json const* const slot = letter.details.find("slot");
    return slot && slot->is(Json::Kind::number) ? static_cast<int>(slot->number) : 1;
}

std::string gifts_text(Letter const& letter)
{
    Json const* const senders = letter.details.find("senders");
    std::size_t const count = senders ? senders->items.size() : 0;
    std::string names;
    for (std::size_t i = 0; i < count; ++i) {
        // A comma goes before each name but the first and the last: three senders A, B and C give
        // "A, B et C", and two give "A et B".
        names += i == 0 ? "" : i + 1 < count ? ", " : std::string{Words{" et "}.str()};
        names += senders->items[i].text;
    }
    // With no senders the sentence names nobody, so a letter without that detail still reads well.
    std::string const from = count == 0 ? fill("Vos amis vous ont offert des cadeaux.", {})
        : count == 1                    ? fill("%s vous a offert un cadeau.", {names})
                                        : fill("%s vous ont chacun offert un cadeau.", {names});
    return from + " " + fill("Chaque cadeau vaut %d éclat%s.", {FRIEND_GIFT_SHARDS, plural(FRIEND_GIFT_SHARDS)}) +
        " " + fill("Vous pouvez en recevoir %d par jour.", {FRIEND_GIFT_CAP});
}

std::string or_else(std::string text, Text other)
{
    return text.empty() ? std::string{other.str()} : text;
}

} // namespace

std::string own_title(Letter const& letter)
{
    // The stored title wins over the "note" detail. Both may be missing, and the empty result lets
    // tell_settled() leave out its quotation.
    std::string const title = Mailbox::letter_text(letter, LetterField::title);
    return title.empty() ? detail(letter, "note") : title;
}

std::string letter_title(Letter const& letter)
{
    switch (letter.kind) {
    case LetterKind::news: return fill("Nouveautés %s", {detail(letter, "version")});
    case LetterKind::friends: return fill("Cadeaux de vos amis", {});
    case LetterKind::save_code: return fill("Notez votre code de sauvegarde", {});
    case LetterKind::restored: return fill("Une version remise par le support", {});
    default: break;
    }
    // Kinds without a fixed title use the letter's own. Failing that, the gift decides: one that
    // takes away is an adjustment, an empty one makes a plain letter, and the rest are presents.
    return or_else(
        own_title(letter),
        Mailbox::gift_takes_away(letter.gift)     ? Text{"Ajustement de votre partie"}
            : Mailbox::gift_is_empty(letter.gift) ? Text{"Une lettre pour vous"}
                                                  : Text{"Un cadeau pour vous"});
}

std::string letter_body(Letter const& letter)
{
    switch (letter.kind) {
    case LetterKind::news:
        // NEWS describes the running version only. A news letter kept from an earlier version
        // shows the body it was stored with, or it would announce the wrong news.
        return detail(letter, "version") == game_version() ? std::string{NEWS.str()} : detail(letter, "body");
    case LetterKind::restored:
        return fill(
            "Le support a remis une version de votre partie %d, comme vous l'avez demandé. Tant que vous n'avez pas "
            "choisi, cet appareil ne l'envoie plus en ligne. Revenez à l'écran titre : il vous demande laquelle "
            "garder, et celle que vous ne gardez pas reste en copie.",
            {slot_of(letter)});
    case LetterKind::save_code:
        return fill(
            "Bravo pour votre première ascension ! Vos parties sont gardées en ligne sous un code de 12 lettres et "
            "chiffres, affiché dans La tente › Sauvegarde en ligne. Notez-le quelque part en dehors de ce téléphone "
            ": si vous le perdez, ce code est le moyen de retrouver vos parties.",
            {});
    case LetterKind::friends: return gifts_text(letter);
    default: return Mailbox::letter_text(letter, LetterField::body);
    }
}

std::string letter_age(double sent_at, double now)
{
    return ago_text(
        {.now = "à l'instant", .minutes = "il y a %d min", .hours = "il y a %d h", .days = "il y a %d j"}, sent_at,
        now);
}

std::span<GiftPart const> gift_parts()
{
    // The table has static storage, so the span stays valid after the call.
    return GIFT_PARTS;
}

std::string signed_amount(int amount)
{
    // The sign is written apart from the digits, hence abs(). Zero would give "+0", which is why
    // callers skip parts that are zero.
    return (amount < 0 ? "−" : "+") + count_text(std::abs(amount));
}

std::string gift_summary(LetterGift const& gift)
{
    std::string text;
    // Each part points to a member of LetterGift, so a new row in the table is enough for it to
    // appear here. A gift with only waves at −3 gives "Vagues −3", and one with all parts at zero
    // gives an empty text.
    for (GiftPart const& part : GIFT_PARTS)
        if (int const amount = gift.*part.amount; amount != 0)
            append_part(text, fill(part.summary, {signed_amount(amount)}), DOT);
    return text;
}

Letter news_letter(double now)
{
    // The key depends on the version alone, so building the letter twice gives the same key.
    // read_news() needs this to open a letter that is already in the box.
    std::string const version{game_version()};
    Letter letter{.key = "news:" + version, .kind = LetterKind::news, .sent_at = std::floor(now)};
    // Keys and items pair up by position, so both lists must keep the same order.
    letter.details.keys = {"version", "body"};
    letter.details.items = {Json{std::string_view{version}}, Json{NEWS.str()}};
    return letter;
}
