// The lights of the fight, each in an arena of its own and at its best moment. In the window they come again.
#include "exhibits.h"

#include "battle/attacks.h"
#include "battle/card_looks.h"
#include "battle/cast_looks.h"
#include "battle/totems.h"
#include "battle/zone_looks.h"
#include "combat/inner.h"
#include "player/game_state.h"

namespace {

// Loaded by each Scene before its fight starts.
constexpr char const* PARTY = R"({"healer_level": 30, "wave": 23, "best_wave_ever": 60})";

using Look = void (*)(Arena&, Combat&);

// Owns one small fight with its arena and plays a look on it, either once or again every two
// seconds. It has to live on from one call of show() to the next: scene_ holds the fight, and
// turn_ remembers which turn was played last.
class Moment : public With<Moment, Box> {
public:
    // May be called as often as the page is built. Making the scene and playing the look each
    // depend on remembered state, so calls within the same turn start nothing new.
    void show(Kit& kit, Look look, bool lasts)
    {
        constexpr float AGAIN = 2;
        constexpr float FIRST = 0.2f;
        // Made at the first call, since the sprites come with the kit, and kept afterwards, so
        // that effects under way are not lost.
        if (!scene_)
            scene_ = std::make_unique<Scene>(kit.sprites);
        height(270);
        put(scene_->arena).grow().show(-1);
        // Counts turns that begin at 0.2, 2.2, 4.2 seconds and so on. At time 0 this is 1.8 / 2,
        // cut to 0, which equals the initial turn_, so nothing plays yet; at 0.2 it becomes 1.
        // Without adding AGAIN the first turn would wait until 2.2.
        int const turn = static_cast<int>((kit.stage.time() + AGAIN - FIRST) / AGAIN);
        // Stores the new turn and compares the old one with it in one go. A lasting look has the
        // fixed turn 1, so it plays at the first call, when turn_ goes from 0 to 1, and not again.
        if (std::exchange(turn_, lasts ? 1 : turn) != (lasts ? 1 : turn))
            look(scene_->arena, scene_->fight);
    }

protected:
    // The arena gets more room than the box has, and draw() shrinks it back: a box 350 wide lays
    // out its inside at 350 / 0.7 = 500. Both methods must use the same corner and the same
    // factor, or the picture would no longer fill the box.
    void arrange() override { arrange_in({rect().x, rect().y, rect().width / SMALL, rect().height / SMALL}); }
    void draw(Canvas& canvas) override { canvas.scale({rect().x, rect().y}, SMALL, SMALL); }

private:
    static constexpr float SMALL = 0.7f; // so that everybody finds room

    // The members are declared in the order they need each other: the state refers to the clock,
    // the fight to the state, the arena to the fight. Another order would hand out references to
    // members not yet constructed, and destruction runs in reverse.
    struct Scene {
        // The arena is constructed before this body runs, so it first meets a fight that has not
        // started. The body then loads, starts and thins out that same fight.
        explicit Scene(Sprites& sprites) : arena{fight, sprites}
        {
            state.load(Json::parse(PARTY));
            fight.start();
            // A copy, because the line-up is emptied next and refilled from it.
            HeroLineup all = fight.heroes;
            fight.heroes.clear();
            // The first, the third and the last: with five heroes these are places 0, 2 and 4. The
            // line-up must hold more than three, or one hero would come twice. Looks further down
            // count on exactly three heroes.
            for (int const place : {0, 2, all.size() - 1}) { // few, so that everything is seen
                // The index has to match the new place, so the hero from place 4 becomes number 2.
                all[place].index = fight.heroes.size();
                fight.heroes.add(all[place]);
            }
            // Removing at place 2 moves the later ones up, so the same place is used until two are
            // left. With two or fewer from the start nothing happens.
            while (fight.enemies.size() > 2)
                fight.enemies.remove(fight.enemies[2]);
        }
        ServerClock clock;
        GameState state{clock};
        Combat fight{state};
        Arena arena;
    };
    std::unique_ptr<Scene> scene_;
    int turn_ = 0;
};

// The name serves as caption and as key of the cell, so it must be unique within its table. The
// look is a plain function pointer, which is why the tables hold template instances and lambdas
// without captures.
struct Row {
    std::string_view name;
    Look look;
};

// The table is a template argument, so that each instance is an ordinary function of a box and a
// kit, as an Exhibit wants, and needs no capture to know its rows. LASTS goes on to Moment as it
// is.
template <auto const& ROWS, bool LASTS = false>
void show_rows(Box& box, Kit& kit)
{
    Box& walls = box.grid(2).gap(10);
    for (Row const& row : ROWS) {
        // The key ties the cell to its row, so that the Moment inside is found again with its
        // fight and its turn.
        Box& cell = walls.key(row.name).column().gap(2);
        cell.text(std::string{row.name}, CAPTION);
        cell.add<Moment>().show(kit, row.look, LASTS);
    }
}

// Puts the arguments of cast_effect into the type, which gives each look a function that fits Row.
// The rows below leave TARGET at 0.
template <CastLook LOOK, int TARGET = 0>
void cast(Arena& arena, Combat&)
{
    cast_effect(arena, LOOK, TARGET);
}
using L = CastLook;

constexpr Row HEALS[] = {
    {"heal", cast<L::heal>},
    {"heal over time", cast<L::hot>},
    {"cleanse", cast<L::cleanse>},
    {"wave", cast<L::aoe>},
    {"shield", cast<L::shield>},
    {"interrupt", cast<L::interrupt>},
    {"invulnerable", cast<L::invuln>},
    {"revive", cast<L::revive>},
    {"judgement", cast<L::judgement>},
    {"shields", cast<L::party_shield>},
    {"heals over time", cast<L::party_hot>},
    {"sentence", cast<L::sentence>},
    {"heal lands", [](Arena& arena, Combat&) { heal_burst(arena, 0); }},
};
constexpr Row TRADES[] = {
    {"trance", cast<L::trance>},       {"chain lightning", cast<L::chain_lightning>},
    {"entangle", cast<L::entangle>},   {"oath", cast<L::oath>},
    {"thread", cast<L::thread>},       {"siphon", cast<L::siphon>},
    {"plague", cast<L::plague>},       {"crows", cast<L::crow_swarm>},
    {"specter", cast<L::specter>},     {"dead army", cast<L::dead_army>},
    {"bone ward", cast<L::bone_ward>}, {"cortege", cast<L::cortege>},
    {"enchant", cast<L::enchant>},     {"glyph", cast<L::glyph_ward>},
    {"life vial", cast<L::vial_life>}, {"acid vial", cast<L::vial_acid>},
    {"elixir", cast<L::elixir>},       {"panacea", cast<L::panacea>},
    {"opus", cast<L::opus>},           {"nitro", cast<L::nitro>},
};
constexpr Exhibit CASTS[] = {{"Casts", show_rows<HEALS>}, {"Casts of the trades", show_rows<TRADES>}};

// The same scheme as cast(), for healer_strike.
template <StrikeId STRIKE>
void strike(Arena& arena, Combat&)
{
    healer_strike(arena, STRIKE, 0);
}
using S = StrikeId;

constexpr Row STRIKES[] = {
    {"smite", strike<S::smite>},
    {"vines", strike<S::vines>},
    {"dissonance", strike<S::dissonance>},
    {"thunderbolt", strike<S::thunderbolt>},
    {"blade", strike<S::blade>},
    {"hemorrhage", strike<S::hemorrhage>},
    {"holy hammer", strike<S::holy_hammer>},
    {"fissure", strike<S::fissure>},
    {"sting", strike<S::sting>},
    {"grand mix", strike<S::grand_mix>},
    {"scythe", strike<S::scythe>},
    {"rune break", strike<S::rune_break>},
    {"shatter", strike<S::shatter>},
    {"erasure", strike<S::erasure>},
    {"conflagration", strike<S::conflagration>},
};

// Each hero attacks in a different way. KINDS has three entries and is read by the hero's number,
// so it must grow along if Scene ever keeps more than three heroes.
void all_shoot(Arena& arena, Combat& fight)
{
    constexpr AttackKind KINDS[] = {AttackKind::magic, AttackKind::flask, AttackKind::card};
    for (int hero = 0; hero < fight.heroes.size(); ++hero)
        hero_attack(arena, hero, KINDS[hero]);
}

// Effects that need more than one template argument could say: several calls in one moment, a hero
// or an enemy as the target, or none at all.
constexpr Row BURSTS[] = {
    {"shots", all_shoot},
    {"blows",
     [](Arena& arena, Combat&) {
         hero_attack(arena, 0, AttackKind::melee);
         enemy_attack(arena, 0, 0);
     }},
    {"a dragon", [](Arena& arena, Combat&) { dragon_burst(arena); }},
    {"her breath", [](Arena& arena, Combat&) { dragon_breath(arena); }},
    {"tonic", [](Arena& arena, Combat&) { recipe_burst(arena, RecipeId::tonic, arena.hero(0)); }},
    {"corrosion", [](Arena& arena, Combat&) { recipe_burst(arena, RecipeId::corrosion, arena.enemy(0)); }},
    {"explosion", [](Arena& arena, Combat&) { recipe_burst(arena, RecipeId::explosion, nullptr); }},
    {"a card", [](Arena& arena, Combat&) { card_flight(arena, 2, Arcana::sun, 0, false); }},
    {"a grand card", [](Arena& arena, Combat&) { card_flight(arena, 2, Arcana::strength, -1, true); }},
    {"coins", [](Arena& arena, Combat&) { coin_burst(arena); }},
    {"a glyph acts", [](Arena& arena, Combat&) { glyph_burst(arena, 0, GlyphKind::mend); }},
    {"words",
     [](Arena& arena, Combat&) {
         // The thanks go to hero 0 and the three numbers to hero 1, so that they do not cover each
         // other.
         arena.floaters.say(arena.hero(0), "Merci !");
         for (char const* number : {"+120", "+1,2K", "-321"})
             arena.floaters.spawn(arena.hero(1), number, rgb(0x8fe0a0));
     }},
};
constexpr Exhibit BLOWS[] = {{"Strikes", show_rows<STRIKES>}, {"Bursts", show_rows<BURSTS>}};

// AVOIDED picks which of the two endings is played; lava is listed with both.
template <Threat THREAT, bool AVOIDED>
void threat_ends(Arena& arena, Combat&)
{
    zone_threat_end(arena, THREAT, 0, AVOIDED);
}
template <ZoneLook LOOK>
void zone(Arena& arena, Combat&)
{
    zone_fx(arena, LOOK, 0);
    zone_fx(arena, LOOK, 2);
}

constexpr Row ZONES[] = {
    {"thorns", zone<ZoneLook::thorns>},
    {"rockfall", zone<ZoneLook::rockfall>},
    {"miasma", zone<ZoneLook::miasma>},
    {"silence", zone<ZoneLook::silence>},
    {"thin air", zone<ZoneLook::thin_air>},
    {"blizzard", zone<ZoneLook::blizzard>},
    {"void", zone<ZoneLook::void_>},
    {"a veil", [](Arena& arena, Combat&) { zone_tint(arena, rgb(0x9b6cff), 1.5f); }},
};
constexpr Row THREATS[] = {
    {"lava strikes", threat_ends<Threat::lava, false>},
    {"lava avoided", threat_ends<Threat::lava, true>},
    {"the hammer falls", threat_ends<Threat::hammer, false>},
    {"scarabs gone", threat_ends<Threat::scarab, true>},
    {"light again", threat_ends<Threat::dark, true>},
    {"out of the plant", threat_ends<Threat::snap, true>},
    {"quake", [](Arena& arena, Combat&) { quake_effect(arena); }},
    {"the curse jumps", [](Arena& arena, Combat&) { curse_line(arena, 0, 1); }},
    {"eyes on the healer", [](Arena& arena, Combat&) { threat_line(arena, 0); }},
    {"royal guard", [](Arena& arena, Combat&) { enemy_fx(arena, "royal_guard", 0); }},
};
constexpr Exhibit DANGERS[] = {{"Places", show_rows<ZONES>}, {"Threats", show_rows<THREATS>}};

// Sets each listed time to 60, on one hero after the other. The comma fold runs from left to
// right, so <poison, stun, bomb> reaches heroes 0, 1 and 2, and <stasis, debt> leaves hero 2
// alone. A fourth member would come back to hero 0. The fight needs at least one hero because of
// the division.
template <double Ailments::*... TIMES>
void suffer(Arena&, Combat& fight)
{
    int hero = 0;
    ((fight.heroes[hero++ % fight.heroes.size()].ailments.*TIMES = 60), ...);
}
using A = Ailments;

// These looks change the fight and leave the arena argument unused. They are shown as lasting
// because some of them add to lists: played again, each turn would add the same glyphs once more.
constexpr Row AURAS[] = {
    {"poison, stun, bomb", suffer<&A::poison_time, &A::stun_time, &A::bomb_time>},
    {"mark, curse, wound", suffer<&A::mark_time, &A::curse_time, &A::wound_time>},
    {"lava, scarabs, darkness", suffer<&A::lava_time, &A::scarab_time, &A::dark_time>},
    {"plant, hammer, hourglass", suffer<&A::snap_time, &A::hammer_time, &A::hourglass_time>},
    {"stasis, debt", suffer<&A::stasis_time, &A::debt>},
    {"shield, heal, blossoms",
     [](Arena&, Combat& fight) {
         fight.heroes[0].shield.amount = 50;
         fight.heroes[1].hot.time = 60;
         fight.heroes[2].boosts.bloom_time = 60;
     }},
    {"glyphs and blades",
     [](Arena&, Combat& fight) {
         fight.heroes[0].glyphs.add({.kind = GlyphKind::mend, .left = 30});
         fight.heroes[0].glyphs.add({.kind = GlyphKind::ward, .left = 30});
         fight.heroes[1].glyphs.add({.kind = GlyphKind::rise, .left = 30});
         fight.heroes[2].enchant = {Blade::life, Blade::guard, Blade::echo};
     }},
    {"nobody can be hurt", [](Arena&, Combat& fight) { fight.invuln_time = 60; }},
    {"a cast", [](Arena&, Combat& fight) { fight.healers[0].casting.spell = SpellId::heal; }},
};
// Lasting states too, here set on the first healer, who must exist once the fight has started.
constexpr Row MARKS[] = {
    {"party heal", [](Arena&, Combat& fight) { fight.healers[0].party_hot.time = 60; }},
    {"totems",
     [](Arena&, Combat& fight) {
         for (Element element : {Element::rain, Element::stone, Element::wind, Element::fire})
             fight.healers[0].shaman.totems.add({.element = element, .left = 20});
     }},
    {"threads",
     [](Arena&, Combat& fight) {
         // Both threads end at hero 2, so that hero is tied to the two others.
         fight.healers[0].weaver.threads.add({.a = fight.heroes[0], .b = fight.heroes[2], .left = 30});
         fight.healers[0].weaver.threads.add({.a = fight.heroes[1], .b = fight.heroes[2], .left = 30});
     }},
    {"decoys",
     [](Arena&, Combat& fight) {
         for (HeroUnit& hero : fight.heroes)
             fight.healers[0].illusionist.decoys.add({.hero = hero, .hp = 5, .max = 5, .left = 9, .full = 9});
     }},
    {"consecrated ground",
     [](Arena&, Combat& fight) {
         // The same running time as in the party heal above; the source is what sets the two
         // apart.
         fight.healers[0].party_hot.time = 60;
         fight.healers[0].party_hot.source = source_of(SpellId::consecration);
     }},
    {"mist",
     [](Arena&, Combat& fight) {
         fight.healers[0].illusionist.mist = {30, 0.3};
     }},
    {"a grand card in hand",
     [](Arena&, Combat& fight) {
         fight.healers[0].cartomancer.hand = SpellId::sun;
         fight.healers[0].cartomancer.hand_grand = true;
     }},
};
constexpr Exhibit LASTING[] = {{"On heroes", show_rows<AURAS, true>}, {"Marks", show_rows<MARKS, true>}};

} // namespace

// This and the three functions below return views of tables with static storage, so a caller may
// hold on to them.
std::span<Exhibit const> casts()
{
    return CASTS;
}

// Covers the bursts as well as the strikes.
std::span<Exhibit const> strikes()
{
    return BLOWS;
}

std::span<Exhibit const> threats()
{
    return DANGERS;
}

std::span<Exhibit const> marks()
{
    return LASTING;
}
