// Plays lessons: a small panel with a text, and a ring around the widget that it speaks of. A step ends when the
// player does what it waits for, or by its button. It also picks the next lesson worth a word.
#pragma once

#include "base/signal.h"
#include "screens/lessons/lesson_table.h"
#include "screens/lessons/wall.h"
#include "screens/pages.h"
#include "stage/stage.h"

class Tutor {
public:
    explicit Tutor(Game& game);

    void note(Deed deed);                // the player did it
    void start(std::string_view lesson); // by its id; nothing while another one plays
    void start_first_steps();            // where the player left them
    bool teaches = true;                 // looks for lessons by itself
    bool plays() const { return !steps_.empty(); }
    bool party_is_stuck() const { return wall_.reached(); }
    Page const* page_to_come(Place place) const; // of which the next step speaks there; null: it does not matter

    void show(Box& screen, Rect const& arena); // the arena: nothing while another page is in front

private:
    void watch_the_player();
    void follow_page();
    bool is_open(Deed door) const;
    void keep_place();
    void look_for_lesson();
    std::string due_lesson() const;

    void begin(std::string id, std::size_t at = 0);
    void go_on();
    void finish();
    void panel(Box& screen, Rect const& arena);
    bool steps_aside() const;
    LessonStep const& step_to_take() const;
    Widget* pointed() const;
    void bring_into_view(LessonStep const& step);

    Game& game_;
    Wall wall_;
    std::vector<Connection> connections_;

    std::string id_; // empty: the first steps
    std::vector<LessonStep> steps_;
    std::size_t step_ = 0;
    std::optional<std::size_t> opened_; // the step by which the player came to the place that it speaks of
    LanguageId language_{};             // of the steps
    std::string_view brought_;          // into view, for this step

    double next_look_ = 0; // by the stage's clock
    double ended_ = -1e9;  // the last lesson
    Page const* last_page_ = nullptr;
    int talents_;
    int heroes_;
    bool came_ = false; // she has checked in with her guild today
};
