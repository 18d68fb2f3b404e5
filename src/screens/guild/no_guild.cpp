// The ways into a guild: found one, join by a code, or pick one that is open.
#include "base/utf8.h"
#include "look/marks.h"
#include "online/online.h"
#include "player/player.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/guild/guild_parts.h"
#include "screens/navigation.h"
#include "screens/pasting.h"
#include "screens/player_name.h"
#include "screens/toasts.h"
#include "wire/identity.h"
#include "words/numbers.h"
#include "words/typesetting.h"

namespace {

// Offers the ways into a guild to a player who has none. no_guild fills the page from the guild
// state: the perks, the buttons of ways_in and, when the list is known, the open guilds. Founding
// and joining pass through with_name, so a player name comes before either; founding and joining
// by code then share the dialog of ask_line, while an open guild is joined directly by its id.
// has_no_guild is also the test by which the member and raid pages hide themselves.
constexpr int CODE_TYPED = 8; // with a dash and a space

// Lives in the dialog's card from one pass to the next: the words as typed so far, and what the
// last attempt to accept them returned.
struct Draft {
    std::string words;
    std::string error;
};

// Runs the action at once if there is a name. Otherwise the action goes along to ask_player_name,
// so that what she set out to do is not lost.
void with_name(Game& game, Action then) // she may have to choose one first
{
    if (!game.player.profile->player_name.empty())
        return then();
    game.toasts.say("Choisissez d'abord un nom de joueur : il s'affiche dans la liste des membres.");
    ask_player_name(game, std::move(then));
}

// One line to write and what is wrong with it. `accept` returns what is wrong; nothing: it is done.
struct Question {
    // Callers fill this with designated initialisers, which C++ wants in the order of declaration,
    // so moving a field breaks them. to_paste has a default because ask_name leaves it out.
    Words title;
    std::string lead;
    Text hint;
    Text yes;
    int most;
    Text to_paste{}; // what to ask for; none: it is not copied from anywhere
    std::function<std::string(std::string const& words)> accept;
};

void ask_line(Game& game, Question question)
{
    // The question is captured by value: the dialog stays open after ask_line has returned and its
    // parameter is gone.
    game.dialogs.open(question.title, [&game, question](Box& card, Action const& close) {
        Draft& draft = card.keep<Draft>();
        // Shared by the Enter key and the button, so both check alike. A returned message stays in
        // the draft and keeps the dialog open with the words still there; an empty one closes it.
        auto const accept = [&draft, close, check = question.accept] {
            draft.error = check(draft.words);
            if (draft.error.empty())
                close();
        };
        card.text(question.lead, DETAIL);
        Box& row = card.row().gap(10);
        Field& field = row.add<Field>();
        field.show(draft.words, question.hint, BODY, question.most).on_enter(accept).grow().name("line");
        // Only on the first pass; asking again on later ones would keep pulling the focus back to
        // the field.
        if (field.is_new())
            field.focus();
        if (!question.to_paste.empty())
            row.button(
                   "Coller", SECOND_BUTTON,
                   [&game, &draft, question] {
                       // An empty paste leaves the typed words alone. Anything else replaces them,
                       // cut to the same number of characters as the field allows, since this
                       // writes to the draft without passing through the field.
                       if (std::string const words = pasted_words(game.stage, question.to_paste); !words.empty())
                           draft.words = first_characters(words, question.most);
                   })
                .width(110);
        card.text(draft.error, CAPTION).ink(Ink::danger);
        Box& buttons = card.row().gap(12);
        buttons.button("Annuler", SECOND_BUTTON, close).grow();
        buttons.button(question.yes, MAIN_BUTTON, accept).grow().name("accept");
    });
}

void ask_name(Game& game)
{
    Guild& guild = game.online->guild;
    ask_line(
        game,
        {.title = "Fonder une guilde",
         .lead = fill(
             "Le nom de la guilde, visible de tous. Fonder coûte %d éclats d'âme, retirés une fois la guilde créée.",
             {guild.state().rules.found_cost}),
         .hint = "3 à 20 caractères",
         .yes = "Fonder",
         .most = GUILD_NAME_MAX,
         .accept = [&guild](std::string const& words) -> std::string {
             // The length is measured on the cleaned name, because cleaning can change it: words
             // that filled the field may still come out too short. The cleaned name is also the
             // one sent. No shards are taken here.
             std::string const name = clean_player_name(words);
             int const letters = count_characters(name);
             if (letters < GUILD_NAME_MIN)
                 return fill("Au moins %d caractères.", {GUILD_NAME_MIN});
             if (letters > GUILD_NAME_MAX)
                 return fill("Au plus %d caractères.", {GUILD_NAME_MAX});
             guild.found(name);
             return {};
         }});
}

void ask_code(Game& game)
{
    Guild& guild = game.online->guild;
    ask_line(
        game,
        {.title = "Rejoindre une guilde",
         .lead = std::string{Words{"Le code d'invitation que la guilde vous a donné (6 caractères)."}.str()},
         .hint = "ABC-DEF",
         .yes = "Rejoindre",
         .most = CODE_TYPED,
         .to_paste = "Collez ou tapez le code de la guilde :",
         .accept = [&guild](std::string const& words) -> std::string {
             // The field takes up to 8 characters, so the length can be judged only after
             // cleaning: the hint's "ABC-DEF" is 7 characters as typed and has to come down to 6
             // to be accepted. The cleaned code is what goes to join.
             std::string const code = clean_guild_code(words);
             if (count_characters(code) != GUILD_CODE_LENGTH)
                 return fill("Un code fait %d caractères.", {GUILD_CODE_LENGTH});
             guild.join(code);
             return {};
         }});
}

void perk(Box& card, Art const& icon, std::string const& words)
{
    Box& row = card.row().gap(12);
    row.picture(icon, 32);
    row.text(words, DETAIL).grow();
}

void perks(Box& card, GuildRules const& rules)
{
    int const shards = rules.checkin_shards;
    // The second amount is the whole gain, not the bonus alone: with 2 shards for a check-in and a
    // bonus of 1, the line promises 2, then 3.
    perk(
        card, {"icon_calendar"},
        fill(
            "Pointez une fois par jour pour gagner %d éclat%s d'âme. Quand %d %% de la guilde a pointé, chacun en "
            "gagne %d.",
            {shards, plural(shards), whole_percent(rules.full_share), shards + rules.full_bonus_shards}));
    perk(card, {"rempart", "guild"}, fill("Chaque pointage entraîne l'un des quatre combattants de la guilde.", {}));
    perk(card, {"icon_combat"}, fill("Ensemble, affrontez le Colosse en direct, jusqu'à quatre soigneurs.", {}));
    perk(card, {"icon_bag"}, fill("Les raids remplissent un trésor de bonus pour tous les membres.", {}));
}

void ways_in(Box& card, Game& game)
{
    Guild const& guild = game.online->guild;
    int const cost = guild.state().rules.found_cost;
    // Zero or less means she can pay. With a cost of 100, a purse of 80 gives 20 missing and a
    // purse of 130 gives -30, which is why the tests below compare with zero.
    int const missing = cost - game.state.purse->shards;
    // A side run in progress holds back founding, not joining.
    bool const busy = game.state.waves.side_run_active();
    if (game.player.profile->player_name.empty())
        card.button("Choisir un nom de joueur", SECOND_BUTTON, [&game] { ask_player_name(game); });
    if (busy)
        card.text("Terminez l'épreuve ou le donjon en cours pour fonder une guilde.", DETAIL);
    Box& buttons = side_by_side(card, game).gap(10);
    // A lambda so that the same button can stand before or after the one for joining. Exactly one
    // of the two calls below runs, as their conditions are opposites. It may capture everything by
    // reference since it is called before ways_in returns; the button's own action captures just
    // the game.
    auto const found = [&] {
        buttons
            .button(
                fill("Fonder une guilde (%d éclats)", {cost}), ACCENT_BUTTON,
                [&game] { with_name(game, [&game] { ask_name(game); }); })
            .enabled(missing <= 0 && !busy && !guild.is_offline())
            .name("found_guild");
    };
    if (missing <= 0)
        found();
    buttons.button("Rejoindre avec un code", MAIN_BUTTON, [&game] { with_name(game, [&game] { ask_code(game); }); })
        .enabled(!guild.is_offline())
        .name("join_by_code");
    if (missing > 0) // first comes what she can do now
        found();
    if (missing > 0)
        card.text(
            fill("Il vous manque %d éclat%s pour fonder une guilde.", {missing, plural(missing)}) + " " +
                fill("Les quêtes, les succès, les défis et les ascensions en rapportent.", {}),
            CAPTION);
}

void open_guilds(Box& page, Game& game)
{
    GuildState const& state = game.online->guild.state();
    Box& list = section(page, "Guildes ouvertes");
    // With an empty list, the advice depends on the purse: a player who cannot afford to found a
    // guild is told to come back later instead. The cast to void lets the text be added and the
    // function left in one statement.
    if (state.guilds.empty())
        return void(list.text(
            game.state.purse->shards < state.rules.found_cost
                ? Text{"Aucune guilde n'a de place pour l'instant : repassez plus tard."}
                : "Aucune guilde n'a de place pour l'instant : fondez la vôtre !",
            DETAIL));
    list.text("Rejoignez-en une directement, sans code.", CAPTION);
    Box& rows = side_by_side(list, game).gap(10);
    for (OpenGuild const& open : state.guilds) {
        Box& row = guild_card(rows.key(open.id)).row().gap(12);
        row.picture({"icon_guild"}, 36);
        Box& texts = row.column().gap(0).grow();
        texts.text(open.name, {Face::bold, 18}).shrinks(14);
        // The larger of the guild's own limit and the general one: 0 against 30 shows 30 places,
        // 35 against 30 shows 35.
        std::vector<std::string> about{
            members_text(open.members, std::max(open.max_members, state.rules.max_members))};
        if (!open.leader.empty())
            about.push_back(fill("chef : %s", {open.leader}));
        about.push_back(fill("%d en ligne", {open.online}));
        texts.text(with_groups_kept(joined(about, DOT)), CAPTION);
        // The id is copied through both lambdas, because choosing a name can come in between and
        // the list may have changed by then.
        row.button(
               "Rejoindre", compact(SECOND_BUTTON),
               [&game, id = open.id] { with_name(game, [&game, id] { game.online->guild.join(id); }); })
            .width(130);
    }
}

} // namespace

void no_guild(Box& page, Game& game)
{
    // Put off with later and not done on the spot, because this call is still filling the current
    // page.
    if (game.go.page() != GUILD_PAGE) // its tab is gone
        game.stage.later([&game] { game.go.open(GUILD_PAGE); });
    Guild const& guild = game.online->guild;
    GuildState const& state = guild.state();
    Box& card = banner_card(
        page,
        {.painting = {"castle_desktop", "backgrounds"},
         .tint = {0.9f, 0.85f, 0.8f, 1},
         .title = "Guilde",
         .subtitle = fill("Jusqu'à %d soigneurs, un pointage par jour", {state.rules.max_members}),
         .badge = [](Box& banner) { banner.picture({"icon_guild"}, 40).pin(1, 0, BADGE_SHIFT); },
         .from = 0.05f,
         .height = 0.6f});
    perks(card, state.rules);
    if (guild.is_offline())
        offline_line(card, game, "fonder ou rejoindre une guilde demande le réseau.");
    if (state.cooling_down)
        card.text("Vous avez quitté une guilde : un jour d'attente avant d'en rejoindre une autre.", DETAIL)
            .ink(Ink::gold);
    ways_in(card, game);
    // Without this test, a list that has not arrived would look like an empty one, and open_guilds
    // would announce that no guild has room.
    if (guild.is_known() && !guild.is_offline())
        open_guilds(page, game);
}

// A game without online play counts as having no guild. That test comes first, so the second never
// goes through a null pointer.
bool has_no_guild(Game const& game)
{
    return !game.online || !game.online->guild.state().guild;
}
