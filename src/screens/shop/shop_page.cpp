// The shop: what is on sale now, other looks for the healers, and what the player has bought.
#include "data/skins.h"
#include "look/figures.h"
#include "look/marks.h"
#include "look/sprites.h"
#include "player/game_state.h"
#include "screens/board/ranks.h"
#include "screens/game.h"
#include "screens/pages.h"
#include "screens/product_card.h"
#include "screens/purchases.h"
#include "screens/toasts.h"
#include "stage/sound.h"

namespace {

// Width of the price column in a skin card, not an amount: the pearl price is SKIN_PEARLS, and the
// money price comes from the product.
constexpr float PRICE = 150;
// Both price styles are silent because one fixed sound would not do: buy_skin() picks a sound by
// the outcome, and the money button is given its own in skin_card().
constexpr ButtonStyle PEARL_PRICE = silent(compact(ACCENT_BUTTON));
constexpr ButtonStyle MONEY_PRICE = silent(compact(MONEY_BUTTON));

using Ids = std::span<ProductId const>;

// Those of them that are on sale; without any, no section.
void offers(Box& page, Game& game, Text title, Ids ids)
{
    std::vector<ProductId> on_sale;
    std::copy_if(ids.begin(), ids.end(), std::back_inserter(on_sale), [&](ProductId id) {
        return game.purchases.store.offers(id);
    });
    // Returning before the section is made keeps a heading without cards off the page.
    if (on_sale.empty())
        return;
    // The French title is the key whatever language is shown, so two sections of this page must
    // not share one.
    Box& section = page.key(title.french()).column().gap(12);
    heading(section, title);
    Box& products = cards(section, game.room);
    for (ProductId const id : on_sale)
        product_card(products, game, id);
}

// Takes a braced list, which the span version cannot be handed directly. The span only borrows the
// list; that is enough, since the ids are read before the call returns and no handler keeps the
// span.
void offers(Box& page, Game& game, Text title, std::initializer_list<ProductId> ids)
{
    offers(page, game, title, Ids{ids.begin(), ids.size()});
}

// --- Other looks ---

void buy_skin(Game& game, HealerSkin const& skin)
{
    // The looks decide whether the purchase goes through. On success the toast is the last step;
    // all below is for a refusal.
    if (game.state.looks.buy_skin(skin.id)) {
        game.sounds.play(SoundId::buy);
        // Each skin's product has to be in the product list, here for the place it names and in
        // skin_card() for its price.
        return game.toasts.say(
            fill("Nouvelle apparence : %s.", {skin.name}) + " " +
            std::string{find_product(skin.product)->where.str()});
    }
    game.sounds.play(SoundId::tap);
    // One pearl short, missing is 1 and the toast says so with the singular; 30 short, it asks for
    // 30. When enough pearls are there and the purchase was refused all the same, only the tap is
    // heard.
    if (int const missing = SKIN_PEARLS - game.state.well->pearls; missing > 0)
        game.toasts.say(fill("Il vous manque %d perle%s de lune.", {missing, plural(missing)}));
}

Art face_of(Game const& game, HealerSkin const& skin)
{
    // A skin whose folder has no portrait borrows the one of the healer's figure for the same
    // class, so the card does not stay without a face.
    Art const face = game.sprites.portrait(skin.folder);
    return face ? face : game.sprites.portrait(hero_figure(HeroId::healer, skin.id).folder);
}

void skin_card(Box& skins, Game& game, HealerSkin const& skin)
{
    // A skin goes by the id of its healer class: the same id finds the class, keys the card and
    // answers whether the look is owned.
    HealerClass const& healer = *find_class(skin.id);
    Box& card = skins.key(skin.id).row(STRIP).gap(14);
    card.add<Portrait>().show(face_of(game, skin), 64);
    Box& texts = card.column().gap(2).grow();
    texts.text(skin.name, ROW_TITLE);
    texts.text(healer.name, DETAIL);
    // A locked class does not hold back the sale: the caption only tells at which ascension the
    // class opens, and the price buttons still follow.
    if (!game.state.ascension.healer_class_unlocked(skin.id, true))
        texts.text(
            fill(
                "La classe se débloque à votre %s ascension. Vous pouvez déjà acheter cette apparence.",
                {ordinal(healer.ascensions)}),
            CAPTION);
    // An owned look ends its card here, with a mark in place of the two prices.
    if (game.state.looks.skin_owned(skin.id)) {
        card.add<CheckMark>();
        card.text("Acquise", VALUE).ink(Ink::heal);
        return;
    }
    Box& prices = card.column().gap(6).width(PRICE);
    // Both handlers keep a reference to the skin, so the entries of healer_skins() must outlive
    // the card.
    prices.button(fill("%d perles", {SKIN_PEARLS}), PEARL_PRICE, [&game, &skin] { buy_skin(game, skin); })
        .icon("icon_pearl", 22);
    prices
        .button(find_product(skin.product)->price, MONEY_PRICE, [&game, &skin] { game.purchases.buy(skin.product); })
        .sound(SoundId::buy);
}

void other_looks(Box& page, Game& game)
{
    heading(page, "Apparences");
    page.text("Un nouveau dessin de votre soigneur, une classe à la fois. Aucun effet sur les combats.", LEAD);
    Box& skins = cards(page, game.room);
    for (HealerSkin const& skin : healer_skins())
        skin_card(skins, game, skin);
}

// --- What the player has ---

void bought(Box& page, Game& game)
{
    std::vector<Product const*> owned;
    for (Product const& product : products()) {
        // The season pass is looked up in the store, the other products in the player's shop
        // state. Skins are left out of this list, because their own cards above already show them
        // as acquired.
        bool const pass = product.id == ProductId::season_pass && game.purchases.store.owns(product.id);
        if (skin_class(product.id) == ClassId::none && (pass || game.state.shop.owns(product.id)))
            owned.push_back(&product);
    }
    if (owned.empty())
        return;
    heading(page, "Déjà acquis");
    Box& strips = cards(page, game.room);
    for (Product const* product : owned) {
        Box& strip = strips.key(product->id).row(STRIP).gap(12);
        strip.picture({product->icon}, 32);
        strip.text(product->name, DETAIL).ink(Ink::text).grow();
        strip.add<CheckMark>();
    }
}

void shop_page(Box& page, Game& game)
{
    using P = ProductId;
    page.text("Les achats « Pour toujours » valent pour toutes vos parties.", LEAD);
    offers(page, game, "Pour bien commencer", {P::starter_pack});
    offers(page, game, "Ce mois-ci", {P::season_pass});
    // One of the two packs is proposed, never both: the wishes once artifacts are unlocked, the
    // artifacts until then. offers() still drops it when the store does not sell it.
    offers(
        page, game, "Le puits aux vœux", {game.state.well->artifacts_unlocked ? P::wishes_pack : P::artifacts_pack});
    offers(page, game, "Perles de lune", {P::pearls_small, P::pearls_medium, P::pearls_large, P::pearls_huge});
    offers(page, game, "Pour toujours", FOREVER_ORDER);
    other_looks(page, game);
    bought(page, game);
    page.button("Restaurer mes achats", PILL, [&game] { game.toasts.say(game.purchases.store.restore_purchases()); })
        .align(Align::centre);
}

// Decides both the notice on the page's icon and, on opening, whether the offer counts as seen;
// the two must agree, or the notice would outlast the visit.
bool starter_waits(Game const& game)
{
    return game.purchases.store.offers(ProductId::starter_pack) && !game.state.lessons->starter_seen;
}

} // namespace

Page const SHOP_PAGE{
    .name = "Boutique",
    .icon = {"icon_coin"},
    .place = Place::chest,
    .show = shop_page,
    .notice =
        [](Game const& game) {
            return starter_waits(game) ? Notice{"offre de départ", true} : Notice{};
        },
    .opened =
        [](Game& game) {
            // Marked only while the offer is on sale: a visit at a time when the store does not
            // have it leaves the notice for later.
            if (starter_waits(game))
                game.state.lessons.mark_seen(SeenOnce::starter);
        },
};
