// The player's language: the one chosen on the title screen or in the settings, before that the device's.
#pragma once

#include "foundations/user_files.h"
#include "words/language.h"

class LanguageChoice {
public:
    // The folder holds a catalogue for each language: en.json, de.json.
    LanguageChoice(std::string catalogues, UserFiles const& files);

    void start();                                                  // speaks the kept language and writes nothing
    void set_language(LanguageId language, bool remember = false); // English for `none`
    bool look_again(); // true: a catalogue that had to be fetched has come, and is spoken now

private:
    std::string file_of(LanguageId language) const;
    Catalogue catalogue(LanguageId language) const;

    std::string folder_;
    UserFiles const& files_;
    Catalogue english_;
    LanguageId awaited_ = LanguageId::none; // English stands in for it
};

LanguageId device_language(); // English when the game does not speak the device's
