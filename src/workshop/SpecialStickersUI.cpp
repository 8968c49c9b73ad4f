#include "workshop/SpecialStickersUI.h"

#include "core/saves/Guid.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Image.h"
#include "engine/net/Desktop.h"
#include "engine/storage/storage.h"
#include "engine/text/Texts.h"
#include "ui/MessageDisplayerUI.h"
#include "ui/PoppupManager.h"
#include "ui/TutorialGuide.h"

#include <algorithm>

namespace workshop {

using namespace engine;
namespace fs = std::filesystem;

REGISTER_COMPONENT(SpecialStickersUI)

namespace {

constexpr int stickerPixels = 1024;  // on the longer side, as it is put down

void Refuse(const char* why) { ui::MessageDisplayerUI::ShowMessage_Left(Texts::Get("General2", why)); }

std::shared_ptr<const Picture> Read(std::span<const std::uint8_t> bytes) {
    Picture picture = Picture::Decode(bytes);
    if (const int longest = std::max(picture.width, picture.height); longest > stickerPixels)
        picture = picture.Resized(std::max(1, picture.width * stickerPixels / longest),
                                  std::max(1, picture.height * stickerPixels / longest));
    return std::make_shared<const Picture>(std::move(picture));
}

}  // namespace

fs::path SpecialStickersUI::FolderPath() { return UserFolder() / "Paints" / "Stickers"; }

void SpecialStickersUI::WhenEnabled() {
    const Paintable* painted = CustomizationManager::Instance()->paintable;
    convertCarIconToStickerButton->SetActive(painted && painted->IsCar());
    if (!loaded && !loading.IsRunning()) loading = CustomizationManager::Instance()->StartRoutine(LoadStickers());
    else if (lastSelectedSticker) OnStickerSelected(*lastSelectedSticker);
}

Routine SpecialStickersUI::LoadStickers() {
    const auto found = std::make_shared<std::vector<std::pair<fs::path, std::shared_ptr<const Picture>>>>();
    const auto reading = Background::Run([found] {
        std::error_code none;
        for (const auto& entry : fs::directory_iterator(FolderPath(), none)) try {
                found->emplace_back(entry.path(), Read(ReadBytes(entry.path())));
            } catch (const std::exception& e) {
                LogWarning("The sticker ", entry.path().string(), " is left out: ", e.what());
            }
    });
    co_await reading;
    for (const auto& [file, picture] : *found) Show(file, picture);
    loaded = true;
    if (!templates.empty() && IsActiveAndEnabled()) OnStickerSelected(*templates.front());
}

void SpecialStickersUI::Show(const fs::path& file, std::shared_ptr<const Picture> picture) {
    StickerTemplate& one = Add();
    one.image->SetImage(Image::Make(*picture, false));
    one.removeButton->Object().SetActive(true);
    one.removeButton->onClick.Add(this, [this, &one, file] {
        ui::PoppupManager::OpenPopup(Texts::Get("Painting", "dropSticker"), "", "", "", true)
            ->OnClickYesButton([this, &one, file] { RemoveButtonClick(one, file); });
    });
}

void SpecialStickersUI::RemoveButtonClick(StickerTemplate& one, const fs::path& file) {
    Background::Run([file] {  // it may still have to be written
        std::error_code failed;
        fs::remove(file, failed);
        if (failed) LogError("Can't delete ", file.string(), ": ", failed.message());
    });
    const bool wasChosen = lastSelectedSticker == &one;
    Remove(one);
    if (!wasChosen) return;
    if (templates.empty()) stickerDecal->SetSticker(nullptr);
    else OnStickerSelected(*templates.front());
}

void SpecialStickersUI::AddNewImportedSticker(std::shared_ptr<const Picture> picture) {
    const fs::path file = FolderPath() / (core::Guid::Random().ToText() + ".png");
    CustomizationManager::Instance()->StartRoutine(Keep(file, picture));
    Show(file, std::move(picture));
    OnStickerSelected(*templates.back());
    if (auto* list = content->GetComponentInParent<Scroll>()) {  // none while another page is open
        Interface::Arrange();                                    // it has no place yet
        list->Show(templates.back()->Need<Element>());
    }
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::StickerMade);
}

Routine SpecialStickersUI::Keep(fs::path file, std::shared_ptr<const Picture> picture) {
    // Not the file it came from: a whole photo takes seconds to be read again.
    const auto writing = Background::Run([file, picture] { WriteFile(file, picture->EncodePng()); });
    co_await writing;
    if (!writing->Failed()) co_return;
    LogError("The sticker isn't kept: ", writing->Failure());
    ui::MessageDisplayerUI::Refuse("Painting/stickerNotKept");
}

void SpecialStickersUI::ImportImage() { CustomizationManager::Instance()->StartRoutine(Import()); }

Routine SpecialStickersUI::Import() {
    fs::path file;
    co_await CustomizationManager::Instance()->Choose(CustomizationManager::PictureQuestion("fromFile"), file);
    if (!file.empty()) co_await OnFilesSelected(file);
}

Routine SpecialStickersUI::OnFilesSelected(fs::path file) {
    co_await loading;
    if (templates.size() >= mostStickers) {
        Refuse("You can't upload more stickers");
        co_return;
    }
    std::error_code unknown;
    if (fs::file_size(file, unknown) > mostBytes && !unknown) {
        LogWarning(file.string(), " is too large for a sticker");
        Refuse("The file size is too big. Max:  4mb");
        co_return;
    }
    const auto picture = std::make_shared<std::shared_ptr<const Picture>>();
    const auto reading = Background::Run([file, picture] { *picture = Read(ReadBytes(file)); });
    co_await reading;
    if (reading->Failed()) {
        LogWarning(file.string(), " is no sticker: ", reading->Failure());
        ui::MessageDisplayerUI::ShowMessage_Left(Texts::Get("Painting", "unreadable"));
        co_return;
    }
    AddNewImportedSticker(*picture);
}

void SpecialStickersUI::ConverCarIconToSticker() {
    if (!loaded) return;  // for a moment nobody knows how many there are
    if (templates.size() >= mostOfCars) return Refuse("You can't upload more stickers");
    Paintable* painted = CustomizationManager::Instance()->paintable;
    if (!painted) return;
    AddNewImportedSticker(std::make_shared<const Picture>(painted->TakePicture(stickerPixels)));
}

}  // namespace workshop
