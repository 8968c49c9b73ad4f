#include "shopfloor/machines/AutomatController.h"

#include "cars/ToyCars.h"
#include "collection/PlayerCollectionsManager.h"
#include "core/GameSettings.h"
#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/ContainerManager.h"
#include "core/record/ProductSaveData.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"
#include "shopfloor/areas/ProductsInfoBase.h"
#include "shopfloor/placing/Placeable.h"
#include "ui/MessageDisplayerUI.h"

namespace shopfloor {

using namespace engine;
using core::RarityValue;

REGISTER_COMPONENT(AutomatController)

namespace {
constexpr int carsForABox = 10;

Phrase RarityName(RarityValue rarity) {
    return Phrase::Entry("InterfaceParts/" + cars::ToyCars::Rarities().at(std::size_t(rarity)).id);
}
}  // namespace

core::ProductScriptableObjects& AutomatController::Car(int index) const {
    return *core::ContainerManager::Instance()->baseProductsScriptableObjects->GetProductScriptableObjectBySpecialId(
        dataPackList.at(std::size_t(index)));
}

// Buttons

void AutomatController::WhenStarted() {
    FurnitureInteract::WhenStarted();
    SetHasButton(true, first);
    SetInteractionText(Phrase::Entry("LinnetGeneralTable/Use"));
    SetInteractionText(Phrase::Entry("Machines/empty"), third);
    ShowCount();
}

void AutomatController::ReadKeys() {
    FurnitureInteract::ReadKeys();
    if (const auto* input = core::InputManager::Instance())
        buttons[third].key = input->GetInputKeycodeByType(core::InputKeyType::ShelfRemoveItemButton);
}

void AutomatController::OnHoverStart(player::ICharacter& character) {
    FurnitureInteract::OnHoverStart(character);
    characterLocal = &character;
    automatInfoObject->SetActive(!dataPackList.empty());
}

void AutomatController::OnHoverEnd(player::ICharacter& character) {
    FurnitureInteract::OnHoverEnd(character);
    characterLocal = nullptr;
    automatInfoObject->SetActive(false);
}

void AutomatController::OnInteractThirdButton(player::ICharacter& character) {
    FurnitureInteract::OnInteractThirdButton(character);
    PayOut();
}

void AutomatController::EachFrame() {
    if (characterLocal) {
        const Transform& info = automatInfoObject->GetTransform();
        const Vec3 way = info.Position() - characterLocal->GetTransform().Position();
        if (way.x != 0 || way.z != 0) automatInfoObject->GetTransform().SetRotation(LookRotation({way.x, 0, way.z}));
    }
    const core::GameSettings* settings = core::GameSettings::Instance();
    if (!settings || !settings->IsAdmin() || dataPackList.empty()) return;
    if (Input::WentDown(Key::T)) Clear();
    if (Input::WentDown(Key::Y)) {
        float worth = 0;
        for (int i = 0; i < int(dataPackList.size()); ++i)
            worth += Car(i).productData.productSaveData()->currentMarketPrice;
        LogInfo("AutomatController: the cars in it are worth $", worth);
    }
}

// Feeding

void AutomatController::OnSeated() {
    World::Get().FindFirst<WorkbenchUI>(true)->OpenUI(
        *this, {.cardsEach = 1, .most = BOX_CAR_COUNT, .words = "bank", .picture = "shape:automat/pack_automat"});
}

void AutomatController::OnLeft() {
    if (auto* choice = World::Get().FindFirst<WorkbenchUI>(true)) choice->CloseUI();
}

void AutomatController::PackButtonClick(RarityValue rarity, int packCount, int keep) {
    const int held = int(dataPackList.size()), room = BOX_CAR_COUNT - held;
    const auto refuse = [](const Phrase& why) {
        ui::MessageDisplayerUI::ShowMessage_Center(why.Now(), true, ui::MessageDisplayerColorType::Red, true);
    };
    if (room <= 0) return refuse(Phrase::Entry("Machines/bankFull"));
    if (held > 0 && Car(0).productData.rarityValue != rarity)
        return refuse(Phrase::Entry("Machines/otherRarity", {{"rarity", RarityName(Car(0).productData.rarityValue)}}));
    for (const auto& car : TakeSpareCards(rarity, keep, std::min({packCount, room, places.Count()})))
        dataPackList.push_back(car->productData.specialId);
    Exit();
    ShowCount();
    feeding = StartRoutine(DriveIn(held, int(dataPackList.size())));
}

/// The cars from the number `first` on, one after the other up the ramp; not the one with the number `last`.
Routine AutomatController::DriveIn(int first, int last) {
    constexpr float way = 0.25f, apart = 0.12f;
    LightLamp(*lamps, "running");
    for (int i = first; i < last; ++i) {
        auto* toy = shopfloor::ProductsInfoBase::SpawnProduct(Car(i), entrance.Get());
        toy->GetTransform().SetLocalScale(Vec3(1.6f));
        Sound::PlayAt("goods/toy_place", entrance->Position());
        Tween::MoveLocal(toy->GetTransform(), {0.36f, 0.04f, 0}, way)
            .SetEase(Ease::InQuad)
            .WhenDone(toy, &shopfloor::ProductsInfoBase::DestroyProduct);
        Tween::Call(*this, way, [this, i] { ShowPackAt(i); });
        co_await Seconds{apart};
    }
    co_await Seconds{way};
    ShowCount();
}

void AutomatController::ShowPackAt(int place) {
    if (place >= places.Count() || place >= int(dataPackList.size())) return;
    SceneObject& pack = ShowPack(Car(place), GetTransform());
    pack.GetTransform().SetLocalPosition(places.Point(place).position);
    Tween::Scale(pack.GetTransform(), places.Point(place).scale, 0.2f).SetFrom(0).SetEase(Ease::OutBack);
    packs.emplace_back(&pack);
}

// Emptying

void AutomatController::PayOut() {
    if (dataPackList.empty() || feeding.IsRunning()) return;
    const int boxes = int(dataPackList.size()) / carsForABox, rest = int(dataPackList.size()) % carsForABox;
    const RarityValue rarity = Car(0).productData.rarityValue;
    for (int i = boxes * carsForABox; i < int(dataPackList.size()); ++i)
        collection::CollectionSaveData(*Car(i).productData.carDataSO)->AddCount(1);
    if (rest > 0)
        ui::MessageDisplayerUI::ShowMessage_Left(
            Phrase::Entry("Machines/backInCollection", {{"count", std::to_string(rest)}}).Now());
    Clear();
    Sound::PlayAt("goods/box_drop", cartonPlace->Position());
    if (boxes > 0) GiveToPlayer(MakeCarton(*cartonPlace, rarity, boxes));
}

void AutomatController::Clear() {
    StopAllRoutines();
    dataPackList.clear();
    for (const auto& pack : std::exchange(packs, {}))
        Tween::Scale(pack->GetTransform(), 0, 0.2f).SetEase(Ease::InBack).WhenDone(pack.Get(), [pack] {
            Destroy(pack.Get());
        });
    ShowCount();
}

void AutomatController::ShowCount() {
    const int held = int(dataPackList.size());
    const std::string count = Text(held, " / ", BOX_CAR_COUNT);
    countText->SetText(count);
    infoText->SetText(count);
    SetFillAmount(float(held), BOX_CAR_COUNT, 0.5f);
    LightLamp(*lamps, held < BOX_CAR_COUNT ? "ready" : "empty");
    SetHasButton(held > 0, third);
    if (held == 0) return automatInfoObject->SetActive(false);
    const RarityValue rarity = Car(0).productData.rarityValue;
    infoRarity->SetRarity(cars::ToyCars::Rarities().at(std::size_t(rarity)).id);
    infoRarity->SetText(RarityName(rarity));
}

void AutomatController::SetFillAmount(float target, float maxValue, float duration) {
    Tweens::Stop(*fillImage);
    Tween::Fill(*fillImage, Clamp01(target / maxValue), duration).SetEase(Ease::Linear);
}

void AutomatController::LoadMembers(const SaveList& members) {
    members.Read(dataPackList);
    for (int i = 0; i < int(dataPackList.size()); ++i) ShowPackAt(i);
    ShowCount();
}

}  // namespace shopfloor
