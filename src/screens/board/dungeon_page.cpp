// The dungeon of the day: its keys, its floors, and the way in.
#include "look/figures.h"
#include "look/marks.h"
#include "look/sprites.h"
#include "player/calendar.h"
#include "player/game_state.h"
#include "screens/banner_card.h"
#include "screens/board/leaderboard.h"
#include "screens/board/server_time.h"
#include "screens/board/side_runs.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/navigation.h"
#include "screens/pages.h"
#include "screens/purchases.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "words/numbers.h"
#include "words/typesetting.h"

namespace {

constexpr ButtonStyle LARGE_MAIN = large(MAIN_BUTTON);
constexpr Colour USED_KEY{0.5f, 0.45f, 0.42f, 0.55f};

// Stands in for the whole page until the dungeon is unlocked: it explains the challenge and still
// shows the day's leaderboard, but has no keys, floors or way in.
void closed_dungeon(Box& page, Game& game)
{
    // Offline both names stand for the page itself, and the call to leaderboard at the end then
    // adds nothing.
    auto const [challenge, board] = with_board(page, game);
    Box& card = banner_card(
        challenge,
        {.painting = {dungeon_backdrop(1), "backgrounds"},
         .tint = {0.55f, 0.52f, 0.5f, 1},
         .title = "Donjon",
         .subtitle = fill("Ouvre à la vague %d", {DUNGEON_UNLOCK_WAVE}),
         .badge = [](Box& banner) { banner.picture({"icon_lock"}, 40).pin(1, 0, BADGE_SHIFT); }});
    card.text(
        fill(
            "Chaque jour, %d boss d'affilée, un par zone, calés sur la meilleure vague de votre partie. Chaque étage "
            "vaincu paie tout de suite de l'or ou une arme.",
            {DUNGEON_FLOOR_COUNT}),
        BODY);
    leaderboard(board, game, "dungeon");
}

// Draws as many icons as there are keys in total, with those still left in front. With 3 in total
// and 1 left, key 0 keeps the default tint while keys 1 and 2 are dimmed.
void keys_badge(Box& banner, Dungeon const& dungeon)
{
    constexpr Frame PILL_FRAME{.inside = {6, 6, 6, 6}, .fill = Colour{0.12f, 0.07f, 0.04f, 0.6f}, .radius = 14};
    Box& keys = banner.row(PILL_FRAME).gap(2);
    keys.pin(1, 0, BADGE_SHIFT);
    for (int key = 0; key < dungeon.dungeon_keys_total(); ++key)
        keys.picture({"icon_key"}, 32).art_tint(key < dungeon.dungeon_keys_left() ? Colour{} : USED_KEY);
}

// Goes below the title between descents; during one, dungeon_page puts the floor there instead.
std::string keys_text(GameState const& state)
{
    return fill(
        "Clés : %d / %d · nouvelles dans %s",
        {state.dungeon.dungeon_keys_left(), state.dungeon.dungeon_keys_total(),
         duration_text(daily_seconds_left(state.clock))});
}

void show_rules(Game& game)
{
    // Each passage is made Words on its own and then joined as plain strings, because the dialog
    // takes the rules as one text.
    game.dialogs.tell(
        "Donjon",
        Words{
            "Le niveau suit votre meilleure vague, les étages sont un peu en dessous. Mana et recharges passent d'un "
            "étage à l'autre ; sans gambits (le choix de la vitesse reste libre), pas de butin aléatoire."}
                .str() +
            " " +
            Words{"Un boss ne garde jamais plus de PV que votre groupe au complet n'en retire en une minute environ."}
                .str() +
            "\n\n" +
            Words{"La clé n'est dépensée qu'au premier étage vaincu. Une défaite, le menu ou la fermeture du jeu "
                  "terminent la descente, récompenses gardées."}
                .str());
}

void watch_for_key(Game& game)
{
    game.purchases.watch_ad([&game] {
        // The grant may still be refused when the ad has ended. Leaving here keeps the sound and
        // the message from announcing a key that was not given.
        if (!game.state.dungeon.grant_dungeon_ad_key())
            return;
        game.sounds.play(SoundId::buy);
        game.toasts.say("+1 clé de donjon.");
    });
}

// Shows one of five states, and their order decides. A descent under way comes first, so it can be
// resumed or left whatever else is true. A running trial and a raid or duo come before the keys:
// with 2 keys left and a trial running, the player reads that the trial must end first and gets no
// way in.
void ways_in(Box& buttons, Game& game)
{
    Dungeon const& dungeon = game.state.dungeon;
    if (dungeon.dungeon_active()) {
        buttons
            .button(
                fill("Reprendre (étage %d/%d)", {dungeon->dungeon.floor, DUNGEON_FLOOR_COUNT}), LARGE_MAIN,
                [&game] { game.go.open(FIGHT_PAGE); })
            .grow();
        buttons.button("Quitter le donjon", large(SECOND_BUTTON), [&game] { ask_to_leave_dungeon(game); }).grow();
    } else if (game.state.trial.trial_running()) {
        buttons.button("Terminez d'abord l'épreuve", LARGE_MAIN, {}).enabled(false).grow();
    } else if (with_others(game.where())) {
        buttons.text(FINISH_RAID_FIRST, DETAIL).ink(Ink::shard).grow();
    } else if (dungeon.dungeon_keys_left() > 0) {
        buttons.button("Entrer dans le donjon", LARGE_MAIN, [&game] { enter_dungeon(game); }).grow();
    } else {
        buttons.button("Plus de clé aujourd'hui", LARGE_MAIN, {}).enabled(false).grow();
        // Reached only with no key left and no other run in the way, so the ad is not offered to
        // someone who could not use the key at once. The disabled button stays beside it and tells
        // why there is no entry.
        if (dungeon.dungeon_ad_key_offered())
            buttons
                .button(
                    game.purchases.ad_words("+1 clé · Pub", "+1 clé · Pass", "+1 clé · Sans pub"),
                    large(ACCENT_BUTTON), [&game] { watch_for_key(game); })
                .grow();
    }
    // Added after the cases, so the rules can be read in each of them.
    buttons.button("Règles", PILL, [&game] { show_rules(game); }).width(104);
}

void floor_row(Box& floors, Game& game, int floor)
{
    Dungeon const& dungeon = game.state.dungeon;
    // Floors are counted as beaten in order, so one number is enough: with cleared at 3, floors 1
    // to 3 are done and 4 is not.
    bool const done = floor <= dungeon->dungeon.cleared;
    // The floor in the state counts only while a descent is active. Without that test a row could
    // be framed in gold between descents, when the page itself falls back to floor 1.
    bool const current = dungeon.dungeon_active() && floor == dungeon->dungeon.floor;
    Frame const frame{
        .inside = {10, 8, 14, 8},
        .fill = Ink::panel,
        .line = current ? Ink::gold : Ink::border,
        .line_width = current ? 3.0f : 2.0f,
        .radius = 14};
    Box& row = floors.row(frame).gap(12);
    // A beaten floor is dimmed as a whole row, picture and texts alike, on top of the green title
    // and the check mark it gets further down.
    row.tint(grey(1, done ? 0.65f : 1));

    Figure const boss = enemy_figure(dungeon_boss(floor).id);
    Box& slot = row.column(current ? SLOT_READY : SLOT).width(66).height(66);
    slot.picture(game.sprites.likeness(boss.folder), 56).art_tint(boss.tint).pin(0.5f, 0.5f);

    Zone const& zone = dungeon_zone(floor);
    std::string place{zone.name.str()};
    // The separator is added together with the rule, so a zone without one shows its bare name and
    // no dangling dot.
    if (!zone.rule_name.empty())
        place.append(" · ").append(zone.rule_name.str());
    Box& texts = row.column().gap(0).grow();
    texts.text(fill("Étage %d · %s", {floor, enemy_name({.id = dungeon_boss(floor).id})}), ROW_TITLE)
        .ink(done ? Ink::heal : Ink::text);
    texts.text(fill("%s · niv. %d", {place, dungeon.dungeon_floor_level(floor)}), CAPTION);
    texts.text(with_groups_kept(dungeon.dungeon_floor_preview(floor)), CAPTION).ink(Ink::gold);
    if (done)
        row.add<CheckMark>().look(28, Ink::heal);
}

void dungeon_page(Box& page, Game& game)
{
    server_time(page, game);
    Dungeon const& dungeon = game.state.dungeon;
    // Has to come before everything that deals with keys and floors, as the closed page replaces
    // all of it. The server time above is shared by both.
    if (!dungeon.dungeon_unlocked())
        return closed_dungeon(page, game);
    bool const active = dungeon.dungeon_active();
    // Picks the backdrop and the floor in the subtitle. Between descents it is 1, so the banner
    // shows the place where the next one begins.
    int const floor = active ? dungeon->dungeon.floor : 1;
    auto const [challenge, board] = with_board(page, game);
    // The badge captures a reference to the dungeon in the game state, not to a local, so it stays
    // valid even if the card calls it after this function has returned.
    Box& card = banner_card(
        challenge,
        {.painting = {dungeon_backdrop(floor), "backgrounds"},
         .title = fill("Donjon niv. %d", {dungeon.dungeon_base_wave()}),
         .subtitle =
             active ? fill("Descente en cours · étage %d/%d", {floor, DUNGEON_FLOOR_COUNT}) : keys_text(game.state),
         .badge = [&dungeon](Box& banner) { keys_badge(banner, dungeon); }});
    ways_in(card.row().gap(10), game);
    Box& floors = card.column().gap(6);
    // Floors count from 1 here and in cleared, so the loop includes DUNGEON_FLOOR_COUNT itself.
    for (int each = 1; each <= DUNGEON_FLOOR_COUNT; ++each)
        floor_row(floors, game, each);
    leaderboard(board, game, "dungeon");
}

// Serves both opened and left below, so the dungeon is marked as seen at either end of a visit.
void note_seen(Game& game)
{
    game.state.dungeon.mark_dungeon_seen();
}

} // namespace

// The entry holds no state of its own: notice and under_way ask the game each time they are
// called.
Page const DUNGEON_PAGE{
    .name = "Donjon",
    .icon = {"icon_challenge"},
    .place = Place::board,
    .columns = 2,
    .show = dungeon_page,
    .notice =
        [](Game const& game) { return game.state.dungeon.dungeon_notice() ? Notice{"clés de donjon"} : Notice{}; },
    .opened = note_seen,
    .left = note_seen, // a new day may have begun meanwhile
    .under_way = [](Game const& game) { return game.state.dungeon.dungeon_active(); },
};
