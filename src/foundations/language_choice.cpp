/*
 * Chooses the language and hands its catalogue to speak(), together with the English one. A
 * catalogue that is still far away is noted in awaited_, and look_again() is to be called
 * repeatedly until it has come. start() prefers the kept choice to the device's language.
 */
#include "foundations/language_choice.h"

#include "base/arguments.h"
#include "base/far_files.h"
#include "base/files.h"
#include "base/log.h"

namespace {

constexpr std::string_view FILE_NAME = "language.json";

} // namespace

// english_ is read through folder_, so folder_ has to stay declared before it in the class.
LanguageChoice::LanguageChoice(std::string catalogues, UserFiles const& files)
    : folder_{std::move(catalogues)}, files_{files}, english_{catalogue(LanguageId::en)}
{
    // A far file may still come, so its absence is no error yet.
    if (english_.empty() && !is_far(file_of(LanguageId::en)))
        log_error("Loc: " + folder_ + "/en.json is missing or invalid");
}

void LanguageChoice::start()
{
    Json const kept = read_record(files_.path(FILE_NAME));
    Json const* const id = kept.find("language");
    LanguageId const language = id ? from_text<LanguageId>(id->text) : LanguageId::none;
    set_language(language == LanguageId::none ? device_language() : language);
}

void LanguageChoice::set_language(LanguageId language, bool remember)
{
    if (language == LanguageId::none)
        language = LanguageId::en;
    if (english_.empty())
        english_ = catalogue(LanguageId::en); // it may have come
    // Noted anew at each change, so a language chosen in the meantime replaces the one that was
    // awaited.
    awaited_ = is_far(file_of(language)) ? language : LanguageId::none;
    speak(language, catalogue(language), english_);
    if (remember)
        files_.write(FILE_NAME, "{\"language\":\"" + std::string{to_text(language)} + "\"}");
}

bool LanguageChoice::look_again()
{
    if (awaited_ == LanguageId::none || is_far(file_of(awaited_)))
        return false;
    // The file is no longer far, so this clears awaited_ and the next call answers false. The
    // choice is not written again.
    set_language(awaited_);
    return true;
}

std::string LanguageChoice::file_of(LanguageId language) const
{
    return folder_ + "/" + std::string{to_text(language)} + ".json";
}

Catalogue LanguageChoice::catalogue(LanguageId language) const
{
    return read_catalogue(read_file(file_of(language)));
}

LanguageId device_language()
{
    for (char const* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) // browsers set the last one, too
        if (std::string const locale = from_environment(name); !locale.empty()) {
            // "de_DE.UTF-8" is cut to "de". The first variable that is not empty decides: if its
            // language is not spoken, the result is English and the later ones are not asked.
            LanguageId const language = from_text<LanguageId>(locale.substr(0, locale.find_first_of("_-.@")));
            return language == LanguageId::none ? LanguageId::en : language;
        }
    return LanguageId::en;
}
