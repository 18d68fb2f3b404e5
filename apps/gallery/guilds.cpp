// The guild's pages: small and large guilds, as leaders and members see them, with and without a connection.
#include "paint.h"

#include "look/inks.h"
#include "look/music.h"
#include "net/direct_http.h"
#include "online/online.h"
#include "player/player.h"
#include "screens/game_screen.h"
#include "stage/offscreen.h"
#include "stage/sound.h"

#include <cstdio>
#include <filesystem>

namespace {

constexpr double NOW = 1'799'236'800; // a Wednesday at noon
constexpr double HOUR = 3600;

struct Shape {
    char const* name;
    Size size;
};
constexpr Shape SHAPES[] = {{"phone", {720, 1560}}, {"desktop", {1920, 1080}}};

struct Case {
    char const* name;
    int members = 0; // 0: in no guild
    GuildRole role = GuildRole::member;
    bool online = true;
};
constexpr Case CASES[] = {
    {"nobody"},
    {"nobody-offline", 0, {}, false},
    {"1-leader", 1, GuildRole::leader},
    {"5-leader", 5, GuildRole::leader},
    {"5-member", 5, GuildRole::member},
    {"5-offline", 5, GuildRole::member, false},
    {"20-leader", 20, GuildRole::leader},
    {"20-member", 20, GuildRole::member},
};

constexpr char const* NAMES[] = {"Ondine", "Zoé",   "Ali",    "Noor",  "Ida",    "Maximilienne", "Basile",
                                 "Célia",  "Dov",   "Elsa",   "Farid", "Gaëlle", "Hugo",         "Inès",
                                 "Jules",  "Katia", "Léonie", "Milo",  "Nina",   "Oscar"};

constexpr ClassId PLAYED[] = {ClassId::priest, ClassId::druid, ClassId::bard, ClassId::monk, ClassId::shaman};

void add_members(GuildState& state, Case const& shown)
{
    for (int i = 0; i < shown.members; ++i) {
        bool const leads = i == (shown.role == GuildRole::leader ? 0 : 1);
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
        fighter.level = fighter.next_cost = members + slot;
        fighter.points = slot == 2 ? fighter.next_cost - 1 : slot - 1;
        state.fighters.push_back(fighter);
    }
}

void add_raids(GuildState& state)
{
    state.raid_next = {state.team_level() + 1, state.team_level()};
    state.raid = GuildRaid{.id = 3, .level = state.raid_next.level, .present = {"Zoé", "Ali"}};
    state.raid_best = BestRaid{1, state.team_level(), 152, 3};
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

GuildState state_of(Case const& shown)
{
    GuildState state;
    for (GuildBuff const kind : all_ids<GuildBuff>())
        state.rules.buffs[kind] = {20, 0.1};
    state.rules.upgrades[GuildUpgrade::hall] = {{40, 80, 160, 320, 640}, 2};
    state.rules.upgrades[GuildUpgrade::banner] = {{60, 120, 240}, 0.2};
    state.rules.upgrades[GuildUpgrade::coffers] = {{30, 60, 120, 240}, 0.1};
    if (shown.members == 0) {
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
    state.today = {shown.members / 2, std::max(1, shown.members * 4 / 5)};
    int const goal = std::max(500, 250 * shown.members);
    state.objective = GuildObjective{
        .goal = goal,
        .total = goal * 3 / 5,
        .mine = 41,
        .blasons = 20,
        .ends_at = NOW + 108 * HOUR,
        .tiers = {{goal / 2, 1, true}, {goal, 2}},
        .top = {{"Zoé", 210}, {"Ali", 64}, {"Noor", 50}}};
    if (shown.members == 1)
        return state; // founded today
    add_raids(state);
    state.treasury.blasons = 45;
    state.treasury.buffs[GuildBuff::gold] = NOW + 20 * HOUR;
    state.treasury.buffs[GuildBuff::hp] = NOW + 50 * HOUR;
    state.treasury.upgrades[GuildUpgrade::hall] = 1;
    return state;
}

std::string clean_folder()
{
    std::filesystem::path const folder = std::filesystem::temp_directory_path() / "vornelle-gallery-guild";
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
    return folder.string();
}

class Member {
public:
    Member(Shape const& shape, Case const& shown, std::string const& art)
        : told_{state_of(shown)},
          pictures_{art},
          offscreen_{static_cast<int>(shape.size.width), static_cast<int>(shape.size.height)}
    {
        clock_.anchor(NOW);
        player_.new_game(1);
        player_.profile.set_player_name("Ondine");
        player_.state.load(Json::parse(R"({"healer_level": 17, "shards": 12, "wave": 27, "best_wave_run": 27})"));
        stage_.resize(shape.size, {}, 1);
        screen_.emplace(stage_, player_, fight_, sprites_, sounds_, music_);
        screen_->game().online = &online_;
        stage_.show([this](Box& screen) { screen_->show(screen); });
        fight_.start();
        pass(0.5f);
        online_.guild.refresh();
        pass(0.5f);
        reached_ = shown.online;
        online_.guild.refresh();
        pass(0.5f);
    }
    void save(Page const& page, std::string const& file)
    {
        screen_->game().go.open(page);
        pass(1.2f);
        write_png(file, offscreen_.picture(stage_));
        std::printf("%s\n", file.c_str());
    }

private:
    void pass(float seconds)
    {
        for (; seconds > 0; seconds -= 0.05f) {
            requests_.deliver();
            online_.frame(0.05);
            stage_.step(0.05f);
        }
    }

    GuildState told_;
    bool reached_ = true;
    ServerClock clock_;
    UserFiles files_{clean_folder()};
    Player player_{files_, clock_, 4};
    Combat fight_{player_.state, 4};
    DirectHttp http_{[this](HttpRequest const& request) {
        if (!reached_)
            return HttpReply{.outcome = HttpOutcome::no_connection};
        bool const is_guild = request.address.find("/api/guild") != std::string::npos;
        return HttpReply{.status = 200, .body = is_guild ? json_of(told_) : "{}"};
    }};
    Requests requests_{http_};
    Website site_{requests_, clock_, {"http://vornelle.test", "game"}};
    Online online_{site_, player_, files_};
    Fonts fonts_{"/usr/share/fonts/truetype"};
    Pictures pictures_;
    Sprites sprites_{pictures_};
    Sounds sounds_;
    Music music_{sounds_, "", player_.state.random};
    Offscreen offscreen_;
    Stage stage_{fonts_, pictures_, night()};
    std::optional<GameScreen> screen_;
};

} // namespace

void paint_guilds(Request const& request)
{
    for (Shape const& shape : SHAPES)
        for (Case const& shown : CASES) {
            std::optional<Member> member;
            for (Page const* page : {&GUILD_PAGE, &RAID_PAGE, &TREASURY_PAGE, &MEMBERS_PAGE}) {
                std::string const name =
                    std::string{"guild-"} + shape.name + "-" + shown.name + "-" + std::string{page->name.french()};
                if (!request.wants(name) || (shown.members == 0 && *page != GUILD_PAGE))
                    continue;
                if (!member)
                    member.emplace(shape, shown, request.art);
                member->save(*page, request.out + "/" + name + ".png");
            }
        }
}
