// Heroes and their healers. Enemies, waves and zones stand in presenter_enemies.cpp, casts in presenter_casts.cpp.
#include "battle/presenter.h"

#include "battle/attacks.h"
#include "battle/card_looks.h"
#include "battle/cast_looks.h"
#include "battle/health_bar.h"
#include "battle/tones.h"
#include "battle/totems.h"
#include "battle/zone_looks.h"
#include "data/classes/alchemist.h"
#include "data/device.h"
#include "data/looks.h"
#include "player/game_state.h"
#include "stage/stage.h"
#include "words/numbers.h"

namespace {

constexpr Colour HEAVY_RED = rgb(0xff7463);
constexpr Colour LIGHT_RED = rgb(0xffb3a6);
constexpr Colour LIGHT_GREEN = rgb(0xa9f2b4);
constexpr Colour BLOW{1.9f, 1.25f, 1.15f, 1}; // these light a body up; plain red and green would darken it
constexpr Colour MENDED{1.1f, 1.7f, 1.2f, 1};

// Damage numbers grow with the share of the hero's health.
constexpr double LOW_SHARE = 0.05;
constexpr double HIGH_SHARE = 0.3;
constexpr double HEAVY_SHARE = 0.25;
constexpr float LEAST_SIZE = 18;
constexpr float MOST_SIZE = 26;
constexpr double ONE_NUMBER = 0.4; // seconds from the first blow in which all are summed up

struct StrikeColour {
    StrikeId strike;
    Paint paint;
};
constexpr StrikeColour STRIKES[] = {
    {StrikeId::vines, Ink::bloom},   {StrikeId::dissonance, tone::SONG},  {StrikeId::thunderbolt, tone::STORM},
    {StrikeId::blade, tone::CARD},   {StrikeId::hemorrhage, Ink::harm},   {StrikeId::holy_hammer, tone::HAMMER},
    {StrikeId::sting, tone::NEEDLE}, {StrikeId::rune_break, tone::SPARK}, {StrikeId::shatter, tone::SHARD},
    {StrikeId::scythe, tone::BONE},
};

// A healer attacks as the class does, so class_id must be one that find_class knows, because its
// answer is used unchecked. Another hero takes the attack from the look, and one without a look
// strikes in melee.
AttackKind attack_of(HeroUnit const& hero)
{
    if (hero.is_healer())
        return find_class(hero.class_id)->attack;
    HeroLook const* const look = find_look(hero.hero);
    return look ? look->attack : AttackKind::melee;
}

} // namespace

// The listeners are connected once and kept in connections_ for as long as the presenter lives.
// Their lambdas hold this, which is why the class cannot be copied.
Presenter::Presenter(Combat& fight, Stage& stage, Arena& arena, Banner& banner, PartyFrames& frames)
    : fight_{fight}, stage_{stage}, arena_{arena}, banner_{banner}, frames_{frames}
{
    listen_to_heroes();
    listen_to_classes();
    listen_to_enemies();
    listen_to_waves();
    listen_to_zones();
    listen_to_casts();
}

// Handlers wrapped in seen are dropped while the arena is not shown. Those without it still have
// something to do then, mostly a sound, and must look at arena_.shown() themselves before they
// draw.
void Presenter::listen_to_heroes()
{
    auto const keep = [this](Connection connection) { connections_.push_back(std::move(connection)); };
    // The mark is set only if more was lost than gained: 60 wasted and 40 gained mark the hero, 50
    // and 50 do not. It has to be told before hero_healed of the same heal, which uses the mark
    // up.
    keep(fight_.heal_wasted.connect(
        [this](int hero, double wasted, double gained) { wasted_heal_ = wasted > gained ? hero : -1; }));
    // Not wrapped in seen: heal_hero must take the wasted mark away even while nobody watches, or
    // it would tint a later heal.
    keep(fight_.hero_healed.connect(
        [this](int hero, double amount, bool critical, Seat&) { heal_hero(hero, amount, critical); }));
    keep(fight_.hero_damaged.connect(seen([this](int hero, double amount) { hurt_hero(hero, amount); })));
    keep(fight_.hero_tapped.connect([this](int, double) { sound(SoundId::tap); }));
    keep(fight_.hero_died.connect([this](int hero) {
        sound(SoundId::hit);
        if (fight_.heroes[hero].is_healer())
            arena_.shake(10);
    }));
    keep(fight_.hero_revived.connect([this](int hero) {
        sound(SoundId::revive);
        if (!arena_.shown())
            return;
        if (Actor* const figure = arena_.hero(hero))
            figure->light_up(colour(Ink::gold_fill));
        heal_burst(arena_, hero);
    }));
    keep(fight_.hero_rescued.connect(seen([this](int hero) { thank(hero); })));
    keep(fight_.hero_low_health.connect([this](int) { vibrate(HAPTIC_LOW_MS); }));
    keep(fight_.hero_attacked.connect(
        seen([this](int hero) { hero_attack(arena_, hero, attack_of(fight_.heroes[hero])); })));
    // Only these four threats are named when they land; for the others nothing is said here.
    keep(fight_.threat_applied.connect(seen([this](Threat threat, int hero) {
        Actor const* const figure = arena_.hero(hero);
        switch (threat) {
        case Threat::bomb: word(figure, "Bombe !", lighter(Ink::bomb)); return vibrate(HAPTIC_CAST_MS);
        case Threat::mark: return word(figure, "Marqué !", lighter(Ink::mark));
        case Threat::curse: return word(figure, "Maudit !", lighter(Ink::curse));
        case Threat::wound: return word(figure, "Anti-soin", lighter(Ink::wound));
        default: return;
        }
    })));
    // A defused bomb concerns one hero and gets a word over him. One that goes off bursts over the
    // whole party, and its vibration passes the gap between two, so that a recent one cannot
    // swallow it.
    keep(fight_.bomb_resolved.connect(seen([this](int hero, bool defused) {
        if (defused) {
            sound(SoundId::cleanse);
            return word(arena_.hero(hero), "Désamorcée !", Ink::heal_fill, 22);
        }
        sound(SoundId::hit);
        party_burst(arena_, Ink::bomb);
        arena_.shake(12);
        vibrate(HAPTIC_CAST_MS, true);
    })));
    keep(fight_.curse_spread.connect(seen([this](int from, int to) { curse_line(arena_, from, to); })));
}

void Presenter::listen_to_classes()
{
    auto const keep = [this](Connection connection) { connections_.push_back(std::move(connection)); };
    keep(fight_.healer_struck.connect(seen([this](StrikeId id, int enemy, Seat&) { strike(id, enemy); })));
    keep(fight_.enemy_held.connect(seen([this](int enemy, bool held) {
        word(arena_.enemy(enemy), held ? Text{"Entravé !"} : "Ralenti !", Ink::bloom);
    })));
    keep(fight_.enemy_frozen.connect(seen([this](int enemy, bool held) {
        word(arena_.enemy(enemy), held ? Text{"Figé !"} : "Ralenti !", tone::FROST);
    })));
    keep(fight_.blow_dodged.connect(seen([this](int hero) { word(arena_.hero(hero), "Raté", tone::SHARD, 18); })));
    keep(fight_.specter_changed.connect(seen([this](int hero, bool rises) {
        word(
            arena_.hero(hero), rises ? Text{"Spectre !"} : "Retombe", rises ? tone::BONE : Ink::light,
            rises ? 20 : 18);
    })));
    keep(fight_.glyph_fired.connect(seen([this](int hero, GlyphKind kind) { glyph_burst(arena_, hero, kind); })));
    keep(
        fight_.totem_pulsed.connect(seen([this](int seat, Element element) { totem_pulse(arena_, seat, element); })));
    // The signal names no enemy, so the word is put over each one in the list. A boss is only
    // slowed where others are knocked down.
    keep(fight_.quake_struck.connect(seen([this] {
        quake_effect(arena_);
        for (int enemy = 0; enemy < fight_.enemies.size(); ++enemy)
            word(arena_.enemy(enemy), fight_.enemies[enemy].boss ? Text{"Ralenti !"} : "Renversé !", rgb(0xd9a25f));
    })));
    // The signal gives a seat, while the arena counts in heroes: the seat's unit translates
    // between them. A seat without a unit has no place for the card to fly from.
    keep(fight_.card_played.connect(seen([this](int seat, Arcana arcana, int target, bool grand) {
        HeroUnit const* const unit = fight_.seat_at(seat).unit.get();
        if (!unit)
            return;
        card_flight(arena_, unit->index, arcana, target, grand);
        if (grand)
            word(arena_.hero(unit->index), "Grand arcane !", Ink::gold_fill);
    })));
    keep(fight_.recipe_brewed.connect(seen(
        [this](int seat, RecipeId recipe, int target, bool on_enemy) { brew(seat, recipe, target, on_enemy); })));
}

void Presenter::heal_hero(int hero, double amount, bool critical)
{
    // Taken before the early return and reset whoever is healed, so a mark lasts for one heal at
    // most. A mark on hero 2 followed by a heal on hero 1 tints neither.
    bool const wasted = std::exchange(wasted_heal_, -1) == hero;
    Actor* const figure = arena_.hero(hero);
    if (!figure || !arena_.shown())
        return;
    figure->light_up(MENDED);
    heal_burst(arena_, hero);
    frames_.flash(hero, MENDED);
    if (critical)
        sound(SoundId::crit);
    // The number shows the sum of this moment, but its look follows the latest heal: 100 and then
    // a critical 50 read "+150 !" in gold. The waste colour wins over gold, while the exclamation
    // mark and the size of a critical heal stay.
    Sum& sum = add_up(*figure, true, amount);
    show(
        sum, critical ? fill("+%s !", {Amount{sum.amount}}) : "+" + short_number(sum.amount),
        wasted         ? WASTE_INK
            : critical ? colour(Ink::gold_fill)
                       : LIGHT_GREEN,
        critical ? MOST_SIZE : 22);
}

// Bound through seen, so unlike heal_hero it need not ask whether the arena is shown.
void Presenter::hurt_hero(int hero, double amount)
{
    Actor* const figure = arena_.hero(hero);
    if (!figure)
        return;
    figure->play(Pose::hurt);
    figure->shake();
    figure->light_up(BLOW);
    frames_.flash(hero, BLOW);
    Sum& sum = add_up(*figure, false, amount);
    // Size and colour go by the summed damage, not by this blow alone, so several small blows in
    // one moment can grow into a heavy one. The lower bound of 1 keeps the division defined if
    // max_hp is 0.
    double const share = sum.amount / std::max(1.0, fight_.heroes[hero].max_hp);
    // Example: 175 lost of 1000 is a share of 0.175, a weight of 0.5 and a size of 22. Up to 5%
    // the size stays 18, and from 30% it stays 26. The darker red begins at 25%, before the
    // largest size.
    auto const weight = static_cast<float>(std::clamp((share - LOW_SHARE) / (HIGH_SHARE - LOW_SHARE), 0.0, 1.0));
    float const size = std::round(mix(LEAST_SIZE, MOST_SIZE, weight));
    show(sum, "-" + short_number(sum.amount), share >= HEAVY_SHARE ? HEAVY_RED : LIGHT_RED, size);
}

void Presenter::thank(int hero)
{
    // The gap is shared by the whole party, so two heroes rescued close together give one bubble.
    // Nothing is drawn from the player's random numbers unless a bubble appears.
    if (!arena_.hero(hero) || now() - last_bubble_ < RESCUE_BUBBLE_GAP_MS / 1000.0)
        return;
    last_bubble_ = now();
    auto const lines = rescue_lines(fight_.heroes[hero].hero);
    // The pick is used as an index without a check: rescue_lines has to offer a line for each
    // result of pick(2).
    Text const line = lines[static_cast<std::size_t>(fight_.player.random.pick(2))];
    arena_.floaters.say(arena_.hero(hero), std::string{line.str()});
}

void Presenter::strike(StrikeId id, int enemy)
{
    Actor const* const figure = arena_.enemy(enemy);
    if (!figure)
        return;
    healer_strike(arena_, id, enemy);
    // Gold stands for a strike that has no row in STRIKES.
    Paint paint = Ink::gold_fill;
    for (StrikeColour const& row : STRIKES)
        if (row.strike == id)
            paint = row.paint;
    // A strike knows only its id; its name is kept by the class that owns it, so the classes are
    // searched. If none has it, the effect plays without a word.
    for (ClassId const plays : all_ids<ClassId>())
        if (Strike const& known = find_class(plays)->strike; known.id == id)
            word(figure, fill("%s !", {known.name}), paint);
}

// The target counts among enemies or among heroes, as on_enemy says; mixing them up would put the
// effect on the wrong figure. The seat is checked against the healers but does not change what is
// shown.
void Presenter::brew(int seat, RecipeId id, int target, bool on_enemy)
{
    auto const recipe =
        std::find_if(recipes().begin(), recipes().end(), [id](Recipe const& row) { return row.id == id; });
    if (recipe == recipes().end() || seat < 0 || seat >= static_cast<int>(fight_.healers.size()))
        return;
    Actor const* const figure = on_enemy ? arena_.enemy(target) : arena_.hero(target);
    recipe_burst(arena_, id, figure);
    word(figure, recipe->name, colour_of(id));
    sound(id == RecipeId::explosion ? SoundId::aoe : SoundId::hot);
}

// --- Tools ---

void Presenter::sound(SoundId id) const
{
    if (auto const& play = stage_.play_sound; play && id != SoundId::none)
        play(id);
}

void Presenter::vibrate(int milliseconds, bool always)
{
    // With always set, only the gap is passed over; the player's setting and a hidden arena still
    // keep the phone still. Such a vibration also restarts the gap for those that follow.
    if (!fight_.player.settings.on(Switch::haptics_enabled) || !arena_.shown() ||
        (!always && now() - last_vibration_ < HAPTIC_GAP_MS / 1000.0))
        return;
    last_vibration_ = now();
    stage_.device().vibrate(milliseconds);
}

// Sums are told apart by the figure's id and by healing or harm, so a hero hurt and healed at once
// has two numbers. The reference points into sums_ and holds only until the next call, which may
// erase or insert rows; callers use it at once.
Presenter::Sum& Presenter::add_up(Actor const& figure, bool heals, double amount)
{
    // Old rows go first, so that a blow after the window finds none and starts a new number.
    std::erase_if(sums_, [this](Sum const& sum) { return now() - sum.since > ONE_NUMBER; });
    auto known = std::find_if(sums_.begin(), sums_.end(), [&figure, heals](Sum const& sum) {
        return sum.on == figure.id && sum.heals == heals;
    });
    // The window begins when the number can appear, not when the blow falls. With the clock at 10
    // and a wait of 0.3, since is 10.3 and blows are added until 10.7.
    if (known == sums_.end())
        known =
            sums_.insert(known, {.on = figure.id, .heals = heals, .since = now() + arena_.floaters.wait_on(figure)});
    known->amount += amount;
    return *known;
}

void Presenter::show(Sum& sum, std::string words, Colour colour, float size)
{
    // A sum below 1 stays unseen but is kept, so ticks of 0.4 show at the third, as 1.2. If change
    // finds no number to alter, a new one is started and its id remembered. The words are moved
    // only there, since change needs them first.
    if (sum.amount >= 1 && !arena_.floaters.change(sum.floater, words, colour, size)) // else "0"
        sum.floater = arena_.floaters.count(arena_.with_id(sum.on), std::move(words), colour, size);
}

void Presenter::word(Actor const* over, Words const& words, Paint paint, float size)
{
    arena_.floaters.spawn(over, words.str(), colour(paint), size);
}

void Presenter::announce(Words title, Words subtitle, Paint paint, Grade grade)
{
    banner_.announce(std::move(title), std::move(subtitle), paint, grade);
}

Colour Presenter::lighter(Ink ink) const
{
    return mix(colour(ink), {}, 0.35f);
}

Colour Presenter::colour(Paint paint) const
{
    return stage_.theme().colour(paint);
}

// An index into the heroes, not the figure's id; -1 if the arena has no healer of the player's own
// or the figure has no hero.
int Presenter::own_healer() const
{
    Actor const* const healer = arena_.own_healer();
    return healer && healer->hero ? healer->hero->index : -1;
}

// The stage's clock in seconds. The gaps between bubbles and vibrations and the window of sums are
// all measured on it, so their times can be compared.
double Presenter::now() const
{
    return stage_.time();
}
