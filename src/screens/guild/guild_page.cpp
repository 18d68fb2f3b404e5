// The guild's hall: the day's check-in, the fighters whom it trains, the week's goal and the bonuses that run.
#include "look/marks.h"
#include "look/pips.h"
#include "online/online.h"
#include "player/calendar.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "screens/guild/fighters.h"
#include "screens/guild/guild_parts.h"
#include "screens/guild/raid_card.h"
#include "screens/guild/treasury.h"
#include "screens/navigation.h"
#include "screens/pages.h"
#include "words/numbers.h"

namespace {

constexpr TextStyle TITLE{Face::display, 22, Ink::text, true};

void next_day(Box& card, Game const& game)
{
    card.text(fill("Prochain pointage dans %s.", {duration_text(daily_seconds_left(game.state.clock))}), CAPTION);
}

void own_check_in(Box& card, Game const& game)
{
    Guild const& guild = game.online->guild;
    GuildState const& state = guild.state();
    // Tested first, because a false can_check_in is read below as a first day in the guild; a
    // player who has checked in must not be welcomed as a newcomer.
    if (state.me.checked_in) {
        Box& row = card.row();
        Box& texts = row.column().gap(2).grow();
        texts.text("Pointé aujourd'hui", TITLE).ink(Ink::heal);
        // If the trained slot is empty by now, the title and the time until the next check-in
        // stand alone.
        if (GuildFighter const* const trained = state.fighter(state.me.trained_slot)) {
            // A new level starts again at 0 points, so 0 after a training is read as a level just
            // gained; any other number means that only a point was added.
            std::string const name = fighter_name(state, trained->slot);
            texts.text(
                trained->points == 0 ? fill("%s a gagné un point et passe au niveau %d.", {name, trained->level})
                                     : fill("%s a gagné un point d'entraînement.", {name}),
                DETAIL);
        }
        next_day(texts, game);
        row.add<CheckMark>().look(34, Ink::heal);
    } else if (!guild.can_check_in()) {
        card.text("Pointage dès demain", TITLE);
        card.text("Bienvenue dans la guilde. Le pointage ouvre le lendemain de votre arrivée.", DETAIL);
        next_day(card, game);
    } else {
        int const shards = state.rules.checkin_shards;
        card.text("Entraînez un combattant", TITLE);
        card.text(
            fill(
                "Un pointage par jour. Le combattant choisi gagne un point et vous recevez %d éclat%s d'âme à minuit "
                "(UTC).",
                {shards, plural(shards)}),
            DETAIL);
    }
}

// How many of the guild came today, and what that is worth to everybody.
void tally(Box& card, Guild const& guild)
{
    GuildState const& state = guild.state();
    // At least 1, so that the bounds of the clamp below stay in order even for a guild without
    // members in its state.
    int const all = std::max(1, state.size());
    // Held to the size of the guild, so the line cannot read 6/5.
    int const done = std::min(state.today.checkins, all);
    // The number of check-ins from which the bonus counts; if none is given, the whole guild must
    // come. With 10 members and a full_from of 8, 7 check-ins leave one to go. A full_from of 12
    // would be cut to 10, so the bonus stays within reach.
    int const full = std::clamp(state.today.full_from.value_or(all), 1, all);
    bool const reached = done >= full;
    int const usual = state.rules.checkin_shards;
    // What a check-in is worth once the bonus is reached: 5 usual shards and a bonus of 3 would
    // make 8 for each.
    int const more = usual + state.rules.full_bonus_shards;
    Box& row = card.row();
    row.text("La guilde aujourd'hui", BODY).grow();
    row.text(fill("%d/%d pointages", {done, all}), VALUE).ink(reached ? Ink::heal : Ink::gold).flashes();
    PipBar& bar = card.add<PipBar>();
    bar.show(all, done);
    // Marks the pip that completes the bonus. Pips are counted from 0 here, so for 8 check-ins it
    // is number 7.
    bar.ring(full - 1).paints(reached ? Ink::heal_fill : Ink::gold_fill).height(12);
    if (reached)
        card.text(fill("Bonus atteint. Chaque pointage du jour rapporte %d éclats.", {more}), DETAIL).ink(Ink::heal);
    else if (state.me.checked_in || guild.can_check_in()) // on a guild's first day nobody can
        card.text(
            fill(
                "Encore %d pointage%s pour le bonus. Chacun touchera alors %d éclats au lieu de %d.",
                {full - done, plural(full - done), more, usual}),
            DETAIL);
}

void check_in(Box& box, Game const& game)
{
    Guild const& guild = game.online->guild;
    // The card is lit by the player's own check-in, while the bar in it takes its colour from the
    // guild's bonus.
    Box& card =
        guild_card(section(box, "Pointage du jour"), guild.state().me.checked_in ? Paint{Ink::heal} : Paint{});
    own_check_in(card, game);
    tally(card, guild);
}

void team(Box& page, Game& game)
{
    Box& part = section(page, "L'équipe de la guilde");
    // Only a leader reads about changing a class, because the sheet offers the change to leaders
    // alone.
    part.text(
        game.online->guild.leads()
            ? Text{"Touchez un portrait pour voir les forces d'un combattant ou changer sa classe."}
            : "Touchez un portrait pour voir les forces d'un combattant.",
        CAPTION);
    fighter_cards(part, game);
}

// The week's goal

void tiers(Box& card, GuildObjective const& goal)
{
    Box& row = card.row().gap(10);
    for (GuildObjective::Tier const& tier : goal.tiers) {
        // The colour follows the guild's total, the check mark follows claimed alone, so a tier
        // can be reached without bearing the mark.
        bool const reached = goal.total >= tier.at;
        Paint const ink = reached ? Ink::heal : Ink::soft;
        Box& pill =
            row.row({.inside = {12, 5, 12, 5}, .fill = ink, .radius = 14, .tint = grey(1, 0.18f)}).gap(6).grow();
        pill.pack(Align::centre);
        if (tier.claimed)
            pill.add<CheckMark>().look(16, Ink::heal);
        pill.text(short_number(tier.at), {Face::bold, 17}).ink(ink);
        pill.picture({"icon_shard"}, 22);
        pill.text(fill("+%d", {tier.shards}), {Face::bold, 17}).ink(Ink::shard);
    }
}

void claim(Box& card, Game& game, GuildObjective const& goal)
{
    Guild& guild = game.online->guild;
    int const shards = guild.shards_waiting();
    // Shards that wait during a side run are only announced, without a button. Outside one the
    // button appears, disabled while a claim is under way so that it is not sent twice. With
    // nothing waiting, a player without a wave of his own is told what he lacks, provided the
    // guild has passed some.
    if (shards > 0 && game.state.waves.side_run_active())
        card.text(
            fill("+%d éclat%s à toucher une fois l'épreuve ou le donjon terminé.", {shards, plural(shards)}), DETAIL);
    else if (shards > 0)
        card.button(
                fill("Récupérer · +%d éclat%s", {shards, plural(shards)}), MAIN_BUTTON,
                [&guild] { guild.claim_objective(); })
            .enabled(!guild.is_claiming());
    else if (goal.mine <= 0 && goal.total > 0)
        card.text("Franchissez une vague de l'aventure cette semaine pour toucher les paliers atteints.", CAPTION);
}

void objective(Box& page, Game& game, GuildObjective const& goal)
{
    bool const done = goal.total >= goal.goal;
    std::string const all = short_number(goal.goal);
    Box& card = guild_card(section(page, "Objectif de la semaine"), done ? Paint{Ink::heal} : Paint{});
    Box& head = card.row();
    head.text(fill("Franchir %s vagues ensemble", {all}), TITLE).grow();
    // The total is held to the goal, so 230 of 200 waves still reads 200 / 200.
    head.text(fill("%s / %s", {short_number(std::min(goal.total, goal.goal)), all}), VALUE)
        .ink(done ? Ink::heal : Ink::gold);
    // Divided as a double: 150 of 200 waves gives 0.75, where whole-number division would give 0.
    card.bar(static_cast<double>(goal.total) / goal.goal, done ? Ink::heal_fill : Ink::gold_fill)
        .framed(TRACK, FILLING)
        .height(18);
    tiers(card, goal);

    std::string people = fill("Vous : %s vague%s cette semaine", {short_number(goal.mine), plural(goal.mine)});
    std::vector<std::string> leaders;
    for (GuildObjective::Leader const& leader : goal.top)
        leaders.push_back(leader.name + " " + short_number(leader.waves));
    // Without leaders the line ends after the player's own waves.
    if (!leaders.empty())
        people += " · " + fill("en tête : %s", {joined(leaders)});
    card.text(people, CAPTION);
    claim(card, game, goal);

    // The clock can pass ends_at before a new goal has arrived; the time left then stays at 0
    // instead of going negative.
    std::string end =
        fill("Nouvel objectif dans %s.", {days_left_text(std::max(0.0, goal.ends_at - game.state.clock.now()))});
    // A goal that pays no blasons says nothing of them; otherwise the words tell whether they are
    // earned or still to be won.
    if (goal.blasons > 0)
        end += " " +
            fill(done ? Text{"Objectif atteint : +%d blasons au trésor."} : "Atteint, il verse %d blasons au trésor.",
                 {goal.blasons});
    card.text(end, CAPTION);
}

void guild_page(Box& page, Game& game)
{
    // Must come first: it returns false when there is no online half or no guild, after showing
    // what stands there instead. Everything below uses game.online without asking again.
    if (!guild_head(page, game))
        return;
    bool const wide = game.room.columns > 1;
    // With two columns the raid stands beside the check-in. With one it waits until after the
    // team, so the fighters to train follow the check-in directly.
    if (wide) {
        Box& pair = side_by_side(page, game);
        check_in(pair, game);
        raid_card(section(pair, "Le raid"), game, true);
    } else {
        check_in(page, game);
    }
    team(page, game);
    if (!wide)
        raid_card(section(page, "Le raid"), game, true);
    if (std::optional<GuildObjective> const& goal = game.online->guild.state().objective)
        objective(page, game, *goal);
    running_buffs(page, game);
}

} // namespace

Page const GUILD_PAGE{
    .name = "Accueil",
    .icon = {"icon_guild"},
    .place = Place::guild,
    .columns = 2,
    .show = guild_page,
    .notice = [](Game const& game) { return Notice{game.online && game.online->guild.notice_due()}; },
    .marked = [](Game const& game) { return game.online && game.online->guild.can_check_in(); },
};
