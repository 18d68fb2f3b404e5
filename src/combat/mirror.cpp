// A player's view of a raid: it shows what the server's fight tells, and runs no rule itself. What a snapshot names
// and this fight does not know is left out.
#include "combat/inner.h"
#include "combat/raid_events.h"
#include "combat/snapshot.h"

namespace {

// The fight and the JSON are borrowed, and healers points into that JSON, so a Snapshot must not
// outlive either. healers and ids run in parallel: the same seat finds a line and its token.
struct Snapshot {
    Combat& fight;
    Json const& json;
    std::vector<Json const*> healers{}; // their lines, in the order of the server's seats
    std::vector<std::string> ids{};     // of the healers
    // Stays -1 when the server lists no healer with this player's token. Every seat then counts as
    // a mate's.
    int mine = -1;
};

// The pointers lead into json and hold only as long as it is left unchanged. A missing key or a
// value that is no list gives an empty result, and items that are no objects are passed over.
std::vector<Json const*> records(Json const& json, std::string_view key)
{
    std::vector<Json const*> found;
    if (Json const* const list = json.find(key); list && list->is(Json::Kind::list))
        for (Json const& item : list->items)
            if (item.is(Json::Kind::object))
                found.push_back(&item);
    return found;
}

std::string text_of(Json const& record, std::string_view key)
{
    Json const* const member = record.find(key);
    return member ? member->text : std::string{};
}

Snapshot snapshot_of(Combat& fight, Json const& json)
{
    Snapshot snapshot{fight, json, records(json, "healers")};
    // Cut before the ids are gathered, so both lists keep the same length and no seat goes beyond
    // MAX_HEALERS.
    snapshot.healers.resize(std::min<std::size_t>(snapshot.healers.size(), MAX_HEALERS));
    for (Json const* line : snapshot.healers) {
        if (text_of(*line, "id") == fight.healers[0].id)
            snapshot.mine = static_cast<int>(snapshot.ids.size());
        snapshot.ids.push_back(text_of(*line, "id"));
    }
    return snapshot;
}

// Heroes

// Whoever plays here is "the healer" here, whatever her seat on the server.
UnitId healer_unit(Snapshot const& snapshot, int seat)
{
    // Mates keep the server's seat number: with mine at 1, seat 0 becomes mate + 0, seat 1 the
    // healer and seat 2 mate + 2. The gap at mate + 1 is intended by this sum, so don't close it
    // up.
    return seat == snapshot.mine ? UnitId::healer : static_cast<UnitId>(static_cast<int>(UnitId::mate) + seat);
}

UnitId unit_called(Snapshot const& snapshot, std::string_view name)
{
    // The bare healer name stands for seat 0 on the server, which is this player's own unit only
    // if mine is 0.
    if (name == to_text(HeroId::healer))
        return healer_unit(snapshot, 0);
    for (std::size_t seat = 0; seat < snapshot.ids.size(); ++seat)
        if (name == "healer:" + snapshot.ids[seat])
            return healer_unit(snapshot, static_cast<int>(seat));
    for (int slot = 1; slot <= MAX_FIGHTER_SLOT; ++slot)
        if (name == unit_text(snapshot.fight, fighter_unit(slot)))
            return fighter_unit(slot);
    return UnitId::none;
}

// What no snapshot tells of it: the ticket and the tables know.
void introduce(Combat const& fight, HeroUnit& unit)
{
    // Counts on the order of UnitId: whatever comes at or after mate is taken for a healer, so a
    // fighter's id must stay below it.
    bool const healer = unit.id == UnitId::healer || unit.id >= UnitId::mate;
    unit.hero = healer ? HeroId::healer : HeroId::none;
    // Only the local player's unit gets seat 0. show_healers looks for that 0 to tie the unit to
    // healers[0], and a mate's unit keeps -1.
    unit.healer = unit.id == UnitId::healer ? 0 : -1;
    unit.trait = healer ? HeroTrait::healer : HeroTrait::none;
    unit.fighter = healer ? FighterId::none : FighterId::rempart;
    for (RaidFighter const& fighter : fight.raid.fighters)
        if (fighter_unit(fighter.slot) == unit.id) {
            unit.fighter = fighter.id;
            unit.level = fighter.level;
        }
    take_numbers(fight, unit);
}

void read_hero(Combat& fight, HeroUnit& unit, Json const& row)
{
    Fields fields = Fields::reader(row);
    HeroRow{&fight, &unit}.fields(fields);
    if (unit.is_healer()) {
        unit.class_id = find_class(unit.class_id) ? unit.class_id : ClassId::priest; // a server may know others
        return;
    }
    // Fighter and skill are both taken from the definition that was found, so the two always
    // agree.
    Fighter const& fighter = fighter_def(unit.fighter);
    unit.fighter = fighter.id;
    unit.skill = fighter.trait;
}

bool show_heroes(Snapshot const& snapshot) // true: others than before, or in another order
{
    Combat& fight = snapshot.fight;
    HeroLineup before = fight.heroes;
    bool reshaped = false;
    fight.heroes.clear();
    for (Json const* row : records(snapshot.json, "heroes")) {
        HeroUnit& unit = unit_with(fight, unit_called(snapshot, text_of(*row, "id")));
        int const place = fight.heroes.size();
        // Unknown names, duplicates and heroes beyond MAX_HEROES are skipped without using up a
        // place, since place is the number of heroes added so far.
        if (unit.id == UnitId::none || place == MAX_HEROES || fight.heroes.has(unit))
            continue;
        // A unit is renewed only when it comes to a place it did not hold before. One that stays
        // keeps whatever the snapshot's row does not mention.
        if (!before.has(place) || &before[place] != &unit) {
            renew(unit);
            introduce(fight, unit);
            reshaped = true;
        }
        unit.index = place;
        read_hero(fight, unit, *row);
        fight.heroes.add(unit);
    }
    // Whoever has left the party is reset, so nothing of the old state lingers in the unit.
    for (HeroUnit& hero : before)
        if (!fight.heroes.has(hero))
            renew(hero);
    // The size is compared as well because a hero lost from the end moves nobody: of five heroes
    // the first four match their old places, and reshaped stays false.
    return reshaped || fight.heroes.size() != before.size();
}

// Enemies

EnemyUnit& enemy_at(Combat& fight, int place, EnemyId id, bool& reshaped)
{
    bool const stands = fight.enemies.has(place);
    if (stands && fight.enemies[place].id == id)
        return fight.enemies[place];
    reshaped = true;
    EnemyUnit fresh;
    fresh.id = id;
    // The id must have a row in the enemy table, as the pointer is used unchecked. For unknown
    // names enemy_called supplies the raid monster.
    fresh.ability = find_enemy(id)->ability;
    fresh.boss = true;
    if (stands) {
        // The serial goes up when another enemy takes over the place, so the newcomer can be told
        // from the one that stood there.
        fresh.serial = fight.enemies[place].serial + 1;
        fight.enemies[place] = fresh;
    } else {
        add_enemy(fight, fresh);
    }
    return fight.enemies[place];
}

bool show_enemies(Snapshot const& snapshot) // true: others than before
{
    Combat& fight = snapshot.fight;
    bool reshaped = false;
    int place = 0;
    for (Json const* row : records(snapshot.json, "enemies")) {
        if (place == MAX_ENEMIES)
            break;
        // A row without a name speaks of the enemy already standing at this place. The name
        // matters when the enemy is new or another one.
        bool const same = !row->find("name") && fight.enemies.has(place);
        EnemyId const id = same ? fight.enemies[place].id : enemy_called(text_of(*row, "name"));
        Fields fields = Fields::reader(*row);
        EnemyRow{&enemy_at(fight, place, id, reshaped)}.fields(fields);
        ++place;
    }
    // Removal goes from the end, so the enemies that were just updated keep their places.
    while (fight.enemies.size() > place) {
        EnemyUnit& gone = fight.enemies[fight.enemies.size() - 1];
        ++gone.serial;
        fight.enemies.remove(gone);
        reshaped = true;
    }
    return reshaped;
}

// Healers

void seat_mates(Snapshot const& snapshot)
{
    Combat& fight = snapshot.fight;
    // Mates are rebuilt only when the tokens or their order change. Otherwise their seats live on
    // from one snapshot to the next.
    if (fight.inner->mirrored_ids == snapshot.ids)
        return;
    fight.inner->mirrored_ids = snapshot.ids;
    fight.mates.clear();
    // Mates are added in the order of the seats with the player's own left out. show_healers walks
    // them in step with this loop, so both must skip the same seat.
    for (int seat = 0; seat < static_cast<int>(snapshot.ids.size()); ++seat)
        if (seat != snapshot.mine)
            fight.mates.emplace_back(fight, seat, fight.player);
}

std::vector<MateCast> casts_of(std::deque<Seat> const& mates)
{
    std::vector<MateCast> casts;
    for (Seat const& mate : mates)
        if (mate.is_casting())
            casts.push_back({
                .name = mate.display_name,
                .class_id = mate.plays,
                .spell = mate.casting.spell,
                .target = mate.casting.target ? mate.casting.target->index : -1,
                .unit = mate.unit ? mate.unit->index : -1,
                .left = mate.casting.left,
                .total = mate.casting.total,
            });
    return casts;
}

std::uint32_t guarded_by_decoys(Combat const& fight) // one bit for each hero
{
    std::uint32_t heroes = 0;
    // The bit's position is the hero's place: decoys on places 0 and 3 give 1 + 8 = 9.
    for (DecoyEntry const& decoy : illusionist::decoy_list(fight))
        heroes |= 1u << decoy.index;
    return heroes;
}

void show_healers(Snapshot const& snapshot, std::uint32_t decoys_before)
{
    Combat& fight = snapshot.fight;
    for (HeroUnit& hero : fight.heroes)
        hero.ghost_time = 0; // each necromancer names her specters
    seat_mates(snapshot);
    // The iterator moves on only for seats other than mine, which is how seat_mates filled the
    // list. It must run after seat_mates, or lines and mates would not match.
    auto mate = fight.mates.begin();
    for (int seat = 0; seat < static_cast<int>(snapshot.healers.size()); ++seat) {
        Fields fields = Fields::reader(*snapshot.healers[static_cast<std::size_t>(seat)]);
        HealerLine{seat == snapshot.mine ? &fight.healers[0] : &*mate++}.fields(fields);
    }
    // Emptied before the search, so a player whose hero is not in the snapshot is left without a
    // unit instead of keeping the old one.
    fight.healers[0].unit = {};
    for (HeroUnit& hero : fight.heroes)
        if (hero.healer == 0)
            fight.healers[0].unit = hero;
    fight.mate_casts = casts_of(fight.mates);
    enchantress::mark_blades(fight);
    if (guarded_by_decoys(fight) != decoys_before)
        fight.decoys_changed();
}

void show_sweep(Combat& fight)
{
    HeroUnit* eyed = nullptr;
    for (HeroUnit& hero : fight.heroes)
        if (hero.ailments.sweep_time > 0)
            eyed = &hero;
    // The hero is compared with the one marked last time. Without that, each snapshot during the
    // same wind-up would announce the sweep again.
    bool const is_new = eyed && fight.inner->swept.get() != eyed;
    fight.inner->swept = eyed ? HeroRef{*eyed} : HeroRef{};
    if (is_new)
        fight.sweep_started(eyed->index);
}

bool show_stage(Combat& fight, Fields& fields) // true: another than before
{
    int stage = fight.current_wave;
    fields("stage", stage);
    // A stage of 0 or less is refused before the exchange, which leaves current_wave as it was.
    return stage > 0 && std::exchange(fight.current_wave, stage) != stage;
}

} // namespace

void Combat::begin_mirror(std::string my_id, RaidConfig const& config, MirrorSink sink, GameState const* loadout)
{
    state = State::IDLE; // whoever is still at work finds the fight over
    // The token, the config and the sink are captured by value because this may run after the
    // caller has returned. The loadout is a mere pointer and has to stay alive for as long as the
    // seat uses it.
    when_done(*this, [this, my_id, config, sink, loadout] {
        while (healers.size() > 1)
            healers.pop_back();
        healers[0].id = my_id;
        if (loadout)
            healers[0].loadout = loadout;
        mirrored = true;
        mates.clear();
        mate_casts.clear();
        // Must be emptied together with mates. If the old ids stayed and the new raid had the same
        // ones, seat_mates would return early and show_healers would step through an empty list.
        inner->mirrored_ids.clear();
        inner->mirror_sink = sink;
        clear_enemies(*this);
        // Only load is called, not begin: a mirror builds no party and spawns no enemies, as both
        // come with the snapshots.
        raids::load(*this, config);
        enemies_changed();
        wave_started(1);
        party_rebuilt();
    });
}

void Combat::apply_mirror(Json const& json, bool in_time)
{
    if (!mirrored)
        return;
    AtWork const at_work{*this};
    Snapshot const snapshot = snapshot_of(*this, json);
    Fields fields = Fields::reader(json);
    tenths(fields, "left", raid_left);
    tenths(fields, "invuln", invuln_time);
    // Noted before heroes and healers are overwritten, so show_healers can compare the old decoys
    // with the new.
    std::uint32_t const decoys = guarded_by_decoys(*this);
    bool const other_party = show_heroes(snapshot);
    bool const other_enemies = show_enemies(snapshot);
    bool const other_stage = show_stage(*this, fields);
    show_healers(snapshot, decoys);
    // Listeners are told only now that heroes, enemies, stage and healers have been read, so none
    // of them meets a half-updated fight.
    if (other_party)
        party_rebuilt();
    if (other_enemies)
        enemies_changed();
    if (other_stage && in_time) // else bosses that have long fallen would be announced
        wave_started(current_wave);
    show_sweep(*this);
    if (Json const* const events = json.find("events"))
        for (Json const& event : events->items)
            if (mirrored) // a listener may have left the raid
                replay(*this, event, in_time);
}

void Combat::mirror_failed(std::string_view reason)
{
    if (mirrored)
        cast_failed({reason}, healers[0]);
}

void Combat::end_mirror()
{
    if (!mirrored)
        return;
    // Goes false at once, although the clearing below may wait. From here on apply_mirror ignores
    // further snapshots, and a replay under way drops its remaining events.
    mirrored = false;
    state = State::IDLE;
    when_done(*this, [this] {
        Seat& me = healers[0];
        // begin_mirror may have lent the seat another loadout, so it is pointed back to the
        // player's own numbers before the reset.
        me.loadout = &player;
        me.id.clear();
        me.display_name.clear();
        me.allowed_spells = {};
        me.reset();
        mates.clear();
        mate_casts.clear();
        inner->mirror_sink = {};
        raid = {};
        raid_left = 0;
        wave_event = {};
        clear_enemies(*this);
        enemies_changed();
    });
}
