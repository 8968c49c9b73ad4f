#include "office/cleaning/RycleRing.h"

#include "business/Night.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"
#include "engine/ui/PanelMotion.h"

namespace office {

using namespace engine;
using core::OpenScreens;

REGISTER_COMPONENT(PieceRing)
REGISTER_COMPONENT(RycleRing)

void PieceRing::Select() {
    highlight->SetActive(true);
    Tween::Scale(GetTransform(), 1.15f, 0.2f);
}

void PieceRing::DeSelect() {
    highlight->SetActive(false);
    Tween::Scale(GetTransform(), 1, 0.2f);
}

void RycleRing::Open() {
    pointerMoved = false;
    HighlightActiveElement(-1);
    Need<PanelMotion>().Open();
    OpenScreens::Open(this, {.hud = core::Hud::TopBar, .back = [this] { Close(); }});
}

void RycleRing::Close() {
    OpenScreens::Close(this);
    Need<PanelMotion>().Close();
}

void RycleRing::WhenCreated() { business::Night::OnDailyReportOpen.AddWhileEnabled(this, &RycleRing::Close); }

void RycleRing::WhenDisabled() { OpenScreens::Close(this); }

int RycleRing::GetActiveElement() const {
    const auto& element = Element::Of(Object());
    const Vec2 way = element.FromScreen(Input::PointerPosition()) - element.Size() / 2.0f;
    if (glm::length(way) < middle || ringPieces.empty()) return -1;
    const float angle = std::fmod(glm::degrees(std::atan2(way.y, way.x)) + 360.0f, 360.0f);
    const int count = static_cast<int>(ringPieces.size());
    return std::min(static_cast<int>(angle / (360.0f / static_cast<float>(count))), count - 1);
}

void RycleRing::HighlightActiveElement(int activeElement) {
    selection = activeElement;
    chosenName->SetText(Phrase::Entry("OfficeCleaning/whereTo"));
    for (int i = 0; i < static_cast<int>(ringPieces.size()); ++i) {
        if (i != activeElement) ringPieces[i]->DeSelect();
        else {
            ringPieces[i]->Select();
            chosenName->SetText(ringPieces[i]->itemName);
        }
    }
}

void RycleRing::EachFrame() {
    if (OpenScreens::Topmost() != this) return;
    pointerMoved = pointerMoved || Input::PointerMovement() != Vec2(0);
    const int active = pointerMoved ? GetActiveElement() : -1;
    if (active != selection) {
        HighlightActiveElement(active);
        if (active >= 0) Sound::Play("ui/hover");
    }
    if (active < 0 || !Input::WentDown(Key::Mouse0)) return;
    Close();
    onChosen.Raise(active);
}

}  // namespace office
