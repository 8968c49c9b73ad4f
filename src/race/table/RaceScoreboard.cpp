#include "race/table/RaceScoreboard.h"

#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"

#include <algorithm>

namespace race {

using namespace engine;

REGISTER_COMPONENT(RaceScoreboard)
REGISTER_COMPONENT(RaceRewardSign)

void RaceScoreboard::ShowLaps(bool isFirstCar, int laps) {
    for (const auto& text : isFirstCar ? firstLaps : secondLaps)
        text->SetText(std::to_string(std::max(0, laps)));  // turned back over the start
}

void RaceScoreboard::ShowSeconds(int seconds) {
    ShowSeconds(true);
    for (const auto& text : betCountdownTexts) text->SetText(std::to_string(seconds));
}
void RaceScoreboard::HideSeconds() { ShowSeconds(false); }

void RaceScoreboard::ShowSeconds(bool on) {
    for (const auto& laps : lapsParents) laps->SetActive(!on);
    for (const auto& text : betCountdownTexts) text->Object().SetActive(on);
}

void RaceRewardSign::Rise(Money amount) {
    constexpr float from = 1.3f, to = 1.6f;  // metres above the floor
    rewardPriceText->SetText("+" + FormatMoney(amount));
    Object().SetActive(true);
    Tweens::Stop(*this);
    Transform& place = GetTransform();
    place.SetLocalPosition({0, from, 0});
    const auto start = [this](Tween tween) { tween.SetEase(Ease::OutSine).SetTarget(*this); };
    start(Tween::Scale(place, 1, 0.3f).SetFrom(0));
    start(Tween::MoveLocal(place, Axis::Y, to, 2));
    start(Tween::Fade(*group, 1, 0.5f).SetFrom(0));
    Tween::Call(*this, 2, [this] { Object().SetActive(false); }).InRealTime();
}

}  // namespace race
