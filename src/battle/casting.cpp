/*
 * Turns presses, carried spells, taps and keys into casts of the fight, and answers what is being
 * aimed at whom. The buttons call carry() while a finger moves and drop() when it ends; carried
 * holds the state between the two. The questions at the end read carried, the mouse and the
 * running cast afresh each time, so they store no aim of their own. The bar must be filled for
 * keys and buttons to be matched to spells.
 */
#include "battle/casting.h"

#include "battle/spell_state.h"
#include "look/sound_ids.h"
#include "player/game_state.h"
#include "words/clicks.h"

namespace {

struct SpellKey {
    Key key;
    std::string_view name;
};
// The order is that of the bar: the fifth row, Q, casts the spell in bar[4]. press_key() and
// key_name() both rely on it.
constexpr SpellKey SPELL_KEYS[] = {
    // by their place on the keyboard, whatever is written on them
    {Key::digit_1, "1"}, {Key::digit_2, "2"}, {Key::digit_3, "3"}, {Key::digit_4, "4"}, {Key::q, "Q"},
    {Key::w, "W"},       {Key::e, "E"},       {Key::r, "R"},       {Key::t, "T"},
};
// The first four rows are always named by their digit, whatever the keyboard prints there; for the
// letters the device is asked first.
constexpr int DIGITS = 4;

} // namespace

Spell const* Casting::spell(SpellId id) const
{
    return fight_.seat_at(0).loadout->spells.spell_def(id);
}

bool Casting::can_press(SpellId id) const
{
    Spell const* const pressed = spell(id);
    return pressed && spell_state(fight_, *pressed).can_press();
}

void Casting::press(SpellId id)
{
    if (can_press(id)) // it may have changed under the finger
        fight_.cast(id);
}

void Casting::carry(SpellId id, Finger const& finger)
{
    // The distance only matters at the start. A way of (15, 20) is 25 long and picks the spell up;
    // after that it stays carried even if the finger comes back close to where it began.
    bool const far = std::hypot(finger.way().x, finger.way().y) > CARRIED_FROM;
    Spell const* const held = spell(id);
    if (held && can_be_aimed(*held) && (far || carried.spell == id))
        carried = {id, finger.at, hero_at_(finger.at)};
}

void Casting::drop(SpellId id, Finger const& finger)
{
    // Carrying ends here in every case, also for a lost finger or a spell that can't be cast any
    // more.
    Carried const dropped = std::exchange(carried, {});
    if (finger.lost || !can_press(id))
        return;
    // If nothing was carried, this was a plain press, and hero is -1, which lets the fight choose.
    // A spell carried to a place without a hero is called off instead.
    if (dropped.spell == SpellId::none || dropped.hero >= 0)
        fight_.cast(id, dropped.hero);
    else
        fight_.say("Ciblage annulé.");
}

void Casting::let_go()
{
    stage_.lose_finger();
    carried = {};
    explained = {};
}

void Casting::tap(int hero)
{
    if (tapped)
        tapped();
    if (!fight_.tap_hero(hero) && stage_.play_sound)
        stage_.play_sound(SoundId::fail);
}

bool Casting::press_key(Key key)
{
    auto const known = std::find_if(
        std::begin(SPELL_KEYS), std::end(SPELL_KEYS), [key](SpellKey const& row) { return row.key == key; });
    // An unknown key gives the place past the last row, which the next check turns away together
    // with places the bar doesn't fill.
    auto const place = static_cast<std::size_t>(known - std::begin(SPELL_KEYS));
    Spell const* const wanted =
        place < std::size(SPELL_KEYS) && place < bar.size() ? spell(bar[place].spell) : nullptr;
    if (!wanted)
        return false;
    // The key counts as used even if the fight refuses the cast.
    fight_.cast(wanted->id, can_be_aimed(*wanted) ? pointed_at() : -1);
    return true;
}

std::string Casting::key_name(int place) const
{
    if (place >= static_cast<int>(std::size(SPELL_KEYS)) || !speaks_of_clicks())
        return {};
    SpellKey const& row = SPELL_KEYS[place];
    std::string const written = place < DIGITS ? std::string{} : stage_.device().letter(row.key);
    return written.empty() ? std::string{row.name} : written;
}

Rect Casting::button_of(SpellId id) const
{
    for (Slot const& slot : bar)
        if (auto const button = slot.button.lock(); slot.spell == id && button && *button)
            return (*button)->rect();
    return {};
}

SpellId Casting::touched() const
{
    // A disabled button is passed over, so it gives no preview under a finger or the mouse.
    for (Slot const& slot : bar) {
        auto const button = slot.button.lock();
        Widget const* const widget = button ? *button : nullptr;
        bool const here =
            widget && (widget == stage_.pressed() || widget == stage_.dragged() || widget == stage_.hovered());
        if (here && widget->wishes().enabled)
            return slot.spell;
    }
    return {};
}

int Casting::pointed_at() const
{
    // While a spell is carried, the mouse isn't asked: over nobody the answer is -1. aimed_at()
    // keeps to this and doesn't fall back to the running cast's target.
    if (carried.spell != SpellId::none)
        return carried.hero;
    return speaks_of_clicks() && stage_.mouse() ? hero_at_(*stage_.mouse()) : -1; // a finger rests on nobody
}

int Casting::aimed_at() const
{
    int const pointed = pointed_at();
    if (pointed >= 0 || carried.spell != SpellId::none)
        return pointed;
    HeroUnit const* const target = fight_.seat_at(0).casting.target.get();
    return target ? target->index : -1;
}

HealPreview Casting::preview() const
{
    // A spell carried over a hero comes first, then a touched button. One carried over nobody
    // skips the buttons and leaves the preview to the running cast.
    if (carried.hero >= 0)
        return fight_.heal_preview(carried.spell, carried.hero);
    SpellId const aimed = carried.spell == SpellId::none ? touched() : SpellId::none;
    if (aimed != SpellId::none)
        return fight_.heal_preview(aimed);
    RunningCast const& cast = fight_.seat_at(0).casting;
    HeroUnit const* const target = cast.target.get();
    return cast.spell == SpellId::none ? HealPreview{} : fight_.heal_preview(cast.spell, target ? target->index : -1);
}
