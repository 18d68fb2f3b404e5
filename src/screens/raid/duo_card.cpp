/*
 * Shows the daily challenge for two: its card, rules, friend picker, invitations and ranking.
 * duo_card() draws the frame and then reads the day's state from game.online->duo; without a state
 * it stops at no_state(), with one it goes on to the rule, team, rewards, open calls and the next
 * step. The flag on_challenges picks a banner or a plain strip as the frame and changes the hints
 * to match. Touches on invitations and rooms are handed to game.raids->duo_news, while the ranking
 * is loaded by game.online->duo and drawn once it has come.
 */
#include "screens/raid/duo_card.h"

#include "look/marks.h"
#include "look/sprites.h"
#include "online/online.h"
#include "online/online_play.h"
#include "player/player.h"
#include "screens/banner_card.h"
#include "screens/board/leaderboard.h"
#include "screens/board/side_runs.h"
#include "screens/class_looks.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/navigation.h"
#include "screens/player_name.h"
#include "screens/raid/raids.h"
#include "screens/toasts.h"
#include "stage/stage.h"
#include "words/lists.h"
#include "words/numbers.h"

namespace {

constexpr float FACE = 48;
constexpr Text WHAT_IT_IS = "Chaque jour, un boss à battre à deux avec un ami, en direct.";

std::string span_text(double seconds)
{
    // Only full minutes are written as minutes: 120 gives "2 min", while 90 or 45 goes to
    // duration_text().
    bool const minutes = seconds >= 60 && std::fmod(seconds, 60) == 0;
    return minutes ? fill("%d min", {static_cast<int>(seconds / 60)}) : duration_text(seconds);
}

std::string rule_text(Game const& game, DuoRule const& rule) // as her class reads it
{
    return game.state.trial.duo_rule_desc(rule, game.player.profile.raid_healer_class(game.state));
}

// --- What it is ---

void show_rules(Game& game)
{
    // Default values fill in for the day's state when there is none, so the rules can be read
    // before it arrives or without a connection. Once it is there, its own pearls, times and
    // limits go into the text.
    DuoState const usual;
    DuoState const& duo = game.online->duo.state() ? *game.online->duo.state() : usual;
    std::string const blank = "\n\n";
    game.dialogs.tell(
        "Défi en duo",
        Words{"Un défi par jour, à deux et en direct, avec un ami."}.str() + blank +
            fill(
                "Vous soignez tous les deux le même groupe de quatre combattants, contre des ennemis sans fin qui "
                "frappent de plus en plus fort. Le score est le temps tenu. Un boss tous les %d paliers ; le vaincre "
                "relève ceux qui sont tombés.",
                {DUO_BOSS_EVERY}) +
            blank +
            Words{"Les deux soigneurs sont au même niveau, sans équipement ni talent : seuls comptent la classe et "
                  "les sorts choisis. La règle et l'équipe changent chaque jour, les mêmes pour tous les duos."}
                .str() +
            blank +
            fill(
                "Tenir %s rapporte %d perles de lune, %d fois par jour au plus et une fois avec le même ami. Chaque "
                "défi tenu renforce votre lien avec cet ami.",
                {span_text(duo.pearl_seconds), duo.pearls, duo.loots.max}) +
            blank +
            Words{"Jouez jour après jour : votre série monte, ajoute des perles, et un coffre tous les 7 jours. Un "
                  "jour manqué par semaine est pardonné, un deuxième se rachète en perles."}
                .str() +
            blank + Words{"Si l'un des deux perd la connexion, l'autre continue seul."}.str());
}

void no_state(Box& card, Game& game, bool on_challenges)
{
    // A missing state is read in two ways. A player without a name is asked for one first; with a
    // name, she is taken to be offline and gets a button to try again.
    if (game.player.profile->player_name.empty()) {
        needs_name(card, game);
    } else {
        card.text(fill("Hors ligne : %s", {Text{"le défi du jour s'affichera au retour de la connexion."}}), CAPTION);
        card.button("Réessayer", PILL, [&game] { game.online->friends.refresh(); });
    }
    if (!on_challenges) // the banner says it there
        card.text(WHAT_IT_IS, CAPTION);
}

void faces(Box& row, Game& game, std::vector<FighterId> const& team, float side)
{
    for (FighterId const id : team) {
        Fighter const& fighter = fighter_def(id);
        row.key(id).add<Portrait>().tip(fighter.name).show(game.sprites.portrait(fighter.folder), side);
    }
}

void team_row(Box& box, Game& game, std::vector<FighterId> const& team)
{
    std::string names;
    for (FighterId const id : team)
        append_part(names, fighter_def(id).name.str(), DOT);
    faces(box.wrap().gap(6), game, team, FACE);
    box.text(fill("Équipe du jour : %s", {names}), CAPTION);
}

// --- What it brings ---

void facts(Box& card, Game const& game, DuoState const& duo)
{
    int const days = duo.streak.days;
    std::string streak = fill("Série : %d jour%s", {days, plural(days)});
    // The reminder appears only when there is a series to keep and today's game is still to be
    // played. With 0 days the line stays soft and says nothing more.
    if (days > 0 && !duo.streak.played_today)
        streak += " · " + Words{"à jouer aujourd'hui"}.str();
    card.text(streak, VALUE).ink(days > 0 ? Ink::gold : Ink::soft);
    int const left = game.online->duo.loots_left();
    card.text(
        left > 0 ? Words{fill(
                       "%d perles si vous tenez %s. Encore %d fois aujourd'hui.",
                       {duo.pearls, span_text(duo.pearl_seconds), left})}
                 : "Toutes les perles du jour sont gagnées.",
        {Face::bold, 17, Ink::pearl, true});
    if (duo.due && !game.state.well->artifacts_unlocked)
        card.text(PEARLS_WAIT, CAPTION);
    if (duo.best)
        card.text(
            fill("Votre record du jour : %s avec %s", {clock_text(duo.best->seconds), duo.best->name}), CAPTION);
}

void buy_day(Game& game, int price)
{
    // The price serves the question only; buy_day() isn't given it and works out the purchase for
    // itself. It can still refuse after the player has agreed, and a false answer becomes the
    // message.
    game.dialogs.ask(fill("Racheter le jour manqué pour %d perles de lune ?", {price}), [&game] {
        if (!game.online->duo.buy_day())
            game.toasts.say("Pas assez de perles de lune.");
    });
}

void rescue(Box& card, Game& game, DuoState const& duo)
{
    Box& row = card.row(STRIP).gap(12);
    row.text(
           fill("Vous avez manqué un jour : rachetez-le pour garder votre série de %d jours.", {duo.streak.days}),
           DETAIL)
        .ink(Ink::danger)
        .grow();
    // The button needs a price above zero, no purchase under way and enough pearls. Checking
    // is_buying() keeps a second touch from starting another purchase while the first is still
    // running.
    int const price = duo.streak.price;
    row.button(fill("%d perles", {price}), PRICE_PILL, [&game, price] { buy_day(game, price); })
        .icon({"icon_pearl"}, 24)
        .enabled(price > 0 && !game.online->duo.is_buying() && game.state.well->pearls >= price)
        .name("buy_day");
}

// --- Who plays with whom ---

void call_row(Box& card, Game& game, DuoCall const& call, Words const& words)
{
    Box& row = card.key(call.duo).row(STRIP).gap(12);
    row.text(words, DETAIL).ink(Ink::heal).grow();
    // The call is copied into the button, since the list it comes from may have been replaced by
    // the time of the touch. Both an invitation received and the player's own open challenge use
    // this row, so both are joined through accept().
    row.button("Rejoindre", GREEN_PILL, [&game, call] { game.raids->duo_news.accept(call.duo, call.name); })
        .enabled(game.play->hindrance() != Hindrance::with_others)
        .name("join_duo");
}

void choose_friend(Game& game)
{
    // With no friends the picker would be empty, so the friends page opens in its place.
    if (game.online->friends.list().friends.empty()) {
        game.go.open(FRIENDS_PAGE); // where she finds one
        return;
    }
    game.dialogs.open("Choisir un ami", [&game](Box& card, Action const& close) {
        // Checked at each build, not just on opening: if the player joins others or the raid
        // picker opens meanwhile, the dialog goes away. The closing waits for later(), because the
        // dialog is being built at this moment.
        if (with_others(game.where()) || game.raids->pick.is_open())
            return game.stage.later(close);
        std::vector<KnownPlayer> const& friends = game.online->friends.list().friends;
        Box& list = card.scroll().gap(8);
        // Two passes over the same list put friends who are online first and keep the list's order
        // within each group: A offline, B online, C online comes out as B, C, A. The list is
        // fetched again at each build, so a friend who comes online moves up.
        for (bool const online : {true, false})
            for (KnownPlayer const& each : friends) {
                if (each.online != online)
                    continue;
                Box& row = list.key(each.token.text).row(STRIP).gap(12);
                row.add<Portrait>().tint(grey(1, online ? 1 : 0.5f)).show(class_face(game, each.class_id), FACE);
                Box& texts = row.column().gap(0).grow();
                texts.text(each.name, ROW_TITLE).shrinks();
                texts.text(bond_text(each), CAPTION);
                invite_button(row, game, each);
            }
        card.button("Fermer", SECOND_BUTTON, close);
    });
}

void next_step(Box& card, Game& game, bool on_challenges)
{
    Whereabouts const at = game.where();
    // The order of the cases matters. Waiting in a duo's room comes first because it needs a way
    // back to that room, whereas the with_others() case after it shows nothing. Only a player who
    // is in neither gets an offer or a hint about inviting, and that depends on where the card
    // stands and whether she has friends.
    if (game.play->raid_client.is_duo() && at == Whereabouts::waiting_room) {
        Box& row = card.row(STRIP).gap(12);
        row.text(fill("Vous attendez %s dans la salle du défi.", {game.play->mate()}), DETAIL).ink(Ink::heal).grow();
        row.button("Salle", GREEN_PILL, [&game] { game.raids->duo_news.open_room(); });
    } else if (with_others(at)) {
        return;
    } else if (on_challenges) {
        card.button("Choisir un ami", large(MAIN_BUTTON), [&game] { choose_friend(game); }).name("pick_friend");
        card.text("Invitez un ami en jeu. L'invitation s'ouvre chez lui, où qu'il soit.", CAPTION);
    } else if (game.online->friends.list().friends.empty()) {
        card.text("Ajoutez un ami pour jouer. Le défi se joue à deux.", CAPTION);
    } else {
        card.text("Touchez « Inviter » sur un ami en jeu. Il reçoit l'invitation où qu'il soit.", CAPTION);
    }
}

Box& card_frame(Box& page, Game& game, bool on_challenges)
{
    // Shared by both frames, which place the returned button differently. It is copied into the
    // badge below, so the badge doesn't depend on this local variable still being there when it is
    // called.
    auto const rules = [&game](Box& box) -> Button& {
        return box.button("Règles", PILL, [&game] { show_rules(game); }).width(104);
    };
    // The banner carries its own title and description, so this returns before the plain heading.
    // The ranking button belongs to the plain strip alone.
    if (on_challenges)
        return banner_card(
            page,
            {.painting = {"raid", "backgrounds"},
             .title = "Défi en duo",
             .subtitle = WHAT_IT_IS,
             .badge = [rules](Box& banner) { rules(banner).pin(1, 0, BADGE_SHIFT); },
             .from = 0.1f,
             .height = 0.4f});
    Box& card = page.column(STRIP).gap(10);
    Box& head = card.row().gap(10);
    head.picture({"icon_team"}, 36);
    head.text("Défi en duo", ROW_TITLE).grow();
    head.button("Classement", PILL, [&game] {
        game.dialogs.open("Duos du jour", [&game](Box& dialog, Action const& close) {
            duo_board(dialog.scroll(), game);
            dialog.button("Fermer", SECOND_BUTTON, close);
        });
    });
    rules(head);
    return card;
}

// --- The day's board ---

void board_row(Box& list, DuoRow const& pair)
{
    Box& row = list.key(pair.rank).row(STRIP).gap(8);
    row.text(std::to_string(pair.rank), {Face::bold, 18, Ink::gold}).centred().width(34);
    // A place without a class gets no emblem, but the names below are still written for both.
    for (ClassId const plays : pair.classes)
        if (plays != ClassId::none)
            row.picture(class_emblem(plays), 30);
    std::string names;
    for (std::string const& name : pair.names)
        append_part(names, name, " & ");
    row.text(names, {Face::bold, 18, Ink::text}).ink(pair.me ? Ink::heal : Ink::text).shrinks(14).grow();
    row.text(fill("%s · palier %d", {clock_text(pair.seconds), pair.stage}), {Face::text, 16, Ink::soft});
}

} // namespace

DuoPlan duo_plan(Game const& game)
{
    // Inside a duo's room, the room's own settings win over the day's state. Those who are playing
    // then see the rule and team they really have, even if the day's state is missing or has moved
    // on to the next challenge.
    if (with_others(game.where()) && game.play->raid_client.is_duo()) {
        RaidConfig const& room = game.play->raid_client.config();
        DuoPlan plan{duo_rule(room.rule)};
        for (RaidFighter const& each : room.fighters)
            plan.team.push_back(each.id);
        return plan;
    }
    DuoState const* const day = game.online->duo.state();
    // Without a day's state this gives the rule for DuoRuleId::none and an empty team. Callers
    // have to expect both: duo_day() draws nothing then, and duo_card() leaves the rule out.
    DuoPlan plan{duo_rule(day ? day->rule : DuoRuleId::none)};
    if (day)
        for (DuoFighter const& each : day->fighters)
            plan.team.push_back(each.id);
    return plan;
}

bool duo_invitation_waits(Game const& game)
{
    bool const in_duo = with_others(game.where()) && game.play->raid_client.is_duo();
    // This can be asked before game.online exists, and the answer is then no. Invitations also
    // don't count while the player is already in a duo.
    DuoState const* const duo = game.online ? game.online->duo.state() : nullptr;
    return duo && !duo->invites.empty() && !in_duo;
}

void duo_day(Box& box, Game& game, bool full)
{
    // The reference keeps the returned plan alive to the end of the function, so rule and team can
    // be used throughout.
    auto const& [rule, team] = duo_plan(game);
    if (team.empty() && rule.id == DuoRuleId::none)
        return;
    Box& panel = box.column(STRIP).gap(6);
    // In the full form the panel itself serves as the row: the texts take the whole width and the
    // team follows below with its names. The short form sets small faces beside the texts.
    Box& row = full ? panel : panel.row().gap(10);
    if (!full)
        faces(row, game, team, 36);
    Box& texts = row.column().gap(2).grow();
    if (rule.id != DuoRuleId::none) {
        texts.text(fill("Règle du jour : %s", {rule.name}), VALUE);
        texts.text(rule_text(game, rule), CAPTION).ink(Ink::text);
    }
    if (full)
        team_row(panel, game, team);
}

void duo_card(Box& page, Game& game, bool on_challenges)
{
    Box& card = card_frame(page, game, on_challenges);
    DuoState const* const duo = game.online->duo.state();
    // Everything below reads the state through this pointer, so the missing case has to leave
    // here.
    if (!duo)
        return no_state(card, game, on_challenges);
    auto const& [rule, team] = duo_plan(game);
    if (rule.id != DuoRuleId::none) {
        card.text(fill("Règle du jour : %s", {rule.name}), {Face::bold, 20, Ink::gold});
        card.text(rule_text(game, rule), DETAIL).ink(Ink::text);
    }
    team_row(card, game, team);
    facts(card, game, *duo);
    if (duo->streak.at_risk)
        rescue(card, game, *duo);
    for (DuoCall const& call : duo->invites)
        call_row(card, game, call, fill("%s vous invite au défi du jour.", {call.name}));
    // The player's own open challenge is offered only while she isn't with others; invitations are
    // listed regardless, and call_row() disables their button when something with others stands in
    // the way.
    if (duo->hosting && !with_others(game.where()))
        call_row(card, game, *duo->hosting, fill("Votre défi avec %s est toujours ouvert.", {duo->hosting->name}));
    next_step(card, game, on_challenges);
}

void duo_board(Box& page, Game& game)
{
    Duo& duo = game.online->duo;
    bool const friends_only = among_friends(game);
    // What the loaded ranking depends on. A change in either part means that the one on show no
    // longer fits.
    struct Wish {
        bool among_friends = false;
        DuoRuleId day{}; // each has another rule
        bool operator==(Wish const&) const = default;
    };
    Wish const wish{friends_only, duo.state() ? duo.state()->rule : DuoRuleId{}};
    // The ranking is asked for once per wish, not at every build. is_new() is needed because a
    // fresh Wish can equal the first real one: all players and no day's state give the very same
    // default values, and nothing would ever be loaded.
    if (Wish& last = page.keep<Wish>(); page.is_new() || last != wish) {
        last = wish;
        duo.look_at_board(friends_only);
    }
    Box& panel = page.column(STRIP).gap(8);
    Box& head = panel.row();
    head.text("Classement du jour", SUBHEAD).grow();
    if (!game.player.profile->player_name.empty())
        scope_pills(head, game);
    // Tested before the missing board, so that a request still under way shows placeholder rows
    // and not an error.
    if (duo.is_loading_board())
        return rows_to_come(panel);
    if (!duo.board()) {
        // Only the offline case offers a retry, which asks for the same scope again. Any other
        // failure just says to come back later.
        if (duo.board_answer() != Answer::Kind::offline)
            return void(panel.text("Classement indisponible : réessayez plus tard.", CAPTION));
        panel.text(fill("Hors ligne : %s", {Text{"le classement n'a pas pu être chargé."}}), CAPTION);
        panel.button("Réessayer", PILL, [&duo, friends_only] { duo.look_at_board(friends_only); });
        return;
    }
    DuoBoard const& board = *duo.board();
    if (board.top.empty())
        return void(panel.text("Aucun duo n'a encore joué aujourd'hui : soyez les premiers.", CAPTION));
    for (DuoRow const& row : board.top)
        board_row(panel, row);
    // The count comes from the board itself, not from the rows above, so it may be larger than the
    // list.
    panel.text(fill("%d duo%s aujourd'hui", {board.pairs, plural(board.pairs)}), CAPTION);
}

void invite_button(Box& row, Game& game, KnownPlayer const& whom)
{
    // Green needs the friend online, the day's state loaded and pays_with() to agree. The state is
    // tested first, so pays_with() is asked only when there is one.
    bool const pays = whom.online && game.online->duo.state() && game.online->duo.pays_with(whom.token);
    bool const free = game.play->hindrance() != Hindrance::with_others;
    // The row is keyed by the friend's token, and the friend is copied into the action because the
    // list may change before the touch.
    Button& button = row.key(whom.token.text).button("Inviter", pays ? GREEN_PILL : PILL, [&game, whom] {
        game.raids->duo_news.challenge(whom.token, whom.name);
    });
    // Both sides have to be ready: this player not held up by a game with others, and the friend
    // online. The tip explains only the second of these.
    button.width(112).enabled(free && whom.online).name("invite");
    if (!whom.online)
        button.tip("Votre ami n'est pas en jeu. Invitez-le quand il y sera.");
}

Words bond_text(KnownPlayer const& whom)
{
    // No bond or no points gives empty words. Points at level 0 give "lien naissant", and level 2
    // gives "lien 2".
    if (!whom.bond || whom.bond->points <= 0)
        return {};
    return whom.bond->level > 0 ? Words{fill("lien %d", {whom.bond->level})} : "lien naissant";
}
