// How the player casts. A press lets the fight pick the hero, a spell carried to a hero reaches him, a key the one
// under the mouse. What is aimed at whom follows from the fingers, so nothing has to be ended.
#pragma once

#include "combat/combat.h"
#include "stage/stage.h"

inline constexpr float CARRIED_FROM = 24; // a shorter way is a press

class Casting {
public:
    Casting(Combat& fight, Stage& stage, std::function<int(Point)> hero_at)
        : fight_{fight}, stage_{stage}, hero_at_{std::move(hero_at)}
    {}

    // What the buttons tell
    struct Slot {
        SpellId spell{};
        std::weak_ptr<Widget*> button;
    };
    std::vector<Slot> bar; // as it shows
    void press(SpellId id);
    void carry(SpellId id, Finger const& finger);
    void drop(SpellId id, Finger const& finger);
    void let_go(); // nothing is cast, nothing explained
    void explain(SpellId id) { explained = id; }
    Rect button_of(SpellId id) const;

    void tap(int hero);                    // the small heal
    std::function<void()> tapped;          // whatever comes of it
    bool press_key(Key key);               // false: it belongs to no spell
    std::string key_name(int place) const; // as the player's keyboard names it

    // What shows of it
    struct Carried {
        SpellId spell{}; // none: nothing is carried
        Point at{};
        int hero = -1; // under the finger
    };
    Carried carried;
    SpellId explained{};         // held for a moment, it tells what it does
    int pointed_at() const;      // the hero under a carried spell or the mouse; -1: none
    int aimed_at() const;        // the hero pointed at, else whom the running cast is for
    HealPreview preview() const; // what the aimed spell would give, else the running cast

private:
    Spell const* spell(SpellId id) const;
    bool can_press(SpellId id) const;
    SpellId touched() const;

    Combat& fight_;
    Stage& stage_;
    std::function<int(Point)> hero_at_;
};
