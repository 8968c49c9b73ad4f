#include "engine/ui/Atlas.h"

#include "engine/text/Font.h"
#include "engine/ui/Icon.h"

#include <algorithm>
#include <cmath>

namespace engine {

Atlas& Atlas::Get() {
    static Atlas atlas;
    return atlas;
}

void Atlas::StartAnew() {
    coverage.assign(static_cast<std::size_t>(side) * side, 0);
    letters.clear();
    icons.clear();
    x = y = 1;
    rowHeight = 0;
    changedFrom = 0;
    changedTo = side;
    ++generation;
}

Atlas::Entry Atlas::Store(int width, int height, const std::vector<std::uint8_t>& pixels) {
    if (x + width + 1 > side) {
        x = 1;
        y += rowHeight + 1;
        rowHeight = 0;
    }
    if (coverage.empty() || y + height + 1 > side) StartAnew();
    for (int row = 0; row < height; ++row)
        std::copy_n(pixels.begin() + static_cast<std::ptrdiff_t>(row) * width, width,
                    coverage.begin() + static_cast<std::ptrdiff_t>(y + row) * side + x);
    changedFrom = std::min(changedFrom, y);
    changedTo = std::max(changedTo, y + height);
    const Entry entry{
        {static_cast<float>(x), static_cast<float>(y), static_cast<float>(width), static_cast<float>(height)}};
    x += width + 1;
    rowHeight = std::max(rowHeight, height);
    return entry;
}

const Atlas::Entry& Atlas::Letter(int font, std::uint32_t glyph, float pixels, int shift) {
    const auto size = static_cast<std::uint64_t>(std::lround(pixels * 8));
    const std::uint64_t key =
        size << 32 | static_cast<std::uint64_t>(font) << 26 | static_cast<std::uint64_t>(shift) << 24 | glyph;
    if (const auto found = letters.find(key); found != letters.end()) return found->second;
    const Fonts::Picture picture =
        Fonts::Draw(font, glyph, static_cast<float>(size) / 8, static_cast<float>(shift) / 4);
    Entry entry;
    if (picture.width < side && picture.height < side && !picture.coverage.empty())
        entry = Store(picture.width, picture.height, picture.coverage);
    entry.left = static_cast<float>(picture.left);
    entry.top = static_cast<float>(picture.top);
    return letters[key] = entry;
}

const Atlas::Entry* Atlas::Icon(std::string_view name, int pixels, bool accent) {
    pixels = std::min(pixels, side / 4);
    std::string key = std::to_string(pixels) + (accent ? "!" : ":");
    key += name;
    if (const auto found = icons.find(key); found != icons.end())
        return found->second.place.width > 0 ? &found->second : nullptr;
    const std::vector<std::uint8_t> drawn = Icons::Draw(name, pixels, accent);
    const Entry entry = drawn.empty() ? Entry() : Store(pixels, pixels, drawn);
    const Entry& kept = icons[key] = entry;
    return drawn.empty() ? nullptr : &kept;
}

bool Atlas::TakeChanges(int& from, int& to) {
    if (changedFrom >= changedTo) return false;
    from = changedFrom;
    to = changedTo;
    changedFrom = side;
    changedTo = 0;
    return true;
}

}  // namespace engine
