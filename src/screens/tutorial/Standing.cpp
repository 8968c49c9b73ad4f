#include "screens/tutorial/Standing.h"

#include "cars/ToyCars.h"
#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/BasePaintSlotScriptableObject.h"
#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/ContainerManager.h"
#include "core/record/PlayerDatabase.h"
#include "customers/checkout/CashierController.h"
#include "customers/visit/CustomerSpawnerShop.h"
#include "decor/sign/OfficeSignCustomizeController.h"
#include "office/houses/PurchasableHouseData.h"
#include "screens/tutorial/TutorialController.h"
#include "shopfloor/machines/WorkbenchController.h"
#include "shopfloor/machines/machineParts.h"
#include "shopfloor/painting/PaintableArea.h"
#include "shopfloor/registry/LinnetController.h"
#include "survival/building/Buildable.h"
#include "survival/building/HutRoof.h"
#include "workshop/CustomizationSaveData.h"

#include <algorithm>

namespace screens {

using namespace engine;

const business::Areas* NextFloor() {
    const auto* building = business::OfficeUpgrade::Instance();
    const auto bought = static_cast<std::size_t>(building ? building->shopAreaLevel : 0);
    return building && bought < building->shopAreas.size() ? &building->shopAreas[bought] : nullptr;
}

namespace {

template <class Next>
Standing ToSaveFor(const Next* next) {
    constexpr int ahead = 2;  // levels
    if (!next) return Standing::Done;
    return next->unlockLevel > core::PlayerDatabase::Instance()->level + ahead ? Standing::TooEarly : Standing::Open;
}

bool HasSpareCars() {
    constexpr std::size_t needed = shopfloor::WorkbenchController::SUPRISEBOX_CAR_COUNT;
    for (std::size_t i = 0; i < cars::ToyCars::Rarities().size(); ++i)
        if (shopfloor::SpareCards(core::RarityValue(i), 1).size() >= needed) return true;
    return false;
}

bool HasCarToPaint() {
    return std::ranges::any_of(
        core::ContainerManager::Instance()->baseProductsScriptableObjects->GetPaintableCarsList(), [](const auto& car) {
            const auto* record = collection::CollectionSaveData(*car->productData.carDataSO);
            return record && record->count > 0;
        });
}

bool IsDone(ui::PlayerTutorialActionType action) {
    using enum ui::PlayerTutorialActionType;
    const auto& shop = *shopfloor::LinnetController::Instance();
    switch (action) {
        case CashierHired:
            return std::ranges::any_of(shop.cashierList, [](const auto& till) { return till && till->HasWorker(); });
        case RaceTableAdded:
            return shop.raceTablesList.size() > 1;
        case BillboardRented:
            return shop.customerShopSpawner && shop.customerShopSpawner->AdsCount > 0;
        case ShopNamed:
            return decor::OfficeSignCustomizeController::Instance()->HasOwnName();
        case ShopPainted:
            return std::ranges::any_of(World::Get().FindAll<shopfloor::PaintableArea>(),
                                       [](const auto* area) { return !area->CurrentPaintName().empty(); });
        case CarPainted:
            return std::ranges::any_of(core::PlayerDatabase::Instance()->carPaintsSaveData.carPaintsSaveData,
                                       [](const core::CarPaint& car) { return car.carPaintSaveData.HasPaint(); });
        case DesignUnlocked:
            return std::ranges::any_of(Assets::All<core::PaintSlotScriptableObject>(), [](const auto* slot) {
                return workshop::CustomizationSaveData::Instance()->IsUnlocked(slot->slotData);
            });
        case HutRoofed:
            return std::ranges::any_of(World::Get().FindAll<survival::HutRoof>(), [](const auto* roof) {
                return roof->template Need<survival::Buildable>().ActivationState() ==
                       survival::BuildableActivationState::Placed;
            });
        case HouseBought:
            return std::ranges::any_of(office::PurchasableHouseData::Instance()->houses,
                                       &office::AIHouseSellData::purchased);
        default:
            return false;
    }
}

}  // namespace

Standing StandingOf(ui::PlayerTutorialActionType action) {
    using enum ui::PlayerTutorialActionType;
    switch (action) {
        case MakerBought:
            return ToSaveFor(TutorialController::NextMaker());
        case FloorBought:
            return ToSaveFor(NextFloor());
        case RibbonBoxMade:
            return HasSpareCars() ? Standing::Open : Standing::TooEarly;
        case CarPainted:
            return IsDone(action) ? Standing::Done : HasCarToPaint() ? Standing::Open : Standing::TooEarly;
        case StickerMade:  // at the bench where a car was painted
            return IsDone(CarPainted) ? Standing::Open : Standing::TooEarly;
        default:
            return IsDone(action) ? Standing::Done : Standing::Open;
    }
}

}  // namespace screens
