/*
 * Draws the guild's fighters as cards, as small tiles and as a sheet in a dialog, and carries out
 * what is ordered there: a day's training or a change of class. Everything is read from the
 * guild's state in game.online, which must exist. Cards and tiles open the sheet through
 * open_fighter; the sheet leads on to train and, for a leader, to pick_class. Buttons and dialogs
 * hold a slot number rather than a fighter and look him up again when they run, because the state
 * may have changed by then.
 */
#include "screens/guild/fighters.h"

#include "base/date.h"
#include "data/raid.h"
#include "look/marks.h"
#include "look/pips.h"
#include "online/online.h"
#include "player/game_state.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/guild/guild_parts.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/stage.h"
#include "words/numbers.h"

namespace {

constexpr std::size_t NAMES_SHOWN = 3;
constexpr float FOUR_FROM = 1200; // room of the page
constexpr TextStyle NAME{Face::display, 20, Ink::text};

Art medal(FighterId id)
{
    return {to_text(id), "guild"};
}

Art portrait(FighterId id)
{
    // The names stay in a static map, so each is put together once. Entries of a std::map do not
    // move, so a reference to one stays good while others are added.
    static std::map<FighterId, std::string> names;
    std::string& name = names[id];
    if (name.empty())
        name = "portrait_" + std::string{to_text(id)};
    return {name, "guild"};
}

void add_portrait(Box& row, FighterId id, float height, Where where = {})
{
    // Portraits are two wide to three high: a height of 90 gives a width of 60.
    row.picture(portrait(id), height, where).width(height * 2 / 3);
}

// Who trained him today, the player first.
std::string trainers(GuildState const& state, int slot)
{
    std::vector<std::string> names;
    int others = 0;
    if (state.me.trained_slot == slot)
        names.emplace_back(Words{"vous"}.str());
    for (GuildMember const& member : state.members) {
        // The player already stands in the list as "vous"; without this test for member.me he
        // would be named twice.
        if (member.trained_slot != slot || member.me)
            continue;
        // At most three names are written out, "vous" among them. If the player and four members
        // trained him, two members are named and the other two are counted in others.
        if (names.size() < NAMES_SHOWN)
            names.push_back(member.name);
        else
            ++others;
    }
    return others == 0 ? joined(names) : fill("%s et %d autre%s", {joined(names), others, plural(others)});
}

void pips(Box& card, Guild const& guild, GuildFighter const& fighter)
{
    PipBar& bar = card.add<PipBar>();
    // The last argument is the one point that the player's check-in could still add, or 0 when he
    // cannot check in.
    bar.show(fighter.next_cost, fighter.points, guild.can_check_in() ? 1 : 0);
    bar.height(14);
}

void progress_line(Box& card, Guild const& guild, GuildFighter const& fighter)
{
    int const missing = fighter.next_cost - fighter.points;
    // With 4 of 5 points one is missing. The next level is promised only if the player can give
    // that point himself today; otherwise the plain count is shown.
    if (missing == 1 && guild.can_check_in())
        card.text(fill("Un pointage de plus : niveau %d !", {fighter.level + 1}), VALUE).shrinks();
    else
        card.text(
            fill(
                "%d / %d · niveau %d dans %d pointage%s",
                {fighter.points, fighter.next_cost, fighter.level + 1, missing, plural(missing)}),
            CAPTION);
}

void train(Game& game, int slot)
{
    Guild& guild = game.online->guild;
    GuildFighter const* const now = guild.state().fighter(slot);
    // Asked again at the press, not only when the button was drawn: the slot may be empty by now,
    // or the check-in no longer possible.
    if (!now || !guild.can_check_in())
        return;
    // The training is tried out on a copy. Comparing its level with the old one decides between
    // the sound and words of a new level and those of a mere point, while the guild's own state is
    // left to check_in.
    GuildFighter fighter = *now;
    fighter.train();
    bool const rises = fighter.level > now->level;
    Text const name = fighter_def(fighter.id).name;
    game.sounds.play(rises ? SoundId::level : SoundId::buy);
    game.toasts.say(
        rises ? fill("%s passe au niveau %d !", {name, fighter.level})
              : fill(
                    "%s s'entraîne : %d / %d vers le niveau %d.",
                    {name, fighter.points, fighter.next_cost, fighter.level + 1}));
    // Comes last, because the copy and the comparison above need the fighter as he was before this
    // check-in.
    guild.check_in(slot);
}

// The sheet of one fighter

void strengths(Box& card, GuildFighter const& fighter)
{
    FighterStats const now = guild_fighter_stats(fighter.id, fighter.level);
    FighterStats const next = guild_fighter_stats(fighter.id, fighter.level + 1);
    // Three columns: the name of the strength, its value now and its value one level higher. The
    // blank text fills the first cell of the heading; without it both level headings would slip
    // one column to the left.
    Box& table = card.grid(3).gap(4);
    table.text(std::string{NO_BREAK_SPACE}, CAPTION); // above their names
    table.text(fill("Niv. %d", {fighter.level}), CAPTION).right();
    table.text(fill("Niv. %d", {fighter.level + 1}), CAPTION).right();
    struct Row {
        Text name;
        std::string now;
        std::string next;
    };
    for (Row const& line : {
             Row{"PV", short_number(now.hp), short_number(next.hp)},
             Row{"Dégâts/s", decimal(now.dps), decimal(next.dps)},
             Row{"Armure", percent_fine_text(now.armor), percent_fine_text(next.armor)},
         }) {
        table.text(line.name, DETAIL);
        table.text(line.now, VALUE).ink(Ink::text).right();
        table.text(line.next, VALUE).ink(Ink::heal).right();
    }
    card.text(
        fill(
            "Chaque niveau : +%s de PV, +%s de dégâts, +%s d'armure.",
            {percent_text(GUILD_FIGHTER_LEVEL_HP), percent_text(GUILD_FIGHTER_LEVEL_DPS),
             percent_fine_text(GUILD_FIGHTER_LEVEL_ARMOR)}),
        CAPTION);
}

void pick_class(Game& game, int slot)
{
    game.dialogs.open("Changer de classe", [&game, slot](Box& card, Action const& close) {
        GuildState const& state = game.online->guild.state();
        GuildFighter const* const fighter = state.fighter(slot);
        // With nobody in the slot there is nothing to choose. The closing is handed to stage.later
        // instead of being done here, where the card is still being built.
        if (!fighter)
            return game.stage.later(close);
        int const days = state.rules.class_change_days;
        card.text(
            fill(
                "Le combattant reste au niveau %d. Sa classe ne change qu'une fois tous les %d jours.",
                {fighter->level, days}),
            DETAIL);
        Box& choices = card.scroll().gap(8);
        for (Fighter const& choice : guild_fighters()) {
            // A class that already stands in any slot is left out, the fighter's own included, so
            // the team cannot be given the same class twice from here.
            bool const is_here =
                std::any_of(state.fighters.begin(), state.fighters.end(), [&choice](GuildFighter const& each) {
                    return each.id == choice.id;
                });
            if (is_here)
                continue;
            Box& row = choices.key(choice.id).row(STRIP).gap(12);
            add_portrait(row, choice.id, 72);
            Box& texts = row.column().gap(0).grow();
            texts.text(choice.name, NAME);
            texts.text(choice.title, CAPTION).ink(Ink::gold);
            texts.text(choice.desc, CAPTION);
            // Choosing orders nothing yet: it closes this list and asks once more, and only the
            // answer to that question sends the order. The choice is captured by reference, so the
            // fighters from guild_fighters() must outlive both dialogs; the old class's name is
            // taken along by value.
            row.button(
                   "Choisir", ACCENT_BUTTON,
                   [&game, &choice, slot, close, days, now = fighter_def(fighter->id).name] {
                       close();
                       game.dialogs.ask(
                           fill(
                               "Remplacer %s par %s ? Le combattant garde son niveau. Sa classe reste ensuite fixée "
                               "%d jours.",
                               {now, choice.name, days}),
                           [&game, &choice, slot] {
                               // The order carries the new class under this fighter's slot and
                               // touches no other slot.
                               GuildOrder order;
                               order.classes[slot] = choice.id;
                               game.online->guild.order(GuildAct::change_class, order);
                           });
                   })
                .width(110);
        }
        card.button("Annuler", SECOND_BUTTON, close);
    });
}

void change_class_part(Box& card, Game& game, GuildFighter const& fighter, Action const& close)
{
    Guild const& guild = game.online->guild;
    int const days = guild.state().rules.class_change_days;
    // Seconds until the class may change again. If the rule is 7 days and the last change was 2
    // days ago, 5 days' worth of seconds remain. A changed_at of 0 means no wait, and a term that
    // has run out is held at 0 instead of going negative.
    double const wait =
        fighter.changed_at > 0 ? std::max(0.0, fighter.changed_at + days * DAY_SECONDS - game.state.clock.now()) : 0;
    card.button(
            "Changer de classe", SECOND_BUTTON,
            [&game, close, slot = fighter.slot] {
                close();
                pick_class(game, slot);
            })
        .enabled(wait <= 0);
    // From one day upwards the wait is rounded up to whole days, so a day and a half reads "2 j";
    // a shorter wait is written by duration_text. Rounding down would promise the change too
    // early.
    if (wait <= 0)
        card.text(fill("Le combattant garde son niveau. Sa classe reste ensuite fixée %d jours.", {days}), CAPTION);
    else
        card.text(
            fill(
                "Nouvelle classe possible dans %s.",
                {wait >= DAY_SECONDS ? fill("%d j", {std::ceil(wait / DAY_SECONDS)}) : duration_text(wait)}),
            CAPTION);
}

void fighter_card(Box& team, Game& game, GuildFighter const& fighter)
{
    Guild const& guild = game.online->guild;
    GuildState const& state = guild.state();
    Fighter const& def = fighter_def(fighter.id);
    // True only for the fighter to whom the player's own check-in of today went; training by other
    // members shows in the line of names instead.
    bool const trained = state.me.checked_in && state.me.trained_slot == fighter.slot;
    // True when a single point from this player would complete the level, as with 4 of 5.
    bool const almost = guild.can_check_in() && fighter.points + 1 >= fighter.next_cost;
    // The player's own training is tested first, so its colour wins over that of a level within
    // reach.
    Box& card = guild_card(team.key(fighter.slot), trained ? Paint{Ink::heal} : almost ? Paint{Ink::gold} : Paint{});
    card.name(to_text(fighter.id)).gap(8);

    Box& head = card.row().gap(10);
    head.on_press([&game, slot = fighter.slot] { open_fighter(game, slot); }).sound(SoundId::tap).hand();
    add_portrait(head, def.id, 90);
    Box& texts = head.column().gap(0).grow();
    texts.text(def.name, NAME).shrinks();
    texts.text(fill("Niv. %d", {fighter.level}), VALUE).flashes();
    texts.text(def.title, CAPTION);
    pips(card, guild, fighter);
    progress_line(card, guild, fighter);
    if (std::string const names = trainers(state, fighter.slot); !names.empty())
        card.text(fill("Aujourd'hui : %s", {names}), CAPTION).ink(Ink::heal);
    card.space();
    // There are three endings: the button while the player can check in, a check mark on the
    // fighter he trained, and nothing on the others.
    if (guild.can_check_in()) {
        // The button itself is silent because train plays a sound of its own, which depends on
        // whether a level is gained.
        card.button("Entraîner", silent(compact(MAIN_BUTTON)), [&game, slot = fighter.slot] { train(game, slot); })
            .name("train");
    } else if (trained) {
        Box& done = card.row().gap(6);
        done.comes({.zoom = 1.3f, .seconds = 0.3f, .curve = Curve::overshoot});
        done.add<CheckMark>().look(20, Ink::heal);
        done.text("Entraîné aujourd'hui", VALUE).ink(Ink::heal).shrinks().grow();
    }
}

} // namespace

void open_fighter(Game& game, int slot)
{
    GuildFighter const* const opened = game.online->guild.state().fighter(slot);
    if (!opened)
        return;
    // The title names the class he has when the sheet opens. The body looks the slot up anew and
    // closes the sheet if nobody stands there.
    game.dialogs.open(fighter_def(opened->id).name, [&game, slot](Box& card, Action const& close) {
        Guild const& guild = game.online->guild;
        GuildFighter const* const fighter = guild.state().fighter(slot);
        if (!fighter)
            return game.stage.later(close);
        Fighter const& def = fighter_def(fighter->id);
        Box& sheet = card.scroll().gap(10); // windows may be low
        Box& head = sheet.row().gap(16);
        add_portrait(head, def.id, 168);
        Box& texts = head.column().gap(4).grow();
        Box& rank = texts.row().gap(8);
        rank.picture(medal(def.id), 32);
        rank.text(fill("Niv. %d", {fighter->level}), STATUS).ink(Ink::gold);
        texts.text(def.title, CAPTION);
        texts.text(def.desc, DETAIL);
        strengths(sheet, *fighter);
        sheet.text("Entraînement", SUBHEAD);
        pips(sheet, guild, *fighter);
        progress_line(sheet, guild, *fighter);
        if (std::string const names = trainers(guild.state(), slot); !names.empty())
            sheet.text(fill("Aujourd'hui : %s", {names}), CAPTION).ink(Ink::heal);
        if (guild.can_check_in())
            sheet.button("Entraîner", silent(MAIN_BUTTON), [&game, slot, close] {
                close();
                train(game, slot);
            });
        // Only a leader gets the part that changes the class; it receives close because its button
        // shuts this sheet before the list of classes opens.
        if (guild.leads())
            change_class_part(sheet, game, *fighter, close);
        // Put on the card and not in the scrolled sheet, so it stays in reach however long the
        // sheet is.
        card.button("Fermer", SECOND_BUTTON, close);
    });
}

void fighter_cards(Box& page, Game& game)
{
    // Four cards stand side by side from 1200 of room on; below that they go two by two.
    Box& team = page.grid(game.room.page >= FOUR_FROM ? 4 : 2).gap(10);
    for (GuildFighter const& fighter : game.online->guild.state().fighters)
        fighter_card(team, game, fighter);
}

void fighter_tiles(Box& box, Game& game)
{
    Box& team = box.grid(4).gap(8);
    for (GuildFighter const& fighter : game.online->guild.state().fighters) {
        // The key is the slot, which stays the same when the fighter in it changes class.
        Box& tile = guild_card(team.key(fighter.slot)).gap(2);
        // Tiles have no training button of their own; the sheet that opens here has one.
        tile.on_press([&game, slot = fighter.slot] { open_fighter(game, slot); }).sound(SoundId::tap).hand();
        tile.picture(medal(fighter.id), 44).align(Align::centre);
        tile.text(fighter_def(fighter.id).name, {Face::bold, 16}).centred().shrinks(11);
        tile.text(fill("Niv. %d", {fighter.level}), VALUE).centred();
    }
}

std::string fighter_name(GuildState const& state, int slot)
{
    GuildFighter const* const fighter = state.fighter(slot);
    return fighter ? std::string{fighter_def(fighter->id).name.str()} : std::string{};
}
