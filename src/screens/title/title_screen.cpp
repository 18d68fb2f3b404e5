/*
 * Builds the title screen from a few fields and lets one slot open a game. show lays out the
 * painting, the name, the slots and the languages, then what lies over them, reading
 * languages_open_, back_until_ and loading_; the handlers change these fields for the next show.
 * play stops late online answers, makes or loads the game and, once that has worked, hands over to
 * go_to_game. From then on loading_ covers the screen and makes play turn further calls away.
 */
#include "screens/title/title_screen.h"

#include "base/version.h"
#include "foundations/language_choice.h"
#include "look/marks.h"
#include "online/online.h"
#include "screens/erase_question.h"
#include "stage/sound.h"

namespace {

constexpr float PANEL_WIDTH = 480;
constexpr float OVER_THE_CASTLE = 0.08f; // shares of a tall screen's height
constexpr float OVER_THE_PARTY = 0.755f;
constexpr float DOWN_TO_THE_FEET = 0.85f; // of the party, in the widest windows, too
// The three sizes share one proportion, about 3.62 wide to 1 high, so one picture fits them all
// without being stretched.
constexpr Size NAME{388, 107};
constexpr Size LARGE_NAME{572, 158};
constexpr Size SMALL_NAME{290, 80};
constexpr float ROOMY_FROM = 900; // height of a wide screen
constexpr float LOW_BELOW = 700;  // too: a small name leaves room for all games
constexpr float LANGUAGES_WIDTH = 168;
constexpr float BACK_AGAIN_SECONDS = 2;
constexpr Colour COVER{0.02f, 0.04f, 0.14f, 0.82f};
constexpr Colour NIGHT{0.055f, 0.078f, 0.141f, 1}; // as web/index.html has it, until the painting has come
constexpr TextStyle ON_THE_NIGHT{Face::bold, 18, Ink::light, false, 4, Ink::dark};

// A colour over everything behind it.
class Veil : public With<Veil> {
public:
    void show(Colour colour) { colour_ = colour; }

protected:
    void draw(Canvas& canvas) override { canvas.fill(rect(), colour_); }

private:
    Colour colour_{};
};

} // namespace

TitleScreen::TitleScreen(
    Stage& stage, Player& player, LanguageChoice& language, Sprites& sprites, Sounds& sounds, Doors doors)
    : stage_{stage},
      player_{player},
      language_{language},
      sprites_{sprites},
      sounds_{sounds},
      doors_{std::move(doors)}
{
    // dialogs_ is declared before saves_, so it is ready here and outlives the reference that
    // saves_ gets to it.
    if (doors_.online)
        saves_.emplace(TitleSaves::Parts{*doors_.online, stage_, dialogs_, sounds_});
}

void TitleScreen::show(Box& screen)
{
    // Comes first, so that the sizes read and the places worked out below go by this
    // magnification.
    stage_.magnify(reading_size(stage_.window()));
    screen.on_key([this](Key key) {
        // go_back calls doors_.quit without a test of its own, so it relies on this one.
        if (key == Key::back && doors_.quit)
            go_back();
    });
    show_painting(screen);

    bool const tall = stage_.screen().height > stage_.screen().width;
    // Among wide screens, 900 high takes the large name, 650 the small one and 720 the usual one.
    // A tall screen is neither roomy nor low, so it keeps NAME, on which under_name relies.
    bool const roomy = !tall && stage_.screen().height >= ROOMY_FROM;
    bool const low = !tall && stage_.screen().height < LOW_BELOW;
    Box& column = screen.column({.inside = {0, 16, 0, low ? 16.0f : 40.0f}}).gap(12).grow().pack(Align::centre);
    Size const size = roomy ? LARGE_NAME : low ? SMALL_NAME : NAME;
    Picture& name = column.picture({"title_name", "backgrounds"}, size.width).height(size.height);
    Box& panel = column.column(POPUP).gap(10).width(PANEL_WIDTH).align(Align::centre);
    slots(panel);
    if (tall) { // the castle and the party stay in sight
        name.at([](Size wish, Rect const& room) {
            return Rect{room.x, room.y + room.height * OVER_THE_CASTLE, room.width, wish.height};
        });
        // On a screen 1000 high the name ends at 80 + 107 = 187, which leaves the panel at most
        // 1000 - 187 - 16 = 797.
        float const under_name = stage_.screen().height * OVER_THE_CASTLE + NAME.height;
        panel.tallest(stage_.screen().height - under_name - 16).at([under_name](Size wish, Rect const& room) {
            // The panel's foot is fixed, so it grows upwards. In a room from 0 to 1000, a panel
            // 400 high starts at 355; one 700 high would start at 55, over the name, and is held
            // at 187 instead.
            float const usual = room.y + room.height * OVER_THE_PARTY - wish.height;
            return Rect{
                room.middle().x - wish.width / 2, std::max(room.y + under_name, usual), wish.width, wish.height};
        });
    }

    screen.text(fill("v%s", {game_version()}), ON_THE_NIGHT).pin(0, 1, {16, -12});
    show_languages(screen);
    if (stage_.time() < back_until_)
        screen.text("Appuyez encore sur retour pour quitter.", ON_THE_NIGHT)
            .centred()
            .pin(0.5f, 1, {0, -48})
            .fade(0.4f);
    if (loading_)
        show_cover(screen);
    dialogs_.show(screen);
    show_tip(screen);
}

void TitleScreen::show_painting(Box& screen) const
{
    bool const wide = stage_.screen().width > stage_.screen().height;
    Art const painting{wide ? "title_night_wide" : "title_night", "backgrounds"};
    screen.add<Veil>().cover().show(NIGHT);
    screen.add<Backdrop>().cover().show(painting, {}, wide ? DOWN_TO_THE_FEET : 0.5f);
}

void TitleScreen::show_languages(Box& screen)
{
    Box& corner = screen.column().gap(6).width(LANGUAGES_WIDTH).pin(1, 0, {-16, 16});
    corner.on_outside([this] { languages_open_ = false; });
    LanguageId const spoken = spoken_language();
    corner.button(std::string{own_name(spoken)}, SECOND_BUTTON, [this] { languages_open_ = !languages_open_; });
    if (!languages_open_)
        return;
    for (LanguageId const language : all_ids<LanguageId>())
        if (language != spoken)
            corner.key(language).button(std::string{own_name(language)}, SECOND_BUTTON, [this, language] {
                languages_open_ = false;
                language_.set_language(language, true);
            });
}

void TitleScreen::show_cover(Box& screen) const
{
    Box& cover = screen.layer().cover().solid();
    cover.add<Veil>().cover().show(COVER);
    Box& middle = cover.column().gap(16).pin(0.5f, 0.5f);
    middle.picture({"icon", ".."}, 96).align(Align::centre); // beside the folders of the game's pictures
    middle.text("Chargement de la partie…", ON_THE_NIGHT).centred();
}

void TitleScreen::go_to_game()
{
    loading_ = true;
    stage_.refresh();
    // The cover is seen before the long work begins.
    stage_.later([this] { stage_.later([this] { doors_.play(); }); });
}

void TitleScreen::go_back()
{
    // After a press at 10.0, back_until_ is 12.0: a second press at 11.5 saves and leaves, one at
    // 12.0 only starts the two seconds anew.
    if (stage_.time() < back_until_) {
        player_.save_game();
        return doors_.quit();
    }
    back_until_ = stage_.time() + BACK_AGAIN_SECONDS;
    stage_.refresh();
}

void TitleScreen::play(int slot)
{
    // A save that is too new is neither loaded nor written over: this returns before anything has
    // changed.
    if (loading_ || player_.slots.save_too_new(slot))
        return;
    if (saves_)
        saves_->leave();
    if (!player_.slots.has_save(slot)) {
        player_.new_game(slot);
        sounds_.play(SoundId::level);
        go_to_game();
    } else if (player_.load_game(slot)) {
        sounds_.play(SoundId::buy);
        go_to_game();
    }
}

void TitleScreen::ask_erase(int slot)
{
    ask_to_erase(dialogs_, player_.slots, slot, [this, slot] {
        player_.delete_save(slot);
        if (doors_.online)
            doors_.online->games.note_erased(slot);
        sounds_.play(SoundId::fail);
    });
}
