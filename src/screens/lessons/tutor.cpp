/*
 * Runs one lesson at a time and shows its current step in a panel, with a ring around the widget
 * to press. show() drives it: it turns changes of page, talents, heroes and check-in into deeds,
 * mends a lesson whose place was left, looks for a new one, and only then builds the panel. Deeds
 * from the fight arrive through callbacks. Both kinds meet in note(), which marks lessons as done
 * and moves the current step on. begin(), go_on() and finish() set the position in the lesson, and
 * keep_place() may take it back.
 */
#include "screens/lessons/tutor.h"

#include "battle/fight_view.h"
#include "combat/combat.h"
#include "look/depths.h"
#include "look/landmarks.h"
#include "look/styles.h"
#include "online/online.h"
#include "player/game_state.h"
#include "screens/arena_tools.h"
#include "screens/camp_places.h"
#include "screens/chat/chat_panel.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/lessons/pointing.h"
#include "screens/navigation.h"
#include "screens/navigation_bar.h"
#include "screens/toast_room.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "words/typesetting.h"

namespace {

constexpr double LOOK_EVERY = 1; // seconds
// No lesson is looked for in the seconds after one ends.
constexpr double QUIET_AFTER = 46;
constexpr double SIDE_AFTER = 180; // since the last lesson
constexpr double SIDE_PLAY_TIME = 600;

struct Door {
    Deed deed;
    Place place; // that it leads to
};
// Read in both directions. From place to deed the first row wins, so the altar gives open_healer,
// and that row must stay above those of gambits and ascension.
constexpr Door DOORS[] = {
    {Deed::open_healer, Place::altar},     {Deed::open_team, Place::fire},       {Deed::open_rack, Place::rack},
    {Deed::open_challenges, Place::board}, {Deed::open_journal, Place::journal}, {Deed::open_well, Place::well},
    {Deed::open_den, Place::den},          {Deed::open_guild, Place::guild},     {Deed::open_gambits, Place::altar},
    {Deed::open_ascension, Place::altar},
};

Deed deed_of(Page const& page)
{
    // These two pages share the altar with others, so they are tested before the search by place,
    // which would answer open_healer.
    if (page == GAMBITS_PAGE)
        return Deed::open_gambits;
    if (page == ASCENSION_PAGE)
        return Deed::open_ascension;
    for (Door const& door : DOORS)
        if (door.place == page.place)
            return door.deed;
    return Deed::none;
}

// What opens over the fight, and the widget that shows it.
struct Pane {
    Deed deed;
    std::string_view name;
};
constexpr Pane PANES[] = {
    {Deed::open_report, landmark::POPUP},
    {Deed::open_mail, landmark::POPUP},
    {Deed::open_drawer, landmark::STATS},
    {Deed::open_chat, landmark::CHAT_WINDOW},
};

// Where a step is at home that follows this one. None: anywhere.
Place place_opened_by(Deed deed)
{
    for (Door const& door : DOORS)
        if (door.deed == deed)
            return door.place;
    return Place::none;
}

// Tabs of two places may have the same picture.
bool is_tab_elsewhere(Page const& front, std::string_view name, Deed wait)
{
    // Rejects only tabs of the place in front, and only if the step belongs elsewhere. If a step
    // waits for open_gambits while the fire is in front, a tab there called icon_gambits gets no
    // ring. Steps that wait for a deed without a place are not held back.
    Place const home = place_opened_by(wait);
    if (home == Place::none || front.place == Place::none || home == front.place)
        return false;
    std::vector<Page const*> const tabs = pages_of(front.place);
    return std::any_of(tabs.begin(), tabs.end(), [name](Page const* tab) { return tab->icon.name == name; });
}

void stand_below_page(Box& panel, Game const& game)
{
    Widget const* const page = game.stage.find(landmark::PAGE_LIST); // beside the camp, where there is room for both
    Rect const over = page ? page->rect() : game.stage.room();
    // A page 500 wide gives a panel of 476; one 1000 wide gives 640, or 900 in a wide room.
    panel.width(std::min(over.width - 24, game.room.wide ? 900.0f : 640.0f));
    // In the camp it would cover the places it speaks of.
    Widget const* const strip = game.go.page() == CAMP_PAGE ? game.stage.find(landmark::CAMP_STRIP) : nullptr;
    float const top = strip ? strip->rect().bottom() + 8 : 0;
    float const below = 10 + (game.room.desktop ? 0 : navigation_height(game.room));
    Widget const* const chat = game.stage.find(landmark::CHAT_WINDOW);
    float const least = chat ? chat->rect().bottom() + 4 : 0; // rather behind a keyboard than over what she writes
    // Without the strip the panel keeps to the bottom: a room that ends at 800, a margin of 10 and
    // a height of 120 put it at 670. A chat window that ends at 700 pushes it down to 704.
    panel.at([top, below, least, middle = over.middle().x](Size wish, Rect const& room) {
        float const y = top > 0 ? top : std::max(least, room.bottom() - below - wish.height);
        return Rect{middle - wish.width / 2, y, wish.width, wish.height};
    });
}

bool chats(Game const& game)
{
    return game.chat && game.chat->view.open;
}

bool is_covered(Stage const& stage, Widget const& widget)
{
    // What lies on top at the middle may be a descendant of the widget, which counts as the widget
    // itself. Finding nothing there counts as covered.
    Widget const* top = stage.canvas().widget_at(widget.rect().middle());
    while (top && top != &widget)
        top = top->parent();
    return !top;
}

// The fight's units are smaller on a phone than those of pages.
ButtonStyle readable(ButtonStyle style, Room const& room)
{
    // A unit of 0.75 asks for a size of at least 24, a unit of 1 for 18; larger styles stay as
    // they are.
    style.text.size = std::max(style.text.size, std::round(18 / room.unit));
    return style;
}

// In a wide and low one heroes stand close below its upper edge: there the panel hangs over that.
void stand_in_arena(Box& panel, Rect const& arena, Room const& room)
{
    panel.width(std::max(240.0f, arena.width - 2 * TOOLS_WIDTH));
    float const highest = room.low ? -45.0f : -24.0f; // below the header's buttons
    panel.at([arena, highest, wide = room.wide](Size wish, Rect const&) {
        constexpr float OVER_HEADS = 0.15f; // share of its height
        // In an arena 400 high the heads begin at 60. A panel 80 high gets -20, above the arena's
        // edge; one of 40 would get 20 and is held at 8, one of 120 would get -60 and is held at
        // highest.
        float const top = wide ? std::clamp(arena.height * OVER_HEADS - wish.height, highest, 8.0f) : 8;
        return Rect{arena.middle().x - wish.width / 2, arena.y + top, wish.width, wish.height};
    });
}

} // namespace

// The counts of talents and heroes start from the present state, so follow_page() takes only later
// gains for deeds.
Tutor::Tutor(Game& game)
    : game_{game},
      wall_{game},
      talents_{game.state.talents->talents.size()},
      heroes_{game.state.party->owned_heroes.size()}
{
    watch_the_player();
    start_first_steps();
    next_look_ = game.stage.time() + LOOK_EVERY; // what greets the player comes first
}

// --- What the player does ---

void Tutor::watch_the_player()
{
    Combat& fight = game_.fight;
    game_.fight_view.on_hero_tap([this] { note(Deed::tap); });
    // Only casts from seat 0 that were not automatic count, so a spell that fires by itself does
    // not pass the step.
    auto const casts = [this](Seat const& seat, bool automatic) {
        if (!automatic && seat.index == 0)
            note(Deed::cast);
    };
    connections_.push_back(fight.cast_started.connect([casts](SpellId, int, double, Seat& seat) {
        casts(seat, seat.casting.automatic); // a wave's end may cancel it
    }));
    // A cast may report both its start and its end. In the tutorial the second report finds the
    // step already moved on and changes nothing.
    connections_.push_back(
        fight.spell_cast.connect([casts](SpellId, int, bool automatic, Seat& seat) { casts(seat, automatic); }));
}

void Tutor::follow_page()
{
    Page const& front = game_.go.page();
    // Pages are told apart by address. At the first call last_page_ is null, so the page in front
    // counts as newly opened.
    if (last_page_ != &front) {
        bool const same_place = last_page_ && last_page_->place == front.place;
        last_page_ = &front;
        // Coming straight to one of these from another place also reaches the healer's place, but
        // deed_of() gives only the narrower deed. Without this line a step that waits for
        // open_healer would miss it.
        if (!same_place && (front == GAMBITS_PAGE || front == ASCENSION_PAGE))
            note(Deed::open_healer);
        note(deed_of(front));
    }
    int const talents = game_.state.talents->talents.size();
    // The exchange stores the new count and yields the old one: 3 to 4 notes a talent, 4 to 0 does
    // not, and 0 to 1 does again.
    if (talents > std::exchange(talents_, talents))
        note(Deed::talent);
    int const heroes = game_.state.party->owned_heroes.size();
    if (heroes > std::exchange(heroes_, heroes))
        note(Deed::recruit);
    bool const has_come = game_.online && game_.online->guild.state().me.checked_in;
    // Notes only the change from false to true; once checked_in falls back, the next check-in
    // counts again.
    if (!std::exchange(came_, has_come) && has_come)
        note(Deed::check_in);
}

// Tells which tab of a place the next step needs, while the current step waits for that place to
// open. In the healer lesson the altar yields the page with icon_mana, since the next step names a
// button inside it. A next step with a single name, such as icon_relic, yields null.
Page const* Tutor::page_to_come(Place place) const
{
    if (!plays() || place_opened_by(steps_[step_].wait) != place || step_ + 1 == steps_.size())
        return nullptr;
    auto const& [tab, inside] = steps_[step_ + 1].point;
    for (Page const* page : pages_of(place))
        if (page->icon.name == tab && !inside.empty())
            return page;
    return nullptr;
}

// Panes are recognised by their widget, doors by the place of the page in front. Deeds that open
// nothing, such as a purchase, count as open and so do not send a lesson back.
bool Tutor::is_open(Deed door) const // what the player opens by it
{
    for (Pane const& pane : PANES)
        if (pane.deed == door)
            return game_.stage.root().find(pane.name) != nullptr;
    Place const place = place_opened_by(door);
    return place == Place::none || place == game_.go.page().place;
}

// Whoever closes what a step speaks of is led there again. Where only reading is left the lesson ends, as it does for
// whoever never opened it.
void Tutor::keep_place()
{
    // Leaving the altar on the healer lesson's second step goes back to step 0, which had opened
    // it. A step passed with its button does not set opened_; then step_ stays and step_to_take()
    // points to the way in.
    auto const now = steps_.begin() + static_cast<std::ptrdiff_t>(step_);
    if (std::all_of(steps_.begin(), now, [this](LessonStep const& step) { return is_open(step.wait); }))
        return;
    if (std::all_of(now, steps_.end(), [](LessonStep const& step) { return step.wait == Deed::none; }))
        finish();
    else if (opened_)
        step_ = *std::exchange(opened_, {});
}

void Tutor::note(Deed deed)
{
    if (deed == Deed::none)
        return;
    // Comes before the test of the current step, so a player who finds something without being led
    // there has its lesson marked as done.
    for (Lesson const& lesson : all_lessons())
        if (lesson.found_by == deed)
            game_.state.lessons.finish_lesson(std::string{lesson.id});
    if (!plays() || steps_[step_].wait != deed)
        return;
    game_.sounds.play(SoundId::buy);
    // Stored before go_on(), which raises step_.
    if (place_opened_by(deed) != Place::none)
        opened_ = step_;
    go_on();
    // After the last step finish() has already stored -1, which an index must not overwrite.
    if (plays() && id_.empty())
        game_.state.lessons.set_tutorial_step(static_cast<int>(step_));
}

// --- Which lesson comes next ---

std::string Tutor::due_lesson() const
{
    GameState const& state = game_.state;
    // The introduction to a class goes before the table, but only after a first ascension. Its id
    // holds the class, so each is introduced separately.
    std::string const met = "class:" + std::string{to_text(state.healer->healer_class)};
    if (state.ascension->ascensions > 0 && !state.lessons.lesson_done(met))
        return met;
    bool const time_for_side =
        state.stats[StatId::play_time] >= SIDE_PLAY_TIME && game_.stage.time() - ended_ >= SIDE_AFTER;
    for (Lesson const& lesson : all_lessons())
        if ((!lesson.side || time_for_side) && !state.lessons.lesson_done(lesson.id) &&
            (!lesson.useful || lesson.useful(game_)))
            return std::string{lesson.id};
    // Empty means that nothing is due. begin() would take it for the tutorial, so
    // look_for_lesson() tests it first.
    return {};
}

void Tutor::look_for_lesson()
{
    double const now = game_.stage.time();
    if (!teaches || plays() || now < next_look_)
        return;
    // Moved on before the next test, so a busy moment also costs the full second.
    next_look_ = now + LOOK_EVERY;
    if (!game_.is_quiet() || game_.rests() || game_.where() != Whereabouts::adventure || chats(game_))
        return;
    if (std::string const id = due_lesson(); !id.empty())
        begin(id);
}

void Tutor::start(std::string_view id)
{
    // Unknown ids stop here, because begin() follows the pointer from find_lesson() without a
    // test.
    if (!plays() && find_lesson(id))
        begin(std::string{id});
}

void Tutor::start_first_steps()
{
    // A negative step marks a tutorial that is over.
    if (int const at = game_.state.lessons->tutorial_step; !plays() && at >= 0)
        begin({}, static_cast<std::size_t>(at));
}

void Tutor::begin(std::string id, std::size_t at)
{
    id_ = std::move(id);
    steps_ = id_.empty()            ? first_steps()
        : id_.starts_with("class:") ? class_steps(game_)
                                    : find_lesson(id_)->steps(game_);
    // The list can be shorter than the one the index came from, as when the ascension lesson loses
    // its third step. Index 5 in a list of 3 becomes 2.
    step_ = steps_.empty() ? 0 : std::min(at, steps_.size() - 1);
    // An index into the former list would mean nothing in the new one.
    opened_.reset();
    brought_ = {};
    language_ = spoken_language();
}

void Tutor::go_on()
{
    if (++step_ >= steps_.size())
        finish();
}

void Tutor::finish()
{
    // The skip button ends here too, so a skipped lesson counts as done like one that was read.
    if (id_.empty())
        game_.state.lessons.set_tutorial_step(-1);
    else
        game_.state.lessons.finish_lesson(id_);
    game_.state.save_soon();
    steps_.clear();
    step_ = 0;
    ended_ = game_.stage.time();
    next_look_ = ended_ + QUIET_AFTER;
}

// --- On the screen ---

// That whose widgets are pointed at: the step itself, or the one before it that leads to what is closed now.
LessonStep const& Tutor::step_to_take() const
{
    auto const now = steps_.begin() + static_cast<std::ptrdiff_t>(step_);
    // The search stops before the current step and yields that one if all before it are open. It
    // needs a lesson that plays, else there is no step to refer to.
    return *std::find_if(steps_.begin(), now, [this](LessonStep const& step) { return !is_open(step.wait); });
}

Widget* Tutor::pointed() const
{
    LessonStep const& step = step_to_take();
    Widget* found = nullptr;
    // Later names replace earlier ones: once bulk_upgrade can be found it gets the ring, until
    // then the tab does.
    for (std::string_view const name : step.point) {
        Widget* const widget = name.empty() ? nullptr : game_.stage.find(name);
        if (widget && !is_tab_elsewhere(game_.go.page(), name, step.wait) &&
            !(game_.halted && is_covered(game_.stage, *widget))) // by the journal or the letters
            found = widget;
    }
    return found;
}

// What a page has further down, once.
void Tutor::bring_into_view(LessonStep const& step)
{
    std::string_view const name = step.point[step.point[1].empty() ? 0 : 1];
    Widget* const widget = name.empty() ? nullptr : game_.stage.root().find(name);
    // A widget that is not there yet leaves brought_ untouched and is tried again. One already
    // brought into view is left alone, so the player can scroll away from it.
    if (!widget || std::exchange(brought_, name) == name)
        return;
    // The widget may be gone when this runs, so only its handle is kept, and tested.
    game_.stage.later([handle = widget->handle()] {
        if (auto const there = handle.lock(); there && *there)
            (*there)->reveal();
    });
}

void Tutor::panel(Box& screen, Rect const& arena)
{
    LessonStep const& step = steps_[step_];
    bool const last = step_ + 1 == steps_.size();
    bool const waits = step.wait != Deed::none;
    bool const first_steps = id_.empty();
    Text const skip = first_steps ? Text{"Passer le tutoriel"} : "Passer la leçon";

    Box& panel = screen.column(PANEL).gap(6);
    panel.depth(LESSONS).solid().fade(0.2f).name(landmark::LESSON);
    if (arena.empty())
        stand_below_page(panel, game_);
    else
        stand_in_arena(panel, arena, game_.room);
    bool const flat = game_.room.wide; // the arena is wide there, but not high
    Box& content = flat ? panel.row().gap(12) : panel;
    Label& text = content.text(step.text, BODY);
    if (flat)
        text.grow();
    Box& footer = content.row().gap(8);
    if (!flat) {
        footer.text(first_steps ? Text{"Tutoriel"} : "Leçon", VALUE);
        if (steps_.size() > 1 && (last || !waits)) // beside two long buttons there is room for one of them
            footer.text(with_groups_kept(fill("%d / %d", {step_ + 1, steps_.size()})), DETAIL);
        footer.space();
    }
    if (!last)
        footer.button(skip, readable(PILL, game_.room), [this] { finish(); });
    // On a last step that waits, this is the only button and gives up the lesson, so it takes the
    // words of the skip button.
    Words const words = waits && last ? Words{skip}
        : waits                       ? "Passer cette étape"
        : last                        ? Words{"Terminer"}
                                      : "Compris";
    footer.button(words, readable(waits ? compact(ACCENT_BUTTON) : GREEN_PILL, game_.room), [this] { go_on(); });
}

// For a hint, where there is no room for both; until its place is free again.
bool Tutor::steps_aside() const
{
    bool const shows = game_.stage.find(landmark::LESSON) != nullptr;
    // A hint always wins where room is short. Other toasts hold back only a panel that is not up
    // yet.
    return !has_room_for_hint(game_) && (game_.toasts.hints() || (!shows && game_.toasts.takes_place()));
}

void Tutor::show(Box& screen, Rect const& arena)
{
    // Deeds come first, so that keep_place() judges the step they lead to.
    follow_page();
    keep_place();
    look_for_lesson();
    // Builds the steps anew at the same index. begin() gets its own copy of id_, which it can then
    // move back into the member.
    if (plays() && language_ != spoken_language())
        begin(id_, step_);
    bool const fight_covered = arena.empty() || game_.halted || game_.stage.find(landmark::POPUP) || chats(game_);
    bool const reads = game_.stage.find(landmark::CURTAIN) || game_.stage.find(landmark::EXPLAINED);
    bool const is_told = !arena.empty() && game_.dialogs.any(); // a page would move if the panel left it
    if (!plays() || reads || is_told)
        return;
    LessonStep const& step = steps_[step_];
    if (chats(game_) && !speaks_of_chat(step))
        return;
    LessonStep const& to_take = step_to_take();
    // On a page or under a popup, a step whose widgets cannot be pointed at stays hidden until
    // they can or the fight is open again.
    bool const speaks_of_more = // than there is here
        !to_take.point[0].empty() && to_take.wait != Deed::none && !pointed();
    if (fight_covered && (speaks_of_more || only_in_the_fight(step.wait)))
        return;
    if (!fight_covered && steps_aside())
        return;
    // An empty rectangle tells panel() to stand by the page instead of in the arena.
    panel(screen, fight_covered ? Rect{} : arena);
    bring_into_view(to_take);
    Widget const* const widget = pointed();
    if (widget && widget->wishes().name != game_.go.page().icon.name) { // a tab that is open needs no ring
        Pointing& ring = screen.add<Pointing>();
        ring.cover().depth(LESSONS - 1);
        ring.show(*widget);
    }
}
