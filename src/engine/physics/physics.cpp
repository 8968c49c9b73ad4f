/*
 * Answers questions about colliders in two stages: PhysicsWorld offers candidates that suit the
 * area, layers and triggers, then their forms and mesh triangles are tested one by one. Rays and
 * sphere casts keep one nearest hit for each collider, complete it with Finish, and leave it to
 * First or Sorted to choose or order the results. Overlap questions share one test and differ in
 * where they put what they find. The frame loop's calls are handed on to PhysicsWorld.
 */
#include "engine/physics/physics.h"

#include "engine/physics/PhysicsWorld.h"

#include <algorithm>

namespace engine {
namespace {

using Found = std::vector<RayHit>;

/// Keeps the nearest meeting of one collider.
void Keep(std::optional<RayHit>& nearest, const std::optional<Meeting>& met, int triangle) {
    // Of two equally near meetings the earlier one stays. The collider is left null here and
    // filled in by Finish, once the nearest is known.
    if (!met || (nearest && nearest->distance <= met->distance)) return;
    nearest = RayHit{nullptr, met->point, met->normal, met->distance, triangle, Vec2(0)};
}

/// Where on the mesh's picture the point of a hit lies.
Vec2 TextureAt(const Mesh& mesh, const Collider::Placed& placed, const RayHit& hit) {
    const Vertex* corners[3];
    for (std::size_t i = 0; i < 3; ++i)
        corners[i] = &mesh.vertices[mesh.indices[static_cast<std::size_t>(hit.triangle) * 3 + i]];
    // The vertices are in the mesh's own space, so the hit is brought there before they are
    // compared.
    const Vec3 point = TransformPoint(placed.toLocal, hit.point), a = corners[0]->position;
    const Vec3 toB = corners[1]->position - a, toC = corners[2]->position - a, to = point - a;
    const Vec3 face = glm::cross(toB, toC);
    // The squared length of the cross product, zero when the corners lie on one line. Such a
    // triangle has no inside to blend over and would divide by zero below.
    const float area = glm::dot(face, face);
    if (area <= 0) return corners[0]->uv;
    // Shares of the second and third corner; the first gets the rest. With corners (0,0,0),
    // (1,0,0), (0,1,0) and the point (0.25,0.5,0), b is 0.25, c is 0.5 and 0.25 is left for the
    // first.
    const float b = glm::dot(glm::cross(to, toC), face) / area, c = glm::dot(glm::cross(toB, to), face) / area;
    return corners[0]->uv * (1 - b - c) + corners[1]->uv * b + corners[2]->uv * c;
}

// Needs hit.point and hit.triangle from Keep. Texture coordinates are worked out only here, for
// the one hit that is kept, and not for each triangle tried.
void Finish(RayHit& hit, Collider& collider, const Collider::Placed& placed) {
    hit.collider = &collider;
    const auto* exact = dynamic_cast<const MeshCollider*>(&collider);
    if (!exact || exact->IsConvex()) hit.triangle = -1;  // a hull's triangles are none of the mesh
    else if (hit.triangle >= 0) hit.uv = TextureAt(*exact->GetMesh(), placed, hit);
}

Found Rays(Ray ray, float distance, LayerMask layers, Triggers triggers) {
    // With a direction of length 1, distances along the ray are in world units. The ray is a copy,
    // so the caller's stays as it was.
    ray.direction = Normalized(ray.direction);
    Found found;
    PhysicsWorld::Get().ForEachAlong(
        ray, distance, layers, triggers, [&](Collider& collider, const Collider::Placed& placed) {
            std::optional<RayHit> nearest;
            for (const Form& form : placed.forms) Keep(nearest, CastRay(form, ray, distance), -1);
            // The mesh is searched in its own space, but each triangle is tested in the world.
            // Otherwise a scaled object would give distances that can't be compared with those of
            // other colliders.
            if (placed.mesh)
                placed.mesh->ForEachAlong(
                    TransformPoint(placed.toLocal, ray.origin), TransformPoint(placed.toLocal, ray.At(distance)),
                    [&](const Form& t, int i) { Keep(nearest, CastRay(placed.InWorld(t), ray, distance), i); });
            // A candidate only lies near the ray; it may still be missed by it.
            if (!nearest) return;
            Finish(*nearest, collider, placed);
            found.push_back(*nearest);
        });
    return found;
}

Found Spheres(Ray ray, float radius, float distance, LayerMask layers, Triggers triggers) {
    ray.direction = Normalized(ray.direction);
    Bounds area;
    // Boxes round the sphere at both ends enclose the whole way: radius 0.5 going 10 along x from
    // 0 needs x from -0.5 to 10.5.
    for (const Vec3 end : {ray.origin, ray.At(distance)}) area.Include(Bounds{end - radius, end + radius});
    Found found;
    PhysicsWorld::Get().ForEachIn(area, layers, triggers, [&](Collider& collider, const Collider::Placed& placed) {
        std::optional<RayHit> nearest;
        placed.ForEachForm(area, [&](const Form& form, int triangle) {
            // What the sphere overlaps at the start is skipped form by form, so another triangle
            // of the same mesh can still be met. The small allowance keeps surfaces that it merely
            // touches: with radius 0.5, one at 0.49995 is still swept, one at 0.4998 is not.
            if (Nearest(form, ray.origin, ray.origin).distance < radius - 1e-4f) return;
            const auto met = Sweep(form, ray.origin, ray.origin, radius, ray.direction, distance);
            // A triangle that faces the way the sphere goes is seen from behind and doesn't count.
            // Forms that are no triangles come with -1 and skip this test.
            const bool behind = triangle >= 0 && met && glm::dot(form.Face(), ray.direction) > 0;
            if (!behind) Keep(nearest, met, triangle);
        });
        if (!nearest) return;
        Finish(*nearest, collider, placed);
        found.push_back(*nearest);
    });
    return found;
}

bool IsNearer(const RayHit& a, const RayHit& b) { return a.distance < b.distance; }

std::optional<RayHit> First(const Found& found) {
    // Gives end for an empty list, which becomes nullopt, and the earliest found among equals.
    const auto first = std::min_element(found.begin(), found.end(), IsNearer);
    return first != found.end() ? std::optional(*first) : std::nullopt;
}

Found Sorted(Found found) {
    // Stable, so hits at the same distance stay in the order in which the world offered them.
    std::stable_sort(found.begin(), found.end(), IsNearer);
    return found;
}

// Calls add for each collider that truly overlaps the form. The form's bounds only pick the
// candidates, and a turned box fills just part of its bounds.
template <class F>
void Overlaps(const Form& form, LayerMask layers, Triggers triggers, F add) {
    PhysicsWorld::Get().ForEachIn(form.GetBounds(), layers, triggers,
                                  [&](Collider& collider, const Collider::Placed& placed) {
                                      if (placed.Overlaps(form)) add(collider);
                                  });
}

std::vector<Collider*> OverlapList(const Form& form, LayerMask layers, Triggers triggers) {
    std::vector<Collider*> found;
    Overlaps(form, layers, triggers, [&](Collider& collider) { found.push_back(&collider); });
    return found;
}

std::size_t OverlapBuffer(const Form& form, std::span<Ref<Collider>> found, LayerMask layers, Triggers triggers) {
    std::size_t count = 0;
    Overlaps(form, layers, triggers, [&](Collider& collider) {
        // Once the buffer is full the rest are dropped in the order of the search, not by
        // distance. Entries past the returned count keep their old content.
        if (count < found.size()) found[count++] = &collider;
    });
    return count;
}

}  // namespace

std::optional<RayHit> Physics::Raycast(const Ray& ray, float distance, LayerMask layers, Triggers triggers) {
    return First(Rays(ray, distance, layers, triggers));
}
std::vector<RayHit> Physics::RaycastAll(const Ray& ray, float distance, LayerMask layers, Triggers triggers) {
    return Sorted(Rays(ray, distance, layers, triggers));
}
std::size_t Physics::RaycastAll(const Ray& ray, float distance, std::span<RayHit> found, LayerMask layers,
                                Triggers triggers) {
    // The full list is gathered and sorted first, as only then is it known which are nearest: of 5
    // hits a buffer for 3 gets the first three. The buffer thus doesn't save building that list.
    const Found all = RaycastAll(ray, distance, layers, triggers);
    const std::size_t count = std::min(all.size(), found.size());
    std::copy_n(all.begin(), count, found.begin());
    return count;
}

std::optional<RayHit> Physics::SphereCast(const Ray& ray, float radius, float distance, LayerMask layers,
                                          Triggers triggers) {
    return First(Spheres(ray, radius, distance, layers, triggers));
}
std::vector<RayHit> Physics::SphereCastAll(const Ray& ray, float radius, float distance, LayerMask layers,
                                           Triggers triggers) {
    return Sorted(Spheres(ray, radius, distance, layers, triggers));
}

std::vector<Collider*> Physics::OverlapSphere(Vec3 center, float radius, LayerMask layers, Triggers triggers) {
    return OverlapList(Form::Ball(center, radius), layers, triggers);
}
std::vector<Collider*> Physics::OverlapBox(Vec3 center, Vec3 halfSize, Quat rotation, LayerMask layers,
                                           Triggers triggers) {
    return OverlapList(Form::Box(center, halfSize, rotation), layers, triggers);
}
std::size_t Physics::OverlapSphere(Vec3 center, float radius, std::span<Ref<Collider>> found, LayerMask layers,
                                   Triggers triggers) {
    return OverlapBuffer(Form::Ball(center, radius), found, layers, triggers);
}
std::size_t Physics::OverlapBox(Vec3 center, Vec3 halfSize, Quat rotation, std::span<Ref<Collider>> found,
                                LayerMask layers, Triggers triggers) {
    return OverlapBuffer(Form::Box(center, halfSize, rotation), found, layers, triggers);
}

void Physics::IgnoreCollision(Collider& a, Collider& b, bool ignore) { PhysicsWorld::Get().Ignore(a, b, ignore); }

void Physics::BeforeSteps() { PhysicsWorld::Get().ShowExact(); }
void Physics::RunStep() { PhysicsWorld::Get().Step(); }
void Physics::AfterSteps() { PhysicsWorld::Get().ShowSmooth(); }
// Puts back what game code may have changed. The values repeat the initial ones in physics.h, so
// change both together.
void Physics::Clear() {
    gravity = {0, -9.81f, 0};
    queriesHitTriggers = true;
}

}  // namespace engine
