#pragma once

#include "engine/graphics/Bake.h"
#include "engine/graphics/LiveModel.h"
#include "engine/graphics/Material.h"

#include <functional>

namespace shopfloor {

/// Paint on its way over a wall or floor, lane by lane, as a roller leaves it.
class FreshPaint : public engine::LiveModel {
public:
    /// Covers that side of a part of a shape that holds `from`, a point in the world, and calls `done` at the end. What
    /// was still spreading here is finished at once.
    void Spread(const engine::Mesh& shape, const std::string& slot, engine::Material& paint, engine::Vec3 from,
                std::function<void()> done);

protected:
    void EachFrame() override;
    engine::Bounds DrawnBounds() const override { return bounds; }
    void Draw(const engine::View& view, engine::LiveTriangles& out) override;

private:
    struct Point {
        engine::Vec2 at{0}, uv{0};  // on the surface, from where the roller is; on the paint's picture
        engine::LightSample light;
    };
    using Polygon = std::vector<Point>;
    static Polygon Cut(const Polygon& whole, int axis, float edge, float keptSide);
    void Finish();

    engine::Ref<engine::Material> paint;
    engine::Vec3 start{0}, across{0}, upwards{0}, normal{0};
    std::vector<Polygon> triangles;
    engine::Bounds bounds;
    float widest = 0;    // metres that the paint has to come
    float progress = 0;  // 0..1
    std::function<void()> done;

    BOOST_DESCRIBE_CLASS(FreshPaint, (engine::LiveModel), (), (), ())
};

}  // namespace shopfloor
