#include "office/cleaning/PlayerCleaningHand.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "office/cleaning/StainCollide.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(PlayerCleaningHand)

void PlayerCleaningHand::Clean(Vec3 place) {
    constexpr float circles = 2.2f, reach = 0.06f;  // a second; metres
    const auto turn = static_cast<float>(std::fmod(Time::now * circles, 1.0)) * 2 * pi;
    Tweens::Stop(*grip);
    grip->SetLocalPosition(normalPos + Vec3(-0.05f + std::cos(turn) * reach, 0.02f + std::sin(turn) * reach, 0.1f));

    auto* stain = DirtAt<StainCollide>(place);
    const bool foams = stain && !stain->IsClean();
    if (foams) {
        puff->GetTransform().SetPosition(place);
        stain->Scrub();
    }
    if (foams && !puff->IsPlaying()) puff->Play();
    if (!foams) puff->Stop();
}

void PlayerCleaningHand::Stop() {
    CleaningHand::Stop();
    Tween::MoveLocal(*grip, normalPos, 0.15f);
}

}  // namespace office
