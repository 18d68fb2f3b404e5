// The pages of the game, played for a moment.
#include "paint.h"

#include "look/inks.h"
#include "look/music.h"
#include "player/player.h"
#include "screens/board/side_runs.h"
#include "screens/game_screen.h"
#include "screens/rack/weapon_sheet.h"
#include "screens/tent/problem_sheet.h"
#include "screens/wardrobe.h"
#include "stage/offscreen.h"
#include "stage/sound.h"
#include "tests/base/test_folder.h"
#include "words/clicks.h"

#include <cstdio>

namespace {

// A player in mid-game, whom the scenes rely on. The numbers under equipment match uids in the
// inventory: the mage's 2 is the staff. visit_all() also compares this pointer to recognise the
// player.
constexpr char const* PLAYER =
    R"({"healer_class": "priest", "healer_level": 17, "healer_xp": 400, "gold": 48200, "shards": 12,
"wave": 27, "best_wave_run": 27, "best_wave_ever": 41, "specialization": "divine", "talents": ["heal_chain", "heal_crit", "wave_power"],
"spell_ranks": {"heal": 5, "renew": 3, "wave": 4, "shield": 2}, "gambits_enabled": false, "relics_owned": ["staff_dawn", "tome_echo", "staff_zeal", "relic_ward"], "relics_seen": ["staff_dawn"],
"healer_upgrades": {"tap": 6, "mana": 8, "regen": 7, "efficiency": 9, "might": 10},
"hero_levels": {"warrior": {"level": 16, "xp": 90}, "archer": {"level": 15, "xp": 30}, "mage": {"level": 15, "xp": 120}, "rogue": {"level": 14, "xp": 10}},
"hero_upgrades": {"warrior:hp": 14, "warrior:dmg": 8, "warrior:armor": 9, "archer:hp": 9, "archer:dmg": 12, "archer:armor": 3, "mage:hp": 8,
"mage:dmg": 13, "mage:armor": 2, "rogue:hp": 9, "rogue:dmg": 12, "rogue:armor": 3, "healer:hp": 9, "healer:armor": 2},
"hero_perks": {"warrior": ["colossus"], "archer": ["agility"]}, "owned_heroes": ["paladin"], "equipment": {"warrior": 1, "mage": 2, "archer": 3}, "inventory": [
{"uid": 1, "type": "sword", "rarity": 1, "stars": 2}, {"uid": 2, "type": "staff", "rarity": 2}, {"uid": 3, "type": "bow", "rarity": 1},
{"uid": 4, "type": "sword", "rarity": 2, "stars": 1}, {"uid": 5, "type": "dagger"}, {"uid": 6, "type": "dagger"}, {"uid": 7, "type": "dagger"},
{"uid": 8, "type": "axe", "rarity": 3, "locked": true}, {"uid": 9, "type": "bow", "rarity": 1}, {"uid": 10, "type": "staff", "stars": 4}],
"artifacts_unlocked": true, "pearls": 640, "familiars": {"turtle": 3, "fox": 1}, "familiar_along": "fox"})";

// With long names and numbers.
constexpr char const* VETERAN =
    R"({"healer_class": "enchantress", "healer_level": 187, "gold": 8.21e21, "shards": 18400, "pearls": 12800, "wave": 1084,
"best_wave_run": 1084, "best_wave_ever": 1311, "ascensions": 41, "ascended_waves": 20312, "specialization": "ward",
"owned_heroes": ["lancer", "knife", "hedge_witch", "rune_guard"], "party_slots": ["lancer", "knife", "hedge_witch", "rune_guard"],
"hero_levels": {"lancer": {"level": 180}, "knife": {"level": 180}, "hedge_witch": {"level": 180}, "rune_guard": {"level": 180}},
"relics_owned": ["staff_dawn", "staff_zeal", "staff_tides", "tome_clarity", "tome_echo", "tome_haste", "relic_martyr", "relic_ward",
"relic_greed"], "relic_ranks": {"staff_dawn": 5}, "relics_equipped": {"staff": "staff_dawn", "tome": "tome_echo"},
"divine": {"gold": 10, "xp": 10, "heal": 10, "gambit": 2}, "bestiary_kills": {"goblins": 100000, "slimes": 100000},
"inventory": [{"uid": 1, "type": "axe", "rarity": 8, "stars": 5}, {"uid": 2, "type": "dagger", "rarity": 7, "stars": 3}],
"equipment": {"rune_guard": 1, "knife": 2}, "gambits_enabled": true, "artifacts_unlocked": true,
"familiars": {"black_cat": 5, "dragonling": 5}, "familiar_along": "dragonling"})";

// One window to paint, with the player in it. Unless told otherwise it is used by touch and shows
// PLAYER.
struct Shape {
    char const* name;
    int width;
    int height;
    bool mouse = false;
    char const* player = PLAYER;
};
constexpr Shape SHAPES[] = {
    {"phone", 720, 1280},
    {"newcomer", 720, 1280, false, "{}"},
    {"veteran", 720, 1280, false, VETERAN},
    {"side", 1280, 720},
    {"tablet", 1200, 1600},
    {"wide", 1440, 900, true},
    {"desktop", 1920, 1080, true}};

// One screen, played for a moment, so that its pictures show a fight in progress.
class Visit {
public:
    // Builds the game in steps: state first, then the size of the stage, then the screen, then
    // seven seconds of fight. The screen comes after the load, so that it starts from the loaded
    // player.
    Visit(Shape const& shape, bool at_night, std::string const& art)
        : pictures_{art},
          sprites_{pictures_},
          offscreen_{shape.width, shape.height},
          stage_{fonts_, pictures_, at_night ? night() : day()}
    {
        speak_of_clicks(shape.mouse);
        player_.new_game(1);
        player_.state.load(Json::parse(shape.player));
        stage_.resize({static_cast<float>(shape.width), static_cast<float>(shape.height)}, {}, 1);
        // An optional, because it must wait for the body of the constructor while its place among
        // the members stays last.
        screen_.emplace(stage_, player_, fight_, sprites_, sounds_, music_);
        // The stage keeps a function that holds this, so a Visit must stay where it was made.
        stage_.show([this](Box& screen) { screen_->show(screen); });
        fight_.start();
        pass(7);
    }

    // Advances fight and stage by the same 0.02 seconds in turn, so pictures and fight agree. The
    // seven seconds of the constructor are about 350 rounds.
    void pass(float seconds)
    {
        for (; seconds > 0; seconds -= 0.02f) {
            fight_.advance(0.02);
            stage_.step(0.02f);
        }
    }

    // Writes the picture first, then prints the times and counts of the stage. Four corners make a
    // quad, so 400 corners are printed as 100 quads.
    void save(std::string const& name)
    {
        std::string const file = name + ".png";
        write_png(file, offscreen_.picture(stage_));
        Stage::Times const& times = stage_.times();
        std::printf(
            "%-40s page %3.0f us, layout %3.0f us, drawing %3.0f us, %zu quads, %d calls\n", file.c_str(), times.page,
            times.layout, times.drawing, stage_.canvas().corners.size() / 4, offscreen_.calls());
    }

    // Leaves the finger down, which lets a scene carry something; a release has to follow. Does
    // nothing if the words are not found.
    void press(Text words)
    {
        if (Widget* const widget = stage_.root().find(words.str()))
            stage_.press(widget->rect().middle());
    }
    // Needs a press before it, for the starting point, and the words must be on the screen. The
    // finger moves in three steps, as a hand would: from (100, 100) to (300, 200) it passes (200,
    // 150) and (280, 190).
    void drag_to(Text words)
    {
        Point const from = stage_.finger().start;
        Point const way = stage_.root().find(words.str())->rect().middle() - from;
        for (float share : {0.5f, 0.9f, 1.0f})
            stage_.move(from + way * share);
    }
    // The wait lets the page arrive before a picture is taken or something is touched.
    void open(Page const& page, HeroId hero = {})
    {
        game().go.open(page, hero);
        pass(0.6f);
    }
    // A full tap: reveal, wait, press, release, wait. press() looks for the words again, because
    // the widget may have moved while it was being revealed. If nothing is found, the time passes
    // all the same.
    void touch(Text words)
    {
        if (Widget* const widget = stage_.root().find(words.str()))
            widget->reveal();
        pass(0.3f);
        press(words);
        stage_.release(stage_.finger().at);
        pass(0.6f);
    }

    // Valid once the constructor has made the screen.
    Game& game() { return screen_->game(); }
    Stage& stage() { return stage_; }

private:
    // Declared in the order of need, as the constructors take references to earlier members: the
    // fight uses the player's state, the stage the fonts and pictures. The screen refers to most
    // of them and is destroyed first.
    ServerClock clock_;
    TestFolder folder_; // letters come only once
    UserFiles files_{folder_.path()};
    Player player_{files_, clock_, 4};
    Combat fight_{player_.state, 4};
    Fonts fonts_;
    Pictures pictures_;
    Sprites sprites_;
    Sounds sounds_;
    Music music_{sounds_, "", player_.state.random};
    Offscreen offscreen_;
    Stage stage_;
    std::optional<GameScreen> screen_;
};

// What is to be seen beside the pages themselves. Each scene goes on where the one before it ended.
struct Scene {
    char const* name;
    void (*play)(Visit&);
};

// The order is part of the content. A scene may rely on a panel, a held finger or a run that an
// earlier one left behind, so one that is moved, removed or inserted can break those after it.
constexpr Scene SCENES[] = {
    {"spell",
     [](Visit& visit) {
         visit.game().fight.cast(SpellId::wave);
         visit.pass(1.3f);
     }},
    {"carried",
     [](Visit& visit) {
         // The spell is pressed but not let go, then dragged onto a hero. The finger is still down
         // when this scene ends.
         visit.press("Soin majeur");
         visit.pass(0.1f);
         visit.drag_to("Bram");
         visit.game().toasts.say("En rafale, chaque petit soin coûte un peu plus.");
         visit.pass(0.4f);
     }},
    {"healed",
     [](Visit& visit) {
         // Lets go of what the scene before is carrying, then waits for the effect to show.
         visit.stage().release(visit.stage().finger().at);
         visit.pass(1.7f);
     }},
    {"picker",
     [](Visit& visit) {
         visit.open(GAMBITS_PAGE);
         visit.touch("Un allié sous le seuil de PV");
     }},
    {"question",
     [](Visit& visit) {
         // Goes back from the picker that the last scene opened; several scenes below begin in the
         // same way.
         visit.stage().back();
         visit.open(SPELLS_PAGE);
         visit.touch("Soin vengeur");
     }},
    {"hero",
     [](Visit& visit) {
         visit.stage().back();
         visit.open(COMPANIONS_PAGE, HeroId::mage);
     }},
    {"weapon",
     [](Visit& visit) {
         visit.open(GEAR_PAGE);
         open_weapon(visit.game(), 4);
         visit.pass(0.6f);
     }},
    {"wardrobe",
     [](Visit& visit) {
         visit.stage().back();
         open_wardrobe(visit.game(), HeroId::healer);
         visit.pass(0.6f);
     }},
    {"familiar",
     [](Visit& visit) {
         visit.stage().back();
         visit.open(DEN_PAGE);
         visit.touch("Tortue");
     }},
    {"mailbox",
     [](Visit& visit) {
         visit.open(FIGHT_PAGE);
         // Two letters, one with a gift and a text and one with just a title, so that both kinds
         // are in the list. They are handed straight to the post, with no server involved.
         Json const letters = Json::parse(
             R"({"letters": [{"id": 1, "title_fr": "Merci d'avoir signalé le dragon coincé !", "shards": 5, "pearls": 40,
                 "body_fr": "Il a retrouvé le chemin de sa grotte. Voici de quoi faire quelques vœux."},
                {"id": 2, "title_fr": "Le tournoi commence samedi"}]})");
         visit.game().post.receive(read_as<TeamLetters>(letters).letters);
         visit.game().post.open_mailbox();
         visit.pass(0.6f);
     }},
    {"letter", [](Visit& visit) { visit.touch("Merci d'avoir signalé le dragon coincé !"); }},
    {"raven",
     [](Visit& visit) {
         // Empties the mailbox state that the two scenes before used, and gives the raven time to
         // appear.
         visit.game().post.mailbox = {};
         visit.pass(1.6f);
     }},
    {"explained",
     [](Visit& visit) {
         visit.stage().right_press(visit.stage().root().find(Text{"Vague de lumière"}.str())->rect().middle());
         visit.pass(0.6f);
     }},
    {"away",
     [](Visit& visit) {
         visit.stage().back();
         // 30000 seconds are 8 hours and 20 minutes away from the game.
         visit.game().state.time_away.apply_offline_seconds(30000);
         // Announces the settled time by hand, since the line above was called directly.
         visit.game().state.announcer.tell(visit.game().state.events.time_away_settled, true);
         visit.pass(0.6f);
     }},
    {"healers",
     [](Visit& visit) {
         // Answers the panel of the scene before, which would otherwise lie over the page.
         visit.touch("Continuer");
         visit.open(DECK_PAGE);
         visit.touch("Lancer un run");
     }},
    {"deck-talismans",
     [](Visit& visit) {
         visit.stage().back();
         // Starts the run in the state itself, so that the page then offers to resume it.
         visit.game().state.deck_week.rd_start(ClassId::druid);
         visit.open(DECK_PAGE);
         visit.touch("Reprendre le run");
         visit.pass(0.5f);
     }},
    {"deck-map",
     [](Visit& visit) {
         // Takes the first talisman on offer, which brings the run on to its map.
         visit.game().state.deck_week.rd_move([](DeckRun& run) { return deck::take_talisman(run, 0); });
         visit.pass(0.5f);
     }},
    {"deck-fight",
     [](Visit& visit) {
         // The middle is taken once, before the press, so that press and release hit the same
         // point even if the page changes in between.
         Point const room = visit.stage().find("deck_room")->rect().middle();
         visit.stage().press(room);
         visit.stage().release(room);
         visit.pass(1);
         visit.touch("Sève");
         visit.pass(0.5f);
     }},
    {"deck-turn",
     [](Visit& visit) {
         visit.touch("Bram");
         visit.touch("Fin du tour");
         visit.pass(0.8f);
     }},
    {"deck-long-names",
     [](Visit& visit) {
         // Replaces the whole hand by eight chosen cards, to see how long names fit. The change
         // goes through rd_move, like the talisman above, and not past it.
         visit.game().state.deck_week.rd_move([](DeckRun& run) {
             using D = DeckCardId;
             std::vector<HeldCard>& hand = run.fight.hand;
             hand.clear();
             for (D const id :
                  {D::shield, D::ch_rewind, D::dr_form, D::m_jab, D::w_thread, D::revive, D::i_trick, D::focus})
                 hand.push_back({id});
             return hand.size();
         });
         visit.pass(1.5f);
     }},
    {"problem",
     [](Visit& visit) {
         visit.stage().back();
         visit.open(SETTINGS_PAGE);
         // Static, because the sheet is still open with this draft after the function has
         // returned.
         static ProblemDraft draft;
         report_problem(visit.game(), draft);
         visit.pass(0.6f);
     }},
    {"cards",
     [](Visit& visit) {
         visit.stage().back();
         visit.open(FIGHT_PAGE);
         start_trial(visit.game(), ClassId::priest);
         // Reports the wave at which a trial hands out cards, which saves playing up to it.
         visit.game().state.waves.register_wave_cleared(TRIAL_CARD_EVERY, 100, 100);
         visit.pass(2.4f);
     }},
    {"recap",
     [](Visit& visit) {
         TrialCards& cards = visit.game().state.trial_cards;
         // Needs the offer that the scene before brought about: the front of an empty list must
         // not be read.
         cards.take_trial_card(cards->trial_offer.front());
         // One card is taken before the end, so that the recap has something to tell.
         end_trial(visit.game(), SideRunResult::Cause::player);
         visit.pass(0.6f);
     }},
};

// Paints what the request wants of one shape by day or night. Pages come first and are independent
// of each other; the scenes follow as one chain.
void visit_all(Shape const& shape, bool at_night, Request const& request)
{
    // Makes names such as "phone-night-", followed by the page's French name or the scene's name.
    // The same text is matched against the request and used for the file.
    std::string const start = std::string{shape.name} + (at_night ? "-night-" : "-day-");
    auto const wanted = [&](std::string_view name) { return request.wants(start + std::string{name}); };
    // Asked before the Visit is made, because making one loads the pictures and plays seven
    // seconds of fight.
    bool const any = std::any_of(
                         std::begin(ALL_PAGES), std::end(ALL_PAGES),
                         [&](Page const* page) { return wanted(page->name.french()); }) ||
        std::any_of(std::begin(SCENES), std::end(SCENES), [&](Scene const& scene) { return wanted(scene.name); });
    if (!any)
        return;
    Visit visit{shape, at_night, request.art};
    for (Page const* page : ALL_PAGES)
        if (wanted(page->name.french())) {
            visit.open(*page);
            visit.save(request.out + "/" + start + std::string{page->name.french()});
        }
    // Compares addresses, not texts: a shape that leaves out its player holds this very pointer.
    // The newcomer and the veteran stop here, as the scenes name heroes, spells and weapons they
    // may not have.
    if (shape.player != PLAYER) // the scenes need what is hers
        return;
    // The first scene casts a spell and expects the fight on the screen, whichever page was
    // painted last.
    visit.open(FIGHT_PAGE);
    for (Scene const& scene : SCENES) {
        // Played even when its picture is not wanted, since later scenes build on it.
        scene.play(visit);
        if (wanted(scene.name))
            visit.save(request.out + "/" + start + scene.name);
    }
}

} // namespace

// Seven shapes, each by night and by day, make up to fourteen visits. Each has a game and a folder
// of its own, so nothing carries over from one to the next.
void paint_pages(Request const& request)
{
    for (Shape const& shape : SHAPES)
        for (bool at_night : {true, false})
            visit_all(shape, at_night, request);
}
