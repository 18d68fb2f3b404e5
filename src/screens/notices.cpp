/*
 * Gathers notices upwards: from a page to its tab, to its place and to the camp as a whole. Each
 * level asks the one below, so the conditions in tells() silence all of them at once. Nothing is
 * stored; every call asks the pages again.
 */
#include "screens/notices.h"

#include "player/game_state.h"
#include "screens/camp_places.h"
#include "screens/game.h"
#include "screens/navigation.h"
#include "words/lists.h"

namespace {

constexpr int ALL_PLACES_FROM_LEVEL = 10;
constexpr std::size_t MOST_REASONS = 2;

// Whom beginners visit first.
constexpr Place FIRST_PLACES[] = {Place::altar, Place::fire, Place::rack, Place::journal,
                                  Place::board, Place::well, Place::den,  Place::chest};

bool tells(Game const& game, Page const& page)
{
    return game.state.settings.on(Switch::notices_enabled) && !game.state.lessons.first_tutorial_running() &&
        why_closed(game, page).empty();
}

// What can be taken goes before what can be bought, and then a new place before one that she knows.
Place only_place(Game const& game, PlaceNotices const& all) // none: all may tell
{
    if (game.state.healer->healer_level >= ALL_PLACES_FROM_LEVEL || game.state.ascension->ascensions > 0)
        return Place::none;
    // Compared from left to right with false first: a waiting place, then one whose notice is not
    // soft, then one not yet visited. A soft notice at a new place therefore loses to a firm one
    // at a known place. Equals fall to the earlier in FIRST_PLACES.
    auto const turn = [&](Place place) {
        Notice const& notice = all[static_cast<std::size_t>(place)].notice;
        return std::tuple{!notice, notice.soft, game.go.was_visited(place)};
    };
    return *std::min_element(
        std::begin(FIRST_PLACES), std::end(FIRST_PLACES), [turn](Place a, Place b) { return turn(a) < turn(b); });
}

} // namespace

Notice page_notice(Game const& game, Page const& page)
{
    return tells(game, page) && page.notice ? page.notice(game) : Notice{};
}

Notice tab_notice(Game const& game, Page const& page)
{
    // The mark is left out for the page in front.
    bool const marked = tells(game, page) && page.marked && page != game.go.page() && page.marked(game);
    return marked ? Notice{true} : page_notice(game, page);
}

PlaceNotice place_notice(Game const& game, Place place)
{
    std::vector<Page const*> pages = pages_of(place);
    std::stable_partition(pages.begin(), pages.end(), [&game](Page const* page) { // what was begun is told first
        return page->under_way && page->under_way(game);
    });
    PlaceNotice all;
    std::string reasons;
    std::size_t count = 0;
    for (Page const* page : pages) {
        Notice const one = page_notice(game, *page);
        if (!one)
            continue;
        // Counting goes on past the reasons told: with three, two are written and "…" follows.
        if (++count <= MOST_REASONS)
            append_part(reasons, one.reason.str());
        // Soft only while all notices so far are; one firm notice makes the whole firm.
        all.notice.soft = one.soft && (count == 1 || all.notice.soft);
        all.page = all.page ? all.page : page;
    }
    all.notice.waits = count > 0;
    all.notice.reason = reasons + (count > MOST_REASONS ? "…" : "");
    return all;
}

PlaceNotices place_notices(Game const& game)
{
    PlaceNotices all;
    for (Place const place : FIRST_PLACES)
        all[static_cast<std::size_t>(place)] = place_notice(game, place);
    // The choice compares all places, so it has to wait until the loop above has filled them.
    if (Place const only = only_place(game, all); only != Place::none)
        for (std::size_t i = 0; i < all.size(); ++i)
            if (i != static_cast<std::size_t>(only))
                all[i] = {};
    return all;
}

// Goes past the choice of a single place for beginners, and gives no reason.
Notice camp_notice(Game const& game)
{
    Notice all;
    for (Place const place : FIRST_PLACES)
        if (Notice const one = place_notice(game, place).notice) {
            all.soft = one.soft && (!all || all.soft);
            all.waits = true;
        }
    return all;
}
