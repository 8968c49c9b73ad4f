/*
 * Switches the child objects on and off by the local player's distance, at most one a frame, and
 * raises onCome for each that comes.
 */
#include "world/people/PeopleNearby.h"

#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/physics.h"
#include "player/Player.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(PeopleNearby)

namespace {

bool IsInSight(Vec3 point) {
    const Camera* camera = Camera::Main();
    if (!camera || !camera->Sees(point)) return false;
    const Vec3 eye = camera->GetTransform().Position(), way = point - eye;
    const float distance = glm::length(way);
    return !Physics::Raycast({eye, way / distance}, distance, LayerMask::Of({"Town", "Wall"}), Triggers::Without);
}

}  // namespace

void PeopleNearby::EachFrame() {
    const auto* player = player::Player::LocalPlayer();
    if (!player) return;
    const float away = glm::distance(player->GetTransform().Position(), GetTransform().Position());
    // Between near and far nothing changes, so a player pacing at the border doesn't make people
    // flicker: with 24 and 30, somebody who came at 24 metres stays until 30.
    if (away > near && away < far) return;
    const bool isNear = away <= near;
    for (SceneObject* person : Object().ChildObjects()) {
        if (person->IsActive() == isNear) continue;
        // Passes on to the next child instead of returning, so one who is in sight doesn't hold up
        // the others.
        if (unseen && IsInSight(person->GetTransform().Position() + Vec3(0, 1, 0))) continue;
        person->SetActive(isNear);
        if (isNear) onCome.Raise();
        return;  // one a frame, as it takes some milliseconds to build somebody
    }
}

void PeopleNearby::WhenDisabled() {
    for (SceneObject* person : Object().ChildObjects()) person->SetActive(false);
}

}  // namespace world
