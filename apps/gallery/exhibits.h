// What the gallery shows, each thing alone. To add one, write a line into one of the lists.
#pragma once

#include "base/random.h"
#include "look/music.h"
#include "look/sprites.h"
#include "look/styles.h"
#include "stage/sound.h"
#include "stage/stage.h"
#include "stage/widgets.h"

struct Kit {
    Stage& stage;
    Sprites& sprites;
    Sounds& sounds;
    Music& music;
};

// Where all of it lives.
struct House {
    House(std::string const& art, Theme const& theme);

    Random random;
    Fonts fonts;
    Pictures pictures;
    Sprites sprites{pictures};
    Sounds sounds;
    Music music{sounds, pictures.folder(), random};
    Stage stage;
    Kit kit{stage, sprites, sounds, music};
};

struct Exhibit {
    std::string_view name;
    void (*show)(Box& box, Kit& kit);
};

struct Hall {
    std::string_view name;
    std::span<Exhibit const> exhibits;
};

std::span<Exhibit const> texts();
std::span<Exhibit const> frames();
std::span<Exhibit const> controls();
std::span<Exhibit const> layouts();
std::span<Exhibit const> drawings();
std::span<Exhibit const> motions();
std::span<Exhibit const> noises();
std::span<Exhibit const> casts(); // and the other lights of the fight
std::span<Exhibit const> strikes();
std::span<Exhibit const> threats();
std::span<Exhibit const> marks();
std::span<Exhibit const> floors();

std::span<Hall const> halls();
void show_hall(Box& page, Hall const& hall, Kit& kit);
