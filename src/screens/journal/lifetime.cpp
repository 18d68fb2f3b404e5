/*
 * Builds the table of lifetime figures from the game state, as label and text pairs in reading
 * order. Nothing is stored or changed: the rows are worked out afresh on each call, most from the
 * stats counters and a few from the waves, achievements, bestiary and ascension. The texts are
 * finished here, so whoever shows them has no formatting left to do.
 */
#include "screens/journal/lifetime.h"

#include "data/classes.h"
#include "player/game_state.h"
#include "words/numbers.h"

namespace {

std::string favorite_spell_text(GameState const& state)
{
    FavoriteSpell const favorite = state.achievements.favorite_spell();
    // A null spell, as when no favourite can be found, turns into a dash, so the row is still
    // there.
    Spell const* const spell = find_spell(favorite.spell);
    return spell ? fill("%s (%s)", {spell->name, grouped(favorite.casts)}) : "-";
}

} // namespace

std::vector<LifetimeRow> lifetime_rows(GameState const& state)
{
    Stats const& stats = state.stats;
    // Shortcut for the plain counters; healing, gold and play time skip it because they need other
    // formats.
    auto const count = [&stats](StatId id) { return grouped(stats[id]); };
    return {
        {"Meilleure vague", grouped(state.waves->best_wave_ever)},
        {"Vagues franchies", count(StatId::waves_cleared)},
        {"Ennemis vaincus", count(StatId::kills)},
        {"Soins prodigués", short_number(stats[StatId::healing])},
        {"Sorts lancés", count(StatId::casts)},
        {"Sort favori", favorite_spell_text(state)},
        {"Surplus de soin", percent_text(state.achievements.overheal_share())},
        {"Petits soins", count(StatId::taps)},
        {"Or gagné", short_number(stats[StatId::gold_earned])},
        {"Éclats gagnés", count(StatId::shards_earned)},
        {"Fusions d'armes", count(StatId::fusions)},
        {"Paliers du bestiaire",
         fill("%d / %d", {state.bestiary.bestiary_tiers_total(), Bestiary::bestiary_tiers_max()})},
        {"Étages de donjon vaincus", count(StatId::dungeon_floors)},
        {"Donjons terminés", count(StatId::dungeon_clears)},
        {"Ascensions", grouped(state.ascension->ascensions)},
        {"Défaites", count(StatId::wipes)},
        {"Temps de jeu", duration_text(stats[StatId::play_time])},
    };
}
