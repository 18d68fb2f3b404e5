// Who stands in front, who behind, who waits on the bench, and who could join.
#include "look/marks.h"
#include "player/game_state.h"
#include "screens/fire/fighter_card.h"
#include "screens/fire/recruit_offer.h"
#include "screens/fire/synergies.h"
#include "screens/game.h"
#include "screens/navigation.h"
#include "screens/pages.h"
#include "stage/widgets.h"
#include "words/numbers.h"

namespace {

constexpr Frame CLOSED_PLACE{{"panel_slot_locked"}, 18, {18, 14, 18, 16}};

// The healer is added after the companions, then whoever stands in the other row is taken out.
// Called once for each row, this puts each fighter on one of the two lists.
HeroRoll fighters(Party const& party, PartyRow row) // the healer last
{
    HeroRoll all = party.active_party();
    all.add(HeroId::healer);
    all.remove_if([&](HeroId hero) { return party.hero_row(hero) != row; });
    return all;
}

void row_of_fighters(Box& page, Game& game, HeroRoll const& row)
{
    // Shares come from the party as a whole, not from the row passed in, and each card picks its
    // own by hero.
    PerId<HeroId, double> const shares = game.state.party.hit_shares();
    Box& list = cards(page, game.room);
    for (HeroId const hero : row)
        fighter_card(list, game, hero, shares[hero]);
}

void fifth_place(Box& page, Game& game)
{
    // The line goes away once the party has its full number of places.
    if (game.state.party.party_slot_count() >= PARTY_SLOTS)
        return;
    Box& line = page.row(CLOSED_PLACE).gap(10);
    line.text("L'Arbre divin ouvre une place pour un compagnon de plus.", DETAIL).ink(Ink::light).grow();
    line.button("Voir", PILL, [&game] { game.go.open(ASCENSION_PAGE); }).width(110);
}

void lines_of_battle(Box& page, Game& game)
{
    HeroRoll const front = fighters(game.state.party, PartyRow::front);
    HeroRoll const back = fighters(game.state.party, PartyRow::back);
    // With nobody behind, the front takes every blow, so 1 stands in for FRONT_ROW_AGGRO and the
    // text says 100 %.
    page.text(
        fill(
            "Les combattants devant reçoivent %d %% des coups. Placez les tanks devant, les fragiles derrière.",
            {whole_percent(back.empty() ? 1 : FRONT_ROW_AGGRO)}),
        LEAD);
    synergy_block(page, game);

    page.text("Devant", SUBHEAD);
    // An empty front draws no cards, so this line explains the gap under the heading.
    if (front.empty())
        page.text("Personne devant : les ennemis frappent tout le monde.", DETAIL).ink(Ink::danger);
    row_of_fighters(page, game, front);
    page.text("Derrière", SUBHEAD);
    row_of_fighters(page, game, back);
    fifth_place(page, game);
}

void bench(Box& page, Game& game)
{
    std::vector<HeroId> const benched = game.state.party.benched_heroes();
    // An empty bench leaves out its heading too.
    if (benched.empty())
        return;
    heading(page, "Réserve");
    Box& list = cards(page, game.room);
    for (HeroId const hero : benched)
        fighter_card(list, game, hero, 0);
}

void recruits(Box& page, Game& game)
{
    heading(page, "Recrutement");
    Box& list = cards(page, game.room);
    // Whoever is not owned is listed, including those whose wave has not been reached;
    // recruit_offer() marks them as locked.
    for (Hero const& hero : companions())
        if (!game.state.party->owned_heroes.has(hero.id))
            offer_row(list.key(hero.id).column(STRIP), game, recruit_offer(game, hero.id));
    // The list stays empty only if each companion is owned already.
    if (list.empty())
        page.text("Tous les héros ont rejoint votre groupe.", CAPTION);
}

void formation_page(Box& page, Game& game)
{
    // A narrow room stacks the three parts, with the party first. A wider one puts the party on
    // the left, and the bench above the recruits on the right.
    if (game.room.columns < 2) {
        lines_of_battle(page, game);
        bench(page, game);
        recruits(page, game);
        return;
    }
    Box& halves = page.grid(2).gap(16);
    lines_of_battle(halves.column().gap(12), game);
    Box& others = halves.column().gap(12);
    bench(others, game);
    recruits(others, game);
}

Notice formation_notice(Game const& game)
{
    // The first reason found wins, so a free place hides the news of a recruit until it is filled.
    if (game.state.party.has_empty_slot_with_benched_hero())
        return Words{"place libre dans le groupe"};
    if (game.state.lessons.has_unseen_affordable_recruit())
        return {Words{"recrue disponible"}, true};
    return {};
}

} // namespace

// Opening the page marks the recruits as seen, which settles that notice. The one about a free
// place does not depend on it and lasts until somebody fills the place.
Page const FORMATION_PAGE{
    .name = "Formation",
    .icon = {"icon_formation"},
    .place = Place::fire,
    .show = formation_page,
    .notice = formation_notice,
    .opened = [](Game& game) { game.state.lessons.mark_recruits_seen(); }};
