/*
 * Holds the steps that card machines share: counting and taking spare cards, showing packs and
 * lamps, and making the carton that ends up in the player's hands. SpareCards is the one rule for
 * what may be used, and TakeSpareCards builds on it, so a screen's count and the cards really
 * taken follow the same rule. A carton from MakeCarton stays reserved until GiveToPlayer releases
 * it.
 */
#include "shopfloor/machines/machineParts.h"

#include "collection/CarFigures.h"
#include "collection/CarLook.h"
#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/ContainerManager.h"
#include "engine/physics/Rigidbody.h"
#include "player/Player.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/areas/ToyCarsCardProduct.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/carry/CarryController.h"
#include "ui/TutorialGuide.h"

namespace shopfloor {

using namespace engine;
using core::RarityValue;

namespace {
core::BaseProductsScriptableObjects& Products() {
    return *core::ContainerManager::Instance()->baseProductsScriptableObjects;
}
}  // namespace

collection::Cars SpareCards(RarityValue rarity, int keep) {
    collection::Cars spare;
    for (const auto& car : Products().GetAllCarList()) {
        const core::ProductData& data = car->productData;
        if (data.rarityValue != rarity || data.isSouvenir) continue;
        const collection::CollectionSaveDataBase* record = collection::CollectionSaveData(*data.carDataSO);
        // A car owned 5 times with 2 to keep is entered 3 times. The comparison also guards the
        // subtraction: a negative result would become a huge size. Cars without a record are
        // passed over.
        if (record && record->count > keep) spare.insert(spare.end(), std::size_t(record->count - keep), car);
    }
    return spare;
}

collection::Cars TakeSpareCards(RarityValue rarity, int keep, int count) {
    collection::Cars cars = SpareCards(rarity, keep);
    // All or nothing: with 9 spare cards and 10 wanted, the collection is not touched and the list
    // comes back empty.
    if (int(cars.size()) < count) return {};
    cars.resize(std::size_t(count));
    // A car that stands in the list three times loses one card three times. The records exist, as
    // SpareCards lists no car without one.
    for (const auto& car : cars) collection::CollectionSaveData(*car->productData.carDataSO)->RemoveCount(1);
    return cars;
}

SceneObject& ShowPack(core::ProductScriptableObjects& car, Transform& place) {
    SceneObject& pack = Instantiate(*Template::Find("cars/pack"), &place);
    pack.Need<Model>().SetShape(collection::CarLook::OnCard(car.productData.carDataSO->specialId));
    return pack;
}

void ShowFigures(SceneObject& pack, const core::ProductScriptableObjects& car) {
    Instantiate(*Template::Find("cards/strip"), &pack.GetTransform())
        .GetComponentInChildren<collection::CarFigures>(true)
        ->Show(car.productData);
}

void LightLamp(Model& lamps, std::string_view name) {
    // All three lamps are set at every call, so the one that was lit before goes out. A name that
    // is none of them leaves all three dark.
    for (const char* lamp : {"ready", "running", "empty"})
        lamps.SetMaterial(lamps.FindSlot(lamp), &Material::Get(Text("automat/", lamp, lamp == name ? " on" : "")));
}

core::ProductScriptableObjects& RibbonBox(RarityValue rarity) {
    // Indexed by the rarity's number, so the list of combined boxes must be in the order of the
    // enum.
    return *Products().GetCombinedBoxesProductList().at(std::size_t(rarity));
}

shopfloor::ProductBoxController& MakeCarton(const Transform& place, RarityValue rarity, int boxes) {
    SceneObject& carton = Instantiate(*Template::Find("delivery/box"), place.Position(), place.Rotation());
    carton.Need<Rigidbody>().SetKinematic(true);
    auto& box = carton.Need<shopfloor::ProductBoxController>();
    // The carton itself serves as the mark that it is spoken for; GiveToPlayer clears it.
    box.isAnyWorkerGoingToPickUpBox = &carton;
    // Names the product even when no boxes are spawned, as for the workbench, which starts with an
    // empty carton and adds them one by one.
    box.placeableInteractInfoBox->lastProductSpecialId = RibbonBox(rarity).productData.specialId;
    box.placeableInteractInfoBox->SpawnProducts(boxes);
    return box;
}

void GiveToPlayer(shopfloor::ProductBoxController& carton) {
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::RibbonBoxMade);
    carton.isAnyWorkerGoingToPickUpBox = nullptr;
    carton.carryable->Carry(*player::Player::Module<shopfloor::CarryController>());
}

}  // namespace shopfloor
