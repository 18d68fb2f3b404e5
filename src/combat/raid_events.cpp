/*
 * Carries what happens in the server's fight to the players' mirrors as a list of JSON records.
 * RaidEvents connects to the fight's signals, each of which appends a record, and take hands over
 * the list and leaves an empty one. On a mirror, replay reads a record into a Heard, looks its
 * kind up in TALES and, if the hero, enemy or player concerned is there, raises a signal on the
 * mirror's fight. The kinds and keys written in the constructor must match those read in TALES, as
 * nothing else ties the two sides together.
 */
#include "combat/raid_events.h"

#include "base/enumerator_texts.h"
#include "combat/inner.h"

#include <cmath>

template <>
std::span<std::string_view const> id_texts<Threat>()
{
    return enumerator_texts<Threat>();
}

// One part of an event. Amounts travel to a tenth.
struct RaidEvents::Member {
    std::string_view key;
    Json value;

    Member(std::string_view its_key, int number) : key{its_key}, value{static_cast<double>(number)} {}
    // Rounded to a tenth: 12.34 becomes 123.4, then 123, then 12.3. A whole number takes the
    // overload above.
    Member(std::string_view its_key, double amount) : key{its_key}, value{std::round(amount * 10) / 10} {}
    Member(std::string_view its_key, std::string_view text) : key{its_key}, value{text} {}
    Member(std::string_view its_key, std::string const& text) : key{its_key}, value{text} {}
    Member(std::string_view its_key, Text text) : key{its_key}, value{text.french()} {}
    // Takes a ready value as it is, which is also the way to send a number without rounding.
    Member(std::string_view its_key, Json json) : key{its_key}, value{std::move(json)} {}
    // A bare string literal as the value would end up here, since C++ prefers turning a pointer
    // into a bool over building a string_view. Pass text as a string_view, a std::string or a
    // Text.
    Member(std::string_view its_key, bool flag) : key{its_key}
    {
        // The kind is set by hand, with the flag held in number as 1 or 0.
        value.kind = Json::Kind::flag;
        value.number = flag;
    }
};

namespace {

constexpr std::string_view MESSAGE = "message"; // for the journal, which tells it however late it comes

// The server's side

std::string_view french(EnemyName enemy)
{
    return enemy_name(enemy).text;
}

// Whole and real numbers travel as numbers. An amount is formatted here and travels as text, like
// everything else, so the mirror shows it as the server wrote it.
Json argument(Value const& value)
{
    switch (value.kind) {
    case Value::Kind::whole:
    case Value::Kind::real: return Json{value.number};
    case Value::Kind::amount: return Json{std::string_view{fill("%s", {value})}};
    default: return Json{value.text};
    }
}

// The mirror's side

struct Heard {
    // Borrows the fight and the reader from replay and lives no longer than that call. replay
    // fills in place, amount and by, while the other members are read on demand by the tale that
    // needs them.
    Combat& fight;
    Fields& fields;
    int place = -1; // where the hero or the enemy stands
    double amount = 0;
    std::string by{}; // a healer's token

    // The default is also the variable read into, so it comes back unchanged if fields writes
    // nothing. The parameter is a copy, and the caller's value is not touched.
    int number(std::string_view key, int otherwise = -1) const
    {
        fields(key, otherwise);
        return otherwise;
    }
    bool flag(std::string_view key, bool otherwise = false) const
    {
        fields(key, otherwise);
        return otherwise;
    }
    template <Id T>
    T id(std::string_view key) const
    {
        T value{};
        fields(key, value);
        return value;
    }
    // An enemy is found by name here and not by place, so it can still be told of when it no
    // longer stands in the mirror.
    EnemyName enemy() const
    {
        std::string who;
        fields("who", who);
        return {enemy_called(who)};
    }
    int target() const // a hero's place, or an enemy's for what strikes enemies
    {
        int const place_there = number("target");
        // A place that neither a hero nor an enemy holds becomes -1, so listeners are not sent to
        // somebody the mirror lacks.
        return fight.heroes.has(place_there) || fight.enemies.has(place_there) ? place_there : -1;
    }
    Seat& me() const { return fight.healers[0]; }
    // Falls back to the local seat for the player's own token, and also for one that no mate
    // carries, so a Seat can always be returned.
    Seat& healer() const
    {
        for (Seat& mate : fight.mates)
            if (mate.id == by)
                return mate;
        return me();
    }
};

bool names_a_player(Combat const& fight, std::string_view text)
{
    auto const is_called = [&](Seat const& seat) { return seat.display_name == text; };
    return is_called(fight.healers[0]) || std::any_of(fight.mates.begin(), fight.mates.end(), is_called);
}

// The record holds the finished text as well as the pattern with its arguments. The pattern is
// preferred, as its values can then be told apart.
void tell_message(Heard const& heard)
{
    std::string text;
    Json arguments;
    heard.fields("text", text);
    heard.fields("args", arguments);
    // The pattern is read only if there is a list of arguments to fill it. Otherwise the finished
    // text stands.
    if (arguments.is(Json::Kind::list))
        heard.fields("fmt", text);

    Line line{text};
    std::size_t count = 0;
    for (Json const& argument : arguments.items) {
        // The line has a fixed number of values, so surplus arguments are dropped instead of being
        // written past the end.
        if (count == line.values.size())
            break;
        Value& value = line.values[count++];
        // The number is assigned first and text then overrides the kind, so an argument that is no
        // text stays a number.
        value = argument.number;
        if (argument.is(Json::Kind::text)) {
            value.kind =
                names_a_player(heard.fight, argument.text) ? Value::Kind::words : Value::Kind::source; // a "Barde"
            value.text = argument.text;
        }
    }
    heard.fight.message(line);
}

enum class Of { anybody, hero, enemy, me }; // who names somebody else than these is not heard

// tell is a plain function pointer, so the lambdas in TALES can't capture anything. What they need
// must come through Heard.
struct Tale {
    std::string_view kind;
    Of of;
    void (*tell)(Heard const&);
};

// replay takes the first row that fits, so each kind should have one row. A new kind needs a row
// here as well as a connection in RaidEvents.
constexpr Tale TALES[] = {
    {"heal", Of::hero, [](Heard const& h) { h.fight.hero_healed(h.place, h.amount, h.flag("c"), h.healer()); }},
    {"hit", Of::hero, [](Heard const& h) { h.fight.hero_damaged(h.place, h.amount); }},
    {"died", Of::hero, [](Heard const& h) { h.fight.hero_died(h.place); }},
    {"revived", Of::hero, [](Heard const& h) { h.fight.hero_revived(h.place); }},
    {"blow", Of::hero, [](Heard const& h) { h.fight.hero_attacked(h.place); }},
    {"strike", Of::hero,
     [](Heard const& h) { // a mate's looks like a blow
         // Seat 0 is passed whatever the server's seat was, because the local player always sits
         // there on a mirror.
         if (h.by == h.me().id)
             h.fight.healer_struck(h.id<StrikeId>("strike"), 0, h.me());
         else
             h.fight.hero_attacked(h.place);
     }},
    {"dodged", Of::hero, [](Heard const& h) { h.fight.blow_dodged(h.place); }},
    {"low", Of::hero, [](Heard const& h) { h.fight.hero_low_health(h.place); }},
    {"rescued", Of::hero, [](Heard const& h) { h.fight.hero_rescued(h.place); }},
    {"threat", Of::hero, [](Heard const& h) { h.fight.threat_applied(h.id<Threat>("threat"), h.place); }},
    {"bomb", Of::hero, [](Heard const& h) { h.fight.bomb_resolved(h.place, h.flag("ok")); }},
    {"curse", Of::hero, [](Heard const& h) { h.fight.curse_spread(h.place, h.target()); }},
    {"specter", Of::hero, [](Heard const& h) { h.fight.specter_changed(h.place, h.flag("ok")); }},
    {"glyph", Of::hero, [](Heard const& h) { h.fight.glyph_fired(h.place, h.id<GlyphKind>("kind")); }},
    {"enemy_hit", Of::enemy, [](Heard const& h) { h.fight.enemy_damaged(h.place, h.amount); }},
    {"enemy_blow", Of::enemy, [](Heard const& h) { h.fight.enemy_attacked(h.place, h.target()); }},
    {"enemy_heal", Of::enemy, [](Heard const& h) { h.fight.enemy_healed(h.place, h.amount); }},
    {"enemy_died", Of::anybody, [](Heard const& h) { h.fight.enemy_died(h.enemy()); }},
    {"held", Of::enemy, [](Heard const& h) { h.fight.enemy_held(h.place, h.flag("ok")); }},
    {"frozen", Of::enemy, [](Heard const& h) { h.fight.enemy_frozen(h.place, h.flag("ok")); }},
    {"quake", Of::anybody, [](Heard const& h) { h.fight.quake_struck(); }},
    {"rage", Of::enemy, [](Heard const& h) { h.fight.boss_phase_started(h.place); }},
    {"cast_started", Of::anybody,
     [](Heard const& h) { h.fight.enemy_cast_started(h.enemy(), find_enemy(h.enemy().id)->cast_name); }},
    {"cast_resolved", Of::anybody,
     [](Heard const& h) {
         // The cast's name comes from this side's enemy table, not from the record's "what". A
         // missing "ok" is read as true.
         h.fight.enemy_cast_resolved(h.enemy(), find_enemy(h.enemy().id)->cast_name, h.flag("ok", true));
     }},
    {"cast_interrupted", Of::anybody, [](Heard const& h) { h.fight.enemy_cast_interrupted(h.enemy()); }},
    {MESSAGE, Of::anybody, tell_message},
    {"spell", Of::me, [](Heard const& h) { h.fight.spell_cast(h.id<SpellId>("spell"), h.target(), false, h.me()); }},
    {"casting", Of::me,
     [](Heard const& h) {
         double seconds = 0;
         h.fields("seconds", seconds, at_least(0));
         h.fight.cast_started(h.id<SpellId>("spell"), h.target(), seconds, h.me());
     }},
    {"cancelled", Of::me,
     [](Heard const& h) {
         h.fight.cast_cancelled(h.id<SpellId>("spell"), h.me());
         // The line is said only if blocked has something to report for this healer. Other
         // cancelled casts pass without a word.
         if (!blocked(h.me()).empty())
             h.fight.say("Incantation interrompue !");
     }},
    {"card", Of::me,
     [](Heard const& h) { h.fight.card_played(0, h.id<Arcana>("arcana"), h.target(), h.flag("grand")); }},
    {"totem", Of::me, [](Heard const& h) { h.fight.totem_pulsed(0, h.id<Element>("element")); }},
    {"recipe", Of::me,
     [](Heard const& h) { h.fight.recipe_brewed(0, h.id<RecipeId>("recipe"), h.target(), h.flag("enemy")); }},
};

bool concerns(Tale const& tale, Heard const& heard)
{
    switch (tale.of) {
    // apply_mirror updates the heroes and enemies before it replays, so the place is checked
    // against the new snapshot. An event about somebody who has just left is dropped.
    case Of::hero: return heard.fight.heroes.has(heard.place);
    case Of::enemy: return heard.fight.enemies.has(heard.place);
    // Compares tokens, not seats, because the player's seat on the server need not be 0 as it is
    // here.
    case Of::me: return heard.by == heard.me().id;
    default: return true;
    }
}

} // namespace

// The handlers keep this, and some keep the fight by reference. The object must therefore stay at
// its address, and the fight must be there, for as long as the connections can fire.
RaidEvents::RaidEvents(Combat& fight)
{
    // These three helpers build handlers for signals that share a shape. kind is kept as a view,
    // so it has to be a literal or other text that outlasts the connection.
    auto const at = [this](std::string_view kind) { return [this, kind](int place) { add(kind, {{"i", place}}); }; };
    auto const hit = [this](std::string_view kind) {
        return [this, kind](int place, double amount) { add(kind, {{"i", place}, {"a", amount}}); };
    };
    auto const result = [this](std::string_view kind) {
        return [this, kind](int place, bool ok) { add(kind, {{"i", place}, {"ok", ok}}); };
    };
    connections_ = {
        fight.hero_healed.connect([this](int place, double amount, bool crit, Seat& by) {
            add("heal", {{"i", place}, {"a", amount}, {"c", crit}, {"by", by.id}});
        }),
        fight.hero_damaged.connect(hit("hit")),
        fight.hero_died.connect(at("died")),
        fight.hero_revived.connect(at("revived")),
        fight.hero_attacked.connect(at("blow")),
        fight.healer_struck.connect([this](StrikeId strike, int, Seat& by) {
            // A healer without a unit is sent as -1. As a strike has to name a hero, the mirror
            // then leaves it out.
            add("strike", {{"i", by.unit ? by.unit->index : -1}, {"strike", to_text(strike)}, {"by", by.id}});
        }),
        fight.blow_dodged.connect(at("dodged")),
        fight.hero_low_health.connect(at("low")),
        fight.hero_rescued.connect(at("rescued")),
        fight.threat_applied.connect([this](Threat threat, int place) {
            add("threat", {{"i", place}, {"threat", to_text(threat)}});
        }),
        fight.bomb_resolved.connect(result("bomb")),
        fight.curse_spread.connect([this](int from, int to) {
            add("curse", {{"i", from}, {"target", to}});
        }),
        fight.specter_changed.connect(result("specter")),
        fight.glyph_fired.connect([this](int place, GlyphKind kind) {
            add("glyph", {{"i", place}, {"kind", to_text(kind)}});
        }),
        fight.enemy_damaged.connect(hit("enemy_hit")),
        fight.enemy_attacked.connect([this](int enemy, int hero) {
            add("enemy_blow", {{"i", enemy}, {"target", hero}});
        }),
        fight.enemy_healed.connect(hit("enemy_heal")),
        fight.enemy_died.connect([this](EnemyName who) {
            // Only the name is sent, without a place, and the mirror turns it back into an id with
            // enemy_called.
            add("enemy_died", {{"who", french(who)}});
        }),
        fight.enemy_held.connect(result("held")),
        fight.enemy_frozen.connect(result("frozen")),
        fight.quake_struck.connect([this] { add("quake", {}); }),
        fight.boss_phase_started.connect(at("rage")),
        fight.enemy_cast_started.connect([this](EnemyName who, Text what) {
            add("cast_started", {{"who", french(who)}, {"what", what}});
        }),
        fight.enemy_cast_resolved.connect([this](EnemyName who, Text what, bool ok) {
            add("cast_resolved", {{"who", french(who)}, {"what", what}, {"ok", ok}});
        }),
        fight.enemy_cast_interrupted.connect([this](EnemyName who) {
            add("cast_interrupted", {{"who", french(who)}});
        }),
        fight.message.connect([this](Line const& line) { add_line(line); }),
        fight.spell_cast.connect([this](SpellId spell, int target, bool, Seat& by) {
            add("spell", {{"spell", to_text(spell)}, {"target", target}, {"by", by.id}});
        }),
        fight.cast_started.connect([this](SpellId spell, int target, double seconds, Seat& by) {
            // Wrapped in Json to escape the rounding to a tenth: 1.25 seconds stay 1.25 instead of
            // becoming 1.3.
            add("casting",
                {{"spell", to_text(spell)}, {"target", target}, {"seconds", Json{seconds}}, {"by", by.id}});
        }),
        fight.cast_cancelled.connect([this](SpellId spell, Seat& by) {
            add("cancelled", {{"spell", to_text(spell)}, {"by", by.id}});
        }),
        fight.card_played.connect([this, &fight](int seat, Arcana arcana, int target, bool grand) {
            // The signal brings a seat number, which means something else on each mirror, so it is
            // exchanged for the healer's token.
            add("card",
                {{"arcana", to_text(arcana)}, {"target", target}, {"grand", grand}, {"by", fight.seat_at(seat).id}});
        }),
        fight.totem_pulsed.connect([this, &fight](int seat, Element element) {
            add("totem", {{"element", to_text(element)}, {"by", fight.seat_at(seat).id}});
        }),
        fight.recipe_brewed.connect([this, &fight](int seat, RecipeId recipe, int target, bool on_enemies) {
            add("recipe",
                {{"recipe", to_text(recipe)},
                 {"target", target},
                 {"enemy", on_enemies},
                 {"by", fight.seat_at(seat).id}});
        }),
    };
}

void RaidEvents::add(std::string_view kind, std::initializer_list<Member> members)
{
    // keys and items run in parallel, the nth key belonging to the nth item, so the two must grow
    // together. The reference holds only until the next event is appended.
    Json& event = events_.items.emplace_back(Json::object());
    event.keys.emplace_back("e");
    event.items.emplace_back(kind);
    for (Member const& member : members) {
        event.keys.emplace_back(member.key);
        event.items.push_back(member.value);
    }
}

void RaidEvents::add_line(Line const& line)
{
    Json arguments = Json::list();
    // The values are sent in their order, since the mirror fills them into the pattern by
    // position.
    for (Value const& value : line.values)
        arguments.items.push_back(argument(value));
    add(MESSAGE, {{"text", line.str()}, {"fmt", line.french}, {"args", arguments}});
}

Json RaidEvents::take()
{
    // The replacement is an empty list, not a default Json, so add can go on appending to a value
    // of the right kind.
    return std::exchange(events_, Json::list());
}

void replay(Combat& mirror, Json const& event, bool in_time)
{
    if (!event.is(Json::Kind::object))
        return;
    Fields fields = Fields::reader(event);
    Heard heard{mirror, fields};
    std::string kind;
    fields("e", kind);
    // A late batch still reaches the journal but raises no other signal, so old blows and heals
    // are not played again.
    if (!in_time && kind != MESSAGE)
        return;
    // These three come before the search because concerns judges a tale by place and by.
    fields("i", heard.place);
    fields("a", heard.amount, at_least(0));
    fields("by", heard.by);
    // A kind without a row, or one whose hero or enemy is missing here, ends the loop without any
    // effect.
    for (Tale const& tale : TALES)
        if (tale.kind == kind && concerns(tale, heard))
            return tale.tell(heard);
}

EnemyId enemy_called(std::string_view name)
{
    // An elite's name is the plain one with a suffix, so the suffix is cut off to find the same id
    // for both.
    if (name.ends_with(ELITE_SUFFIX))
        name.remove_suffix(ELITE_SUFFIX.size());
    EnemyId const id = from_text<EnemyId>(name);
    // An unknown name gives the raid monster instead of none. Callers use the id straight away to
    // look up a row, and none would give them nothing to read.
    return id == EnemyId::none ? raid_monster().id : id;
}
