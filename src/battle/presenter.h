// Turns what the fight tells into what players see, hear and feel of it: effects and words over the figures, banners,
// sounds, and a phone that trembles. What is told in sentences beside the arena stands in the screens' news.
#pragma once

#include "battle/arena.h"
#include "battle/banner.h"
#include "battle/party_frames.h"
#include "look/sound_ids.h"

class Presenter {
public:
    Presenter(Combat& fight, Stage& stage, Arena& arena, Banner& banner, PartyFrames& frames);
    Presenter(Presenter const&) = delete;

private:
    // What only players see who watch the fight
    template <class Tell>
    auto seen(Tell tell)
    {
        return [this, tell](auto&&... values) {
            if (arena_.shown())
                tell(values...);
        };
    }
    void listen_to_heroes();
    void listen_to_classes();
    void listen_to_enemies();
    void listen_to_waves();
    void listen_to_zones();
    void listen_to_casts();

    void heal_hero(int hero, double amount, bool critical);
    void hurt_hero(int hero, double amount);
    void thank(int hero);
    void strike(StrikeId strike, int enemy);
    void brew(int seat, RecipeId recipe, int target, bool on_enemy);

    void hurt_enemy(int enemy, double amount);
    void start_cast(EnemyName name);
    void start_wave(int wave);
    void end_wave(int wave, double gold, double xp);
    void end_floor(int floor, FloorReward const& reward);
    void retreat();
    void strike_by_zone(ZoneRule rule, int hero);
    void end_threat(Threat threat, int hero, bool avoided);

    void show_cast(SpellId id, int target, Seat const& seat);
    bool show_dragon_cast(Spell const& spell, int target, Seat const& seat); // false: as any other
    void start_event(FightEvent event, int enemy);
    void find_relic(RelicId relic);
    void reach_level(int level);

    // Tools
    void sound(SoundId id) const;
    void vibrate(int milliseconds, bool always = false);
    void word(Actor const* over, Words const& words, Paint paint, float size = 20);
    void announce(Words title, Words subtitle, Paint paint, Grade grade = {});
    Colour colour(Paint paint) const;
    Colour lighter(Ink ink) const; // of a dark one: words over figures have a black rim
    int own_healer() const;
    double now() const;

    // What meets a figure in one moment is one number: blows and healing each have theirs.
    struct Sum {
        ActorId on = 0;
        bool heals = false;
        double since = 0; // when its number shows
        double amount = 0;
        Floaters::Id floater = 0;
    };
    Sum& add_up(Actor const& figure, bool heals, double amount);
    void show(Sum& sum, std::string words, Colour colour, float size);

    Combat& fight_;
    Stage& stage_; // the arena has none before the first picture, when the fight already runs
    Arena& arena_;
    Banner& banner_;
    PartyFrames& frames_;
    std::vector<Connection> connections_;

    std::vector<Sum> sums_;     // of this moment
    double last_bubble_ = -100; // seconds
    double last_vibration_ = -100;
    int wasted_heal_ = -1; // whose next heal was mostly lost
    bool fury_announced_ = false;
    std::vector<RelicId> relics_found_; // in this frame
    std::string reward_;                // of the last wave won
    Grade grade_{};                     // of the wave that closes in this frame
};
