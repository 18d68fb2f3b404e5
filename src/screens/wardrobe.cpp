/*
 * Fills the dialog in which a hero's looks are tried on, worn and bought. open_wardrobe keeps one
 * Fitting in the card, and show draws the figure, the tiles and the text below them from it and
 * from the game's state. Touching a tile or a face changes the Fitting, and a colouring also goes
 * straight to Looks. One number runs through it all: a look is its position in Wardrobe::folders,
 * and from colours on it means the skin of the class.
 */
#include "screens/wardrobe.h"

#include "data/shop.h"
#include "look/figurine.h"
#include "look/marks.h"
#include "player/player.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/hero_header.h"
#include "screens/navigation.h"
#include "screens/pages.h"
#include "screens/purchases.h"
#include "stage/sound.h"
#include "stage/stage.h"
#include "stage/widgets.h"

namespace {

constexpr float STAGE = 300;
constexpr float LEAST_STAGE = 190;
constexpr float LOOK_WIDTH = 104;
constexpr float LOOK_HEIGHT = 130;
constexpr float FACE = 68;

constexpr Art BEFORE_THE_WOOD{"camp", "backgrounds", {0.46f, 0.158f, 0.44f, 0.126f}};
constexpr Frame STAGE_FRAME{.fill = Colour{0.14f, 0.1f, 0.08f, 0.88f}, .line = Ink::gold, .line_width = 2};
constexpr TextStyle LOOK_NAME{Face::bold, 16, Ink::light, false, 3, Ink::dark};
// Silent, because choose plays a sound that depends on the outcome; the faces, which use the same
// styles, set their own.
constexpr ButtonStyle TILE_LOOK = silent(steady(SLOT, LOOK_NAME, Ink::light, 0));
constexpr ButtonStyle CHOSEN_TILE = silent(steady(SLOT_READY, LOOK_NAME, Ink::light, 0));
constexpr TextStyle SKIN_NAME{Face::display, 22, Ink::gold};

// Who stands there, and in which of his looks. It need not be the one he wears.
struct Fitting {
    HeroId hero{};
    int shown = 0;
};

struct Wardrobe {
    std::vector<std::string_view> folders;
    int colours = 0; // behind them the skin of the class
    int worn = 0;
};

// Read afresh for every drawing, so a purchase or a change of look needs no update here. For
// anyone but the healer, colours equals the number of folders, so none of their looks counts as a
// class skin.
Wardrobe wardrobe_of(GameState const& state, HeroId hero)
{
    Looks const& looks = state.looks;
    if (hero == HeroId::healer)
        return {looks.healer_looks(), looks.hero_skin_count(hero), looks.healer_look()};
    auto const folders = looks.hero_skin_folders(hero);
    return {{folders.begin(), folders.end()}, static_cast<int>(folders.size()), looks.hero_skin(hero)};
}

bool has_colourings(Game const& game)
{
    return game.state.shop.owns(ProductId::wardrobe_pack);
}

void title(Box& card, Game& game, HeroId hero, Action const& close)
{
    bool const healer = hero == HeroId::healer;
    Box& head = card.row().gap(12);
    Box& texts = head.column().gap(0).grow();
    texts.text(healer ? Text{"Apparence"} : "Colorisations", SECTION);
    texts.text(
        fill("%s · %s", {Heroes::hero_name(hero, game.player.profile), game.state.heroes.hero_title(hero)}), CAPTION);
    head.button("Fermer", PILL, close).width(120);
}

// --- The looks of one of them ---

bool is_locked(Game const& game, Wardrobe const& wardrobe, int look)
{
    // With 4 colours, look 0 is open to all, looks 1 to 3 need the pack, and look 4 needs the skin
    // of the healer's present class, which the pack does not unlock.
    if (look >= wardrobe.colours)
        return !game.state.looks.skin_owned(game.state.healer->healer_class);
    return look > 0 && !has_colourings(game);
}

Words look_name(Game const& game, Wardrobe const& wardrobe, int look)
{
    // Tested first, so the worn look says so whichever kind it is. Further down, looks count from
    // 0 but their names from 1: look 2 reads "Colorisation 3".
    if (look == wardrobe.worn)
        return "Portée";
    if (look >= wardrobe.colours)
        return "Apparence";
    return is_locked(game, wardrobe, look) ? Words{"Colorisations"} : fill("Colorisation %d", {look + 1});
}

// A colouring is worn as soon as it is touched, the skin of the class by a button of its own.
void choose(Game& game, Fitting& fitting, int look, bool skin)
{
    // Set whatever follows, so that a look which can't be worn is still seen on the figure. For a
    // skin it is all that happens, as || and the setters are never reached.
    fitting.shown = look;
    Looks& looks = game.state.looks;
    bool const changed = !skin &&
        (fitting.hero == HeroId::healer ? looks.set_healer_look(look) : looks.set_hero_skin(fitting.hero, look));
    game.sounds.play(changed ? SoundId::equip : SoundId::tap);
}

void look_tile(Box& line, Game& game, Fitting& fitting, Wardrobe const& wardrobe, int look)
{
    bool const skin = look >= wardrobe.colours;
    // game and fitting are held by reference and must live as long as the tile; fitting does
    // because the card keeps it. look and skin are copied, since they end with this call.
    Button& tile = line.button(look == fitting.shown ? CHOSEN_TILE : TILE_LOOK, [&game, &fitting, look, skin] {
        choose(game, fitting, look, skin);
    });
    tile.width(LOOK_WIDTH).height(LOOK_HEIGHT).name(skin ? "class_skin" : "").gap(2);
    tile.picture(game.sprites.portrait(wardrobe.folders[static_cast<std::size_t>(look)]), 88).align(Align::centre);
    Box& caption = tile.row().gap(4).pack(Align::centre);
    caption.text(look_name(game, wardrobe, look), LOOK_NAME).shrinks(10);
    if (look == wardrobe.worn)
        caption.add<CheckMark>().look(14, Ink::light, Ink::dark);
    if (is_locked(game, wardrobe, look))
        tile.picture({"icon_lock"}, 20).pin(1, 0, {-2, 2});
}

Words note(Game const& game, Fitting const& fitting, Wardrobe const& wardrobe)
{
    // The order matters: without a second colouring there is nothing to sell, so these two cases
    // come before the one that speaks of the pack. show calls this for colourings only, so the
    // number given below is never that of a skin.
    if (wardrobe.colours < 2 && fitting.hero == HeroId::healer)
        return "Cette classe n'a pas de colorisation.";
    if (wardrobe.colours < 2)
        return fill("%s n'a pas d'autre colorisation.", {hero_def(fitting.hero).name});
    if (!has_colourings(game))
        return "Touchez une colorisation pour la voir. Avec le pack Colorisations, vous les portez pour toujours.";
    if (fitting.shown == wardrobe.worn)
        return fill("Colorisation %d portée. Touchez-en une autre pour en changer.", {wardrobe.worn + 1});
    // Reached with the pack when the look on the figure is not the worn one: there is nothing to
    // explain.
    return {};
}

// --- The skin of the class ---

void skin_buttons(Box& line, Game& game, ClassId id, Product const& product)
{
    Looks& looks = game.state.looks;
    constexpr float WIDTH = 190;
    // Three states, one after the other: not owned offers pearls or money, owned offers wearing,
    // and worn leaves a button that can't be pressed. The pearl button stays open even with too
    // few pearls; buy_skin then refuses, which gives the plain tap sound.
    if (!looks.skin_owned(id)) {
        line.button(
                fill("%d perles", {SKIN_PEARLS}), silent(ACCENT_BUTTON),
                [&game, id] { game.sounds.play(game.state.looks.buy_skin(id) ? SoundId::buy : SoundId::tap); })
            .icon({"icon_pearl"}, 26)
            .width(WIDTH);
        // product is captured by reference, so it has to be an entry of the shop's lasting list,
        // not a local copy.
        line.button(product.price, MONEY_BUTTON, [&game, &product] { game.purchases.buy(product.id); })
            .sound(SoundId::buy)
            .width(WIDTH);
    } else if (!looks.wears_skin(id)) {
        line.button(
                "Porter", silent(MAIN_BUTTON),
                [&game, id] {
                    if (game.state.looks.set_skin_worn(id, true))
                        game.sounds.play(SoundId::equip);
                })
            .width(WIDTH);
    } else {
        line.button("Portée", CHOSEN_BUTTON, {}).enabled(false).width(WIDTH);
    }
}

void skin_panel(Box& card, Game& game)
{
    GameState const& state = game.state;
    HealerSkin const* const skin = find_skin(state.healer->healer_class);
    if (!skin)
        return;
    card.text(skin->name, SKIN_NAME).centred();
    // Every skin must name a product that the shop's data holds, as the result is used directly.
    Product const& product = *find_product(skin->product);
    card.text(product.desc, DETAIL).centred();
    skin_buttons(card.row().gap(12).pack(Align::centre), game, skin->id, product);
    // Zero or less once there are enough pearls, and then no line is shown. At a price of 30, for
    // example, 12 pearls would leave 18 missing.
    int const missing = SKIN_PEARLS - state.well->pearls;
    if (state.looks.wears_skin())
        card.text("Touchez une autre tenue pour la retirer.", CAPTION).centred();
    else if (!state.looks.skin_owned(skin->id) && missing > 0)
        card.text(fill("Il vous manque %d perle%s de lune.", {missing, plural(missing)}), CAPTION).centred();
}

void shop_button(Box& card, Game& game, Action const& close)
{
    card.button("Voir les Colorisations au coffre", MONEY_BUTTON, [&game, close] {
        // The dialog goes first, so that it doesn't stay open over the shop. close is copied into
        // the button, which is pressed long after this call has ended.
        close();
        game.go.open(SHOP_PAGE);
    });
}

void faces(Box& card, Game& game, Fitting& fitting)
{
    card.text("Personnages", SUBHEAD);
    Box& line = card.wrap();
    for (HeroId const hero : game.state.looks.wardrobe_heroes()) {
        Button& face = line.key(hero).button(hero == fitting.hero ? CHOSEN_TILE : TILE_LOOK, [&game, &fitting, hero] {
            // Looks the worn one up at the touch, so the newly chosen hero appears as he is
            // dressed now and not with the number last tried on another.
            fitting = {hero, wardrobe_of(game.state, hero).worn};
        });
        face.sound(SoundId::tap).width(FACE).height(FACE);
        face.picture(hero_face(game, hero), 54).pin(0.5f, 0.5f);
    }
}

void show(Box& card, Game& game, Fitting& fitting, Action const& close)
{
    Wardrobe const wardrobe = wardrobe_of(game.state, fitting.hero);
    // The number may come from a wardrobe that has since become smaller: 4 in a list of 4 folders
    // becomes 3. It has to be done before on_skin and the figure use it, and it needs at least one
    // folder, or the upper limit would lie below the lower.
    fitting.shown = std::clamp(fitting.shown, 0, static_cast<int>(wardrobe.folders.size()) - 1);
    bool const on_skin = fitting.shown >= wardrobe.colours;

    title(card, game, fitting.hero, close);
    Box& list = card.scroll().gap(12);
    // Between 890 and 1000 the scene follows the room: 900 gives 200. A room of 800 would give 100
    // and is raised to 190; one of 1100 stops at 300.
    float const high = std::clamp(game.stage.room().height - 700, LEAST_STAGE, STAGE);
    Box& scene = list.column(STAGE_FRAME).clipped().height(high);
    scene.add<Backdrop>().cover({2, 2, 2, 2}).show(BEFORE_THE_WOOD, grey(0.75f));
    Figurine& figure = scene.add<Figurine>();
    figure.show(game.sprites, {wardrobe.folders[static_cast<std::size_t>(fitting.shown)]});
    // The figure stands on the lower edge and is taller than its scene: at 300 it gets 375, and
    // the upper 75 are clipped away.
    figure.height(high * 1.25f).pin(0.5f, 1); // there are no higher hats
    Box& looks = list.row().gap(10).pack(Align::centre);
    for (int look = 0; look < static_cast<int>(wardrobe.folders.size()); ++look)
        look_tile(looks, game, fitting, wardrobe, look);
    if (on_skin) {
        skin_panel(list, game);
    } else {
        list.text(note(game, fitting, wardrobe), CAPTION).centred();
        if (wardrobe.colours > 1 && !has_colourings(game))
            shop_button(list, game, close);
    }
    faces(list, game, fitting);
}

} // namespace

void open_wardrobe(Game& game, HeroId hero)
{
    game.dialogs.open({}, [&game, hero](Box& card, Action const& close) {
        Fitting& fitting = card.keep<Fitting>();
        // A fresh Fitting has the zero value of HeroId, which must stay none for this to work.
        // Only then does the hero from the call count; later drawings keep the one chosen among
        // the faces.
        if (fitting.hero == HeroId::none)
            fitting = {hero, wardrobe_of(game.state, hero).worn};
        show(card, game, fitting, close);
    });
}
