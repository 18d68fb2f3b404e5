// Who is in the guild, who may do what, and how others come in.
#include "look/marks.h"
#include "online/online.h"
#include "player/game_state.h"
#include "screens/class_looks.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/guild/fighters.h"
#include "screens/guild/guild_parts.h"
#include "screens/pages.h"
#include "screens/toasts.h"
#include "stage/stage.h"
#include "words/typesetting.h"

namespace {

// Draws the member page from the guild state: the invitation code, the member rows and the way
// out. members_page goes no further when guild_head returns false; after that it reads the state
// and hands single members to member_row, whose button opens the dialog built by open_tools.
// Nothing here edits the member list: buttons send orders to the Guild object, and what they
// change shows once the state is read again. The drawing functions can run again over the same
// boxes, so what must last between two passes, like the wish in door, is kept in its box.
constexpr TextStyle NAME{Face::bold, 20, Ink::text};

struct RoleRow {
    GuildRole id;
    Text name;
    Text pill;
    Ink ink;
};
// The order matters: role_row finds a row by position and does not look at id. Rows follow the
// order of GuildRole, with member at index 1, so a new role needs its row at the matching place.
// An empty pill means that no tag stands beside the name.
constexpr RoleRow ROLES[] = {
    {GuildRole::member, "Membre", {}, Ink::soft},
    {GuildRole::officer, "Officier", "officier", Ink::shield},
    {GuildRole::vice, "Vice-chef", "vice-chef", Ink::gold},
    {GuildRole::leader, "Chef", "chef", Ink::gold},
};

// Indexes start at 1 for member, hence the minus one: index 3 reads ROLES[2]. The maximum turns
// index 0 into the member row; without it the unsigned subtraction would wrap round to a huge
// index.
RoleRow const& role_row(GuildRole role)
{
    return ROLES[std::max<std::size_t>(1, index_of(role)) - 1];
}

// Puts a dash in the middle for reading: "ABCDEF" becomes "ABC-DEF". A code of another length
// comes back unchanged, which also keeps substr(3) from throwing on a very short or empty one.
std::string pretty_code(std::string const& code)
{
    return code.size() == GUILD_CODE_LENGTH ? code.substr(0, 3) + "-" + code.substr(3) : code;
}

// The way in for others

void code(Box& card, Game& game, OwnGuild const& own)
{
    Box& row = card.row().gap(12);
    row.text(fill("Code : %s", {pretty_code(own.code)}), {Face::display, 26, Ink::gold}).shrinks().grow();
    // Copies the code without the dash shown above. The lambda holds its own copy of the string
    // because the press comes after this call has returned.
    row.button(
           "Copier", ACCENT_BUTTON,
           [&game, code = own.code] {
               game.toasts.say(
                   game.stage.device().copy(code) ? Text{"Code copié : partagez-le à ceux qui rejoignent."}
                                                  : "La copie n'a pas marché : notez le code.");
           })
        .width(130);
    GuildState const& state = game.online->guild.state();
    if (state.size() >= state.places())
        card.text("La guilde est complète : la grande salle du trésor ajoute des places.", CAPTION).ink(Ink::danger);
    else
        card.text("Les autres rejoignent avec ce code, depuis leur onglet Guilde.", CAPTION);
}

void door(Box& card, Game& game, bool open) // for leaders
{
    Guild& guild = game.online->guild;
    card.button("Nouveau code d'invitation", SECOND_BUTTON, [&game, &guild] {
        game.dialogs.ask(
            "Un nouveau code remplace l'ancien : ceux qui l'avaient ne peuvent plus l'utiliser.",
            [&guild] { guild.order(GuildAct::code, {}); });
    });
    Box& row = card.row().gap(12);
    Box& texts = row.column().gap(0).grow();
    texts.text("Guilde ouverte", ROW_TITLE);
    texts.text(
        open ? Text{"Ouverte, elle est dans la liste des guildes à rejoindre."}
             : "Fermée : on la rejoint seulement avec son code.",
        CAPTION);
    // The toggle moves at once while orders wait their turn, so two values are needed: open is
    // what the toggle shows, asked is what was last sent.
    struct Wish {
        bool open;
        bool asked; // of the website, which answers one wish after the other
    };
    // Kept in the row because the toggle's lambda writes to it after this function has returned; a
    // local variable would be gone by then.
    Wish& wish = row.keep<Wish>();
    if (row.is_new())
        wish = {open, open};
    // From a closed guild, {false, false}, a tap gives open = true and asked = false, and the next
    // pass without a pending wish sends true. While the guild is wishing, neither branch runs, so
    // the toggle holds its place. If it was tapped back meanwhile, the values differ again and a
    // second order follows. Once they agree and nothing is pending, the guild's own state takes
    // over, which also turns the toggle back if the wish was not granted.
    if (!guild.is_wishing() && wish.open != wish.asked) {
        wish.asked = wish.open;
        guild.order(GuildAct::open, {.open = wish.open});
    } else if (!guild.is_wishing()) {
        wish = {open, open};
    }
    row.add<Toggle>().name("guild_open").show(wish.open, [&wish](bool on) { wish.open = on; });
}

// What may be done with a member

void ask_role(Box& card, Guild& guild, GuildMember const& member, Action const& close)
{
    struct Choice {
        GuildRole role;
        Text words;
        ButtonStyle const& style;
    };
    // Leaves out the role the member already has, so a vice-chef is offered the two others. The
    // button copies the id and role, since the list of choices ends with the loop.
    for (Choice const& choice : {
             Choice{GuildRole::vice, "Nommer vice-chef", ACCENT_BUTTON},
             Choice{GuildRole::officer, "Nommer officier", ACCENT_BUTTON},
             Choice{GuildRole::member, "Rendre simple membre", SECOND_BUTTON},
         })
        if (choice.role != member.role)
            card.button(choice.words, choice.style, [&guild, id = member.id, role = choice.role, close] {
                close();
                guild.order(GuildAct::role, {.member = id, .role = role});
            });
}

void open_tools(Game& game, GuildMember const& member)
{
    // The member is copied into the dialog, which outlives the row that opened it. His role
    // therefore stays as it was at opening, while the player's own role is read from the state
    // when the card is built.
    game.dialogs.open(member.name, [&game, member](Box& card, Action const& close) {
        Guild& guild = game.online->guild;
        GuildRole const mine = guild.state().me.role;
        // Makes the action for a button that needs a confirmation: it closes this dialog, opens
        // the question, and sends the order if the answer is yes. The returned lambda holds copies
        // of act, question and id because it runs long after ask has returned.
        auto const ask = [&game, &guild, close, id = member.id](GuildAct act, std::string const& question) {
            return [&game, &guild, close, id, act, question] {
                close();
                game.dialogs.ask(question, [&guild, id, act] { guild.order(act, {.member = id}); });
            };
        };
        card.text(
            fill(
                "Rang : %s. Un vice-chef a les droits du chef ; un officier peut exclure les simples membres.",
                {role_row(member.role).name}),
            DETAIL);
        if (leads(mine) && member.role != GuildRole::leader)
            ask_role(card, guild, member, close);
        // Leadership passes on through hand_over, not through the role choices above. There is no
        // test here for the player himself: member_row gives no tools on his own line.
        if (mine == GuildRole::leader)
            card.button(
                "Nommer chef", ACCENT_BUTTON,
                ask(GuildAct::hand_over, fill("Confier la guilde à %s ? Vous redevenez membre.", {member.name})));
        if (may_exclude(mine, member.role))
            card.button(
                "Exclure", DANGER_BUTTON, ask(GuildAct::exclude, fill("Exclure %s de la guilde ?", {member.name})));
        card.button("Annuler", SECOND_BUTTON, close);
    });
}

// A member's line

class Presence : public With<Presence> {
public:
    void show(bool online) { online_ = online; }

protected:
    Widths content_widths() const override { return {16, 16}; }
    float content_height(float) const override { return 16; }
    void draw(Canvas& canvas) override
    {
        // The larger disc comes first, so the smaller one on top leaves a light rim that sets the
        // dot off from the portrait.
        canvas.disc(rect().middle(), 8, canvas.ink(Ink::light));
        canvas.disc(rect().middle(), 6, canvas.ink(online_ ? Ink::heal_fill : Ink::muted));
    }

private:
    bool online_ = false;
};

void face(Box& row, Game& game, GuildMember const& member)
{
    Portrait& face = row.add<Portrait>();
    face.show(class_face(game, member.class_id), 56);
    face.tint({1, 1, 1, member.online ? 1 : 0.6f});
    face.add<Presence>().pin(1, 1, {4, 4}).show(member.online);
}

void check_in_badge(Box& row, GuildState const& state, GuildMember const& member)
{
    if (!member.checked_in)
        return;
    Box& badge = row.row({.inside = {6, 4, 6, 4}, .fill = Ink::heal, .radius = 12, .tint = grey(1, 0.18f)}).gap(3);
    badge.add<CheckMark>().look(18, Ink::heal);
    badge.align(Align::centre);
    std::string told{Words{"A pointé aujourd'hui"}.str()};
    // The pointer is null when no fighter has the trained slot. The badge then keeps its check
    // mark and the plain tip, without a picture or a fighter's name.
    if (GuildFighter const* const trained = state.fighter(member.trained_slot)) {
        badge.picture({to_text(trained->id), "guild"}, 24);
        told = colon(told, fighter_name(state, trained->slot));
    }
    badge.tip(told);
}

void member_row(Box& list, Game& game, GuildMember const& member)
{
    Guild const& guild = game.online->guild;
    GuildRole const mine = guild.state().me.role;
    // Keyed by the member's id and not by position, since in_order can move a member when somebody
    // comes or goes.
    Box& row = guild_card(list.key(member.id), member.me ? Paint{Ink::heal} : Paint{}).row().gap(12);
    face(row, game, member);
    Box& texts = row.column().gap(0).grow();
    Box& name = texts.row().gap(8);
    name.text(member.name, NAME).ink(member.me ? Ink::heal : Ink::text).shrinks(14);
    if (member.level > 0)
        name.text(with_groups_kept(fill("niv. %d", {member.level})), CAPTION);
    if (RoleRow const& role = role_row(member.role); !role.pill.empty())
        tag(name, role.pill, role.ink);
    std::string about{class_name(member.class_id).str()};
    append_part(
        about,
        member.online            ? Words{"En ligne"}.str()
            : member.seen_at > 0 ? when_text(game, member.seen_at)
                                 : Words{"jamais vu"}.str(),
        DOT);
    texts.text(about, CAPTION).ink(member.online ? Ink::heal : Ink::soft);
    check_in_badge(row, guild.state(), member);
    // Repeats the tests behind the role and exclude buttons of open_tools, so that no dialog is
    // offered with nothing but "Annuler" in it. Change both together.
    bool const has_tools = (leads(mine) && member.role != GuildRole::leader) || may_exclude(mine, member.role);
    if (!member.me && has_tools)
        row.button(std::string{"…"}, PILL, [&game, member] { open_tools(game, member); })
            .width(52)
            .align(Align::centre)
            .name("member_tools");
}

// Who is there stands first, then who was there last.
std::vector<GuildMember> in_order(std::vector<GuildMember> members)
{
    // Sorts its own copy, so the state keeps its order. Pairs compare online first and seen_at
    // second, and the > puts the greater in front: (offline, 70), (online, 50), (offline, 90)
    // becomes online 50, offline 90, offline 70. Equal members keep the order they came in.
    std::stable_sort(members.begin(), members.end(), [](GuildMember const& a, GuildMember const& b) {
        return std::pair{a.online, a.seen_at} > std::pair{b.online, b.seen_at};
    });
    return members;
}

void leave(Box& page, Game& game)
{
    Button& button = page.button("Quitter la guilde", DANGER_BUTTON, [&game] {
        game.dialogs.ask("Quitter la guilde ? Un jour d'attente avant d'en rejoindre une autre.", [&game] {
            game.online->guild.leave();
        });
    });
    button.name("leave_guild");
    if (game.room.columns > 1)
        button.width(380).align(Align::start);
}

void members_page(Box& page, Game& game)
{
    // Must stay first: the code below dereferences state.guild without a test of its own.
    if (!guild_head(page, game))
        return;
    GuildState const& state = game.online->guild.state();
    Box& invite = guild_card(section(page, "Inviter"));
    if (game.online->guild.leads()) {
        Box& pair = side_by_side(invite, game);
        code(pair.column().gap(8), game, *state.guild);
        door(pair.column().gap(10), game, state.guild->open);
    } else {
        code(invite, game, *state.guild);
    }

    Box& list = section(page, "Les membres");
    // The check-ins are capped at the number of members, so 12 check-ins in a guild of 10 read
    // 10/10.
    list.text(
        joined(
            {members_text(state.size(), state.places()), fill("%d en ligne", {state.online()}),
             fill("%d/%d pointages", {std::min(state.today.checkins, state.size()), state.size()})},
            DOT),
        CAPTION);
    Box& rows = side_by_side(list, game).gap(10);
    // The sorted list is a temporary that ends with the loop. Whatever a row keeps for later, such
    // as its tools button, has to copy the member.
    for (GuildMember const& member : in_order(state.members))
        member_row(rows, game, member);
    leave(page, game);
}

} // namespace

Page const MEMBERS_PAGE{
    .name = "Membres",
    .icon = {"icon_team"},
    .place = Place::guild,
    .columns = 2,
    .show = members_page,
    .hidden = has_no_guild,
};
