// Of several browser tabs with this game, one writes saves. The page decides which (web/tab.js); here its answer
// opens and closes the gate to the player's files. Elsewhere than in a browser no page is asked: the program's start
// says when another program has these files.
#pragma once

#include "base/host_page.h"
#include "base/signal.h"
#include "foundations/write_gate.h"
#include "words/text.h"

class TabLock {
public:
    using Page = std::function<std::string(char const* question)>; // its answer

    explicit TabLock(WriteGate& gate, Page page = IN_BROWSER ? Page{ask_host_page} : Page{});

    Signal<std::string const&> state_changed;

    // "pending", "held", "busy" or "taken", as in the page; "elsewhere": another program has the game.
    std::string const& state() const { return state_; }
    static Text card_text(std::string_view for_state); // what to tell the player; empty: this tab may go on

    void frame(float seconds); // also while the game is paused
    void apply_state(std::string new_state);
    bool can_take_over() const { return page_ != nullptr; }
    void take_over(); // the page is loaded anew, and has the game then

private:
    WriteGate& gate_;
    Page page_;
    std::string state_ = "pending";
    float since_question_ = 0;
};
