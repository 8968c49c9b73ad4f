#pragma once

#include "engine/graphics/LiveModel.h"
#include "engine/time/Curve.h"
#include "engine/time/Gradient.h"

#include <random>
#include <string>
#include <vector>

namespace engine {

/// Many small pictures that fly: smoke, sparks, confetti, dust. They leave along the object's up axis.
///
///     "Particles": { "rate": 40, "life": [0.4, 0.8], "speed": [1, 2], "spread": 25, "size": [0.02, 0.05],
///                    "colors": ["#FFE3A0", "#F0604F00"], "glowing": true }
///
/// Ranges are [least, most]; each particle takes a value between them.
class Particles : public LiveModel {
public:
    /// Starts anew. These and Stop also reach all Particles on objects below this one.
    void Play();
    /// No new ones; those that fly finish their way.
    void Stop();
    void Clear();  // those that fly vanish
    void Burst(int count);
    bool IsPlaying() const { return playing; }
    std::size_t Count() const { return all.size(); }

    /// Multiplied with `colors`.
    void SetColor(Color value) { color = value; }
    Color GetColor() const { return color; }
    float pace = 1;  // 2 plays twice as fast

protected:
    void WhenEnabled() override;
    void LateFrame() override;
    Bounds DrawnBounds() const override { return bounds; }
    void Draw(const View& view, LiveTriangles& out) override;

private:
    struct Particle {
        Vec3 position, velocity;
        float age, life, size, turn, spin;
        Color color;
    };
    float Between(Vec2 range);
    void Emit(int count, const Mat4& place);

    bool playAtStart = true;
    float duration = 0;  // seconds for which new ones come; 0: until Stop
    float rate = 20;     // new ones a second
    int burst = 0;       // and this many at once when it starts
    Vec2 life{0.5f, 1};  // seconds
    Vec2 speed{0.5f, 1};
    float spread = 20;          // degrees off the up axis; 180: in all directions
    Vec3 area{0};               // they start within this box
    Vec2 size{0.03f, 0.06f};    // metres
    Curve sizes = Curve(1.0f);  // over their life
    Vec2 spin{0, 0};            // degrees a second
    float gravity = 0;          // metres a second squared; below 0 they rise
    float drag = 0;             // share of the speed lost each second
    Gradient colors;            // over their life
    bool manyColors = false;    // each takes one colour of `colors` for good: confetti
    std::string texture;        // none: a soft spot; "white": a square
    bool glowing = false;       // light that is added; otherwise they cover what is behind
    bool inWorld = true;        // they stay behind when the object moves
    Color color;

    bool playing = false;
    float played = 0, owed = 0;  // seconds since Play; particles that are due, a part of one included
    std::vector<Particle> all;
    Bounds bounds;
    std::minstd_rand dice;  // its own: the game's chance must not depend on what is drawn

    BOOST_DESCRIBE_CLASS(Particles, (LiveModel), (Play, Stop, Clear, Burst, SetColor, pace), (),
                         (playAtStart, duration, rate, burst, life, speed, spread, area, size, sizes, spin, gravity,
                          drag, colors, manyColors, texture, glowing, inWorld, color))
};

}  // namespace engine
