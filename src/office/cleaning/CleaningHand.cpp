#include "office/cleaning/CleaningHand.h"

#include "engine/data/describe.h"
#include "player/Player.h"

namespace office {

using namespace engine;

void CleaningHand::Use(player::UsePhase phase) {
    if (phase == player::UsePhase::End || useBlockers.Any()) {
        if (clening) Stop();
    } else if (!std::exchange(clening, true)) {
        me_Sound->Play();
    }
}

void CleaningHand::Stop() {
    clening = false;
    me_Sound->Stop();
    puff->Stop();
}

void CleaningHand::EachFrame() {
    if (!clening) return;
    const Transform& eye = *player::Player::LocalPlayer()->ViewTransform();
    const auto hit = Physics::Raycast({eye.Position(), eye.Forward()}, maxRayDistance, {}, Triggers::Without);
    Clean(hit ? hit->point : eye.Position() + eye.Forward() * maxRayDistance);
}

}  // namespace office
