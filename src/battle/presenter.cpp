#include "battle/presenter.h"

#include "battle/attacks.h"
#include "battle/cast_looks.h"
#include "data/looks.h"
#include "player/game_state.h"
#include "stage/stage.h"
#include "words/numbers.h"

namespace {

constexpr float ONE_NUMBER = 0.4f; // hits that come within this time are summed up

struct SpellLook {
    SpellKind kind{};
    CastLook look{};
};
using K = SpellKind;
using L = CastLook;
constexpr SpellLook SPELLS[] = {
    {K::heal, L::heal},
    {K::hot, L::hot},
    {K::cleanse, L::cleanse},
    {K::aoe, L::aoe},
    {K::shield, L::shield},
    {K::interrupt, L::interrupt},
    {K::revive, L::revive},
    {K::party_hot, L::party_hot},
    {K::party_shield, L::party_shield},
};

AttackKind attack_of(HeroUnit const& hero)
{
    if (hero.is_healer())
        return find_class(hero.class_id)->attack;
    HeroLook const* const look = find_look(hero.hero);
    return look ? look->attack : AttackKind::melee;
}

} // namespace

Presenter::Presenter(Combat& fight, Arena& arena, Banner& banner) : fight_{fight}, arena_{arena}, banner_{banner}
{
    listen();
}

void Presenter::listen()
{
    auto const seen = [this](auto tell) {
        return [this, tell](auto&&... values) {
            if (arena_.shown())
                tell(values...);
        };
    };
    connections_ = {
        fight_.hero_attacked.connect(
            seen([this](int hero) { hero_attack(arena_, hero, attack_of(fight_.heroes[hero])); })),
        fight_.enemy_attacked.connect(seen([this](int enemy, int hero) { enemy_attack(arena_, enemy, hero); })),
        fight_.enemy_damaged.connect(seen([this](int enemy, double amount) { hurt_enemy(enemy, amount); })),
        fight_.hero_damaged.connect(seen([this](int hero, double amount) {
            Actor* const figure = arena_.hero(hero);
            if (!figure)
                return;
            figure->light_up({1.7f, 1.1f, 1.0f, 1});
            arena_.floaters.spawn(figure, "-" + short_number(amount), rgb(0xff9a8a));
        })),
        fight_.hero_healed.connect(
            seen([this](int hero, double amount, bool critical, Seat&) { heal_hero(hero, amount, critical); })),
        fight_.spell_cast.connect(
            seen([this](SpellId id, int target, bool, Seat& seat) { show_cast(id, target, seat); })),
    };
}

void Presenter::hurt_enemy(int enemy, double amount)
{
    Actor* const figure = arena_.enemy(enemy);
    if (!figure || amount < 1)
        return;
    figure->light_up({1.7f, 1.1f, 1.0f, 1});
    if (figure->pose == Pose::idle)
        figure->play(Pose::hurt);
    float const now = static_cast<float>(arena_.stage().time());
    std::erase_if(hits_, [now](Hits const& hits) { return now - hits.since > ONE_NUMBER; });
    for (Hits& hits : hits_)
        if (hits.on == figure->id && arena_.floaters.change(hits.floater, short_number(hits.amount + amount))) {
            hits.amount += amount;
            return;
        }
    hits_.push_back({figure->id, arena_.floaters.spawn(figure, short_number(amount), rgb(0xfff6e6)), amount, now});
}

void Presenter::heal_hero(int hero, double amount, bool critical)
{
    arena_.floaters.spawn(
        arena_.hero(hero), "+" + short_number(amount), rgb(critical ? 0xf2c14e : 0x8fe0a0), critical ? 31 : 22);
    heal_burst(arena_, hero);
}

void Presenter::show_cast(SpellId id, int target, Seat const& seat)
{
    Spell const* const spell = seat.loadout->spells.spell_def(id);
    if (!spell || seat.index != 0)
        return;
    if (Actor* const healer = arena_.own_healer())
        healer->play(Pose::cast);
    for (SpellLook const& row : SPELLS)
        if (row.kind == spell->kind)
            cast_effect(arena_, row.look, target);
}
