/*
 * Turns what the online services report into toasts, sounds and changes to the gift letter. The
 * constructor connects to the signals of friends, scores and progress, and the handlers then act
 * on the game it was given. Failures and refused names have methods of their own, which choose the
 * words.
 */
#include "screens/friends/social_news.h"

#include "online/online.h"
#include "player/player.h"
#include "screens/board/ranks.h"
#include "screens/friends/gift_letter.h"
#include "screens/game.h"
#include "screens/toasts.h"
#include "stage/sound.h"

namespace {

// Pairs a reason given by the website with the words shown to the player.
struct Refusal {
    std::string_view why;
    Text words;
};
constexpr Refusal REFUSALS[] = {
    {"already_sent", "Vous lui avez déjà offert un cadeau aujourd'hui."},
    {"self", "C'est vous !"},
    {"no_progress", "Votre profil arrive sur le site : réessayez dans un instant."},
};

} // namespace

// Needs game.online to exist already, as the signals are reached through it.
SocialNews::SocialNews(Game& game) : game_{game}
{
    Friends& friends = game.online->friends;
    connections_ = {
        friends.told.connect([&game] { follow_gifts(game); }),
        friends.befriended.connect([this](std::string const& name) {
            game_.sounds.play(SoundId::relic);
            game_.toasts.say(fill("%s et vous êtes amis !", {name}));
        }),
        friends.asked.connect(
            [this](std::string const& name) { game_.toasts.say(fill("Demande envoyée à %s.", {name})); }),
        friends.given.connect(
            [this](std::string const& name) { game_.toasts.say(fill("Cadeau offert à %s.", {name})); }),
        friends.given_to_all.connect([this](int count) {
            game_.sounds.play(SoundId::relic);
            game_.toasts.say(fill("Cadeau offert à %d ami%s.", {count, plural(count)}));
        }),
        friends.claimed.connect([this](int shards) {
            // The letter is settled even when nothing was given, so it stops waiting; only the
            // sound and the toast need a positive number.
            note_gifts_taken(game_, shards);
            if (shards <= 0)
                return;
            game_.sounds.play(SoundId::relic);
            game_.toasts.say(fill("Cadeaux de vos amis : +%d éclat%s.", {shards, plural(shards)}));
        }),
        game.online->scores.taken.connect([this](std::string_view board, std::string_view, ScoreAnswer const& told) {
            // A better trial rank is kept quiet while the trial is still running; other boards are
            // told at once.
            bool const under_way = board == "trial" && game_.state.trial.trial_running();
            if (told.improved && told.rank > 0 && !under_way)
                game_.toasts.say(fill("Classement : vous êtes %s.", {place_word(told.rank)}));
        }),
        game.online->scores.name_refused.connect([this] { tell_refused_name(); }),
        game.online->progress.name_refused.connect([this] { tell_refused_name(); }),
        friends.failed.connect([this](Answer const& answer) { has_failed(answer); }),
    };
}

void SocialNews::tell_refused_name()
{
    std::string const& name = game_.player.profile->player_name;
    // The exchange stores the new name and hands back the last one refused. Scores and progress
    // may both refuse the same name, and the player hears of it once until she picks another that
    // is refused.
    if (std::exchange(refused_name_, name) != name)
        game_.toasts.say("Le classement refuse ce nom : choisissez-en un autre dans La tente pour y figurer.");
}

void SocialNews::has_failed(Answer const& answer)
{
    std::string const why = answer.reason();
    // Handled apart from the table because its words need the limit filled in.
    if (why == "full")
        return game_.toasts.say(fill("Liste pleine : %d amis et demandes au plus.", {FRIENDS_MAX}));
    for (Refusal const& refusal : REFUSALS)
        if (refusal.why == why)
            return game_.toasts.say(refusal.words);
    // A refusal with an unlisted reason is put down to the player; other kinds of failure ask to
    // try again.
    game_.toasts.say(
        answer.kind == Answer::Kind::refused ? Text{"Ce joueur n'est plus disponible."}
                                             : "Le site n'a pas répondu : réessayez dans un instant.");
}
