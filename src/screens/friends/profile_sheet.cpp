/*
 * Shows another player's profile in a dialog. Opening it asks Friends for the profile by token,
 * and the dialog then reads whatever Friends holds at each build: the profile, placeholder rows
 * while it is on its way, or a line saying it is not available. Once there, it is laid out from
 * top to bottom as identity, friendship, guild, figures and build, and parts the profile does not
 * carry are left out or explained.
 */
#include "screens/friends/profile_sheet.h"

#include "data/gear.h"
#include "data/heroes.h"
#include "data/relics.h"
#include "look/marks.h"
#include "online/online.h"
#include "player/game_state.h"
#include "player/reports.h"
#include "screens/board/ranks.h"
#include "screens/class_looks.h"
#include "screens/dialogs.h"
#include "screens/friends/player_row.h"
#include "screens/game.h"
#include "screens/journal/rewards.h"
#include "screens/rack/weapon_slot.h"
#include "words/lists.h"
#include "words/numbers.h"

namespace {

constexpr TextStyle FIGURE{Face::bold, 18, Ink::text};

void who_it_is(Box& body, Game& game, PlayerProfile const& player)
{
    Box& row = body.row().gap(12);
    row.picture(class_emblem(player.class_id), 40);
    Box& texts = row.column().gap(2).grow().pack(Align::centre);
    std::string facts{class_name(player.class_id).str()};
    append_part(facts, fill("niv. %d", {player.level}), DOT);
    append_part(facts, seen_text(player, game.state.clock.now()), DOT);
    texts.text(facts, DETAIL).ink(player.online ? Ink::heal : Ink::soft);
    if (Achievement const* const title = find_achievement(player.title); title && title->title)
        texts.text(fill("« %s »", {title->name}), VALUE);
}

// Offers the one step that fits the relation: nothing on one's own profile, removal for a friend,
// a plain line for a request already sent, and a button to accept or to ask otherwise.
void friendship(Box& body, Game& game, PlayerProfile const& player, Action const& close)
{
    Friends& friends = game.online->friends;
    // Off while this player has a request under way or the profile is being asked for again, since
    // the relation shown could be about to change.
    bool const free = !friends.is_busy(player.token) && !friends.profile().asks;
    switch (player.relation) {
    case Relation::self: return;
    case Relation::friends: {
        Box& row = body.row().gap(8);
        received_mark(row, "Ami");
        row.space();
        // The action holds copies of the player and of close, because it closes the very sheet it
        // was built for before the question opens. The answer comes later still, so the inner
        // action takes its own copy of the player.
        row.button("Retirer", PILL, [&game, player, close] {
            close();
            game.dialogs.ask(fill("Retirer %s de vos amis ?", {player.name}), [&game, player] {
                game.online->friends.part(player);
            });
        });
        return;
    }
    case Relation::outgoing: return void(body.text("Demande envoyée : en attente de sa réponse.", CAPTION));
    case Relation::incoming:
        return void(body.button("Accepter sa demande", MAIN_BUTTON, [&friends, player] { friends.accept(player); })
                        .enabled(free));
    default:
        body.button("Ajouter en ami", MAIN_BUTTON, [&friends, player] { friends.ask_friend(player); })
            .enabled(free)
            .name("add_friend");
    }
}

void figure(Box& body, Text caption, Words const& value)
{
    // The French caption is the key, so two figures in the same body need different captions.
    Box& row = body.key(caption.french()).row().gap(8);
    row.text(caption, DETAIL).grow();
    row.text(value, FIGURE);
}

void figures(Box& body, PlayerProfile const& player)
{
    std::string best = fill("vague %d", {player.best_wave});
    // The rank is optional and is only added to the text when present; the wave stands alone
    // without it.
    if (player.best_wave_rank)
        best += " · " + place_word(*player.best_wave_rank);
    figure(body, "Meilleure vague", best);
    figure(body, "Ascensions", short_number(player.ascensions));
    figure(body, "Vagues au total", short_number(player.waves));
    if (player.trial)
        figure(
            body, "Épreuve de la semaine",
            fill("vague %d", {player.trial->score}) + " · " + place_word(player.trial->rank));
    // Without stats the lines above still stand, and no row of zeros is shown for what is not
    // known.
    if (player.stats.items.empty())
        return;
    ProfileStats const stats = read_as<ProfileStats>(player.stats);
    figure(body, "Soins prodigués", short_number(stats.healing));
    // The surplus is a share of all healing cast: 900 useful and 100 over give 100 / 1000, or 10
    // %. The floor of 1 keeps a player who has healed nothing at 0 / 1 and avoids dividing by
    // zero.
    figure(body, "Surplus de soin", percent_text(stats.overheal / std::max(1.0, stats.healing + stats.overheal)));
    figure(body, "Sorts lancés", grouped(stats.casts));
    // A favourite that this game's spell table does not know is left out.
    if (Spell const* const spell = find_spell(stats.favorite.spell))
        figure(body, "Sort favori", fill("%s (%s)", {spell->name, grouped(stats.favorite.casts)}));
    figure(body, "Ennemis vaincus", grouped(stats.kills));
    figure(body, "Temps de jeu", duration_text(stats.play_time));
}

void build_line(Box& body, Words const& caption, Words const& value, Paint ink = Ink::text)
{
    // An empty value drops the caption too, so callers can pass a list that came out empty without
    // checking it.
    if (value.empty())
        return;
    Box& column = body.key(caption.str()).column().gap(0);
    column.text(caption, CAPTION);
    column.text(value, BODY).ink(ink);
}

// The first real weapon listed for the hero makes the line and ends the search. An entry of type
// none is passed over, so it ends in "sans arme" just like a hero with no entry.
void weapon_line(Box& body, Game& game, ProfileBuild const& build, HeroId hero)
{
    Hero const& who = hero_def(hero);
    Text const caption = hero == HeroId::healer ? Text{"Soigneur"} : who.name;
    for (ProfileBuild::Weapon const& weapon : build.weapons)
        if (weapon.hero == hero && weapon.type != WeaponType::none) {
            // Put together only to get a display name; the type, rank and stars are all the
            // profile tells of the weapon.
            GearItem const item{.type = weapon.type, .rarity = weapon.rank, .stars = weapon.stars};
            return build_line(body, caption, display_name(item), rarity_ink(game, weapon.rank));
        }
    build_line(body, caption, "sans arme", Ink::soft);
}

// An empty build gets an explanation and nothing more. Otherwise the lines follow the path, the
// weapon of each hero in the party, the relics and the talents.
void how_she_plays(Box& body, Game& game, PlayerProfile const& player)
{
    if (player.build.items.empty())
        return void(body.text("Son build s'affichera quand son jeu sera à jour.", CAPTION));
    ProfileBuild const build = read_as<ProfileBuild>(player.build);
    heading(body, "Build");
    if (HealerPath const* const path = find_path(build.spec))
        build_line(body, "Voie", path->name);
    for (HeroId const hero : build.party)
        weapon_line(body, game, build, hero);
    std::string relics;
    for (RelicId const id : build.relics)
        append_part(relics, find_relic(id)->name.str());
    build_line(body, "Reliques", relics);
    std::string talents;
    // Counts the talents found here, not the ids received, so the number agrees with the names
    // listed: five ids with one unknown give "Talents (4)".
    int known = 0;
    for (TalentId const id : build.talents)
        if (Talent const* const talent = find_talent(id)) {
            append_part(talents, talent->name.str());
            ++known;
        }
    build_line(body, fill("Talents (%d)", {known}), talents);
}

} // namespace

void show_profile(Game& game, KnownPlayer const& player)
{
    // Asked before the dialog opens, so its first build can already tell that an answer is on its
    // way.
    game.online->friends.look_at(player.token);
    // Only the token is kept. The player passed in may belong to a list that is replaced while the
    // sheet is open.
    game.dialogs.open(player.name, [&game, token = player.token](Box& card, Action const& close) {
        Friends::Look<PlayerProfile> const& look = game.online->friends.profile();
        // Friends holds one looked-up profile at a time, so it must belong to this token, have
        // arrived and carry a name. Otherwise the sheet could show the player looked at before.
        bool const here = look.at == token.text && look.found && !look.found->name.empty();
        Scroll& body = card.scroll();
        body.gap(10).height(120);
        if (here) {
            who_it_is(body, game, *look.found);
            friendship(body, game, *look.found, close);
            if (look.found->guild)
                body.text(fill("Guilde : %s", {look.found->guild->name}), BODY);
            figures(body, *look.found);
            how_she_plays(body, game, *look.found);
        } else if (look.asks) {
            rows_to_come(body);
        } else {
            body.text("Ce profil n'est pas disponible pour le moment.", LEAD);
        }
        card.button("Fermer", SECOND_BUTTON, close);
    });
}
