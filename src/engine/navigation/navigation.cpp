/*
 * Keeps one walkable ground for the whole program and answers questions about it. NavGround::Build
 * measures the fixed colliders into a NavMesh, while obstacles enter and leave a shared list as
 * they are switched on and off. Nothing is cut at that moment: each question goes through
 * Navigation::Current, which first brings the mesh up to date with the obstacles. Without a
 * ground, paths are invalid, yes-or-no questions get false and NearestPoint gets nothing.
 */
#include "engine/navigation/navigation.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/navigation/NavMesh.h"
#include "engine/object/World.h"
#include "engine/physics/PhysicsWorld.h"

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(NavGround, -1000)  // before anyone asks for a path when the scene starts
REGISTER_COMPONENT(NavObstacle)

namespace {

const NavGround* measured = nullptr;  // whose ground this is
// Can be null while `measured` is set, when Build found nothing to walk on.
std::unique_ptr<NavMesh> ground;
// Not owned; each one takes itself out in WhenDisabled.
std::vector<NavObstacle*> obstacles;
std::vector<Bounds> freed;  // where obstacles stood that are switched off now

/// Calls f(form) for the solid colliders of an object and of those below.
template <class F>
void ForEachSolid(const SceneObject& object, F f) {
    for (const Collider* collider : object.GetComponentsInChildren<Collider>())
        if (const auto* placed = PhysicsWorld::PlacedOf(*collider); placed && !collider->IsTrigger())
            placed->ForEachForm(collider->GetBounds(), [&](const Form& form, int) { f(form); });
}

/// A rattling door or a shelf that is nudged is no reason to measure anew.
bool IsNearly(const NavCut& a, const NavCut& b) {
    constexpr float shift = 0.02f, turn = 2;  // metres, degrees
    // The second cut is the one in the ground, not the last one seen, so slow creeping adds up
    // until it passes the limit.
    return glm::distance(a.center, b.center) < shift && glm::distance(a.half, b.half) < shift &&
           std::abs(a.yaw - b.yaw) < turn;
}

}  // namespace

float NavPath::Length() const {
    float length = 0;
    for (std::size_t i = 1; i < corners.size(); ++i) length += glm::distance(corners[i - 1], corners[i]);
    return length;
}

// The ground

void NavGround::WhenStarted() { Build(); }

void NavGround::WhenDisabled() {
    // Another NavGround may have built since, and its ground must stay.
    if (measured != this) return;
    measured = nullptr;
    ground.reset();
}

void NavGround::Build() {
    // A size of zero means no limits.
    const Bounds limits =
        size == Vec3(0) ? Bounds{Vec3(-1e6f), Vec3(1e6f)} : Bounds{center - size / 2.0f, center + size / 2.0f};
    std::vector<Form> solids;
    Bounds area;
    for (const Collider* collider : World::Get().FindAll<Collider>()) {
        const auto* placed = PhysicsWorld::PlacedOf(*collider);
        if (!placed || collider->IsTrigger() || placed->upright || collider->Body()) continue;
        if (!layers.Has(collider->Object().Layer()) || (!tag.empty() && collider->Object().Tag() != tag)) continue;
        // These come and go or walk about. Measured in as solids, they would stay in the ground
        // after leaving.
        if (collider->GetComponentInParent<NavObstacle>(true) || collider->GetComponentInParent<NavAgent>(true))
            continue;
        const Bounds bounds = collider->GetBounds();
        if (!bounds.Touches(limits)) continue;
        area.Include(bounds);
        placed->ForEachForm(limits, [&](const Form& form, int) { solids.push_back(form); });
    }
    measured = this;
    ground.reset();
    if (area.Empty()) return LogWarning(Object().Path(), ": there is nothing to walk on");
    // Colliders that merely touch the limits were included whole, so the area is cut back to them.
    area = {glm::max(area.min, limits.min), glm::min(area.max, limits.max)};
    ground = std::make_unique<NavMesh>(solids, area, NavMesh::Walker{radius, height, stepHeight, slopeLimit});
    // The new mesh holds the fixed solids alone. An empty cut makes Current look at the obstacle
    // again even if it hasn't moved.
    for (NavObstacle* obstacle : obstacles) obstacle->cut = {};  // cut them in again
}

// Obstacles

void NavObstacle::WhenEnabled() { obstacles.push_back(this); }

void NavObstacle::WhenDisabled() {
    std::erase(obstacles, this);
    // Remembers the place for the next Current, as the obstacle is no longer in the list to tell
    // of it.
    if (cut != NavCut{}) freed.push_back(cut.Reach(0));
    cut = {};
}

NavCut NavObstacle::MakeCut() const {
    const Transform& transform = GetTransform();
    const Vec3 ahead = transform.Forward();
    // Zero when facing along z, 90 when facing along x. Tilt is left out here and makes the box
    // larger instead.
    const float yaw = glm::degrees(std::atan2(ahead.x, ahead.z));
    const Quat turn = FromEuler({0, yaw, 0}), back = glm::inverse(turn);
    Bounds box;  // as seen from an upright object at the origin
    const auto include = [&](Form form) {
        // Turned about the world's origin, not the object's middle, which is why the box's center
        // is turned forward again at the end.
        form.center = back * form.center;
        form.axes = glm::mat3_cast(back) * form.axes;
        box.Include(form.GetBounds());
    };
    if (size != Vec3(0))
        include(Form::Box(transform.PointToWorld(center), size * transform.WorldScale() / 2.0f, transform.Rotation()));
    else ForEachSolid(Object(), include);
    if (box.Empty()) return {};
    return {turn * box.Center(), box.Size() / 2.0f, yaw, isPrivate};
}

// Questions

NavMesh* Navigation::Current() {
    if (!ground) return nullptr;
    // Taken only once there is a ground, so places freed before that are not lost.
    std::vector<Bounds> changed = std::exchange(freed, {});
    for (NavObstacle* obstacle : obstacles) {
        const unsigned version = obstacle->GetTransform().Version();
        // An obstacle whose cut is empty is tried on every call, for its colliders may turn up
        // without it moving.
        if (version == obstacle->seen && obstacle->cut != NavCut{}) continue;
        const NavCut cut = obstacle->MakeCut();
        obstacle->seen = obstacle->GetTransform().Version();
        if (IsNearly(cut, obstacle->cut)) continue;
        // Both the old and the new place need new tiles: one gets its ground back, the other loses
        // it.
        if (obstacle->cut != NavCut{}) changed.push_back(obstacle->cut.Reach(0));
        obstacle->cut = cut;
        if (cut != NavCut{}) changed.push_back(cut.Reach(0));
    }
    if (changed.empty()) return ground.get();
    const float margin = ground->GetWalker().radius + 0.1f;
    // Takes in tiles just beside a cut, since the walker's radius matters there too. A radius of
    // 0.3 widens each place by 0.4 metres on all sides.
    for (Bounds& place : changed) place = {place.min - margin, place.max + margin};
    std::vector<NavCut> cuts;
    // All cuts go along, not just the changed ones, because a tile made anew would otherwise lose
    // those that stayed put.
    for (const NavObstacle* obstacle : obstacles)
        if (obstacle->cut != NavCut{}) cuts.push_back(obstacle->cut);
    ground->Update(changed, cuts);
    // Comes after the update, so that agents think again on the new ground.
    NavAgent::ReconsiderAll();
    return ground.get();
}

NavPath Navigation::FindPath(Vec3 from, Vec3 to) {
    NavPath path;
    FindPath(from, to, path);
    return path;
}

bool Navigation::FindPath(Vec3 from, Vec3 to, NavPath& path, bool isStranger) {
    // Emptied first, so a path used again keeps nothing old when there is no ground. A partial
    // path returns false but can still be walked.
    path.corners.clear();
    path.status = NavPath::Invalid;
    if (const NavMesh* mesh = Current()) mesh->FindPath(from, to, path, isStranger);
    return path.status == NavPath::Complete;
}

bool Navigation::CanReach(Vec3 from, Vec3 to) {
    const NavMesh* mesh = Current();
    return mesh && mesh->CanReach(from, to);
}

bool Navigation::IsStraight(Vec3 from, Vec3 to) {
    const NavMesh* mesh = Current();
    return mesh && mesh->IsStraight(from, to);
}

std::optional<Vec3> Navigation::NearestPoint(Vec3 point, float distance) {
    const NavMesh* mesh = Current();
    return mesh ? mesh->Nearest(point, distance) : std::nullopt;
}

}  // namespace engine
