#include "screens/pasting.h"

#include "base/host_page.h"
#include "base/json.h"
#include "base/utf8.h"
#include "stage/stage.h"

std::string pasted_words(Stage const& stage, Text question)
{
    if (!IN_BROWSER)
        return std::string{trimmed(stage.device().copied())};
    std::string order = "window.prompt(";
    append_json_text(order, question.str());
    return std::string{trimmed(ask_host_page((order + ", '') || ''").c_str()))};
}
