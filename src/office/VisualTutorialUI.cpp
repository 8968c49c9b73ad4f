#include "office/VisualTutorialUI.h"

#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/time/Tween.h"

namespace office {

using namespace engine;
using core::OpenScreens;
using core::TutorialData;

REGISTER_COMPONENT(VisualTutorialUI)

static bool* Read(VisualTutorialType type) {
    static constexpr bool TutorialData::*flags[] = {
        &TutorialData::bagajVisualTutorialCompleted,      &TutorialData::esyaVisualTutorialCompleted,
        &TutorialData::evVisualTutorialCompleted,         &TutorialData::garajVisualTutorialCompleted,
        &TutorialData::evKiralamaVisualTutorialCompleted, &TutorialData::temizlikVisualTutorialCompleted,
        &TutorialData::yukiiVisualTutorialCompleted};
    auto* record = core::PlayerDatabase::Instance();
    return record ? &(record->tutorialData.*flags[static_cast<int>(type)]) : nullptr;
}

void VisualTutorialUI::OpenFirstTime(VisualTutorialType type) {
    if (const bool* read = Read(type); read && !*read) OpenUI(type);
}

void VisualTutorialUI::OpenUI(VisualTutorialType type) {
    if (std::exchange(isActiveSafe, true)) return;
    visualTutorialType = type;
    const int number = static_cast<int>(type);
    page.Image1->SetPicture(tutorialImages.at(2 * number));
    page.Image2->SetPicture(tutorialImages.at(2 * number + 1));
    page.tutorialHeaderText->SetEntry("VisualTutorialTable/TutorialHeader_" + std::to_string(number));
    page.tutorialText->SetEntry("VisualTutorialTable/TutorialText_" + std::to_string(number));
    OpenScreens::Open(this, {.freeze = true, .hud = core::Hud::None, .back = [this] { Close(); }});
    parent->SetActive(true);
    Tweens::Stop(*page.canvasGroup);
    page.canvasGroup->SetAlpha(0);
    Tween::Fade(*page.canvasGroup, 1, 1).InRealTime();
}

void VisualTutorialUI::Close() {
    if (!std::exchange(isActiveSafe, false)) return;
    parent->SetActive(false);
    OpenScreens::Close(this);
    if (bool* read = Read(visualTutorialType)) *read = true;
    if (visualTutorialType == VisualTutorialType::Esya) OpenUI(VisualTutorialType::Yukii);
}

}  // namespace office
