/*
 * Builds a product's row: picture, name with an optional badge, description, and a price button
 * that hands the id to the purchases. A long description is folded and gets a button that tells it
 * whole. The season pass alone also shows the days it still lasts and the season of its skin.
 */
#include "screens/product_card.h"

#include "base/date.h"
#include "base/utf8.h"
#include "data/shop.h"
#include "data/skins.h"
#include "look/marks.h"
#include "player/game_state.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/purchases.h"

namespace {

constexpr int PITCH = 95; // characters; a longer description is folded
constexpr int FOLDED_LINES = 2;
constexpr ButtonStyle DETAILS{.text = {Face::bold, 16, Ink::gold}, .height = 32};

void description(Box& texts, Game& game, Product const& product)
{
    std::string const words{product.desc.str()};
    Label& label = texts.text(words, DETAIL);
    // Counts characters, not bytes, so accents do not fold a text early. Exactly 95 still stay
    // unfolded.
    if (count_characters(words) <= PITCH)
        return;
    label.lines(FOLDED_LINES);
    texts
        .button(
            "Détails", DETAILS,
            [&game, &product, words] {
                game.dialogs.tell(product.name, words + "\n\n" + std::string{product.price.str()});
            })
        .align(Align::start);
}

} // namespace

std::string season_pass_until(ServerClock const& clock)
{
    Date const today = date_at(clock.now());
    bool const december = today.month == 12;
    // December adds one to the year and goes back to month 1; other months only move on by one.
    Date const next{.year = today.year + december, .month = december ? 1 : today.month + 1};
    double const left = static_cast<double>(unix_seconds_at(next)) - std::floor(clock.now());
    // A begun day counts as whole: 11.2 days left give 12, and the last hours still give 1.
    return fill(
        "Jusqu'à la fin du mois (encore %d j).", {std::max(1, static_cast<int>(std::ceil(left / DAY_SECONDS)))});
}

Box& product_card(Box& cards, Game& game, ProductId id, Where where)
{
    // Dereferenced unchecked: the id must be one that find_product knows.
    Product const& product = *find_product(id);
    Box& card = cards.key(id).row(STRIP, where).gap(14);
    card.picture({product.icon}, 60);
    Box& texts = card.column().gap(2).grow();
    Box& title = texts.wrap().gap(10);
    title.text(product.name, ROW_TITLE);
    if (!product.badge.empty())
        tag(title, product.badge, Ink::heal);
    description(texts, game, product);
    if (id == ProductId::season_pass) {
        texts.text(season_pass_until(game.state.clock), CAPTION).ink(Ink::gold);
        texts.text(find_skin(game.state.season.season_skin_class())->season, CAPTION).ink(Ink::gold);
    }
    Button& price = card.button(product.price, large(MONEY_BUTTON), [&game, id] { game.purchases.buy(id); });
    price.sound(SoundId::buy).width(130);
    return card;
}
