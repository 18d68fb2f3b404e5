/*
 * Builds the bar above a fight: a medal with the wave or the time left, a title, the purse, and
 * the track and level below. fight_header chooses between three shapes: mirrored fights show the
 * boss instead of the player's progress, a folded bar keeps one line and a thin strip of
 * experience, and the open one shows everything. header_title and zone_rule_text read the same
 * fight and put into words where it takes place and which rules hold there.
 */
#include "screens/fight_header.h"

#include "base/date.h"
#include "battle/wave_track.h"
#include "combat/combat.h"
#include "data/dungeon.h"
#include "data/raid.h"
#include "look/marks.h"
#include "look/sprites.h"
#include "player/game_state.h"
#include "screens/boost_bar.h"
#include "screens/game.h"
#include "screens/toasts.h"
#include "screens/wave_flags.h"
#include "screens/zone_map.h"
#include "stage/sound.h"
#include "words/lists.h"
#include "words/numbers.h"

#include <numbers>

namespace {

constexpr float PURSE_HEIGHT = 50; // also before there is a second line: nothing moves when the first talent comes

constexpr ButtonStyle FOLD{
    .pressed = {.fill = Colour{1, 1, 1, 0.12f}, .radius = 24},
    .text = VALUE,
};

// The number of the wave on a red seal.
class WaveMedal : public With<WaveMedal> {
public:
    // Takes all it needs for drawing, since draw sees nothing of the fight. The size follows from
    // small alone.
    void show(std::string number, Text caption, bool small)
    {
        number_ = std::move(number);
        caption_ = caption.str();
        small_ = small;
    }

protected:
    Widths content_widths() const override { return {side(), side()}; }
    float content_height(float) const override { return side(); }
    void draw(Canvas& canvas) override
    {
        Point const middle = rect().middle();
        // The discs are measured for a side of 84. At 48 the unit is about 0.57, and the outer
        // radius of 42 becomes 24, just half the side.
        float const unit = side() / 84;
        canvas.disc(middle, 42 * unit, canvas.ink(Ink::dark));
        canvas.disc(middle, 40 * unit, canvas.ink(Ink::badge_rim));
        canvas.disc(middle, 36 * unit, rgb(0x5a1f26));
        canvas.disc(middle, 34 * unit, rgb(0x8d3540));
        std::size_t const longest = small_ ? 2 : 3; // in large figures
        // Longer numbers get smaller figures: in the large medal 250 is drawn at 28 and 1000 at
        // 22. In the small one 12 gets 28 * 0.7 = 19.6 and 100 gets 15.4.
        float const size = number_.size() <= longest ? 28 : 22;
        // The small medal has no room for the caption and shows the number alone.
        if (small_)
            return canvas.words(
                around(middle, 60 * unit, 30 * unit), number_,
                {Face::bold, size * 0.7f, Ink::light, false, 2, Ink::dark}, canvas.ink(Ink::light));
        // These measures are not scaled, because only the large medal gets here and its unit is 1.
        canvas.words(
            around(middle - Point{0, 15}, 62, 20), caption_, {Face::bold, 18, Ink::light, false, 2, Ink::dark},
            canvas.ink(Ink::badge_rim));
        canvas.words(
            around(middle + Point{0, 10}, 66, 30), number_, {Face::bold, size, Ink::light, false, 3, Ink::dark},
            canvas.ink(Ink::light));
    }

private:
    float side() const { return small_ ? 48 : 84; }

    std::string number_;
    std::string caption_;
    bool small_ = false;
};

// Raids and duos run against the clock.
void show_where(WaveMedal& medal, Combat const& fight, bool small)
{
    // The duo is asked before the raid, which takes all other mirrored fights. The raid's seconds
    // are rounded up, so its clock shows 0 only when no time is left.
    if (fight.mirrored && fight.duo_active())
        medal.show(clock_text(fight.duo_seconds()), "Duo", small);
    else if (fight.mirrored)
        medal.show(clock_text(std::ceil(fight.raid_left)), "Raid", small);
    else
        medal.show(
            std::to_string(fight.current_wave), fight.player.dungeon.dungeon_active() ? Text{"Étage"} : "Vague",
            small);
}

// Empty for a rule without a name; tell_rule then stays silent.
std::string duo_rule_text(Combat const& fight)
{
    DuoRule const& rule = duo_rule(fight.raid.rule);
    return rule.name.empty() ? std::string{}
                             : colon(rule.name.str(), fight.player.trial.duo_rule_desc(rule, fight.seat_at(0).plays));
}

void tell_rule(Game& game)
{
    std::string const rule = game.fight.mirrored ? duo_rule_text(game.fight) : zone_rule_text(game.fight);
    // While the same words still wait among the toasts, another touch adds neither a sound nor a
    // second toast.
    if (rule.empty() || game.toasts.waits(rule))
        return;
    game.sounds.play(SoundId::tap);
    game.toasts.say(rule);
}

void purse(Box& title, GameState const& state)
{
    Box& column = title.column().gap(0).height(PURSE_HEIGHT).pack(Align::centre);
    Box& gold = column.row().gap(6).align(Align::end);
    gold.picture({"icon_coin"}, 26);
    gold.text(short_number(state.purse->gold), SUBHEAD);
    int const talents = state.talents.talent_points_left();
    // Shards show even at zero once there has been an ascension; before that, only when some are
    // owned.
    bool const has_shards = state.purse->shards > 0 || state.ascension->ascensions > 0;
    // The second line is left out, but the column keeps its height.
    if (!has_shards && talents == 0)
        return;
    Box& rest = column.row().gap(4).align(Align::end);
    if (has_shards) {
        rest.picture({"icon_shard"}, 18);
        rest.text(count_text(state.purse->shards), VALUE).ink(Ink::shard);
    }
    if (talents > 0) {
        rest.picture({"icon_xp"}, 18);
        rest.text(std::to_string(talents), VALUE);
    }
}

WaveTrack& wave_track(Box& place, Game& game)
{
    GameState const& state = game.state;
    // Outside the dungeon the track is given 0 floors.
    int const floors = state.dungeon.dungeon_active() ? static_cast<int>(dungeon_floors().size()) : 0;
    WaveTrack& track = place.add<WaveTrack>();
    track.height(36); // not less, where room is scarce
    track.show(game.sprites.portrait(state.looks.healer_look_folder()), game.fight.current_wave, floors);
    wave_flags(track, game);
    return track;
}

void level_row(Box& info, Game& game)
{
    Healer const& healer = game.state.healer;
    Box& level = info.row();
    level.picture({"icon_xp"}, 24);
    level.text(fill("Niv. %d", {healer->healer_level}), VALUE).ink(Ink::text);
    Bar& bar = level.bar(healer->healer_xp / healer.xp_to_next(), Ink::xp).framed(TRACK, FILLING);
    bar.height(26).grow();
    // What was earned is rounded down and what is needed up, so the text never looks full too
    // early: 99.6 of 99.8 reads 99 / 100.
    bar.text(fill("%s / %s", {Amount{std::floor(healer->healer_xp)}, Amount{std::ceil(healer.xp_to_next())}}), TAG)
        .centred()
        .cover();
    if (game.state.settings.on(Switch::server_clock_shown)) {
        // Minutes since midnight: 50000 s into the day make 833, shown as 13:53.
        auto const minutes = static_cast<int>(std::fmod(game.state.clock.now(), DAY_SECONDS) / 60);
        level.text(fill("%02d:%02d UTC", {minutes / 60, minutes % 60}), CAPTION);
    }
    boost_bar(level, game);
}

// How much is left of the boss; between those of a duo, its rule.
void boss_row(Box& info, Combat const& fight)
{
    // Only the first boss gets a bar, and the return keeps the duo's rule from showing beside it.
    for (EnemyUnit const& enemy : fight.enemies) {
        if (!enemy.boss)
            continue;
        // The floor of 1 keeps a boss without a maximum from dividing by zero.
        Bar& bar = info.bar(enemy.hp / std::max(1.0, enemy.max_hp), Ink::enemy).framed(TRACK, FILLING).glides();
        bar.height(32).text(fill("%s / %s", {Amount{enemy.hp}, Amount{enemy.max_hp}}), TAG).centred().cover();
        return;
    }
    if (fight.duo_active())
        info.text(duo_rule_text(fight), CAPTION).lines(2);
}

void fold_button(Box& title, Game& game, bool folded)
{
    // The button carries the state it was drawn with and sets the opposite.
    Button& fold = title.button(FOLD, [&game, folded] {
        game.state.settings.set(Switch::header_folded, !folded);
        game.state.save_soon();
    });
    fold.name("fold_header").width(48).height(34).tip(folded ? Text{"Déplier l'en-tête"} : "Replier l'en-tête");
    // Half a turn points the same chevron the other way.
    fold.picture({"icon_chevron"}, 26).turn(folded ? std::numbers::pi_v<float> : 0, 0.2f).align(Align::centre);
}

} // namespace

// The order of building is the order on the screen, and the early returns cut it short, so a part
// added at the end shows only in the open bar.
void fight_header(Box& page, Game& game, ZoneMap& map)
{
    GameState const& state = game.state;
    bool const low = game.room.low; // there is no room for more than one line
    // A low room folds the bar without touching the setting, so the player's choice holds again
    // once there is height.
    bool const folded = low || state.settings.on(Switch::header_folded);
    Box& bar = page.row(PANEL).gap(14);
    // A touch anywhere on the bar tells the rule of the place.
    bar.on_down([&game] { tell_rule(game); });

    WaveMedal& medal = bar.add<WaveMedal>();
    show_where(medal, game.fight, folded);
    // The map is held by reference and has to outlive the medal.
    medal.on_press([&game, &map] { map.turn(game); })
        .sound(SoundId::tap)
        .tip("La carte : où aller")
        .name("wave_medal");

    Box& info = bar.column().gap(4).grow();
    Box& title = info.row();
    HeaderTitle const where = header_title(game.fight);
    title.text(where.words, ROW_TITLE).ink(where.ink).lines(1).shrinks().grow();
    // Mirrored fights end here: neither purse, track, level nor fold button belongs to them.
    if (game.fight.mirrored)
        return boss_row(info, game.fight);
    // The track takes what the other parts leave: 260 on a page 1000 wide, and 320 at most, from
    // 1060 on.
    if (low && game.room.wide) // a phone on its side has room for its flags here
        wave_track(title, game).width(std::min(320.0f, game.room.page - 740));
    // The open bar has its boosts in level_row; here they would show twice.
    if (folded)
        boost_bar(title, game);
    purse(title, state);
    // In a low room the button could change the setting but not the bar, so it is left out.
    if (!low)
        fold_button(title, game, folded);
    if (folded) {
        // A thin strip of experience stands in for both the track and the level row.
        info.bar(state.healer->healer_xp / state.healer.xp_to_next(), Ink::gold_fill).height(4);
        return;
    }
    wave_track(info, game);
    level_row(info, game);
}

// The first case that fits gives the title, so the order is the ranking: mirrored fights, dungeon,
// trial, boss, staying in place, event, and last the plain zone. A boss wave on which the player
// stays therefore reads as a boss.
HeaderTitle header_title(Combat const& fight)
{
    GameState const& state = fight.player;
    int const wave = fight.current_wave;
    Zone const& zone = state.waves.fight_zone(wave);
    if (fight.mirrored && fight.duo_active())
        return {fill("Défi en duo · Palier %d", {wave}), Ink::danger};
    if (fight.mirrored)
        return {
            fill("Raid de guilde · %s niv. %d", {enemy_name({raid_monster().id}), fight.fight_level}), Ink::danger};
    if (state.dungeon.dungeon_active())
        return {
            fill(
                "Donjon niv. %d · Étage %d/%d · %s",
                {state.dungeon.dungeon_base_wave(), wave, static_cast<int>(dungeon_floors().size()), zone.name}),
            Ink::danger};
    if (state.trial.trial_running())
        return {fill("Épreuve · Vague %d", {wave}), Ink::shard};
    if (is_boss_wave(wave))
        return {fill("BOSS · %s", {zone.name}), Ink::danger};
    if (state.waves->hold_wave)
        return {fill("%s · sur place", {zone.name}), Ink::heal};
    if (fight.wave_event.id != WaveEventId::none)
        return {std::string{fight.wave_event.name.str()}, Ink::gold};
    std::string title{zone.name.str()};
    // Only the plain title names the zone's rule; the other cases leave it to the toast that a
    // touch on the bar brings.
    if (!zone.rule_name.empty())
        title += fill(" (%s)", {zone.rule_name});
    return {title, Ink::text};
}

// Outside the trial this is the zone's rule or a sentence that there is none, so a touch always
// gets an answer. In the trial the week's rule comes first, then the zone's if it has one, then
// the cards.
std::string zone_rule_text(Combat const& fight)
{
    GameState const& state = fight.player;
    // At least wave 1, so a zone is found before the first wave has begun.
    Zone const& zone = state.waves.fight_zone(std::max(1, fight.current_wave));
    bool const has_rule = !zone.rule_name.empty();
    std::string const rule = has_rule ? colon(zone.rule_name.str(), zone.rule_desc.str()) : std::string{};
    if (!state.trial.trial_running())
        return has_rule ? rule : fill("%s : pas de règle spéciale.", {zone.name});

    ChallengeRuleRow const& week = state.trial.challenge_rule();
    std::string text = colon(week.name.str(), state.trial.challenge_rule_desc(week));
    if (has_rule)
        text += "\n" + rule;
    std::string cards;
    // Cards without a copy are passed over; if none is left, the whole line is dropped.
    for (TrialCard const& card : trial_cards())
        if (int const level = state.trial_cards.trial_copies(card.id); level > 0)
            append_part(cards, fill("%s · niv. %d/%d", {card.name, level, TRIAL_CARD_MAX_LEVEL}));
    return cards.empty() ? text : text + "\n" + fill("Cartes : %s", {cards});
}
