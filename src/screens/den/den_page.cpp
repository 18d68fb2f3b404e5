// The den: familiars are adopted and raised for moon pearls, and one of them comes along.
#include "look/familiar_figure.h"
#include "look/marks.h"
#include "player/game_state.h"
#include "screens/banner_card.h"
#include "screens/collection.h"
#include "screens/den/familiar_card.h"
#include "screens/game.h"
#include "screens/navigation.h"
#include "screens/pages.h"
#include "screens/purchases.h"

namespace {

constexpr float FIGURE = 1.4f;
constexpr TextStyle TILE_LINE{Face::bold, 16, Ink::pearl};
constexpr Colour TILE_PEARLS = rgb(0x92dcec); // tiles are dark by day, too

// Kept by the page from one run to the next; an empty id means that no card is open.
struct View {
    FamiliarId open{}; // whose card shows
};

// Counts within one tier, for the heading of its section; the other one counts over all familiars,
// for the banner.
int adopted(GameState const& state, std::span<Familiar const* const> all)
{
    return static_cast<int>(std::count_if(
        all.begin(), all.end(), [&](Familiar const* each) { return state.familiars.has_familiar(each->id); }));
}

int adopted(GameState const& state)
{
    int count = 0;
    for (Familiar const& familiar : familiars())
        count += state.familiars.has_familiar(familiar.id);
    return count;
}

void purse(Box& card, Game& game)
{
    int const pearls = game.state.well->pearls;
    Box& row = card.row();
    row.picture({"icon_pearl"}, 32);
    row.text(fill("%d perle%s de lune", {pearls, plural(pearls)}), STATUS).ink(Ink::pearl).flashes();
    // The way to the shop shows only while the store offers the small pack of pearls; the count
    // above shows in any case.
    if (!game.purchases.store.offers(ProductId::pearls_small))
        return;
    row.space();
    row.button("Plus de perles · Boutique", compact(MONEY_BUTTON), [&game] { game.go.open(SHOP_PAGE); });
}

// One of three things shows: the way to the well while artifacts are locked, an invitation while
// no familiar comes along, or else the companion with its effect. The lock is asked first, because
// without the well there are no pearls to adopt with.
void companion(Box& card, Game& game)
{
    GameState const& state = game.state;
    if (!state.well->artifacts_unlocked) {
        card.text(
            "Les familiers s'adoptent avec des perles de lune. Elles arrivent une fois le puits aux vœux ouvert.",
            BODY);
        card.button("Voir le puits aux vœux", MAIN_BUTTON, [&game] { game.go.visit(Place::well); });
        return;
    }
    // Null when none comes along, even if some are adopted.
    Familiar const* const along = state.familiars.familiar_along_def();
    if (!along) {
        card.text(
            "Adoptez un familier avec des perles de lune : il vous suit dans l'aventure, se promène sur les cadres "
            "du groupe et vous donne un coup de patte de temps en temps.",
            BODY);
        return;
    }
    Box& row = card.row().gap(12);
    row.add<FamiliarPortrait>().show(along->id, FIGURE);
    Box& texts = row.column().gap(2).grow();
    texts.text(fill("Avec vous : %s", {along->name}), SUBHEAD).ink(Ink::title);
    texts.text(state.familiars.familiar_text(along->id), CAPTION);
}

void header(Box& page, Game& game)
{
    Box& card = banner_card(
        page,
        {.painting = {"camp", "backgrounds"},
         .tint = {0.95f, 0.85f, 0.7f, 1},
         .title = "La niche",
         .subtitle = fill("Familiers : %d / %d", {adopted(game.state), familiars().size()}),
         .prop = {"den", "sprites/camp"},
         .from = 0.03f,
         .height = 0.1f});
    purse(card, game);
    companion(card, game);
    card.text(
        "Un seul familier vous suit à la fois. Il agit dans l'aventure, dans le donjon du jour et pendant votre "
        "absence. Il n'agit pas dans l'épreuve, le Deck ni le raid.",
        CAPTION);
}

// Level 0 means not adopted: the picture is dimmed and the price of the first level stands where
// the stars would be.
void tile(Box& tiles, GameState const& state, Familiar const& familiar, Action open)
{
    int const level = state.familiars.familiar_level(familiar.id);
    bool const along = state.familiars->familiar_along == familiar.id;
    // The amber of the companion goes before the border of its tier, so it stands out in any
    // section.
    Paint const border = along ? Paint{Ink::amber} : tile_border(familiar.tier, level > 0);
    // Keyed by the familiar, so that what the tile keeps belongs to the same one on each run.
    Box& tile = collection_tile(tiles.key(familiar.id), border, std::move(open));
    FamiliarPortrait& pet = tile.add<FamiliarPortrait>();
    pet.show(familiar.id, FIGURE);
    pet.tint(level > 0 ? Colour{} : NOT_ADOPTED).align(Align::centre);
    if (level > 0)
        star_row(tile, level, FAMILIAR_LEVEL_MAX, 16).align(Align::centre);
    else
        tile.text(fill("%d perles", {familiar_price(familiar, 0)}), TILE_LINE).ink(TILE_PEARLS).centred();
    tile_name(tile, familiar.name, level > 0);
    if (along)
        tile.text("Avec vous", TILE_LINE).ink(Ink::amber).centred();
}

// A tile only notes which familiar was touched. den_page reads that note after the collection is
// built and shows the card.
void collection(Box& page, Game& game, View& view)
{
    heading(page, "Familiers");
    page.text("Touchez un familier pour lire son effet, l'adopter, le faire grandir ou l'emmener.", CAPTION);
    for (int tier = 0; tier < ARTIFACT_TIERS; ++tier) {
        std::vector<Familiar const*> const all = familiars_of_tier(tier);
        Box& tiles = tier_section(page, game, tier, adopted(game.state, all), static_cast<int>(all.size()));
        // The view is held by reference, which works because the page keeps it beyond this run;
        // the id is copied.
        for (Familiar const* familiar : all)
            tile(tiles, game.state, *familiar, [&view, id = familiar->id] { view.open = id; });
    }
}

void den_page(Box& page, Game& game)
{
    // This reference goes into the actions of the tiles and of the card, so the view has to live
    // in the page and not on the stack.
    View& view = page.keep<View>();
    // A page that is opened anew starts without a card, whatever was open last time.
    if (page.is_new())
        view = {};
    auto const [along, all] = halves(page, game.room);
    header(along, game);
    collection(all, game, view);
    // The card hangs on the page and not on one of its halves. Closing it only empties the id, and
    // the next run no longer builds it.
    if (Familiar const* const open = find_familiar(view.open))
        familiar_card(page, game, *open, [&view] { view.open = {}; });
}

// Adopting and raising each have their own words; any other answer gives an empty notice.
Notice den_notice(Game const& game)
{
    switch (game.state.familiars.familiar_notice()) {
    case FamiliarNotice::adopt: return {"familier à adopter", true};
    case FamiliarNotice::level: return {"niveau de familier possible", true};
    default: return {};
    }
}

} // namespace

Page const DEN_PAGE{
    .name = "La niche",
    .icon = {"icon_pearl"},
    .place = Place::den,
    .columns = 2,
    .show = den_page,
    .notice = den_notice,
};
