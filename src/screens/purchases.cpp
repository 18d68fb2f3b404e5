/*
 * Makes purchases through the store and holds rewards back until their advertisement is over.
 * watch_ad queues a reward and starts a timer; pay_ads empties the queue, whether the timer or the
 * program calls it.
 */
#include "screens/purchases.h"

#include "online/online.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "screens/toasts.h"
#include "stage/sound.h"

constexpr float AD_SECONDS = 1.5f;

Purchases::Purchases(Game& game) : store{game.state}, game_{game} {}

void Purchases::buy(ProductId id)
{
    if (Text const refusal = store.purchase(id); !refusal.empty())
        return game_.toasts.say(refusal);
    if (game_.online)
        game_.online->telemetry.reach("purchase");
    Product const& product = *find_product(id);
    game_.sounds.play(SoundId::ascend);
    std::string const done = fill("Achat réussi : %s.", {product.name});
    game_.toasts.say(product.where.empty() ? done : done + " " + std::string{product.where.str()});
}

void Purchases::watch_ad(Action reward)
{
    // Without advertisements the reward comes at once and nothing is queued.
    if (store.skips_ads())
        return reward();
    if (game_.online)
        game_.online->telemetry.reach("ad");
    game_.toasts.say("Publicité en cours…", AD_SECONDS);
    owed_.push_back(std::move(reward));
    ad_ = game_.stage.after(AD_SECONDS, [this] { pay_ads(); });
}

void Purchases::pay_ads()
{
    // The queue is emptied before any reward runs, so none is paid twice and one that starts
    // another advertisement does not disturb this loop.
    for (Action const& reward : std::exchange(owed_, {}))
        reward();
}

Text Purchases::ad_words(Text with_ad, Text with_pass, Text without_ads) const
{
    return game_.state.season.season_premium() ? with_pass : store.skips_ads() ? without_ads : with_ad;
}
