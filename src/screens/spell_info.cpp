#include "screens/spell_info.h"

#include "combat/combat.h"
#include "look/figures.h"
#include "look/styles.h"
#include "player/game_state.h"
#include "screens/altar/spell_texts.h"
#include "screens/game.h"
#include "stage/widgets.h"
#include "words/numbers.h"

namespace {

void header(Box& card, Art const& art, Words const& name, Words const& facts)
{
    Box& row = card.row().gap(12);
    row.picture(art, 56);
    Box& texts = row.column().gap(0).grow();
    texts.text(name, SECTION).ink(Ink::gold);
    texts.text(facts, CAPTION);
}

void tap_info(Box& card, Game& game)
{
    Healer const& healer = game.state.healer;
    Text const resource = healer.resource_rule().word;
    int const cost = static_cast<int>(healer.tap_mana_cost());
    int const rank = healer.healer_upgrade_level(HealerUpgradeId::tap);
    header(
        card, "icon_tap", "Petit soin", fill("Rang %d · %d %s · instantané · sans recharge", {rank, cost, resource}));
    card.text("Pas de case dans la barre de sorts : il s'améliore à l'autel, page Sorts.", CAPTION);
}

} // namespace

void spell_info(Box& card, Game& game, SpellId id)
{
    Seat const& seat = game.fight.seat_at(0);
    Spells const& numbers = seat.loadout->spells;
    Spell const* const spell = numbers.spell_def(id);
    if (!spell)
        return tap_info(card, game);
    if (!numbers.is_spell_unlocked(*spell)) {
        header(card, spell_art(*spell), spell->name, fill("Se débloque au niveau %d", {spell->unlock_level}));
        card.text(spell->desc, BODY);
        return;
    }
    double const cast = numbers.spell_cast_time(*spell);
    std::string const speed = cast > 0 ? fill("incantation %s", {seconds_text(cast)}) : fill("instantané", {});
    std::string const rest = fill("recharge %s", {seconds_text(numbers.spell_cooldown(*spell))});
    header(card, spell_art(*spell), spell->name, fill("%s · %s", {speed, rest}));
    card.text(spell_text(*seat.loadout, *spell, cartomancer::draw_seconds(game.fight)), BODY);
}
