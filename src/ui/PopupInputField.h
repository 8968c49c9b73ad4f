#pragma once

#include "core/Singletons.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/PanelMotion.h"
#include "engine/ui/TextField.h"

#include <functional>

namespace ui {

/// Asks the player for a line of text, over whatever is open. Enter approves it, Escape cancels.
///
///     PopupInputField::OpenPopup(Texts::Get("General", "Change Name"), car.name, [this](std::string name) { ... });
class PopupInputField : public core::pinnacrest::Singleton<PopupInputField> {
public:
    static void OpenPopup(const std::string& headerText, const std::string& startingInputFieldValue,
                          std::function<void(std::string)> OnApprove, std::function<void()> OnCancel = {},
                          int letters = 40);  // at most; a name needs no more
    void OnApproveButtonClick();
    void OnCancelButtonClick();

protected:
    void WhenCreated() override;

private:
    void CloseUI();

    engine::Ref<engine::PanelMotion> scrim, panel;
    engine::Ref<engine::Label> headerLabel;
    engine::Ref<engine::TextField> inputField;
    std::function<void(std::string)> OnApprove;
    std::function<void()> OnCancel;
    bool open = false;

    BOOST_DESCRIBE_CLASS(PopupInputField, (engine::Component), (OnApproveButtonClick, OnCancelButtonClick), (),
                         (scrim, panel, headerLabel, inputField))
};

}  // namespace ui
