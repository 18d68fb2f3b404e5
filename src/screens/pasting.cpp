/*
 * Reads the device's copied text directly or, in a browser, takes the player's answer instead.
 */
#include "screens/pasting.h"

#include "base/host_page.h"
#include "base/utf8.h"
#include "stage/stage.h"

std::string pasted_words(Stage const& stage, Text question)
{
    if (!IN_BROWSER)
        return std::string{trimmed(stage.device().copied())};
    return std::string{trimmed(ask_player(question.str()))};
}
