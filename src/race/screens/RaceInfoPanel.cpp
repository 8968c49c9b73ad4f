#include "race/screens/RaceInfoPanel.h"

#include "collection/CarLook.h"
#include "core/catalogue/CarDataSO.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Material.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "race/RaceManager.h"
#include "race/table/CarController.h"
#include "race/table/RaceCameraController.h"
#include "race/table/RaceController.h"

namespace race {

using namespace engine;

REGISTER_COMPONENT(RaceInfoPanel)
REGISTER_COMPONENT(RaceFinishPanel)

namespace {

/// Of the start gate; there are three.
void Light(int lamp, float glow) { Material::Get(Text("race/lamp ", lamp)).SetGlow(glow); }

}  // namespace

// Laps

void RaceInfoPanel::OpenPanel(const RaceController& newRace) {
    race = &newRace;
    for (const Ref<CarController>& car : race->carControllerList) {
        const Racer& racer = car->isPlayerCar ? me : opponent;
        racer.name->SetText(car->carDataSO->CarName());
        racer.car->SetPicture(collection::CarLook::FromTheSide(car->carDataSO->specialId));
        racer.currentLapCountText->SetText("0");
        racer.totalLapCountText->SetText(Text("/ ", race->totalLapCount));
        racer.fillLaps->SetFill(0);
    }
    Object().SetActive(true);
}

void RaceInfoPanel::ClosePanel() {
    Object().SetActive(false);
    countDown->Object().SetActive(false);
    for (int i = 3; i > 0; --i) Light(i, 0);
    if (race) race->raceCameraController->BackToChair();
    race = nullptr;
}

void RaceInfoPanel::UpdateLapCount(const CarController& car) {
    if (!race) return;
    const Racer& racer = car.isPlayerCar ? me : opponent;
    racer.currentLapCountText->SetText(std::to_string(std::max(0, car.LapCount())));
    Tween::Scale(racer.currentLapCountText->GetTransform(), 1.25f, 0.15f).SetLoops(2, TweenLoop::BackAndForth);
    if (car.isPlayerCar) Sound::Play("race/lap");
    if (car.LapCount() >= race->totalLapCount) return;
    const float share = static_cast<float>(car.LapCount()) / static_cast<float>(race->totalLapCount);
    Tweens::Stop(*racer.fillLaps);
    Tween::Fill(*racer.fillLaps, Clamp01(share), 1).SetEase(Ease::Linear);
}

void RaceInfoPanel::LateFrame() {
    if (!race || race->carControllerList.size() < 2) return;
    const bool leads = race->carControllerList[0]->trackDistance > race->carControllerList[1]->trackDistance;
    playerPositionText->SetText(leads ? "1" : "2");
    if (nextCamera->WasStarted() && Time::scale > 0) race->raceCameraController->NextCamera();
}

// Countdown

Routine RaceInfoPanel::Count(Phrase words, std::string color, bool goes) {
    constexpr float small = 2 / 3.0f;
    countDownText->SetText(words);
    countDown->SetSize({std::max(230.0f, countDownText->PreferredWidth() + 120), 230});
    countDownText->SetColor(Theme::GetColor(color));
    Sound::Play(goes ? "race/start" : "race/countdown");
    Tween::Scale(countDown->GetTransform(), 1, 0.5f).SetFrom(small).SetEase(goes ? Ease::OutElastic : Ease::OutBack);
    Tween::Fade(*countDownGroup, 1, 0.3f).SetFrom(0);
    co_await Seconds(0.7f);
    Tween::Fade(*countDownGroup, 0, 0.3f);
    co_await Seconds(0.3f);
}

Routine RaceInfoPanel::CountDown() {
    const char* colors[] = {"tomato", "sky", "sun"};
    countDown->Object().SetActive(true);
    for (int i = 3; i > 0; --i) {
        Light(i, 1);
        co_await Count(std::to_string(i), colors[3 - i]);
    }
    co_await Count(Phrase::Entry("RaceTable/go"), "leaf", true);
    countDown->Object().SetActive(false);
}

// The end

void RaceFinishPanel::WhenCreated() {
    // The rival stays until it is gone.
    button->onClick.Add(this, [this] { Need<PanelMotion>().Close(); });
    Need<PanelMotion>().onClosed.Add(this, [] { RaceManager::Instance()->raceController->RaceFinishSelectButton(); });
}

void RaceFinishPanel::Show(bool playerWin, bool isClose, const std::string& carName) {
    title->SetEntry(playerWin ? "RaceTable/won" : isClose ? "RaceTable/lost" : "RaceTable/lostFar");
    title->SetColor(Theme::GetColor(playerWin ? "sun" : "cream"));
    words->SetText(Phrase::Entry(playerWin ? "RaceTable/wonCar" : "RaceTable/lostCar", {{"car", carName}}));
    button->SetEntry(playerWin ? "RaceTable/ButtonPlayerWin" : "RaceTable/ButtonPlayerLose");
    button->SetLacquer(playerWin ? "leaf" : "tomato");
    Need<PanelMotion>().Open();
}

}  // namespace race
