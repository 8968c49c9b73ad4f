#pragma once

#include "computer/ComputerUI.h"
#include "core/Singletons.h"
#include "engine/input/InputAction.h"

namespace computer {

/// The tablet: the shop's computer wherever the player is. A key opens and closes it.
class TabletControllerPCX : public core::pinnacrest::Singleton<TabletControllerPCX> {
public:
    static inline engine::Event<> onTabletOpen, onTabletClose;

    engine::Ref<ComputerUI> computerUI;
    bool tabletOpen = false;

    void Open();
    void Close();
    void OpenInput();   // by the player: only with free hands
    void CloseInput();

protected:
    void WhenCreated() override;
    void WhenStarted() override;
    void EachFrame() override;

private:
    void Touched(ui::MobileInputTypes button);
    void ShowPrompt();
    bool CanOpen() const;
    bool CanClose() const;  // not under a screen of its own, nor when a program has left for another

    engine::Ref<engine::InputAction> tabletInput;

    BOOST_DESCRIBE_CLASS(TabletControllerPCX, (engine::Component), (computerUI, Open, Close), (), (tabletInput))
};

}  // namespace computer
