/*
 * Builds the gallery's samples of text: styles, signs, wrapping, alignment and a picture set
 * between words. Each entry of TEXTS pairs a title with a function that fills the box handed to
 * it, and texts() lends the table out as a span. The functions capture nothing, so what they share
 * lies at namespace scope.
 */
#include "exhibits.h"

#include "look/marks.h"

namespace {

// The style is held by reference, so it has to be an object that lives as long as the program; a
// temporary would not compile in a constexpr table.
struct Named {
    std::string_view name;
    TextStyle const& style;
};

constexpr Named STYLES[] = {
    {"SECTION", SECTION}, {"STATUS", STATUS}, {"ROW_TITLE", ROW_TITLE}, {"BODY", BODY},
    {"SUBHEAD", SUBHEAD}, {"LEAD", LEAD},     {"DETAIL", DETAIL},       {"VALUE", VALUE},
    {"CAPTION", CAPTION}, {"TAG", TAG},       {"LOUD_TAG", LOUD_TAG},
};

std::string const LONG =
    "Les héros tombés se relèvent au camp, et la vague d'après les attend déjà au bord du chemin.";

constexpr Exhibit TEXTS[] = {
    {"Every style",
     [](Box& box, Kit&) {
         for (Named const& one : STYLES)
             box.text(std::string{one.name} + " : l'élixir dort à 12 h 30", one.style);
     }},
    {"Accents, signs and no-break spaces",
     [](Box& box, Kit&) {
         box.text(std::string{"Àâçéèêëîïôœùûüÿ ŒÆ ñ¿¡ ãõ äöüß « × · … » „“ → − ‹ › € № • ★ ♥ ✓"}, BODY);
         box.text(std::string{"Щит света: лекарь поднимает павших героев. Ёлка, объём, ъыь"}, BODY);
         box.text(std::string{"1 234 567 or : rien ne se coupe avant « deux-points »"}, BODY).width(190);
     }},
    {"Wrapped, with two lines at most, and cut",
     [](Box& box, Kit&) {
         box.text(LONG, DETAIL);
         box.text(LONG, DETAIL).lines(2).width(240);
         box.text(LONG, VALUE);
         box.text(std::string{"Donaudampfschifffahrtsgesellschaftskapitän"}, BODY).width(150);
     }},
    {"Start, middle, end; shrinks before it is cut",
     [](Box& box, Kit&) {
         box.text(std::string{"au début"}, BODY);
         box.text(std::string{"au milieu"}, BODY).centred();
         box.text(std::string{"à la fin"}, BODY).right();
         box.text(std::string{"Bénédiction de l'aube éternelle"}, VALUE).shrinks().width(190);
     }},
    {"A small face between words",
     [](Box& box, Kit& kit) {
         constexpr char32_t COIN = 0xE000;
         // The text below names the coin by its UTF-8 bytes: U+E000, a private-use character, is
         // written EE 80 80. Change COIN and those three bytes have to change too. The space
         // behind the last escape also ends it, since a hex digit there would be read as part of
         // the number.
         kit.stage.fonts().picture(COIN, {"icon_coin"});
         box.text(std::string{"Il reste 12 \xEE\x80\x80 pour l'auberge."}, BODY);
     }},
    {"On pictures",
     [](Box& box, Kit&) {
         Box& picture = box.column().height(120).pack(Align::centre);
         picture.add<Backdrop>().cover().show({"meadow", "backgrounds"});
         picture.text(std::string{"Prairie"}, LOUD_TAG).centred();
         picture.text(std::string{"vague 12"}, TAG).centred();
     }},
};

} // namespace

std::span<Exhibit const> texts()
{
    // TEXTS has static storage, so the span stays good after the return.
    return TEXTS;
}
