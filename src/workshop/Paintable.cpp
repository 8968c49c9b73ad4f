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
    const auto image = Image::Make(Start(), false);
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

Picture Paintable::Start() {
    const Picture kept = Kept();
    return kept.width == width && kept.height == height ? kept : kept.Resized(width, height);
}

void Paintable::Keep() {
    Record().Save(std::make_shared<const Picture>(painter->Painted()));
    WhenRecordChanged();
}

void Paintable::SavePaint() {
    ++timesKept;
    Keep();
}

void Paintable::ResetPaint() {
    const auto before = Record();
    Record().RemovePaint();
    WhenRecordChanged();
    painter->Replace(Kept());
    GiveBackWhenUndone(before);
}

void Paintable::ImportPaint(const Picture& picture) {
    const auto before = Record();
    painter->Replace(picture);
    Keep();
    GiveBackWhenUndone(before);
}

void Paintable::GiveBackWhenUndone(core::CarPaintTextureSaveData before) {
    painter->WhenTurnedBack([this, other = std::move(before), times = timesKept]() mutable {
        if (times != timesKept) return;
        Record() = std::move(other);
        WhenRecordChanged();
    });
}

bool Paintable::IsKept() { return painter->Painted().pixels == Start().pixels; }

Ray Paintable::ToOwn(const Ray& world) const {
    const Mat4 toLocal = GetTransform().ToLocal();
    return {TransformPoint(toLocal, world.origin), glm::normalize(TransformDirection(toLocal, world.direction))};
}

float Paintable::Length() const {
    const Vec3 size = GetModel().LocalBounds().Size();
    return std::max({size.x, size.y, size.z});
}

}  // namespace workshop
