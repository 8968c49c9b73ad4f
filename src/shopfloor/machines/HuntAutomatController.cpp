#include "shopfloor/machines/HuntAutomatController.h"

#include "cars/ToyCars.h"
#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/ContainerManager.h"
#include "core/record/PlayerDatabase.h"
#include "core/record/ProductSaveData.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/time/Random.h"
#include "engine/time/Tween.h"
#include "ui/MessageDisplayerUI.h"
#include "ui/TutorialGuide.h"
#include "world/day/WorldManager.h"

namespace shopfloor {

using namespace engine;
using core::PlayerDatabase;
using core::ProductScriptableObjects;

REGISTER_COMPONENT(HuntAutomatController)

// Its cards

void HuntAutomatController::WhenCreated() {
    world::WorldManager::OnNextDayStarted.AddWhileEnabled(this, &HuntAutomatController::FillVendingShelf);
}

void HuntAutomatController::WhenStarted() {
    Interactable::WhenStarted();
    playButton->SetText(Phrase::Entry("Machines/play", {{"price", Text("$", usePrices)}}));
    if (lineController.empty()) FillVendingShelf();  // for the first day
}

void HuntAutomatController::FillVendingShelf() {
    for (const AutomatLine& line : lineController)
        if (line.pack) Destroy(line.pack.Get());
    lineController.assign(std::size_t(lines.Count()), {});
    auto& products = *core::ContainerManager::Instance()->baseProductsScriptableObjects;
    for (AutomatLine& line : lineController) {
        const auto [rarity, series] = vendingMachineRarityData->GetRandom();
        const collection::Cars cars = collection::CarsOfRarity(products.GetCarList(series), rarity);
        if (!cars.empty()) Hang(line, *Random::Pick(cars));
    }
    LightLamp(*lamps, "ready");
}

void HuntAutomatController::Hang(AutomatLine& line, ProductScriptableObjects& car) {
    SceneObject& pack = ShowPack(car, GetTransform());
    pack.GetTransform().SetLocalPosition(lines.Point(int(&line - lineController.data())).position);
    pack.GetTransform().SetLocalEulerAngles({0, 0, Random::Float(-5, 5)});
    line = {&car, &pack};
}

std::vector<HuntAutomatController::AutomatLine*> HuntAutomatController::FullLines() {
    std::vector<AutomatLine*> full;
    for (AutomatLine& line : lineController)
        if (line.car) full.push_back(&line);
    return full;
}

HuntAutomatController::SaveList HuntAutomatController::SaveMembers() {
    std::vector<int> cars;  // -1: an empty line
    for (const AutomatLine& line : lineController) cars.push_back(line.car ? line.car->productData.specialId : -1);
    return {cars};
}

void HuntAutomatController::LoadMembers(const SaveList& members) {
    std::vector<int> cars;
    members.Read(cars);
    for (const AutomatLine& line : lineController)
        if (line.pack) Destroy(line.pack.Get());
    lineController.assign(std::size_t(lines.Count()), {});
    const auto& products = *core::ContainerManager::Instance()->baseProductsScriptableObjects;
    for (std::size_t i = 0; i < std::min(cars.size(), lineController.size()); ++i)
        if (cars[i] > 0) Hang(lineController[i], *products.GetProductScriptableObjectBySpecialId(cars[i]));
    LightLamp(*lamps, FullLines().empty() ? "empty" : "ready");
}

// Before it

void HuntAutomatController::OnSeated() {
    pricesInfoCanvas->SetActive(true);
    Enter(State::Ready);
}

void HuntAutomatController::OnLeft() {
    state = State::Idle;
    if (pricesInfoCanvas) pricesInfoCanvas->SetActive(false);
}

void HuntAutomatController::Enter(State next) {
    state = next;
    const bool isCardShown = state == State::Coming || state == State::Won;
    playButton->Object().SetActive(state == State::Ready);
    playButton->SetInteractable(!FullLines().empty());
    exitButton->Object().SetActive(state == State::Ready);
    carTradeButton->Object().SetActive(state == State::Won);
    pricesImage->Object().SetActive(state == State::Won);
    bgAlpha->SetActive(isCardShown);
    showTransform->Object().SetActive(isCardShown);  // with its light
    lightPoint->SetActive(state == State::Falling);
    const bool isRunning = state == State::Falling || isCardShown;
    LightLamp(*lamps, isRunning ? "running" : FullLines().empty() ? "empty" : "ready");
}

// A play

void HuntAutomatController::Buy() {
    const auto full = FullLines();
    if (state != State::Ready || full.empty()) return;
    if (!PlayerDatabase::Instance()->TryBuy(Money(usePrices), true))
        return ui::MessageDisplayerUI::ShowNotEnoughMoney();
    // What was paid for is the player's from now on, whatever becomes of the rest of the show.
    AutomatLine& line = *Random::Pick(full);
    ProductScriptableObjects& car = *line.car;
    collection::CollectionSaveDataBase& record = *collection::CollectionSaveData(*car.productData.carDataSO);
    const bool isNew = record.count == 0;
    record.AddCount(1);
    lastObject = line.pack;
    line = {};
    Enter(State::Falling);
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::LuckyCardsPlayed);
    StartRoutine(Play(&car, isNew));
}

/// Whatever becomes of the card, the player can go on.
Routine HuntAutomatController::Play(Ref<ProductScriptableObjects> car, bool isNew) {
    try {
        co_await Fall(car, isNew);
    } catch (const std::exception& failure) {
        LogError("HuntAutomatController: ", failure.what());
        Enter(State::Ready);
    }
}

Routine HuntAutomatController::Fall(Ref<ProductScriptableObjects> car, bool isNew) {
    const std::string rarity = cars::ToyCars::Rarities().at(std::size_t(car->productData.rarityValue)).id;
    Sound::Play("casino/lever");
    co_await Seconds{0.3f};
    Sound::Play("card/shake");
    for (const AutomatLine* line : FullLines())
        if (!Theme::calm) Tween::ShakeRotation(line->pack->GetTransform(), {0, 0, 10}, 0.5f);
    const auto card = [this]() -> Transform& { return lastObject->GetTransform(); };
    Tween::ShakeRotation(card(), {0, 0, 10}, 0.5f);
    co_await Seconds{0.5f};

    co_await Tween::Jump(card(), jumpTransform->Position(), 0.1f, 1, 0.6f);
    Tween::TurnLocal(card(), Vec3(20, 0, 24), 0.2f);
    co_await Tween::Move(card(), packMoveTransform->Position(), 0.2f).SetEase(Ease::InQuad);
    Sound::Play("goods/box_drop");
    co_await Seconds{0.4f};

    // Out of the tray before the player's eyes; only then it is told what it is worth.
    Enter(State::Coming);
    ShowFigures(*lastObject, *car);
    Sound::Play("card/" + rarity);
    Tween::Turn(card(), showTransform->Rotation(), 0.35f);
    co_await Tween::Jump(card(), showTransform->Position(), 0.1f, 1, 0.35f).SetEase(Ease::OutSine);
    pricesImage->SetColor(Theme::GetColor("rarity." + rarity + ".face"));
    rarityTag->SetRarity(rarity);
    rarityTag->SetText(Phrase::Entry("InterfaceParts/" + rarity));
    pricesText->SetText(FormatMoney(car->productData.productSaveData()->currentMarketPrice));
    newImage->SetActive(isNew);
    Enter(State::Won);
    PlayerDatabase::AddNewSkillPoint(1, Color(), true);
}

void HuntAutomatController::GiveTheCar() {
    if (state != State::Won) return;
    constexpr float goes = 0.2f, pause = 0.4f;  // a second click in a hurry doesn't pay for the next play
    const Ref<SceneObject> taken = std::exchange(lastObject, nullptr);
    Enter(State::Taken);
    Tween::Call(*this, pause, [this] {
        if (state == State::Taken) Enter(State::Ready);
    });
    Tween::Scale(taken->GetTransform(), 0, goes).SetEase(Ease::InBack).WhenDone(taken.Get(), [taken] {
        Destroy(taken.Get());
    });
}

}  // namespace shopfloor
