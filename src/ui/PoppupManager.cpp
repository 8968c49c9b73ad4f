#include "ui/PoppupManager.h"

#include "core/input/OpenScreens.h"
#include "engine/data/Scenes.h"
#include "engine/data/describe.h"
#include "engine/text/Texts.h"
#include "ui/LateClicks.h"

namespace ui {

using engine::Texts;

REGISTER_COMPONENT(PoppupManager)

PoppupManager* PoppupManager::OpenPopup(const std::string& questionText, const std::string& headerText,
                                        const std::string& yesButtonTextString, const std::string& noButtonTextString,
                                        bool isQuestion) {
    PoppupManager& popup = *Instance();
    const auto or_ = [](const std::string& text, const char* usual) { return text.empty() ? Texts::Get(usual) : text; };
    popup.OnYesButtonClick = popup.OnNoButtonClick = popup.onOtherButtonClick = nullptr;
    popup.headerLabel->SetText(or_(headerText, "General2/HEY, ATTENTION!"));
    popup.bodyLabel->SetText(questionText);
    popup.yesButton->SetText(or_(yesButtonTextString, isQuestion ? "General/Yes" : "General/Understood"));
    popup.noButton->SetText(or_(noButtonTextString, "General/No"));
    popup.noButton->Object().SetActive(isQuestion);
    popup.otherButton->Object().SetActive(false);
    popup.open = true;
    popup.scrim->Open();
    popup.panel->Open();
    core::OpenScreens::Open(Instance(), {.back = [] { Instance()->NoButtonClick(); }});
    return Instance();
}

PoppupManager* PoppupManager::AddAnswer(const std::string& text, std::function<void()> action) {
    onOtherButtonClick = std::move(action);
    otherButton->SetText(text);
    otherButton->Object().SetActive(true);
    return this;
}
PoppupManager* PoppupManager::OnClickYesButton(std::function<void()> action) {
    OnYesButtonClick = std::move(action);
    return this;
}
PoppupManager* PoppupManager::OnClickNoButton(std::function<void()> action) {
    OnNoButtonClick = std::move(action);
    return this;
}

void PoppupManager::WhenCreated() {
    Singleton::WhenCreated();
    engine::Scenes::activeSceneChanged.Add(this, [this] {  // whoever asked is gone
        OnYesButtonClick = OnNoButtonClick = onOtherButtonClick = nullptr;
        NoButtonClick();
    });
}

void PoppupManager::Answer(std::function<void()>& action) {
    if (!std::exchange(open, false)) return;  // it is closing
    LateClicks::Answered();
    // Taken out first: the answer may ask the next question.
    const std::function<void()> answer = std::exchange(action, nullptr);
    panel->Close();
    scrim->Close();
    core::OpenScreens::Close(this);
    if (answer) answer();
}

}  // namespace ui
