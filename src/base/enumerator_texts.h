// The texts of ids, taken from the names of their enumerators. A word that C++ keeps for itself carries a trailing
// underscore there (`return_`) and none in its text.
#pragma once

#include "base/id.h"

#include <utility>

// The compiler writes the name of an enumerator into the name of this function; we cut it out.
template <auto VALUE>
constexpr std::string_view enumerator_text()
{
#if defined(__clang__)
    std::string_view name = __PRETTY_FUNCTION__; // "... [VALUE = HeroId::mage]"
#else
    std::string_view name = __PRETTY_FUNCTION__; // "... [with auto VALUE = HeroId::mage; std::string_view = ...]"
    name = name.substr(0, name.find(';'));
#endif
    name.remove_prefix(name.rfind("::") + 2);
    if (name.ends_with(']'))
        name.remove_suffix(1);
    if (name.ends_with('_'))
        name.remove_suffix(1);
    return name;
}

template <Id T>
std::span<std::string_view const> enumerator_texts()
{
    static constexpr auto TEXTS = []<std::size_t... INDEX>(std::index_sequence<INDEX...>)
    {
        return std::array{INDEX == 0 ? std::string_view{} : enumerator_text<static_cast<T>(INDEX)>()...};
    }
    (std::make_index_sequence<ID_COUNT<T>>{});
    return TEXTS;
}
