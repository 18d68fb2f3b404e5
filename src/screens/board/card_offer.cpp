/*
 * Lays the trial cards on offer over a curtain and waits until the player keeps one. A first press
 * only picks a card, and the button below then takes it for good. The pick lives in a Table kept
 * by the layer, so it lasts while the screen is rebuilt. Cards turn over by their own clock: when
 * one passes its edge it asks for a refresh, and dealt_cards then fills it with its face instead
 * of its back.
 */
#include "screens/board/card_offer.h"

#include "look/marks.h"
#include "player/game_state.h"
#include "screens/board/curtain.h"
#include "screens/board/held_cards.h"
#include "screens/game.h"
#include "screens/journal.h"
#include "screens/painted_card.h"
#include "screens/toasts.h"
#include "stage/scroll.h"
#include "stage/sound.h"
#include "stage/stage.h"

#include <numbers>

namespace {

constexpr float LEAST_WIDTH = 150;
constexpr float PHONE_WIDTH = 240;
constexpr float DESKTOP_WIDTH = 300;
constexpr float SMALL_PRINT_BELOW = 200;
constexpr float GAP = 12;
constexpr float TWO_LINES = 46; // of the words above the cards
constexpr float HELD_ROW = 44;  // the least that shows of the held cards
constexpr float BESIDES = 265;  // the least height of all but the dealt cards

constexpr Paint FEET[] = {rgb(0xc8a17a), Ink::blue_card, Ink::gold_card}; // what is written there, by rarity
constexpr Art BACK{"card_back", "trial"};

// A card on its way to the player: it appears in its turn, then turns over.
class DealtCard : public With<DealtCard, Box> {
public:
    // Called at each rebuild, so it leaves the age alone unless the card is to lie there at once.
    // Setting the age back here would deal the cards again at each refresh.
    void show(int place, bool has_back, bool at_once)
    {
        flow(Flow::layer, {});
        place_ = static_cast<float>(place);
        if (at_once)
            age_ = LONG_AGO;
        has_back_ = has_back;
    }
    // Without a picture for the back there is nothing to turn, and the face shows from the start.
    bool face_up() const { return !has_back_ || turned() >= 1; }

protected:
    // What the card contains is chosen at build time from face_up(), so a rebuild is needed at the
    // moment that changes, and only then.
    void tick(float seconds) override
    {
        bool const before = face_up();
        age_ += seconds;
        if (face_up() != before)
            stage().refresh();
    }
    void draw(Canvas& canvas) override
    {
        constexpr float QUARTER = std::numbers::pi_v<float> / 2;
        // Each card appears 0.1 s after the one before and takes 0.18 s. The third, at place 2,
        // begins at 0.2 s and is fully there at 0.38 s.
        float const shown = std::clamp((age_ - 0.1f * place_) / 0.18f, 0.0f, 1.0f);
        canvas.state.tint = canvas.state.tint.faded(shown);
        // Over `turned` 0 to 2 the cosine runs from 1 through 0 to -1, and its absolute value
        // narrows the card to its edge and widens it again. The least of 0.01 keeps the scale from
        // reaching zero.
        if (has_back_)
            canvas.scale(rect().middle(), std::max(0.01f, std::abs(std::cos(QUARTER * turned()))), 1);
        Box::draw(canvas);
    }

private:
    static constexpr float LONG_AGO = 100;
    // Waits 0.45 s and another 0.18 s for each place. The card at place 2 starts to turn at 0.81
    // s, stands on its edge at 0.95 s and is done at 1.09 s.
    float turned() const { return std::clamp((age_ - 0.45f - 0.18f * place_) / 0.14f, 0.0f, 2.0f); } // 1: on its edge

    float age_ = 0;
    float place_ = 0;
    bool has_back_ = false;
};

struct Table { // of the offer that shows
    BoonId pick{};
};

// Tells the effect the card would have with one more copy. When some are held and there is a
// percentage to compare, a second line gives today's; -1 stands for no copy held and leaves it
// out.
std::string effect_text(TrialCards const& cards, TrialCard const& card)
{
    int const held = cards.trial_copies(card.id);
    std::string text = cards.trial_card_text(card, held + 1);
    if (int const now = held > 0 ? cards.trial_card_percent(card, held) : -1; now >= 0)
        text += "\n" + fill("(aujourd'hui : %d %%)", {now});
    return text;
}

void card_face(Box& face, Game const& game, TrialCard const& card, Size size)
{
    bool const small = size.width < SMALL_PRINT_BELOW;
    Rect const room = painted_card(
        face, game,
        {.tier = card.tier, .icon = boon_art(game, card), .title = card.name, .title_size = small ? 15.0f : 17.0f},
        {size});
    // Margins are shares of the card, so they grow with it. The 11.5 % kept free at the bottom
    // leaves room for the foot, which begins 9.5 % above the same edge.
    Rect const words =
        room.inside({0.04f * size.width, 0.035f * size.height, 0.04f * size.width, 0.115f * size.height});
    // Three sizes: 13 on cards narrower than 200, 19 on those wider than 240, and 15 between.
    TextStyle const effect{Face::text, size.width > PHONE_WIDTH ? 19.0f : small ? 13.0f : 15.0f, Ink::light, true};
    fitted_text(face, effect_text(game.state.trial_cards, card), effect, 11, words);
    int const held = game.state.trial_cards.trial_copies(card.id);
    // A card already held shows the level it would reach, so one copy in hand reads as level 2; a
    // new one shows its rarity.
    std::string const foot = held > 0 ? fill("Amélioration · niveau %d/%d", {held + 1, TRIAL_CARD_MAX_LEVEL})
                                      : std::string{trial_tier_name(card.tier).str()};
    fitted_text(
        face, foot, {Face::bold, 16, FEET[std::clamp(card.tier, 0, 2)], true, 1.5f, Ink::dark}, 10,
        {words.x, room.bottom() - 0.095f * size.height, words.width, 0.05f * size.height});
}

// The narrower of two limits, the free width and the free height, decides. `cards` must not be 0,
// since the width is divided by it.
float card_width(Game const& game, std::size_t cards)
{
    auto const count = static_cast<float>(cards);
    Rect const room = game.stage.room();
    float const free = room.width - 2 * game.room.band - 24 - GAP * (count - 1);
    // Turns the free height into a width through the card's proportions. If a card 150 wide were
    // 225 high, a room of 625 would leave 625 - 265 = 360, and so a width of 240.
    float const highest = (room.height - BESIDES) / card_size(game, LEAST_WIDTH).height * LEAST_WIDTH;
    float const widest = game.room.desktop ? DESKTOP_WIDTH : PHONE_WIDTH;
    // The least width wins over both limits, so in a very small room the cards can need more space
    // than there is.
    return std::clamp(std::min(free / count, highest), LEAST_WIDTH, widest);
}

void dealt_cards(Box& layer, Game& game, std::vector<BoonId> const& offer, Table& table)
{
    Size const size = card_size(game, card_width(game, offer.size()));
    // Asked for the present theme at each build; if the picture is missing, the cards are dealt
    // face up.
    bool const has_back = static_cast<bool>(game.stage.pictures().find(BACK, game.stage.theme()));
    Box& row = layer.row().gap(GAP).pack(Align::centre);
    int place = 0;
    for (BoonId const id : offer) {
        TrialCard const& card = *find_trial_card(id);
        bool const picked = table.pick == id;
        bool const chosen = table.pick != BoonId::none;
        DealtCard& dealt = row.key(id).add<DealtCard>();
        // Once a card is picked the dealing is cut short, so that a quick press does not leave the
        // others face down.
        dealt.show(place++, has_back, chosen);
        dealt.width(size.width).height(size.height).name(card.name.french());
        dealt.zoom(picked ? 1.06f : 1.0f, 0.12f).tint(grey(chosen && !picked ? 0.55f : 1.0f));
        // The press only changes the pick, so the player can still turn to another card. `table`
        // is held by reference and must live as long as the cards.
        dealt.on_press([&table, id] { table.pick = id; }).hand().sound(SoundId::tap);
        if (dealt.face_up())
            card_face(dealt.layer().cover(), game, card, size);
        else
            dealt.add<Backdrop>().cover().show(BACK);
    }
}

// Does nothing when the card is refused, so sound, journal and message only follow a card really
// taken.
void keep_card(Game& game, BoonId id)
{
    if (!game.state.trial_cards.take_trial_card(id))
        return;
    game.sounds.play(SoundId::level);
    Words const words = fill("Carte gardée : %s.", {find_trial_card(id)->name});
    game.journal.log_line(words);
    game.toasts.say(words);
}

} // namespace

// Returns false, and builds nothing, while no offer is waiting; true means that the curtain is up.
bool card_offer(Box& screen, Game& game)
{
    std::vector<BoonId> const& offer = game.state.trial_cards->trial_offer;
    if (offer.empty())
        return false;
    Box& layer = curtain(screen, game, 0.78f);
    // Going back does not close the offer, it only reminds the player to choose.
    layer.on_back([&game] { game.toasts.say("Gardez d'abord une carte."); });
    Table& table = layer.keep<Table>();
    // The screen is rebuilt with each turn of a card, so the sound is tied to the first build of
    // the layer.
    if (layer.is_new())
        game.sounds.play(SoundId::loot);
    // The wave just cleared is the one before the present; the least of 1 keeps a wave 0 from
    // being announced.
    layer.text(fill("Vague %d franchie !", {std::max(1, game.state.waves->wave - 1)}), curtain_title(30)).centred();
    bool const chosen = table.pick != BoonId::none;
    Words const lead = chosen // a long text has no room on a phone's card
        ? Words{effect_text(game.state.trial_cards, *find_trial_card(table.pick))}
        : "Gardez une carte : elle vous suit jusqu'à la fin de l'épreuve.";
    layer.text(lead, ON_CURTAIN).centred().height(TWO_LINES);
    Scroll& held = layer.scroll();
    held.width(std::min(game.stage.room().width - 24, 3 * DESKTOP_WIDTH + 2 * GAP)) // as wide as three cards
        .align(Align::centre);
    Box const& chips = held_cards(held, game, game.state.trial_cards->trial_cards).pack(Align::centre);
    // Without held cards the row folds to nothing, which leaves its height to the rest.
    held.height(chips.empty() ? 0 : HELD_ROW); // more of them than fit are scrolled
    dealt_cards(layer, game, offer, table);

    Words const words =
        chosen ? Words{fill("Garder : %s", {find_trial_card(table.pick)->name})} : "Touchez une carte";
    // Copies the pick of this build. Without one the id is BoonId::none, and the button stays
    // disabled.
    layer.button(words, silent(large(MAIN_BUTTON)), [&game, id = table.pick] { keep_card(game, id); })
        .enabled(chosen)
        .width(420)
        .align(Align::centre)
        .name("keep_card");
    return true;
}
