// All families that the party has met or will meet, and the threats that were explained.
#include "base/utf8.h"
#include "data/hints.h"
#include "look/marks.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "screens/journal/family_sheet.h"
#include "screens/pages.h"
#include "stage/stage.h"
#include "stage/widgets.h"
#include "words/numbers.h"

namespace {

constexpr float LEAST_CARD = 260;
constexpr float MARGINS = 110;
constexpr float GAP = 10;
constexpr TextStyle NAME{Face::bold, 20, Ink::text};
constexpr TextStyle THREAT{Face::bold, 18, Ink::text, true};

// Which family's sheet is open. The page keeps it between builds, and the cards set it through a
// reference.
struct Open {
    FamilyId family{};
};

struct Threat {
    HintId id{};
    Art icon{};
};
constexpr Threat THREATS[] = {
    {HintId::poison, "status_poison"},
    {HintId::stun, "status_stun"},
    {HintId::cast, "status_danger"},
    {HintId::wound, "status_wound"},
    {HintId::bomb, "status_bomb"},
    {HintId::mark, "status_mark"},
    {HintId::curse, "status_curse"},
    {HintId::tap_fatigue, "icon_tap"},
    {HintId::elite_vampirism, "status_hot"},
    {HintId::elite_fury, "icon_speed"},
    {HintId::elite_carapace, "status_shield"},
    {HintId::elite_hex, "status_wound"},
};

void family_card(Box& grid, Game& game, BestiaryFamily const& family, FamilyId& open)
{
    Bestiary const& bestiary = game.state.bestiary;
    int const kills = bestiary.bestiary_count(family.id);
    int const tier = bestiary.bestiary_tier(family.id);
    bool const met = kills > 0;
    // At the last tier there is no further threshold to look up, which the choice of `next` below
    // depends on.
    bool const complete = tier == BESTIARY_TIERS;
    Box& card = grid.key(family.id).row(STRIP).gap(12);
    card.height(112).tip(met ? family.name : Text{"Famille inconnue"}).sound(SoundId::tap);
    // The press only notes the family and marks it as seen; the sheet itself is added at the end
    // of bestiary_page().
    card.on_press([&game, &open, id = family.id] { open_family(game, open, id); });

    family_portrait(card, game, family, 64);
    Box& texts = card.column().gap(3).grow();
    texts.text(met ? Words{family.name} : "???", NAME).shrinks(15);
    if (met) {
        // `tier` counts the thresholds reached, so it is also the index of the next one. With
        // thresholds 10, 50 and 200, 30 kills make tier 1, the next is tiers[1] = 50 and the bar
        // stands at 0.6. A complete family is measured against its own kills, which fills the bar.
        int const next = complete ? kills : family.tiers[static_cast<std::size_t>(tier)];
        texts.text(fill("Palier %d / %d", {tier, BESTIARY_TIERS}), CAPTION);
        // Without the cast, the division of whole numbers would leave the bar empty until the
        // threshold is reached.
        texts.bar(static_cast<double>(kills) / next, Ink::shard_fill).framed(TRACK, FILLING).height(12);
        if (complete)
            texts.text("Complet", CAPTION).ink(Ink::gold);
        else
            texts.text(fill("%s / %s", {Amount{double(kills)}, Amount{double(next)}}), CAPTION);
    } else {
        texts.text("Pas encore rencontrée", CAPTION);
    }
    // The dot shows that a tier was reached since the sheet was last opened, and only if notices
    // are switched on. open_family() marks the family as seen, which is meant to remove it.
    if (tier > bestiary->bestiary_seen[family.id] && game.state.settings.on(Switch::notices_enabled))
        card.add<NoticeDot>().pin(1, 0, {-4, 4});
}

void families(Box& page, Game& game, FamilyId& open)
{
    // Named `book` because a local called `bestiary` would hide the function bestiary(), which is
    // needed below.
    Bestiary const& book = game.state.bestiary;
    auto const met = [&book](BestiaryFamily const& family) { return book.bestiary_count(family.id) > 0; };
    if (std::none_of(bestiary().begin(), bestiary().end(), met))
        page.text("Aucune famille vaincue pour l'instant. Chaque monstre battu ajoute la sienne ici.", BODY);
    // n cards need n widths but only n - 1 gaps, hence the extra GAP on top. A page of 1200 gives
    // (1200 - 110 + 10) / 270, so 4 columns. On a narrow page there are still 2, even if the cards
    // then get smaller than LEAST_CARD.
    int const fitting = static_cast<int>((game.room.page - MARGINS + GAP) / (LEAST_CARD + GAP));
    Box& grid = page.grid(std::clamp(fitting, 2, 6)).gap(GAP);
    // Two passes over the same list instead of a sort, so both halves keep the order of
    // bestiary().
    for (bool const turn : {true, false}) // whom the party knows comes first
        for (BestiaryFamily const& family : bestiary())
            if (met(family) == turn)
                family_card(grid, game, family, open);
}

void threat_row(Box& grid, Game const& game, Threat const& threat)
{
    bool const met = game.state.lessons.threat_hint_seen(to_text(threat.id));
    Box& row = grid.row(STRIP).gap(12);
    // An unknown threat shows only the outline of its icon, in a shade that suits the theme.
    row.picture(threat.icon, 40).art_tint(met ? Colour{} : silhouette(game.stage.theme()));
    Box& texts = row.column().gap(2).grow();
    if (!met) {
        texts.text("???", THREAT);
        texts.text("Menace pas encore rencontrée.", DETAIL);
        return;
    }
    std::string_view const hint = threat_hint(threat.id).str(); // "Title : what it does"
    // Split at the first colon; later ones stay in the description. "Poison : perd des PV" becomes
    // the title "Poison" and the line "Perd des PV". A hint without a colon is shown whole, with
    // no title.
    std::size_t const colon = hint.find(':');
    if (colon == hint.npos) {
        texts.text(std::string{hint}, DETAIL);
        return;
    }
    texts.text(std::string{trimmed(hint.substr(0, colon))}, THREAT);
    texts.text(capitalized(trimmed(hint.substr(colon + 1))), DETAIL);
}

void bestiary_page(Box& page, Game& game)
{
    FamilyId& open = page.keep<Open>().family;
    // A sheet left open on an earlier visit must not come back with the page.
    if (page.is_new())
        open = {};

    page.text(
        "Chaque famille vaincue enrichit le bestiaire : à chaque palier, le groupe frappe plus fort contre elle et "
        "encaisse moins.",
        LEAD);
    page.text(
        "Vous découvrez son histoire, ses techniques puis son point faible. Les combats hors ligne comptent aussi.",
        CAPTION);
    page.text(
        fill(
            "Paliers atteints : %d / %d",
            {game.state.bestiary.bestiary_tiers_total(), Bestiary::bestiary_tiers_max()}),
        STATUS);
    families(page, game, open);

    heading(page, "Menaces");
    page.text("Chaque menace s'explique la première fois qu'elle frappe, puis se relit ici.", CAPTION);
    Box& threats = page.grid(game.room.wide ? 2 : 1).gap(GAP);
    for (Threat const& threat : THREATS)
        threat_row(threats, game, threat);

    // Closing only clears the choice, so the next build leaves the sheet out. This relies on
    // FamilyId::none being the zero value that {} gives.
    if (open != FamilyId::none)
        family_sheet(page, game, open, [&open] { open = {}; });
}

} // namespace

Page const BESTIARY_PAGE{
    .name = "Bestiaire",
    .icon = {"icon_bestiary"},
    .place = Place::journal,
    .show = bestiary_page,
    .notice =
        [](Game const& game) {
            return game.state.bestiary.has_new_bestiary_entry() ? Notice{Words{"nouveau palier du bestiaire"}}
                                                                : Notice{};
        },
};
