// The art program paints what its list names, and checks that by itself. Here the rules check the list.
#include "data/artifacts.h"
#include "data/classes.h"
#include "data/raid.h"
#include "data/relics.h"
#include "data/skins.h"
#include "data/trial_cards.h"
#include "look/figures.h"
#include "look/music.h"

#include <gtest/gtest.h>

#include <fstream>
#include <set>
#include <sstream>

namespace {

std::set<std::string> read_list() // "assets/relics/staff_dawn"
{
    std::set<std::string> names;
    std::ifstream lines{"art/tables/asked_for.txt"};
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words{line.substr(0, line.find('#'))};
        std::string folder;
        words >> folder;
        for (std::string name; words >> name;)
            names.insert(folder + "/" + name);
    }
    return names;
}

class Painted : public testing::Test {
protected:
    void expect(Art art) const
    {
        std::string const name = "assets/" + std::string{art.folder} + "/" + std::string{art.name};
        EXPECT_TRUE(names_.contains(name)) << name;
    }
    void expect_figure(std::string_view folder) const { expect({folder, "sprites/monsters"}); }

private:
    std::set<std::string> const names_ = read_list();
};

} // namespace

TEST_F(Painted, everybody_who_stands_in_a_fight)
{
    for (HeroId hero : all_ids<HeroId>())
        if (hero != HeroId::healer) {
            expect_figure(hero_figure(hero).folder);
            for (std::string_view folder : hero_skin_sheets(hero))
                expect_figure(folder);
        }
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
        if (!healer)
            continue;
        for (Spell const& spell : healer->spells)
            expect(spell_art(spell));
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
}

TEST_F(Painted, every_piece_of_music)
{
    for (MusicTrack const& track : music_tracks())
        expect({track.id, "music"});
}
