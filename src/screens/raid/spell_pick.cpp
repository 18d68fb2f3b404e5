/*
 * Lets the player choose a healer and spells, stores both and then goes on with the caller's
 * action. Everything about the current question lives in view_: open fills it, close empties it,
 * and the private methods may be called only while it is filled. show draws either the class
 * choice or the spell card from it, and their buttons change it for the next drawing. Only confirm
 * writes to the profile, so a choice that is cancelled leaves the last one as it was.
 */
#include "screens/raid/spell_pick.h"

#include "data/classes.h"
#include "look/figures.h"
#include "look/marks.h"
#include "look/sprites.h"
#include "online/online.h"
#include "online/online_play.h"
#include "player/player.h"
#include "screens/board/class_picker.h"
#include "screens/board/curtain.h"
#include "screens/game.h"
#include "screens/navigation.h"
#include "screens/raid/duo_card.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/stage.h"
#include "words/lists.h"

namespace {

constexpr float SLOT_SIDE = 64;
constexpr Edges IN_TILE{10, 6, 10, 11};

bool in_every_book(SpellId id)
{
    return id == SpellId::interrupt || id == SpellId::revive;
}

// Names the suggested spells that fit the places, for the note under a class. The count rises
// before the two common spells are dropped, so these still use up a place: with 4 slots and
// interrupt among the first four, but not revive, three names come out.
Words best_spells(ClassId plays, std::size_t slots)
{
    std::string names;
    std::size_t count = 0;
    for (SpellId const id : raid_suggested_spells(plays))
        if (Spell const* const spell = find_class_spell(plays, id); spell && count++ < slots && !in_every_book(id))
            append_part(names, spell->name.str());
    return names;
}

} // namespace

// A duo always has the same number of healers, so its places are known. For a raid the player
// ranks the full number, because how many are kept depends on how many healers come.
std::size_t SpellPick::slots() const
{
    return static_cast<std::size_t>(view_->ask.duo ? raid_spell_slots(DUO_HEALERS) : RAID_SPELL_PICKS);
}

void SpellPick::open(Ask ask)
{
    if (game_.go.page() != FIGHT_PAGE)
        game_.toasts.clear(); // they would lie on its title
    // This must come before choose, which reads the number of places through view_. A question
    // that was still open is replaced, and its action never runs.
    view_ = View{.ask = std::move(ask)};
    LobbySeat const* const seat = game_.play->raid_client.my_seat();
    view_->seated = seat;
    choose(seat ? seat->class_id : game_.player.profile.raid_healer_class(game_.state));
    // Set after choose, which clears it. There is nothing to ask if a seat already fixes the class
    // or only one class can come.
    view_->asks_class = !seat && game_.player.profile.raid_classes(game_.state).size() > 1;
    game_.stage.refresh();
}

void SpellPick::choose(ClassId plays)
{
    view_->asks_class = false;
    // show_spells dereferences find_class without a test, so an unknown id must not get through.
    view_->plays = find_class(plays) ? plays : ClassId::priest;
    view_->picks.clear();
    std::vector<SpellId>& picks = view_->picks;
    // Adds what the class knows and is not yet picked, until the places are full. A second call
    // therefore keeps the first list in front and only fills up behind it.
    auto const take = [&](auto const& spells) {
        for (SpellId const id : spells)
            if (find_class_spell(view_->plays, id) && picks.size() < slots() &&
                std::find(picks.begin(), picks.end(), id) == picks.end())
                picks.push_back(id);
    };
    Profile const& last = game_.player.profile;
    if (last->raid_class == view_->plays) // others know some of her spells, too
        take(last->raid_spells);
    // A saved list exactly as long as a duo's is topped up with suggestions. If a duo had 4 places
    // and a raid 5, four saved spells would gain one more, while three would stay three, as she
    // left those places empty herself. In a duo such a list is full already, and take adds
    // nothing.
    bool const from_duo = picks.size() == static_cast<std::size_t>(raid_spell_slots(DUO_HEALERS));
    if (picks.empty() || from_duo) // where one place less was to fill
        take(raid_suggested_spells(view_->plays));
}

void SpellPick::confirm()
{
    game_.sounds.play(SoundId::buy);
    ProfileData& profile = game_.player.profile.edit();
    profile.raid_class = view_->plays;
    // Emptied first, so that only the present picks remain, in their order.
    profile.raid_spells = {};
    for (SpellId const spell : view_->picks)
        profile.raid_spells.add(spell);
    game_.player.profile.save_profile();
    // Copied out because close destroys the view that holds it. It runs last, when the profile is
    // saved and the view is gone, so it can read the new spells or open another question.
    Action const then = view_->ask.then;
    close();
    then();
}

void SpellPick::toggle(SpellId spell)
{
    // Giving back is tried first and so works with full places, too. Later picks move up one rank,
    // and a new one goes to the end.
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
    Text const title = view_->ask.duo ? Text{"Votre soigneur pour le duo"} : "Votre soigneur pour le raid";
    if (view_->asks_class)
        return show_classes(screen, title);
    Box& card = curtain_card(screen, game_, title, [this] { close(); });
    if (view_->ask.duo)
        duo_day(card, game_, false);
    show_spells(card);
}

void SpellPick::show_classes(Box& screen, Text title)
{
    // Only the raid's text uses these levels: a duo's healer level comes from a constant.
    std::vector<int> levels;
    for (RaidFighter const& fighter : game_.online->guild.state().fighters)
        levels.push_back(fighter.level);
    bool const duo = view_->ask.duo;
    class_picker(
        screen, game_,
        {.title = title,
         .lead = duo ? fill(
                           "En duo, les deux soigneurs sont au niveau %d, sans équipement, talent ni relique. Seuls "
                           "la classe et les sorts comptent.",
                           {raid_healer_level(DUO_FIGHTER_LEVEL)})
                     : fill(
                           "Au raid, chaque soigneur est au niveau %d, sans équipement, talent ni relique. Seuls la "
                           "classe et les sorts comptent.",
                           {raid_healer_level(raid_team_level(levels))}),
         .pick =
             [this](ClassId id) {
                 game_.sounds.play(SoundId::tap);
                 // This also clears asks_class, so the spell card comes next.
                 choose(id);
             },
         .note = [this](ClassId id) { return best_spells(id, slots()); },
         .last = view_->plays,
         .facts =
             [this, duo](Box& card) {
                 if (duo)
                     duo_day(card, game_, true);
             }},
        [this] { close(); });
}

// --- What she brings ---

void SpellPick::slot_row(Box& card)
{
    Box& row = card.row().gap(8).pack(Align::centre);
    for (std::size_t slot = 0; slot < slots(); ++slot) {
        bool const taken = slot < view_->picks.size();
        ButtonStyle const style =
            taken ? button_of(GREEN, SLOT_SIDE, 20, {6, 4, 6, 9}) : button_of(GREY, SLOT_SIDE, 20, {6, 4, 6, 9});
        // The slot is tested again on the press, as the list may have become shorter since the
        // button was drawn. Erasing closes the gap: giving back the second of four moves the third
        // and fourth up.
        Button& button = row.key(slot).button(style, [this, slot] {
            if (slot < view_->picks.size())
                view_->picks.erase(view_->picks.begin() + static_cast<std::ptrdiff_t>(slot));
        });
        button.width(SLOT_SIDE).enabled(taken);
        if (!taken) {
            button.text(std::to_string(slot + 1), {Face::bold, 20, Ink::button_off}).centred();
            continue;
        }
        // Dereferenced without a test: whatever enters picks must be a spell of the class in
        // plays. That is why a change of class builds the list anew.
        Spell const& spell = *find_class_spell(view_->plays, view_->picks[slot]);
        button.tip(spell.name).picture(spell_art(spell), 44).align(Align::centre);
    }
}

void SpellPick::spell_tile(Box& pool, Spell const& spell)
{
    constexpr ButtonStyle FREE = button_of(PEACH, 100, 16, IN_TILE);
    constexpr ButtonStyle PICKED = button_of(GREEN, 100, 16, IN_TILE);
    // Counted from 1. For a spell that is not picked, find stops at the end and the rank is one
    // more than the number of picks: with three picks, 4 means free.
    auto const rank = std::find(view_->picks.begin(), view_->picks.end(), spell.id) - view_->picks.begin() + 1;
    bool const picked = rank <= static_cast<std::ptrdiff_t>(view_->picks.size());
    Button& tile = pool.key(spell.id).button(picked ? PICKED : FREE, [this, id = spell.id] { toggle(id); });
    tile.tip(spell.desc).name(to_text(spell.id));
    Box& row = tile.row().gap(8);
    row.picture(spell_art(spell), 40);
    Box& texts = row.column().gap(0).grow();
    bool const counts = picked && !view_->ask.duo; // a raid may leave the last ones at the camp
    texts.text(counts ? Words{fill("%d · %s", {rank, spell.name})} : Words{spell.name}, {Face::bold, 18, Ink::button})
        .shrinks(13);
    texts.text(spell.desc, {Face::text, 16, Ink::button, true}).lines(3);
}

void SpellPick::show_spells(Box& card)
{
    HealerClass const& plays = *find_class(view_->plays);
    Box& who = card.row().gap(12);
    who.add<Portrait>().show(game_.sprites.portrait(game_.state.looks.healer_look_folder(plays.id)), 48);
    who.text(plays.name, SUBHEAD).grow();
    // Choosing a class there runs choose, even for the same class, so the picks begin again from
    // the saved or suggested spells.
    if (!view_->seated && game_.player.profile.raid_classes(game_.state).size() > 1)
        who.button("Changer de soigneur", GREY_PILL, [this] { view_->asks_class = true; });

    Box& count = card.row().gap(16);
    count.text(view_->ask.duo ? Text{"Vos sorts"} : "Vos sorts, dans l'ordre", SUBHEAD).grow();
    if (auto const& check = game_.play->raid_client.lobby().check) { // its card comes after this one
        Label& left = count.text(fill("Prêt ? %d s", {std::ceil(check->left)}), STATUS).ink(Ink::gold);
        // Rings when a check begins while the card is already open. A card that is itself new
        // stays silent, as when she comes here from the ready check, which has rung before.
        if (left.is_new() && !card.is_new())
            game_.sounds.play(SoundId::encounter);
    }
    count.text(fill("%d / %d", {view_->picks.size(), slots()}), VALUE);
    slot_row(card);
    card.text(
        view_->ask.duo
            ? Words{"Touchez un sort ci-dessous pour le prendre, un emplacement pour le rendre. Choisissez en "
                    "pensant aux sorts de votre ami."}
            : fill(
                  "Touchez un sort ci-dessous pour le prendre, un emplacement pour le rendre. Le raid garde les %d "
                  "premiers si vous êtes seul, %d à deux, %d à trois, %d à quatre.",
                  {raid_spell_slots(1), raid_spell_slots(2), raid_spell_slots(3), raid_spell_slots(4)}),
        CAPTION);
    Box& pool = card.scroll().grid(2).gap(6);
    for (Spell const& spell : plays.spells)
        spell_tile(pool, spell);

    Box& tools = card.row().gap(10);
    tools
        .button(
            "Choix conseillé", compact(ACCENT_BUTTON),
            [this] {
                SpellPicks const best = raid_suggested_spells(view_->plays);
                view_->picks.assign(best.begin(), best.end());
                // Keeps the first suggestions that fit: of six for four places, the last two go.
                // The min prevents resize from padding a shorter list with default ids.
                view_->picks.resize(std::min(view_->picks.size(), slots()));
            })
        .grow();
    tools.button("Tout rendre", GREY_PILL, [this] { view_->picks.clear(); }).width(140);
    Box& buttons = card.row().gap(10);
    buttons.button("Annuler", SECOND_BUTTON, [this] { close(); }).width(140);
    // One spell is enough to go on; empty places are allowed.
    buttons.button(view_->ask.ok, silent(MAIN_BUTTON), [this] { confirm(); })
        .enabled(!view_->picks.empty())
        .grow()
        .name("bring_spells");
}
