#include "casino/roulette/BallManager.h"

#include "casino/roulette/Wheel.h"
#include "engine/data/describe.h"
#include "engine/time/Time.h"

#include <cmath>

namespace casino {

using namespace engine;

REGISTER_COMPONENT(BallManager)

namespace {

// Degrees a second. The wheel turns the other way.
constexpr float rolling = 5 / Time::step + Wheel::speed, slowest = 1.5f / Time::step + Wheel::speed;
// Where it rolls and where it rests, in metres from the wheel's middle.
constexpr float rimRadius = 0.41f, rimHeight = 0.05f, pocketRadius = 0.245f, pocketHeight = 0.002f;
constexpr float lifting = 0.35f;  // seconds from there back to the rim
constexpr int hops = 5;
constexpr float hopHeight = 0.04f;
/// Slowing down evenly from `slowest`, it gets this far while it hops.
constexpr float hopWay = slowest * BallManager::hopping / 2;

/// A way that begins and ends at the given speeds.
float Between(float from, float to, float speed1, float speed2, float seconds, float share) {
    const float t = share, t2 = t * t, t3 = t2 * t;
    return from * (2 * t3 - 3 * t2 + 1) + to * (3 * t2 - 2 * t3) +
           seconds * (speed1 * (t3 - 2 * t2 + t) + speed2 * (t3 - t2));
}

}  // namespace

void BallManager::StartSpin() {
    const Vec3 place = GetTransform().LocalPosition();
    angle = glm::degrees(std::atan2(place.x, place.z));
    Begin(Phase::Rolling);
}

void BallManager::FindNumber(float goal, bool hurried) {
    // As many times round as its speed would take it, a little more or less.
    const float ahead = hurried ? 0 : (rolling + slowest) / 2 * slowing + hopWay;
    const float rest = std::remainder(goal - (angle + ahead), 360.0f);
    pocket = angle + ahead + rest;
    if (hurried && pocket < angle) pocket += 360;
    Begin(hurried ? Phase::Hopping : Phase::Slowing);
}

void BallManager::Begin(Phase next) {
    phase = next;
    passed = 0;
    from = angle;
    if (phase == Phase::Hopping) onDrop.Raise();
}

void BallManager::EachFrame() {
    if (phase == Phase::Resting) return;
    passed += Time::delta;
    if (phase == Phase::Rolling) {
        angle = from + rolling * passed;
    } else if (phase == Phase::Slowing) {
        const float share = std::min(passed / slowing, 1.0f);
        angle = Between(from, pocket - hopWay, rolling, slowest, slowing, share);
        if (share == 1) Begin(Phase::Hopping);
    }
    if (phase != Phase::Hopping) {
        const float up = phase == Phase::Rolling ? std::min(passed / lifting, 1.0f) : 1;
        return Place(glm::mix(pocketRadius, rimRadius, up), glm::mix(pocketHeight, rimHeight, up));
    }

    const float share = std::min(passed / hopping, 1.0f), left = 1 - share;
    angle = pocket - (pocket - from) * left * left;
    Place(glm::mix(rimRadius, pocketRadius, share),
          glm::mix(rimHeight, pocketHeight, share) + hopHeight * left * std::abs(std::sin(pi * hops * share)));
    if (share == 1) phase = Phase::Resting;
}

void BallManager::Place(float radius, float height) {
    const float turn = glm::radians(angle);
    GetTransform().SetLocalPosition({std::sin(turn) * radius, height, std::cos(turn) * radius});
}

}  // namespace casino
