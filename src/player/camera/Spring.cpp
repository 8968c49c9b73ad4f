#include "player/camera/Spring.h"

#include "engine/time/Smooth.h"

#include <algorithm>

namespace player {

using namespace engine;

void Spring::AddForce(Vec3 force, int distribution) {
    const auto steps = static_cast<std::size_t>(std::clamp(distribution, 1, 20));
    const Vec3 share = force / static_cast<float>(steps);
    Push(share);
    forces.resize(std::max(forces.size(), steps - 1), Vec3(0));
    for (std::size_t i = 0; i + 1 < steps; ++i) forces[i] += share;
}

void Spring::Push(Vec3 force) {
    velocity += force;
    offset += velocity * Time::step;
}

void Spring::Reset() {
    offset = offsetBefore = velocity = Vec3(0);
    forces.clear();
}

void Spring::FixedUpdate(float delta) {
    offsetBefore = offset;
    if (!forces.empty()) {
        Push(forces.front());
        forces.erase(forces.begin());
    }
    velocity -= offset * settings.Stiffness * delta;
    velocity *= Vec3(1) - settings.Damping * delta;
    offset += velocity * delta;
}

void Spring::Update(float delta) {
    // Between two steps it is between their offsets, or it would stutter where frames and steps don't match.
    const Vec3 now = glm::mix(offsetBefore, offset, Time::StepShare());
    position = lerpSpeed > 0 ? glm::mix(position, now, Share(lerpSpeed, delta)) : now;
}

}  // namespace player
