/*
 * Turns the events of a move into words, reactions, flashes and sounds spread over time. tell()
 * queues the events with growing delays and notes where each enemy stood; tick() counts the delays
 * down and hands each due event to show(), which asks show_special() first and the NEWS table
 * second. Words and rings then live in their own lists, aged by tick() and painted by draw() until
 * their time is up. tell() has to run while the enemy places still describe the table before the
 * move, since it reads their positions at once.
 */
#include "screens/deck/news.h"

#include "data/enemies.h"
#include "look/inks.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "stage/canvas.h"
#include "stage/sound.h"

namespace {

using Kind = DeckEventKind;
using React = DeckReaction;

// The tenth event of a move starts 9 × 0.07 = 0.63 seconds after the first.
constexpr float STEP = 0.07f; // seconds between two
constexpr float LIFE = 1.5f;
constexpr float RING_LIFE = 0.38f;
constexpr float LINE = 28; // between words over the same figure
constexpr Colour PALE{0.87f, 0.91f, 0.95f, 1};
constexpr Colour VENOM{0.62f, 0.88f, 0.54f, 1};

// Where the words rise: hero asks over_hero(), enemy takes the point saved by tell(), middle goes
// through say(). With nobody there are no words, but reaction and sound still happen.
enum class Over { nobody, hero, enemy, middle };

// What show() does for one kind of event. A kind with neither a row here nor a case in
// show_special() passes silently.
struct News {
    Kind kind;
    Over over;
    Text words; // takes the amount, if it has room for one
    Paint ink;
    React reaction;
    SoundId sound;
};
// clang-format off
constexpr News NEWS[] = {
    {Kind::heal,          Over::hero,   "+%s",                     Ink::heal_fill,   React::heal,   SoundId::heal},
    {Kind::shield,        Over::hero,   "+%s",                     Ink::shield_fill, React::shield, SoundId::shield},
    {Kind::absorbed,      Over::hero,   "absorbé",                 Ink::shield_fill, React::none,   SoundId::none},
    {Kind::damage,        Over::hero,   "-%s",                     Ink::health_low,  React::hurt,   SoundId::hit},
    {Kind::hero_died,     Over::hero,   "K.O.",                    Ink::health_low,  React::none,   SoundId::none},
    {Kind::poison,        Over::hero,   "Poison",                  VENOM,            React::none,   SoundId::poison},
    {Kind::hot,           Over::hero,   "Rénovation",              Ink::heal_fill,   React::none,   SoundId::hot},
    {Kind::rewind,        Over::hero,   "Rembobiné +%s",           Ink::gold_card,   React::heal,   SoundId::none},
    {Kind::stasis,        Over::hero,   "Stase",                   Ink::shield_fill, React::shield, SoundId::shield},
    {Kind::cleanse,       Over::hero,   "Purifié",                 Ink::light,       React::none,   SoundId::cleanse},
    {Kind::revive,        Over::hero,   "Relevé !",                Ink::gold_card,   React::none,   SoundId::revive},
    {Kind::risen,         Over::hero,   "Relevé !",                Ink::gold_card,   React::heal,   SoundId::revive},
    {Kind::oath,          Over::hero,   "Serment",                 Ink::gold_card,   React::shield, SoundId::shield},
    {Kind::link,          Over::hero,   "Fil",                     Ink::gold_card,   React::shield, SoundId::hot},
    {Kind::lifeblade,     Over::hero,   "Lame de vie",             Ink::heal_fill,   React::heal,   SoundId::hot},
    {Kind::dodge,         Over::hero,   "Leurre",                  Ink::shield_fill, React::shield, SoundId::shield},
    {Kind::reflect,       Over::hero,   "Miroir",                  Ink::shield_fill, React::shield, SoundId::shield},
    {Kind::dodged,        Over::hero,   "Raté",                    PALE,             React::none,   SoundId::none},
    {Kind::glyph,         Over::hero,   "Glyphe de vie",           Ink::heal_fill,   React::heal,   SoundId::hot},
    {Kind::glyph_fired,   Over::nobody, {},                        {},               React::heal,   SoundId::none},
    {Kind::blow,          Over::enemy,  "%s",                      Ink::light,       React::hurt,   SoundId::none},
    {Kind::enemy_acts,    Over::nobody, {},                        {},               React::attack, SoundId::none},
    {Kind::enemy_died,    Over::nobody, {},                        {},               React::none,   SoundId::kill},
    {Kind::rage,          Over::enemy,  "Colère !",                rgb(0xf2a33a),    React::none,   SoundId::none},
    {Kind::guard,         Over::enemy,  "Garde",                   rgb(0x7aa7d8),    React::none,   SoundId::none},
    {Kind::mark,          Over::enemy,  "Marqué",                  Ink::light,       React::none,   SoundId::none},
    {Kind::stun,          Over::enemy,  "Interrompu !",            Ink::light,       React::none,   SoundId::none},
    {Kind::rally,         Over::middle, "Le groupe frappe plus fort !", Ink::gold_card, React::none, SoundId::crit},
    {Kind::divine,        Over::middle, "Lumière divine !",        Ink::gold_card,   React::none,   SoundId::divine},
    {Kind::web,           Over::middle, "Toile : les coups se répartissent", Ink::gold_card, React::none, SoundId::divine},
    {Kind::lifeblade_all, Over::middle, "Arsenal : chaque coup soigne son auteur", Ink::gold_card, React::none, SoundId::crit},
    {Kind::rise,          Over::middle, "Glyphe de retour : le prochain compagnon qui tombe se relève", Ink::gold_card,
                                                                                     React::none,   SoundId::divine},
    {Kind::dragon,        Over::middle, "Métamorphose : la dragonne prend les coups du groupe", Ink::gold_card,
                                                                                     React::none,   SoundId::divine},
    {Kind::card,          Over::nobody, {},                        {},               React::none,   SoundId::equip},
    {Kind::energy,        Over::nobody, {},                        {},               React::none,   SoundId::coin},
    {Kind::draw,          Over::nobody, {},                        {},               React::none,   SoundId::coin},
    {Kind::fight_won,     Over::nobody, {},                        {},               React::none,   SoundId::wave},
    {Kind::lost,          Over::nobody, {},                        {},               React::none,   SoundId::wipe},
};
// clang-format on

Move flash_of(DeckReaction how) // of a hero's frame
{
    // Factors above 1 lift a channel and those below lower it, so healing leans to green, a shield
    // to blue and a wound to red. Only a wound shrinks the frame as well; attack and none keep the
    // default colour and full size.
    Colour const light = how == React::heal ? Colour{0.8f, 1.35f, 0.9f, 1}
        : how == React::shield              ? Colour{0.8f, 1, 1.5f, 1}
        : how == React::hurt                ? Colour{1.5f, 0.7f, 0.7f, 1}
                                            : Colour{};
    return {.zoom = how == React::hurt ? 0.95f : 1.0f, .tint = light, .seconds = 0.4f};
}

} // namespace

Rect DeckNews::rect_of(Place const& place)
{
    // Two things can be missing: the slot itself, once its owner is gone, or the widget in it.
    // Both give an empty rectangle, which over_hero() uses to fall back on the frame.
    auto const widget = place.lock();
    return widget && *widget ? (*widget)->rect() : Rect{};
}

// An event names an enemy by his place at its moment; whoever stood there keeps his words, and those who stay start.
void DeckNews::tell(DeckEvents const& events, float delay)
{
    // Follows the line of enemies through the move: the position is an enemy's place at that
    // moment, the value his index in the table before the move, -1 for one who joined during it.
    // With three enemies, the death of 0 turns {0, 1, 2} into {1, 2}, so a later blow on place 0
    // belongs to the old enemy 1.
    std::vector<int> standing;
    for (int i = 0; i < static_cast<int>(enemies.size()); ++i)
        standing.push_back(i);
    // Events of an earlier call may still wait in front; the second pass below must reach only
    // those added here.
    std::size_t const before = waiting_.size();
    // The old index for each event, or -1 if it names no enemy from before the move. It has one
    // entry per event, in the same order, so that i serves both lists.
    std::vector<int> stood;
    for (int i = 0; i < static_cast<int>(events.size()); ++i) {
        DeckEvent const& event = events[static_cast<std::size_t>(i)];
        int& was = stood.emplace_back(-1);
        // Rows 0, 1, 2 repeat, so the fourth event is back at the height of the first. The figure
        // starts as the place named by the event and is corrected below once the final line is
        // known.
        Waiting news{event, delay + STEP * static_cast<float>(i), i % 3, {}, event.enemy};
        // Pushed before the place is looked up, so that a place at the new end of the line already
        // counts as the newcomer's.
        if (event.kind == Kind::summon)
            standing.push_back(-1);
        if (event.enemy >= 0 && event.enemy < static_cast<int>(standing.size())) {
            was = standing[static_cast<std::size_t>(event.enemy)];
            if (was >= 0)
                news.at = rect_of(enemies[static_cast<std::size_t>(was)]).middle();
            // Erased only after his own place was read: his last words still rise where he stood,
            // and the events that follow count without him.
            if (event.kind == Kind::enemy_died)
                standing.erase(standing.begin() + event.enemy);
        }
        waiting_.push_back(news);
    }
    // A second pass, because a later death can still move or remove an enemy. In the example above
    // the blow on old enemy 1 gets figure 0, his final place, and the death gets -1.
    for (std::size_t i = 0; i < stood.size(); ++i)
        if (stood[i] >= 0) {
            auto const now = std::find(standing.begin(), standing.end(), stood[i]);
            waiting_[before + i].figure = now == standing.end() ? -1 : static_cast<int>(now - standing.begin());
        }
}

void DeckNews::say(std::string words, Colour colour)
{
    Rect const where = rect_of(stage);
    Rect const healer = figures.empty() ? Rect{} : rect_of(figures.front());
    Point at{where.middle().x, where.y + where.height * 0.3f};
    // Only the horizontal position is tested, as the height given is the healer's own top. The new
    // height, 8 + 3 × 28 = 92 below that top, lies under the three rows of over_hero().
    if (healer.contains({at.x, healer.y})) // on a phone the enemies stand there: it rises below what is told of her
        at.y = healer.y + 8 + 3 * LINE;
    rise(std::move(words), colour, at, 22);
}

void DeckNews::ring(Point at, Colour colour, float delay)
{
    // The delay is kept as a negative age: with 0.2 the ring starts at -0.2 and draw() passes over
    // it until tick() has brought it to 0.
    rings_.push_back({at, colour, -delay});
}

void DeckNews::forget()
{
    waiting_.clear();
    rising_.clear();
    rings_.clear();
}

void DeckNews::rise(std::string words, Colour colour, Point at, float size)
{
    rising_.push_back({std::move(words), colour, at, size});
}

void DeckNews::react(Waiting const& news, DeckReaction how)
{
    // The count goes up every time, so that two equal reactions in a row still differ. An index
    // outside the array, such as the -1 of a fallen enemy, starts nothing.
    auto const start = [how](auto& all, int who) {
        if (who >= 0 && who < static_cast<int>(all.size()))
            all[static_cast<std::size_t>(who)] = {how, all[static_cast<std::size_t>(who)].count + 1};
    };
    if (how == React::none)
        return;
    // An event that names an enemy moves the enemy, even if it names a hero too. It uses his place
    // after the move, since the figures by then show the new table.
    if (news.event.enemy >= 0)
        start(foes, news.figure);
    else
        start(heroes, news.event.hero);
    // A negative hero becomes a huge index in the cast and fails the size test. Frames flash only
    // for events that name no enemy.
    if (auto const who = static_cast<std::size_t>(news.event.hero); news.event.enemy < 0 && who < frames.size())
        if (auto const frame = frames[who].lock(); frame && *frame)
            (*frame)->play(flash_of(how));
}

Point DeckNews::over_hero(Waiting const& news) const
{
    // An event without a hero is told over the first one.
    auto const who = static_cast<std::size_t>(std::max(0, news.event.hero));
    Rect place = who < figures.size() ? rect_of(figures[who]) : Rect{};
    // Outside fights there are no figures, so the words go over the hero's frame instead.
    if (place.empty() && who < frames.size())
        place = rect_of(frames[who]);
    return {place.middle().x, place.y + 8 + LINE * static_cast<float>(news.row)};
}

// What needs more than a row of the table.
bool DeckNews::show_special(Game& game, Waiting const& news)
{
    DeckEvent const& event = news.event;
    // The run is read when the event is shown, not when it was told, so phase and turn are those
    // of that later moment. A run must exist here.
    DeckRun const& run = game.state.deck_week->rd_run;
    Theme const& theme = game.stage.theme();
    int const percent = static_cast<int>(event.amount);
    switch (event.kind) {
    // True ends the event here, without words, reaction or sound; false passes it on to the table.
    // A heal under 1 is dropped, as it would read as nothing.
    case Kind::heal: return event.amount < 1;
    case Kind::absorbed: return event.amount <= 0;
    // Remembered for guard_all, which does not look at its own event for the card. The card event
    // therefore has to be shown before the guard it causes; it still goes on to the table for its
    // sound.
    case Kind::card: last_card_ = event.card; return false;
    case Kind::turn:
        if (run.phase == DeckPhase::fight)
            say(fill("Tour %d", {run.fight.turn}), theme.colour(Ink::light));
        return true;
    case Kind::summon:
        say(fill("%s rejoint le combat !", {enemy_name({event.name})}), theme.colour(Ink::light));
        game.sounds.play(SoundId::cast_warn);
        return true;
    case Kind::guard_all: {
        bool const roar = last_card_ == DeckCardId::dr_roar;
        // The healer's class decides the words before the card does, while the sound depends on
        // the card alone.
        Text const words = run.healer_class == ClassId::illusionist ? Text{"Brume : %d %% de dégâts en moins"}
            : roar                                                  ? Text{"Rugissement : %d %% de dégâts en moins"}
                                                                    : Text{"Rempart : %d %% de dégâts en moins"};
        say(fill(words, {percent}), theme.colour(Ink::shield_fill));
        game.sounds.play(roar ? SoundId::interrupt : SoundId::shield);
        return true;
    }
    default: return false;
    }
}

void DeckNews::show(Game& game, Waiting const& news)
{
    if (show_special(game, news))
        return;
    auto const row = std::find_if(
        std::begin(NEWS), std::end(NEWS), [&](News const& each) { return each.kind == news.event.kind; });
    if (row == std::end(NEWS))
        return;
    std::string words = fill(row->words, {Amount{news.event.amount}});
    Colour const colour = game.stage.theme().colour(row->ink);
    // Enemy words start from the middle of the saved rectangle and step down by 28 for each row,
    // as those of the heroes do.
    Point const lower{0, LINE * static_cast<float>(news.row)};
    switch (row->over) {
    case Over::hero: rise(std::move(words), colour, over_hero(news)); break;
    case Over::enemy: rise(std::move(words), colour, news.at + lower); break;
    case Over::middle: say(std::move(words), colour); break;
    case Over::nobody: break;
    }
    react(news, row->reaction);
    // Poison overrides the sound of the row, even where the row has none: damage from poison gives
    // the poison sound instead of the hit.
    if (SoundId const sound = news.event.poison ? SoundId::poison : row->sound; sound != SoundId::none)
        game.sounds.play(sound);
}

void DeckNews::tick(Game& game, float seconds)
{
    // Nothing called from this loop may add to waiting_, because growing the vector would
    // invalidate the reference in hand; show() only adds to rising_. A long frame can make several
    // events due, and they are shown in their order.
    for (Waiting& news : waiting_) // of several moves, side by side
        if ((news.delay -= seconds) <= 0)
            show(game, news);
    // The same limit as in the loop above, so that each event is shown exactly once before it
    // leaves.
    if (std::erase_if(waiting_, [](Waiting const& news) { return news.delay <= 0; }) > 0)
        game.stage.refresh();
    for (Rising& words : rising_)
        words.age += seconds;
    std::erase_if(rising_, [](Rising const& words) { return words.age >= LIFE; });
    for (Ring& ring : rings_)
        ring.age += seconds;
    std::erase_if(rings_, [](Ring const& ring) { return ring.age >= RING_LIFE; });
}

void DeckNews::draw(Canvas& canvas) const
{
    for (Ring const& ring : rings_) {
        if (ring.age < 0)
            continue;
        float const part = ring.age / RING_LIFE;
        float const radius = mix(12.0f, 54.0f, curved(Curve::out, part));
        // An outline of twice the size with corners rounded by the size is a circle. Its strength
        // falls to 0 as the ring reaches the end of its life, so it does not vanish abruptly.
        auto const circle = [&](float size, float width, float strength) {
            canvas.outline(
                around(ring.at, 2 * size, 2 * size), ring.colour.faded(strength * (1 - part)), width, size);
        };
        circle(radius, 4, 1);
        circle(0.6f * radius, 2, 0.5f);
    }
    for (Rising const& one : rising_) {
        // The climb of 42 ends after 1.1 seconds; for the last 0.4 the words stay in place and
        // only fade.
        float const up = 42 * curved(Curve::out, std::min(1.0f, one.age / 1.1f));
        // Fully visible for 0.4 seconds, then fading evenly over the remaining 1.1: at 0.95
        // seconds half is left.
        float const shown = 1 - std::clamp((one.age - 0.4f) / (LIFE - 0.4f), 0.0f, 1.0f);
        TextStyle const style{Face::bold, one.size, one.colour.faded(shown),
                              false,      4,        Colour{0.1f, 0.07f, 0.05f, shown}};
        // Never wider than the screen, as the clamp below needs an upper limit that is not
        // negative. Words near an edge are pushed inwards instead of being cut.
        float const width = std::min(canvas.fonts.width(one.words, style) + 8, canvas.screen.width);
        float const x = std::clamp(one.at.x - width / 2, 0.0f, canvas.screen.width - width);
        canvas.words({x, one.at.y - up, width, one.size + 8}, one.words, style, one.colour.faded(shown));
    }
}
