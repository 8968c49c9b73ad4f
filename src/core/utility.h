#pragma once
// Small helpers that many parts of the game share. The engine has more of them:
//
//     money, numbers                        FormatMoney, FormatNumber            engine/text/Format.h
//     capitals in the player's language     ToUpper                              engine/text/Letters.h
//     "$12.50" with small cents             "smallCents" of a Label
//     any of a list, shuffled lists         Random::Pick, Random::Shuffle        engine/time/Random.h
//     whether one can walk somewhere        Navigation::CanReach                 engine/navigation/navigation.h
//     layer of an object and all below      SceneObject::SetLayer(layer, true)
//     whether a camera sees something       Camera::Sees, View::Sees             engine/graphics/Camera.h
//     colours and vectors in saves          Color, Vec3: they can be stored as they are
//     a picture as text                     ToBase64(picture.EncodePng())        engine/base/base64.h
//     one of several sounds                 ItemSelection                        core/ItemSelection.h

#include "engine/base/Money.h"
#include "engine/object/object.h"
#include "engine/time/Random.h"

#include <stdexcept>

namespace core {

template <class T>
T& GetOrAddComponent(engine::SceneObject& object) {
    T* found = object.GetComponent<T>();
    return found ? *found : object.AddComponent<T>();
}

/// Two elements from different places of a list, by chance. Throws when there aren't two.
template <class List>
auto GetTwoDifferentElements(List& list) {
    const int count = static_cast<int>(list.size());
    if (count < 2) throw std::invalid_argument("two different elements need a list of at least two");
    const int first = engine::Random::Int(0, count);
    const int second = (first + engine::Random::Int(1, count)) % count;
    return std::pair(list[static_cast<std::size_t>(first)], list[static_cast<std::size_t>(second)]);
}

/// By name, and of several the one that is nearest to the parent in its branch: its own children come before all that
/// is below them. (Transform::FindDeep takes the first one in the tree's order.) Null when there is none.
engine::Transform* FindDeepChild(const engine::Transform& parent, std::string_view childName);

/// Up to `jitter` more or less.
inline float Jitter(float value, float jitter) { return value + engine::Random::Float(-jitter, jitter); }
inline engine::Vec3 Jitter(engine::Vec3 value, float jitter) {
    return {Jitter(value.x, jitter), Jitter(value.y, jitter), Jitter(value.z, jitter)};
}
/// For the kick of a recoil: each part of `value` is lowered by up to twice its own size times that of `shares` (0..1).
engine::Vec3 Jitter(engine::Vec3 value, engine::Vec3 shares);
engine::Vec3 GetRandomPoint(const engine::Bounds& bounds);

/// "1,234,567"
std::string GemsText(engine::Money gems);

/// The text in a colour, for labels.
std::string SetColor(std::string_view text, engine::Color color);
/// Reads "1,0.5,0,1": red, green, blue, opacity. What is anything else leaves an error in the log and gives white.
engine::Color StringToColor(std::string_view text);

}  // namespace core
