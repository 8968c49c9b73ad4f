#include "survival/hands/InventoryMaterialsHandler.h"

#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "survival/building/BuildablePreview.h"
#include "survival/hands/ObjectCarryController.h"
#include "survival/items/Inventory.h"
#include "ui/MessageDisplayerUI.h"

namespace survival {

using namespace engine;
using ui::MessageDisplayerUI;

REGISTER_COMPONENT(InventoryMaterialsHandler)

static void Refuse(const char* why) {
    MessageDisplayerUI::ShowMessage_Center(Texts::Get("Camp", why), true, ui::MessageDisplayerColorType::Orange, true);
}

void InventoryMaterialsHandler::AddMaterial(Component* structure) {
    auto* preview = dynamic_cast<BuildablePreview*>(structure);
    if (!preview) return;
    if (!preview->CanAddBuildMaterials()) return Refuse("stepAside");
    if (const Buildable* thing = preview->ForSale()) {
        auto* record = core::PlayerDatabase::Instance();
        if (record && record->TryBuy(Money(thing->buyPrice), true)) preview->CompleteBuilding();
        else MessageDisplayerUI::ShowNotEnoughMoney();
        return;
    }
    const auto* arms = GetModule<ObjectCarryController>();
    const bool isAdded = arms && arms->CarriedObjectsCount() > 0 ? AddFromArms() : AddFromPockets(*preview);
    if (!isAdded) Refuse("nothingForIt");
}

bool InventoryMaterialsHandler::AddFromArms() const {
    auto* arms = GetModule<ObjectCarryController>();
    const int before = arms->CarriedObjectsCount();
    arms->UseCarriedObject();
    return arms->CarriedObjectsCount() < before;
}

bool InventoryMaterialsHandler::AddFromPockets(BuildablePreview& structure) const {
    auto* pockets = GetModule<Inventory>();
    bool isAdded = false;
    for (const BuildRequirement& needed : structure.GetAllBuildRequirements()) {
        const auto* material = BuildMaterialsDatabase::GetBuildingMaterialById(needed.m_BuildMaterialId);
        if (needed.IsCompleted() || !material || !pockets ||
            pockets->RemoveItems(material->m_Item, 1, ItemContainerFlags::Storage) == 0)
            continue;
        isAdded |= structure.TryAddBuildingMaterial(*material);  // it lacks some, and nobody is in the way
    }
    return isAdded;
}

}  // namespace survival
