/*
 * Draws the artifacts by tier as a grid of tiles, and one of them in a popup with its effect and
 * its next star. The collection gets its counts from the caller, so a page can hold back a fresh
 * draw, whereas the card asks the well itself. Touching a tile only passes the id to the caller,
 * who keeps it and draws the card from then on.
 */
#include "screens/well/artifacts.h"

#include "look/marks.h"
#include "player/game_state.h"
#include "screens/collection.h"
#include "screens/game.h"
#include "screens/popup.h"

namespace {

constexpr float CARD = 600;
constexpr TextStyle NAME{Face::display, 24, Ink::title, true};

void next_star(Box& card, Game const& game, Artifact const& artifact)
{
    Well const& well = game.state.well;
    // Negative means never drawn, while 0 is an owned artifact without a star yet. Only the middle
    // case may ask for the text of stars + 1, as it stays within ARTIFACT_STAR_MAX.
    int const stars = well.artifact_stars(artifact.id);
    if (stars < 0) {
        card.text("Pas encore sorti du puits.", CAPTION);
    } else if (stars < ARTIFACT_STAR_MAX) {
        card.text(fill("Étoile suivante : %s", {well.artifact_text(artifact.id, stars + 1)}), BODY).ink(Ink::heal);
        card.text("Un double tiré au puits ajoute une étoile.", CAPTION);
    } else {
        card.text(
            fill(
                "Toutes ses étoiles : un double rend %d perles de lune.",
                {ARTIFACT_REFUNDS[static_cast<std::size_t>(artifact.tier)]}),
            CAPTION);
    }
}

void artifact_tile(Box& tiles, Artifact const& artifact, int stars, Action open)
{
    bool const owned = stars >= 0;
    Box& tile = collection_tile(tiles.key(artifact.id), tile_border(artifact.tier, owned), std::move(open));
    tile.picture(artifact_art(artifact.id), 72).art_tint(owned ? Colour{} : NOT_OWNED).align(Align::centre);
    if (owned)
        star_row(tile, stars, ARTIFACT_STAR_MAX, 16).align(Align::centre);
    tile_name(tile, artifact.name, owned);
}

} // namespace

Art artifact_art(BoonId id)
{
    return {to_text(id), "artifacts"};
}

int count_drawn(DrawnArtifacts const& drawn, std::span<Artifact const> all)
{
    return static_cast<int>(
        std::count_if(all.begin(), all.end(), [&](Artifact const& each) { return drawn[each.id] > 0; }));
}

void artifact_collection(
    Box& page, Game const& game, DrawnArtifacts const& drawn, std::function<void(BoonId)> const& open)
{
    heading(page, "Collection");
    page.text(
        "Chaque artefact possédé agit dans l'aventure et le donjon du jour, jamais dans l'épreuve, le Deck ni le "
        "raid. "
        "Touchez un artefact pour lire son effet et ses étoiles.",
        CAPTION);
    for (int tier = 0; tier < ARTIFACT_TIERS; ++tier) {
        auto const all = artifacts_of_tier(tier);
        Box& tiles = tier_section(page, game, tier, count_drawn(drawn, all), static_cast<int>(all.size()));
        // The counts are stars + 1, so 0 becomes -1 and the tile looks not owned, while 1 becomes
        // 0 stars. The action holds copies of open and the id, as it runs after this loop.
        for (Artifact const& artifact : all)
            artifact_tile(tiles, artifact, drawn[artifact.id] - 1, [open, id = artifact.id] { open(id); });
    }
}

void artifact_card(Box& page, Game& game, BoonId id, Action const& close)
{
    Artifact const* const artifact = find_artifact(id);
    // An unknown id draws nothing, not even the popup.
    if (!artifact)
        return;
    Well const& well = game.state.well;
    bool const owned = well.has_artifact(id);
    Box& card = popup(page, game, CARD, close).gap(10);
    Box& head = card.row().gap(14);
    head.picture(artifact_art(id), 104).art_tint(owned ? Colour{} : NOT_OWNED);
    Box& texts = head.column().gap(4).grow();
    texts.text(artifact->name, NAME).ink(tier_ink(game, artifact->tier));
    texts.text(artifact_tier_label(artifact->tier), CAPTION).ink(tier_ink(game, artifact->tier));
    if (owned)
        star_row(texts, well.artifact_stars(id), ARTIFACT_STAR_MAX, 22);
    // An artifact never drawn has negative stars, so its effect is shown as it would be with none.
    card.text(well.artifact_text(id, std::max(0, well.artifact_stars(id))), BODY);
    next_star(card, game, *artifact);
    card.button("Fermer", SECOND_BUTTON, close);
}
