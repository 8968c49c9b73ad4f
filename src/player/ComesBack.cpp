#include "player/ComesBack.h"

#include "engine/data/describe.h"
#include "engine/navigation/navigation.h"
#include "engine/object/object.h"
#include "engine/physics/physics.h"
#include "engine/time/Time.h"

#include <algorithm>

namespace player {

using namespace engine;

REGISTER_COMPONENT(ComesBack)

constexpr float pause = 2;  // seconds

void ComesBack::LetGo(SceneObject& thing, Vec3 place) {
    auto* known = thing.GetComponent<ComesBack>();
    (known ? *known : thing.AddComponent<ComesBack>()).place = place;
}

void ComesBack::WhenStarted() { nextLook = Time::now + pause; }

bool ComesBack::IsLost() const {
    constexpr float lowest = -10, highest = 10;  // metres, of the world's ground, and of a treetop on the hills
    constexpr float reach = 2.8f;                // metres up, from where one stands
    constexpr float still = 0.5f;                // metres per second: on a slope, things never lie quite still
    const Vec3 here = GetTransform().Position();
    const auto* body = GetComponent<Rigidbody>();
    if (!body || !body->IsEnabled() || body->IsKinematic()) return false;  // somebody has it
    if (here.y < lowest || glm::length(body->Velocity()) > still) return here.y < lowest;
    if (place && here.y > place->y + reach) return true;  // on a roof
    const auto below = Physics::RaycastAll({here + up * 0.3f, -up}, highest, {}, Triggers::Without);
    const auto ground =
        std::find_if(below.begin(), below.end(), [&](const RayHit& hit) { return hit.collider->Body() != body; });
    return ground != below.end() && ground->collider->Object().Tag() == "Out of reach";
}

void ComesBack::EachFrame() {
    if (!Time::Reached(nextLook)) return;
    nextLook = Time::now + pause;
    if (IsLost()) Return();
}

Vec3 ComesBack::FreePlace(Vec3 near, LayerMask solid) {
    constexpr float step = 0.4f, furthest = 4;                   // metres
    constexpr float lowest = 0.08f, height = 1.2f, half = 0.2f;  // of the room that a thing needs
    for (float away = 0; away < furthest; away += step)
        for (float turn = 0; turn < 360; turn += 45) {
            const Vec3 place = near + AngleAxis(turn, up) * forward * away;
            if (Physics::OverlapBox(place + up * (lowest + height / 2), {half, height / 2, half}, noTurn, solid,
                                    Triggers::Without)
                    .empty() &&
                Navigation::CanReach(near, place))
                return place;
        }
    return near;
}

bool ComesBack::Return() {
    const Vec3 here = GetTransform().Position();
    if (!place) place = Navigation::NearestPoint({here.x, 1, here.z}, 15);
    if (!place) return false;
    GetTransform().SetPosition(FreePlace(*place) + up);
    if (auto* body = GetComponent<Rigidbody>()) {
        body->SetKinematic(false);
        body->SetVelocity(Vec3(0));
        body->SetAngularVelocity(Vec3(0));
    }
    return true;
}

}  // namespace player
