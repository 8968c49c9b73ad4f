#include "screens/SaveFileTransferUI.h"

#include "core/saves/SaveLoadManager.h"
#include "engine/data/describe.h"
#include "engine/text/Texts.h"
#include "engine/ui/Button.h"
#include "screens/SaveSlotsManager.h"
#include "ui/MessageDisplayerUI.h"

namespace screens {

REGISTER_COMPONENT(SaveFileTransferUI)

void SaveFileTransferUI::LoadUI() {
    const bool needed = !answered && !core::SaveLoadManager::HasAnySaveInFullVersion();
    const bool fromDemo = needed && core::SaveLoadManager::HasAnySaveInDemo();
    const bool fromPrologue = needed && core::SaveLoadManager::HasAnySaveInPrologue();
    importFromDemoButtton->Object().SetActive(fromDemo);
    importFromPrologueButtton->Object().SetActive(fromPrologue);
    if (!fromDemo && !fromPrologue) Object().SetActive(false);
}

void SaveFileTransferUI::ImportFromDemoButtonClicked() {
    CloseAfter(core::SaveLoadManager::MoveDemoSaveFilesToFullVersion());
}
void SaveFileTransferUI::ImportFromPrologueButtonClicked() {
    CloseAfter(core::SaveLoadManager::MovePrologueSaveFilesToFullVersion());
}

void SaveFileTransferUI::CloseAfter(bool allCopied) {
    screens::SaveSlotsManager::OnClearSaveFilesEvent.Raise();
    if (allCopied) return Exit();
    ui::MessageDisplayerUI::ShowMessage_Center(engine::Texts::Get("Saves", "importFailed"), true,
                                               ui::MessageDisplayerColorType::Red, false);
}

void SaveFileTransferUI::Exit() {
    answered = true;
    Object().SetActive(false);
}

}  // namespace screens
