/*
 * Paints the halls of exhibits into PNG files. paint_exhibits() goes through screen shapes, night
 * and day, and halls, and a wanted picture gets a House of its own, so nothing carries over from
 * one to the next. paint() lets show_hall() fill a page, measures it, fits the stage to that
 * height and plays a moment before the picture is taken.
 */
#include "exhibits.h"
#include "paint.h"

#include "look/marks.h"
#include "look/sound_effects.h"
#include "stage/offscreen.h"

// The members refer to one another and are built in the order of their declaration, so fonts and
// pictures must stay ahead of the stage. The sounds are taught last, when all of them exist.
House::House(std::string const& art, Theme const& theme) : pictures{art}, stage{fonts, pictures, theme}
{
    learn_sounds(sounds, art, random);
}

std::span<Hall const> halls()
{
    // Static, because the returned span only points at the list.
    static Hall const ALL[] = {
        {"texts", texts()},       {"frames", frames()},   {"controls", controls()}, {"layouts", layouts()},
        {"drawings", drawings()}, {"motions", motions()}, {"sounds", noises()},     {"casts", casts()},
        {"strikes", strikes()},   {"threats", threats()}, {"marks", marks()},       {"floors", floors()},
    };
    return ALL;
}

void show_hall(Box& page, Hall const& hall, Kit& kit)
{
    page.text(std::string{hall.name}, SECTION);
    Box& walls = page.row().gap(12);
    std::vector<Box*> columns;
    // The phone's 720 units give one column, the desktop's 1440 two.
    for (int i = 0; i < (kit.stage.screen().width > 1000 ? 2 : 1); ++i)
        columns.push_back(&walls.column().gap(12).grow().align(Align::start));
    for (std::size_t i = 0; i < hall.exhibits.size(); ++i) {
        Exhibit const& exhibit = hall.exhibits[i];
        // Deals the exhibits out in turn: with two columns, 0, 2 and 4 go left, 1 and 3 right.
        Box& card = columns[i % columns.size()]->key(i).column(STRIP).gap(10);
        card.text(std::string{exhibit.name}, CAPTION).ink(Ink::muted);
        exhibit.show(card, kit);
    }
}

namespace {

struct Shape {
    std::string_view name;
    float width;     // units
    float sharpness; // pixels in a unit
};
constexpr Shape SHAPES[] = {{"phone", 720, 1.5f}, {"desktop", 1440, 1}};

// As high as its exhibits need.
void paint(Hall const& hall, Shape const& shape, Theme const& theme, Request const& request, std::string const& name)
{
    House house{request.art, theme};
    Stage& stage = house.stage;
    // Filled in when the stage builds its screen, so it must not be read before the first step.
    Box* page = nullptr;
    stage.show([&](Box& screen) {
        screen.add<Parchment>().cover();
        page = &screen.column({.inside = {16, 12, 16, 12}});
        show_hall(*page, hall, house.kit);
    });
    // A provisional height. The width is already the final one, as the height of wrapped text
    // depends on it.
    stage.resize({shape.width, 4000}, {}, shape.sharpness);
    stage.step(0);
    float const high = std::ceil(page->height_for(shape.width));
    stage.resize({shape.width, high}, {}, shape.sharpness);
    // About 0.4 seconds in small steps, so that movements are under way or done in the picture.
    for (int i = 0; i < 26; ++i)
        stage.step(0.016f);
    // Rounds up so that no part of a pixel is cut off: 720 units at 1.5 make 1080 pixels.
    auto const pixels = [&shape](float units) { return static_cast<int>(std::ceil(units * shape.sharpness)); };
    Offscreen offscreen{pixels(shape.width), pixels(high)};
    write_png(request.out + "/" + name + ".png", offscreen.picture(stage));
}

} // namespace

void paint_exhibits(Request const& request)
{
    for (Shape const& shape : SHAPES)
        for (bool const dark : {true, false})
            for (Hall const& hall : halls()) {
                std::string const name =
                    std::string{shape.name} + (dark ? "-night-" : "-day-") + std::string{hall.name};
                if (request.wants(name))
                    paint(hall, shape, dark ? night() : day(), request, name);
            }
}
