#pragma once

#include "computer/programs/Chart.h"
#include "engine/data/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"
#include "ui/ComputerWindowTab.h"
#include "ui/MobileInputListener.h"
#include "ui/TutorialGuide.h"

namespace computer {

/// A program as the desktop shows it.
struct ComputerDesktop {
    std::string desktopName;  // for OpenProgramByName
    engine::TextEntry label;
    std::string icon, lacquer = "milk";  // of its button
    std::string adress;                  // in the bar while it is open; not translated
    engine::Ref<ui::ComputerWindowTab> panel;
    bool isOnDesktop = true;             // else only other programs open it
    int level = 0;                       // of the player, from which on it can be opened
    bool comingSoon = false;             // shown, but never opened
    bool isFullScreenTopInfoUI = false;  // leaves room in the bar for its own tabs
    bool doNotOpenTopInfo = false;       // has a bar of its own
    bool playAnimation = false;          // its button swells to be noticed,
    int stopAnimationAtThisLevel = 0;    // until the player has this level; 0: always
    ui::HightLighterType hightLighterType = ui::HightLighterType::None;

    bool IsUnlocked() const;

    BOOST_DESCRIBE_CLASS(ComputerDesktop, (),
                         (desktopName, label, icon, lacquer, adress, panel, isOnDesktop, level, comingSoon,
                          isFullScreenTopInfoUI, doNotOpenTopInfo, playAnimation, stopAnimationAtThisLevel,
                          hightLighterType),
                         (), ())
};

/// A program's button on the desktop.
class DesktopButton : public engine::Component {
public:
    engine::Ref<engine::Button> button;
    engine::Ref<engine::Label> buttonTextMesh, mailCountText, levelText;
    engine::Ref<engine::SceneObject> brifUI;     // how many things wait there
    engine::Ref<engine::SceneObject> levelInfo;  // from which level on it can be opened
    engine::Ref<engine::SceneObject> comingSoon;

private:
    BOOST_DESCRIBE_CLASS(DesktopButton, (engine::Component),
                         (button, buttonTextMesh, mailCountText, levelText, brifUI, levelInfo, comingSoon), (), ())
};

/// The screen of the shop's computer, and of the tablet: a desktop with programs, and the program that is open. Each
/// program is a ComputerWindowTab below "Open program", and an entry of `tabsData` in ui/computer/computer.json.
class ComputerUI : public engine::Component {
public:
    std::vector<ComputerDesktop> tabsData;
    bool isComputer = false;     // in the shop; else the tablet
    bool StopExitInput = false;  // a program has left for another screen and will come back
    /// The exit on the empty desktop.
    engine::Event<> onLeave;

    void OpenComputer();
    void RefreshDesktop();
    /// The entry, or null and nothing opens when there is none of this name.
    ComputerDesktop* OpenProgramByName(const std::string& desktopName);
    void OpenMainScreen();  // back to the desktop
    void CloseAllUI();
    bool AnyProgramIsOpen() const { return panelParent->IsActive(); }
    /// One step back: from a program to the desktop, from the desktop away.
    void Back();
    int GetTotalNotifyCount() const;

    void UpdateWallPaper();
    /// What a pack has cost lately.
    void ShowChart(const core::ProductData& product, bool isBigBox);

protected:
    void WhenCreated() override;
    void WhenEnabled() override;
    void EachFrame() override;
    void WhenDisabled() override;

private:
    void SpawnDesktopButtons();
    void OpenProgram(std::size_t index);
    void CloseActiveTopBgAndDownBG(bool active, bool isFullScreenTopInfoUI);
    void ShowMoney();
    void Touched(ui::MobileInputTypes touched);

    engine::Ref<engine::Template> desktopButtonPrefab;
    engine::Ref<engine::Transform> desktopButtonSpawnParent;
    engine::Ref<engine::SceneObject> panelParent;                 // holds the programs while one is open
    engine::Ref<engine::SceneObject> topBG, fullScreenTopInfoUI;  // the bar, without and with room for tabs
    std::vector<engine::Ref<engine::Label>> pageAdressTexts, moneyTexts;
    engine::Ref<engine::Label> gemsText;
    std::vector<engine::Ref<engine::Button>> exitButtons;
    engine::Ref<engine::Button> leaveButton;
    engine::Ref<engine::Label> dayText, timeText;
    engine::Ref<engine::UiImage> wallPaperImage;
    engine::Ref<Chart> chartUI;
    engine::Ref<engine::SceneObject> upperShelf;  // for a second row of programs
    std::vector<engine::Ref<DesktopButton>> desktopButtons;
    int lastMinuts = -1;

    BOOST_DESCRIBE_CLASS(ComputerUI, (engine::Component), (tabsData, isComputer, OpenMainScreen), (),
                         (desktopButtonPrefab, desktopButtonSpawnParent, panelParent, topBG, fullScreenTopInfoUI,
                          pageAdressTexts, moneyTexts, gemsText, exitButtons, leaveButton, dayText, timeText,
                          wallPaperImage, chartUI, upperShelf))
};

}  // namespace computer
