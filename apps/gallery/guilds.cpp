// The guild's pages: small and large guilds, as leaders and members see them, with and without a connection, and what
// their buttons open.
#include "online_game.h"
#include "paint.h"

namespace {

constexpr double NOW = OnlineGame::NOW;
// In seconds, like NOW.
constexpr double HOUR = 3600;

// One guild as one player sees it. The name becomes part of the file names, and scenes refer to
// it.
struct Case {
    char const* name;
    int members = 0; // 0: in no guild
    GuildRole role = GuildRole::member;
    bool online = true;
    int gift = 0; // shards
};
// Twenty members are the most that NAMES has names for. The leader of one has a guild without
// raids or treasury, as state_of() stops early there.
constexpr Case CASES[] = {
    {"nobody"},
    {"nobody-offline", 0, {}, false},
    {"founder", 0, {}, true, 60},
    {"1-leader", 1, GuildRole::leader},
    {"5-leader", 5, GuildRole::leader},
    {"5-member", 5, GuildRole::member},
    {"5-offline", 5, GuildRole::member, false},
    {"20-leader", 20, GuildRole::leader},
    {"20-member", 20, GuildRole::member},
};

// Touches are made in order, each on what the one before has opened. A scene whose case matches no
// name in CASES is silently never painted.
struct Scene {
    char const* name;
    char const* of; // the case in which it is played
    Page const& page;
    std::vector<Text> touches;
};
Scene const SCENES[] = {
    {"found", "founder", GUILD_PAGE, {"found_guild"}},
    {"code", "founder", GUILD_PAGE, {"join_by_code"}},
    {"fighter", "5-leader", GUILD_PAGE, {"Rempart"}},
    {"class", "5-leader", GUILD_PAGE, {"Rempart", "Changer de classe"}},
    {"trained", "5-leader", GUILD_PAGE, {"train"}},
    {"rules", "5-leader", RAID_PAGE, {"Règles"}},
    {"spells", "5-leader", RAID_PAGE, {"enter_raid"}},
    {"room", "5-leader", RAID_PAGE, {"enter_raid", "bring_spells"}},
    {"calls", "5-leader", RAID_PAGE, {"enter_raid", "bring_spells", "call_members"}},
    {"purse", "5-leader", TREASURY_PAGE, {"Règles"}},
    {"tools", "20-leader", MEMBERS_PAGE, {"member_tools"}},
    {"leaving", "20-member", MEMBERS_PAGE, {"leave_guild"}},
};

// The first is the player. The second leads the guild when the player does not, and state_of()
// names the same two as leaders.
constexpr char const* NAMES[] = {"Ondine", "Zoé",   "Ali",    "Noor",  "Ida",    "Maximilienne", "Basile",
                                 "Célia",  "Dov",   "Elsa",   "Farid", "Gaëlle", "Hugo",         "Inès",
                                 "Jules",  "Katia", "Léonie", "Milo",  "Nina",   "Oscar"};

constexpr ClassId PLAYED[] = {ClassId::priest, ClassId::druid, ClassId::bard, ClassId::monk, ClassId::shaman};

void add_members(GuildState& state, Case const& shown)
{
    for (int i = 0; i < shown.members; ++i) {
        // Exactly one member leads: number 0 if the player is the leader, otherwise number 1.
        bool const leads = i == (shown.role == GuildRole::leader ? 0 : 1);
        // The remainders spread the roles and states without chance, so pictures stay the same
        // from run to run. Of twenty, 2, 9 and 16 are vices and 3, 8, 13 and 18 officers. Last
        // visits lie i * i hours back, from one hour for number 1 to 361 for number 19. Odd
        // numbers have checked in and trained slot 2 or 4, while even ones keep 0 for none.
        state.members.push_back(
            {.id = i + 1,
             .name = NAMES[i],
             .role = leads    ? GuildRole::leader
                 : i % 7 == 2 ? GuildRole::vice
                 : i % 5 == 3 ? GuildRole::officer
                              : GuildRole::member,
             .class_id = PLAYED[i % 5],
             .level = 12 + 3 * i,
             .me = i == 0,
             .online = i % 3 == 0,
             .seen_at = NOW - i * i * HOUR,
             .checked_in = i % 2 == 1,
             .trained_slot = i % 2 == 1 ? 1 + i % 4 : 0});
    }
}

void add_fighters(GuildState& state, int members)
{
    int slot = 0;
    for (FighterId const id :
         {FighterId::rempart, FighterId::sentinelle, FighterId::duelliste, FighterId::arbaletrier}) {
        GuildFighter fighter;
        fighter.slot = ++slot;
        fighter.id = id;
        // Level and cost are the same number: with five members, 6 to 9 for the four slots.
        fighter.level = fighter.next_cost = members + slot;
        // The second fighter is one point short of its cost, 6 of 7 with five members, to show a
        // bar that is nearly full. The others have 0, 2 and 3 points.
        fighter.points = slot == 2 ? fighter.next_cost - 1 : slot - 1;
        state.fighters.push_back(fighter);
    }
}

void add_raids(GuildState& state)
{
    // The next raid is one level above the team's. The open raid below takes its level from here,
    // so the two cannot disagree.
    state.raid_next = {state.team_level() + 1, state.team_level()};
    // The number 3 is also the raid in raid_room() and in the pass that answer() gives out. Change
    // them together.
    state.raid = GuildRaid{.id = 3, .level = state.raid_next.level, .present = {"Zoé", "Ali"}};
    state.raid_best = BestRaid{1, state.team_level(), 152, 3};
    // Newest first: one won 20 hours ago, one lost 50 hours ago with 37% of the monster left.
    state.raids = {
        {.won = true,
         .seconds = 152,
         .level = state.team_level(),
         .finished_at = NOW - 20 * HOUR,
         .healers = {{"Zoé", 51000, "1"}, {"Ali", 42000, "2"}, {"Noor", 12000, "3"}}},
        {.held = true,
         .monster_left = 0.37,
         .seconds = 180,
         .level = 5,
         .finished_at = NOW - 50 * HOUR,
         .healers = {{"Ali", 8000, "2"}}}};
}

// Fills the state in stages and returns early twice: without a guild there are just rules and
// guilds to join, and with a single member there are no raids and no treasury.
GuildState state_of(Case const& shown)
{
    GuildState state;
    for (GuildBuff const kind : all_ids<GuildBuff>())
        state.rules.buffs[kind] = {20, 0.1};
    state.rules.upgrades[GuildUpgrade::hall] = {{40, 80, 160, 320, 640}, 2};
    state.rules.upgrades[GuildUpgrade::banner] = {{60, 120, 240}, 0.2};
    state.rules.upgrades[GuildUpgrade::coffers] = {{30, 60, 120, 240}, 0.1};
    if (shown.members == 0) {
        // The third entry leaves out its last number, so the list also shows a guild with the
        // default there.
        state.guilds = {
            {1, "Les Veilleurs", "Zoé", 12, 4},
            {2, "Le Dernier Rempart", "Maximilienne", 19, 2},
            {3, "Lune", "Ali", 1}};
        return state;
    }
    state.guild = OwnGuild{
        .name = "Les Veilleurs", .leader = shown.role == GuildRole::leader ? "Ondine" : "Zoé", .code = "K7M2QX"};
    state.me.role = shown.role;
    add_members(state, shown);
    add_fighters(state, shown.members);
    // Half of the members, rounded down, is the count of odd numbers that add_members() has
    // checked in: 2 of 5, 10 of 20. The second number is four fifths, at least 1 so that a guild
    // of one does not get 0.
    state.today = {shown.members / 2, std::max(1, shown.members * 4 / 5)};
    // Five members make a goal of 1250 with 750 reached. Three fifths lie between the tiers at 625
    // and 1250, so the first is marked as reached and the second is not. A guild of one gets the
    // minimum of 500.
    int const goal = std::max(500, 250 * shown.members);
    state.objective = GuildObjective{
        .goal = goal,
        .total = goal * 3 / 5,
        .mine = 41,
        .blasons = 20,
        .ends_at = NOW + 108 * HOUR,
        .tiers = {{goal / 2, 1, true}, {goal, 2}},
        .top = {{"Zoé", 210}, {"Ali", 64}, {"Noor", 50}}};
    state.me.can_check_in = shown.members > 1; // else it was founded today
    if (shown.members == 1)
        return state;
    // Comes after add_fighters(), as the raids take their levels from the team.
    add_raids(state);
    state.treasury.blasons = 45;
    state.treasury.buffs[GuildBuff::gold] = NOW + 20 * HOUR;
    state.treasury.buffs[GuildBuff::hp] = NOW + 50 * HOUR;
    state.treasury.upgrades[GuildUpgrade::hall] = 1;
    return state;
}

// Three of four seats are taken, one by somebody who has left.
std::vector<std::string> raid_room()
{
    Lobby lobby{.slots = 4};
    lobby.players = {
        {.player = "2", .name = "Maximilienne-Zoé", .class_id = ClassId::druid, .leader = true, .here = true},
        {.player = "1", .name = "Ondine", .class_id = ClassId::priest, .here = true},
        {.player = "3", .name = "Ali", .class_id = ClassId::bard}};
    // Takes the first six spells of the class as picks and the first four of those as kept, so
    // what is kept is part of what was picked. The player who has left has chosen as well.
    for (LobbySeat& seat : lobby.players)
        for (Spell const& spell : find_class(seat.class_id)->spells)
            if (seat.picks.size() < 6) {
                seat.picks.push_back(spell.id);
                if (seat.kept.size() < 4)
                    seat.kept.push_back(spell.id);
            }
    // The welcome goes before the lobby. It says that the player is number 1, Ondine in the lobby,
    // and its count of 2 leaves out the one who is no longer here.
    return {text_of(RoomJoined{.raid = "3", .players = 2, .you = "1"}), text_of(lobby)};
}

// One player's game with a guild server in the same process. played_ is declared last because its
// request handler reads told_, reached_ and host_, which must exist before it and outlive it. The
// handler holds this, so a Member must not move.
class Member {
public:
    Member(Shape const& shape, Case const& shown, std::string const& art)
        : told_{state_of(shown)}, played_{shape.size, art, [this](HttpRequest const& request) {
                                              return answer(request);
                                          }}
    {
        // The first look succeeds even in the offline cases. Then the connection is cut and the
        // game looks again, so those pages show what was known before together with the failure.
        played_.game().state.purse.grant_shards(shown.gift);
        look();
        reached_ = shown.online;
        look();
    }
    void open(Page const& page)
    {
        played_.game().go.open(page);
        pass(1.2f);
    }
    void touch(Text words)
    {
        // The 1.2 seconds after a touch let a dialog open or a reply come in, so that the next
        // touch finds its words.
        played_.touch(words);
        pass(1.2f);
    }
    void save(std::string const& file) { played_.save(file); }

private:
    void look()
    {
        played_.game().online->guild.refresh();
        pass(0.5f);
    }
    void pass(float seconds)
    {
        // Steps of a tenth of a second, with game and host in turn, so that an answer can come
        // within the same wait. Rounding of the float may add one step.
        for (; seconds > 0; seconds -= 0.1f) {
            played_.pass(0.1f);
            host_.pass();
        }
    }
    HttpReply answer(HttpRequest const& request) const
    {
        // Finds the path anywhere in the address, so the ticket has to be asked for before
        // /api/guild, which its address contains as well.
        auto const asks = [&request](char const* path) { return request.address.find(path) != std::string::npos; };
        // A check-in fails even with a connection, so told_ stays the one truth about who has
        // checked in.
        if (!reached_ || asks("/checkin")) // which shows all the same
            return {.outcome = HttpOutcome::no_connection};
        if (asks("/api/guild/raid/ticket"))
            return {
                .status = 200,
                .body = json_of(RaidEntrance{.url = host_.address(), .pass = {R"({"raid": "3"})", "x"}})};
        // The whole state answers any other guild request, whatever it asked to change. The rest
        // get an empty object.
        return {.status = 200, .body = asks("/api/guild") ? json_of(told_) : "{}"};
    }

    GuildState told_;
    bool reached_ = true;
    Host host_{raid_room()};
    OnlineGame played_;
};

// The sections of one case share a Member and are opened in turn, which saves starting a game for
// each page.
void paint_sections(Request const& request, Shape const& shape, Case const& shown, std::string const& start)
{
    std::optional<Member> member;
    for (Page const* page : {&GUILD_PAGE, &RAID_PAGE, &TREASURY_PAGE, &MEMBERS_PAGE}) {
        std::string const name = start + std::string{page->name.french()};
        // Without a guild, only the guild page is painted.
        if (!request.wants(name) || (shown.members == 0 && *page != GUILD_PAGE))
            continue;
        // Built at the first wanted picture, so a case that nobody asked for costs nothing.
        if (!member)
            member.emplace(shape, shown, request.art);
        member->open(*page);
        member->save(request.out + "/" + name + ".png");
    }
}

void paint_scenes(Request const& request, Shape const& shape, Case const& shown, std::string const& start)
{
    for (Scene const& scene : SCENES) {
        // The string_view makes this compare the letters. Two bare pointers would be compared by
        // address.
        if (std::string_view{scene.of} != shown.name || !request.wants(start + scene.name))
            continue;
        // A new Member for each scene, since touches leave dialogs open and may change the state.
        Member member{shape, shown, request.art};
        member.open(scene.page);
        for (Text const words : scene.touches)
            member.touch(words);
        member.save(request.out + "/" + start + scene.name + ".png");
    }
}

} // namespace

void paint_guilds(Request const& request)
{
    for (Shape const& shape : SHAPES)
        for (Case const& shown : CASES) {
            // Gives names such as 5-leader followed by rules after the shape, so a request can
            // pick out a shape, a case or one picture.
            std::string const start = std::string{"guild-"} + shape.name + "-" + shown.name + "-";
            paint_sections(request, shape, shown, start);
            paint_scenes(request, shape, shown, start);
        }
}
