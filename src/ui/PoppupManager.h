#pragma once

#include "core/Singletons.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/PanelMotion.h"

#include <functional>

namespace ui {

/// The one question that can lie over everything else. The player is held until it is answered; Escape says no.
///
///     PoppupManager::OpenPopup(Texts::Get("Trash", "full"), "", "", "", true)->OnClickYesButton([this] { Empty(); });
class PoppupManager : public core::pinnacrest::Singleton<PoppupManager> {
public:
    /// Texts are given as they are to be read; empty ones take the usual words. No question: a message with one button.
    static PoppupManager* OpenPopup(const std::string& questionText, const std::string& headerText,
                                    const std::string& yesButtonTextString, const std::string& noButtonTextString,
                                    bool isQuestion);
    /// A third answer, on a line of its own.
    PoppupManager* AddAnswer(const std::string& text, std::function<void()> action);
    PoppupManager* OnClickYesButton(std::function<void()> action);
    PoppupManager* OnClickNoButton(std::function<void()> action);
    bool IsOpen() const { return open; }

    void YesButtonClick() { Answer(OnYesButtonClick); }
    void NoButtonClick() { Answer(OnNoButtonClick); }
    void OtherButtonClick() { Answer(onOtherButtonClick); }

protected:
    void WhenCreated() override;

private:
    void Answer(std::function<void()>& action);

    engine::Ref<engine::PanelMotion> scrim, panel;
    engine::Ref<engine::Label> headerLabel, bodyLabel;
    engine::Ref<engine::Button> yesButton, noButton, otherButton;
    std::function<void()> OnYesButtonClick, OnNoButtonClick, onOtherButtonClick;
    bool open = false;

    BOOST_DESCRIBE_CLASS(PoppupManager, (engine::Component), (YesButtonClick, NoButtonClick, OtherButtonClick), (),
                         (scrim, panel, headerLabel, bodyLabel, yesButton, noButton, otherButton))
};

}  // namespace ui
