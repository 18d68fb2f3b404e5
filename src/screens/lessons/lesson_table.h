// What the game teaches, one thing at a time, and when each is worth a word.
#pragma once

#include "words/text.h"

#include <array>
#include <span>
#include <vector>

struct Game;

// What players do that a step can wait for.
enum class Deed : std::uint8_t {
    none,
    tap,
    cast, // also onto a chosen hero
    info,
    buy,
    talent,
    recruit,
    open_healer,
    open_team,
    open_rack,
    open_challenges,
    open_report,
    open_drawer,
    open_journal,
    open_mail,
    open_chat,
    open_guild,
    check_in,
    open_gambits,
    open_ascension,
    open_well,
    open_den,
};

struct LessonStep {
    Words text{};
    Deed wait{};                             // none: only the button goes on
    std::array<std::string_view, 2> point{}; // names of widgets; the last one that shows is pointed at
};

struct Lesson {
    std::string_view id{};
    Text title{};
    bool side = false; // later in the game, and rarely
    Deed found_by{};   // who did it needs no lesson
    std::vector<LessonStep> (*steps)(Game const& game) = nullptr;
    bool (*useful)(Game const& game) = nullptr; // none: always
};

std::span<Lesson const> all_lessons(); // in the order in which they are looked for
Lesson const* find_lesson(std::string_view id);

std::vector<LessonStep> first_steps();                 // of a new player
std::vector<LessonStep> class_steps(Game const& game); // a healer class that is played for the first time
bool only_in_the_fight(Deed deed);
bool speaks_of_chat(LessonStep const& step); // then the chat is open
