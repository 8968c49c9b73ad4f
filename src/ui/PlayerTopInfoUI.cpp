/*
 * Keeps the player's money, gems, level, day and time on the screen. Events bring the changes of
 * all but the time, which OnInterfaceUpdate reads from the world's clock. Listen joins the events
 * of the current player record and writes everything afresh; it runs on attachment and again after
 * each load, since the record may then be another.
 */
#include "ui/PlayerTopInfoUI.h"

#include "core/EventManager.h"
#include "core/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/text/Texts.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressRing.h"
#include "engine/ui/Theme.h"
#include "world/WorldManager.h"

namespace ui {

using namespace engine;
using core::PlayerDatabase;

REGISTER_COMPONENT(PlayerTopInfoUI)

namespace {

// An empty reference is passed over, so a layout may leave texts out; one that is set must have a
// Label.
void Write(const Ref<SceneObject>& where, const std::string& text) {
    if (where) where->GetComponent<Label>()->SetText(text);
}

}  // namespace

std::string PlayerTopInfoUI::MoneyText(Money money) {
    // N2 groups the thousands and F2 doesn't, so grouping begins above 10000.
    return "$" + FormatNumber(money.ToDouble(), money > Money(10000) ? "N2" : "F2");
}

std::string PlayerTopInfoUI::GemsText(Money gems) { return FormatNumber(gems.ToDouble(), "N0", culture::turkey); }

std::string PlayerTopInfoUI::GetCurrentTimeByString(int hour, int minute) {
    // From 21 on the minutes stay at 0: 21:40 reads 09:00 pm.
    if (hour >= 21) minute = 0;
    // Hours 0 and 12 both read 12: 0:05 gives 12:05 am, 12:05 gives 12:05 pm, and 15:30 gives
    // 03:30 pm.
    const int shown = hour % 12 == 0 ? 12 : hour % 12;
    return FormatNumber(shown, "00") + ":" + FormatNumber(minute, "00") + (hour > 11 ? " pm" : " am");
}

void PlayerTopInfoUI::OnAttachment() {
    core::EventManager::OnPlayerDatabaseLoad.Add(this, &PlayerTopInfoUI::Listen);
    core::EventManager::ActiveTopInfoUI.Add(this, &PlayerTopInfoUI::OpenUI);
    core::EventManager::CloseTopInfoUI.Add(this, &PlayerTopInfoUI::CloseUI);
    PlayerDatabase::AddedNewSkillPoint.Add(this, [this](int, std::optional<Color>) { UpdateLevelText(); });
    world::WorldManager::OnNextDayStarted.Add(this, &PlayerTopInfoUI::UpdateDay);
    Texts::languageChanged.Add(this, [this] {
        UpdateLevelText();
        UpdateDay();
    });
    // For a record that is there already and whose loading was announced before this listened.
    Listen();
}

// The counterpart of OnAttachment: an event joined there has to be left here.
void PlayerTopInfoUI::WhenDestroyed() {
    core::EventManager::OnPlayerDatabaseLoad.RemoveAll(this);
    core::EventManager::ActiveTopInfoUI.RemoveAll(this);
    core::EventManager::CloseTopInfoUI.RemoveAll(this);
    PlayerDatabase::AddedNewSkillPoint.RemoveAll(this);
    world::WorldManager::OnNextDayStarted.RemoveAll(this);
    Texts::languageChanged.RemoveAll(this);
}

/// A loaded game brings a record of its own.
void PlayerTopInfoUI::Listen() {
    if (PlayerDatabase* record = PlayerDatabase::Instance()) {
        // Listen can meet the same record twice; without leaving first, each change would be
        // handled twice.
        record->UpdatedPocketMoneyEvent.RemoveAll(this);
        record->UpdatedFerrowMoneyEvent.RemoveAll(this);
        record->UpdatedPocketMoneyEvent.Add(this, &PlayerTopInfoUI::OnMoneyChanged);
        record->UpdatedFerrowMoneyEvent.Add(this, [this](bool, int) {
            // Asks for the record anew, as a later load may have replaced the one that was joined.
            if (const auto* now = PlayerDatabase::Instance()) Write(ferrowMoneyText, GemsText(now->ferrowMoney));
        });
        Write(priceText, MoneyText(record->money));
        Write(ferrowMoneyText, GemsText(record->ferrowMoney));
    }
    UpdateLevelText();
    UpdateDay();
}

void PlayerTopInfoUI::OnMoneyChanged(bool playSound, int amount) {
    const PlayerDatabase* record = PlayerDatabase::Instance();
    if (!record || !priceText) return;
    Write(priceText, MoneyText(record->money));
    if (playSound) Sound::Play(amount < 0 ? "till/coin" : "till/money");
    auto& label = *priceText->GetComponent<Label>();
    // An amount of 0 counts as a gain, here as for the sound.
    label.SetColor(Theme::GetColor(amount < 0 ? "meaning.night.loss" : "meaning.night.gain"));
    // OnInterfaceUpdate takes the colour back after this time; another change before then prolongs
    // it.
    moneyColoredUntil = Time::realNow + 1.25;
    // A punch that is still running is stopped and its scale undone, or the next would start from
    // a size caught midway.
    Tweens::Stop(priceText->GetTransform());
    priceText->GetTransform().SetLocalScale(Vec3(1));
    Tween::PunchScale(priceText->GetTransform(), Vec3(0.12f), 0.5f, 4).InRealTime();
}

void PlayerTopInfoUI::UpdateLevelText() {
    const PlayerDatabase* record = PlayerDatabase::Instance();
    if (!record) return;
    Write(levelText, Texts::Get("LinnetGeneralTable", "Level") + " " + std::to_string(record->level));
    Write(skillPointText,
          std::to_string(record->skillPoint) + " / " + std::to_string(record->nextLevelSkillPoint) + " XP");
    // Divided as floats: 30 of 120 fills 0.25, where whole numbers would give 0.
    if (levelRing)
        levelRing->GetComponent<ProgressRing>()->SetFill(static_cast<float>(record->skillPoint) /
                                                         static_cast<float>(record->nextLevelSkillPoint));
}

void PlayerTopInfoUI::UpdateDay() {
    const auto* clock = world::WorldManager::Instance();
    if (clock) Write(dayText, Texts::Get("General", "Days") + " " + std::to_string(clock->totalDays));
    // No minute equals -1, so the next interface update writes the time again.
    lastMinuts = -1;
}

void PlayerTopInfoUI::OnInterfaceUpdate() {
    if (moneyColoredUntil > 0 && Time::realNow > moneyColoredUntil) {
        // Marks the colour as taken back, so this happens once for a change and not in every
        // update.
        moneyColoredUntil = -1;
        priceText->GetComponent<Label>()->SetColor(Theme::GetColor("cream"));
    }
    const auto* clock = world::WorldManager::Instance();
    // The text is made anew only when the minute has changed.
    if (!clock || clock->M_Time.Minute == lastMinuts) return;
    lastMinuts = clock->M_Time.Minute;
    Write(timeText, GetCurrentTimeByString(clock->M_Time.Hour, clock->M_Time.Minute));
}

}  // namespace ui
