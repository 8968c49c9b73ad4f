#pragma once

#include "engine/base/math.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {

/// The letters and icons that the interface has drawn so far, side by side in one picture of coverage. Each is drawn
/// once for each size that is seen.
class Atlas {
public:
    static Atlas& Get();

    static constexpr int side = 2048;  // pixels

    struct Entry {
        Rect place;               // in the picture, in pixels from its top left; empty for a space
        float left = 0, top = 0;  // from the letter's origin to the picture's left edge, and up to its top edge
    };
    /// `shift` quarters of a pixel to the right.
    const Entry& Letter(int font, std::uint32_t glyph, float pixels, int shift);
    /// `accent`: the part of it that keeps a colour of its own. Null when the theme has no such icon.
    const Entry* Icon(std::string_view name, int pixels, bool accent);

    /// Once it is full it starts anew; whoever still holds places in it must draw again.
    int Generation() const { return generation; }

    const std::vector<std::uint8_t>& Coverage() const { return coverage; }
    /// The rows that have changed since the last call, from..to.
    bool TakeChanges(int& from, int& to);
    /// Whoever shows it begins with an empty picture: everything has changed.
    void ChangeAll() {
        changedFrom = 0;
        changedTo = coverage.empty() ? 0 : side;
    }

private:
    Entry Store(int width, int height, const std::vector<std::uint8_t>& pixels);
    void StartAnew();

    std::vector<std::uint8_t> coverage;
    std::unordered_map<std::uint64_t, Entry> letters;
    std::unordered_map<std::string, Entry> icons;
    int x = 1, y = 1, rowHeight = 0;  // where the next one goes
    int changedFrom = side, changedTo = 0;
    int generation = 0;
};

}  // namespace engine
