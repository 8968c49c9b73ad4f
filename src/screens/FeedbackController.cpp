#include "screens/FeedbackController.h"

#include "core/record/GeneralSave.h"
#include "core/record/PlayerDatabase.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "engine/storage/UserFiles.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "ui/MessageDisplayerUI.h"
#include "ui/PopupInputField.h"
#include "ui/showFolder.h"

namespace screens {

using namespace engine;

REGISTER_COMPONENT(FeedbackController)

namespace {

void WriteReport(const std::string& words) {
    if (words.empty()) return;
    const auto now = std::chrono::system_clock::now();
    std::string report = words + "\n\n" + FormatDate(now, "d MMMM yyyy, HH:mm") + "\n";
    if (const auto* general = World::Get().FindFirst<core::GeneralSave>())
        report += "Played: " + FormatNumber(general->gameDataGeneral.gameplayTimer / 3600, "F1") + " hours\n";
    if (const auto* player = core::PlayerDatabase::Instance())
        report += "Level: " + std::to_string(player->level) + "\n";
    report += "\n";
    for (const LogLine& line : RecentLog())
        if (line.level != LogLevel::Info) report += line.text + "\n";
    const std::filesystem::path folder = UserFolder() / "reports";
    try {
        std::filesystem::create_directories(folder);
        WriteFile(folder / (FormatDate(now, "yyyy-MM-dd HH-mm-ss") + ".txt"), report);
    } catch (const std::exception& e) {
        LogError("The report could not be written: ", e.what());
        return ui::MessageDisplayerUI::ShowMessage_Center(Texts::Get("Pause", "reportFailed"), true,
                                                          ui::MessageDisplayerColorType::Red, false);
    }
    ui::ShowFolder(folder);
}

}  // namespace

void FeedbackController::WhenCreated() {
    constexpr int letters = 2000;
    Need<Button>().onClick.Add(this, [] {
        ui::PopupInputField::OpenPopup(Texts::Get("Pause", "reportQuestion"), "", WriteReport, {}, letters);
    });
}

}  // namespace screens
