#include "office/building/OfficeOpenLightButton.h"

#include "core/GAFerrow.h"
#include "engine/data/describe.h"

namespace office {

REGISTER_COMPONENT(OfficeOpenLightButton)

void OfficeOpenLightButton::OnInteract(player::ICharacter& character) {
    LightButton::OnInteract(character);
    core::GAFerrow::SendEvent("OfficeLight");
}

}  // namespace office
