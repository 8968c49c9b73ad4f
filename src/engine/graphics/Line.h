#pragma once

#include "engine/graphics/LiveModel.h"
#include "engine/time/Gradient.h"

#include <deque>
#include <string>
#include <vector>

namespace engine {

/// A ribbon through points that always faces the eye: a cable, a beam, a flash between two things.
class Line : public LiveModel {
public:
    /// In the object's space, or in the world.
    void SetPoints(std::vector<Vec3> newPoints) { points = std::move(newPoints); }
    const std::vector<Vec3>& Points() const { return points; }
    void SetColor(Color value) { color = endColor = value; }
    Color GetColor() const { return color; }

    Vec2 width{0.02f};  // metres, at the first point and at the last
    bool glowing = false, inWorld = false;

protected:
    Bounds DrawnBounds() const override;
    void Draw(const View& view, LiveTriangles& out) override;

private:
    std::vector<Vec3> Placed() const;
    std::vector<Vec3> points;
    Color color, endColor;

    BOOST_DESCRIBE_CLASS(Line, (LiveModel), (SetColor, width, glowing, inWorld), (), (points, color, endColor))
};

/// The ribbon that a moving object leaves behind: skid marks, the tail of a rocket.
class Trail : public LiveModel {
public:
    float seconds = 0.5f;  // how long it stays
    Vec2 width{0.05f, 0};  // metres, at the object and at the far end
    Color color, endColor{1, 1, 1, 0};
    bool glowing = false;
    bool drawing = true;  // false: no new piece is added, the rest fades
    void Clear() { way.clear(); }

protected:
    void LateFrame() override;
    Bounds DrawnBounds() const override;
    void Draw(const View& view, LiveTriangles& out) override;

private:
    struct Step {
        Vec3 place;
        double at;  // game time
    };
    std::deque<Step> way;  // the newest first

    BOOST_DESCRIBE_CLASS(Trail, (LiveModel), (Clear, seconds, width, color, endColor, glowing, drawing), (), ())
};

}  // namespace engine
