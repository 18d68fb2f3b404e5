/*
 * Makes a wish and shows its outcome in a popup. The well settles the wish at once and its result
 * goes into the Reveal that the caller keeps; reveal_card then only tells of it, first with the
 * wheel, then with the artifact and the offer of another wish. Actions hold references to that
 * Reveal, so it must outlive the boxes drawn from it.
 */
#include "screens/well/reveal.h"

#include "look/marks.h"
#include "player/game_state.h"
#include "screens/collection.h"
#include "screens/game.h"
#include "screens/popup.h"
#include "screens/toasts.h"
#include "screens/well/artifacts.h"
#include "screens/well/wheel.h"
#include "stage/sound.h"

namespace {

constexpr float CARD = 600;
constexpr float ICON = 132;
constexpr SoundId SOUNDS[ARTIFACT_TIERS] = {SoundId::loot, SoundId::relic, SoundId::ascend};
constexpr TextStyle TITLE{Face::display, 26, Ink::title};
constexpr Move POP{
    .opacity = 0, .zoom = 0.8f, .tint = {2.2f, 2.2f, 2.2f, 1}, .seconds = 0.3f, .curve = Curve::overshoot};

void ring(Game& game, Reveal& reveal)
{
    // The wheel's callback and a skip both come here, and the exchange lets the sound play once a
    // wish.
    if (!std::exchange(reveal.rang, true))
        game.sounds.play(SOUNDS[reveal.wish.tier]);
}

void medallion(Box& tile, WishResult const& wish)
{
    Colour const tier = tier_colour(wish.tier);
    // Rarer tiers shine more: tiers 0, 1 and 2 reach 10, 16 and 22, with 14, 26 and 38 sparks. The
    // radius is half the icon plus its margin, 66 + 4 = 70, which makes the box of 140 a circle.
    float const reach = 10 + 6 * static_cast<float>(wish.tier);
    Box& disc = tile.column(
        {.inside = {4, 4, 4, 4},
         .fill = tier.faded(0.28f),
         .radius = ICON / 2 + 4,
         .glow = tier.faded(0.75f),
         .glow_reach = reach});
    disc.align(Align::centre);
    disc.picture(artifact_art(wish.id), ICON);
    disc.add<Sparks>().cover().show(
        {.count = 14 + 12 * wish.tier,
         .life = 1.1f,
         .speed = 150,
         .size = 6,
         .first = tier,
         .last = tier.faded(0),
         .burst = true});
}

void outcome(Box& tile, WishResult const& wish)
{
    if (wish.is_new) {
        tile.text("Nouveau !", SUBHEAD).ink(Ink::heal).centred();
    } else if (wish.refund > 0) {
        tile.text(fill("+%d perles", {wish.refund}), SUBHEAD).ink(Ink::pearl).centred();
    } else {
        tile.text("+1 étoile", SUBHEAD).ink(Ink::heal).centred();
        star_row(tile, wish.stars, ARTIFACT_STAR_MAX, 20).align(Align::centre);
    }
}

void drawn_artifact(Box& card, Game const& game, WishResult const& wish)
{
    // Relies on the id being a known artifact; reveal_card has already turned away none.
    Artifact const& artifact = *find_artifact(wish.id);
    Box& tile = card.column().gap(6);
    tile.comes(POP);
    medallion(tile, wish);
    tile.text(artifact.name, ROW_TITLE).ink(tier_ink(game, wish.tier)).centred();
    outcome(tile, wish);
    tile.text(game.state.well.artifact_text(wish.id, wish.stars), BODY).centred();
}

void next_wish(Box& card, Game& game, Reveal& reveal)
{
    Well const& well = game.state.well;
    if (!well.can_wish()) {
        card.text(fill("%d perle%s de lune", {well->pearls, plural(well->pearls)}), CAPTION)
            .ink(Ink::pearl)
            .centred();
        return;
    }
    Words const words = well->free_wishes > 0
        ? Words{"Encore un vœu · offert"}
        : Words{fill("Encore un vœu · %d perles sur %d", {well.wish_cost(), well->pearls})};
    card.button(words, large(MAIN_BUTTON), [&game, &reveal] { make_wish(game, reveal); });
}

} // namespace

void make_wish(Game& game, Reveal& reveal)
{
    WishResult const wish = game.state.well.make_wish();
    if (wish.id == BoonId::none)
        return game.toasts.say("Pas assez de perles de lune.");
    // A refused wish returns above and leaves the Reveal alone. Here shown and rang fall back to
    // false, so the new wheel turns and may sound, and the higher number gives it boxes of its
    // own.
    reveal = {.wish = wish, .number = reveal.number + 1};
}

void reveal_card(Box& page, Game& game, Reveal& reveal)
{
    if (reveal.wish.id == BoonId::none)
        return;
    auto const skip = [&game, &reveal] {
        reveal.shown = true;
        ring(game, reveal);
    };
    // Only the wish is cleared. The number stays, so the next wish still gets a key not used
    // before.
    auto const close = [&reveal] { reveal.wish = {}; };
    Box& card = popup(page, game, CARD, close).gap(12);
    card.on_outside(reveal.shown ? Action{} : skip);
    card.text(reveal.shown ? Text{"Vœu exaucé !"} : "Le puits s'illumine…", TITLE).centred();
    if (!reveal.shown) {
        card.on_touch([skip](Point) { skip(); });
        WishWheel& wheel = card.key(reveal.number).add<WishWheel>();
        wheel.show(reveal.wish.id, [&game, &reveal] { ring(game, reveal); });
        wheel.align(Align::centre);
        card.text("Touchez pour passer.", CAPTION).centred();
        // The draw in which the wheel ends still shows the wheel; the result comes with the next
        // one.
        reveal.shown = wheel.ended();
        return;
    }
    Box& result = card.key(reveal.number).column().gap(12);
    drawn_artifact(result, game, reveal.wish);
    next_wish(result, game, reveal);
    result.button("Continuer", SECOND_BUTTON, close);
    ignore_second_click(result); // which was to skip the wheel, not to pay for another wish
}
