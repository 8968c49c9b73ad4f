#pragma once
// What stands behind physics.h. Every collider that is switched on has two sides here: its exact form in a tree, which
// answers all questions and finds triggers, and, unless it is a trigger, a shape in Bullet's world, which moves bodies.
// Both follow the object's transform: Refresh() brings over what has changed since the last time.

#include "engine/physics/Collision.h"
#include "engine/physics/Form.h"
#include "engine/physics/MeshTree.h"
#include "engine/physics/bullet.h"
#include "engine/physics/physics.h"

#include <BulletCollision/CollisionDispatch/btConvexConvexAlgorithm.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpaPenetrationDepthSolver.h>
#include <btBulletDynamicsCommon.h>

#include <set>

namespace engine {

/// A collider that is switched on.
struct Collider::Placed {
    /// Calls f(form, triangle) for each convex piece near `area`, in the world; triangle is -1 for plain ones.
    template <class F>
    void ForEachForm(const Bounds& area, F&& f) const {
        for (const Form& form : forms) f(form, -1);
        if (mesh) mesh->ForEachIn(area.Transformed(toLocal), [&](const Form& t, int index) { f(InWorld(t), index); });
    }
    Form InWorld(const Form& triangle) const;
    bool Overlaps(const Form& form) const;
    bool Overlaps(const Placed& other) const;

    std::vector<Form> own;  // in the object's space
    std::shared_ptr<const MeshTree> mesh;
    bool upright = false;  // a CapsuleMover: moves like a body and never leans
    float padding = 0;     // how much thicker it is for the simulation

    std::vector<Form> forms;  // in the world
    Vec3 position{0}, scale{1};
    Vec3 madeFor{0};  // the scale that its shapes in the simulation have
    Quat rotation{noTurn};
    Mat4 toWorld{1}, toLocal{1};
    Bounds bounds;
    btDbvtNode* leaf = nullptr;
    btDbvt* tree = nullptr;
    int layer = 0;
    bool moved = false;  // since triggers were last looked for

    Rigidbody* body = nullptr;
    Vec3 bodyPosition{0};  // where it sits in its body
    Quat bodyRotation{noTurn};

    struct Fixed {
        std::unique_ptr<btCollisionShape> shape;
        btCollisionObject object;
    };
    std::vector<std::unique_ptr<Fixed>> fixed;  // without a body
};

/// A rigid body that is switched on.
struct Rigidbody::Simulated {
    std::unique_ptr<btCompoundShape> shape;
    std::vector<std::unique_ptr<btCollisionShape>> children;
    std::unique_ptr<btRigidBody> body;
    Vec3 centerOfMass{0};  // from the object's place, in its turn
    struct Pose {
        Vec3 position{0};
        Quat rotation{noTurn};
        bool operator==(const Pose&) const = default;
    };
    Pose now, before;  // of the object after the last step and the one before
    Pose told, shown;  // what its transform was last told, and made of it: so it shows when others move it
    Vec3 velocityBefore{0}, spinBefore{0};  // the last step
    float thinnest = 0;                     // side of it, metres
    bool inWorld = false, stale = false;
};

class PhysicsWorld {
public:
    static PhysicsWorld& Get();

    void Add(Collider& collider);
    void Remove(Collider& collider);
    void Reshape(Collider& collider);
    void Add(Rigidbody& body);
    void Remove(Rigidbody& body);
    void Rebuild(Rigidbody& body);
    void Forget(const Collider& collider);  // it is being destroyed
    void Ignore(Collider& a, Collider& b, bool ignore);
    bool MayTouch(const Collider& a, const Collider& b) const;

    void Refresh();
    void Step();
    void ShowExact();
    void ShowSmooth();

    /// Calls f(collider, placed) for all whose bounds touch `area`.
    template <class F>
    void ForEachIn(const Bounds& area, LayerMask layers, Triggers triggers, F&& f) {
        const btDbvtVolume volume = btDbvtVolume::FromMM(ToBullet(area.min), ToBullet(area.max));
        Visit(layers, triggers, f,
              [&](btDbvt& tree, btDbvt::ICollide& visitor) { tree.collideTV(tree.m_root, volume, visitor); });
    }
    template <class F>
    void ForEachAlong(const Ray& ray, float distance, LayerMask layers, Triggers triggers, F&& f) {
        Visit(layers, triggers, f, [&](btDbvt& tree, btDbvt::ICollide& visitor) {
            btDbvt::rayTest(tree.m_root, ToBullet(ray.origin), ToBullet(ray.At(distance)), visitor);
        });
    }

    static Collider::Placed* PlacedOf(const Collider& collider) { return collider.placed.get(); }
    static btRigidBody* BodyOf(Rigidbody& body);

private:
    using Pair = std::pair<Collider*, Collider*>;  // the lower address first
    struct Hit {
        Ref<Collider> a, b;
        Vec3 velocity;                         // of b as a sees it
        std::vector<Collision::Point> points;  // as a sees them
    };

    PhysicsWorld();

    template <class F, class Search>
    void Visit(LayerMask layers, Triggers triggers, F& f, Search search) {
        struct Visitor : btDbvt::ICollide {
            Visitor(LayerMask layers, F& f) : layers(layers), f(f) {}
            void Process(const btDbvtNode* leaf) override {
                auto& collider = *static_cast<Collider*>(leaf->data);
                if (layers.Has(collider.Object().Layer())) f(collider, *collider.placed);
            }
            LayerMask layers;
            F& f;
        } visitor(layers, f);
        Refresh();
        search(solids, visitor);
        if (triggers == Triggers::With || (triggers == Triggers::Default && Physics::queriesHitTriggers))
            search(this->triggers, visitor);
    }

    void Place(Collider& collider);
    void PlaceFixed(Collider& collider, bool sameForm);
    void RemoveFixed(Collider& collider);
    void Follow(Rigidbody& body);
    void Build(Rigidbody& body);
    void Wake(const Bounds& area);
    void ReadBack(Rigidbody& body);
    static void Show(Rigidbody& body, const Rigidbody::Simulated::Pose& pose);
    void FindHits();
    void FindTriggers();
    void Leave(Collider& collider);

    btDefaultCollisionConfiguration configuration;
    btGjkEpaPenetrationDepthSolver depthSolver;
    btConvexConvexAlgorithm::CreateFunc hullContacts{&depthSolver};
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
    btDiscreteDynamicsWorld world{&dispatcher, &broadphase, &solver, &configuration};
    btDbvt solids, triggers;

    std::vector<Rigidbody*> bodies, stale;
    std::vector<Collider*> moved;            // since triggers were last looked for
    std::vector<Pair> inTrigger, inContact;  // sorted
    std::set<Pair> ignored;
};

}  // namespace engine
