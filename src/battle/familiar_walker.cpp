/*
 * Moves a familiar about the floor of the arena and draws it with the hearts and words that rise
 * from it. tick() advances a small machine of moods: a walk ends in the mood chosen when it began,
 * other moods run out and draw the next, and grief lasts until its cause is gone. Signals of the
 * fight and touches break into this from outside. Positions are kept relative to the arena's left
 * edge, which is known only once the widget is laid out, so show() leaves the first placing to
 * that moment.
 */
#include "battle/familiar_walker.h"

#include "data/familiars.h"
#include "look/inks.h"
#include "look/sound_ids.h"
#include "stage/stage.h"

#include <numbers>

namespace {

constexpr float WALK = 38; // units a second, before the zoom
constexpr float RUN = 90;
constexpr float SIDE_MARGIN = 10;
constexpr float FROM_TOOLS = 4;
constexpr float ARENA_EDGE = 5; // the frame around the picture
constexpr Size USUAL_ARENA{900, 450};
constexpr float MOST_ZOOM = 1.8f;

constexpr float JUMP = 14;
constexpr float JUMP_SECONDS = 0.45f;
constexpr float FLOAT_LIFE = 1.6f;
constexpr float FLOAT_FADES = 0.8f;
constexpr TextStyle WORD{Face::bold, 20, Ink::light, false, 4, Ink::dark};

struct KindWord {
    FamiliarKind kind;
    Text word;
};
// clang-format off
constexpr KindWord WORDS[] = {
    {FamiliarKind::skip,      "Vague passée !"},
    {FamiliarKind::rush,      "Vitesse ×2 !"},
    {FamiliarKind::mana,      "Réserve rendue !"},
    {FamiliarKind::shield,    "Bouclier !"},
    {FamiliarKind::revive,    "Debout !"},
    {FamiliarKind::cleanse,   "Gloups !"},
    {FamiliarKind::breath,    "Souffle de feu !"},
    {FamiliarKind::loot,      "Une arme !"},
    {FamiliarKind::key,       "Une clé !"},
    {FamiliarKind::treasure,  "Vague trésor !"},
    {FamiliarKind::interrupt, "Interrompu !"},
};
// clang-format on

Words word_of(FamiliarId id)
{
    // A familiar that isn't found, or whose kind has no row, still gets a plain exclamation mark.
    Familiar const* const familiar = find_familiar(id);
    for (KindWord const& row : WORDS)
        if (familiar && row.kind == familiar->kind)
            return row.word;
    return std::string{"!"};
}

struct Span {
    double least;
    double most;
};

Span seconds_of(FamiliarWalker::Mood mood)
{
    switch (mood) {
    case FamiliarWalker::Mood::sit: return {3, 7};
    case FamiliarWalker::Mood::sleep: return {8, 18};
    case FamiliarWalker::Mood::play: return {2.5, 4.5};
    // In practice this is the length of act: a walk ends on arrival and sadness through
    // cheer_up(), whatever time was drawn for them.
    default: return {1.1, 1.1};
    }
}

FamiliarPose pose_of(FamiliarWalker::Mood mood)
{
    switch (mood) {
    case FamiliarWalker::Mood::walk: return FamiliarPose::walk;
    case FamiliarWalker::Mood::sleep: return FamiliarPose::sleep;
    case FamiliarWalker::Mood::play: return FamiliarPose::play;
    case FamiliarWalker::Mood::act: return FamiliarPose::act;
    // Sitting and mourning share this pose; draw() tells them apart by a separate flag.
    default: return FamiliarPose::idle;
    }
}

bool can_be_pressed(Widget const& widget)
{
    Wishes const& wishes = widget.wishes();
    return wishes.press || wishes.down || wishes.solid;
}

} // namespace

FamiliarWalker::FamiliarWalker(Combat& fight, PartyFrames const& frames) : fight_{fight}, frames_{frames}
{
    connections_ = {
        fight.hero_died.connect([this](int hero) { mourn(hero); }),
        fight.familiar_acted.connect([this](FamiliarId id, int) { act(id); }),
    };
}

void FamiliarWalker::show(FamiliarId id, Action explain)
{
    // show() can be called again with the same id without disturbing mood or place. Only a change
    // of familiar makes it arrive anew.
    if (id != std::exchange(id_, id)) {
        arrives_ = true;
        take(Mood::sit);
    }
    name("familiar").on_down([this] { caress(); }).on_hold(std::move(explain));
    at([this](Size, Rect const& arena) {
        arena_ = arena;
        if (std::exchange(arrives_, false))
            x_ = clear_of_tools(anywhere());
        // Clamped at every layout, because the arena may have become narrower since these were
        // chosen.
        x_ = on_floor(x_);
        goal_ = on_floor(goal_);
        return body();
    });
}

// --- Places ---

float FamiliarWalker::zoom() const
{
    // An arena of 1350 by 900 would allow 2 by its height but only 1.5 by its width, so it gets
    // 1.5. As most is never below 1, the range of the second clamp stays valid.
    float const most = std::clamp(arena_.width / USUAL_ARENA.width, 1.0f, MOST_ZOOM); // a phone is high, but narrow
    return std::clamp(arena_.height / USUAL_ARENA.height, 1.0f, most);
}

float FamiliarWalker::last_place() const
{
    // In an arena too narrow for both margins this falls back to the left one, so that on_floor()
    // never clamps to a reversed range.
    return std::max(SIDE_MARGIN, arena_.width - SIDE_MARGIN - width());
}

float FamiliarWalker::on_floor(float x) const
{
    return std::clamp(x, SIDE_MARGIN, last_place());
}

float FamiliarWalker::anywhere()
{
    return static_cast<float>(random_.between(SIDE_MARGIN, last_place()));
}

Rect FamiliarWalker::body() const
{
    float const height = FAMILIAR_BODY.height * zoom();
    return {arena_.x + x_, arena_.bottom() - ARENA_EDGE - height, width(), height};
}

// Beside whatever lies over the arena and reaches down to the floor, on its nearer side. Each is looked at once.
float FamiliarWalker::clear_of_tools(float x) const
{
    for (Canvas::Hit const& hit : stage().canvas().hits()) {
        Widget const& tool = *hit.widget;
        float const left = tool.rect().x - arena_.x;
        float const right = tool.rect().right() - arena_.x;
        // Only siblings that take touches or are solid count, and only if they reach below the top
        // of the body and overlap it sideways.
        bool const in_the_way = &tool != this && tool.parent() == parent() && can_be_pressed(tool) &&
            tool.rect().bottom() > body().y && x + width() > left && x < right;
        if (!in_the_way)
            continue;
        // For a tool from 200 to 260, a body 40 wide and x at 230, the places are 156 and 264; 264
        // is nearer and is taken. An equal distance goes to the right. If neither side has room, x
        // stays as it was.
        float const before = left - width() - FROM_TOOLS;
        float const behind = right + FROM_TOOLS;
        if (behind <= last_place() && (before < SIDE_MARGIN || behind - x <= x - before))
            x = behind;
        else if (before >= SIDE_MARGIN)
            x = before;
    }
    return on_floor(x);
}

std::optional<float> FamiliarWalker::below_card(int hero) const
{
    // The result is the left edge that centres the body under the card, in arena units. There is
    // none if the card isn't shown or its middle lies outside the arena.
    Rect const card = frames_.card_of(hero);
    float const middle = card.middle().x - arena_.x;
    if (card.empty() || middle <= 0 || middle >= arena_.width)
        return std::nullopt;
    return middle - width() / 2;
}

// --- Moods ---

void FamiliarWalker::take(Mood mood)
{
    // Every change of mood goes through here, so clock_ always counts from its start, which the
    // pose and the jump rely on.
    Span const seconds = seconds_of(mood);
    mood_ = mood;
    clock_ = 0;
    left_ = static_cast<float>(random_.between(seconds.least, seconds.most));
}

void FamiliarWalker::walk_to(float x, Mood then, float speed)
{
    // take() comes first because it sets up the walk; goal, next mood and speed belong to it and
    // are read by walk().
    take(Mood::walk);
    goal_ = clear_of_tools(on_floor(x));
    then_ = then;
    speed_ = speed;
}

void FamiliarWalker::walk(float seconds)
{
    float const way = goal_ - x_;
    float const step = speed_ * zoom() * seconds;
    // When the rest of the way is no longer than one step, it lands exactly on the goal. A full
    // step would carry it past and make it turn back and forth.
    if (std::abs(way) <= step) {
        x_ = goal_;
        return take(then_);
    }
    looks_left_ = way < 0;
    x_ += looks_left_ ? -step : step;
}

void FamiliarWalker::choose_next()
{
    // A roll below 0.45 walks, below 0.7 sits, below 0.85 naps, and the rest plays; 0.6, for
    // example, sits.
    double const roll = random_.roll();
    if (roll < 0.45)
        walk_to(anywhere(), Mood::sit, WALK);
    else if (roll < 0.7)
        take(Mood::sit);
    else if (roll < 0.85)
        nap();
    else
        take(Mood::play);
}

void FamiliarWalker::nap()
{
    // It sleeps below the card of the living hero with the most health, the first of them if
    // several are equal. Without such a hero or a visible card it lies down where it is.
    HeroUnit const* healthiest = nullptr;
    for (HeroUnit const& hero : fight_.heroes)
        if (hero.alive && (!healthiest || hero.health() > healthiest->health()))
            healthiest = &hero;
    std::optional<float> const bed = healthiest ? below_card(healthiest->index) : std::nullopt;
    if (bed)
        walk_to(*bed, Mood::sleep, WALK);
    else
        take(Mood::sleep);
}

// Whom it mourns stands again, or has left the party.
void FamiliarWalker::cheer_up()
{
    // The way to the fallen hero's card counts as mourning too, so a quick revival stops the run.
    bool const mourns = mood_ == Mood::sad || (mood_ == Mood::walk && then_ == Mood::sad);
    if (mourns && (!mourned_ || mourned_->alive))
        take(Mood::play);
}

void FamiliarWalker::tick(float seconds)
{
    clock_ += seconds;
    for (Float& floating : floats_)
        floating.age += seconds;
    std::erase_if(floats_, [](Float const& floating) { return floating.age >= FLOAT_LIFE; });
    // Checked before the movement, so that it takes no further step towards someone who already
    // stands.
    cheer_up();
    if (mood_ == Mood::walk)
        walk(seconds);
    else if (mood_ != Mood::sad && (left_ -= seconds) <= 0)
        choose_next();
    // x_ may have changed since the last layout, and the widget has to follow for drawing and
    // touches.
    place(body());
}

// --- What happens to it ---

void FamiliarWalker::caress()
{
    // A float without words; draw() shows such a one as a heart. A caress ends sadness, but it
    // doesn't cut an act short.
    floats_.push_back({});
    if (mood_ != Mood::act)
        take(Mood::play);
}

void FamiliarWalker::mourn(int hero)
{
    if (!shown())
        return;
    // If the card can't be reached, the mood stays as it is and nobody is mourned.
    if (std::optional<float> const beside = below_card(hero)) {
        mourned_ = fight_.heroes[hero];
        walk_to(*beside, Mood::sad, RUN);
    }
}

void FamiliarWalker::act(FamiliarId id)
{
    // Acts of other familiars are ignored. Its own breaks into any mood, even grief, which isn't
    // taken up again afterwards.
    if (!shown() || id != id_)
        return;
    take(Mood::act);
    if (stage().play_sound)
        stage().play_sound(SoundId::familiar);
    floats_.push_back({word_of(id)});
}

// --- Pictures ---

void FamiliarWalker::draw(Canvas& canvas)
{
    // The outer state holds place and zoom, the inner one only the jump. The inner ends before the
    // floats are drawn, so they don't hop along.
    auto const kept = canvas.keep();
    canvas.move({rect().x, rect().y});
    canvas.scale({}, zoom(), zoom());
    {
        auto const on_the_floor = canvas.keep();
        // Half a sine wave: 14 units up after 0.225 seconds and down again at 0.45. The limit of 1
        // keeps it on the floor for the rest of the act.
        if (mood_ == Mood::act)
            canvas.move({0, -JUMP * std::sin(std::min(1.0f, clock_ / JUMP_SECONDS) * std::numbers::pi_v<float>)});
        draw_familiar(canvas, id_, {pose_of(mood_), clock_, looks_left_, mood_ == Mood::sad});
    }
    for (Float const& floating : floats_)
        draw(canvas, floating);
}

void FamiliarWalker::draw(Canvas& canvas, Float const& floating) const
{
    constexpr Colour HEART = rgb(0xff6b6b);
    // Fully visible for the first 0.8 seconds, half at 1.2, and gone at 1.6, just when tick()
    // removes it.
    float const visible = std::clamp((FLOAT_LIFE - floating.age) / FLOAT_FADES, 0.0f, 1.0f);
    float const y = -6 - 22 * floating.age;
    if (floating.is_heart()) {
        Colour const colour = HEART.faded(visible);
        canvas.disc({37, y}, 3.3f, colour);
        canvas.disc({43, y}, 3.3f, colour);
        Point const tip[] = {{34, y + 0.2f}, {46, y + 0.2f}, {40, y + 7.2f}};
        return canvas.polygon(tip, {&colour, 1});
    }
    float const width = canvas.fonts.width(floating.words.str(), WORD);
    // The canvas is moved to the body and scaled, so the arena's left edge lies at -x_ / zoom().
    // With x_ at 15 and a zoom of 1.5 that is -10, and the words start at -6 or later. Words wider
    // than the arena begin at the left, as last never falls below first.
    float const first = 4 - x_ / zoom(); // it stays in the arena
    float const last = std::max(first, (arena_.width - x_) / zoom() - 4 - width);
    float const x = std::clamp((FAMILIAR_BODY.width - width) / 2, first, last);
    canvas.text(floating.words.str(), {x, y}, WORD, canvas.ink(Ink::gold_fill).faded(visible));
}
