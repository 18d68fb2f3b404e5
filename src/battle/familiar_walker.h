// The familiar that came along, on the floor of the arena. It strolls and plays, naps below the card of the
// healthiest hero, mourns whoever falls, and calls out when it acts in the fight. While nobody sees it, its time
// stands still.
#pragma once

#include "battle/party_frames.h"
#include "look/familiar_figure.h"

#include <optional>

class FamiliarWalker : public With<FamiliarWalker> {
public:
    enum class Mood : std::uint8_t { sit, walk, sleep, play, act, sad };

    FamiliarWalker(Combat& fight, PartyFrames const& frames);

    void show(FamiliarId id, Action explain); // in the arena; `explain` when it is held
    Mood mood() const { return mood_; }

protected:
    void tick(float seconds) override;
    void draw(Canvas& canvas) override;

private:
    struct Float { // rises over it
        Words words;
        float age = 0;
        bool is_heart() const { return words.empty(); }
    };

    // Places are counted from the left edge of the arena
    float zoom() const;
    float width() const { return FAMILIAR_BODY.width * zoom(); }
    float last_place() const;
    float on_floor(float x) const;
    float anywhere();
    float clear_of_tools(float x) const;
    std::optional<float> below_card(int hero) const;
    Rect body() const;

    void take(Mood mood);
    void walk_to(float x, Mood then, float speed);
    void walk(float seconds);
    void choose_next();
    void nap();
    void cheer_up();

    void caress();
    void mourn(int hero);
    void act(FamiliarId id);
    void draw(Canvas& canvas, Float const& floating) const;

    Combat& fight_;
    PartyFrames const& frames_;
    std::vector<Connection> connections_;
    Random random_;

    FamiliarId id_{};
    bool arrives_ = false; // it takes its place at the next layout
    Rect arena_{};
    float x_ = 0;
    bool looks_left_ = false;

    Mood mood_ = Mood::sit;
    float clock_ = 0; // seconds since the mood began
    float left_ = 2;
    float goal_ = 0; // of a walk, here and below
    float speed_ = 0;
    Mood then_ = Mood::sit;
    HeroRef mourned_;
    std::vector<Float> floats_;
};
