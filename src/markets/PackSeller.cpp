#include "markets/PackSeller.h"

#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/ContainerManager.h"
#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "engine/input/Input.h"
#include "engine/time/Random.h"
#include "player/KeyboardUI.h"
#include "ui/MessageDisplayerUI.h"

namespace markets {

using namespace engine;
using core::PlayerDatabase;
using core::RarityValue;

ToyCarsPackInteractable& PackSeller::CreatePack(Transform& place, bool lucky) {
    auto [rarity, series] = huntHouseDataPossibility->GetRandom();
    if (lucky) rarity = RarityValue(Random::Int(int(RarityValue::LEGENDARY), int(RarityValue::SPECIAL) + 1));
    collection::Cars cars = collection::CarsOfRarity(
        core::ContainerManager::Instance()->baseProductsScriptableObjects->GetCarList(series), rarity);
    auto& pack = Instantiate(*productToyCar, &place).Need<ToyCarsPackInteractable>();
    pack.seller = this;
    pack.home = &place;
    pack.Show(*Random::Pick(cars));
    createPackages.emplace_back(&pack);
    return pack;
}

void PackSeller::ClearCreatePackages() {
    if (handCar) LeavePackage();
    for (const Pack& pack : std::exchange(createPackages, {}))
        if (pack) pack->Vanish();
}

// In the player's hand

void PackSeller::Take(ToyCarsPackInteractable& pack) {
    if (handCar) return;
    handCar = &pack;
    buyableFrom = Time::now + lookTime;
    pack.ComeToHand(handPlace, handTurn);
    player::KeyboardUI::Show("huntHouseThrow", true, letGoText);
    WhenTaken();
}

void PackSeller::EachFrame() {
    if (!handCar || core::OpenScreens::Topmost() != this) return;
    if (Time::Reached(buyableFrom)) player::KeyboardUI::Show("HuntHouseBuy");
    if (player::KeyboardUI::IsPressed("huntHouseThrow")) LetGo();
    else if (player::KeyboardUI::IsPressed("HuntHouseBuy")) Buy();
}

void PackSeller::Buy() {
    if (!PlayerDatabase::Instance()->TryBuy(Price(), true)) return ui::MessageDisplayerUI::ShowNotEnoughMoney();
    const Pack bought = handCar;
    std::erase(createPackages, bought);
    LeavePackage();
    PlayerDatabase::AddNewSkillPoint(1, Color(), true);
    collection::CollectionSaveData(*bought->Car().carDataSO)->AddCount(1);
    Destroy(&bought->Object());
}

void PackSeller::LeavePackage() {
    handCar = nullptr;
    core::OpenScreens::Close(this);
    for (const char* prompt : {"HuntHouseBuy", "huntHouseThrow"}) player::KeyboardUI::Hide(prompt);
}

}  // namespace markets
