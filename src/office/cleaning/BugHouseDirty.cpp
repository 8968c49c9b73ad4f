#include "office/cleaning/BugHouseDirty.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "player/Player.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(Bug)
REGISTER_COMPONENT(BugHouseDirty)

// An insect

void Bug::BugMove() {
    constexpr float secondsAMetre = 3, inSight = 20;
    Transform& transform = GetTransform();
    const auto* me = player::Player::LocalPlayer();
    if (me && glm::distance(me->GetTransform().Position(), transform.Position()) > inSight) {
        Tween::Call(*this, 1, [this] { BugMove(); });
        return;
    }
    const Vec3 goal = GetComponentInParent<BugHouseDirty>()->GetRandomMovePoint(), way = goal - transform.Position();
    const float distance = glm::length(way);
    if (distance > 0.01f) Tween::Turn(transform, LookRotation(way), 0.2f);
    Tween::Move(transform, goal, std::max(distance * secondsAMetre, 0.2f))
        .SetEase(Ease::Linear)
        .WhenDone(this, &Bug::BugMove);
}

void Bug::Die() {
    Transform& transform = GetTransform();
    Tweens::Stop(transform);
    Tweens::Stop(*this);
    Tween::TurnLocal(transform, transform.LocalRotation() * FromEuler({0, 0, 180}), 0.12f);
    Tween::MoveLocal(transform, transform.LocalPosition() + Vec3(0, 0.035f, 0), 0.12f);
    Tween::Scale(transform, 0, 0.3f).SetDelay(0.7f);
    Destroy(&Object(), 1);
}

// The nest

void BugHouseDirty::WhenStarted() {
    for (Bug* bug : GetComponentsInChildren<Bug>()) {
        bugs.emplace_back(bug);
        bug->BugMove();
    }
}

Vec3 BugHouseDirty::GetRandomMovePoint() const { return GetTransform().PointToWorld(Random::Pick(bugsPoint)); }

void BugHouseDirty::Spray(Vec3 place) {
    triggerActive = true;
    sprayedPlace = place;
}

void BugHouseDirty::StopSpray() {
    triggerActive = false;
    timer = 0;
}

/// The one that is aimed at, or else the last of all.
std::vector<Ref<Bug>>::iterator BugHouseDirty::SelectedBug() {
    constexpr float near = 0.35f;  // metres
    const auto distance = [&](const Ref<Bug>& bug) {
        return glm::distance(bug->GetTransform().Position(), sprayedPlace);
    };
    const auto nearest = std::ranges::min_element(bugs, {}, distance);
    return distance(*nearest) < near ? nearest : std::prev(bugs.end());
}

void BugHouseDirty::EachFrame() {
    if (!triggerActive || bugs.empty()) return;
    timer += Time::delta;
    if (timer < timerBound) return;
    timer -= timerBound;
    const auto bug = SelectedBug();
    Sound::PlayAt("goods/toy_place", (*bug)->GetTransform().Position());
    (*bug)->Die();
    bugs.erase(bug);
    if (++deaCount >= enough) ClearParent();
}

void BugHouseDirty::ClearParent() {
    for (const auto& bug : bugs) bug->Object().SetActive(false);
    bugs.clear();
    Destroy(&Object(), 1);
}

}  // namespace office
