/*
 * Describes the scribe's glyphs and the spells that act on them, as a table of SpellKind and
 * function behind sentences::scribe. The three glyph texts and the quill all quote GLYPH_SECONDS,
 * so a glyph's lifetime is told the same way wherever it appears. Thresholds and limits come from
 * constants or from the player's state, and power fills in the strength or, for the seal and the
 * manuscript, the time.
 */
#include "screens/altar/sentences.h"

#include "data/classes/scribe.h"
#include "player/classes/scribe.h"

namespace {

using K = SpellKind;

constexpr Sentence SENTENCES[] = {
    {K::glyph_mend,
     [](Now now) {
         // Four values go in reading order: lifetime, threshold, healing, limit. Threshold and
         // limit depend on the player's state, so they are computed for each text.
         return fill(
             "Un glyphe de %s soigne l'allié quand il passe sous %s de ses PV : %s PV. "
             "Écrit sur un allié déjà en dessous, il attend que celui-ci remonte. %d glyphes au plus par héros.",
             {seconds_text(GLYPH_SECONDS), percent_text(scribe::glyph_mend_ratio(now.her)), Amount{now.power},
              scribe::glyph_max(now.her)});
     }},
    {K::glyph_ward,
     [](Now now) {
         // Two shares that are easily swapped: the constant is the size a blow must exceed, power
         // is how much of it is removed. The minus sign belongs to the pattern, so power stays
         // positive: 0.4 reads as -40 percent.
         return fill(
             "Un glyphe de %s réduit le prochain coup qui prendrait plus de %s des PV de l'allié : -%s.",
             {seconds_text(GLYPH_SECONDS), percent_text(GLYPH_WARD_BLOW_RATIO), percent_text(now.power)});
     }},
    {K::glyph_rise,
     [](Now now) {
         return fill(
             "Un glyphe de %s relève aussitôt l'allié avec %s de ses PV s'il tombe, "
             "sauf si tout le groupe tombe. %d au plus dans le groupe.",
             {seconds_text(GLYPH_SECONDS), percent_text(now.power), scribe::glyph_rise_max(now.her)});
     }},
    {K::quill,
     [](Now now) {
         return fill(
             "Soigne un allié de %s PV et ranime ses glyphes pour %s.",
             {Amount{now.power}, seconds_text(GLYPH_SECONDS)});
     }},
    {K::codex,
     [](Now now) {
         // Power is the strength of the triggered glyphs as a ratio, so 1.5 would read as 150
         // percent.
         return fill("Déclenche tous les glyphes d'un coup à %s, sans les effacer.", {percent_text(now.power)});
     }},
    {K::great_book, [](Now) { return fill("Écrit un glyphe de soin et un glyphe de garde sur chaque héros.", {}); }},
    {K::eternal_seal,
     [](Now now) { return fill("Pendant %s, aucun héros ne peut passer sous 1 PV.", {seconds_text(now.power)}); }},
    {K::manuscript,
     [](Now now) {
         return fill(
             "Pendant %s, chaque soin que vous lancez écrit aussi un glyphe de soin sur sa cible.",
             {seconds_text(now.power)});
     }},
};

} // namespace

std::span<Sentence const> sentences::scribe()
{
    return SENTENCES;
}
