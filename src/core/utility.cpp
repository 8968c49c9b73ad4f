#include "core/utility.h"

#include "engine/base/log.h"
#include "engine/text/Format.h"

#include <locale>

namespace core {

using engine::Color;
using engine::Random;
using engine::Transform;
using engine::Vec3;

Transform* FindDeepChild(const Transform& parent, std::string_view childName) {
    for (Transform* child : parent.Children())
        if (child->Name() == childName) return child;
    for (const Transform* child : parent.Children())
        if (Transform* found = FindDeepChild(*child, childName)) return found;
    return nullptr;
}

Vec3 Jitter(Vec3 value, Vec3 shares) {
    for (int i = 0; i < 3; ++i) value[i] -= 2 * std::abs(value[i] * Random::Float(0, shares[i]));
    return value;
}

Vec3 GetRandomPoint(const engine::Bounds& bounds) {
    return {Random::Float(bounds.min.x, bounds.max.x), Random::Float(bounds.min.y, bounds.max.y),
            Random::Float(bounds.min.z, bounds.max.z)};
}

std::string GemsText(engine::Money gems) { return engine::FormatNumber(gems.ToDouble(), "N0"); }

std::string SetColor(std::string_view text, Color color) {
    return engine::Text("<color=#", color.ToHex(), ">", text, "</color>");
}

Color StringToColor(std::string_view text) {
    std::istringstream in{std::string(text)};
    in.imbue(std::locale::classic());
    Color color;
    std::string commas(3, ' ');
    in >> color.r >> commas[0] >> color.g >> commas[1] >> color.b >> commas[2] >> color.a;
    const bool isColor = in && commas == ",,,";
    if (!isColor || !(in >> std::ws).eof()) engine::LogError("Invalid color string format");
    return isColor ? color : Color();
}

}  // namespace core
