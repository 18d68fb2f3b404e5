// The art program paints what its list names, and checks that by itself. Here the rules check the list.
#include "data/artifacts.h"
#include "data/classes.h"
#include "data/deck.h"
#include "data/friends.h"
#include "data/gear.h"
#include "data/looks.h"
#include "data/raid.h"
#include "data/relics.h"
#include "data/shop.h"
#include "data/skins.h"
#include "data/trial_cards.h"
#include "look/figures.h"
#include "look/music.h"

#include <gtest/gtest.h>

#include <fstream>
#include <set>
#include <sstream>

namespace {

// The first word of a line is a folder and the others are names in it: "assets/relics a b # note"
// gives "assets/relics/a" and "assets/relics/b". The path is relative, so the tests must run from
// the folder that holds art. If the list can't be opened the set stays empty, and every
// expectation fails.
std::set<std::string> read_list() // "assets/relics/staff_dawn"
{
    std::set<std::string> names;
    std::ifstream lines{"art/tables/asked_for.txt"};
    for (std::string line; std::getline(lines, line);) {
        // Without a '#', find gives npos and substr keeps the whole line. A blank line or a mere
        // remark yields no names and adds nothing.
        std::istringstream words{line.substr(0, line.find('#'))};
        std::string folder;
        words >> folder;
        for (std::string name; words >> name;)
            names.insert(folder + "/" + name);
    }
    return names;
}

// Turns ids and icons from the data tables into paths and looks them up in the list. It never
// opens a picture, so a listed name passes whether or not it has been painted.
class Painted : public testing::Test {
protected:
    void expect(Art art) const
    {
        std::string const name{art.name};
        // Without a folder it is a texture of the interface, which has to be listed for both
        // themes and has no "assets/" in front.
        if (!art.folder.empty())
            return expect_file("assets/" + std::string{art.folder} + "/" + name);
        for (char const* theme : {"ui/tex/", "ui/tex/dark/"})
            expect_file(theme + name);
    }
    template <class Id>
    void expect_each(std::string_view folder) const
    {
        // The text of an id is the name of its picture, so a new or renamed id needs the same
        // change in the list.
        for (Id id : all_ids<Id>())
            expect({to_text(id), folder});
    }
    // A figure is a whole folder, so the folder takes the place of the name: "raven" is looked up
    // as "assets/sprites/monsters/raven".
    void expect_figure(std::string_view folder) const { expect({folder, "sprites/monsters"}); }

private:
    void expect_file(std::string const& name) const { EXPECT_TRUE(names_.contains(name)) << name; }

    // Read anew for each test, as GoogleTest builds a fixture for every one.
    std::set<std::string> const names_ = read_list();
};

} // namespace

TEST_F(Painted, everybody_who_stands_in_a_fight)
{
    // The healer has no single figure here; the class sheets and healer skins below cover that
    // one.
    for (HeroId hero : all_ids<HeroId>())
        if (hero != HeroId::healer) {
            expect_figure(hero_figure(hero).folder);
            for (std::string_view folder : hero_skin_sheets(hero))
                expect_figure(folder);
        }
    // Each class is asked for both with and without its form.
    for (ClassId id : all_ids<ClassId>())
        for (bool form : {false, true})
            for (std::string_view folder : healer_sheets(id, form))
                expect_figure(folder);
    for (HealerSkin const& skin : healer_skins())
        expect_figure(skin.folder);
    for (EnemyId enemy : all_ids<EnemyId>())
        expect_figure(enemy_figure(enemy).folder);
    for (auto const& fighters : {guild_fighters(), duo_fighters()})
        for (Fighter const& fighter : fighters)
            expect_figure(fighter.folder);
}

TEST_F(Painted, every_icon_of_the_tables)
{
    for (ClassId id : all_ids<ClassId>()) {
        HealerClass const* const healer = find_class(id);
        // An id without a class has no spells to check, but its class icon is still expected
        // further down.
        if (!healer)
            continue;
        for (Spell const& spell : healer->spells)
            expect(spell_art(spell));
        // StrikeId::none means the class has no strike, so there is no icon to ask for.
        if (healer->strike.id != StrikeId::none)
            expect({to_text(healer->strike.id), "spells"});
        for (HealerPath const& path : healer->paths) {
            expect(path_art(path.id));
            expect(spell_art(path.ultimate));
        }
        for (Talent const& talent : healer->talents)
            expect(talent_art(talent.id));
    }
    for (Relic const& relic : relics())
        expect({to_text(relic.id), "relics"});
    for (Artifact const& artifact : artifacts())
        expect({to_text(artifact.id), "artifacts"});
    for (TrialCard const& card : trial_cards())
        expect({to_text(card.id), "trial"});
    for (Product const& product : products())
        expect(product.icon);
    for (WeaponTypeRow const& type : weapon_types())
        expect(type.icon);
    // The look is used unchecked, so every HeroId must have one, the healer too.
    for (HeroId hero : all_ids<HeroId>())
        expect(find_look(hero)->icon);
    for (std::string_view emote : CHAT_EMOTES)
        expect({emote, "emotes"});
    expect_each<ClassId>("classes");
    for (HeroTrait trait : all_ids<HeroTrait>())
        if (trait != HeroTrait::healer)
            expect({to_text(trait), "traits"});
}

TEST_F(Painted, every_card_of_the_deck)
{
    auto const expect_icon = [this](std::string_view icon) {
        // The prefix is no part of the file name: "rd_x" becomes
        // "assets/roguelike_deckbuilding/x". An icon without it is shared with the spells.
        bool const own = icon.starts_with("rd_"); // else a spell's
        expect(own ? Art{icon.substr(3), "roguelike_deckbuilding"} : Art{icon, "spells"});
    };
    for (DeckCard const& card : deck_cards())
        expect_icon(card.icon);
    for (Talisman const& talisman : talismans())
        expect_icon(talisman.icon);
}

TEST_F(Painted, everything_that_stands_beside_the_fighters)
{
    // Each familiar needs two entries of the same name, one in either folder.
    expect_each<FamiliarId>("sprites/familiars");
    expect_each<FamiliarId>("sprites/familiars/idle");
    expect_each<Element>("sprites/totems");
    expect_each<Arcana>("sprites/cards");
    // The joined text is a temporary, which lives until expect returns.
    for (EliteTrait trait : all_ids<EliteTrait>())
        expect({"elite_" + std::string{to_text(trait)}, "sprites/fx"});
}

TEST_F(Painted, every_zone)
{
    expect_each<ZoneId>("backgrounds/thumbs");
    // A zone's id is a track's name as well, so each zone needs music of its own.
    expect_each<ZoneId>("music");
    // Two backgrounds for each zone: the bare id and the id with "_desktop".
    for (ZoneId zone : all_ids<ZoneId>())
        for (char const* shape : {"", "_desktop"})
            expect({std::string{to_text(zone)} + shape, "backgrounds"});
}

TEST_F(Painted, every_piece_of_music)
{
    // Sounds are in the same list as pictures; a renamed track must be renamed there too.
    for (MusicTrack const& track : music_tracks())
        expect({track.id, "music"});
}
