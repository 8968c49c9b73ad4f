#include "engine/navigation/NavAgent.h"

#include "engine/data/describe.h"
#include "engine/navigation/evading.h"
#include "engine/navigation/navigation.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

#include <algorithm>
#include <cmath>
#include <utility>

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
    if (glm::distance(goal, destination) > elbowRoom) nearest = 1e9f;
    goal = destination;
    const bool reachable = Navigation::FindPath(GetTransform().Position(), destination, path, isStranger);
    SetOut();
    return reachable;
}

void NavAgent::SetOut() {
    next = std::min<std::size_t>(1, path.corners.size());
    outdated = strayed = false;
    // From outside of the walkable ground, as in the middle of new furniture, it first goes back onto it.
    if (!path.corners.empty() && glm::distance(path.corners[0], GetTransform().Position()) > 0.3f) next = 0;
}

void NavAgent::ResetPath() {
    path = {};
    next = 0;
    Rest();
}

void NavAgent::Rest() {
    velocity = Vec3(0);
    outdated = strayed = false;
    waiting = 0;
    nearest = 1e9f;
}

float NavAgent::RemainingDistance() const {
    if (!HasPath()) return 0;
    float distance = glm::distance(GetTransform().Position(), path.corners[next]);
    for (std::size_t i = next + 1; i < path.corners.size(); ++i)
        distance += glm::distance(path.corners[i - 1], path.corners[i]);
    return distance;
}

Vec3 NavAgent::PlaceAhead(float distance) const {
    Vec3 place = GetTransform().Position();
    for (std::size_t i = next; i < path.corners.size(); ++i) {
        const Vec3 way = path.corners[i] - place;
        const float length = glm::length(way);
        if (length > distance) return place + way * (distance / length);
        distance -= length;
        place = path.corners[i];
    }
    return place;
}

Vec3 NavAgent::SteeringTarget() const { return HasPath() ? path.corners[next] : GetTransform().Position(); }

bool NavAgent::Warp(Vec3 place) {
    const auto found = Navigation::NearestPoint(place, 2);
    if (!found) return false;
    ResetPath();
    GetTransform().SetPosition(*found);
    return true;
}

const std::vector<NavAgent*>& NavAgent::All() { return agents; }

void NavAgent::ReconsiderAll() {
    for (NavAgent* agent : agents) agent->outdated = agent->HasPath();
}

namespace {
constexpr float beforePlayer = 0.7f;  // metres; a face right before the eyes is too near
}

/// The player may stand in a narrow passage for as long as they like.
void NavAgent::LosePatience() {
    constexpr float patience = 3;  // seconds
    const bool blocked = through || (HasPath() && waiting > patience);
    through = blocked && player && glm::distance(player->Position(), GetTransform().Position()) < 2 * beforePlayer;
}

const std::vector<Passer>& NavAgent::Near() const {
    constexpr float sight = 3;  // metres
    static std::vector<Passer> near;
    near.clear();
    const Vec3 place = GetTransform().Position();
    const auto see = [&](Vec3 other, Vec3 otherVelocity, bool gives, float room) {
        if (std::abs(other.y - place.y) > 1) return;
        other.y = place.y;
        if (glm::distance(other, place) < sight) near.push_back({other, otherVelocity, gives, room});
    };
    for (const NavAgent* agent : agents)
        if (agent != this) see(agent->GetTransform().Position(), agent->velocity, agent->movesBody, elbowRoom);
    if (player && !through) see(player->Position(), Vec3(0), false, beforePlayer);
    return near;
}

/// Whether it can get no closer to the end of its path, because somebody stands there or before it.
bool NavAgent::IsEndTaken(const std::vector<Passer>& near) const {
    const float rest = RemainingDistance();
    if (waiting > 4 && rest < 4 * elbowRoom) return true;
    return std::any_of(near.begin(), near.end(), [&](const Passer& other) {
        return rest < 1.5f * other.room && glm::length(other.velocity) < 0.1f &&
               glm::distance(other.place, path.corners.back()) < other.room;
    });
}

/// Goes on along the path, exactly.
Vec3 NavAgent::Advance(Vec3 place, float distance) {
    while (distance > 0 && next < path.corners.size()) {
        const Vec3 way = path.corners[next] - place;
        const float length = glm::length(way);
        place += length > distance ? way * (distance / length) : way;
        if (length > distance) break;
        distance -= length;
        ++next;
    }
    return place;
}

/// Where it gets to within the frame.
Vec3 NavAgent::Walk(const std::vector<Passer>& near) {
    const Vec3 start = GetTransform().Position();
    const float rest = std::max(RemainingDistance() - stoppingDistance, 0.0f);
    // Half a metre a second is too slow to stay patient.
    waiting = std::max(0.0f, waiting + Time::delta - 2 * std::max(0.0f, nearest - rest));
    nearest = std::min(nearest, rest);
    if (rest <= (strayed ? 0.05f : 0.001f)) {
        Rest();
        if (stoppingDistance <= 0) next = path.corners.size();
        return start;
    }
    // As fast as it can still stop where it should.
    const float fastest = std::min(speed, std::sqrt(2 * acceleration * rest));
    const Vec3 wanted = Normalized(PlaceAhead(0.05f) - start) * fastest;
    const Vec3 chosen = Evade(start, velocity, wanted, rest / fastest, 1 / (1 + 2 * waiting * waiting), near);
    if (chosen == wanted && !strayed) {
        const float pace = MoveTowards(glm::length(velocity), fastest, acceleration * Time::delta);
        const Vec3 place = Advance(start, std::min(pace * Time::delta, rest));
        velocity = (place - start) / Time::delta;
        return place;
    }
    Stray();
    velocity = StopShort(start, MoveTowards(velocity, chosen, acceleration * Time::delta), near);
    return start + velocity * Time::delta;
}

/// Off the path; soon it looks for a new one from where it is then.
void NavAgent::Stray() {
    if (!std::exchange(strayed, true)) nextLook = Time::now + 0.2;
}

/// The nearer to where it goes, the slower, so that a little step aside hardly shows.
void NavAgent::TurnBody() {
    const Vec3 ahead{velocity.x, 0, velocity.z};
    if (glm::length(ahead) < 0.15f) return;
    constexpr float eagerness = 8;  // degrees a second for each degree that is left
    const Quat now = GetTransform().Rotation(), wanted = LookRotation(ahead);
    const float quickest = std::min(angularSpeed, AngleBetween(now, wanted) * eagerness);
    GetTransform().SetRotation(RotateTowards(now, wanted, quickest * Time::delta));
}

void NavAgent::EachFrame() {
    if (Time::delta <= 0) return;
    if (outdated || (strayed && Time::Reached(nextLook))) SetDestination(Vec3(goal));
    LosePatience();
    static const std::vector<Passer> nobody;
    const std::vector<Passer>& near = movesBody ? Near() : nobody;
    if (HasPath() && IsEndTaken(near)) ResetPath();
    const Vec3 start = GetTransform().Position();
    Vec3 place = start;
    if (HasPath()) place = Walk(near);
    else Rest();
    if (turnsBody) TurnBody();
    if (!movesBody) return;
    constexpr float quickest = 2.0f;  // metres a second
    const Vec3 push = GiveRoom(place, near);
    if (const float length = glm::length(push); length > 0.01f) {
        place += push * std::min(1.0f, quickest * Time::delta / length);
        if (HasPath()) Stray();
    }
    if (place == start) return;
    if (const auto onGround = Navigation::NearestPoint(place, 0.5f)) place = *onGround;
    GetTransform().SetPosition(place);
}

}  // namespace engine
