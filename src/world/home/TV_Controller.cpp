#include "world/home/TV_Controller.h"

#include "core/EventManager.h"
#include "core/GAFerrow.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/log.h"
#include "engine/data/Template.h"
#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Model.h"
#include "engine/input/Input.h"
#include "engine/physics/physics.h"
#include "engine/sound/Mixer.h"
#include "world/home/Dvd_Controller.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(TV_Controller)

namespace {

constexpr float sittingDownTime = 1.1f;  // seconds
constexpr float flightGap = 0.05f;       // seconds between one film and the next
constexpr const char* screen = "television screen";

}  // namespace

void TV_Controller::WhenStarted() {
    Interactable::WhenStarted();
    for (Transform* child : dvdListParent->Children())
        if (auto* dvd = child->GetComponent<Dvd_Controller>()) Dvd_List.emplace_back(dvd);
    for (Transform* child : dvdPositionsParent->Children()) Dvd_Positions.emplace_back(child);
    if (Dvd_Positions.size() >= Dvd_List.size()) return;
    LogWarning(Object().Path(), " has ", Dvd_List.size(), " films but only ", Dvd_Positions.size(), " places for them");
    Dvd_List.resize(Dvd_Positions.size());
}

// Choosing a film

void TV_Controller::OnSeated() {
    core::EventManager::tvScreenEnter.Raise();
    sittingDown = StartRoutine(ShowFilms());
}

Routine TV_Controller::ShowFilms() {
    co_await Seconds(sittingDownTime);
    Dvds_MoveDvdSelectPosition();
    m_TvOpened = true;
    canvasExit->SetActive(true);
}

void TV_Controller::Dvds_MoveDvdSelectPosition() {
    lastHitDVD = nullptr;
    for (std::size_t i = 0; i < Dvd_List.size(); ++i)
        Dvd_List[i]->ComeToSelection(*Dvd_Positions[i], static_cast<float>(i) * flightGap);
}

void TV_Controller::EachFrame() {
    const Camera* eye = m_TvOpened ? Camera::Main() : nullptr;
    if (!eye) return;
    const auto hit = Physics::Raycast(eye->ScreenRay(Input::PointerPosition()), 100, dvdLayer, Triggers::Without);
    if (!hit) return;
    auto* dvd = hit->collider->GetComponent<Dvd_Controller>();
    if (dvd && dvd != lastHitDVD) {
        dvd->RayEnter();
        if (lastHitDVD) lastHitDVD->RayExit();
        lastHitDVD = dvd;
    }
    if (lastHitDVD && Input::WentDown(Key::Mouse0)) lastHitDVD->SelectDVD();
}

// Watching it

void TV_Controller::SelectedDVD(const Template& newFilm) {
    Dvds_MoveDefaultPosition();
    StopFilm();
    meshRenderer->SetMaterial(meshRenderer->FindSlot(screen), glowingScreen);
    film = &Instantiate(newFilm, &videoCanvas->GetTransform());
    videoCanvas->SetActive(true);
    Mixer::Blend("television", 0.5f);
    auto* player = film->GetComponent<ClipPlayer>();
    if (!player) {
        LogError(film->Path(), " is no film: it has no ClipPlayer");
        return Close();
    }
    player->onEnd.Add(this, &TV_Controller::VideoEnd);
    player->Play("Film");
    core::GAFerrow::SendEvent("WatchedTV");
}

void TV_Controller::Dvds_MoveDefaultPosition() {
    for (std::size_t i = 0; i < Dvd_List.size(); ++i) Dvd_List[i]->LeaveSelection(static_cast<float>(i) * flightGap);
}

void TV_Controller::StopFilm() {
    if (!film) return;
    Destroy(film.Get());
    film = nullptr;
    meshRenderer->SetMaterial(meshRenderer->FindSlot(screen), nullptr);
    videoCanvas->SetActive(false);
    Mixer::Blend("normal", 0.5f);
}

void TV_Controller::VideoEnd() {
    Close();
    core::EventManager::tvScreenExit.Raise();
}

void TV_Controller::OnLeft() {
    sittingDown.Stop();
    m_TvOpened = false;
    for (const auto& dvd : Dvd_List) dvd->ReturnAtOnce();
    StopFilm();
    if (canvasExit) canvasExit->SetActive(false);
}

}  // namespace world
