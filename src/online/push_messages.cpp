/*
 * Registers the phone's token with the website while the player wants messages and has a name, and
 * takes it off when either ends. `refresh` decides: it starts the phone's system, asks for the
 * token and enrols a new one, or withdraws the old. `token_` links the two ways, since withdrawal
 * does nothing while it is empty.
 */
#include "online/push_messages.h"

#include "base/log.h"
#include "player/player.h"
#include "wire/push_token.h"
#include "words/text.h"

bool PushProject::complete() const
{
    return !api_key.empty() && !app_id.empty() && !project_id.empty() && !sender_id.empty();
}

void PushMessages::use(PushSystem* system, PushProject project)
{
    system_ = project.complete() ? system : nullptr;
    project_ = std::move(project);
    // The next refresh starts the system again, with this project.
    started_ = false;
}

bool PushMessages::wanted() const
{
    return player_.state.settings.on(Switch::notify_enabled) && !player_.profile->player_name.empty();
}

void PushMessages::refresh()
{
    if (!system_)
        return;
    if (!wanted())
        return withdraw();
    started_ = started_ || system_->start(project_, fill("Guilde", {}));
    if (!started_)
        return;
    // The answer comes later, so `wanted` is asked again there; a token equal to `token_` isn't
    // enrolled twice.
    system_->ask_token([this](std::string const& token, std::string_view why) {
        if (token.empty())
            log_warning("No messages for this phone: " + std::string{why});
        else if (token != token_ && wanted())
            enrol(token);
    });
}

void PushMessages::enrol(std::string const& token)
{
    token_ = token; // also while it is on its way: who changes her mind meanwhile is taken off again
    PushToken const phone{token, std::string{to_text(spoken_language())}};
    ::ask(
        enrolling_, site_, {.call = KEEP_PUSH_TOKEN, .body = json_of(phone)}, Refuses::unprocessable,
        [this](Answer const& answer) {
            // A failed enrolment leaves no token behind, so the next refresh tries again.
            if (!answer.ok())
                token_.clear();
        });
}

void PushMessages::withdraw()
{
    if (token_.empty())
        return;
    enrolling_.reset();
    ::ask(
        farewell_, site_, {.call = FORGET_PUSH_TOKEN, .body = json_of(PushToken{std::exchange(token_, {})})},
        Refuses::unprocessable, [](Answer const&) {});
    system_->delete_token();
}
