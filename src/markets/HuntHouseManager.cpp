#include "markets/HuntHouseManager.h"

#include "cars/ToyCars.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"
#include "markets/HuntHouseCustomerSpawner.h"
#include "player/Interactable.h"
#include "player/Player.h"
#include "ui/MessageDisplayerUI.h"
#include "world/day/WorldManager.h"
#include "world/town/NavigationMap.h"

namespace markets {

using namespace engine;
using world::WorldManager;

REGISTER_COMPONENT(HuntHouseShelf)
REGISTER_COMPONENT(HuntHouseManager)

void HuntHouseManager::WhenCreated() {
    player::Player::PlayerStartMethodCompleted.AddWhileEnabled(this, &HuntHouseManager::LetPlayerOut);
    WorldManager::HuntOpenAction.AddWhileEnabled(this, &HuntHouseManager::OpenHunt);
    for (auto* over : {&WorldManager::OnDayEnd, &WorldManager::OnNextDayStarted})
        over->AddWhileEnabled(this, &HuntHouseManager::CloseDoor);
}

// The course of a hunt

void HuntHouseManager::OpenHunt() {
    if (!std::exchange(fillTrigger, true)) StartRoutine(Hunt());
}

Routine HuntHouseManager::Hunt() {
    ui::MessageDisplayerUI::ShowMessage_Left(Texts::Get("General7", "HuntHouseOpen"),
                                             Theme::GetColor("meaning.night.gain"), true);
    Sound::Play("shop/announce");
    signal->SetActive(true);
    if (auto* map = World::Get().FindFirst<world::NavigationMap>(true))
        map->Announce(*this, signal->GetTransform().Position(), Phrase::Entry("Markets/huntHouse"));
    StartRoutine(FillShelfsPoints());
    co_await HandleCountdown(countdownSeconds);
    OpenDoor();
    co_await HandleCountdown(huntSeconds);
    Sound::PlayAt("shop/alarm", room->GetBounds().Center());
    EndHunt();
}

Routine HuntHouseManager::HandleCountdown(int seconds) {
    const double end = Time::now + seconds;
    for (int left = seconds; left > 0; --left) {
        UpdateCountdownText(left);
        co_await Until([next = end - left + 1] { return Time::Reached(next); });
    }
}

void HuntHouseManager::UpdateCountdownText(int seconds) {
    constexpr int soon = 15, now = 3;
    countdownText->SetText(std::to_string(seconds));
    if (!isViewable) return;
    countdownOpenText->SetText(std::to_string(seconds));
    countdownRing->SetFill(float(seconds) / float(huntSeconds));
    countdownOpenText->SetColor(Theme::GetColor(seconds > soon ? "sun" : "tomato"));
    if (seconds > soon) return;
    Tween::Scale(countdownOpenText->GetTransform(), 1, 0.18f).SetFrom(1.15f).SetEase(Ease::OutBack);
    Sound::PlayAt(seconds > now ? "ui/tick" : "race/countdown", room->GetBounds().Center());
}

/// The seconds make room for whatever the player opens, such as the trader's offer.
void HuntHouseManager::EachFrame() {
    PackSeller::EachFrame();
    backDownObject->SetActive(isViewable && (handCar || !core::OpenScreens::Any()));
}

void HuntHouseManager::OpenDoor() {
    isViewable = true;
    SlideDoor(positionOpen);
    Sound::PlayAt("shop/door_open", positionOpen);
    clockHand->PlayAnimation();
    customerSpawner->SpawnVisitors(*this);
}

void HuntHouseManager::EndHunt() {
    isViewable = false;
    ClearCreatePackages();
    for (const auto& shelf : shelfs) shelf->ToyCarsList.clear();
    clockHand->CancelAnimation();
    countdownText->SetText("");
    signal->SetActive(false);
    if (auto* map = World::Get().FindFirst<world::NavigationMap>(true)) map->EndAnnouncement(*this);
}

void HuntHouseManager::CloseDoor() {
    StopAllRoutines();
    EndHunt();
    fillTrigger = false;
    StartRoutine(Shut());
}

/// Only the closed one says when it opens.
void HuntHouseManager::SlideDoor(const Vec3& to) {
    Tween::MoveLocal(*doorTransform, to, 0.3f);
    doorTransform->Need<player::Interactable>().SetInteractionEnabled(to == positionClose);
}

Routine HuntHouseManager::Shut() {
    constexpr float doorstep = 0.6f;
    co_await While([this] { return isViewable || IsPlayerWithin(doorstep); });
    if (doorTransform->LocalPosition() == positionClose) co_return;
    SlideDoor(positionClose);
    Sound::PlayAt("shop/door_close", positionClose);
}

/// Whoever saved the game in there finds the door open.
void HuntHouseManager::LetPlayerOut() {
    if (!IsPlayerWithin(0)) return;
    doorTransform->SetLocalPosition(positionOpen);
    doorTransform->Need<player::Interactable>().SetInteractionEnabled(false);
    StartRoutine(Shut());
}

bool HuntHouseManager::IsPlayerWithin(float metres) const {
    const player::Player* player = player::Player::LocalPlayer();
    const Bounds inside = room->GetBounds();
    return player && Bounds{inside.min - metres, inside.max + metres}.Contains(player->GetTransform().Position() + up);
}

// Packs

Routine HuntHouseManager::FillShelfsPoints() {
    for (const auto& shelf : shelfs)
        for (const auto& point : shelf->points) {
            co_await NextFrame{};
            shelf->ToyCarsList.emplace_back(&CreatePack(*point));
        }
    CollectionCountInfo();
}

void HuntHouseManager::CollectionCountInfo() {
    const auto isMissing = [](const Pack& pack) { return pack && pack->IsMissing(); };
    unownedProduct = int(std::ranges::count_if(createPackages, isMissing));
    unownedProductText->SetText(std::to_string(unownedProduct));
}

void HuntHouseManager::TakeFromShelf(const Pack& pack) {
    for (const auto& shelf : shelfs) std::erase(shelf->ToyCarsList, pack);
}

void HuntHouseManager::VisitorTakes(ToyCarsPackInteractable& pack) {
    pack.SetInteractionEnabled(false);
    TakeFromShelf(&pack);
    std::erase(createPackages, &pack);
    CollectionCountInfo();
}

void HuntHouseManager::WhenTaken() {
    TakeFromShelf(handCar);
    core::OpenScreens::Open(
        this, {.mode = core::PlayerActionType::HuntHouseToyCarCarry, .cursor = {}, .back = [this] { LetGo(); }});
    const cars::Rarity& rarity = cars::ToyCars::Rarities().at(std::size_t(handCar->Car().rarityValue));
    packagePricesImage->SetColor(Theme::GetColor("rarity." + rarity.id + ".face"));
    packageRarity->SetRarity(rarity.id);
    packageRarity->SetText(Phrase::Entry("InterfaceParts/" + rarity.id));
    packagePricesText->SetText(FormatMoney(Price()));
    newImage->SetActive(handCar->IsMissing());
    packagePricesImage->Object().SetActive(true);
}

void HuntHouseManager::LetGo() {
    const Pack thrown = handCar;
    LeavePackage();
    thrown->Throw();
}

void HuntHouseManager::Buy() {
    PackSeller::Buy();
    CollectionCountInfo();
}

void HuntHouseManager::LeavePackage() {
    PackSeller::LeavePackage();
    packagePricesImage->Object().SetActive(false);
}

}  // namespace markets
