#include "engine/graphics/Sprite.h"

#include "engine/data/describe.h"
#include "engine/graphics/Image.h"
#include "engine/object/Transform.h"

#include <algorithm>

namespace engine {

REGISTER_COMPONENT(Sprite)

void Sprite::SetTexture(std::string name) {
    texture = std::move(name);
    image.reset();
}

const std::shared_ptr<Image>& Sprite::Shown() const {
    if (!image && !texture.empty()) image = Image::Get(texture);
    return image;
}

Vec2 Sprite::HalfSize() const {
    const auto& shown = Shown();
    const float wide = shown && shown->Height() > 0 ? float(shown->Width()) / float(shown->Height()) : 1;
    const Vec3 scale = GetTransform().WorldScale();
    return Vec2(wide * scale.x, scale.y) * height / 2.0f;
}

Bounds Sprite::DrawnBounds() const {
    const Vec3 place = GetTransform().Position(), reach(glm::length(HalfSize()));
    return {place - reach, place + reach};
}

void Sprite::Draw(const View& view, LiveTriangles& out) {
    if (!Shown()) return;
    View front = view;
    if (!facesEye) front.turn = GetTransform().Rotation();
    out.AddCard(glowing ? LiveTriangles::Glowing : LiveTriangles::Blended, front, GetTransform().Position(), HalfSize(),
                color, 0, Shown());
}

}  // namespace engine
