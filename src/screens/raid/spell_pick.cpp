#include "screens/raid/spell_pick.h"

#include "data/classes.h"
#include "look/figures.h"
#include "look/marks.h"
#include "look/sprites.h"
#include "online/online.h"
#include "online/online_play.h"
#include "player/player.h"
#include "screens/board/curtain.h"
#include "screens/board/ranks.h"
#include "screens/game.h"
#include "screens/raid/duo_card.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/stage.h"
#include "words/lists.h"

namespace {

constexpr float WIDTH = 640;
constexpr float SLOT_SIDE = 64;
constexpr Edges IN_TILE{10, 6, 10, 11};
constexpr Colour ON_DARK = rgb(0xe8dcc8);
constexpr TextStyle QUESTION{Face::bold, 20, ON_DARK, true};
constexpr TextStyle SMALL{Face::text, 16, ON_DARK, true};

bool in_every_book(SpellId id)
{
    return id == SpellId::interrupt || id == SpellId::revive;
}

Words class_note(HealerClass const& choice, bool open, std::size_t slots)
{
    if (!open)
        return fill("À la %s ascension", {ordinal(choice.ascensions)});
    std::string names;
    std::size_t count = 0;
    for (SpellId const id : raid_suggested_spells(choice.id))
        for (Spell const& spell : choice.spells)
            if (spell.id == id && count++ < slots && !in_every_book(id))
                append_part(names, spell.name.str());
    return names.empty() ? Words{choice.tagline} : Words{names};
}

} // namespace

std::size_t SpellPick::slots() const
{
    return static_cast<std::size_t>(view_->ask.duo ? raid_spell_slots(DUO_HEALERS) : RAID_SPELL_PICKS);
}

void SpellPick::open(Ask ask)
{
    view_ = View{.ask = std::move(ask)};
    LobbySeat const* const seat = game_.play->raid_client.my_seat();
    view_->seated = seat;
    choose(seat ? seat->class_id : game_.player.profile.raid_healer_class(game_.state));
    view_->asks_class = !seat && game_.player.profile.raid_classes(game_.state).size() > 1;
    game_.stage.refresh();
}

void SpellPick::choose(ClassId plays)
{
    view_->asks_class = false;
    view_->plays = find_class(plays) ? plays : ClassId::priest;
    view_->picks.clear();
    auto const take = [this](auto const& spells) {
        for (SpellId const id : spells)
            for (Spell const& spell : find_class(view_->plays)->spells)
                if (spell.id == id && view_->picks.size() < slots())
                    view_->picks.push_back(id);
    };
    take(game_.player.profile->raid_spells);
    if (view_->picks.empty())
        take(raid_suggested_spells(view_->plays));
}

void SpellPick::cancel()
{
    game_.sounds.play(SoundId::tap);
    close();
}

void SpellPick::confirm()
{
    game_.sounds.play(SoundId::buy);
    ProfileData& profile = game_.player.profile.edit();
    profile.raid_class = view_->plays;
    profile.raid_spells = {};
    for (SpellId const spell : view_->picks)
        profile.raid_spells.add(spell);
    game_.player.profile.save_profile();
    Action const then = view_->ask.then;
    close();
    then();
}

void SpellPick::toggle(SpellId spell)
{
    if (std::erase(view_->picks, spell) > 0)
        return;
    if (view_->picks.size() < slots())
        return view_->picks.push_back(spell);
    game_.toasts.say(fill("Vos %d emplacements sont pris : rendez un sort d'abord.", {slots()}));
}

void SpellPick::show(Box& screen)
{
    if (!view_)
        return;
    Box& layer = curtain(screen, game_, 0.92f);
    layer.on_back([this] { cancel(); });
    Box& column = layer.column().gap(10);
    column.width(std::min(WIDTH, game_.stage.room().width - 24)).align(Align::centre);
    heading(column);
    view_->asks_class ? show_classes(column) : show_spells(column);
}

void SpellPick::heading(Box& column) const
{
    bool const duo = view_->ask.duo;
    bool const classes = view_->asks_class;
    column.text(duo ? Text{"Votre soigneur pour le duo"} : "Votre soigneur pour le raid", curtain_title(28))
        .centred();
    if (classes) {
        std::vector<int> levels;
        for (RaidFighter const& fighter : game_.online->guild.state().fighters)
            levels.push_back(fighter.level);
        column
            .text(
                duo ? fill(
                          "En duo, les deux soigneurs sont au niveau %d, sans équipement, talent ni relique. Seuls "
                          "la classe et les sorts comptent.",
                          {raid_healer_level(DUO_FIGHTER_LEVEL)})
                    : fill(
                          "Au raid, chaque soigneur est au niveau %d, sans équipement, talent ni relique. Seuls la "
                          "classe et les sorts comptent.",
                          {raid_healer_level(raid_team_level(levels))}),
                ON_CURTAIN)
            .centred();
    }
    if (duo)
        duo_day(column, game_, classes);
}

// --- Whom she brings ---

void SpellPick::show_classes(Box& column)
{
    constexpr ButtonStyle OPEN = button_of(PEACH, 92, 16, IN_TILE);
    constexpr ButtonStyle CHOSEN = button_of(GREEN, 92, 16, IN_TILE);
    constexpr ButtonStyle CLOSED = button_of(GREY, 92, 16, IN_TILE);
    column.text("Avec quel soigneur ?", curtain_title(22)).centred();
    Box& tiles = column.scroll().grid(2).gap(8);
    for (ClassId const id : all_ids<ClassId>()) {
        HealerClass const& choice = *find_class(id);
        bool const open = game_.state.ascension.healer_class_unlocked(id);
        Button& tile = tiles.key(id).button(
            !open                    ? CLOSED
                : id == view_->plays ? CHOSEN
                                     : OPEN,
            [this, id] { choose(id); });
        tile.enabled(open).name(to_text(id));
        Box& row = tile.row().gap(10);
        row.picture(game_.sprites.portrait(game_.state.looks.healer_look_folder(id)), 52)
            .art_tint(grey(1, open ? 1 : 0.5f));
        Box& texts = row.column().gap(0).grow();
        Paint const ink = open ? Ink::button : Ink::button_off;
        texts.text(choice.name, SUBHEAD).ink(ink).shrinks();
        texts.text(class_note(choice, open, slots()), CAPTION).ink(ink);
    }
    column.button("Annuler", PILL, [this] { cancel(); }).sound(SoundId::none);
}

// --- What she brings ---

void SpellPick::slot_row(Box& column)
{
    Box& row = column.row().gap(8).pack(Align::centre);
    HealerClass const& plays = *find_class(view_->plays);
    for (std::size_t slot = 0; slot < slots(); ++slot) {
        bool const taken = slot < view_->picks.size();
        ButtonStyle const style =
            taken ? button_of(GREEN, SLOT_SIDE, 20, {6, 4, 6, 9}) : button_of(GREY, SLOT_SIDE, 20, {6, 4, 6, 9});
        Button& button = row.key(slot).button(style, [this, slot] {
            if (slot < view_->picks.size())
                view_->picks.erase(view_->picks.begin() + static_cast<std::ptrdiff_t>(slot));
        });
        button.width(SLOT_SIDE).enabled(taken);
        if (!taken) {
            button.text(std::to_string(slot + 1), {Face::bold, 20, Ink::button_off}).centred();
            continue;
        }
        for (Spell const& spell : plays.spells)
            if (spell.id == view_->picks[slot])
                button.tip(spell.name).picture(spell_art(spell), 44).align(Align::centre);
    }
}

void SpellPick::spell_tile(Box& pool, Spell const& spell)
{
    constexpr ButtonStyle FREE = button_of(PEACH, 86, 16, IN_TILE);
    constexpr ButtonStyle PICKED = button_of(GREEN, 86, 16, IN_TILE);
    auto const rank = std::find(view_->picks.begin(), view_->picks.end(), spell.id) - view_->picks.begin() + 1;
    bool const picked = rank <= static_cast<std::ptrdiff_t>(view_->picks.size());
    Button& tile = pool.key(spell.id).button(picked ? PICKED : FREE, [this, id = spell.id] { toggle(id); });
    tile.tip(spell.desc).name(to_text(spell.id));
    Box& row = tile.row().gap(8);
    row.picture(spell_art(spell), 40);
    Box& texts = row.column().gap(0).grow();
    texts.text(picked ? Words{fill("%d · %s", {rank, spell.name})} : Words{spell.name}, {Face::bold, 18, Ink::button})
        .shrinks(13);
    texts.text(spell.desc, {Face::text, 16, Ink::button, true}).lines(2);
}

void SpellPick::show_spells(Box& column)
{
    HealerClass const& plays = *find_class(view_->plays);
    Box& who = column.row().gap(12);
    who.picture(game_.sprites.portrait(game_.state.looks.healer_look_folder(plays.id)), 48);
    who.text(plays.name, QUESTION).grow();
    if (!view_->seated && game_.player.profile.raid_classes(game_.state).size() > 1)
        who.button("Changer de soigneur", GREY_PILL, [this] { view_->asks_class = true; });

    Box& count = column.row();
    count.text("Vos sorts, dans l'ordre", QUESTION).grow();
    count.text(fill("%d / %d", {view_->picks.size(), slots()}), {Face::bold, 18, Ink::gold_card});
    slot_row(column);
    column.text(
        view_->ask.duo
            ? Words{"Touchez un sort ci-dessous pour le prendre, un emplacement pour le rendre. Choisissez en "
                    "pensant aux sorts de votre ami."}
            : fill(
                  "Touchez un sort ci-dessous pour le prendre, un emplacement pour le rendre. Le raid garde les %d "
                  "premiers si vous êtes seul, %d à deux, %d à trois, %d à quatre.",
                  {raid_spell_slots(1), raid_spell_slots(2), raid_spell_slots(3), raid_spell_slots(4)}),
        SMALL);
    Box& pool = column.scroll().grid(2).gap(6);
    for (Spell const& spell : plays.spells)
        spell_tile(pool, spell);

    Box& tools = column.row().gap(10);
    tools
        .button(
            "Choix conseillé", compact(ACCENT_BUTTON),
            [this] {
                SpellPicks const best = raid_suggested_spells(view_->plays);
                view_->picks.assign(best.begin(), best.end());
                view_->picks.resize(std::min(view_->picks.size(), slots()));
            })
        .grow();
    tools.button("Tout rendre", GREY_PILL, [this] { view_->picks.clear(); }).width(140);
    Box& buttons = column.row().gap(10);
    buttons.button("Annuler", SECOND_BUTTON, [this] { cancel(); }).sound(SoundId::none).width(140);
    buttons.button(view_->ask.ok, silent(large(MAIN_BUTTON)), [this] { confirm(); })
        .enabled(!view_->picks.empty())
        .grow()
        .name("bring_spells");
}
