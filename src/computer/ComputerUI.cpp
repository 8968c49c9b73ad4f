#include "computer/ComputerUI.h"

#include "business/ShopUtility.h"
#include "core/record/PlayerDatabase.h"
#include "core/utility.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"
#include "office/GameSettings.h"
#include "ui/TutorialHighlighter.h"
#include "world/day/WorldManager.h"

namespace computer {

using namespace engine;

REGISTER_COMPONENT(DesktopButton)
REGISTER_COMPONENT(ComputerUI)

namespace {
constexpr int programsInARow = 8;
}

bool ComputerDesktop::IsUnlocked() const {
    const auto* player = core::PlayerDatabase::Instance();
    return level <= 0 || (player && player->level >= level);
}

void ComputerUI::WhenCreated() {
    ui::MobileInputListener::OnButtonPress.AddWhileEnabled(this, &ComputerUI::Touched);
    core::PlayerDatabase::OnLevelUp.AddWhileEnabled(this, &ComputerUI::RefreshDesktop);
    for (const Ref<Button>& exit : exitButtons) exit->onClick.Add(this, &ComputerUI::OpenMainScreen);
    leaveButton->onClick.Add(this, [this] { onLeave.Raise(); });
    SpawnDesktopButtons();
}

void ComputerUI::WhenEnabled() {
    if (auto* player = core::PlayerDatabase::Instance())
        player->UpdatedPocketMoneyEvent.Add(this, &ComputerUI::ShowMoney);
    ShowMoney();
}

void ComputerUI::WhenDisabled() {
    if (auto* player = core::PlayerDatabase::Instance()) player->UpdatedPocketMoneyEvent.RemoveAll(this);
}

void ComputerUI::EachFrame() {
    const auto* clock = world::WorldManager::Instance();
    if (!clock || clock->MinuteOfDay() == lastMinuts) return;
    lastMinuts = clock->MinuteOfDay();
    timeText->SetText(world::WorldManager::GetCurrentTimeByString(clock->M_Time.Hour, clock->M_Time.Minute));
}

void ComputerUI::ShowMoney() {
    const auto* player = core::PlayerDatabase::Instance();
    if (!player) return;
    for (const Ref<Label>& text : moneyTexts) text->SetText(FormatMoney(player->money));
    gemsText->SetText(core::GemsText(player->ferrowMoney));
}

// The desktop

void ComputerUI::SpawnDesktopButtons() {
    std::stable_sort(tabsData.begin(), tabsData.end(),
                     [](const ComputerDesktop& a, const ComputerDesktop& b) { return a.comingSoon < b.comingSoon; });
    for (std::size_t i = 0; i < tabsData.size(); ++i) {
        const ComputerDesktop& program = tabsData[i];
        auto& shown = Instantiate(*desktopButtonPrefab, &*desktopButtonSpawnParent).Need<DesktopButton>();
        shown.buttonTextMesh->SetText(program.label);
        shown.button->SetIcon(program.icon);
        shown.button->Need<ui::TutorialHighlighter>().hightLighterType = program.hightLighterType;
        shown.button->SetLacquer(program.lacquer);
        shown.comingSoon->SetActive(program.comingSoon);
        shown.levelInfo->SetActive(!program.comingSoon && program.level > 0);
        shown.button->SetInteractable(!program.comingSoon && program.level <= 0);
        shown.levelText->SetText(
            {"{level}: " + std::to_string(program.level), {{"level", Phrase::Entry("LinnetGeneralTable/Level")}}});
        shown.button->onClick.Add(this, [this, i] {
            OpenProgram(i);
            ui::TutorialGuide::TutorialGuideButtonOnClicked.Raise(tabsData[i].hightLighterType);
        });
        shown.Object().SetActive(program.isOnDesktop);
        desktopButtons.emplace_back(&shown);
    }
    const auto isSeen = [](const ComputerDesktop& program) { return program.isOnDesktop; };
    upperShelf->SetActive(std::count_if(tabsData.begin(), tabsData.end(), isSeen) > programsInARow);
}

void ComputerUI::RefreshDesktop() {
    const auto* player = core::PlayerDatabase::Instance();
    for (std::size_t i = 0; i < tabsData.size(); ++i) {
        const ComputerDesktop& program = tabsData[i];
        DesktopButton& shown = *desktopButtons[i];
        const int waiting = program.panel ? program.panel->GetNotifiyCount() : 0;
        shown.brifUI->SetActive(waiting > 0);
        shown.mailCountText->SetText(std::to_string(waiting));
        shown.brifUI->Need<Element>().SetWidth(waiting < 100 ? 36 : 50);
        if (shown.levelInfo->IsActive() && program.IsUnlocked()) {
            shown.button->SetInteractable(true);
            shown.levelInfo->SetActive(false);
        }
        if (!program.playAnimation) continue;
        Transform& tile = shown.button->GetTransform();
        Tweens::Stop(tile);
        tile.SetLocalScale(Vec3(1));
        if (program.stopAnimationAtThisLevel == 0 || (player && player->level < program.stopAnimationAtThisLevel))
            Tween::Scale(tile, {1.1f, 1.1f, 1}, 0.4f).SetLoops(-1, TweenLoop::BackAndForth).InRealTime();
    }
    dayText->SetText(business::ShopUtility::GetDaysName());
    lastMinuts = -1;  // the language may have changed
    UpdateWallPaper();
}

void ComputerUI::UpdateWallPaper() { office::GameSettings::ShowWallpaper(*wallPaperImage, isComputer); }

void ComputerUI::ShowChart(const core::ProductData& product, bool isBigBox) { chartUI->OpenChartUI(product, isBigBox); }

void ComputerUI::OpenComputer() {
    Object().SetActive(true);
    RefreshDesktop();
}

// Programs

void ComputerUI::OpenProgram(std::size_t index) {
    const ComputerDesktop& program = tabsData[index];
    for (const Ref<Label>& text : pageAdressTexts) text->SetText(program.adress);
    panelParent->SetActive(true);
    if (!program.doNotOpenTopInfo) CloseActiveTopBgAndDownBG(true, program.isFullScreenTopInfoUI);
    program.panel->OpenUI();
}

ComputerDesktop* ComputerUI::OpenProgramByName(const std::string& desktopName) {
    for (std::size_t i = 0; i < tabsData.size(); ++i)
        if (tabsData[i].desktopName == desktopName) {
            OpenProgram(i);
            return &tabsData[i];
        }
    return nullptr;
}

void ComputerUI::CloseActiveTopBgAndDownBG(bool active, bool isFullScreenTopInfoUI) {
    topBG->SetActive(active && !isFullScreenTopInfoUI);
    fullScreenTopInfoUI->SetActive(active && isFullScreenTopInfoUI);
}

void ComputerUI::CloseAllUI() {
    for (const ComputerDesktop& program : tabsData)
        if (program.panel) program.panel->CloseUI();
    panelParent->SetActive(false);
    CloseActiveTopBgAndDownBG(false, false);
}

void ComputerUI::OpenMainScreen() {
    CloseAllUI();
    RefreshDesktop();
}

void ComputerUI::Back() { AnyProgramIsOpen() ? OpenMainScreen() : onLeave.Raise(); }

void ComputerUI::Touched(ui::MobileInputTypes touched) {
    if (touched == ui::MobileInputTypes::Back) Back();
}

int ComputerUI::GetTotalNotifyCount() const {
    int count = 0;
    for (const ComputerDesktop& program : tabsData)
        if (program.panel && program.desktopName != "statistics")
            count += std::max(program.panel->GetNotifiyCount(), 0);
    return count;
}

}  // namespace computer
