// The wishing well: pearls become artifacts.
#include "data/pearls.h"
#include "look/marks.h"
#include "player/calendar.h"
#include "player/game_state.h"
#include "screens/banner_card.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/navigation.h"
#include "screens/pages.h"
#include "screens/purchases.h"
#include "screens/toasts.h"
#include "screens/well/artifacts.h"
#include "screens/well/reveal.h"
#include "stage/sound.h"
#include "words/numbers.h"

namespace {

constexpr Text MORE_SHARDS = "Les quêtes, les succès, les défis et les ascensions en rapportent.";

// Kept by the page from one draw to the next, as the actions of its buttons change it in between.
struct View {
    BoonId artifact{}; // whose card is open
    Reveal reveal{};
    DrawnArtifacts drawn{}; // as far as the wheel has told
};

Box& header(Box& page, Words const& subtitle)
{
    return banner_card(
        page,
        {.painting = {"title_night", "backgrounds"}, // the moon lies in the lake
         .title = "Le puits aux vœux",
         .subtitle = subtitle,
         .prop = {"well", "sprites/camp"},
         .from = 0.62f,
         .height = 0.11f});
}

// Leads to the shop page only; nothing is bought here, even where the button names a price.
void shop_button(Box& box, Game& game, Words const& words, Where where = {})
{
    box.button(
        words, large(MONEY_BUTTON), [&game] { game.go.open(SHOP_PAGE); }, where);
}

void product_button(Box& box, Game& game, ProductId id)
{
    // The id must be in the product table, as the result is used unchecked.
    Product const& product = *find_product(id);
    shop_button(box, game, fill("%s · %s", {product.name, product.price}));
}

// --- While it is closed ---

void show_rules(Game& game)
{
    std::string const blank = "\n\n";
    // The first part is turned into a string so that the others can be joined to it with +.
    game.dialogs.tell(
        "Le puits aux vœux",
        Words{
            "Jetez des perles de lune dans le puits : chaque vœu en fait remonter un artefact. Un artefact agit tout "
            "le temps, sans rien équiper, et un double lui ajoute une étoile."}
                .str() +
            blank +
            fill(
                "Les perles viennent du donjon du jour, de l'épreuve et du Deck de la semaine, et des raids de "
                "guilde. "
                "Le puits s'ouvre pour de bon, ascensions comprises, et offre %d perles pour vos premiers vœux.",
                {UNLOCK_GIFT_PEARLS}) +
            blank +
            fill(
                "Il faut %d éclats d'âme pour ouvrir le puits. Les quêtes, les succès, les défis et les ascensions "
                "en rapportent.",
                {ARTIFACT_UNLOCK_SHARDS}));
}

void unlock(Game& game)
{
    // Read before the unlock, which may pay these pearls out and empty the count that the message
    // needs.
    int const banked = game.state.well->pearls_banked;
    // The well decides again here, because the shards may have changed while the question was
    // open. A refusal ends without sound or toast.
    if (!game.state.well.unlock_artifacts())
        return;
    game.sounds.play(SoundId::ascend);
    std::string text =
        fill("Le puits est ouvert : +%d perles de lune pour vos premiers vœux !", {UNLOCK_GIFT_PEARLS});
    if (banked > 0)
        text += " " +
            (banked == 1 ? Words{"Le puits vous rend la perle gardée."}.str()
                         : fill("Le puits vous rend les %d perles gardées.", {banked}));
    game.toasts.say(text);
}

void closed_well(Box& page, Game& game)
{
    Well const& well = game.state.well;
    Box& card = header(page, fill("%d artefacts à collectionner", {artifacts().size()}));
    Box& lead = card.row().gap(12);
    lead.text("Chaque vœu fait remonter un artefact. Tous ceux que vous avez agissent en même temps.", LEAD).grow();
    lead.button("Règles", PILL, [&game] { show_rules(game); }).width(104);
    card.button(
            fill("Ouvrir le puits (%d éclats d'âme)", {ARTIFACT_UNLOCK_SHARDS}), large(MAIN_BUTTON),
            [&game] {
                // The button only asks; unlock runs from the answer and does the spending.
                game.dialogs.ask(
                    fill("Ouvrir le puits aux vœux pour %d éclats d'âme ?", {ARTIFACT_UNLOCK_SHARDS}),
                    [&game] { unlock(game); });
            })
        .enabled(well.can_unlock_artifacts());
    // With a price of 50 and 38 shards in the purse, 12 are missing. At 50 or more the line
    // disappears.
    if (int const missing = ARTIFACT_UNLOCK_SHARDS - game.state.purse->shards; missing > 0)
        card.text(
            fill("Il vous manque %d éclat%s d'âme.", {missing, plural(missing)}) + " " +
                std::string{MORE_SHARDS.str()},
            CAPTION);
    if (!game.purchases.store.owns(ProductId::artifacts_pack))
        product_button(card, game, ProductId::artifacts_pack);
}

// --- Once it is open ---

void purse(Box& card, Well const& well)
{
    // The balance can be below zero after a refunded purchase. It is shown as it is, with the
    // reason below, or newly earned pearls would seem to vanish.
    int const pearls = well->pearls;
    Box& row = card.row().gap(10);
    row.picture({"icon_pearl"}, 32);
    row.text(fill("%d perle%s de lune", {pearls, plural(pearls)}), SUBHEAD).ink(Ink::pearl).flashes();
    row.space();
    if (well->free_wishes > 0)
        row.text(fill("Vœux offerts : %d", {well->free_wishes}), SUBHEAD).ink(Ink::heal);
    if (pearls < 0)
        card.text(
            "Un achat remboursé a repris ses perles. Celles que vous gagnez comblent d'abord ce manque.", CAPTION);
}

void wish(Box& card, Game& game, Reveal& reveal)
{
    Well const& well = game.state.well;
    int const cost = well.wish_cost();
    Words const words =
        well->free_wishes > 0 ? Words{"Faire un vœu · offert"} : Words{fill("Faire un vœu · %d perles", {cost})};
    card.button(words, large(MAIN_BUTTON), [&game, &reveal] { make_wish(game, reveal); })
        .enabled(well.can_wish())
        .name("wish");
    // A debt adds to what is missing: at a cost of 100, a balance of -20 lacks 120 pearls. The
    // well's own answer decides whether the line shows, since a free wish needs no pearls.
    if (int const missing = cost - well->pearls; !well.can_wish())
        card.text(fill("Encore %d perle%s pour un vœu.", {missing, plural(missing)}), CAPTION);
    card.text(
        fill(
            "Chaque vœu de la semaine coûte %d perles de plus que le précédent. Retour à %d perles dans %s.",
            {WISH_COST_STEP, WISH_COST,
             days_left_text(static_cast<double>(Trial::challenge_seconds_left(game.state.clock)))}),
        CAPTION);
    // Counts the next wish too, so 1 means that the very next one is sure to be legendary.
    int const sure = well.wishes_to_legendary();
    card.text(
            sure <= 1 ? Words{"Le prochain vœu sera légendaire !"}
                      : Words{fill("Un légendaire au plus tard dans %d vœux.", {sure})},
            SUBHEAD)
        .ink(Ink::shard);
}

void chances(Box& card)
{
    // The weights need not add up to 1 or 100, as each is divided by their sum: weights of 6, 3
    // and 1 would give 60, 30 and 10 %. The text names three tiers; a fourth would count in the
    // sum without being told.
    auto const share = [](std::size_t tier) {
        double sum = 0;
        for (double const weight : ARTIFACT_TIER_WEIGHTS)
            sum += weight;
        return whole_percent(ARTIFACT_TIER_WEIGHTS[tier] / sum);
    };
    card.text(
        fill("Chances à chaque vœu : rare %d %%, épique %d %%, légendaire %d %%.", {share(0), share(1), share(2)}),
        CAPTION);
}

void take_ad_pearls(Game& game)
{
    // Runs when the ad reports back, perhaps long after the button was drawn. The well decides
    // what is paid, and where it gives nothing there is neither sound nor toast.
    int const pearls = game.state.well.claim_pearl_ad();
    if (pearls <= 0)
        return;
    game.sounds.play(SoundId::coin);
    game.toasts.say(fill("+%d perles de lune.", {pearls}));
}

void ad_row(Box& card, Game& game)
{
    ServerClock const& clock = game.state.clock;
    if (game.state.well.pearl_ad_ready()) {
        // Whichever of the three wordings is chosen, it needs its one %d, which fill replaces with
        // the pearls.
        Text const words = game.purchases.ad_words("+%d perles · Pub", "+%d perles · Pass", "+%d perles · Sans pub");
        card.button(fill(words, {AD_PEARLS}), large(SECOND_BUTTON), [&game] {
            // The claim is handed over as a callback, so a press alone pays nothing.
            game.purchases.watch_ad([&game] { take_ad_pearls(game); });
        });
    } else if (!clock.is_known()) {
        card.text("Les perles du jour arrivent dès que la connexion revient.", CAPTION);
    } else {
        // Reached only with a known clock, as the time left in the day is worked out from it.
        card.text(
            fill(
                "Les perles du jour sont déjà prises. Les suivantes arrivent dans %s.",
                {duration_text(daily_seconds_left(clock))}),
            CAPTION);
    }
}

void open_well(Box& page, Game& game, View& view)
{
    // Counts what the wheel has told, not what the well holds; otherwise the title would give a
    // new artifact away while the wheel still turns.
    Box& card =
        header(page, fill("Collection : %d / %d", {count_drawn(view.drawn, artifacts()), artifacts().size()}));
    purse(card, game.state.well);
    wish(card, game, view.reveal);
    chances(card);
    ad_row(card, game);
    // The last entry of RANK_PEARLS is given as the least and the first as the most, so the table
    // must run from the best rank down.
    card.text(
        fill(
            "Le donjon du jour donne %d perle%s par étage. Votre premier raid gagné chaque jour en donne %d. "
            "L'épreuve et le Deck de la semaine en donnent de %d à %d selon votre rang final.",
            {DUNGEON_FLOOR_PEARLS, plural(DUNGEON_FLOOR_PEARLS), RAID_DAILY_PEARLS, *std::rbegin(RANK_PEARLS),
             *std::begin(RANK_PEARLS)}),
        CAPTION);
    Box& shop = card.grid(game.room.wide ? 2 : 1).gap(10);
    if (game.purchases.store.offers(ProductId::wishes_pack))
        product_button(shop, game, ProductId::wishes_pack);
    // The text promises a lowest price, so pearls_small must stay the cheapest of the pearl packs.
    shop_button(shop, game, fill("Perles de lune · dès %s", {find_product(ProductId::pearls_small)->price}));
}

// Draws the well on one half and the collection on the other, then the popups, with the reveal
// last. The kept View ties them together: a tile sets the artifact whose card opens, and a wish
// fills the reveal.
void well_page(Box& page, Game& game)
{
    View& view = page.keep<View>();
    // Coming back to the page drops an open card and an unfinished reveal. The wish is not lost,
    // as the well has already settled it, and the counts are read afresh just below.
    if (page.is_new())
        view = {};
    // The counts stand still while the wheel turns. A first draw raises the well's count from 0 to
    // 1 at once, but the tile stays grey until the wheel has ended or was skipped. This must come
    // before both halves, which read the counts.
    if (!view.reveal.turns())
        view.drawn = game.state.well->artifacts;
    auto const [wishes, found] = halves(page, game.room);
    if (game.state.well->artifacts_unlocked)
        open_well(wishes, game, view);
    else
        closed_well(wishes, game);
    artifact_collection(found, game, view.drawn, [&view](BoonId id) { view.artifact = id; });

    if (view.artifact != BoonId::none)
        artifact_card(page, game, view.artifact, [&view] { view.artifact = {}; });
    reveal_card(page, game, view.reveal);
}

Notice well_notice(Game const& game)
{
    GameState const& state = game.state;
    // Possible wishes come first; the opening is announced only when there are none, and only
    // until it has been seen once.
    if (state.well.can_wish()) {
        int const wishes = state.well.wishes_affordable();
        return {wishes <= 1 ? Words{"vœu possible"} : Words{fill("%d vœux possibles", {wishes})}, true};
    }
    bool const opens = state.well.can_unlock_artifacts() && !state.lessons->well_unlock_seen;
    return opens ? Notice{"puits à ouvrir", true} : Notice{};
}

void note_seen(Game& game)
{
    // Marked only once the well can be opened. Marking it on an earlier visit would swallow the
    // notice before it was ever due.
    if (game.state.well.can_unlock_artifacts())
        game.state.lessons.mark_seen(SeenOnce::well_unlock);
}

} // namespace

Page const WELL_PAGE{
    .name = "Le puits aux vœux",
    .icon = {"icon_pearl"},
    .place = Place::well,
    .columns = 2,
    .show = well_page,
    .notice = well_notice,
    .opened = note_seen,
    .left = note_seen, // it may have become possible meanwhile
};
