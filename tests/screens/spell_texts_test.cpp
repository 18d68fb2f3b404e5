/*
 * Checks the French descriptions of spells against the fight itself. A spell is cast in one of two
 * equal parties, and whatever differs between them afterwards is written down as short texts, the
 * way players read numbers. Regular expressions then pick the numbers out of the description, and
 * each must be among those seen. Two more tests look for gaps left in the sentences and for words
 * that depend on path or form.
 */
#include "screens/altar/spell_texts.h"

#include "data/classes/dragon.h"
#include "data/classes/templar.h"
#include "tests/combat/test_fight.h"
#include "tests/data/plain.h"
#include "words/numbers.h"

#include <gtest/gtest.h>

#include <regex>
#include <set>

namespace {

// Each call makes a state of its own, so no text depends on an earlier one. The same healer must
// be given to the text and to the fight if the two are to be compared.
std::string text_of(PlayerIs const& who, SpellId id, double draw_seconds = 6)
{
    GameState state{TEST_CLOCK};
    become(state, who);
    return spell_text(state, *state.spells.spell_def(id), draw_seconds);
}

// A party in which every spell finds somebody to act on: all are wounded, one is down, and the healer has gathered
// whatever her class gathers.
TestFight ready_party(PlayerIs const& who, Spell const& spell)
{
    // Half of it is missing at the start, which leaves five million to heal and as much to lose.
    // Big healing is then not cut off at full health, and nobody dies by accident.
    constexpr double HEALTH = 1e7;
    HeroIs const wounded{HEALTH, HEALTH / 2};
    TestFight fight{{
        .healers = {who},
        .heroes = {{HEALTH, HEALTH / 2, PartyRow::front}, wounded, wounded, wounded},
        .enemies = {1e9, 1e9, 1e9},
    }};
    for (int place : {0, 1, 2})
        fight.hero(place).dps = 1e5;
    // A hundred times his whole health, so the fourth hero is surely down and a spell that raises
    // the dead has somebody to raise.
    fight->hurt(fight.hero(3), {.amount = 1e9});

    Seat& seat = fight.healer(0);
    seat.unit->max_hp = seat.unit->hp = HEALTH;
    seat.unit->dps = seat.loadout->heroes.hero_dps(HeroId::healer);
    seat.mana = 1e9;
    seat.templar.faith = FAITH_MAX;
    // Exactly as many souls as this spell asks for, since what it does may depend on how many
    // there are.
    seat.necromancer.souls = seat.loadout->spells.spell_souls(spell);
    seat.dragon.breath = DRAGON_BREATH_MAX;
    // A card can be played only from the hand, so the card under test is put there; for other
    // spells the hand stays empty.
    seat.cartomancer.hand = spell.kind == SpellKind::card ? spell.id : SpellId::none;
    seat.cartomancer.draw_clock = 1e9;
    return fight;
}

// What is cast before, so that a spell has something to cut, to open or to strengthen.
SpellId needs_before(SpellKind kind)
{
    switch (kind) {
    case SpellKind::finale: return SpellId::war_song;
    case SpellKind::scissors:
    case SpellKind::great_cut: return SpellId::thread;
    case SpellKind::empower:
    case SpellKind::eternal_forge:
    case SpellKind::rune_bastion: return SpellId::blade_life;
    case SpellKind::burst: return SpellId::bloom;
    case SpellKind::codex: return SpellId::glyph_ward;
    // A new kind of spell ends up here and is cast on its own. If it needs something to act on,
    // add it above, or its promised numbers will not be seen.
    default: return SpellId::none;
    }
}

// Two parties live through the same seconds, and one of them gets the spell. What differs is the spell's doing.
class Compared {
public:
    // Both parties get the spell that goes before, so its effect cancels out. Only one gets the
    // spell under test.
    Compared(PlayerIs const& who, Spell const& spell, SpellId before)
        : with_{ready_party(who, spell)}, without_{ready_party(who, spell)}
    {
        if (before != SpellId::none)
            for (TestFight* fight : {&with_, &without_})
                cast(*fight, before);
        // Connected after the first spell and before the second. It hears each healing by itself,
        // which the differences in health would show only as a sum.
        told_ = with_->hero_healed.connect([this](int, double gained, bool, Seat&) { note(amounts, gained); });
        cast(with_, spell.id);
        // Compared with zeros, so that what the spell does at once is seen before any time passes.
        compare(amounts, std::vector<double>(gains().size()));
    }

    // Looks at the same seconds in three ways. A spell that heals 100 each half second leaves 100
    // and, over 20 seconds, 4000 in amounts, and 200 in each_second.
    void live(int seconds)
    {
        std::vector<double> const start(gains().size());
        for (int second = 0; second < seconds; ++second) {
            std::vector<double> const from = gains();
            for (int half = 0; half < 2; ++half) {
                std::vector<double> const last = gains();
                pass(0.5);
                compare(amounts, last);
            }
            compare(each_second, from);
        }
        compare(amounts, start);
    }

    // Heroes get well and fall low again, their shields break, and an enemy dies.
    void suffer()
    {
        // Measured first, while the spell is fresh and before health is changed by hand.
        measure_pace();
        set_health(1);
        pass(0.5);
        set_health(0.2);
        std::vector<double> last = gains();
        // If a blow costs 750 with the spell and 1000 without, the share is 1 - 0.75, noted as 25
        // %.
        for (int i = 0; i < with_->heroes.size(); ++i)
            note_change(spared, 1 - strike(with_, i) / strike(without_, i));
        compare(amounts, last);
        pass(0.5);
        last = gains();
        // Far more than its health, in both parties, so that spells which act on a death show it.
        // The third enemy is taken because gains looks only at the first two.
        for (TestFight* fight : {&with_, &without_})
            fight->healer(0).hurt((*fight)->enemies[2], 1e12);
        compare(amounts, last);
    }

    // As players read them: health, shields and damage, by the blow or in all; and by the second.
    std::set<std::string> amounts;
    std::set<std::string> each_second;
    std::set<std::string> spared; // shares of a blow
    std::set<std::string> faster; // by how much heroes strike

private:
    // Mana is filled up again after each cast, so the spell that goes before never leaves too
    // little for the one under test.
    static void cast(TestFight& fight, SpellId id)
    {
        EXPECT_TRUE(land_spell(fight.healer(0), id, nullptr, false)) << to_text(id);
        fight.healer(0).mana = 1e9;
    }
    static void note(std::set<std::string>& numbers, double amount)
    {
        // Each amount is written once a little lower and once a little higher. A result such as
        // 149.9999 then also leaves the text for 150, and tiny errors at a rounding edge do no
        // harm.
        constexpr double ROUNDING = 1e-3;
        for (double const near : {-ROUNDING, ROUNDING})
            numbers.insert(short_number(std::abs(amount) + near));
    }
    // Notes the change of each unit, then the sum, for texts that promise an amount in all.
    // Shields are noted as they stand, not as a difference, and only in the party that got the
    // spell.
    void compare(std::set<std::string>& numbers, std::vector<double> const& before)
    {
        std::vector<double> const now = gains();
        double all = 0;
        for (std::size_t i = 0; i < now.size(); ++i) {
            note(numbers, now[i] - before[i]);
            all += now[i] - before[i];
        }
        note(numbers, all);
        for (HeroUnit const& hero : with_->heroes)
            note(numbers, hero.shield.amount);
    }

    static void note_change(std::set<std::string>& numbers, double share)
    {
        numbers.insert(plain(percent_text(share)));
    }
    // Returns the health really lost, after shields and protection. The blow is not undone, so the
    // hero stays hurt for what follows.
    static double strike(TestFight& fight, int hero) // what it costs him
    {
        double const before = fight.hero(hero).hp;
        fight->hurt(
            fight.hero(hero), {.amount = 1000, .announced = true, .blow = true, .striker = fight->enemies[0]});
        return before - fight.hero(hero).hp;
    }
    void measure_pace()
    {
        // So far away that no blow falls within the half second and sets the clock back. If the
        // clock moves 0.6 with the spell and 0.5 without, the hero is 20 % faster.
        constexpr double FAR = -1000; // from the next blow
        for (TestFight* fight : {&with_, &without_})
            for (HeroUnit& hero : (*fight)->heroes)
                hero.attack_clock = FAR;
        pass(0.5);
        for (int i = 0; i < with_->heroes.size(); ++i)
            note_change(faster, (with_.hero(i).attack_clock - FAR) / (without_.hero(i).attack_clock - FAR) - 1);
    }

    void pass(double seconds)
    {
        with_.pass(seconds);
        without_.pass(seconds);
    }
    // Skips the fallen, so nobody is raised by hand in one party or the other.
    void set_health(double share)
    {
        for (TestFight* fight : {&with_, &without_})
            for (HeroUnit& hero : (*fight)->standing())
                hero.hp = hero.max_hp * share;
    }
    // What a party with the spell has more than the other. Enemies hurt by it give negative
    // numbers, whose sign note drops.
    std::vector<double> gains() // of heroes, then of enemies
    {
        std::vector<double> all;
        for (int i = 0; i < with_->heroes.size(); ++i)
            all.push_back(with_.hero(i).hp - without_.hero(i).hp);
        for (int i = 0; i < 2; ++i)
            all.push_back(with_->enemies[i].hp - without_->enemies[i].hp);
        return all;
    }

    TestFight with_;
    TestFight without_;
    // Declared last, so it is cut before the fights go. The listener holds this object's address,
    // so a Compared must stay where it was built.
    Connection told_;
};

// Only the first group of the pattern is looked up. A text without a match passes, so a pattern
// that no longer fits the wording would check nothing.
void expect_each(std::string const& text, char const* pattern, std::set<std::string> const& seen)
{
    std::regex const number{pattern};
    for (std::sregex_iterator at{text.begin(), text.end(), number}; at != std::sregex_iterator{}; ++at)
        EXPECT_TRUE(seen.contains((*at)[1]))
            << (*at)[0] << " in: " << text << "\nseen: " << testing::PrintToString(seen);
}

// Casts the spell, once for long and once in a fight that goes badly, and reads what was promised.
void expect_true_sentence(PlayerIs const& who, Spell const& spell, std::string text)
{
    // This is a limit, not an amount the spell gives; left in, it would be read as a promise of 1
    // PV.
    std::string const floor = "sous 1 PV";
    if (auto const at = text.find(floor); at != text.npos)
        text.erase(at, floor.size());
    SpellId const before = needs_before(spell.kind);
    if (spell.kind == SpellKind::forest || spell.kind == SpellKind::reaping)
        return; // it promises what each bloom and soul gives, and they come together
    Compared calm{who, spell, before};
    calm.live(20);
    Compared hard{who, spell, before};
    hard.suffer();
    std::set<std::string> seen = calm.amounts;
    seen.merge(hard.amounts);
    // The text also promises what the spell does in dragon form, so a third pair takes that form
    // first. Its numbers join the others, and either form may fulfil a promise.
    if (who.healer_class == ClassId::dragon && !is_form_spell(spell) && text.find("En dragon") != text.npos) {
        Compared formed{who, spell, SpellId::metamorph};
        formed.live(20);
        seen.merge(formed.amounts);
        calm.each_second.merge(formed.each_second);
    }
    // Amounts by the second are checked against their own set. The next pattern leaves them out
    // with its (?!/), so 50 PV/s cannot pass because some single healing was 50.
    expect_each(text, "([0-9,]+[A-Za-z]*) PV/s", calm.each_second);
    expect_each(text, "([0-9,]+[A-Za-z]*) (?:PV(?!/)|dégâts)", seen);
    expect_each(text, "subi(?:t|ssent) ([0-9,]+ %) de dégâts en moins", hard.spared);
    expect_each(text, "attaque(?:nt)? ([0-9,]+ %) plus vite", hard.faster);
}

} // namespace

TEST(SpellTexts, promise_what_the_fight_does)
{
    speak(LanguageId::fr);
    for (ClassId const id : all_ids<ClassId>())
        for (HealerPath const& path : find_class(id)->paths)
            for (int const level : {16, 40}) {
                PlayerIs const who{.healer_class = id, .level = level, .path = path.id};
                GameState state{TEST_CLOCK};
                become(state, who);
                for (Spell const& row : state.spells.spells()) {
                    Spell const& spell = *state.spells.spell_def(row.id);
                    std::string const text = plain(spell_text(state, spell, 6));
                    SCOPED_TRACE(spell.name.french());
                    if (spell.kind != SpellKind::interrupt && spell.kind != SpellKind::cleanse) // no numbers
                        expect_true_sentence(who, spell, text);
                }
            }
}

TEST(SpellTexts, say_something_of_every_spell_and_fill_every_gap)
{
    speak(LanguageId::fr);
    for (ClassId const id : all_ids<ClassId>())
        for (HealerPath const& path : find_class(id)->paths) {
            GameState state{TEST_CLOCK};
            become(state, {.healer_class = id, .level = 40, .path = path.id});
            for (Spell const& row : state.spells.spells()) {
                std::string const text = spell_text(state, *state.spells.spell_def(row.id), 6);
                // Counted in bytes; it only rules out texts that are empty or nearly so.
                EXPECT_GT(text.size(), 20u) << to_text(row.id);
                EXPECT_EQ(text.find("%s"), std::string::npos) << text;
                EXPECT_EQ(text.find("%d"), std::string::npos) << text;
                // Two spaces in a row betray a gap that was filled with nothing.
                EXPECT_EQ(text.find("  "), std::string::npos) << text;
            }
        }
}

TEST(SpellTexts, follow_the_path_and_the_form)
{
    speak(LanguageId::fr);
    using C = ClassId;
    using S = SpellId;
    struct Case {
        PlayerIs who;
        SpellId spell;
        char const* says;
    };
    // Pairs such as the oath show what a path changes: 25 % without one and 40 % with vow.
    for (Case const& each : {
             Case{{C::dragon, 5}, S::heal, "En dragon"},
             Case{{C::templar, 20}, S::oath, "25\u00A0%"},
             Case{{C::templar, 20, SpecId::vow}, S::oath, "40\u00A0%"},
             Case{{C::bard, 20, SpecId::virtuoso}, S::chord, "16\u00A0%"},
             Case{{C::cartomancer, 20, SpecId::arcana}, S::tower, "toutes les 2 cartes"},
             Case{{C::druid, 20, SpecId::root}, S::entangle, "les deux ennemis"},
             Case{{C::bard, 20}, S::war_song, "sans coût"},
             Case{{C::alchemist, 20}, S::vial_life, "\nAvec Pierre"},
         })
        EXPECT_NE(text_of(each.who, each.spell).find(each.says), std::string::npos)
            << each.says << " in: " << text_of(each.who, each.spell);
    // The other side of the first case: the same spell must not speak of the dragon to another
    // class.
    EXPECT_EQ(text_of({C::priest, 5}, S::heal).find("dragon"), std::string::npos);
}
