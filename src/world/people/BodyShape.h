#pragma once

#include "engine/animation/Figure.h"

#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace world {

/// A corner of people.json: it hangs on one joint. In rings a and b are half-widths, and `slope` lifts what lies in
/// front of the centre.
struct BodyPoint {
    std::string joint;
    engine::Vec3 at{0};
    float a = 0, b = 0, slope = 0;
};

/// One of the small solids that people are put together from: a tube of rings, or a flat strip that faces forward.
/// docs/people.md explains the fields.
struct BodyShape {
    std::string color;
    int sides = 8;
    enum Axis { x, y, z } axis = y;
    bool free = false, smooth = false, mirror = false, fine = false, gloss = false, hug = false, lined = false;
    float square = 2, lift = 0, thick = 0;
    std::array<std::optional<float>, 2> caps;
    std::string lid, pole;
    std::array<float, 2> arc{0, 360};
    std::vector<std::string> bands;
    engine::Vec3 turn{0};
    std::vector<BodyPoint> rings, strip;
};

/// How a build widens and deepens a body, as factors of width (x) and depth (z).
struct Girth {
    engine::Vec2 hips{1}, waist{1}, chest{1}, arm{1}, leg{1};
};

/// What makes one body differ from the next.
struct Build {
    std::string name;
    float weight = 1;
    float height = 1, head = 1;
    float shoulders = 0;  // metres that the arms stand farther out
    Girth girth;
    float feet = 1;
};

/// Turns shapes into the corners and triangles of one person.
class BodyBuilder {
public:
    /// `head` is the shape that hair and hats follow. All three must outlive the builder.
    BodyBuilder(const engine::Skeleton& rest, const std::vector<engine::Vec4>& occluders, const BodyShape& head);

    Build build;
    std::map<std::string, engine::Color, std::less<>> colors;
    float detail = 1;                // factor on the sides of each ring
    std::optional<float> hairPress;  // a hat holds hair above this height down

    void Add(const BodyShape& shape, bool isHair, engine::Mesh& mesh) const;
    /// The joints where this build has them.
    engine::Skeleton Skeleton() const;

private:
    enum class Limb { Trunk, Head, Arm, Hand, Leg, Foot };
    struct Draft;
    void AddTube(const BodyShape& shape, Draft& draft) const;
    void Finish(const Draft& draft, const BodyShape& shape, bool isHair, bool mirrored, engine::Mesh& mesh) const;
    engine::Vec3 Shaped(engine::Vec3 point, int joint) const;
    engine::Vec2 HeadWidth(float height) const;
    float Openness(engine::Vec3 point, engine::Vec3 normal) const;
    engine::Color FindColor(const std::string& name) const;
    engine::Vec3 JointPlace(int joint) const;

    const engine::Skeleton& rest;
    const std::vector<engine::Vec4>& occluders;
    const BodyShape& head;
    std::vector<Limb> limbs;               // that each joint belongs to
    std::vector<int> otherSides;           // the same joint on the other side
    engine::Vec3 neck{0};                  // about which the head grows
    std::array<engine::Vec3, 3> arm, leg;  // shoulder, elbow, wrist; hip, knee, ankle; of the right side
};

}  // namespace world
