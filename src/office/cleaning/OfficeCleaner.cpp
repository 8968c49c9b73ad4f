#include "office/cleaning/OfficeCleaner.h"

#include "engine/data/describe.h"
#include "engine/navigation/NavAgent.h"
#include "engine/object/object.h"
#include "engine/time/Tween.h"
#include "office/cleaning/HouseDirty.h"
#include "office/cleaning/RycleManager.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(OfficeCleaner)

void OfficeCleaner::WhenCreated() {
    home = GetTransform().Position();
    homeTurn = GetTransform().Rotation();
}

void OfficeCleaner::WhenDisabled() {
    if (nest) nest->StopSpray();
}

Routine OfficeCleaner::Go(Vec3 place) {
    auto& legs = Need<NavAgent>();
    legs.SetDestination(place);
    do co_await NextFrame{};
    while (legs.HasPath());
}

Routine OfficeCleaner::Work() {
    constexpr float aMoment = 2;  // seconds
    const Ref<HouseDirty> house = World::Get().FindFirst<HouseDirty>();
    while (house) {
        co_await Seconds{aMoment};
        if (const Ref<StainCollide> stain = house->AnyStain()) {
            co_await Go(stain->GetTransform().Position());
            co_await Seconds{aMoment};
            if (stain) stain->ClearStain();
        } else if (const Ref<Trash> piece = house->AnyTrash()) {
            co_await Go(piece->GetTransform().Position());
            if (piece && piece->InteractionEnabled()) RycleManager::Instance()->ThrowAway(*piece);
        } else if (house->Nest()) {
            nest = house->Nest();
            co_await Go(nest->GetRandomMovePoint());
            while (nest && nest->BugsLeft() > 0) {
                nest->Spray(nest->GetRandomMovePoint());
                co_await NextFrame{};
            }
        } else {
            co_await Go(home);
            Tween::Turn(GetTransform(), homeTurn, 0.5f);
        }
    }
}

}  // namespace office
