/*
 * Builds the dialog for one weapon and carries out what its buttons ask. The dialog holds the
 * weapon's uid and looks it up at each build, so a change made by one button shows in the next
 * build, and a weapon that is gone closes the dialog. The actions change game.state.gear first and
 * give their sound and message afterwards. Selling is the one with a memory: a Sale kept with the
 * footer row remembers a first touch until it is confirmed, forgotten or outdated.
 */
#include "screens/rack/weapon_sheet.h"

#include "base/utf8.h"
#include "look/styles.h"
#include "player/game_state.h"
#include "screens/collection.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/popup.h"
#include "screens/rack/weapon_slot.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/stage.h"
#include "stage/widgets.h"
#include "words/numbers.h"

namespace {

constexpr float LARGE_SLOT = 116;

// A fusion counts the weapon itself among its FUSION_SIZE, so this is how many others it needs.
constexpr int TWINS = FUSION_SIZE - 1;
constexpr float SALE_SECONDS = 3; // for the second touch that confirms it
constexpr int EPIC = 2;
constexpr TextStyle NAME{Face::display, 26, Ink::text, true};
constexpr TextStyle CHANGE{Face::bold, 16};

// The first touch of a sale that has to be confirmed. It is kept with the row, so it outlives a
// single build and the button can change its words.
struct Sale {
    std::optional<GearItem> asked; // as it was at the first touch
    double asked_at = 0;
    Timer timer;
};

void header(Box& card, Game& game, GearItem const& item)
{
    Box& row = card.row().gap(14);
    weapon_slot(row, game, item, LARGE_SLOT, {}).width(LARGE_SLOT).align(Align::centre);
    Box& texts = row.column().gap(2).grow();
    texts.text(display_name(item), NAME).ink(rarity_ink(game, item.rarity));
    std::string const rarity = capitalized(rarity_def(item.rarity).name.str());
    texts.text(item.locked ? rarity + Words{" · verrouillée"}.str() : rarity, CAPTION);
    Box& stars = texts.row().gap(10);
    star_row(stars, item.stars, STAR_MAX, 22);
    stars.text(twins_text(game.state, item), CAPTION).grow();
    texts.text(describe_item(item), BODY);
}

// --- Who could wear it ---

void change(Box& row, Text pattern, double before, double after)
{
    int const from = whole_percent(before);
    int const to = whole_percent(after);
    // The colour follows the whole percentages rather than the raw values, so it agrees with the
    // printed numbers: if both come out as 12, the text stays soft even when the raw values differ
    // a little.
    Ink const ink = to > from ? Ink::heal : to < from ? Ink::danger : Ink::soft;
    row.text(fill(pattern, {from, to}), CHANGE).ink(ink);
}

void comparison(Box& card, GearItem const* worn, GearItem const& item)
{
    Box& row = card.row().pack(Align::centre);
    // An empty hand counts as 0, so the whole bonus of the new weapon shows as gain.
    change(row, "Dégâts +%d %% › +%d %%", worn ? item_power(*worn) : 0, item_power(item));
    row.text(std::string{"·"}, CHANGE).ink(Ink::soft);
    change(row, "PV +%d %% › +%d %%", worn ? item_bonus(*worn) : 0, item_bonus(item));
}

void wear(Game& game, HeroId hero, GearItem const& item)
{
    // A refused change makes no sound and no message, but the button that called this closes the
    // dialog either way.
    if (!game.state.gear.equip_item(hero, item.uid))
        return;
    game.sounds.play(SoundId::equip);
    game.toasts.say(fill("%s porte maintenant : %s.", {hero_def(hero).name, display_name(item)}));
}

void wielder(Box& card, Game& game, HeroId hero, GearItem const& item, Action const& close)
{
    Text const name = hero_def(hero).name;
    GearItem const* const worn = game.state.gear.equipped_item(hero);
    // The hero already holds this very weapon: comparing it with itself would tell nothing, so the
    // button takes it off instead.
    if (worn && worn->uid == item.uid) {
        card.button(fill("Retirer de %s", {name}), silent(SECOND_BUTTON), [&game, hero, close] {
            game.state.gear.unequip_item(hero);
            game.sounds.play(SoundId::unequip);
            close();
        });
        return;
    }
    ButtonStyle const& style = is_better(item, worn) ? MAIN_BUTTON : SECOND_BUTTON;
    Box& choice = card.column().gap(2);
    choice.button(fill("Équiper sur %s", {name}), silent(style), [&game, hero, item, close] {
        wear(game, hero, item);
        close();
    });
    comparison(choice, worn, item);
}

void wielders_block(Box& card, Game& game, GearItem const& item, HeroId wearer, Action const& close)
{
    HeroRoll const party = game.state.party.active_party();
    std::vector<HeroId> const heroes = wielders(item.type, {party.begin(), party.end()});
    for (HeroId const hero : heroes)
        wielder(card, game, hero, item, close);
    if (heroes.empty())
        card.text("Personne dans le groupe ne peut manier cette arme.", CAPTION).centred();
    // The wearer may be a hero outside the party, since wearer_of() goes through all heroes. A
    // locked weapon needs no warning, as sell_button() offers no sale for it.
    if (wearer != HeroId::none && !item.locked)
        card.text(fill("%s la porte : elle sera retirée.", {hero_def(wearer).name}), CAPTION).centred();
}

// --- Fusion ---

void fusion_row(Box& card, Game& game, GearItem const& item)
{
    if (is_maxed(item)) {
        card.text("Rang et étoiles au maximum : cette arme ne peut plus être fusionnée.", CAPTION).centred();
        return;
    }
    bool const possible = game.state.gear.can_fuse(item.uid);
    // A preview of the result, made even when the fusion isn't possible yet. Its rarity picks the
    // sentence below: a higher one names the new rank, an equal one shows the new stars.
    GearItem const better = fused(item);
    Words const words = !possible ? fill("Fusion : il faut %d autres armes identiques libres", {TWINS})
        : better.rarity > item.rarity
        ? fill("Fusionner %d identiques › arme %s", {FUSION_SIZE, rarity_def(better.rarity).weapon})
        : fill("Fusionner %d identiques › %d/%d étoiles", {FUSION_SIZE, better.stars, STAR_MAX});
    card.button(words, silent(MAIN_BUTTON), [&game, uid = item.uid] { fuse_weapon(game, uid); }).enabled(possible);
}

// --- Selling and keeping ---

void sell(Game& game, int uid, Action const& close)
{
    double const gold = game.state.gear.sell_item(uid);
    game.sounds.play(SoundId::sell);
    game.toasts.say(fill("Vendu pour %s or.", {Amount{gold}}));
    close();
}

void sell_button(Box& row, Game& game, GearItem const& item, bool asks, Action const& close)
{
    Sale& sale = row.keep<Sale>();
    // An empty optional also differs from the item, and resetting it again changes nothing.
    // Comparing the whole item means that any difference the comparison sees cancels the pending
    // confirmation.
    if (sale.asked != item)
        sale.asked.reset(); // fused or locked since
    if (item.locked) {
        row.button("Verrouillée", ACCENT_BUTTON, {}).enabled(false).grow();
        return;
    }
    Amount const gold{sell_value(item, game.state.waves.main_wave())};
    Text const words = sale.asked ? Text{"Confirmer la vente · %s"} : "Vendre · %s";
    // Without asks, the first touch sells. With it, a touch at 10 s stores the item and turns the
    // label into a confirmation until 13 s; a second touch sells only if it comes later than 10 s
    // plus DOUBLE_CLICK. An accidental double tap therefore falls into the empty return and sells
    // nothing.
    row.button(
           fill(words, {gold}), silent(ACCENT_BUTTON),
           [&game, &sale, asks, close, item] {
               if (!asks || (sale.asked && game.stage.time() > sale.asked_at + DOUBLE_CLICK))
                   return sell(game, item.uid, close);
               if (sale.asked)
                   return;
               sale.asked = item;
               sale.asked_at = game.stage.time();
               sale.timer = game.stage.after(SALE_SECONDS, [&sale] { sale.asked.reset(); });
               game.sounds.play(SoundId::tap);
           })
        .icon({"icon_coin"}, 22)
        .grow();
}

void lock_button(Box& row, Game& game, GearItem const& item)
{
    // The wanted state is fixed when the button is built. Two touches before the next build both
    // ask for the same state instead of undoing each other.
    Button& button =
        row.button(silent(item.locked ? ACCENT_BUTTON : SECOND_BUTTON), [&game, uid = item.uid, lock = !item.locked] {
            if (!game.state.gear.set_item_locked(uid, lock))
                return;
            game.sounds.play(SoundId::tap);
            game.toasts.say(
                lock ? Text{"Arme verrouillée : elle ne sera ni vendue ni fusionnée."} : "Arme déverrouillée.");
        });
    button.width(56).name("lock").tip(item.locked ? Text{"Déverrouiller"} : "Verrouiller");
    button.picture({"icon_lock"}, 28).art_tint(grey(1, item.locked ? 1 : 0.45f)).pin(0.5f, 0.5f, {0, -2});
}

void show(Box& card, Game& game, GearItem const& item, Action const& close)
{
    HeroId const wearer = wearer_of(game.state, item.uid);
    header(card, game, item);
    wielders_block(card, game, item, wearer, close);
    fusion_row(card, game, item);
    Box& footer = card.row().gap(10);
    // A weapon that somebody wears, or one of rarity EPIC and up, needs the second touch; the
    // others are sold at once.
    sell_button(footer, game, item, wearer != HeroId::none || item.rarity >= EPIC, close);
    lock_button(footer, game, item);
    footer.button("Fermer", SECOND_BUTTON, close).width(150);
}

} // namespace

void open_weapon(Game& game, int uid)
{
    if (!game.state.gear.item(uid))
        return;
    game.dialogs.open({}, [&game, uid](Box& card, Action const& close) {
        // The weapon can vanish while the dialog is open, by being sold or used up in a fusion.
        // The closing is put off with later(), so that the dialog isn't closed in the middle of
        // its own build.
        if (GearItem const* const item = game.state.gear.item(uid))
            show(card, game, *item, close);
        else
            game.stage.later(close);
    });
}

void fuse_weapon(Game& game, int uid)
{
    GearItem const* const base = game.state.gear.item(uid);
    // Read before the fusion, because afterwards base may point to a weapon that has changed or
    // gone. The message below compares it with the result to tell a new rank from a new star.
    int const rarity = base ? base->rarity : 0;
    GearItem const* const result = game.state.gear.fuse_item(uid);
    if (!result)
        return game.sounds.play(SoundId::fail);
    game.sounds.play(SoundId::relic);
    game.toasts.say(
        result->rarity > rarity
            ? fill("Rang supérieur : %s !", {display_name(*result)})
            : fill("Fusion réussie : %s · %d/%d étoiles !", {display_name(*result), result->stars, STAR_MAX}));
}

HeroId wearer_of(GameState const& state, int uid)
{
    for (HeroId const hero : all_ids<HeroId>())
        if (state.gear->equipment[hero] == uid)
            return hero;
    return HeroId::none;
}

std::string twins_text(GameState const& state, GearItem const& item)
{
    if (is_maxed(item))
        return Words{"Étoiles au maximum"}.str();
    // Capped at what one fusion needs: with two needed, five spare ones still read 2 / 2.
    int const free = static_cast<int>(state.gear.fusion_fodder(item.uid).size());
    return fill("Armes identiques libres : %d / %d", {std::min(free, TWINS), TWINS});
}
