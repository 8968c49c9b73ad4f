/*
 * Steers one walker among the passers it is given, keeping no state between calls. Evade scores a
 * fixed set of turned and slowed versions of the wanted velocity by detour and by time until
 * contact. StopShort and GiveRoom work at close quarters, on velocity and on place, without
 * looking at the ground.
 */
#include "engine/navigation/evading.h"

#include "engine/navigation/navigation.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr float foresight = 2.5f;  // seconds

/// Seconds until two who are `way` apart are nearer than `room`; `foresight` when they don't.
float UntilTouch(Vec3 way, Vec3 approach, float room) {
    // Solves for the first moment the distance equals `room`. Two metres apart, closing at 1 m/s
    // with room 0.58: gap is 3.66, misses 0.34, so they touch after 2 - 0.58 = 1.42 seconds.
    const float nearer = glm::dot(way, approach), speed = glm::dot(approach, approach);
    const float gap = glm::dot(way, way) - room * room;
    if (nearer <= 0 || speed < 1e-4f) return foresight;
    // Already too near: only a heading within about 72 degrees of the other counts as touching
    // now, so one can still walk out.
    if (gap <= 0) return nearer * nearer > 0.1f * speed * glm::dot(way, way) ? 0 : foresight;  // brushes past
    const float misses = nearer * nearer - speed * gap;
    return misses <= 0 ? foresight : std::min((nearer - std::sqrt(misses)) / speed, foresight);
}

}  // namespace

Vec3 Evade(Vec3 place, Vec3 velocity, Vec3 wanted, float seconds, float patience, const std::vector<Passer>& others) {
    const float speed = glm::length(wanted);
    if (speed < 0.01f) return wanted;
    const auto danger = [&](Vec3 way) {
        float soonest = foresight;
        for (const Passer& other : others) {
            soonest = std::min(soonest, UntilTouch(other.place - place, way - other.velocity, other.room + 0.08f));
        }
        // With full patience, contact in one second costs 1 - 0.4 = 0.6, more than the 0.5 for
        // halving the speed.
        return soonest < seconds ? patience * (1 / std::max(soonest, 0.2f) - 1 / foresight) : 0;
    };
    Vec3 best = wanted;
    float least = danger(wanted);
    if (least == 0) return wanted;
    least += 0.2f * glm::distance(velocity, wanted) / speed;
    constexpr struct {
        float turn, speed;
    } choices[] = {{15, 1},     {-15, 1},    {30, 1},      {-30, 1},   {50, 1},     {-50, 1},
                   {75, 0.8f},  {-75, 0.8f}, {0, 0.5f},    {30, 0.5f}, {-30, 0.5f}, {60, 0.5f},
                   {-60, 0.5f}, {100, 0.5f}, {-100, 0.5f}, {0, 0},     {150, 0.4f}, {-150, 0.4f}};
    for (const auto& choice : choices) {
        const Vec3 way = AngleAxis(choice.turn, up) * wanted * choice.speed;
        // Everybody rather passes on the right, and goes on as they went.
        float cost = (glm::distance(way, wanted) + 0.2f * glm::distance(way, velocity)) / speed;
        if (choice.turn < 0) cost += 0.08f;
        if (cost >= least) continue;
        cost += danger(way);
        // The ground is asked last, and only for a choice that would win. If none does, `wanted`
        // stands.
        if (cost >= least || !Navigation::IsStraight(place, place + way * 0.4f)) continue;
        least = cost;
        best = way;
    }
    return best;
}

Vec3 StopShort(Vec3 place, Vec3 velocity, const std::vector<Passer>& others) {
    constexpr float touch = 0.9f;  // of the room; near enough for the other one to step aside
    for (const Passer& other : others) {
        const Vec3 way = other.place - place;
        const float into = glm::dot(velocity, way);
        // Takes out just the part heading for the other and keeps the sideways part. `into` above
        // zero also rules out dividing by a zero `way`.
        if (into > 0 && glm::length(way) < touch * other.room) velocity -= way * (into / glm::dot(way, way));
    }
    return velocity;
}

Vec3 GiveRoom(Vec3 place, const std::vector<Passer>& others) {
    Vec3 push(0);
    for (const Passer& other : others) {
        const Vec3 way = place - other.place;
        const float distance = glm::length(way);
        if (distance >= other.room) continue;
        const Vec3 away = distance > 0.01f ? way / distance : right;
        const float share = other.gives ? 0.5f : 1;
        // The sideways part lets two who meet head-on slide round each other.
        push += (away + 0.3f * glm::cross(up, away)) * (other.room - distance) * share;
    }
    return push;
}

}  // namespace engine
