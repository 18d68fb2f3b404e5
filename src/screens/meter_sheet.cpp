/*
 * Turns the tallies of one meter, the wave's or the session's, into figures and rows that are
 * ready to show. meter_sheet() picks the meter and makes a Writer for that one call; the Writer
 * borrows fight, profile and meter and must not outlive them. Its tables sort through
 * most_first(), measure their bars against the first entry and let row_of() do the common wording.
 * Rows about a source then pass through name() for their wording and picture, those about heroes
 * come from by_hero().
 */
#include "screens/meter_sheet.h"

#include "combat/combat.h"
#include "look/figures.h"
#include "player/game_state.h"
#include "words/numbers.h"

#include <numeric>

namespace {

constexpr double SHORTEST_BAR = 0.04; // it still shows

// Wording and picture of a source that name() looks up here before it tries the spells.
struct SourceRow {
    Source source;
    Text name;
    Art icon;
};
// clang-format off
constexpr SourceRow METER_SOURCES[] = { // that are no spells of the bar
    {source_of(SpellId::tap),   "Petit soin",             "icon_tap"},
    {source_of(SpellId::seed),  "Germe",                  "status_bloom"},
    {Source::regen,             "Régénération",           "status_hot"},
    {Source::selfheal,          "Auto-soin du paladin",   "status_invuln"},
    {Source::perk_regen,        "Atouts : régénération",  "status_hot"},
    {Source::lifesteal,         "Atouts : vol de vie",    "weapon_dagger"},
    {Source::thirst,            "Soif de vie",            "status_hot"},
    {Source::vitality,          "Vitalité",               "status_hot"},
    {Source::blood,             "Sang volé",              "status_hot"},
    {Source::familiar,          "Familier",               "status_shield"},
    {Source::dawn,              "Aube protectrice",       "status_shield"},
    {Source::smite,             "Châtiment",              "status_invuln"},
    {Source::holy_hammer,       "Marteau sacré",          "status_shield"},
    {Source::recipe,            "Recettes",               "status_hot"},
    {Source::tonic,             "Tonique",                "status_hot"},
    {Source::tiger,             "Voie du Tigre",          "status_hot"},
    {Source::discipline,        "Voie Discipline",        "status_shield"},
    {Source::staff_dawn,        "Bâton de l'Aube",        "icon_relic"},
    {Source::overflow,          "Débordement",            "status_shield"},
    {Source::resonance,         "Résonance",              "status_hot"},
};
// clang-format on

template <class Key>
struct Entry {
    Key key{};
    double amount = 0;
};

// Leaves out whatever is not above 0, so callers may divide by an amount. Equal amounts stay in
// the order of their ids, which keeps rows from swapping places between two calls. An empty tally
// gives an empty list: front() is for use inside a loop over the entries.
template <class Key>
std::vector<Entry<Key>> most_first(Tally<Key> const& tally)
{
    std::vector<Entry<Key>> entries;
    for (Key const key : all_ids<Key>())
        if (tally[key] > 0)
            entries.push_back({key, tally[key]});
    std::stable_sort(
        entries.begin(), entries.end(), [](Entry<Key> const& a, Entry<Key> const& b) { return a.amount > b.amount; });
    return entries;
}

template <class Key>
double sum_of(Tally<Key> const& tally)
{
    return std::accumulate(tally.values.begin(), tally.values.end(), 0.0);
}

std::string rate_text(double rate)
{
    return rate < 10 ? decimal(rate) : short_number(rate);
}

// Share of all that was cast, not of what arrived: 30 wasted beside 70 healed is 0.3. With nothing
// wasted it is 0, which also avoids dividing 0 by 0.
double wasted_share(double wasted, double healed)
{
    return wasted > 0 ? wasted / (wasted + healed) : 0;
}

// One table of one stretch of fighting.
class Writer {
public:
    // Stretches below one second count as one, or the first hit of a fight would show an enormous
    // rate.
    Writer(Combat const& fight, Profile const& profile, Meter const& meter)
        : numbers_{*fight.seat_at(0).loadout},
          profile_{profile},
          meter_{meter},
          seconds_{std::max(1.0, meter.seconds)}
    {}

    MeterSheet damage() const
    {
        double const total = sum_of(meter_.damage);
        return {
            {{short_number(total), "Infligés", Ink::text}, {rate(total), "Par seconde", Ink::gold}},
            by_hero(meter_.damage, Ink::cast)};
    }

    MeterSheet taken() const
    {
        double const total = sum_of(meter_.taken);
        return {
            {{short_number(total), "Subis", Ink::text},
             {rate(total), "Par seconde", Ink::danger},
             {short_number(sum_of(meter_.absorbed)), "Absorbés", Ink::shield}},
            by_hero(meter_.taken, Ink::harm)};
    }

    MeterSheet healing() const
    {
        double const total = sum_of(meter_.healing);
        double wasted = 0;
        // Sources that never wasted anything stay out of the surplus. If one healed 80 and wasted
        // 20 while another healed 100 without waste, it is 20 / (20 + 80) = 20 %, not 10 %.
        double beside = 0; // what the same sources healed
        for (Entry<Source> const& entry : most_first(meter_.overheal)) {
            wasted += entry.amount;
            beside += meter_.healing[entry.key];
        }
        // The rows stay empty here and are filled below; the heroes' table goes to the part for
        // who received the healing.
        MeterSheet sheet{
            {{short_number(total), "Soignés", Ink::text},
             {rate(total), "PV par seconde", Ink::heal},
             {percent_text(wasted_share(wasted, beside)), "Surplus", Ink::gold}},
            {},
            by_hero(meter_.received, Ink::mana)};
        auto const entries = most_first(meter_.healing);
        for (Entry<Source> const& entry : entries) {
            MeterRow row = row_of(entry.amount, entries.front().amount, total);
            name(row, entry.key);
            bool const passive = is_passive(entry.key);
            // Any absorbed amount decides the colour, even for a passive source; only then does
            // passive count.
            row.ink = meter_.absorbed[entry.key] > 0 ? Ink::shield_fill : passive ? Ink::gold_fill : Ink::heal_fill;
            row.more += how(entry);
            sheet.rows.push_back(std::move(row));
        }
        return sheet;
    }

    // Ranks by healing per point paid, not by amount. Sources that cost nothing are absent from
    // the tally of mana, so their healing does not raise the average.
    MeterSheet mana() const
    {
        double const paid = sum_of(meter_.mana);
        double healed = 0;
        Tally<Source> yields{};
        for (Entry<Source> const& entry : most_first(meter_.mana)) {
            healed += meter_.healing[entry.key];
            // The cost is above 0 here, as most_first() passes on nothing else. A source that cost
            // mana but healed nothing gets a yield of 0 and so no row, yet its cost still counts
            // in the total paid.
            yields[entry.key] = meter_.healing[entry.key] / entry.amount;
        }
        MeterSheet sheet{
            {{short_number(paid), "Dépensés", Ink::text},
             {rate(paid), "Par seconde", Ink::shard},
             {paid > 0 ? decimal(healed / paid) : "-", "PV par point", Ink::heal}}};
        auto const entries = most_first(yields);
        for (Entry<Source> const& entry : entries)
            sheet.rows.push_back(yield_row(entry, entries.front().amount));
        return sheet;
    }

private:
    std::string rate(double amount) const { return rate_text(amount / seconds_); }

    // With 300 of a total of 2000 and 1200 as the most, the bar is 0.25 long and the share is
    // 0.15. Both divisors are at least 1, so totals of 0 do no harm, and a tiny amount still gets
    // SHORTEST_BAR.
    MeterRow row_of(double amount, double most, double total) const
    {
        return {
            .length = std::clamp(amount / std::max(1.0, most), SHORTEST_BAR, 1.0),
            .share = percent_text(amount / std::max(1.0, total)),
            .amount = short_number(amount),
            .more = fill("%s par seconde", {rate(amount)})};
    }

    std::vector<MeterRow> by_hero(Tally<UnitId> const& tally, Ink ink) const
    {
        std::vector<MeterRow> rows;
        // Total and longest bar are taken from the whole tally, including the ids that the loop
        // skips.
        double const total = sum_of(tally);
        auto const entries = most_first(tally);
        for (Entry<UnitId> const& entry : entries) {
            if (entry.key >= UnitId::burn) // only a raid has them, and its server counts for itself
                continue;
            MeterRow row = row_of(entry.amount, entries.front().amount, total);
            // Relies on the units below burn having the same numbers as the heroes.
            row.hero = static_cast<HeroId>(entry.key);
            row.name = Heroes::hero_name(row.hero, profile_);
            row.ink = ink;
            rows.push_back(std::move(row));
        }
        return rows;
    }

    void name(MeterRow& row, Source source) const
    {
        // The source is also what is_about() compares, so it is set whether or not a name is
        // found. The general picture is set first and stays if neither the table nor the spells
        // know the source.
        row.source = source;
        row.icon = "icon_meter";
        for (SourceRow const& known : METER_SOURCES)
            if (known.source == source) {
                row.name = known.name;
                row.icon = known.icon;
                return;
            }
        // A source that is a spell has the number of that spell, so the two enums must keep
        // agreeing.
        auto const id = static_cast<SpellId>(source);
        Spell const* const own = numbers_.spells.spell_def(id);
        if (Spell const* const spell = own ? own : find_spell(id)) { // she may have changed her class
            row.name = spell->name;
            row.icon = spell_art(*spell);
        }
    }

    // The end of a healing row's details. Where at least half was absorbed it says just that and
    // leaves the surplus out: 60 of 100 is enough. The amount is above 0, coming from
    // most_first(); with 0 every source would pass as absorbed.
    std::string how(Entry<Source> const& entry) const
    {
        double const wasted = wasted_share(meter_.overheal[entry.key], entry.amount);
        if (meter_.absorbed[entry.key] >= entry.amount / 2)
            return " · " + fill("absorbé", {});
        return wasted > 0 ? " · " + fill("surplus %d %%", {whole_percent(wasted)}) : std::string{};
    }

    MeterRow yield_row(Entry<Source> const& entry, double most) const
    {
        // The word for what she pays with comes from her healer, so the texts below hold for other
        // resources than mana.
        Text const resource = numbers_.healer.resource_rule().word;
        Amount const paid{meter_.mana[entry.key]};
        Amount const healed{meter_.healing[entry.key]};
        std::string const yield = decimal(entry.amount);
        // Here the entry's amount is a yield. Only the bar's length is kept from row_of(); share,
        // amount and details are replaced below, so the total may be 0.
        MeterRow row = row_of(entry.amount, most, 0);
        name(row, entry.key);
        row.ink = Ink::mana;
        row.share = fill("%s %s", {paid, resource});
        row.amount = fill("%s PV/pt", {yield});
        row.more =
            fill("%s PV soignés par point de %s · %s soignés pour %s dépensés", {yield, resource, healed, paid});
        return row;
    }

    GameState const& numbers_;
    Profile const& profile_;
    Meter const& meter_;
    double seconds_; // at least one
};

} // namespace

MeterSheet meter_sheet(Combat const& fight, Profile const& profile, MeterTable table, MeterScope scope)
{
    Meter const& meter = scope == MeterScope::wave ? fight.wave_meter : fight.session_meter;
    Writer const writer{fight, profile, meter};
    MeterSheet sheet = table == MeterTable::damage ? writer.damage()
        : table == MeterTable::healing             ? writer.healing()
        : table == MeterTable::taken               ? writer.taken()
                                                   : writer.mana();
    // The true time, not the one that the Writer raised to a second.
    sheet.seconds = meter.seconds;
    return sheet;
}
