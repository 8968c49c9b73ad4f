#include "engine/animation/Figure.h"

#include "engine/data/describe.h"
#include "engine/graphics/Scenery.h"
#include "engine/object/Transform.h"
#include "engine/physics/physics.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr float nearUpTo = 4, middleUpTo = 12;  // metres, seen with a field of view of 60 degrees

/// All parts of one level as one mesh, sorted by joint, so that each joint's corners are moved in one go.
struct Level {
    struct Point {
        Vec3 at, normal;
        float open;    // 0..1, how little its neighbours shade it
        Corner plain;  // with its colour and finish
    };
    struct Run {
        int joint;
        std::uint32_t end;  // of its points
    };
    std::vector<Point> points;
    std::vector<Run> runs;
    std::vector<std::uint32_t> indices;
    bool ready = false;
};

/// How much light reaches a corner, as a factor on what there is at its place. A person is lit from above, from the
/// side of the eye, and a little warmer from the ground: that keeps faces alive, also under a hat.
class FigureLight {
public:
    /// Indoors they stand out a little from what is behind them; outdoors the sun does that.
    FigureLight(Vec3 toEye, const LightSample& sample)
        : day(glm::sqrt(sample.day * 1.05f) * stored), lamps(glm::sqrt(sample.lamps * 1.7f) * stored) {
        const Vec3 front = Normalized(Vec3(toEye.x, 0, toEye.z));
        main = Normalized(front * 0.62f + glm::cross(front, up) * 0.42f + up);
    }
    void Light(Vec3 normal, float open, Corner& corner) const {
        const float direct = std::max(glm::dot(normal, main) + 0.25f, 0.0f) * (0.48f + 0.32f * open);
        const float above = (normal.y * 0.5f + 0.5f) * open, below = open - above;
        const Vec3 light =
            Vec3(0.94f, 0.85f, 0.72f) * direct + Vec3(0.56f, 0.60f, 0.66f) * above + Vec3(0.50f, 0.37f, 0.29f) * below;
        for (int i = 0; i < 3; ++i) {
            const float root = std::sqrt(light[i]);
            corner.day[i] = static_cast<std::uint8_t>(std::min(day[i] * root, 255.0f));
            corner.lamps[i] = static_cast<std::uint8_t>(std::min(lamps[i] * root, 255.0f));
        }
    }

private:
    static constexpr float stored = 127.5f;  // a corner keeps root(light / 4) in a byte
    Vec3 day, lamps, main;
};

}  // namespace

struct Figure::Body {
    struct Reaching {
        int hand;
        Vec3 grip, point;
        float strength;
    };

    std::shared_ptr<const Skeleton> bones = std::make_shared<Skeleton>();
    std::shared_ptr<const Motions> motions;
    std::map<std::string, std::shared_ptr<const FigurePart>> parts;
    std::array<Level, FigurePart::levels> levels;
    Pose pose, adjusted;
    std::vector<Reaching> arms;
    std::vector<Mat4> carried;  // within the figure

    const Level& Get(std::size_t index);
    void BendArm(const Reaching& arm, Vec3 point, Pose& posed) const;
};

Figure::Figure() : body(std::make_unique<Body>()) {}
Figure::~Figure() = default;

void Figure::SetBody(std::shared_ptr<const Skeleton> skeleton, std::shared_ptr<const Motions> motions) {
    body->bones = std::move(skeleton);
    body->motions = std::move(motions);
    body->pose.assign(body->bones->joints.size(), {});
    body->adjusted.assign(body->bones->joints.size(), {});
    Carry(*body->bones, body->pose, body->carried);
}
const Skeleton& Figure::Bones() const { return *body->bones; }

const Motion* Figure::FindMotion(std::string_view name) const {
    if (!body->motions) return nullptr;
    const auto found = body->motions->find(name);
    return found == body->motions->end() ? nullptr : &found->second;
}

void Figure::SetPart(const std::string& name, std::shared_ptr<const FigurePart> part) {
    if (part) body->parts[name] = std::move(part);
    else body->parts.erase(name);
    for (Level& level : body->levels) level = {};
}
bool Figure::HasPart(const std::string& name) const { return body->parts.contains(name); }

const Level& Figure::Body::Get(std::size_t index) {
    Level& level = levels[index];
    if (level.ready) return level;
    level.ready = true;
    std::vector<std::pair<const Vertex*, std::uint32_t>> all;  // and their number before sorting
    for (const auto& [name, part] : parts) {
        const Mesh& mesh = part->meshes[index];
        const auto first = static_cast<std::uint32_t>(all.size());
        for (const Vertex& vertex : mesh.vertices) all.emplace_back(&vertex, static_cast<std::uint32_t>(all.size()));
        for (std::uint32_t corner : mesh.indices) level.indices.push_back(first + corner);
    }
    std::stable_sort(all.begin(), all.end(), [](auto& a, auto& b) { return a.first->joint < b.first->joint; });
    std::vector<std::uint32_t> moved(all.size());
    for (const auto& [vertex, number] : all) {
        moved[number] = static_cast<std::uint32_t>(level.points.size());
        level.points.push_back({vertex->position, vertex->normal, vertex->shade, {}});
        level.points.back().plain.SetColor(vertex->color);
        level.points.back().plain.SetFinish(vertex->finish);
        if (level.runs.empty() || level.runs.back().joint != vertex->joint) level.runs.push_back({vertex->joint, 0});
        level.runs.back().end = static_cast<std::uint32_t>(level.points.size());
    }
    for (std::uint32_t& corner : level.indices) corner = moved[corner];
    return level;
}

// Posing

void Figure::SetPose(const Pose& pose) {
    if (pose.size() == body->pose.size()) body->pose = pose;
}
JointPose& Figure::Adjust(int joint) { return body->adjusted.at(static_cast<std::size_t>(joint)); }

void Figure::Reach(int hand, Vec3 grip, Vec3 point, float strength) {
    std::erase_if(body->arms, [&](const auto& s) { return s.hand == hand; });
    if (strength > 0) body->arms.push_back({hand, grip, point, std::min(strength, 1.0f)});
}

/// Bends the elbow until the palm is as far from the shoulder as the point, then swings the whole arm to it.
void Figure::Body::BendArm(const Reaching& arm, Vec3 point, Pose& posed) const {
    const auto hand = static_cast<std::size_t>(arm.hand);
    const auto lower = static_cast<std::size_t>(bones->joints[hand].parent);
    const auto upper = static_cast<std::size_t>(bones->joints[lower].parent);
    const auto turnOf = [&](int joint) { return glm::quat_cast(glm::mat3(carried[static_cast<std::size_t>(joint)])); };
    const Vec3 shoulder = TransformPoint(carried[upper], bones->joints[upper].at);
    const Vec3 elbow = TransformPoint(carried[lower], bones->joints[lower].at);
    const Vec3 palm = TransformPoint(carried[hand], arm.grip);
    const Vec3 goal = glm::mix(palm, point, arm.strength);

    const float a = glm::length(elbow - shoulder), b = glm::length(palm - elbow);
    const float distance = std::clamp(glm::length(goal - shoulder), std::abs(a - b) + 0.05f, a + b - 0.002f);
    // An arm bends forwards: about the left-to-right axis of its upper half.
    const Vec3 hinge = turnOf(static_cast<int>(upper)) * -right;
    Vec3 axis = Normalized(glm::cross(elbow - shoulder, palm - elbow));
    if (glm::dot(axis, hinge) < 0.2f) axis = Normalized(ProjectOnPlane(hinge, palm - elbow));
    const float now = AngleBetween(elbow - shoulder, palm - elbow);
    const float wanted =
        180 - glm::degrees(std::acos(std::clamp((a * a + b * b - distance * distance) / (2 * a * b), -1.0f, 1.0f)));
    const Quat bend = AngleAxis(wanted - now, axis);
    const Quat swing = FromToRotation(elbow + bend * (palm - elbow) - shoulder, goal - shoulder);

    const Quat chest = turnOf(bones->joints[upper].parent);
    const Quat upperTurn = swing * turnOf(static_cast<int>(upper));
    const Quat lowerTurn = swing * bend * turnOf(static_cast<int>(lower));
    posed[upper].turn = glm::inverse(chest) * upperTurn;
    posed[lower].turn = glm::inverse(upperTurn) * lowerTurn;
}

void Figure::LateFrame() {
    if (body->pose.empty()) return;
    static Pose posed;  // kept for its memory
    posed = body->pose;
    for (std::size_t i = 0; i < posed.size(); ++i) {
        const JointPose& more = body->adjusted[i];
        posed[i].turn = more.turn * posed[i].turn;
        posed[i].move += more.move;
        posed[i].scale *= more.scale;
    }
    Carry(*body->bones, posed, body->carried);
    for (const auto& arm : body->arms) {
        body->BendArm(arm, GetTransform().PointToLocal(arm.point), posed);
        Carry(*body->bones, posed, body->carried);
    }

    for (Held& one : held) {
        const int joint = body->bones->Find(one.joint);
        if (!one.thing || joint < 0) continue;
        if (!one.known) {
            one.position = one.thing->LocalPosition();
            one.rotation = one.thing->LocalRotation();
            one.known = true;
        }
        const Mat4& carrier = body->carried[static_cast<std::size_t>(joint)];
        one.thing->SetLocalPosition(TransformPoint(carrier, body->bones->PlaceOf(joint) + one.position));
        one.thing->SetLocalRotation(one.hangs ? one.rotation : glm::quat_cast(glm::mat3(carrier)) * one.rotation);
    }
}

Vec3 Figure::PlaceOf(int joint, Vec3 beside) const {
    return GetTransform().PointToWorld(
        TransformPoint(body->carried.at(static_cast<std::size_t>(joint)), body->bones->PlaceOf(joint) + beside));
}

Quat Figure::TurnOf(int joint) const {
    return GetTransform().Rotation() * glm::quat_cast(glm::mat3(body->carried.at(static_cast<std::size_t>(joint))));
}

// Drawing

Bounds Figure::DrawnBounds() const {
    const Vec3 feet = GetTransform().Position();
    return {feet - Vec3(0.8f, 0.2f, 0.8f), feet + Vec3(0.8f, 2.3f, 0.8f)};
}

void Figure::Draw(const View& view, LiveTriangles& out) {
    if (body->carried.empty()) return;
    const Mat4& place = GetTransform().ToWorld();
    const float scale = glm::length(Vec3(place[1]));  // smaller in a mirror that stands close to something
    const Vec3 feet = place[3], middle = feet + up * scale;
    const float away = glm::length(view.eye - middle) * std::tan(glm::radians(view.fieldOfView / 2)) / 0.577f;
    const Level& level = body->Get(away < nearUpTo ? 0 : away < middleUpTo ? 1 : 2);
    if (level.points.empty()) return;

    const FigureLight light(view.eye - middle, Scenery::Get().LightAt(middle));
    const LiveTriangles::Room room = out.Add(LiveTriangles::Solid, level.points.size(), level.indices.size());
    std::size_t i = 0;
    for (const Level::Run& run : level.runs) {
        const Mat4 moved = place * body->carried[static_cast<std::size_t>(run.joint)];
        const glm::mat3 turned(moved), facing = turned / scale;
        for (; i < run.end; ++i) {
            const Level::Point& point = level.points[i];
            Corner& corner = room.corners[i] = point.plain;
            const Vec3 normal = facing * point.normal;
            corner.position = Vec3(moved[3]) + turned * point.at;
            for (int k = 0; k < 3; ++k) corner.normal[k] = static_cast<std::int8_t>(normal[k] * 127);
            light.Light(normal, point.open, corner);
        }
    }
    for (std::size_t k = 0; k < level.indices.size(); ++k) room.indices[k] = room.first + level.indices[k];
    if (shadowSize <= 0) return;
    // Near a kerb those who follow a way stand some centimetres below the ground, which would hide it.
    constexpr float astray = 0.1f, mat = 0.016f;  // flat things such as door mats lie on the ground without a collider
    const auto ground = Physics::Raycast({feet + up * astray * scale, -up}, 2 * astray * scale, {}, Triggers::Without);
    out.AddShadow((ground ? ground->point : feet) + up * mat * scale, Vec2(shadowSize * scale));
}

REGISTER_COMPONENT(Figure, 110)  // after the Animator

}  // namespace engine
