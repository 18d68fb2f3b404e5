/*
 * Turns the end of a dungeon, weekly challenge, raid or duo into one stored report, which show
 * draws as a card until the player closes it. Dungeons and challenges arrive through events, while
 * raids are handed in by raid_ends and may gain pearls later through raid_pays. The report is an
 * optional: a new end overwrites it, the card's button empties it. Weekly rewards never touch it;
 * they go to the journal and a toast. A timer that renews itself also ends a challenge whose week
 * is over.
 */
#include "screens/board/run_recap.h"

#include "battle/banner.h"
#include "data/raid.h"
#include "look/marks.h"
#include "player/calendar.h"
#include "player/player.h"
#include "screens/board/held_cards.h"
#include "screens/board/ranks.h"
#include "screens/board/side_runs.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/journal.h"
#include "screens/popup.h"
#include "screens/rack/weapon_slot.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "words/numbers.h"

namespace {

constexpr TextStyle FIGURE{Face::bold, 18, Ink::text};

// Draws one seal for each floor of the dungeon, however many grades there are. With grades for two
// floors, the third and later ones get a soft outline and "-"; grades past the last floor are
// ignored.
void grade_seals(Box& row, std::vector<Grade> const& grades)
{
    constexpr float HEIGHT = 30;
    Box& seals = row.row().gap(5);
    for (std::size_t floor = 0; floor < DUNGEON_FLOOR_COUNT; ++floor) {
        // The size is tested before the index, as the list may be shorter than the dungeon.
        Grade const grade = floor < grades.size() ? grades[floor] : Grade::none;
        bool const won = grade != Grade::none;
        Paint const ink = won ? Paint{grade_colour(grade)} : Ink::soft;
        Paint const fill = won ? Paint{Ink::card_body} : Paint{};
        Box& seal = seals.column({.fill = fill, .line = ink, .line_width = 2, .radius = HEIGHT / 2});
        seal.pack(Align::centre);
        seal.width(40).height(HEIGHT);
        seal.text(won ? std::string{to_text(grade)} : std::string{"-"}, FIGURE).ink(ink).centred();
    }
}

// An empty value is a signal, not a gap: such a line gets the seals in place of a figure. A new
// kind of line must therefore bring some text as its value, or it will show the grades.
void figures(Box& card, std::vector<RecapLine> const& lines, std::vector<Grade> const& grades)
{
    if (lines.empty()) {
        card.text("Aucune récompense cette fois.", LEAD).centred();
        return;
    }
    Box& table = card.column().gap(6);
    for (RecapLine const& line : lines) {
        Box& row = table.row().gap(14);
        row.text(line.label, DETAIL).grow();
        if (line.value.empty())
            grade_seals(row, grades);
        else
            row.text(line.value, FIGURE).ink(line.ink).right();
    }
}

// Without items not even the heading is drawn, so the caller needn't test for it.
void weapons(Box& card, Game const& game, std::vector<GearItem> const& items)
{
    if (items.empty())
        return;
    heading(card, "Armes rapportées");
    Box& rows = card.column().gap(4);
    for (GearItem const& item : items) {
        Box& row = rows.row().gap(10);
        weapon_slot(row, game, item, 40, {}).sound(SoundId::none);
        row.text(display_name(item), {Face::bold, 18}).ink(rarity_ink(game, item.rarity)).grow();
    }
}

// The three lines come together or not at all. No healing but 2 deaths still gives all three;
// rescues alone give none, since they aren't part of the test.
void add_healing(std::vector<RecapLine>& lines, SideTally const& tally)
{
    double const healing = tally.sums[TallyKey::healing];
    double const deaths = tally.sums[TallyKey::deaths];
    if (healing <= 0 && deaths <= 0)
        return;
    lines.push_back({"Vos soins", short_number(healing), Ink::heal});
    lines.push_back({"Sauvetages", count_text(tally.sums[TallyKey::rescues]), Ink::heal});
    lines.push_back({"Héros à terre", count_text(deaths), Ink::danger});
}

// Sums of zero leave no line. That is how trial_ends keeps gold and experience off its card: it
// sets them to 0 first.
void add_earnings(std::vector<RecapLine>& lines, SideTally const& tally)
{
    auto const add = [&](Text label, TallyKey key, Ink ink) {
        if (double const sum = tally.sums[key]; sum > 0)
            lines.push_back({label, "+" + short_number(sum), ink});
    };
    add("Or", TallyKey::gold, Ink::gold);
    add("XP", TallyKey::xp, Ink::heal);
    add("Éclats d'âme", TallyKey::shards, Ink::shard);
    add("Perles de lune", TallyKey::pearls, Ink::pearl);
    if (!tally.items.empty())
        lines.push_back({"Armes", "+" + std::to_string(tally.items.size())});
    if (double const gold = tally.sums[TallyKey::sold_gold]; gold > 0)
        lines.push_back({"Armes vendues (sac plein)", fill("+%s or", {Amount{gold}}), Ink::soft});
}

// The record handed in is never below what the state knows, and may already count this attempt, so
// equality announces a new record. An attempt of 12 with a record of 12 is new; 9 with a record of
// 12 names wave 12; 0 with 0 says nothing of records. The sentence about the shards follows in
// each case.
std::string trial_words(SideRunResult const& result, int record)
{
    std::string words;
    if (result.attempt > 0 && result.attempt >= record)
        words = Words{"Nouveau record de la semaine !"}.str() + ' ';
    else if (record > 0)
        words = fill("Record de la semaine : vague %d.", {record}) + ' ';
    return words +
        Words{
            result.cause == SideRunResult::Cause::week
                ? Text{"Votre record est définitif : les éclats arrivent dès que le classement final est publié."}
                : "Les éclats arrivent à la clôture de la semaine, selon votre rang final."}
            .str();
}

// The default covers an attempt that the player ended.
Text trial_title(SideRunResult::Cause cause)
{
    switch (cause) {
    case SideRunResult::Cause::wipe: return "Groupe vaincu";
    case SideRunResult::Cause::week: return "Semaine close";
    default: return "Épreuve terminée";
    }
}

} // namespace

// Each line has its own condition, so an empty result is possible, and figures then writes that
// there was no reward. The healer's line is left out if the class isn't known, and a level below 1
// is shown as 1.
std::vector<RecapLine> recap_lines(SideRunResult const& result)
{
    SideTally const& tally = result.tally;
    std::vector<RecapLine> lines;
    if (tally.floors > 0)
        lines.push_back({"Étages vaincus", fill("%d / %d", {tally.floors, DUNGEON_FLOOR_COUNT})});
    // The value is left empty on purpose: figures puts the seals there.
    if (!tally.grades.empty())
        lines.push_back({"Notes de soin"});
    if (tally.best_wave > 0)
        lines.push_back({"Vagues franchies", std::to_string(tally.best_wave)});
    if (HealerClass const* const healer = find_class(result.healer_class))
        lines.push_back({"Soigneur", fill("%s · niv. %d", {healer->name, std::max(1, result.healer_level)})});
    add_healing(lines, tally);
    add_earnings(lines, tally);
    return lines;
}

// A duo is measured by how long it held, a raid by what is left of the monster. Time held is
// rounded down, so 59.7 seconds count as 59, while a raid's time goes to the nearest second and
// gives 60.
std::vector<RecapLine> raid_lines(RaidTally const& tally)
{
    RaidReport const& report = tally.report;
    std::vector<RecapLine> lines;
    if (report.duo)
        lines = {
            {"Temps tenu", clock_text(std::floor(report.seconds))},
            {"Palier atteint", std::to_string(std::max(1, report.stage)), Ink::danger}};
    else
        lines = {
            {"Temps", clock_text(std::round(report.seconds))},
            {fill("%s", {enemy_name({raid_monster().id})}),
             report.won ? Words{"Vaincu"}.str() : fill("%d %% de PV restants", {whole_percent(report.monster_left)}),
             Ink::danger},
            {"Combattants debout", fill("%d / 4", {report.fighters_alive})}};
    lines.push_back({"Vos soins", short_number(tally.healing), Ink::heal});
    // What counts is whether the figure is there, not its size: a mate who healed 0 still gets a
    // line.
    if (tally.mate_healing)
        lines.push_back({fill("Soins de %s", {tally.mate}), short_number(*tally.mate_healing), Ink::heal});
    if (tally.pearls > 0)
        lines.push_back({"Perles de lune", fill("+%d", {tally.pearls}), Ink::pearl});
    return lines;
}

// The handlers and the timer keep a pointer to this object, so it must stay where it was built for
// as long as they can fire.
RunRecap::RunRecap(Game& game) : game_{game}
{
    connections_ = {
        game.state.events.dungeon_finished.connect([this](SideRunResult const& result) { dungeon_ends(result); }),
        game.state.events.challenge_finished.connect([this](SideRunResult const& result) { trial_ends(result); }),
        game.state.events.trial_reward_paid.connect([this](RewardPaid const& paid) { trial_pays(paid); }),
        game.state.events.rd_reward_paid.connect([this](RewardPaid const& paid) { deck_pays(paid); }),
    };
    watch_the_week();
}

// An attempt that outlives its week ends with it.
void RunRecap::watch_the_week()
{
    // Each timer fires once and its callback sets the next. The week may stay over for many rounds
    // without a second report, because end_trial returns at once when no attempt is running.
    week_watch_ = game_.stage.after(1, [this] {
        if (game_.state.trial.challenge_week_over())
            end_trial(game_, SideRunResult::Cause::week);
        watch_the_week();
    });
}

// Counts only while the card of the same kind of fight is still there. If it was closed or
// replaced, or a duo's pearls meet a raid's card, nothing is added. Several payments add up.
void RunRecap::raid_pays(bool duo, int pearls)
{
    if (report_ && report_->raid && report_->raid->report.duo == duo)
        report_->raid->pearls += pearls;
}

// The words start as the case without any floor and are replaced when there is more to tell. The
// journal gets the full sentence each time; the card of a victory has no subtitle, as its title
// already says it.
void RunRecap::dungeon_ends(SideRunResult const& result)
{
    int const floors = result.cleared;
    Words title = "Donjon terminé";
    Words words = "Donjon terminé sans victoire : votre clé est conservée.";
    if (result.complete) {
        game_.sounds.play(SoundId::relic);
        title = "Donjon vaincu !";
        words = fill("Donjon vaincu : les %d étages sont tombés !", {DUNGEON_FLOOR_COUNT});
    } else if (floors > 0) {
        words = fill(
            "Donjon terminé : %d étage%s vaincu%s sur %d, récompenses gardées.",
            {floors, plural(floors), agree(plural(floors)), DUNGEON_FLOOR_COUNT});
    }
    game_.journal.log_line(words);
    // The words are moved away here, so the journal line has to come before.
    report_ = {std::move(title), result.complete ? Words{} : std::move(words), result};
}

// Takes its own copy of the result, because it changes the sums before storing them; other
// listeners of the event keep theirs whole.
void RunRecap::trial_ends(SideRunResult result)
{
    int const waves = result.attempt;
    // The larger of the two, so a result that carries an older best can't lower the record that is
    // told.
    int const record = std::max(result.best, game_.state.trial->challenge.best);
    if (result.cause != SideRunResult::Cause::wipe)
        game_.sounds.play(SoundId::level);
    game_.journal.log_line(
        waves > 0
            ? Words{fill(
                  "Épreuve terminée après %d vague%s franchie%s.", {waves, plural(waves), agree(plural(waves))})}
            : "Épreuve terminée sans vague franchie.");
    // Healing, shards and pearls stay in the tally and still get their lines.
    for (TallyKey const spent : {TallyKey::gold, TallyKey::xp, TallyKey::sold_gold})
        result.tally.sums[spent] = 0; // nothing of it comes back
    // The values in braces are evaluated from left to right, so title and words are made before
    // the result is handed over.
    report_ = {trial_title(result.cause), trial_words(result, record), std::move(result)};
}

// An unranked player still gets the message, with place_text supplying the words for it. Pearls
// are named only if there are some.
void RunRecap::trial_pays(RewardPaid const& paid)
{
    std::string const place = place_text(paid.rank, paid.players);
    std::string_view const ending = plural(paid.shards);
    tell_reward(
        paid.pearls > 0 ? fill(
                              "Épreuve de la semaine : %s, +%d éclat%s d'âme et +%d perles de lune.",
                              {place, paid.shards, ending, paid.pearls})
                        : fill("Épreuve de la semaine : %s, +%d éclat%s d'âme.", {place, paid.shards, ending}));
}

void RunRecap::deck_pays(RewardPaid const& paid)
{
    if (paid.pearls > 0) // they are kept for later while the well is closed
        tell_reward(
            fill("Deck de la semaine : %s, +%d perles de lune.", {place_text(paid.rank, paid.players), paid.pearls}));
}

// Leaves the stored report alone, so a card that is open stays as it is.
void RunRecap::tell_reward(Words const& words)
{
    game_.sounds.play(SoundId::level);
    game_.journal.log_line(words);
    game_.toasts.say(words);
}

// The side run's result keeps its defaults, and the raid part decides what show draws. Nothing is
// written to the journal here.
void RunRecap::raid_ends(Words title, Words subtitle, RaidTally tally)
{
    report_ = {.title = std::move(title), .subtitle = std::move(subtitle), .raid = std::move(tally)};
}

// For a raid the result is a default one, so the blocks for kept cards and weapons fall away by
// themselves, and only the choice of figures has to ask which kind of run it was.
void RunRecap::show(Box& screen)
{
    if (!report_)
        return;
    SideRunResult const& result = report_->result;
    Box& card = game_.dialogs.card(screen, report_->title, {});
    Box& content = card.scroll().gap(12);
    // The scene needs a party to draw; without one the card begins with its words.
    if (report_->raid && !report_->raid->ending.party.empty())
        content.add<EndScene>().clipped().show(game_.sprites, report_->raid->ending);
    if (!report_->subtitle.empty())
        content.text(report_->subtitle, LEAD).centred();
    figures(content, report_->raid ? raid_lines(*report_->raid) : recap_lines(result), result.tally.grades);
    if (result.cards != PerId<BoonId, int>{}) {
        heading(content, "Cartes gardées");
        held_cards(content, game_, result.cards);
    }
    weapons(content, game_, result.tally.items);
    // Emptying the report is what closes the card: any() turns false and show returns at once.
    // References into the report, such as result above, are good only while drawing.
    card.button("Continuer", large(MAIN_BUTTON), [this] { report_.reset(); });
    ignore_early_touch(card);
}
