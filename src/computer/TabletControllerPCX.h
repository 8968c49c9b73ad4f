#pragma once

#include "computer/ComputerUI.h"
#include "engine/input/InputAction.h"

namespace computer {

/// The tablet: the shop's computer wherever the player is. A key opens and closes it.
class TabletControllerPCX : public engine::Component {
public:
    static TabletControllerPCX* Instance() { return instance; }
    static inline engine::Event<> onTabletOpen, onTabletClose;

    engine::Ref<ComputerUI> computerUI;
    bool tabletOpen = false;

    void Open();
    void Close();
    void OpenInput();   // by the player: only with free hands
    void CloseInput();  // unless a program has left for another screen

protected:
    void WhenCreated() override;
    void WhenEnabled() override;
    void EachFrame() override;
    void WhenDisabled() override;

private:
    void Touched(ui::MobileInputTypes button);
    void ShowPrompt();
    bool CanOpen() const;

    static inline engine::Ref<TabletControllerPCX> instance;
    engine::Ref<engine::InputAction> tabletInput;

    BOOST_DESCRIBE_CLASS(TabletControllerPCX, (engine::Component), (computerUI, Open, Close), (), (tabletInput))
};

}  // namespace computer
