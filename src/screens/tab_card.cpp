#include "screens/tab_card.h"

#include "look/depths.h"
#include "look/styles.h"
#include "online/tab_lock.h"
#include "stage/widgets.h"

constexpr Colour NEARLY_OPAQUE{0.03f, 0.05f, 0.12f, 0.92f};
constexpr float TEXT_WIDTH = 420;

void tab_card(Box& screen, TabLock& lock)
{
    Text const text = TabLock::card_text(lock.state());
    if (text.empty())
        return;
    Box& layer = screen.over({.fill = NEARLY_OPAQUE}, OTHER_TAB).cover().name("TabLockLayer");
    layer.on_back([] {}).on_key([](Key) {}); // the game below hears no key either
    Box& card = layer.column(POPUP).gap(16).pin(0.5f, 0.5f);
    card.text(text, BODY).centred().width(TEXT_WIDTH).name("TabLockText");
    if (lock.can_take_over())
        card.button("Jouer ici", MAIN_BUTTON, [&lock] { lock.take_over(); }).name("PlayHere");
}
