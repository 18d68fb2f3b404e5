// Signing in with an account that the player has elsewhere, so that she needs no code for her saves. A phone or a
// browser may offer it; nothing that the game runs on does yet, and so no button for it shows.
#pragma once

#include <functional>
#include <string>

class SignIn {
public:
    virtual ~SignIn() = default;

    virtual void ask_token(
        std::function<void(std::string token)> answer) = 0; // empty: the player has changed her mind
    virtual void sign_out() = 0;
};

inline SignIn* sign_in() // none: not here
{
    return nullptr;
}
