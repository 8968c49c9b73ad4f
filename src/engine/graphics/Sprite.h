#pragma once

#include "engine/graphics/LiveModel.h"

#include <memory>
#include <string>

namespace engine {

class Image;

/// A flat picture in the world: a badge over a racer, a mark on the floor. Its front looks along the object's -z, as a
/// card does that one holds before oneself.
class Sprite : public LiveModel {
public:
    void SetTexture(std::string name);
    void SetImage(std::shared_ptr<Image> newImage) { image = std::move(newImage); }
    void SetColor(Color value) { color = value; }
    Color GetColor() const { return color; }

    float height = 0.2f;    // metres; the width follows from the picture
    bool facesEye = false;  // turns to whoever looks
    bool glowing = false;

protected:
    Bounds DrawnBounds() const override;
    void Draw(const View& view, LiveTriangles& out) override;

private:
    const std::shared_ptr<Image>& Shown() const;
    Vec2 HalfSize() const;

    std::string texture;
    Color color;
    mutable std::shared_ptr<Image> image;

    BOOST_DESCRIBE_CLASS(Sprite, (LiveModel), (SetTexture, SetColor, height, facesEye, glowing), (), (texture, color))
};

}  // namespace engine
