#include "world/town/TeleportHolder.h"

#include "core/EventManager.h"
#include "core/GAFerrow.h"
#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "player/Player.h"
#include "player/motion/CharacterControllerMotor.h"
#include "ui/MessageDisplayerUI.h"
#include "ui/PanelUI.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(TeleportPlayerBehaviour)
REGISTER_COMPONENT(StationUIButton)
REGISTER_COMPONENT(TeleportHolder)

// A destination

void StationUIButton::Connect(TeleportHolder& line, int station, int dollars) {
    priceText->SetText(std::to_string(dollars) + "$");
    Need<Button>().onClick.Add(this, [&line, station] { line.Travel(station); });
}

void StationUIButton::SetCurrent(bool here) { Need<Button>().SetInteractable(!here); }

// The line

void TeleportHolder::WhenStarted() {
    for (TeleportPlayerBehaviour* stop : GetComponentsInChildren<TeleportPlayerBehaviour>(true))
        stops.emplace_back(stop);
    for (InteractiveButton* button : GetComponentsInChildren<InteractiveButton>(true))
        interactiveButtons.emplace_back(button);
    for (StationUIButton* destination : GetComponentsInChildren<StationUIButton>(true)) {
        const std::size_t station = stationButtons.size();
        destination->Connect(*this, static_cast<int>(station), Price(station));
        stationButtons.emplace_back(destination);
    }
}

void TeleportHolder::Open(TeleportPlayerBehaviour& stop) {
    if (current) return;
    current = &stop;
    core::OpenScreens::Open(this, {.freeze = true, .hud = core::Hud::TopBar, .back = [this] { ComeBackGame(); }});
    SetButtonsEnabled(false);
    for (std::size_t i = 0; i < stationButtons.size(); ++i)
        stationButtons[i]->SetCurrent(i < stops.size() && stops[i] == &stop);
    stationGroup->Open();
    core::GAFerrow::SendEvent("BusStopInteract");
}

void TeleportHolder::ComeBackGame() {
    if (!current) return;
    current = nullptr;
    core::EventManager::comeBackGame.Raise();
    stationGroup->Close();
    SetButtonsEnabled(true);
    core::OpenScreens::Close(this);
}

void TeleportHolder::Travel(int station) {
    const auto index = static_cast<std::size_t>(station);
    auto* record = core::PlayerDatabase::Instance();
    if (!current || !record || !player::Player::LocalPlayer() || station < 0 || index >= stops.size() ||
        stops[index] == current)
        return;
    if (record->money < Money(Price(index))) return ui::MessageDisplayerUI::ShowNotEnoughMoney();

    current = nullptr;
    // Nothing gives the player back before the arrival, Escape neither.
    core::OpenScreens::Open(this, {.mode = {}, .cursor = false, .freeze = true, .back = [] {}});
    stationGroup->Close();
    portText->SetText("<bounce>" + Texts::Get("General", "Traveling") + "</bounce>");
    portImage->Open();
    Sound::Play(journeySound);
    StartRoutine(ShowJourney(stops[index]->GetTransform(), Money(Price(index))));
    core::GAFerrow::SendEvent("BusStopTeleport" + std::to_string(station));
}

Routine TeleportHolder::ShowJourney(const Transform& arrival, Money fare) {
    const Vec3 place = arrival.Position();
    const Quat turn = arrival.Rotation();
    constexpr float boarding = 0.3f;  // seconds until the screen hides the town
    co_await RealSeconds(boarding);
    if (auto* passenger = player::Player::Module<player::CharacterControllerMotor>()) {
        // In one frame: a save holds both or neither.
        core::PlayerDatabase::Instance()->UpdatePocketMoneyCount(-fare, true);
        passenger->Teleport(place, turn);
    }
    core::EventManager::GenerateCityAI_Action.Raise();
    co_await RealSeconds(journeyTime - boarding);
    portImage->Close();
    SetButtonsEnabled(true);
    core::OpenScreens::Close(this);
}

void TeleportHolder::SetButtonsEnabled(bool on) {
    for (const auto& button : interactiveButtons)
        if (button) button->SetInteractionEnabled(on);
}

}  // namespace world
