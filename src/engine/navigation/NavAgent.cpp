#include "engine/navigation/NavAgent.h"

#include "engine/data/describe.h"
#include "engine/navigation/navigation.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(NavAgent, -900)  // everyone else sees where it has gone in this frame

namespace {
std::vector<NavAgent*> agents;
}

void NavAgent::WhenEnabled() { agents.push_back(this); }
void NavAgent::WhenDisabled() {
    std::erase(agents, this);
    ResetPath();
}

bool NavAgent::SetDestination(Vec3 destination) {
    const bool reachable = Navigation::FindPath(GetTransform().Position(), destination, path);
    SetOut();
    return reachable;
}

void NavAgent::SetPath(const NavPath& newPath) {
    path = newPath;
    SetOut();
}

void NavAgent::SetOut() {
    next = std::min<std::size_t>(1, path.corners.size());
    blocked = strayed = false;
    // From outside of the walkable ground, as in the middle of new furniture, it first goes back onto it.
    if (!path.corners.empty() && glm::distance(path.corners[0], GetTransform().Position()) > 0.3f) next = 0;
}

void NavAgent::ResetPath() {
    path = {};
    next = 0;
    pace = 0;
    velocity = Vec3(0);
}

float NavAgent::RemainingDistance() const {
    if (!HasPath()) return 0;
    float distance = glm::distance(GetTransform().Position(), path.corners[next]);
    for (std::size_t i = next + 1; i < path.corners.size(); ++i)
        distance += glm::distance(path.corners[i - 1], path.corners[i]);
    return distance;
}

Vec3 NavAgent::SteeringTarget() const { return HasPath() ? path.corners[next] : GetTransform().Position(); }

bool NavAgent::Warp(Vec3 place) {
    const auto found = Navigation::NearestPoint(place, 2);
    if (!found) return false;
    ResetPath();
    GetTransform().SetPosition(*found);
    return true;
}

void NavAgent::Reconsider(const std::vector<Bounds>& taken) {
    for (NavAgent* agent : agents) {
        Bounds ahead;
        for (std::size_t i = agent->next; i < agent->path.corners.size(); ++i) ahead.Include(agent->path.corners[i]);
        if (ahead.Empty()) continue;
        ahead.Include(agent->GetTransform().Position());
        agent->blocked |= std::any_of(taken.begin(), taken.end(), [&](const Bounds& b) { return b.Touches(ahead); });
    }
}

/// So far to the side that a player in the way is passed at arm's length, beginning two metres before. Who wants to get
/// to the very place where the player stands goes there.
Vec3 NavAgent::StepAside(Vec3 place, Vec3 way) {
    if (!player || !movesBody || pace <= 0) return place;
    constexpr float room = 0.7f, sight = 2;  // metres
    const Vec3 ahead = Normalized({way.x, 0, way.z}), aside = glm::cross(up, ahead);
    const Vec3 other = player->Position() - place;
    const float distance = glm::dot(other, ahead), side = glm::dot(other, aside);
    if (distance < 0 || distance > std::min(sight, RemainingDistance() - room) || std::abs(side) > room ||
        std::abs(other.y) > 1) {
        if (strayed) blocked = true;  // looks for its way from here
        return place;
    }
    const float seconds = std::max(distance - 0.4f, 0.2f) / pace;
    const float step = std::min((room - std::abs(side)) / seconds, pace * 0.7f) * Time::delta;
    const auto free = Navigation::NearestPoint(place + aside * (side > 0 ? -step : step), 0.3f);
    if (!free) return place;
    strayed = true;
    return {free->x, place.y, free->z};
}

namespace {
/// Where `place` goes so that nobody stands in anybody: a step aside, to the right of who comes towards it.
Vec3 Apart(const NavAgent& self, Vec3 place) {
    constexpr float room = 0.5f, quickest = 0.9f;  // metres; metres a second
    Vec3 push(0);
    const auto from = [&](const Transform& other) {
        Vec3 way = place - other.Position();
        if (std::abs(way.y) > 1) return;
        way.y = 0;
        const float distance = glm::length(way);
        if (distance >= room) return;
        way = distance > 0.01f ? way / distance : FromEuler({0, 47.0f * float(&self > (const void*)&other), 0}) * right;
        push += (way + glm::cross(up, way) * 0.5f) * (room - distance);
    };
    for (const NavAgent* agent : agents)
        if (agent != &self) from(agent->GetTransform());
    if (NavAgent::player) from(*NavAgent::player);
    const float length = glm::length(push);
    if (length < 0.02f) return place;
    const auto free = Navigation::NearestPoint(place + push * (std::min(quickest * Time::delta, length) / length), 0.3f);
    return free ? *free : place;
}
}  // namespace

void NavAgent::EachFrame() {
    if (Time::delta <= 0) return;
    if (blocked) SetDestination(Vec3(path.corners.back()));
    if (!HasPath()) {
        pace = 0;
        velocity = Vec3(0);
        if (movesBody)
            if (const Vec3 at = GetTransform().Position(), apart = Apart(*this, at); apart != at) GetTransform().SetPosition(apart);
        return;
    }
    Transform& transform = GetTransform();
    const Vec3 start = transform.Position();
    // As fast as it can still stop where it should.
    const float rest = std::max(RemainingDistance() - stoppingDistance, 0.0f);
    const float wanted = std::min(speed, std::sqrt(2 * acceleration * rest));
    pace = MoveTowards(pace, wanted, acceleration * Time::delta);
    float left = std::min(pace * Time::delta, rest);
    Vec3 place = start;
    while (left > 0 && next < path.corners.size()) {
        const Vec3 way = path.corners[next] - place;
        const float length = glm::length(way);
        place += length > left ? way * (left / length) : way;
        if (length > left) break;
        left -= length;
        ++next;
    }
    if (rest <= 0.001f) {
        pace = 0;
        if (stoppingDistance <= 0) next = path.corners.size();
    }
    place = StepAside(place, place - start);
    if (movesBody) place = Apart(*this, place);
    velocity = (place - start) / Time::delta;
    if (movesBody && place != start) {
        if (const auto onGround = Navigation::NearestPoint(place, 0.5f)) place.y = onGround->y;
        transform.SetPosition(place);
    }
    const Vec3 ahead{velocity.x, 0, velocity.z};
    if (turnsBody && glm::length(ahead) > 0.05f)
        transform.SetRotation(RotateTowards(transform.Rotation(), LookRotation(ahead), angularSpeed * Time::delta));
}

}  // namespace engine
