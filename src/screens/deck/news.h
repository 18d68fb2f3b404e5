// What happened in a move, told one by one after the table shows its result: words that rise, figures that start,
// and sounds.
#pragma once

#include "deck/fight.h"
#include "screens/deck/figure.h"
#include "stage/stage.h"

struct Game;

class DeckNews {
public:
    using Place = std::weak_ptr<Widget*>;
    // Where everybody stands, as each run of the page names them
    std::vector<Place> figures; // of the heroes; none outside fights
    std::vector<Place> frames;  // of the heroes
    std::vector<Place> enemies;
    Place stage;

    std::array<Reacting, 5> heroes{};
    std::array<Reacting, 8> foes{};

    void tell(DeckEvents const& events, float delay = 0); // before the page shows their result
    void say(std::string words, Colour colour);           // in the middle
    void ring(Point at, Colour colour, float delay);      // where a card lands
    void forget();

    void tick(Game& game, float seconds);
    void draw(Canvas& canvas) const;

    static Rect rect_of(Place const& place); // empty: it has gone

private:
    struct Waiting {
        DeckEvent event;
        float delay = 0;
        int row = 0;    // of three, so that words over one hero do not cover each other
        Point at{};     // where that enemy stood
        int figure = 0; // his place now; -1: he fell
    };
    struct Rising {
        std::string words;
        Colour colour;
        Point at;
        float size = 20;
        float age = 0;
    };
    struct Ring {
        Point at;
        Colour colour;
        float age = 0; // below 0 it waits
    };
    void show(Game& game, Waiting const& news);
    bool show_special(Game& game, Waiting const& news);
    void react(Waiting const& news, DeckReaction how);
    void rise(std::string words, Colour colour, Point at, float size = 20);
    Point over_hero(Waiting const& news) const;

    std::vector<Waiting> waiting_;
    std::vector<Rising> rising_;
    std::vector<Ring> rings_;
    DeckCardId last_card_{};
};

class DeckNewsLayer : public With<DeckNewsLayer> {
public:
    void show(Game& game, DeckNews& news)
    {
        game_ = &game;
        news_ = &news;
    }

protected:
    void tick(float seconds) override { news_->tick(*game_, seconds); }
    void draw(Canvas& canvas) override { news_->draw(canvas); }

private:
    Game* game_ = nullptr;
    DeckNews* news_ = nullptr;
};
