/*
 * Paints a card of the run into a box and lays out whole decks in a grid. Width decides the form:
 * a card too narrow for readable text shows its name in the text's place. shape_of settles the
 * size for both deck_card_height and deck_card_face, so a caller can reserve the height beforehand
 * and get a card to match, given the same width and low.
 */
#include "screens/deck/card_face.h"

#include "look/inks.h"
#include "screens/class_looks.h"
#include "screens/game.h"
#include "screens/painted_card.h"
#include "stage/legible.h"
#include "stage/widgets.h"

namespace {

constexpr float GAP = 8;
constexpr float LEAST_TEXT = 14;
constexpr float MOST_TEXT = 18;
// In heights of its letters
constexpr float LONGEST_TEXT = 44.4f;  // as one line, if they are narrow
constexpr float NARROWEST_CARD = 6.5f; // with a text

// A spell's, or the run's own.
Art card_art(Game const& game, std::string_view icon, std::string_view fallback)
{
    // The prefix picks the folder and is cut off: "rd_x" becomes "x" in the run's own folder,
    // while "x" is looked for among the spells.
    constexpr std::string_view OWN = "rd_";
    bool const own = icon.starts_with(OWN);
    Art const art = own ? Art{icon.substr(OWN.size()), "roguelike_deckbuilding"} : Art{icon, "spells"};
    bool const found = static_cast<bool>(game.stage.pictures().find(art, game.stage.theme()));
    return found || fallback.empty() ? art : Art{fallback, "spells"};
}

float least_text(Game const& game)
{
    return std::max(LEAST_TEXT, least_letters(game.stage));
}

CardShape shape_of(Game const& game, float width, bool low)
{
    if (!deck_card_has_text(game, width))
        return {card_size(game, width)};
    float const letters = least_text(game);
    // Room is asked for the longest text on one line at the smallest letters: at 14 that is 44.4 *
    // 14 = 621.6 by 14.
    return card_for(game, width, {LONGEST_TEXT * letters, letters}, low);
}

void cost(Box& card, int energy)
{
    constexpr float SIDE = 30;
    Box& badge = card.column({.fill = Ink::badge, .line = Ink::badge_rim, .line_width = 2, .radius = SIDE / 2});
    badge.pack(Align::centre).at([](Size, Rect const& room) { return Rect{room.x + 4, room.y + 4, SIDE, SIDE}; });
    badge.text(std::to_string(energy), {Face::bold, 16, Ink::light, false, 2, Ink::dark}).centred();
}

} // namespace

bool deck_card_has_text(Game const& game, float width)
{
    // With letters of 14 a card needs 6.5 * 14 = 91; larger least letters raise that limit.
    return width >= NARROWEST_CARD * least_text(game);
}

float deck_card_height(Game const& game, float width, bool low)
{
    return shape_of(game, width, low).size.height;
}

void deck_card_face(Box& box, Game& game, HeldCard const& held, float width, bool low)
{
    DeckCard const& card = *find_deck_card(held.id);
    CardShape const shape = shape_of(game, width, low);
    bool const small = !deck_card_has_text(game, width);
    std::string const title = deck::card_title(card, held.up);
    Box& face = box.layer().width(shape.size.width).height(shape.size.height);
    Rect const room = painted_card(
        face, game,
        {.tier = card.tier,
         .icon = card_art(game, card.icon, card.special.fallback),
         .title = small ? std::string{} : title,
         .title_size = 16},
        shape);
    fitted_text(
        face, small ? title : deck::card_text(card, held.up),
        {small ? Face::bold : Face::text, MOST_TEXT, Ink::light, true}, LEAST_TEXT, room);
    cost(face, deck::card_cost(card, held.up));
    if (ClassId const owner = deck_card_class(card.id); owner != ClassId::none)
        face.picture(class_emblem(owner), small ? 24.0f : 28.0f).pin(1, 0, {-5, 5});
}

void deck_grid(
    Box& box, Game& game, std::vector<HeldCard> const& cards, float width,
    std::function<void(Box& card, int index)> const& each)
{
    float const least = game.room.wide ? 150 : 120;
    // n columns have n - 1 gaps, so one gap is added to the width before dividing. For 690 and a
    // least of 120, 698 / 128 gives 5 columns, each floor(698 / 5 - 8) = 131 wide.
    int const columns = std::max(2, static_cast<int>((width + GAP) / (least + GAP)));
    float const card_width = std::floor((width + GAP) / static_cast<float>(columns) - GAP);
    Box* row = nullptr;
    for (int i = 0; i < static_cast<int>(cards.size()); ++i) {
        if (i % columns == 0)
            row = &box.row().gap(GAP).pack(Align::centre);
        // Keyed by position, since a deck can hold the same card twice.
        Box& card = row->key(i).add<Box>().gap(0);
        deck_card_face(card, game, cards[static_cast<std::size_t>(i)], card_width);
        each(card, i);
    }
}
