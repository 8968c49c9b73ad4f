#include "workshop/Paintable.h"

#include "engine/graphics/Image.h"
#include "engine/object/Transform.h"

#include <algorithm>

namespace workshop {

using namespace engine;

void Paintable::SetComponents() {
    Model& model = GetModel();
    const auto mesh = model.GetMesh(Detail::Hand);
    model.SetMesh(mesh);  // from however far away
    const std::string part = model.SlotName(slot);
    Material& material = model.OwnMaterial(slot);
    const std::shared_ptr<Image> worn = material.GetImage();
    Picture start = worn && !worn->picture.Empty() ? worn->picture : Picture(width, height, Color());
    if (start.width != width || start.height != height) start = start.Resized(width, height);
    const auto image = Image::Make(std::move(start), false);
    material.SetImage(image);
    material.SetGlow(0.15f);  // as under a work lamp
    painter.emplace(mesh, part, image);
}

void Paintable::UnSetComponents() {
    if (!painter) return;
    painter.reset();
    Model& model = GetModel();
    model.SetMaterial(slot, nullptr);
    model.SetShape(model.Shape());
}

Ray Paintable::ToOwn(const Ray& world) const {
    const Mat4 toLocal = GetTransform().ToLocal();
    return {TransformPoint(toLocal, world.origin), glm::normalize(TransformDirection(toLocal, world.direction))};
}

float Paintable::Length() const {
    const Vec3 size = GetModel().LocalBounds().Size();
    return std::max({size.x, size.y, size.z});
}

}  // namespace workshop
