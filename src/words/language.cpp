/*
 * Keeps one Speech for the whole program and makes finished texts from it. translate looks in the
 * memo first; on a miss finish picks the words, from the player's catalogue, then the English one,
 * then the parts of an elite name, then the French source, and finished rewords and typesets them.
 * What changes the outcome, a new language or a new hint style, has to empty the memo, and that
 * ends the views given out before.
 */
#include "words/language.h"

#include "base/json.h"
#include "base/utf8.h"
#include "words/clicks.h"
#include "words/text.h"
#include "words/typesetting.h"

#include <array>
#include <functional>
#include <utility>

namespace {

// In the order of LanguageId, as are the names below; none has an empty one.
constexpr std::array<std::string_view, ID_COUNT<LanguageId>> IDS{"", "en", "fr", "es", "pt", "de", "ru"};
constexpr std::array<std::string_view, ID_COUNT<LanguageId>> OWN_NAMES{"",          "English", "Français", "Español",
                                                                       "Português", "Deutsch", "Русский"};

constexpr Text ELITE_TEMPLATE = "%s d'élite";

// Finished texts, so that a page may ask for all of its texts at each picture.
class Memo {
public:
    template <class Make>
    std::string_view find_or_make(std::string_view french, Make make)
    {
        if (auto const found = fresh_.find(french); found != fresh_.end())
            return found->second;
        // The node itself moves, not its text, so views given out earlier stay valid. It is out of
        // older_ before keep may drop that map.
        if (auto const found = older_.find(french); found != older_.end())
            return keep(older_.extract(found));
        // make may come back here for another text, as elite_name does through translate, and
        // change both maps; so nothing found above may be used after it.
        std::string made = make();
        Texts one;
        return keep(one.extract(one.emplace(french, std::move(made)).first));
    }

    void clear() { *this = {}; }

private:
    struct Hash {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>{}(text); }
    };
    using Texts = std::unordered_map<std::string, std::string, Hash, std::equal_to<>>;

    // When it is full, only what was asked for since it was last full stays. So a text just given out never goes.
    std::string_view keep(Texts::node_type text)
    {
        constexpr std::size_t MOST = 4096;
        // With 4096 in fresh_, the next text drops older_ and moves the 4096 there. A text given
        // out thus outlasts at least 4096 others.
        if (fresh_.size() == MOST)
            older_ = std::exchange(fresh_, {});
        return fresh_.insert(std::move(text)).position->second;
    }

    Texts fresh_;
    Texts older_;
};

struct Speech {
    LanguageId language = LanguageId::fr;
    Catalogue words;
    Catalogue english;
    bool clicks = false;
    bool upwards = false;
    Memo finished;
};

Speech& speech()
{
    static Speech its;
    return its;
}

std::string const* find_in(Catalogue const& catalogue, std::string_view french)
{
    auto const found = catalogue.find(std::string{french});
    return found == catalogue.end() ? nullptr : &found->second;
}

// Takes the language of the words, which may be English or French for lack of a translation.
// Typesetting comes last: the phrase tables hold ordinary spaces and would miss a no-break one.
std::string finished(std::string_view text, LanguageId language)
{
    std::string words{text};
    if (speech().upwards)
        words = with_way_upwards(std::move(words));
    if (speech().clicks)
        words = reworded_for_clicks(std::move(words), language);
    return typeset(words);
}

// Catalogues need no entry for each elite enemy: "Gobelin d'élite" is put together from its parts.
std::string elite_name(std::string_view french)
{
    std::string name{ELITE_TEMPLATE.str()};
    std::string const enemy{translate(french.substr(0, french.size() - ELITE_SUFFIX.size()))};
    replace_all(name, "%s", enemy);
    return name;
}

std::string finish(std::string_view french)
{
    if (speech().language == LanguageId::fr)
        return finished(french, LanguageId::fr);
    if (auto const* const own = find_in(speech().words, french))
        return finished(*own, speech().language);
    if (auto const* const english = find_in(speech().english, french))
        return finished(*english, LanguageId::en);
    // The template ends in the suffix as well and must not be made from itself.
    if (french.ends_with(ELITE_SUFFIX) && french != ELITE_TEMPLATE.french())
        return elite_name(french);
    return finished(french, LanguageId::fr);
}

} // namespace

template <>
std::span<std::string_view const> id_texts<LanguageId>()
{
    return IDS;
}

std::string_view own_name(LanguageId language)
{
    return OWN_NAMES[index_of(language)];
}

Catalogue read_catalogue(std::string_view json)
{
    Json const object = Json::parse(json);
    Catalogue words;
    for (std::size_t i = 0; i < object.keys.size(); ++i)
        if (object.items[i].is(Json::Kind::text))
            words.emplace(object.keys[i], object.items[i].text);
    return words;
}

void speak(LanguageId language, Catalogue words, Catalogue english)
{
    // The hint settings outlive the change of language, while the memo starts empty.
    speech() = {language, std::move(words), std::move(english), speech().clicks, speech().upwards, {}};
}

void speak_of_clicks(bool clicks)
{
    speech().clicks = clicks;
    speech().finished.clear();
}

void lead_upwards(bool up)
{
    // Saying the same again leaves the memo and its views alone.
    if (std::exchange(speech().upwards, up) != up)
        speech().finished.clear();
}

bool speaks_of_clicks()
{
    return speech().clicks;
}

LanguageId spoken_language()
{
    return speech().language;
}

std::string_view translate(std::string_view french)
{
    if (french.empty())
        return {};
    return speech().finished.find_or_make(french, [&] { return finish(french); });
}

// Zero counts as singular in French and Portuguese but as plural in English and Spanish: 0 gives
// "" for the former and "s" for the latter.
std::string_view plural(double count)
{
    switch (speech().language) {
    case LanguageId::fr:
    case LanguageId::pt: return count > 1 ? "s" : "";
    case LanguageId::de:
    case LanguageId::ru: return "";
    default: return count == 1 ? "" : "s";
    }
}

std::string_view agree(std::string_view ending)
{
    bool const agrees = speech().language == LanguageId::fr || speech().language == LanguageId::es ||
        speech().language == LanguageId::pt;
    return agrees ? ending : std::string_view{};
}

std::string colon(std::string_view left, std::string_view right)
{
    std::string both{left};
    both += speech().language == LanguageId::fr ? " : " : ": ";
    return both += right;
}
