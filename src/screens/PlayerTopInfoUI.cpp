#include "screens/PlayerTopInfoUI.h"

#include "core/EventManager.h"
#include "core/record/PlayerDatabase.h"
#include "core/utility.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/text/Texts.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "engine/ui/Theme.h"
#include "world/day/SeasonManager.h"
#include "world/day/WorldManager.h"

namespace screens {

using namespace engine;
using core::PlayerDatabase;

REGISTER_COMPONENT(PlayerTopInfoUI)

namespace {

void Write(const Ref<Label>& where, const std::string& text) {
    if (where) where->SetText(text);
}

/// A sum that has changed jumps, in the colour of gain or loss.
void Flash(Label& sum, int amount) {
    Tweens::Stop(sum.Object());
    sum.GetTransform().SetLocalScale(Vec3(1));
    sum.SetColor(Theme::GetColor(amount < 0 ? "meaning.night.loss" : "meaning.night.gain"));
    Tween::PunchScale(sum.GetTransform(), Vec3(0.12f), 0.5f, 4).InRealTime();
    Tween::Call(sum, 1.25f, [&sum] { sum.SetColor(Theme::GetColor("cream")); }).InRealTime();
}

void FadeTo(Group& part, float alpha, float seconds) {
    Tweens::Stop(part);
    Tween::Fade(part, alpha, seconds).SetEase(Ease::InOutSine);
}

}  // namespace

void PlayerTopInfoUI::OnAttachment() {
    core::EventManager::OnPlayerDatabaseLoad.Add(this, &PlayerTopInfoUI::Listen);
    core::EventManager::ActiveTopInfoUI.Add(this, &PlayerTopInfoUI::OpenUI);
    core::EventManager::CloseTopInfoUI.Add(this, &PlayerTopInfoUI::CloseUI);
    PlayerDatabase::AddedNewSkillPoint.Add(this,
                                           [this](int value, std::optional<Color>) { AddedNewSkillPoint(value); });
    world::WorldManager::OnNextDayStarted.Add(this, &PlayerTopInfoUI::UpdateDay);
    world::SeasonManager::OnSeasonLoaded.Add(this, &PlayerTopInfoUI::UpdateSeasonUI);
    world::SeasonManager::OnNextSeasonStarted.Add(this, &PlayerTopInfoUI::UpdateSeasonUI);
    Texts::languageChanged.Add(this, [this] {
        UpdateLevelText();
        UpdateDay();
    });
    Listen();
}

void PlayerTopInfoUI::WhenDestroyed() {
    core::EventManager::OnPlayerDatabaseLoad.RemoveAll(this);
    core::EventManager::ActiveTopInfoUI.RemoveAll(this);
    core::EventManager::CloseTopInfoUI.RemoveAll(this);
    PlayerDatabase::AddedNewSkillPoint.RemoveAll(this);
    world::WorldManager::OnNextDayStarted.RemoveAll(this);
    world::SeasonManager::OnSeasonLoaded.RemoveAll(this);
    world::SeasonManager::OnNextSeasonStarted.RemoveAll(this);
    Texts::languageChanged.RemoveAll(this);
}

/// A loaded game brings a record of its own.
void PlayerTopInfoUI::Listen() {
    if (PlayerDatabase* record = PlayerDatabase::Instance()) {
        record->UpdatedPocketMoneyEvent.RemoveAll(this);
        record->UpdatedFerrowMoneyEvent.RemoveAll(this);
        record->UpdatedPocketMoneyEvent.Add(this, &PlayerTopInfoUI::OnMoneyChanged);
        record->UpdatedFerrowMoneyEvent.Add(this, &PlayerTopInfoUI::OnFerrowMoneyChanged);
        Write(priceText, FormatMoney(record->money));
        Write(ferrowMoneyText, core::GemsText(record->ferrowMoney));
    }
    UpdateLevelText();
    UpdateDay();
    UpdateSeasonUI();
}

void PlayerTopInfoUI::OnMoneyChanged(bool playSound, int amount) {
    const PlayerDatabase* record = PlayerDatabase::Instance();
    if (!record || !priceText) return;
    Write(priceText, FormatMoney(record->money));
    if (playSound) Sound::Play(amount < 0 ? "till/coin" : "till/money");
    Flash(*priceText, amount);
}

void PlayerTopInfoUI::OnFerrowMoneyChanged(bool playSound, int amount) {
    const PlayerDatabase* record = PlayerDatabase::Instance();
    if (!record || !ferrowMoneyText) return;
    Write(ferrowMoneyText, core::GemsText(record->ferrowMoney));
    if (playSound) Sound::Play("till/coin");
    Flash(*ferrowMoneyText, amount);
}

void PlayerTopInfoUI::UpdateLevelText() {
    const PlayerDatabase* record = PlayerDatabase::Instance();
    if (!record) return;
    Tweens::Stop(*this);
    Write(levelText, Texts::Get("LinnetGeneralTable", "Level") + " " + std::to_string(record->level));
    if (skillPointText) {  // as wide as it gets on this level, so that nothing moves or wraps meanwhile
        ShowSkillPoint(record->nextLevelSkillPoint);
        Element::Of(skillPointText->Object()).SetWidth(skillPointText->PreferredWidth());
    }
    ShowSkillPoint(record->skillPoint);
}

void PlayerTopInfoUI::ShowSkillPoint(int value) {
    const PlayerDatabase* record = PlayerDatabase::Instance();
    if (!record) return;
    lastSkillPoint = value;
    Write(skillPointText, std::to_string(value) + " / " + std::to_string(record->nextLevelSkillPoint) + " XP");
    if (levelRing) levelRing->SetFill(static_cast<float>(value) / static_cast<float>(record->nextLevelSkillPoint));
}

/// The new experience floats up by itself, while ring and number run to where they have come.
void PlayerTopInfoUI::AddedNewSkillPoint(int value) {
    int from = lastSkillPoint;
    UpdateLevelText();
    const int to = lastSkillPoint;
    if (value > 0 && from > to) from = 0;  // a new level
    ShowSkillPoint(from);
    constexpr float later = 0.35f;  // after the money
    if (value > 0) Tween::Call(*this, later, [] { Sound::Play("ui/experience"); }).InRealTime();
    Tween::Count(*this, from, to, 0.8f, [this](int now) { ShowSkillPoint(now); })
        .SetDelay(later)
        .SetEase(Ease::InOutSine)
        .InRealTime();
    ShowSkillPointAnimaation(value);
}

void PlayerTopInfoUI::ShowSkillPointAnimaation(int value) {
    if (addedSkillPointAnimTexts.empty()) return;
    SceneObject& gain = *addedSkillPointAnimTexts[currentAnimTextIndex];
    currentAnimTextIndex = (currentAnimTextIndex + 1) % addedSkillPointAnimTexts.size();
    Tweens::Stop(gain);
    Label& label = *gain.GetComponentInChildren<Label>(true);
    label.SetText((value > 0 ? "+" : "") + std::to_string(value) + " XP");
    label.SetColor(Theme::GetColor(value > 0 ? "meaning.night.experience" : "meaning.night.loss"));
    Element& place = gain.Need<Element>();
    Group& group = gain.Need<Group>();
    place.SetPosition({0, -90});
    group.SetAlpha(1);
    gain.GetTransform().SetLocalScale(Vec3(0));
    gain.SetActive(true);
    Tween::Scale(gain.GetTransform(), 1, 0.3f).SetDelay(0.3f).SetEase(Ease::OutBack);
    Tween::Move(place, Axis::Y, -65, 1.3f).SetEase(Ease::OutSine);
    Tween::Fade(group, 0, 0.5f).SetDelay(1.5f).WhenDone(&gain, [&gain] { gain.SetActive(false); });
}

void PlayerTopInfoUI::DisableBoxCountUI() { FadeTo(*openableBoxCountInfoUIParent, 0, 0.3f); }
void PlayerTopInfoUI::ActiveBoxCountUI() { FadeTo(*openableBoxCountInfoUIParent, 1, 1); }
void PlayerTopInfoUI::DisableRightUpButtons() { FadeTo(*rightUpButtonsParent, 0, 0.3f); }
void PlayerTopInfoUI::ActiveRightUpButtons() { FadeTo(*rightUpButtonsParent, 1, 1); }

void PlayerTopInfoUI::UpdateDay() {
    const auto* clock = world::WorldManager::Instance();
    if (clock) Write(dayText, Texts::Get("General", "Days") + " " + std::to_string(clock->totalDays));
    Write(currentDayText, Texts::Get("DaysTable", "Short" + std::to_string(world::WorldManager::GetDaysID())));
    lastMinuts = -1;
}

void PlayerTopInfoUI::UpdateSeasonUI() {
    const auto* seasons = world::SeasonManager::Instance();
    if (!seasons || !seasonTypeIconImage) return;
    const bool isWinter = seasons->seasonData.currentSeason == world::SeasonType::Winter;
    seasonTypeIconImage->Object().SetActive(seasons->seasonActive);
    seasonTypeIconImage->SetPicture(isWinter ? "icon:snow" : "icon:sun");
    seasonTypeIconImage->plate = isWinter ? "sky" : "sun";
}

void PlayerTopInfoUI::OnInterfaceUpdate() {
    const auto* clock = world::WorldManager::Instance();
    if (!clock || clock->MinuteOfDay() == lastMinuts) return;
    lastMinuts = clock->MinuteOfDay();
    Write(timeText, world::WorldManager::GetCurrentTimeByString(clock->M_Time.Hour, clock->M_Time.Minute));
}

}  // namespace screens
