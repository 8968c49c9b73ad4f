#pragma once

#include "engine/base/math.h"

#include <boost/describe/class.hpp>

#include <vector>

namespace player {

struct SpringSettings {
    /// Higher: quicker back; sooner calm. Without damping the view never rests. Damping above 50 turns the motion round
    /// in each fixed step, and above 100 it grows without end.
    engine::Vec3 Stiffness{90}, Damping{10};
};
BOOST_DESCRIBE_STRUCT(SpringSettings, (), (Stiffness, Damping))

struct SpringForce {
    engine::Vec3 Force{0};  // metres, or degrees, a second
    int Distribution = 1;   // fixed steps that it is spread over, up to 20

    SpringForce operator*(float factor) const { return {Force * factor, Distribution}; }
};
BOOST_DESCRIBE_STRUCT(SpringForce, (), (Force, Distribution))

/// An offset, or three angles, that is pushed about and swings back to zero: head and hands feel every step through
/// these. It is simulated in fixed steps and read smoothly in every frame.
class Spring {
public:
    explicit Spring(SpringSettings settings = {}, float lerpSpeed = 10) : settings(settings), lerpSpeed(lerpSpeed) {}

    engine::Vec3 Position() const { return position; }
    engine::Quat Rotation() const { return engine::FromEuler(position); }

    void AddForce(engine::Vec3 force, int distribution = 1);
    void AddForce(const SpringForce& force) { AddForce(force.Force, force.Distribution); }
    void Adjust(const SpringSettings& newSettings) { settings = newSettings; }
    void Reset();  // at rest; what is read follows smoothly

    void FixedUpdate(float delta);  // in each fixed step
    void Update(float delta);       // in each frame

private:
    void Push(engine::Vec3 force);

    SpringSettings settings;
    float lerpSpeed;  // how closely the position follows, 0: at once
    engine::Vec3 offset{0}, offsetBefore{0}, velocity{0}, position{0};
    std::vector<engine::Vec3> forces;  // for the coming steps, the next one first
};

}  // namespace player
