#include "office/displays/HouseBoxControllerr.h"

#include "core/GAFerrow.h"
#include "engine/data/describe.h"
#include "engine/graphics/Model.h"
#include "office/displays/PortableObject.h"

namespace office {

REGISTER_COMPONENT(HouseBoxControllerr)

void HouseBoxControllerr::WhenCreated() {
    portableObject = &Need<PortableObject>();
    portableObject->OnPlaced.Add(this, &HouseBoxControllerr::ActiveInteract);
    SetInteractionText(engine::Phrase::Entry("General/Carry"));
}

std::string HouseBoxControllerr::ShapeOf(int houseNo, int houseModelIndex) const {
    const auto index = static_cast<std::size_t>(houseModelIndex);
    return (index < houses.size() ? houses[index] : "old_office/house_box") + " number=" + std::to_string(houseNo);
}

void HouseBoxControllerr::ShowHouse(int houseNo, int houseModelIndex) {
    Need<engine::Model>().SetShape(ShapeOf(houseNo, houseModelIndex));
}

void HouseBoxControllerr::OnInteract(player::ICharacter& character) {
    if (!InteractionEnabled()) return;
    Interactable::OnInteract(character);
    SetInteractionEnabled(false);
    Need<player::OutlinableFerrow>().DisableOutline();
    portableObject->ActiveDragObject();
    core::GAFerrow::SendEvent("RentMinyaturHouseMoved");
}

void HouseBoxControllerr::ActiveInteract() { SetInteractionEnabled(true); }

}  // namespace office
