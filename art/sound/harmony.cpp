/*
 * Turns a line of chord signs into chords with a start and a length in beats, then finds actual
 * pitches for them. read_chords does the reading; chord_at looks up what sounds at a moment and
 * relies on the rising starts that read_chords gives. ladder_up and voicing then place the pitch
 * classes in octaves, one for single notes, one for held chords. Nothing is remembered between
 * calls, so the caller passes the last voicing in.
 */
#include "sound/harmony.h"

#include <cctype>
#include <cmath>
#include <map>
#include <sstream>
#include <stdexcept>
#include <utility>

namespace art::sound {

namespace {

// [#b]ROMAN[kind][/DEGREE], lower case = minor.
Chord read_chord(Track const& t, std::string const& text)
{
    // Longer numerals stand before those they begin with; if V came first, "VII" would match it
    // and leave "II" as an unknown kind.
    static const std::vector<std::pair<std::string, int>> romans = {
        {"VII", 6}, {"III", 2}, {"IV", 3}, {"VI", 5}, {"II", 1}, {"V", 4}, {"I", 0}};
    Chord c;
    c.name = text;
    size_t i = 0;
    int shift = 0;
    if (text[0] == '#')
        shift = 1, i++;
    else if (text[0] == 'b')
        shift = -1, i++;
    // Only the first letter after the sign decides between major and minor.
    bool minor = std::islower(text[i]), found = false;
    std::string upper = text.substr(i);
    for (auto& x : upper)
        x = std::toupper(x);
    for (auto& [name, degree] : romans)
        if (upper.starts_with(name)) {
            c.root = degree_pitch(t, degree) + shift;
            i += name.size();
            found = true;
            break;
        }
    if (!found)
        throw std::runtime_error("unknown chord " + text);
    std::string kind = text.substr(i), bass;
    if (auto slash = kind.find('/'); slash != std::string::npos)
        bass = kind.substr(slash + 1), kind.resize(slash);
    static const std::map<std::string, std::vector<int>> kinds = {{"", {0, 4, 7}}, {"7", {0, 4, 7, 10}},
        {"M7", {0, 4, 7, 11}}, {"o", {0, 3, 6}}, {"o7", {0, 3, 6, 9}}, {"h7", {0, 3, 6, 10}}, {"+", {0, 4, 8}},
        {"s4", {0, 5, 7}}, {"s2", {0, 2, 7}}, {"6", {0, 4, 7, 9}}, {"9", {0, 4, 7, 14}}, {"5", {0, 7}},
        {"7s4", {0, 5, 7, 10}}, {"b9", {0, 4, 7, 13}}};
    // An unknown kind throws std::out_of_range here, unlike an unknown numeral, which throws a
    // runtime_error with the chord's text.
    auto tones = kinds.at(kind);
    // Only a major third is lowered: "ii7" becomes 0 3 7 10, while suspended, diminished and bare
    // fifth chords keep their tones.
    if (minor && tones.size() > 1 && tones[1] == 4)
        tones[1] = 3;
    // A root of 67 with kind "7" gives 7, 11, 2, 5. The order of the kind is kept, since voicing
    // finds fifth and seventh by their places.
    for (int x : tones)
        c.tones.push_back((c.root + x) % 12);
    c.root %= 12;
    c.bass = c.root;
    if (!bass.empty()) {
        // Serves both as the index that skips the sign and as the half step added: "/#4" reads
        // degree 3 and raises it by one.
        int sharp = bass[0] == '#';
        c.bass = (degree_pitch(t, bass[sharp] - '1') + sharp) % 12;
    }
    return c;
}

} // namespace

bool in_scale(Track const& t, int pitch)
{
    for (int degree = 0; degree < 7; degree++)
        if (degree_pitch(t, degree) % 12 == pitch % 12)
            return true;
    return false;
}

std::vector<Chord> read_chords(Track const& t, std::string const& text)
{
    std::vector<Chord> out;
    std::istringstream bars(text);
    std::string bar;
    double at = 0;
    while (std::getline(bars, bar, '|')) {
        std::istringstream in(bar);
        std::string w;
        std::vector<std::string> words;
        while (in >> w)
            words.push_back(w);
        double share = double(t.beats) / words.size();
        for (auto& x : words) {
            if (x == "." || (x == "%" && !out.empty()))
                out.back().length += share;
            else {
                auto c = read_chord(t, x);
                c.at = at;
                c.length = share;
                out.push_back(c);
            }
            at += share;
        }
    }
    return out;
}

Chord const& chord_at(std::vector<Chord> const& chords, double at)
{
    // The search runs backward to the latest chord already begun. The small tolerance absorbs
    // rounding from added shares; a time before the first chord gets the first, so the list must
    // not be empty.
    for (size_t i = chords.size(); i-- > 0;)
        if (chords[i].at <= at + .001)
            return chords[i];
    return chords.front();
}

int fit_above(int pitch_class, int from)
{
    // The second remainder keeps differences below zero in range: class 2 from 67 gives 74. A
    // pitch that already fits is returned itself.
    return from + ((pitch_class - from) % 12 + 12) % 12;
}

int ladder_up(Chord const& c, int from, int steps)
{
    // One below, so that the first step may land on from itself: C major from 60 in three steps
    // goes 60, 64, 67.
    int p = from - 1;
    for (int k = 0; k < steps; k++) {
        int next = 200;
        for (int pc : c.tones)
            if ((pc + 1) % 12 != c.root)
                next = std::min(next, p + 1 + ((pc - p - 1) % 12 + 12) % 12);
        p = next;
    }
    return p;
}

std::vector<int> voicing(Chord const& c, int from, int ceiling, std::vector<int> const& last)
{
    std::vector<int> best;
    double best_cost = 1e9;
    auto tones = c.tones;
    if (tones.size() > 3) { // the fifth is not missed, nor the root a half step from the seventh: the bass has it
        bool rubs = (tones[3] + 1) % 12 == tones[0];
        tones.erase(tones.begin() + (rubs ? 0 : 2));
    }
    // next_permutation reaches every order only from the sorted one; the thinning above must come
    // first, as it counts places in the kind's order.
    std::sort(tones.begin(), tones.end());
    do
        for (int start = from; start < from + 12; start++) {
            std::vector<int> v;
            int p = start;
            if (p % 12 != tones[0])
                continue;
            v.push_back(p);
            for (size_t i = 1; i < tones.size(); i++)
                v.push_back(p = fit_above(tones[i], p + 1));
            // Draws the middle of the chord toward from + 8: 60 64 67 with from = 55 costs only
            // .075.
            double cost = .15 * std::abs((v.front() + v.back()) / 2. - from - 8);
            // Each voice pays for the half steps it moves: from 60 64 67 to 60 65 69 costs 3.
            // Surplus voices are measured against the last top note.
            for (size_t i = 0; i < v.size() && !last.empty(); i++)
                cost += std::abs(v[i] - last[std::min(i, last.size() - 1)]);
            for (size_t i = 1; i < v.size(); i++)
                cost += v[i] - v[i - 1] > 9 ? 4 : 0;
            for (int low : v) // a major seventh stands above its root, never a half step below
                for (int high : v)
                    cost += high > low && (high - low) % 12 == 1 ? 12 : 0;
            // A price and not a ban, so a chord above the ceiling can still win if all others cost
            // more.
            if (v.back() > ceiling)
                cost += 5 * (v.back() - ceiling);
            if (cost < best_cost)
                best_cost = cost, best = v;
        }
    while (std::next_permutation(tones.begin(), tones.end()));
    return best;
}

} // namespace art::sound
