/*
 * Shows the widgets that a player can set, press or write in, along with bars that merely display
 * a value. The entries of CONTROLS are functions that fill a box. What the player changes lives in
 * the box through keep(), and the callbacks write it back there, so the functions themselves hold
 * no state.
 */
#include "exhibits.h"

#include "look/picker.h"

namespace {

constexpr Exhibit CONTROLS[] = {
    {"Switches and sliders",
     [](Box& box, Kit&) {
         // One value behind both switches. The second shows its opposite and stores !now, so
         // turning either on turns the other off.
         bool& on = box.keep<bool>();
         Box& row = box.row();
         row.add<Toggle>().show(on, [&on](bool now) { on = now; });
         row.add<Toggle>().show(!on, [&on](bool now) { on = !now; });
         // Shared by the smooth slider and the stepped one, so moving one moves the other.
         float& value = box.keep<float>();
         box.add<Slider>().show(value, [&value](float now) { value = now; });
         box.add<Slider>().steps(4).show(value, [&value](float now) { value = now; });
     }},
    {"Bars",
     [](Box& box, Kit& kit) {
         float const share = kit.stage.beat(4);
         box.bar(0.62, Ink::xp).height(10);
         Bar& health = box.bar(share, Ink::health).framed(TRACK, FILLING).glides();
         // The cast cuts the fraction off: a share of 0.379 reads 37 %.
         health.height(24).text(fill("%d %%", {static_cast<int>(share * 100)}), TAG).centred().cover();
         box.bar(0.03, Ink::mana).framed(TRACK, FILLING).height(24);
     }},
    {"One written line: sixteen letters",
     [](Box& box, Kit&) {
         std::string& name = box.keep<std::string>();
         box.add<Field>().name("line").show(name, "3 à 16 caractères", BODY, 16);
         box.text(name, CAPTION);
     }},
    {"Several lines",
     [](Box& box, Kit&) {
         // keep() is given a type and no value, so the starting text has to come from a member's
         // default.
         struct Letter {
             std::string words =
                 "Le boss ne lance plus son coup signature, et le combat se fige dès la vague suivante.";
         };
         box.add<Field>().show(box.keep<Letter>().words, "Par exemple…", DETAIL, 2000).lines(4);
     }},
    {"A choice from a list",
     [](Box& box, Kit&) {
         int& chosen = box.keep<int>();
         Option const options[] = {
             {std::string{"Toujours"}}, {std::string{"Jamais"}}, {std::string{"Plus tard"}, false}};
         picker(box, options, chosen, [&chosen](int now) { chosen = now; });
     }},
    {"What it says under the mouse",
     [](Box& box, Kit&) { box.button(std::string{"Arrêtez-vous ici"}, PILL, [] {}).tip(std::string{"Bravo !"}); }},
};

} // namespace

std::span<Exhibit const> controls()
{
    return CONTROLS;
}
