/*
 * Connects the tracks of clips with properties of an object and those below it. Prepare must run
 * for a clip before Apply, which otherwise throws at the lookup. Values are indexed like
 * `targets`: Apply writes a clip's properties into them, Mix blends two sets, and Set hands the
 * result to the scene. Clips that name the same property share one target, and so can be mixed.
 * Preparing another clip may add targets, after which older Values are too short.
 */
#include "engine/animation/TrackTargets.h"

#include "engine/animation/Animated.h"
#include "engine/animation/Morph.h"
#include "engine/base/log.h"
#include "engine/object/Transform.h"

namespace engine {
namespace {

Vec4 Pack(Quat q) { return {q.x, q.y, q.z, q.w}; }
// The quaternion's constructor takes w first, while the vector keeps it last.
Quat Unpack(Vec4 v) { return Quat(v.w, v.x, v.y, v.z); }

}  // namespace

void TrackTargets::Prepare(const AnimationClip& clip) {
    // Goes by the address of the clip, so tracks added to it later aren't looked up.
    if (prepared.contains(&clip)) return;
    std::vector<int> found;
    for (const auto& [name, track] : clip.tracks) {
        // A -1 is kept too, because Apply pairs this list with the tracks by position.
        found.push_back(Find(name));
        if (found.back() < 0)
            LogError("clip '", clip.Id(), "' moves '", name, "', which ", root.Path(), " doesn't have");
    }
    prepared[&clip] = std::move(found);
}

int TrackTargets::Find(const std::string& name) {
    for (std::size_t i = 0; i < targets.size(); ++i)
        if (targets[i].name == name) return static_cast<int>(i);

    // "Leaf.rotation" means the rotation of the child Leaf; "rotation" alone means that of the
    // root.
    const std::size_t dot = name.rfind('.');
    const std::string property = dot == std::string::npos ? name : name.substr(dot + 1);
    const Transform* place = &root.GetTransform();
    if (dot != std::string::npos) place = place->Find(name.substr(0, dot));
    if (!place) return -1;

    // Position is assumed until another kind matches. An unknown property, or one whose component
    // is absent, falls through to the last test and gives -1.
    Target target{name, Kind::Position, &place->Object(), {}};
    if (property == "rotation") target.kind = Kind::Rotation;
    else if (property == "scale") target.kind = Kind::Scale;
    else if (property == "color" && place->GetComponent<ColorAnimated>()) target.kind = Kind::Color;
    else if (property.starts_with("morph:") && place->GetComponent<Morph>())
        target.kind = Kind::Morph, target.morph = property.substr(6);
    else if (property != "position") return -1;
    // `rest` and `targets` grow together, so one index serves both.
    rest.push_back(Read(target));
    targets.push_back(std::move(target));
    return static_cast<int>(targets.size()) - 1;
}

Vec4 TrackTargets::Read(const Target& target) {
    const SceneObject& object = *target.object;
    switch (target.kind) {
        case Kind::Position:
            return Vec4(object.GetTransform().LocalPosition(), 0);
        case Kind::Rotation:
            return Pack(object.GetTransform().LocalRotation());
        case Kind::Scale:
            return Vec4(object.GetTransform().LocalScale(), 0);
        case Kind::Color: {
            // Find has made sure of the component before it calls this; the same goes for Morph
            // below.
            const Color c = object.GetComponent<ColorAnimated>()->AnimatedColor();
            return {c.r, c.g, c.b, c.a};
        }
        case Kind::Morph:
            return Vec4(object.GetComponent<Morph>()->Weight(target.morph));
    }
    return Vec4(0);
}

void TrackTargets::Apply(const AnimationClip& clip, float seconds, Values& values) const {
    const std::vector<int>& found = prepared.at(&clip);
    std::size_t i = 0;
    for (const auto& [name, track] : clip.tracks) {
        const int index = found[i++];
        if (index < 0) continue;
        const auto target = static_cast<std::size_t>(index);
        const Vec4 value = track.At(seconds, clip.ease);
        // Tracks hold rotations as Euler angles. They become quaternions here, since Mix and Set
        // expect those.
        values[target] = targets[target].kind == Kind::Rotation ? Pack(FromEuler(Vec3(value))) : value;
    }
}

// `other` must be at least as long as `values`. Rotations go along the arc, which keeps them unit
// quaternions.
void TrackTargets::Mix(Values& values, const Values& other, float share) const {
    for (std::size_t i = 0; i < values.size(); ++i)
        values[i] = targets[i].kind == Kind::Rotation ? Pack(glm::slerp(Unpack(values[i]), Unpack(other[i]), share))
                                                      : glm::mix(values[i], other[i], share);
}

void TrackTargets::Set(const Values& values) const {
    for (std::size_t i = 0; i < values.size(); ++i) {
        const Target& target = targets[i];
        const Vec4 value = values[i];
        if (!target.object) continue;
        Transform& place = target.object->GetTransform();
        switch (target.kind) {
            case Kind::Position:
                place.SetLocalPosition(Vec3(value));
                break;
            case Kind::Rotation:
                place.SetLocalRotation(Unpack(value));
                break;
            case Kind::Scale:
                place.SetLocalScale(Vec3(value));
                break;
            case Kind::Color:
                // Looked up anew each time: if the component has been removed since Prepare, the
                // value is dropped.
                if (auto* colored = place.GetComponent<ColorAnimated>())
                    colored->SetAnimatedColor({value.r, value.g, value.b, value.a});
                break;
            case Kind::Morph:
                if (auto* morph = place.GetComponent<Morph>()) morph->SetWeight(target.morph, value.x);
                break;
        }
    }
}

}  // namespace engine
