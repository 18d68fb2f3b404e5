/*
 * Shows the talents of the healer's spells and lets the player learn, forget, swap or trade their
 * points. A press on a chip goes through press_talent, which opens a question or tells why the
 * talent is out of reach. Changes to talents happen in the callback of such a question, while
 * points are traded directly by a button. The rules themselves lie with the Talents object: its
 * calls can refuse, and the answer decides which sound and message follow.
 */
#include "screens/altar/talents.h"

#include "look/figures.h"
#include "look/marks.h"
#include "player/game_state.h"
#include "screens/altar/builds_sheet.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "words/lists.h"

namespace {

// Looks among the talents of the healer's present class; an id that is not there gives an empty
// text.
Text name_of(Game const& game, TalentId id)
{
    Talent const* const talent = find_class_talent(game.state.healer->healer_class, id);
    return talent ? talent->name : Text{};
}

// Counts from the total of points, not from those still free. With 3 points in all and 5 levels to
// a point, the next would come at (3 + 1) * 5 + 1 = 21.
int next_point_level(Talents const& talents)
{
    return (talents.talent_points_total() + 1) * TALENT_LEVELS_PER_POINT + 1;
}

// Runs once the question is answered, so learn_talent has the last word. A refusal is heard but
// brings no message.
void learn(Game& game, Talent const& talent)
{
    if (!game.state.talents.learn_talent(talent.id))
        return game.sounds.play(SoundId::fail);
    game.sounds.play(SoundId::buy);
    game.toasts.say(fill("Talent appris : %s.", {talent.name}));
}

// Names the talents resting on this one before asking, because forgetting it takes them along.
void ask_to_forget(Game& game, Talent const& talent, std::string const& desc)
{
    std::string question = fill("%s\n\nTalent appris. L'oublier ? Son point revient, gratuitement.", {desc});
    std::string resting;
    for (TalentId const id : game.state.talents.talents_resting_on(talent.id))
        append_part(resting, name_of(game, id).str());
    if (!resting.empty())
        question += "\n" + fill("%s, qui en dépend, sera oublié aussi.", {resting});
    // The answer comes after this function has returned, so the callback must not touch its
    // locals. It holds the game and the talent by reference, and both must live until then.
    game.dialogs.ask(question, [&game, &talent] {
        // forget_talent returns what was forgotten, and its size becomes the number of points
        // announced. An empty list means that nothing changed, so there is neither sound nor
        // message.
        int const forgotten = static_cast<int>(game.state.talents.forget_talent(talent.id).size());
        if (forgotten == 0)
            return;
        game.sounds.play(SoundId::unequip);
        game.toasts.say(fill(
            "Talent oublié : %s. %d point%s rendu%s.",
            {talent.name, forgotten, plural(forgotten), forgotten > 1 ? agree("s") : std::string_view{}}));
    });
}

// `rival` is the learnt talent that would give way; it is only needed for the question, as
// swap_talent is told the new talent alone.
void ask_to_swap(Game& game, Talent const& talent, std::string const& desc, TalentId rival)
{
    Words const question = fill(
        "%s\n%s\n\nPrendre ce talent à la place de %s ? C'est gratuit, et vous pourrez revenir en arrière.",
        {talent.name, desc, name_of(game, rival)});
    game.dialogs.ask(question, [&game, &talent] {
        if (!game.state.talents.swap_talent(talent.id))
            return game.sounds.play(SoundId::fail);
        game.sounds.play(SoundId::buy);
        game.toasts.say(fill("Talent choisi : %s.", {talent.name}));
    });
}

// The order of the tests decides what the player is told. A learnt talent can only be forgotten;
// after that come the swap, the missing first talent, the missing point, and last the question
// whether to learn.
void press_talent(Game& game, Talent const& talent)
{
    Talents const& talents = game.state.talents;
    std::string const desc = talent_desc(talent);
    if (talents.has_talent(talent.id))
        return ask_to_forget(game, talent, desc);
    // Must stand before the test for free points: a swap is free, and a player who has spent them
    // all would otherwise be turned away.
    if (TalentId const rival = talents.learnt_rival(talent.id); rival != TalentId::none)
        return ask_to_swap(game, talent, desc, rival);
    // Also before the points, so that the player hears of the missing talent first, which a new
    // point alone would not solve.
    if (talent.needs != TalentId::none && !talents.has_talent(talent.needs))
        return game.dialogs.tell(
            talent.name, fill("%s\n\nDemande d'abord le talent %s.", {desc, name_of(game, talent.needs)}));
    if (talents.talent_points_left() <= 0)
        return game.dialogs.tell(
            talent.name,
            fill(
                "%s\n\nAucun point de talent libre : le prochain arrive au niveau %d.",
                {desc, next_point_level(talents)}));
    game.dialogs.ask(
        fill("%s · 1 point de talent\n%s\n\nApprendre ce talent ?", {talent.name, desc}),
        [&game, &talent] { learn(game, talent); });
}

// The chip stays pressable in each of its colours, since press_talent explains what stands in the
// way of a grey one.
void talent_chip(Box& line, Game& game, Talent const& talent)
{
    Talents const& talents = game.state.talents;
    bool const learned = talents.has_talent(talent.id);
    bool const learnable = talents.can_learn_talent(talent.id);
    bool const rival = talents.learnt_rival(talent.id) != TalentId::none;
    // A talent whose rival is learnt cannot simply be learnt, yet it keeps the normal colour
    // because a press offers the swap.
    ButtonStyle const& style = learned ? GREEN_PILL : learnable || rival ? PILL : GREY_PILL;

    Button& chip = line.button(talent.name, style, [&game, &talent] { press_talent(game, talent); });
    chip.icon(talent_art(talent.id), 30).grow();
    if (learned)
        chip.add<CheckMark>().pin(1, 0, {3, -5});
    // The dot follows the player's switch for notices; the colour of the chip does not.
    if (learnable && game.state.settings.on(Switch::notices_enabled))
        chip.add<NoticeDot>().pin(1, 0, {-5, 4});
}

// `got` is what the trade really gave. Zero or less counts as a refusal, and the message repeats
// `got`, not the number asked for.
void trade(Game& game, int shards)
{
    int const got = game.state.talents.trade_talent_points(shards);
    if (got <= 0)
        return game.sounds.play(SoundId::fail);
    game.sounds.play(SoundId::buy);
    game.toasts.say(fill("+%d éclat%s d'âme, à dépenser dans l'Arbre divin.", {got, plural(got)}));
}

// Gives the first reason that applies, so the order matters: a trade that is possible, then the
// weekly trial, then talents still to learn. What remains is too few free points.
Words trade_text(GameState const& state)
{
    Talents const& talents = state.talents;
    if (talents.tradable_talent_shards() > 0)
        return fill(
            "Tous vos talents sont appris : %d points libres font 1 éclat d'âme, pour l'Arbre divin.",
            {TALENT_POINTS_PER_SHARD});
    if (state.trial.trial_running())
        return "Pas d'échange pendant l'épreuve de la semaine.";
    if (talents.can_learn_any_talent())
        return "S'ouvre une fois tous les talents de vos sorts appris.";
    return fill(
        "Il faut %d points libres pour 1 éclat d'âme : le prochain point arrive au niveau %d.",
        {TALENT_POINTS_PER_SHARD, next_point_level(talents)});
}

} // namespace

// Sits at the head of the page: free points on the left, buttons on the right. The one for builds
// is left out until they are available.
void talent_toolbar(Box& page, Game& game)
{
    Talents const& talents = game.state.talents;
    int const left = talents.talent_points_left();
    Box& bar = page.row(STRIP).gap(12);
    bar.picture({"icon_star"}, 40);
    Box& texts = bar.column().gap(0).grow();
    texts.text(fill("%d point%s de talent", {left, plural(left)}), STATUS).flashes();
    // Points can be left over with nothing to spend them on; the line then points to the trade.
    // With no point left, or with a talent still to learn, it names the level of the next point.
    texts.text(
        left > 0 && !talents.can_learn_any_talent()
            ? Words{"Tous les talents de vos sorts sont appris : échangez vos points contre des éclats d'âme, en "
                    "bas de la page."}
            : fill("Prochain point au niveau %d", {next_point_level(talents)}),
        CAPTION);
    if (game.state.builds.builds_available())
        bar.button("Builds", PILL, [&game] { open_builds(game); }).width(96);
    bar.button(
           "Règles", PILL,
           [&game] {
               // Only the levels for each point come from a constant here. The 20 %, 0.5 s and 10
               // % are written into the sentence, so a change of those rules has to be made in
               // this text too.
               game.dialogs.tell(
                   "Sorts et talents",
                   fill(
                       "Les rangs coûtent de l'or : chaque rang ajoute 20 %% de soin ou de bouclier (Bouclier divin "
                       "+0,5 s, Résurrection +10 %% de PV). Purification et Interruption n'ont pas de rang.\n\nUn "
                       "talent coûte un point, gagné tous les %d niveaux. Le premier talent d'un sort ouvre le "
                       "choix entre deux autres, dont un seul peut être pris. Changer d'avis est gratuit : touchez "
                       "un talent pour le lire et l'apprendre, et replacez tous vos points en bas de la "
                       "page.\n\nEntre deux sorts, vous frappez l'ennemi de tête. Chaque sort lancé donne un Élan, "
                       "sauf le petit soin et les mélodies ; au troisième, le coup devient celui de votre classe. "
                       "Le moine frappe de ses poings et gagne du chi.",
                       {TALENT_LEVELS_PER_POINT}));
           })
        .width(96);
}

// Makes two rows in a fixed order: talents that need no other go to the first, those resting on
// another to the second. Both rows exist before the loop, so the order of the tree cannot turn
// them round.
void talent_lines(Box& card, Game& game, SpellId spell)
{
    Box& first = card.row();
    Box& choice = card.row();
    for (Talent const& talent : talent_tree(game.state.healer->healer_class, spell)) {
        if (!game.state.talents.talent_spell_unlocked(talent))
            continue;
        Box& line = talent.needs == TalentId::none ? first : choice;
        // Written before a chip when the row already holds something, so two choices read "A ou B"
        // and a lone one has no "ou".
        if (!line.empty())
            line.text("ou", VALUE).ink(Ink::soft);
        talent_chip(line, game, talent);
    }
}

// The panel shows even when nothing can be traded: its text then gives the reason and its buttons
// are disabled.
void talent_trade(Box& page, Game& game)
{
    int const can = game.state.talents.tradable_talent_shards();
    Box& panel = page.column(STRIP);
    panel.text("Points contre éclats", ROW_TITLE).ink(Ink::gold);
    panel.text(trade_text(game.state), CAPTION);
    Box& buttons = panel.row().gap(6);
    // Makes one button for a given number of shards. The number is copied into the press, and the
    // tip turns it back into points: 3 shards at 10 points each would show 30.
    auto const button = [&](Words const& words, int shards) {
        int const points = shards * TALENT_POINTS_PER_SHARD;
        buttons.key(shards == can)
            .button(words, shards > 0 ? GREEN_PILL : GREY_PILL, [&game, shards] { trade(game, shards); })
            .tip(fill("%d point%s", {points, plural(points)}))
            .enabled(shards > 0)
            .sound(SoundId::none) // the trade has its own
            .grow();
    };
    // One shard at most, or none when `can` is 0, which disables the button. With `can` at 3, this
    // one trades 1 and the next one 3.
    button(fill("%d points · +1 éclat", {TALENT_POINTS_PER_SHARD}), std::min(1, can));
    button(fill("Tout échanger · +%d", {can}), can);
}
