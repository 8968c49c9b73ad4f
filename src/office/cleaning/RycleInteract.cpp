#include "office/cleaning/RycleInteract.h"

#include "engine/data/describe.h"
#include "engine/time/Tween.h"
#include "office/cleaning/RycleManager.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(RycleInteract)

void RycleInteract::OnHoverStart(player::ICharacter& character) {
    SetHasButton(character.IsHaveRycle);
    if (character.IsHaveRycle) Interactable::OnHoverStart(character);
}

void RycleInteract::OnInteract(player::ICharacter& character) {
    if (!character.IsHaveRycle) return;
    Interactable::OnInteract(character);
    RycleManager::Instance()->OpenWhellMenu();
}

void RycleInteract::ShakeCap() {
    Tweens::Stop(*cap);
    cap->SetLocalRotation(noTurn);
    // It claps, but not through the bin.
    Tween::PunchRotation(*cap, {-75, 0, 0}, 3, 2, 0);
}

}  // namespace office
