/*
 * Keeps a Bullet world in step with the scene's colliders and bodies and tells components what
 * touches. Refresh carries changed transforms over through Follow and Place and then builds the
 * bodies marked stale, so it must run before the simulation is used. Step refreshes, simulates if
 * something is awake, reads the poses back, reports hits, refreshes again and looks at triggers. A
 * solid collider without a body stands as fixed objects; one with a body becomes part of its
 * compound shape. Show remembers what it wrote, so that Follow can tell it from moves made by
 * other code.
 */
#include "engine/physics/PhysicsWorld.h"

#include "engine/object/World.h"
#include "engine/physics/ContactSender.h"
#include "engine/time/Time.h"

#include <BulletCollision/CollisionDispatch/btCompoundCompoundCollisionAlgorithm.h>

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr float restingSpeed = 0.08f, restingSpin = 0.15f;  // metres and radians a second: slower bodies tire
constexpr float tiredAfter = 0.5f;                          // seconds until they fall asleep
constexpr float rollingFriction = 0.005f;                   // metres: without it, round things would never lie still
constexpr float teleport = 2;  // metres: a kinematic body that goes farther in one step was put there, not moved

// The pointer is set in PlaceFixed and Build, and is null for a shape that did not come from
// there.
Collider* ColliderOf(const btCollisionShape* shape) { return static_cast<Collider*>(shape->getUserPointer()); }

Collider* ColliderOf(const btCollisionObjectWrapper* wrapper) {
    // Single triangles of a mesh carry no name; the mesh round them does.
    while (wrapper->m_parent && !wrapper->getCollisionShape()->getUserPointer()) wrapper = wrapper->m_parent;
    return ColliderOf(wrapper->getCollisionShape());
}

// Bullet asks this about the children of compound shapes, so both must carry their collider.
bool MayTouch(const btCollisionShape* a, const btCollisionShape* b) {
    return PhysicsWorld::Get().MayTouch(*ColliderOf(a), *ColliderOf(b));
}

bool SetSurface(btManifoldPoint& point, const btCollisionObjectWrapper* first, int, int,
                const btCollisionObjectWrapper* second, int, int) {
    const Collider &a = *ColliderOf(first), &b = *ColliderOf(second);
    // Friction is shared, 0.2 and 0.8 giving 0.5, while the bouncier of the two decides the
    // bounce.
    point.m_combinedFriction = (a.friction + b.friction) / 2;
    point.m_combinedRestitution = std::max(a.bounce, b.bounce);
    const auto rolls = [](const btCollisionObjectWrapper* one) {
        return !one->getCollisionObject()->isStaticOrKinematicObject() &&
               one->getCollisionShape()->getShapeType() != BOX_SHAPE_PROXYTYPE;
    };
    // One pushed body whose shape is not a box is enough. Other contacts keep the rolling friction
    // that Bullet gave them.
    if (rolls(first) || rolls(second)) point.m_combinedRollingFriction = rollingFriction;
    return true;
}

std::unique_ptr<btCollisionShape> MakeShape(const Form& form, float padding) {
    const Vec3 half = form.half + padding;
    switch (form.kind) {
        case Form::Kind::Ball:
            return std::make_unique<btSphereShape>(half.x);
        case Form::Kind::Capsule:
            // Bullet wants the height of the straight part. It stays without padding, because the
            // larger radius already lengthens both ends.
            return std::make_unique<btCapsuleShape>(half.x, 2 * form.half.y);
        case Form::Kind::Cylinder:
            return std::make_unique<btCylinderShape>(btVector3(half.x, half.y, half.x));
        default:
            return std::make_unique<btBoxShape>(ToBullet(half));
    }
}

btTransform PlaceOf(const Form& form) {
    return btTransform(ToBullet(glm::quat_cast(form.axes)), ToBullet(form.center));
}

float Volume(const Form& form) {
    const Vec3 h = form.half;
    if (form.kind == Form::Kind::Box) return 8 * h.x * h.y * h.z;
    // The two round ends make up one ball, written here as a height so that it can share the
    // factor pi * r². A capsule with radius 1 and half.y 1 has pi * (2 + 4/3), about 10.47. A ball
    // has no straight part.
    const float ball = form.kind == Form::Kind::Cylinder ? 0 : 4.0f / 3 * h.x;
    return pi * h.x * h.x * (2 * h.y + ball);
}

/// Takes a form from an object's own space into the world.
Form InWorld(Form form, Vec3 position, Quat rotation, Vec3 scale) {
    // Sizes must stay positive in a mirrored object; the centre below takes the scale with its
    // sign.
    const Vec3 size = glm::abs(scale);
    form.center = position + rotation * (scale * form.center);
    Vec3 along;  // how much each of the form's own axes is stretched
    // Measured before the axes are turned into the world, since the scale works in the object's
    // own space.
    for (int i = 0; i < 3; ++i) along[i] = glm::length(size * form.axes[i]);
    if (form.kind == Form::Kind::Box) {
        form.half *= along;
    } else {
        // A round form can't become oval, so the larger stretch across it wins.
        const float round = std::max(along.x, along.z);
        if (form.kind == Form::Kind::Capsule) {  // its whole height is stretched, round ends included
            // With radius 0.5, half.y 0.5 and twice the height, half the whole height becomes 2,
            // which leaves 1.5 for the straight part. If it is widened past its height nothing is
            // left, and the capsule ends up as a ball.
            const float height = (form.half.y + form.half.x) * along.y;
            form.half.x *= round;
            form.half.y = std::max(height - form.half.x, 0.0f);
        } else {
            form.half.x *= form.kind == Form::Kind::Ball ? std::max(round, along.y) : round;
            form.half.y *= along.y;
        }
    }
    form.axes = glm::mat3_cast(rotation) * form.axes;
    return form;
}

Rigidbody::Simulated::Pose PoseOf(const Rigidbody& body) {
    return {body.GetTransform().Position(), body.GetTransform().Rotation()};
}
// Bullet takes a body's origin for its centre of mass, while the object may have its own
// elsewhere. ReadBack does the reverse.
btTransform CenterAt(const Rigidbody::Simulated& body, const Rigidbody::Simulated::Pose& pose) {
    return btTransform(ToBullet(pose.rotation), ToBullet(pose.position + pose.rotation * body.centerOfMass));
}

// How fast a point of the collider moved when it hit. For a pushed body this uses the speeds that
// Step saved, as the current ones already contain the bounce. The spin adds its part by distance
// from the centre: 2 radians a second at 0.5 m make 1 m a second. An object that is no rigid body
// stands still.
Vec3 VelocityAt(const btCollisionObject* object, const Collider& collider, Vec3 point) {
    if (const auto* mover = dynamic_cast<const CapsuleMover*>(&collider)) return mover->Velocity();
    const auto* body = btRigidBody::upcast(object);
    if (!body) return Vec3(0);
    const Vec3 arm = point - FromBullet(body->getWorldTransform().getOrigin());
    if (body->isKinematicObject())
        return FromBullet(body->getLinearVelocity()) + glm::cross(FromBullet(body->getAngularVelocity()), arm);
    const auto& before = *static_cast<const Rigidbody::Simulated*>(body->getUserPointer());
    return before.velocityBefore + glm::cross(before.spinBefore, arm);
}

// Needs a list in ascending order, such as Insert keeps.
template <class T>
bool Holds(const std::vector<T>& sorted, const T& one) {
    return std::binary_search(sorted.begin(), sorted.end(), one);
}
// Keeps the list in order and free of duplicates, so a pair with many contact points is entered
// once.
template <class T>
void Insert(std::vector<T>& sorted, const T& one) {
    const auto place = std::lower_bound(sorted.begin(), sorted.end(), one);
    if (place == sorted.end() || *place != one) sorted.insert(place, one);
}

}  // namespace

// Placed colliders

Form Collider::Placed::InWorld(const Form& t) const {
    Vec3 corners[3];
    for (int i = 0; i < 3; ++i) corners[i] = TransformPoint(toWorld, t.Corner(i));
    // Mirroring on one or three axes turns the winding round, and with it the outward normal.
    // Swapping two corners puts it right; a scale of (-1, -1, 1) needs no swap.
    if (scale.x * scale.y * scale.z < 0) std::swap(corners[1], corners[2]);
    return Form::Triangle(corners[0], corners[1], corners[2]);
}

bool Collider::Placed::Overlaps(const Form& form) const {
    // A form that lies wholly inside a hull meets none of its triangles, so its centre is asked
    // about first.
    bool found = mesh && mesh->Contains(TransformPoint(toLocal, form.center));
    const Bounds area = form.GetBounds();
    if (!found && area.Touches(bounds))
        ForEachForm(area, [&](const Form& own, int) { found = found || engine::Overlap(own, form); });
    return found;
}

bool Collider::Placed::Overlaps(const Placed& other) const {
    if (!bounds.Touches(other.bounds)) return false;
    // The same for this collider lying inside the other's hull. The opposite case is found by the
    // call for each form below.
    bool found = other.mesh && !forms.empty() && other.mesh->Contains(TransformPoint(other.toLocal, forms[0].center));
    other.ForEachForm(bounds, [&](const Form& form, int) { found = found || Overlaps(form); });
    return found;
}

// Keeping up with the scene

PhysicsWorld& PhysicsWorld::Get() {
    static PhysicsWorld& physics = *new PhysicsWorld;  // never destroyed: colliders may outlive everything else
    return physics;
}

PhysicsWorld::PhysicsWorld() {
    // These are globals of Bullet, so they would hold for any other Bullet world in the process
    // too.
    gDeactivationTime = tiredAfter;
    gContactAddedCallback = &SetSurface;
    gCompoundChildShapePairCallback = gCompoundCompoundChildShapePairCallback = &engine::MayTouch;
    // Bullet now refreshes the bounds of active objects only. Whatever else is moved needs
    // updateSingleAabb, as in PlaceFixed and Follow.
    world.setForceUpdateAllAabbs(false);
    // Flat hulls land on several corners at once; with one they tip and dig themselves in.
    hullContacts.m_numPerturbationIterations = hullContacts.m_minimumPointsPerturbationThreshold = 3;
    for (const int other : {BOX_SHAPE_PROXYTYPE, CONVEX_HULL_SHAPE_PROXYTYPE}) {
        dispatcher.registerCollisionCreateFunc(CONVEX_HULL_SHAPE_PROXYTYPE, other, &hullContacts);
        dispatcher.registerCollisionCreateFunc(other, CONVEX_HULL_SHAPE_PROXYTYPE, &hullContacts);
    }
}

void PhysicsWorld::Add(Collider& collider) {
    collider.placed = std::make_unique<Collider::Placed>();
    Collider::Placed& placed = *collider.placed;
    // Describe supplies the collider's own forms, from which Place then works out everything in
    // the world.
    collider.Describe(placed);
    collider.GetTransform().Watch(true);
    Place(collider);
}

void PhysicsWorld::Remove(Collider& collider) {
    if (!collider.placed) return;
    Collider::Placed& placed = *collider.placed;
    // While the body is still known; its next build then leaves this collider out.
    if (placed.body) Rebuild(*placed.body);
    RemoveFixed(collider);
    placed.tree->remove(placed.leaf);
    collider.GetTransform().Watch(false);
    // FindTriggers reads `placed` of each collider in this list, so one without it must not stay.
    std::erase(moved, &collider);
    // Taken away before any hook runs: a hook that removes the collider again returns at once, and
    // FindTriggers sees that it is gone. The data itself lives until the end of this method.
    const auto gone = std::move(collider.placed);
    Leave(collider);
}

void PhysicsWorld::Reshape(Collider& collider) {
    if (!collider.placed) return;
    Collider::Placed& placed = *collider.placed;
    placed.own.clear();
    collider.Describe(placed);
    if (placed.body) Rebuild(*placed.body);
    // With no fixed objects left, PlaceFixed makes new shapes even if the scale is the same.
    RemoveFixed(collider);
    Place(collider);
}

/// Brings a collider to where its object is now, and into the body that carries it.
void PhysicsWorld::Place(Collider& collider) {
    Collider::Placed& placed = *collider.placed;
    const Transform& transform = collider.GetTransform();
    // Kept so that what leaned on the old place can be woken below.
    const Bounds oldBounds = placed.bounds;
    placed.position = transform.Position();
    // An upright collider follows the position alone and ignores turning and scaling.
    placed.rotation = placed.upright ? noTurn : transform.Rotation();
    placed.scale = placed.upright ? Vec3(1) : transform.WorldScale();
    placed.forms.clear();
    placed.bounds = {};
    for (const Form& form : placed.own) {
        placed.forms.push_back(InWorld(form, placed.position, placed.rotation, placed.scale));
        placed.bounds.Include(placed.forms.back().GetBounds());
    }
    if (placed.mesh) {
        placed.toWorld = Compose(placed.position, placed.rotation, placed.scale);
        placed.toLocal = glm::inverse(placed.toWorld);
        placed.bounds.Include(placed.mesh->GetBounds().Transformed(placed.toWorld));
    }
    const bool grown = glm::distance(placed.madeFor, placed.scale) > 1e-3f;  // turning alone changes it by rounding
    // Updated only on a real change, so that many tiny ones add up against the same scale until
    // they count.
    if (grown) placed.madeFor = placed.scale;
    // A collider with neither forms nor a mesh still needs a valid volume for the tree, so it
    // becomes a point.
    if (placed.bounds.Empty()) placed.bounds = {placed.position, placed.position};

    btDbvt& tree = collider.IsTrigger() ? triggers : solids;
    btDbvtVolume volume = btDbvtVolume::FromMM(ToBullet(placed.bounds.min), ToBullet(placed.bounds.max));
    // A collider may have turned from solid to trigger or back, and then changes trees. This is
    // also how it gets its first leaf.
    if (placed.tree != &tree) {
        if (placed.leaf) placed.tree->remove(placed.leaf);
        placed.tree = &tree;
        placed.leaf = tree.insert(volume, &collider);
    } else {
        tree.update(placed.leaf, volume);
    }
    // The flag keeps a collider from being listed twice between two calls of FindTriggers.
    if (!placed.moved) {
        placed.moved = true;
        moved.push_back(&collider);
    }

    Rigidbody* body = nullptr;
    // The nearest object upwards that has a simulated body carries the collider, beginning with
    // its own object.
    for (const SceneObject* o = &collider.Object(); o && !body; o = o->Parent())
        for (Rigidbody* found : o->GetComponents<Rigidbody>())
            if (found->simulated) body = found;
    const bool otherLayer = placed.layer != collider.Object().Layer();
    placed.layer = collider.Object().Layer();
    const bool otherBody = placed.body != body;
    // The body it leaves has to lose the shape as well.
    if (otherBody && placed.body) Rebuild(*placed.body);
    placed.body = body;
    if (body) {
        RemoveFixed(collider);
        const Quat back = glm::inverse(body->GetTransform().Rotation());
        const Vec3 position = back * (placed.position - body->GetTransform().Position());
        const Quat rotation = back * placed.rotation;
        // Compared with what Build stored, not with the last call, so a slow drift is noticed once
        // it exceeds the limit. When a body moves together with its colliders, neither value
        // changes, and no rebuild is needed.
        const bool shifted =
            glm::distance(position, placed.bodyPosition) > 1e-3f || AngleBetween(rotation, placed.bodyRotation) > 0.1f;
        if (!collider.IsTrigger() && (otherBody || otherLayer || grown || shifted)) Rebuild(*body);
    } else {
        PlaceFixed(collider, !grown && !otherLayer);
        // PlaceFixed wakes the surroundings of the new place. On the first placement there is no
        // old one.
        if (!oldBounds.Empty()) Wake(oldBounds);
    }
}

void PhysicsWorld::PlaceFixed(Collider& collider, bool sameForm) {
    Collider::Placed& placed = *collider.placed;
    // A changed form needs new shapes. If it only moved, the existing objects are kept and
    // shifted. Triggers get no Bullet object; they are found through their own tree.
    if (!sameForm || collider.IsTrigger()) RemoveFixed(collider);
    if (collider.IsTrigger()) return;
    const bool isNew = placed.fixed.empty();
    const auto add = [&](std::unique_ptr<btCollisionShape> shape) {
        auto& fixed = *placed.fixed.emplace_back(std::make_unique<Collider::Placed::Fixed>());
        fixed.shape = std::move(shape);
        fixed.shape->setUserPointer(&collider);
        fixed.object.setCollisionShape(fixed.shape.get());
    };
    if (isNew) {
        for (const Form& form : placed.forms) add(MakeShape(form, placed.padding));
        if (placed.mesh) add(placed.mesh->MakeShape(placed.scale));
    }
    for (std::size_t i = 0; i < placed.fixed.size(); ++i) {
        btCollisionObject& object = placed.fixed[i]->object;
        // The objects stand in the order in which they were added, one for each form and then the
        // mesh. An index past the forms is therefore the mesh, which is placed by the object
        // itself.
        object.setWorldTransform(i < placed.forms.size()
                                     ? PlaceOf(placed.forms[i])
                                     : btTransform(ToBullet(placed.rotation), ToBullet(placed.position)));
        if (isNew) {
            object.forceActivationState(ISLAND_SLEEPING);  // spares it from being looked at in every step
            // Fixed objects are not paired with each other.
            world.addCollisionObject(&object, btBroadphaseProxy::StaticFilter,
                                     btBroadphaseProxy::AllFilter ^ btBroadphaseProxy::StaticFilter);
        } else {
            world.updateSingleAabb(&object);
        }
    }
    Wake(placed.bounds);
}

void PhysicsWorld::RemoveFixed(Collider& collider) {
    Collider::Placed& placed = *collider.placed;
    if (placed.fixed.empty()) return;
    for (const auto& fixed : placed.fixed) world.removeCollisionObject(&fixed->object);
    placed.fixed.clear();
    Wake(placed.bounds);
}

/// What leans on something that moved or went has to find its rest anew.
void PhysicsWorld::Wake(const Bounds& area) {
    struct Waker : btBroadphaseAabbCallback {
        bool process(const btBroadphaseProxy* proxy) override {
            // Without being forced, this has no effect on static and kinematic objects, so the
            // fixed ones can stay asleep.
            static_cast<btCollisionObject*>(proxy->m_clientObject)->activate();
            return true;
        }
    } waker;
    // Finds things that rest just beside the area without reaching into it.
    const Vec3 reach{0.03f};
    if (!bodies.empty()) broadphase.aabbTest(ToBullet(area.min - reach), ToBullet(area.max + reach), waker);
}

void PhysicsWorld::Add(Rigidbody& body) {
    body.simulated = std::make_unique<Rigidbody::Simulated>();
    Rigidbody::Simulated& simulated = *body.simulated;
    // All four poses start out equal, so Follow sees nothing to do until something moves the
    // object.
    simulated.now = simulated.before = simulated.told = simulated.shown = PoseOf(body);
    bodies.push_back(&body);
    body.GetTransform().Watch(true);
    // Their next Place then finds this body as their carrier, and fixed objects they had are
    // removed.
    for (Collider* collider : body.GetComponentsInChildren<Collider>()) collider->GetTransform().NoteChange();
    Rebuild(body);
}

void PhysicsWorld::Remove(Rigidbody& body) {
    if (!body.simulated) return;
    Refresh();  // colliders that were taken out of it leave it first
    if (body.simulated->inWorld) {
        btVector3 low, high;
        // Read before the body goes, so that whatever rested on it can be woken.
        body.simulated->body->getAabb(low, high);
        world.removeRigidBody(body.simulated->body.get());
        Wake({FromBullet(low), FromBullet(high)});
    }
    body.GetTransform().Watch(false);
    std::erase(bodies, &body);
    std::erase(stale, &body);
    // The body counts as gone before its colliders look for a new carrier, so Place passes it
    // over.
    const auto gone = std::move(body.simulated);
    for (Collider* collider : body.GetComponentsInChildren<Collider>(true))
        if (collider->placed && collider->placed->body == &body) {
            // Cleared here, so that Place doesn't ask for a rebuild of the body that is gone. The
            // noted change leads each collider to another body or to fixed objects.
            collider->placed->body = nullptr;
            collider->GetTransform().NoteChange();
        }
}

void PhysicsWorld::Rebuild(Rigidbody& body) {
    // Only marks the body; the work is done once in Refresh, however many colliders ask for it.
    // The flag keeps it from being listed twice.
    if (!body.simulated || std::exchange(body.simulated->stale, true)) return;
    stale.push_back(&body);
}

/// Makes one shape of all its colliders, with the centre of mass in their middle.
void PhysicsWorld::Build(Rigidbody& body) {
    Rigidbody::Simulated& simulated = *body.simulated;
    simulated.stale = false;
    const bool pushed = !body.kinematic;
    const Vec3 origin = body.GetTransform().Position();
    const Quat back = glm::inverse(body.GetTransform().Rotation());
    auto shape = std::make_unique<btCompoundShape>(true);
    std::vector<std::unique_ptr<btCollisionShape>> children;
    Vec3 middle{0};
    float volume = 0;
    // The weight is a volume, and each center is given in the body's own space before it is
    // shifted.
    const auto add = [&](Collider& collider, std::unique_ptr<btCollisionShape> child, Vec3 position, Quat rotation,
                         Vec3 center, float weight) {
        child->setUserPointer(&collider);
        shape->addChildShape(btTransform(ToBullet(rotation), ToBullet(position)), child.get());
        children.push_back(std::move(child));
        middle += center * weight;
        volume += weight;
    };
    for (Collider* collider : body.GetComponentsInChildren<Collider>()) {
        // A collider further down may belong to another body that is nearer to it.
        if (!collider->placed || collider->placed->body != &body) continue;
        Collider::Placed& placed = *collider->placed;
        // Stored for triggers too, before they are skipped, as the place against which Place
        // measures a shift.
        placed.bodyPosition = back * (placed.position - origin);
        placed.bodyRotation = back * placed.rotation;
        if (collider->IsTrigger()) continue;
        for (const Form& form : placed.forms) {
            const Vec3 center = back * (form.center - origin);
            add(*collider, MakeShape(form, 0), center, back * glm::quat_cast(form.axes), center, Volume(form));
        }
        if (placed.mesh) {
            const Bounds& box = placed.mesh->GetBounds();
            const Vec3 size = box.Size() * glm::abs(placed.scale);
            // Bullet's triangle meshes are meant for things that aren't pushed, so a pushed body
            // gets the hull instead. Its share of the weight is the volume of the mesh's box, not
            // of the mesh.
            add(*collider, pushed ? placed.mesh->MakeHull(placed.scale) : placed.mesh->MakeShape(placed.scale),
                placed.bodyPosition, placed.bodyRotation,
                placed.bodyPosition + placed.bodyRotation * (box.Center() * placed.scale), size.x * size.y * size.z);
        }
    }
    // The mean of the centers, weighted by volume: 8 at x = 0 and 2 at x = 5 give 10 / 10 = 1.
    // Without any volume the object's own origin serves.
    simulated.centerOfMass = volume > 0 ? middle / volume : Vec3(0);
    // Moves the children so that the centre of mass becomes the origin of the compound. `false`
    // leaves the bounds for the single call after the loop.
    for (int i = 0; i < shape->getNumChildShapes(); ++i) {
        btTransform place = shape->getChildTransform(i);
        place.setOrigin(place.getOrigin() - ToBullet(simulated.centerOfMass));
        shape->updateChildTransform(i, place, false);
    }
    shape->recalculateLocalAabb();

    // Mass 0 means immovable to Bullet, so a pushed body gets at least a little.
    const float weight = std::max(body.mass, 0.001f);
    btVector3 inertia(0, 0, 0);
    if (pushed && !children.empty()) shape->calculateLocalInertia(weight, inertia);
    const float mass = pushed ? weight : 0;
    // The body is taken out while its shape, mass and flags change. Adding it again sorts it anew
    // as pushed or kinematic and drops its old contacts.
    if (simulated.inWorld) world.removeRigidBody(simulated.body.get());
    // The Bullet body is made once and kept through later builds, and with it its velocities.
    if (!simulated.body) {
        simulated.body = std::make_unique<btRigidBody>(mass, nullptr, shape.get(), inertia);
        simulated.body->setUserPointer(&simulated);
        simulated.body->setSleepingThresholds(restingSpeed, restingSpin);
    }
    btRigidBody& bullet = *simulated.body;
    bullet.setCollisionShape(shape.get());
    bullet.setMassProps(mass, inertia);
    // Without this flag on one of the two objects Bullet would not ask SetSurface about a contact.
    int flags = btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK;
    if (!pushed) flags |= btCollisionObject::CF_KINEMATIC_OBJECT;
    bullet.setCollisionFlags(flags);
    const auto free = [&](int x, int y, int z) {
        return btVector3(body.frozen & x ? 0.0f : 1.0f, body.frozen & y ? 0.0f : 1.0f, body.frozen & z ? 0.0f : 1.0f);
    };
    bullet.setLinearFactor(free(Rigidbody::PositionX, Rigidbody::PositionY, Rigidbody::PositionZ));
    bullet.setAngularFactor(free(Rigidbody::RotationX, Rigidbody::RotationY, Rigidbody::RotationZ));
    // Taken from `now`, not from the transform, which may be showing a pose between two steps.
    const btTransform place = CenterAt(simulated, simulated.now);
    bullet.setWorldTransform(place);
    bullet.setInterpolationWorldTransform(place);
    bullet.updateInertiaTensor();
    btVector3 low, high;
    shape->getAabb(btTransform::getIdentity(), low, high);
    // The extent along the thinnest of the body's own axes, by which Step chooses its parts.
    simulated.thinnest = (high - low)[(high - low).minAxis()];
    // The old shape and its children are freed only here, after the body has been pointed at the
    // new one.
    simulated.shape = std::move(shape);
    simulated.children = std::move(children);
    world.addRigidBody(&bullet);
    simulated.inWorld = true;
    // Set after addRigidBody, which would otherwise put the world's gravity in its place.
    bullet.setFlags(body.gravity ? 0 : BT_DISABLE_WORLD_GRAVITY);
    bullet.setGravity(ToBullet(body.gravity ? Physics::gravity : Vec3(0)));
    bullet.activate(true);
}

/// After code has moved the object of a body.
void PhysicsWorld::Follow(Rigidbody& body) {
    Rigidbody::Simulated& simulated = *body.simulated;
    const Rigidbody::Simulated::Pose pose = PoseOf(body);
    // The transform still holds what Show wrote, so no other code has moved it.
    if (pose == simulated.shown) return;
    // What is shown lies a little behind. Who only turned it hasn't meant to set it back.
    const Vec3 position = pose.position == simulated.shown.position ? simulated.now.position : pose.position;
    const bool jumped = !body.kinematic || glm::distance(position, simulated.now.position) > teleport;
    // Both poses are set, so that ShowSmooth doesn't glide from the old place to the new one.
    simulated.now = simulated.before = {position, pose.rotation};
    simulated.told = simulated.shown = pose;
    // Build will place the body from `now`, and a new one has no Bullet body yet.
    if (simulated.stale) return;
    btRigidBody& bullet = *simulated.body;
    const btTransform place = CenterAt(simulated, simulated.now);
    bullet.setWorldTransform(place);
    // Bullet works out the speed of a kinematic body from the distance to this earlier place. It
    // is left alone after an ordinary move so that the body pushes what it meets, and set along
    // after a jump so that it doesn't fling things away.
    if (jumped) bullet.setInterpolationWorldTransform(place);
    bullet.updateInertiaTensor();
    bullet.activate(true);
    world.updateSingleAabb(&bullet);
}

void PhysicsWorld::Refresh() {
    // Repeated until no change is left, in case handling one notes another.
    while (Transform::AnyChanged()) {
        for (Transform* transform : Transform::TakeChanged()) {
            // An object's body comes before its colliders.
            for (Rigidbody* body : transform->Object().GetComponents<Rigidbody>())
                if (body->simulated) Follow(*body);
            for (Collider* collider : transform->Object().GetComponents<Collider>())
                if (collider->placed) Place(*collider);
        }
    }
    // Last, so that each body is built once from the final places of its colliders. The list is
    // emptied first.
    for (Rigidbody* body : std::exchange(stale, {})) Build(*body);
}

btRigidBody* PhysicsWorld::BodyOf(Rigidbody& body) {
    if (!body.simulated) return nullptr;
    // A body that was just added gets its Bullet body only in this call.
    Get().Refresh();
    return body.simulated->body.get();
}

void PhysicsWorld::Ignore(Collider& a, Collider& b, bool ignore) {
    // Ordered by address, so that (a, b) and (b, a) are the same entry.
    const Pair pair = std::minmax(&a, &b);
    if (ignore) ignored.insert(pair);
    else ignored.erase(pair);
    for (Collider* one : {&a, &b})
        if (one->placed && one->placed->body) Rebuild(*one->placed->body);  // also drops the contacts they have now
}

void PhysicsWorld::Forget(const Collider& collider) {
    // Otherwise a later collider at the same address would inherit the entries.
    std::erase_if(ignored, [&](const Pair& pair) { return pair.first == &collider || pair.second == &collider; });
}

bool PhysicsWorld::MayTouch(const Collider& a, const Collider& b) const {
    // Looks into the set only when it has entries, as this is asked for many pairs.
    return Layers::Collide(a.Object().Layer(), b.Object().Layer()) &&
           (ignored.empty() || !ignored.contains(std::minmax(const_cast<Collider*>(&a), const_cast<Collider*>(&b))));
}

// Steps

void PhysicsWorld::Step() {
    Refresh();
    bool anyAwake = false;
    int parts = 1;  // of the step: as many as keep fast thin things from passing through others
    const btVector3 gravity = ToBullet(Physics::gravity);
    if (world.getGravity() != gravity) world.setGravity(gravity);
    for (Rigidbody* body : bodies) {
        Rigidbody::Simulated& simulated = *body->simulated;
        btRigidBody& bullet = *simulated.body;
        // Done for sleeping bodies too. Both poses are then equal, and ShowSmooth leaves the body
        // where it is.
        simulated.before = simulated.now;
        if (!bullet.isActive()) continue;
        anyAwake = true;
        // Saved before the simulation changes them; VelocityAt needs them for the speed of a hit.
        simulated.velocityBefore = FromBullet(bullet.getLinearVelocity());
        simulated.spinBefore = FromBullet(bullet.getAngularVelocity());
        // Bullet keeps (1 - damping) of the speed over a second, so this leaves exp(-drag)
        // whatever the length of a step. A drag of 1 takes away about 63 % a second.
        bullet.setDamping(1 - std::exp(-body->drag), 1 - std::exp(-body->angularDrag));
        // Doubles the parts until the body moves at most half its thinnest side in each, or there
        // are 8. With 0.5 m in a step and 0.2 m thickness the limit is 0.1: 0.5, 0.25 and 0.125
        // are too far, and 8 parts give 0.0625. The body that needs most decides for the whole
        // world.
        const float way = body->kinematic ? 0 : glm::length(simulated.velocityBefore) * Time::step;
        while (parts < 8 && way / static_cast<float>(parts) > simulated.thinnest / 2) parts *= 2;
    }
    if (anyAwake) {
        world.stepSimulation(Time::step, parts, Time::step / static_cast<float>(parts));
        for (Rigidbody* body : bodies) ReadBack(*body);
        FindHits();
    }
    // ReadBack and the hooks of FindHits may have moved things, and FindTriggers needs their
    // present bounds.
    Refresh();
    FindTriggers();
}

void PhysicsWorld::ReadBack(Rigidbody& body) {
    // A kinematic body is led by its transform, not the other way round.
    if (body.kinematic) return;
    Rigidbody::Simulated& simulated = *body.simulated;
    btRigidBody& bullet = *simulated.body;
    const Vec3 spin = FromBullet(bullet.getAngularVelocity());
    // Shortens the spin to the limit and keeps its axis.
    if (const float speed = glm::length(spin); speed > body.maxAngularSpeed)
        bullet.setAngularVelocity(ToBullet(spin * (body.maxAngularSpeed / speed)));
    const btTransform& place = bullet.getWorldTransform();
    const Quat rotation = FromBullet(place.getRotation());
    const Vec3 position = FromBullet(place.getOrigin()) - rotation * simulated.centerOfMass;
    // Tiny changes are dropped, so that a resting body keeps exactly the same pose. Show then has
    // nothing to write, and its colliders aren't placed again.
    if (glm::distance(position, simulated.now.position) > 1e-6f || AngleBetween(rotation, simulated.now.rotation) > 0)
        simulated.now = {position, rotation};
    Show(body, simulated.now);
}

void PhysicsWorld::Show(Rigidbody& body, const Rigidbody::Simulated::Pose& pose) {
    // Compared with what was asked for, because what the transform gives back may differ by
    // rounding.
    if (body.simulated->told == pose) return;
    body.simulated->told = pose;
    body.GetTransform().SetPositionAndRotation(pose.position, pose.rotation);
    // Read back from the transform for that same reason: Follow compares exactly and would take a
    // rounding error for a move.
    body.simulated->shown = PoseOf(body);
}

/// Before the hooks of a step: everything is where the simulation has it.
void PhysicsWorld::ShowExact() {
    // First takes in what code has moved since, or Show would write over it.
    Refresh();
    for (Rigidbody* body : bodies)
        if (!body->kinematic) Show(*body, body->simulated->now);
}

/// After the steps of a frame: what moves is shown on its way between the last two, or it would stutter whenever frames
/// and steps don't keep time.
void PhysicsWorld::ShowSmooth() {
    Refresh();
    const float share = Time::StepShare();
    for (Rigidbody* body : bodies) {
        const Rigidbody::Simulated& simulated = *body->simulated;
        if (body->kinematic) continue;
        const auto &from = simulated.before, &to = simulated.now;
        // In between by the share of the step: from x = 1 to 2 with a share of 0.25 it is shown at
        // 1.25. Two equal poses are passed on as they are, without the rounding of a blend.
        if (from == to) Show(*body, to);
        else Show(*body, {glm::mix(from.position, to.position, share), glm::slerp(from.rotation, to.rotation, share)});
    }
}

void PhysicsWorld::FindHits() {
    std::vector<Pair> now;
    std::vector<Hit> begun;
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
        const btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
        const btCollisionObject* objects[2] = {manifold.getBody0(), manifold.getBody1()};
        for (int p = 0; p < manifold.getNumContacts(); ++p) {
            const btManifoldPoint& point = manifold.getContactPoint(p);
            const auto colliderOf = [&](const btCollisionObject* object, int index) {
                const btCollisionShape* shape = object->getCollisionShape();
                // A fixed object has a single shape that carries the collider. In the compound of
                // a body the index picks the child.
                if (!shape->isCompound()) return ColliderOf(shape);
                const auto& parts = *static_cast<const btCompoundShape*>(shape);
                // In a mesh it counts triangles.
                return ColliderOf(parts.getChildShape(std::min(index, parts.getNumChildShapes() - 1)));
            };
            Collider* a = colliderOf(objects[0], point.m_index0);
            Collider* b = colliderOf(objects[1], point.m_index1);
            const Pair pair = std::minmax(a, b);
            // Uses the contacts of the last call. A known pair stays as long as Bullet keeps a
            // point for it, at any distance, while a new one must come within 5 mm.
            const bool before = Holds(inContact, pair);
            // A contact begins with a touch and ends when the two are clearly apart, so that rocking doesn't count.
            if (!before && point.getDistance() > 0.005f) continue;
            Insert(now, pair);
            if (before) continue;
            const Vec3 place = FromBullet(point.getPositionWorldOnB());
            // Further points of a new contact are gathered in one Hit, whose velocity comes from
            // the first of them. It is the velocity of b as seen from a.
            auto hit = std::find_if(begun.begin(), begun.end(), [&](const Hit& h) { return h.a == a && h.b == b; });
            if (hit == begun.end())
                hit = begun.insert(hit,
                                   {a, b, VelocityAt(objects[1], *b, place) - VelocityAt(objects[0], *a, place), {}});
            hit->points.push_back({place, FromBullet(point.m_normalWorldOnB)});
        }
    }
    // Held as references, because a hook may destroy colliders that are still to be told.
    std::vector<std::pair<Ref<Collider>, Ref<Collider>>> ended;
    for (const Pair& pair : inContact)
        if (!Holds(now, pair)) ended.emplace_back(pair.first, pair.second);
    // Replaced before any hook runs, so that a Leave caused by a hook works on the new list.
    inContact = std::move(now);

    for (const auto& [a, b] : ended) {
        // Both are checked again before the second call, as the first may have destroyed either
        // one.
        if (a && b) ContactSender::Send(*a, ContactSender::ended, {a, b, Vec3(0), {}});
        if (a && b) ContactSender::Send(*b, ContactSender::ended, {b, a, Vec3(0), {}});
    }
    for (Hit& hit : begun) {
        if (hit.a && hit.b) ContactSender::Send(*hit.a, ContactSender::hit, {hit.a, hit.b, hit.velocity, hit.points});
        // The normals and the velocity are turned round, so that each side is told from its own
        // point of view.
        for (Collision::Point& point : hit.points) point.normal = -point.normal;
        if (hit.a && hit.b) ContactSender::Send(*hit.b, ContactSender::hit, {hit.b, hit.a, -hit.velocity, hit.points});
    }
}

void PhysicsWorld::FindTriggers() {
    // Says whether a pair is worth looking at: two colliders that both lack a body and aren't
    // upright are left out even if code moves them.
    const auto canMove = [](const Collider& c) { return c.placed->body || c.placed->upright; };
    std::vector<Pair> found, left;
    // Starts from the colliders placed since the last call. A pair in which neither was placed
    // keeps its state without a test.
    for (Collider* collider : moved) {
        Collider::Placed& placed = *collider->placed;
        const auto consider = [&](Collider& other, Collider::Placed& otherPlaced) {
            if (&other == collider || !(canMove(*collider) || canMove(other))) return;
            // Parts of the same body don't set each other off.
            if (placed.body && placed.body == otherPlaced.body) return;
            if (&other.Object() == &collider->Object() || !MayTouch(*collider, other)) return;
            const Pair pair = std::minmax(collider, &other);
            // When both have moved, the pair comes up twice; the lookup spares the second overlap
            // test.
            if (!Holds(found, pair) && placed.Overlaps(otherPlaced)) Insert(found, pair);
        };
        const btDbvtVolume volume = btDbvtVolume::FromMM(ToBullet(placed.bounds.min), ToBullet(placed.bounds.max));
        struct Visitor : btDbvt::ICollide {
            explicit Visitor(const decltype(consider)& f) : f(f) {}
            void Process(const btDbvtNode* leaf) override {
                auto& other = *static_cast<Collider*>(leaf->data);
                f(other, *other.placed);
            }
            const decltype(consider)& f;
        } visitor(consider);
        triggers.collideTV(triggers.m_root, volume, visitor);
        // A solid is compared with triggers alone, so two solids never make a pair here.
        if (collider->IsTrigger()) solids.collideTV(solids.m_root, volume, visitor);
    }
    // Pairs are taken in the order of inTrigger, so `left` is sorted too, as Holds below requires.
    for (const Pair& pair : inTrigger)
        if ((pair.first->placed->moved || pair.second->placed->moved) && !Holds(found, pair)) left.push_back(pair);
    // Emptied before the hooks run. What they move is listed afresh and looked at in the next
    // call.
    for (Collider* collider : std::exchange(moved, {})) collider->placed->moved = false;

    using Refs = std::pair<Ref<Collider>, Ref<Collider>>;
    // All three lists are settled before the first hook, so that its effects don't change who
    // counts as entering or leaving.
    std::vector<Refs> leaving(left.begin(), left.end()), staying, entering;
    for (const Pair& pair : inTrigger)
        if (!Holds(left, pair)) staying.emplace_back(pair.first, pair.second);
    for (const Pair& pair : found)
        if (!Holds(inTrigger, pair)) entering.emplace_back(pair.first, pair.second);

    // What is told may switch off or destroy what comes later; Leave has then taken it out of inTrigger.
    const auto tell = [&](const Refs& pair, ContactSender::TriggerHook hook) {
        // Asked before each of the two calls, since the first may remove or destroy either
        // collider.
        const auto still = [&] { return pair.first && pair.second && pair.first->placed && pair.second->placed; };
        if (still()) ContactSender::Send(*pair.first, hook, *pair.second);
        if (still()) ContactSender::Send(*pair.second, hook, *pair.first);
    };
    for (const Refs& pair : leaving) {
        // Taken out before it is told, so that a Leave caused by the hook doesn't report the same
        // end twice.
        std::erase(inTrigger, Pair(pair.first, pair.second));
        tell(pair, ContactSender::left);
    }
    for (const Refs& pair : staying)
        if (Holds(inTrigger, Pair(pair.first, pair.second))) tell(pair, ContactSender::stayed);
    for (const Refs& pair : entering) {
        if (!pair.first || !pair.second || !pair.first->placed || !pair.second->placed) continue;
        // Entered before it is told. If the hook removes one of the two, Leave finds the pair and
        // reports its end.
        Insert(inTrigger, Pair(pair.first, pair.second));
        tell(pair, ContactSender::entered);
    }
}

/// Ends everything that a collider has part in, while both can still be told.
void PhysicsWorld::Leave(Collider& collider) {
    // Takes out all pairs with this collider and returns the other side of each. References are
    // kept because the hooks may destroy them.
    const auto take = [&](std::vector<Pair>& pairs) {
        std::vector<Ref<Collider>> others;
        std::erase_if(pairs, [&](const Pair& pair) {
            if (pair.first != &collider && pair.second != &collider) return false;
            others.emplace_back(pair.first == &collider ? pair.second : pair.first);
            return true;
        });
        return others;
    };
    // Both lists are cleared of the collider before the first hook, so another Leave from within a
    // hook finds nothing to repeat.
    const auto fromTriggers = take(inTrigger), fromContacts = take(inContact);
    for (const Ref<Collider>& other : fromTriggers) {
        // The other side is told first and may be gone afterwards, hence the second check.
        if (other) ContactSender::Send(*other, ContactSender::left, collider);
        if (other) ContactSender::Send(collider, ContactSender::left, *other);
    }
    for (const Ref<Collider>& other : fromContacts) {
        if (other) ContactSender::Send(*other, ContactSender::ended, {other, &collider, Vec3(0), {}});
        if (other) ContactSender::Send(collider, ContactSender::ended, {&collider, other, Vec3(0), {}});
    }
}

}  // namespace engine
