/*
 * Shows the party's synergies on a page and answers questions about a single hero's types. The
 * member counts come from the perks in the game state, and a type is awake exactly when
 * synergy_value for its count is above zero; the block and the hero check share that test. The
 * table, opened from the block's button, crosses origins with roles and looks at which companions
 * fight or are owned, not at the counts. The text helpers only read the state and return finished
 * strings.
 */
#include "screens/fire/synergies.h"

#include "look/marks.h"
#include "player/game_state.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/hero_header.h"
#include "stage/widgets.h"
#include "words/lists.h"
#include "words/numbers.h"

namespace {

constexpr TextStyle CELL{Face::text, 16, Ink::text, true};
constexpr TextStyle BOLD_CELL{Face::bold, 16, Ink::gold, true};

IdList<Synergy> types_of(GameState const& state, HeroId hero)
{
    // The healer's origin follows the class held in the state, so it is looked up there, and he
    // brings no role. Another hero brings two types from his definition, origin first, which is
    // also the order types_text shows them in.
    IdList<Synergy> types;
    if (hero == HeroId::healer) {
        types.add(healer_origin(state.healer->healer_class));
    } else {
        types.add(hero_def(hero).origin);
        types.add(hero_def(hero).role);
    }
    return types;
}

// --- The table of types ---

void heroes_cell(Box& grid, Game& game, Synergy origin, Synergy role)
{
    constexpr float FACE = 44;
    HeroRoll const party = game.state.party.active_party();
    // The cell is added before anyone is looked for. The grid is filled in order, so a pair of
    // types without a companion must still take its place, or the cells after it would slide under
    // the wrong role.
    Box& cell = grid.row().gap(4).pack(Align::centre).height(FACE); // of some types there is nobody
    for (Hero const& hero : companions()) {
        if (hero.origin != origin || hero.role != role)
            continue;
        bool const fights = party.has(hero.id);
        bool const owned = game.state.party->owned_heroes.has(hero.id);
        // The party is asked first: a hero who fights is gold, one who is only owned has the plain
        // ink, and the rest are soft. The portrait keeps full strength in the first two cases.
        Ink const ink = fights ? Ink::gold : owned ? Ink::text : Ink::soft;
        Box& who = cell.column().gap(0);
        Portrait& face = who.add<Portrait>();
        face.show(hero_face(game, hero.id), FACE);
        face.tint(grey(1, fights || owned ? 1 : 0.45f)).align(Align::centre);
        who.text(hero.name, fights ? BOLD_CELL : CELL).ink(ink).centred();
    }
}

void types_grid(Box& card, Game& game)
{
    std::vector<SynergyDef const*> roles;
    for (SynergyDef const& type : synergies())
        if (!type.is_origin)
            roles.push_back(&type);

    // One column more than there are roles, for the origin names on the left: three roles make
    // four columns. The header must therefore add a corner and then one name per role, and each
    // origin a name and then one cell per role, in the same order of roles.
    Box& grid = card.grid(static_cast<int>(roles.size()) + 1).gap(6);
    grid.column().height(1); // the corner
    for (SynergyDef const* role : roles)
        grid.text(role->name, BOLD_CELL).centred();
    for (SynergyDef const& origin : synergies()) {
        if (!origin.is_origin)
            continue;
        // The healer stands in no cell through his class, so his origin is marked in the row's
        // name instead, on a second line.
        bool const own = healer_origin(game.state.healer->healer_class) == origin.id;
        std::string const name{origin.name.str()};
        grid.text(own ? name + "\n" + Words{"(vous)"}.str() : name, BOLD_CELL).centred();
        for (SynergyDef const* role : roles)
            heroes_cell(grid, game, origin.id, role->id);
    }
}

void open_types_table(Game& game)
{
    game.dialogs.open("Types des compagnons", [&game](Box& card, Action const& close) {
        Box& list = card.scroll().gap(12);
        types_grid(list, game);
        list.text("En or : dans le groupe. En clair : dans la Réserve. En gris : pas encore recruté.", CAPTION);
        list.text(
            "Une synergie s'éveille à deux du même rôle, ou à trois de la même origine. Votre soigneur compte pour "
            "son origine.",
            CAPTION);
        card.button("Fermer", SECOND_BUTTON, close);
    });
}

} // namespace

void synergy_block(Box& page, Game& game)
{
    Box& block = page.column().gap(6);
    Box& head = block.row();
    head.text("Synergies", SUBHEAD).grow();
    head.button("Tableau", PILL, [&game] { open_types_table(game); }).width(110);

    PerId<Synergy, int> const counts = game.state.perks.synergy_counts();
    // Counts sleeping types too, so the hint at the end appears only when no type has a single
    // member, not merely when nothing is awake.
    bool anybody = false;
    for (SynergyDef const& type : synergies()) {
        anybody = anybody || counts[type.id] > 0;
        if (synergy_value(type.id, counts[type.id]) > 0)
            block.text(synergy_text(type, counts[type.id]), DETAIL).ink(Ink::gold);
    }
    Box& asleep = block.wrap().gap(6);
    for (SynergyDef const& type : synergies()) {
        int const members = counts[type.id];
        // Only types that have members but no bonus yet become tags. One member of a type whose
        // next step is two reads "1/2".
        if (members > 0 && synergy_value(type.id, members) <= 0)
            tag(asleep, fill("%s %d/%d", {type.name, members, synergy_next(type.id, members)}), Ink::soft);
    }
    if (!anybody)
        block.text(
            "Recrutez des compagnons : deux du même rôle, ou trois de la même origine, éveillent une synergie.",
            CAPTION);
}

std::string synergy_names(std::span<Synergy const> types, std::string_view gap)
{
    std::string names;
    // An id without a row in the table adds neither a name nor a gap.
    for (Synergy const type : types)
        if (SynergyDef const* const row = find_synergy(type))
            append_part(names, row->name.str(), gap);
    return names;
}

std::string types_text(GameState const& state, HeroId hero)
{
    IdList<Synergy> const types = types_of(state, hero);
    // The span looks into the local list, which is fine because synergy_names builds its own
    // string before the list goes away.
    return synergy_names({types.begin(), types.end()}, " · ");
}

bool wakes_synergy(GameState const& state, HeroId hero)
{
    // The counts are taken as they stand; the hero asked about is not added to them. One awake
    // type is enough for a yes.
    PerId<Synergy, int> const counts = state.perks.synergy_counts();
    IdList<Synergy> const types = types_of(state, hero);
    return std::any_of(
        types.begin(), types.end(), [&](Synergy type) { return synergy_value(type, counts[type]) > 0; });
}

std::string synergy_text(SynergyDef const& synergy, int members)
{
    double const bonus = synergy_value(synergy.id, members);
    // With no further step, next is not above zero and the count stands on both sides: 2 members
    // with a next step of 3 read "2/3", while 3 members with nothing beyond read "3/3".
    int const next = synergy_next(synergy.id, members);
    // A bonus under one percent goes through the finer format. The share is put into the synergy's
    // description first, and that result then becomes the last part of the whole line.
    std::string const share = bonus < 0.01 ? percent_fine_text(bonus) : percent_text(bonus);
    return fill("%s %d/%d · %s", {synergy.name, members, next > 0 ? next : members, fill(synergy.desc, {share})});
}
