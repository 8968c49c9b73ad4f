#include "markets/BlackMarketNPC.h"

#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/time/Tween.h"

namespace markets {

using namespace engine;

REGISTER_COMPONENT(BlackMarketNPC)

namespace {

void StepTo(Transform& place, Animator& who) {
    constexpr float seconds = 0.6f;
    Tween::MoveLocal(who.GetTransform(), place.LocalPosition(), seconds);
    Tween::TurnLocal(who.GetTransform(), place.LocalRotation(), seconds);
}

}  // namespace

void BlackMarketNPC::StartPush() {
    ClearCreatePackages();
    unfolded->SetActive(false);
    folded->SetActive(true);
    StepTo(*pushingPlace, *trader);
    trader->SetBool("PushStart", true);
}

void BlackMarketNPC::StopPush() {
    trader->SetBool("PushStart", false);
    StepTo(*sellingPlace, *trader);
    folded->SetActive(false);
    unfolded->SetActive(true);
    Tween::Scale(unfolded->GetTransform(), Axis::Y, 1, 0.5f).SetFrom(0.2f).SetEase(Ease::OutBack);
}

void BlackMarketNPC::FillMarketPackage() {
    constexpr int row = 5;
    for (int i = 0; i < int(createPoints.size()); ++i) {
        Transform& pack = CreatePack(*createPoints[i], i % row == 0).GetTransform();
        Tween::Scale(pack, 1, 0.2f).SetFrom(0).SetEase(Ease::OutBack).SetDelay(float(i) * 0.05f);
    }
}

void BlackMarketNPC::EachFrame() {
    PackSeller::EachFrame();
    constexpr float degreesPerMetre = 159;
    const Vec3 place = GetTransform().Position();
    const float way = glm::distance(place, std::exchange(lastPlace, place));
    if (way == 0) return;
    for (const auto& wheel : wheels) wheel->Rotate({0, 0, way * degreesPerMetre});
}

void BlackMarketNPC::WhenTaken() {
    core::OpenScreens::Open(this, {.hud = core::Hud::TopBar, .back = [this] { LetGo(); }});
    haggling->StartNewGame(handCar->Car(), handCar->MarketPrice());
}

void BlackMarketNPC::LetGo() {
    const Pack pack = handCar;
    LeavePackage();
    pack->GoTo(*pack->home);
    pack->SetInteractionEnabled(true);
}

void BlackMarketNPC::LeavePackage() {
    PackSeller::LeavePackage();
    haggling->Close();
}

}  // namespace markets
