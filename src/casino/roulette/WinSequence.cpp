#include "casino/roulette/WinSequence.h"

#include "casino/roulette/Wheel.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"

#include <algorithm>

namespace casino {

using namespace engine;

REGISTER_COMPONENT(WinSequence)

namespace {

const char* ColorOf(int number) {
    constexpr int redNumbers[] = {1, 3, 5, 7, 9, 12, 14, 16, 18, 19, 21, 23, 25, 27, 30, 32, 34, 36};
    if (number == 0 || number == Wheel::doubleZero) return "leaf";
    return std::find(std::begin(redNumbers), std::end(redNumbers), number) != std::end(redNumbers) ? "tomato"
                                                                                                   : "nightLine";
}

}  // namespace

void WinSequence::ShowResult(int result, int dollarsWon) {
    const std::string number = result == Wheel::doubleZero ? "00" : std::to_string(result);
    const ThemeColor color = ColorOf(result);
    resultPlate->Object().SetActive(true);
    resultPlate->SetColor(color);
    resultText->SetText(number);
    if (dollarsWon > 0) {
        winText->SetText(FormatDollars(dollarsWon));
        winPanel->SetActive(true);
        Tween::Call(*this, 2, [this] { winPanel->SetActive(false); });
    }

    historyContent->SetActive(true);
    Transform& history = historyContent->GetTransform();
    if (const Transform* before = history.Child(0)) {
        before->Need<Surface>().border.reset();
        before->Need<Surface>().borderColor.reset();
    }
    SceneObject& newest = Instantiate(*historyPrefab, &history);
    newest.GetTransform().SetAsFirstSibling();
    auto& plate = newest.Need<Surface>();
    plate.SetColor(color);
    plate.border = 3;
    plate.borderColor = "sun";
    newest.GetComponentInChildren<Label>(true)->SetText(number);
    if (const Transform* oldest = history.Child(historyLength)) World::Get().DestroyNow(&oldest->Object());
}

void WinSequence::HideResult() { resultPlate->Object().SetActive(false); }

}  // namespace casino
