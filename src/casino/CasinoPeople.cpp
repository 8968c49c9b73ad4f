#include "casino/CasinoPeople.h"

#include "engine/data/describe.h"
#include "player/Player.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(CasinoPeople)

void CasinoPeople::EachFrame() {
    const auto* player = player::Player::LocalPlayer();
    if (!player) return;
    const float away = glm::distance(player->GetTransform().Position(), GetTransform().Position());
    if (away > near && away < far) return;
    for (SceneObject* person : Object().ChildObjects()) {
        if (person->IsActive() == (away <= near)) continue;
        person->SetActive(away <= near);
        return;  // one a frame, as it takes some milliseconds to build somebody
    }
}

}  // namespace casino
