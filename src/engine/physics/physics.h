#pragma once
// Solid things, and questions about them. A collider (Collider.h) makes an object block, be found and be stood on; with
// a Rigidbody (Rigidbody.h) on it, or on a parent, it falls and is pushed about; a person walks with a CapsuleMover
// (CapsuleMover.h). What happens between them reaches the contact hooks of Component.h.

#include "engine/object/Layers.h"
#include "engine/physics/CapsuleMover.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/Rigidbody.h"

#include <optional>
#include <span>
#include <vector>

namespace engine {

/// Whether a question also finds triggers. Default is what Physics::queriesHitTriggers says.
enum class Triggers { Default, Without, With };

/// Where a ray or a moving sphere met a collider.
struct RayHit {
    Ref<Collider> collider;
    Vec3 point{0}, normal{0};
    float distance = 0;  // that the ray, or the sphere's middle, had gone
    int triangle = -1;   // of a mesh collider: which one, counted through Mesh::indices
    Vec2 uv{0};          // and the texture coordinates there
};

/// Questions about the colliders of the scene. Objects that were moved, switched or destroyed since are where they are
/// now. Everything that is found is switched on; a layer counts as it is set at this moment.
///
///     if (const auto hit = Physics::Raycast(view, 2.5f, layers, Triggers::Without)) Hover(hit->collider);
class Physics {
public:
    /// The nearest hit along a ray. Neither the back of a surface nor a collider that the ray begins in is hit.
    static std::optional<RayHit> Raycast(const Ray& ray, float distance, LayerMask layers = {}, Triggers = {});
    /// Every collider that the ray goes through, nearest first.
    static std::vector<RayHit> RaycastAll(const Ray& ray, float distance, LayerMask layers = {}, Triggers = {});
    /// The same into a buffer; when it is too small the nearest are kept. Says how many there are in it.
    static std::size_t RaycastAll(const Ray& ray, float distance, std::span<RayHit> found, LayerMask layers = {},
                                  Triggers = {});

    /// The first thing that a sphere meets on its way. What it overlaps at the start is passed over.
    static std::optional<RayHit> SphereCast(const Ray& ray, float radius, float distance, LayerMask layers = {},
                                            Triggers = {});
    static std::vector<RayHit> SphereCastAll(const Ray& ray, float radius, float distance, LayerMask layers = {},
                                             Triggers = {});

    /// What lies in a sphere or a turned box. To touch from outside is not enough.
    static std::vector<Collider*> OverlapSphere(Vec3 center, float radius, LayerMask layers = {}, Triggers = {});
    static std::vector<Collider*> OverlapBox(Vec3 center, Vec3 halfSize, Quat rotation = noTurn, LayerMask layers = {},
                                             Triggers = {});
    /// The same into a buffer, as many as it holds. Says how many there are in it.
    static std::size_t OverlapSphere(Vec3 center, float radius, std::span<Ref<Collider>> found, LayerMask layers = {},
                                     Triggers = {});
    static std::size_t OverlapBox(Vec3 center, Vec3 halfSize, Quat rotation, std::span<Ref<Collider>> found,
                                  LayerMask layers = {}, Triggers = {});

    /// Lets two colliders pass through each other, or ends that. Queries still find both.
    static void IgnoreCollision(Collider& a, Collider& b, bool ignore = true);

    static inline Vec3 gravity{0, -9.81f, 0};  // metres a second squared
    static inline bool queriesHitTriggers = true;

    // For the frame loop.
    static void BeforeSteps();
    static void RunStep();  // moves bodies by Time::step and reports contacts
    static void AfterSteps();
    static void Clear();
};

}  // namespace engine
