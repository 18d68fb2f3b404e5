// What a program is told: by the words behind its name, and by its environment.
#pragma once

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <span>
#include <string>
#include <vector>

std::string from_environment(char const* name, std::string usual = {}); // an empty variable counts as none

// A word that the program knows. Its value is the next word, as in `--port 8080`, or follows in the same one where
// the name ends so, as in `port=8080`.
template <class Told>
struct Argument {
    char const* name;
    char const* value; // as the help calls it; empty: there is none
    char const* help;
    bool (*take)(Told& told, char const* value); // false: not understood
};

inline bool read_value(std::string_view text, std::string& value)
{
    value = text;
    return !text.empty();
}

template <class Number>
bool read_value(std::string_view text, Number& value)
{
    Number number{};
    auto const [rest, fault] = std::from_chars(text.data(), text.data() + text.size(), number);
    bool const is_one =
        fault == std::errc{} && rest == text.data() + text.size() && std::isfinite(static_cast<double>(number));
    if (is_one)
        value = number;
    return is_one;
}

template <auto MEMBER, class Told>
bool take(Told& told, char const* value)
{
    return read_value(value, told.*MEMBER);
}

// Returns what it did not understand, without the values: one may be a secret. Asked for `--help`, it ends the
// program.
template <class Told, std::size_t COUNT>
std::vector<std::string> read_arguments(
    std::span<char const* const> words, Argument<Told> const (&known)[COUNT], Told& told, void (*print_help)())
{
    std::vector<std::string> strange;
    for (std::size_t i = 1; i < words.size(); ++i) {
        std::string_view const word = words[i];
        if (word == "--help") {
            print_help();
            std::exit(0);
        }
        std::size_t const sign = std::min(word.find('='), word.size());
        std::string_view const name = word.substr(0, sign + 1);
        auto const argument =
            std::find_if(std::begin(known), std::end(known), [&](auto const& each) { return name == each.name; });
        char const* value = words[i] + name.size();
        if (argument != std::end(known) && *argument->value && sign == word.size())
            value = i + 1 < words.size() ? words[++i] : nullptr;
        if (argument == std::end(known) || !value || !argument->take(told, value))
            strange.emplace_back(word.substr(0, sign));
    }
    return strange;
}

void end_if_any(std::vector<std::string> const& strange); // for programs that somebody starts by hand

template <class Told, std::size_t COUNT>
void print_arguments(Argument<Told> const (&known)[COUNT])
{
    for (Argument<Told> const& each : known)
        std::printf("  %-11s %-8s %s\n", each.name, each.value, each.help);
}
