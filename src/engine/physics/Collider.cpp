/*
 * Turns the settings of collider components into the forms that PhysicsWorld works with. Switching
 * a collider on adds it there and switching it off removes it; the setters store their value and
 * call Reshape. Each shape's Describe fills a Placed: plain shapes append forms in the object's
 * own space, a mesh hands over a tree.
 */
#include "engine/physics/Collider.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Model.h"
#include "engine/physics/PhysicsWorld.h"

namespace engine {

REGISTER_COMPONENT(Collider)
REGISTER_COMPONENT(BoxCollider)
REGISTER_COMPONENT(SphereCollider)
REGISTER_COMPONENT(CapsuleCollider)
REGISTER_COMPONENT(MeshCollider)
REGISTER_COMPONENT(ShapeCollider)

namespace {

// `height` counts both round ends, while the form wants half of the straight part: radius 0.5 and
// height 2 give 0.5. Anything lower than its two ends becomes a ball.
Form Upright(Vec3 center, float radius, float height) {
    return {Form::Kind::Capsule, center, glm::mat3(1), {radius, std::max(height / 2 - radius, 0.0f), 0}};
}

/// A ball that is longer in some directions becomes the plain form that is most like it.
Form FormOf(const Solid& solid) {
    const Vec3 half = solid.size * 0.5f;
    Form form{Form::Kind::Box, solid.center, glm::mat3_cast(solid.turn), half};
    const float round = (half.x + half.z) / 2;
    // A ball of 1 x 0.5 x 1 has half.y 0.25, below 0.45, and becomes a cylinder; one of 1 x 2 x 1
    // becomes a capsule with a straight half of 0.5. Boxes keep the form from above.
    if (solid.kind == Solid::Kind::Cylinder || (solid.kind == Solid::Kind::Ball && half.y < round * 0.9f)) {
        form.kind = Form::Kind::Cylinder;
        form.half = {round, half.y, 0};
    } else if (solid.kind == Solid::Kind::Ball) {
        form.kind = Form::Kind::Capsule;
        form.half = {round, std::max(half.y - round, 0.0f), 0};
    }
    return form;
}

}  // namespace

Collider::Collider() = default;
// The derived part is already gone here, so its Describe can't be reached any more; `placed` lives
// until this body has run.
Collider::~Collider() { PhysicsWorld::Get().Forget(*this); }

void Collider::WhenEnabled() { PhysicsWorld::Get().Add(*this); }
void Collider::WhenDisabled() { PhysicsWorld::Get().Remove(*this); }
void Collider::Reshape() { PhysicsWorld::Get().Reshape(*this); }

void Collider::SetTrigger(bool on) {
    if (std::exchange(trigger, on) != on) Reshape();
}

Rigidbody* Collider::Body() const { return GetComponentInParent<Rigidbody>(true); }

Bounds Collider::GetBounds() const {
    if (!placed) return {};
    PhysicsWorld::Get().Refresh();
    return placed->bounds;
}

void BoxCollider::SetCenter(Vec3 newCenter) {
    center = newCenter;
    Reshape();
}
void BoxCollider::SetSize(Vec3 newSize) {
    size = newSize;
    Reshape();
}
void BoxCollider::Describe(Placed& form) const { form.own.push_back(Form::Box(center, glm::abs(size) * 0.5f)); }

void SphereCollider::SetCenter(Vec3 newCenter) {
    center = newCenter;
    Reshape();
}
void SphereCollider::SetRadius(float newRadius) {
    radius = newRadius;
    Reshape();
}
void SphereCollider::Describe(Placed& form) const { form.own.push_back(Form::Ball(center, radius)); }

void CapsuleCollider::SetCenter(Vec3 newCenter) {
    center = newCenter;
    Reshape();
}
void CapsuleCollider::SetRadius(float newRadius) {
    radius = newRadius;
    Reshape();
}
void CapsuleCollider::SetHeight(float newHeight) {
    height = newHeight;
    Reshape();
}
void CapsuleCollider::Describe(Placed& form) const { form.own.push_back(Upright(center, radius, height)); }

void MeshCollider::SetMesh(std::shared_ptr<const Mesh> newMesh) {
    mesh = std::move(newMesh);
    // Otherwise the named shape would replace this mesh at the next enabling.
    shape.name.clear();
    Reshape();
}
void MeshCollider::WhenEnabled() {
    // Must come before Collider::WhenEnabled, which hands the collider to the physics. A Model's
    // mesh is taken only where none is set yet.
    if (!shape.name.empty()) mesh = Shapes::Get(shape.name);
    else if (const Model* model = GetComponent<Model>(); model && !mesh) mesh = model->GetMesh();
    Collider::WhenEnabled();
}
void MeshCollider::Describe(Placed& form) const { form.mesh = MeshTree::Of(mesh, convex); }

void ShapeCollider::SetShape(std::string name) {
    shape.name = std::move(name);
    Reshape();
}
void ShapeCollider::Describe(Placed& form) const {
    const Model* model = GetComponent<Model>();
    // Its own name wins over the Model's; with neither, it adds no form.
    const std::string& name = shape.name.empty() && model ? model->Shape() : shape.name;
    if (name.empty()) return;
    const auto solids = Shapes::Solids(name);
    for (const Solid& solid : *solids)
        if (solid.collides) form.own.push_back(FormOf(solid));
}

}  // namespace engine
