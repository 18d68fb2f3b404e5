// The end of a life and what it pays: soul shards, the next healer class, and the divine tree.
#include "combat/combat.h"
#include "look/landmarks.h"
#include "look/marks.h"
#include "player/game_state.h"
#include "screens/altar/divine_offer.h"
#include "screens/altar/next_life.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/navigation.h"
#include "screens/pages.h"
#include "screens/purchases.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/stage.h"
#include "stage/widgets.h"
#include "words/lists.h"

namespace {

// Shared by the question before an ascension and by the rules, so that both name the same losses.
constexpr Text RESET_TEXT =
    "Remis à zéro : or, niveau, sorts, talents, voie et attributs ; recrues, niveaux, atouts, "
    "rangs et formation des compagnons.";

// Why there is no ascension now, whatever the wave.
Text closed_by(Game const& game)
{
    // An empty text means that nothing closes the ascension; callers test it with empty(). The
    // side run is asked about first, so its message wins.
    if (in_side_run(game.where()))
        return "Terminez d'abord l'épreuve ou le donjon";
    if (!in_own_fight(game.where()))
        return "Terminez d'abord le raid ou le duo";
    return {};
}

// Opens the page, then scrolls to the widget named part. The scroll is put off with later because
// the page has to be built before find can meet the widget, and nothing happens if no widget has
// that name. The callback holds part as a view, so its text must still exist when it runs.
void lead_to(Game& game, std::string_view part)
{
    game.go.open(ASCENSION_PAGE);
    game.stage.later([&stage = game.stage, part] {
        if (Widget* const there = stage.root().find(part))
            there->reveal();
    });
}

void ascend(Game& game)
{
    GameState& state = game.state;
    game.purchases.pay_ads();
    // The question may have stood open while the healer went elsewhere, so closed_by is asked
    // again here. A gain of 0 leaves the function without sound, message or restart.
    int const gain = closed_by(game).empty() ? state.ascension.ascend() : 0;
    if (gain <= 0)
        return;
    game.sounds.play(SoundId::ascend);
    game.toasts.say(fill(
        "Ascension ! +%d éclat%s d'âme : dépensez-%s dans l'Arbre divin.",
        {gain, plural(gain), gain > 1 ? Text{"les"} : "le"}));
    // Wave, gold and level are read after ascend(), so they are those of the new life. A start at
    // wave 1 is the plain case and gets no message.
    if (int const start = state.waves->run_start_wave; start > 1)
        game.toasts.say(fill(
            "%s : départ à la vague %d avec %s or, niveau %d.",
            {find_divine(DivineId::head_start)->name, start, Amount{state.purse->gold}, state.healer->healer_level}));
    // The fight starts again from the state that ascend() has just reset; then the player is led
    // to the tree, where the new shards can be spent.
    game.fight.start();
    lead_to(game, landmark::DIVINE_TREE);
}

// Builds the text of the dialog from what holds at this moment: the start wave, the gain, what is
// lost and kept, then two paragraphs that appear only if they concern this player, and last the
// next class.
std::string question(GameState const& state, int gain)
{
    std::string text = fill(
        "Repartir de la vague %d et gagner %d éclat%s d'âme ?\n\n%s\nConservés : Arbre divin, reliques, armes, "
        "bestiaire, règles de gambit, succès et achats.",
        {state.waves.head_start_wave(), gain, plural(gain), RESET_TEXT});
    // Below the level of the second slot there is no further rule to miss yet, and an owner of the
    // gambit pack is not told of any loss, so both go without this line.
    if (!state.shop.owns(ProductId::gambit_pack) && state.healer->healer_level >= GAMBIT_SLOT_LEVELS[1])
        text += fill(
            "\nVos deux autres règles de gambit reviennent aux niveaux %d et %d.",
            {GAMBIT_SLOT_LEVELS[1], GAMBIT_SLOT_LEVELS[2]});
    std::string stay;
    for (HeroId const hero : state.party->hero_contracts)
        append_part(stay, hero_def(hero).name.str());
    if (!stay.empty())
        text += fill("\nSous contrat permanent, ils restent : %s.", {stay});
    return text + fill("\n\nProchaine vie : %s.", {find_class(state.ascension.upcoming_healer_class())->name});
}

// Decides whether the dialog offers a change of class: with no unlocked class besides the upcoming
// one, that button would lead to a picker without a choice.
bool has_other_class(Ascension const& ascension)
{
    for (ClassId const id : all_ids<ClassId>())
        if (id != ascension.upcoming_healer_class() && ascension.healer_class_unlocked(id, true))
            return true;
    return false;
}

void ask_to_ascend(Game& game)
{
    int const gain = game.state.ascension.shards_on_ascension();
    // The same two conditions enable the button, so this catches a state that changed between the
    // drawing of the button and the press.
    if (gain <= 0 || !closed_by(game).empty())
        return game.sounds.play(SoundId::fail);
    std::vector<Dialogs::Choice> choices{{"Pas maintenant"}};
    // This choice does not ascend: it leads to the picker on the same page, and the player has to
    // press the ascension button again afterwards.
    if (has_other_class(game.state.ascension))
        choices.push_back({"Changer", [&game] { lead_to(game, landmark::NEXT_LIFE); }});
    choices.push_back({fill("Ascension · +%d éclat%s", {gain, plural(gain)}), [&game] { ascend(game); }});
    game.dialogs.ask("Ascension divine", question(game.state, gain), std::move(choices));
}

// What holding out longer would pay.
std::string further_text(GameState const& state, int best)
{
    // The second multiple of BOSS_EVERY above best, since the division drops the remainder. If a
    // boss came every 10 waves, a best of 30 or 34 would both give (3 + 2) * 10 = 50.
    int const wave = (best / BOSS_EVERY + 2) * BOSS_EVERY;
    int const base = ascension_base_shards(wave);
    double const souls = state.well.artifact_value(BoonId::souls);
    // The bonus of the artifact is rounded up before it is added: a base of 7 with a value of 0.1
    // gives 0.7, so 1 more shard, 8 in all. The text is a forecast and must follow the formula
    // that pays, or it promises a wrong sum.
    int const shards = base + static_cast<int>(std::ceil(base * souls));
    return fill("En tenant jusqu'à la vague %d : %d éclats", {wave, shards});
}

// Shows one of four states, and the order matters: a place that closes the ascension hides the
// gain, even when the wave would already pay. The tests on the place match those of closed_by, so
// a new reason there needs a branch here too.
void figures(Box& page, Game& game)
{
    GameState const& state = game.state;
    int const shards = state.purse->shards;
    int const lives = state.ascension->ascensions;
    int const gain = state.ascension.shards_on_ascension();
    int const best = state.waves->best_wave_run;
    int const needed = state.ascension.ascension_min_wave();

    page.text(fill("%d éclat%s d'âme · %d ascension%s", {shards, plural(shards), lives, plural(lives)}), STATUS);
    if (in_side_run(game.where())) {
        page.text("Terminez d'abord l'épreuve ou le donjon pour ascensionner.", CAPTION);
    } else if (!in_own_fight(game.where())) {
        page.text("Terminez d'abord le raid ou le duo pour ascensionner.", CAPTION);
    } else if (gain > 0) {
        page.text(
            fill("+%d éclat%s maintenant (meilleure vague %d)", {gain, plural(gain), best}) + "\n" +
                further_text(state, best),
            CAPTION);
    } else {
        page.text(
            fill("Ascension possible à la vague %d (meilleure vague de la partie : %d).", {needed, best}), CAPTION);
        // The share of the way to the needed wave, held at 1 by min: a best of 15 with 20 needed
        // fills 0.75. The needed wave must be above 0, as it divides.
        page.bar(static_cast<double>(std::min(best, needed)) / needed, Ink::shard).framed(TRACK, FILLING).height(22);
    }
}

void ascension_button(Box& page, Game& game)
{
    int const gain = game.state.ascension.shards_on_ascension();
    Text const closed = closed_by(game);
    // The reason for being closed comes before the gain, and the gain before the wave still to
    // reach, so that a disabled button tells what stands in the way.
    Words const words = !closed.empty() ? Words{closed}
        : gain > 0                      ? Words{fill("Ascension · +%d éclat%s", {gain, plural(gain)})}
                   : Words{fill("Ascension à la vague %d", {game.state.ascension.ascension_min_wave()})};
    page.button(words, large(MAIN_BUTTON), [&game] { ask_to_ascend(game); })
        .enabled(gain > 0 && closed.empty())
        .name("ascend");
}

// The steps and the highest wave come from the constants, so the text follows when they change.
// The first count is ASCENSION_LATE_FROM + 1: if that constant were 4, the text would speak of the
// first 5 ascensions.
void show_rules(Game& game)
{
    game.dialogs.tell(
        "Ascension divine",
        fill(
            "Les %d premières ascensions demandent chacune %d vagues de plus que la précédente, les suivantes %d de "
            "plus, jusqu'à la vague %d.",
            {ASCENSION_LATE_FROM + 1, ASCENSION_WAVE_STEP, ASCENSION_LATE_STEP, ASCENSION_MAX_WAVE}) +
            "\n\n" + Words{RESET_TEXT}.str() + "\n\n" +
            Words{"Conservés : éclats, Arbre divin, reliques, armes, bestiaire, règles de gambit, succès et achats."}
                .str());
}

void life(Box& page, Game& game)
{
    Box& title = page.row();
    heading(title.column().grow(), "Ascension divine");
    title.button("Règles", PILL, [&game] { show_rules(game); }).width(104);
    page.text(
        "Recommencez la partie pour gagner des éclats d'âme, à dépenser dans l'Arbre divin. Plus la meilleure vague "
        "de la partie est haute, plus le gain est grand.",
        LEAD);
    figures(page, game);
    ascension_button(page, game); // its question names the next life, and leads to the choice
    next_life_picker(page, game);
}

void tree(Box& half, Game& game)
{
    GameState& state = game.state;
    Box& page = half.column().gap(12);
    // The landmark name on this column is what lead_to looks for after an ascension; without it
    // the page would open but not scroll.
    heading(page.name(landmark::DIVINE_TREE), "Arbre divin");
    Box& nodes = cards(page, game.room);
    for (Divine const& node : divine_tree())
        offer_row(nodes.column(STRIP), game, divine_offer(state, node));
    // The sum is the one known while the page is built; the refund itself is worked out by
    // refund_divine when pay runs.
    refund_button(
        page, game,
        {.what = "l'Arbre divin",
         .sum = static_cast<double>(state.divine.divine_refund()),
         .coin = Coin::shards,
         .pay = [&state] { return state.divine.refund_divine(); }});
}

void ascension_page(Box& page, Game& game)
{
    auto const [lives, powers] = halves(page, game.room);
    life(lives, game);
    tree(powers, game);
}

// Told while it would set a record, and once in each life.
bool ascension_ready(Game const& game)
{
    // An equal best wave counts as well as a higher one, and the place must allow the ascension,
    // so no notice calls the player during a raid or a side run.
    GameState const& state = game.state;
    return state.ascension.can_ascend() && closed_by(game).empty() &&
        state.waves->best_wave_run >= state.waves->best_wave_ever;
}

// The notice goes out as soon as ascension_seen_run is set, which opening the page does, even if
// the player does not ascend.
Notice ascension_notice(Game const& game)
{
    bool const waits = ascension_ready(game) && !game.state.lessons->ascension_seen_run;
    return waits ? Notice{Words{"ascension prête"}} : Notice{};
}

} // namespace

Page const ASCENSION_PAGE{
    .name = "Ascension",
    .icon = {"icon_ascension"},
    .place = Place::altar,
    .show = ascension_page,
    .notice = ascension_notice,
    .opened =
        [](Game& game) {
            // A visit before the ascension is ready must not be marked: it would use up the notice
            // of this life before it was ever shown.
            if (ascension_ready(game))
                game.state.lessons.mark_seen(SeenOnce::ascension);
        },
    .closed = closed_in_trial,
    .amount = &BuyAmounts::shards,
};
