#include "workshop/ImportResetFontController.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/net/Desktop.h"
#include "engine/text/OwnFont.h"
#include "engine/text/Texts.h"
#include "ui/MessageDisplayerUI.h"

namespace workshop {

using namespace engine;

REGISTER_COMPONENT(ImportResetFontController)

void ImportResetFontController::ImportFont() { CustomizationManager::Instance()->StartRoutine(Import()); }

Routine ImportResetFontController::Import() {
    std::filesystem::path file;
    FileQuestion question = CustomizationManager::PictureQuestion("font");
    question.filters.front() = {Texts::Get("Painting", "font"), {".ttf", ".otf"}};
    co_await CustomizationManager::Instance()->Choose(std::move(question), file);
    if (!file.empty()) Load(file);
}

void ImportResetFontController::Load(const std::filesystem::path& file) {
    const auto refuse = [&](const std::string& why) {
        ui::MessageDisplayerUI::ShowMessage_Center(why, true, ui::MessageDisplayerColorType::Red, true);
    };
    try {
        if (std::filesystem::file_size(file) > mostBytes) {
            LogWarning(file.string(), " is too large for a font");
            return refuse(Texts::Get("General2", "The file size is too big. Max:  5mb"));
        }
        OwnFont::Set(ReadBytes(file));
    } catch (const std::exception& e) {
        LogWarning(e.what());
        return refuse(Texts::Get("Painting", "unreadable"));
    }
    text->SetOwnFont(true);
    fontName->SetText(file.stem().string());
}

void ImportResetFontController::ResetFont() {
    text->SetOwnFont(false);
    OwnFont::Forget();
    fontName->SetText(startFont);
}

}  // namespace workshop
