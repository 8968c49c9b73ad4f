#include "office/cleaning/SprayHand.h"

#include "engine/data/describe.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(SprayHand)

void SprayHand::Clean(Vec3 place) {
    puff->GetTransform().SetPosition(place + up * 0.1f);
    for (const auto& cloud : {puff, jet})
        if (!cloud->IsPlaying()) cloud->Play();
    auto* nest = DirtAt<BugHouseDirty>(place);
    if (bug && bug != nest) bug->StopSpray();
    bug = nest;
    if (bug) bug->Spray(place);
}

void SprayHand::Stop() {
    CleaningHand::Stop();
    jet->Stop();
    if (bug) bug->StopSpray();
    bug = nullptr;
}

}  // namespace office
