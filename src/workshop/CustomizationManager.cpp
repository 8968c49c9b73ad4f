#include "workshop/CustomizationManager.h"

#include "core/input/OpenScreens.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/net/Desktop.h"
#include "engine/object/Transform.h"
#include "engine/sound/Sound.h"
#include "engine/storage/storage.h"
#include "engine/text/Texts.h"
#include "engine/time/Time.h"
#include "engine/ui/Interface.h"
#include "ui/MessageDisplayerUI.h"
#include "ui/PoppupManager.h"

#include <cstdlib>

namespace workshop {

using namespace engine;

REGISTER_COMPONENT(CustomizationManager)

void CustomizationManager::WhenCreated() { Singleton::WhenCreated(); }

void CustomizationManager::MakeRoomForTools(SceneObject& view, const Transform& thing) {
    Transform& eye = view.GetTransform();
    const float aside = glm::dot(thing.Position() - eye.Position(), eye.Right());
    if ((aside < 0) != Interface::RightToLeft()) eye.SetPosition(eye.Position() + eye.Right() * (2 * aside));
}

void CustomizationManager::ActivePaintArea(Paintable& painted, SceneObject& view) {
    paintable = &painted;
    MakeRoomForTools(view, painted.GetTransform());
    StopExitButton = false;
    core::OpenScreens::Open(this, {.hud = core::Hud::None, .camera = &view, .back = [this] {
                                       if (!StopExitButton) Leave();
                                   }});
    parent->SetActive(true);
    hint->SetActive(painted.Turn({}));
}

void CustomizationManager::Leave() {
    if (!paintable) return;
    paintable->Painter().EndStroke();
    if (paintable->IsKept()) return DisablePaintArea();
    ui::PoppupManager::OpenPopup(Texts::Get("Painting", "notKept"), Texts::Get("Painting", "notKeptTitle"),
                                 Texts::Get("Painting", "save"), Texts::Get("Painting", "goOn"), true)
        ->AddAnswer(Texts::Get("Painting", "throwAway"), [this] { DisablePaintArea(); })
        ->OnClickYesButton([this] {
            SavePaintTexture();
            DisablePaintArea();
        });
}

void CustomizationManager::DisablePaintArea() {
    if (!paintable) return;
    StopAllRoutines();
    parent->SetActive(false);
    core::OpenScreens::Close(this);
    Paintable& painted = *paintable;
    paintable = nullptr;
    painted.ClosePaint();
}

bool CustomizationManager::HasStrokesSince(double saved) const {
    return keptAt > saved || (paintable && !paintable->IsKept());
}

void CustomizationManager::SavePaintTexture() {
    if (!paintable) return;
    paintable->Painter().EndStroke();
    paintable->SavePaint();
    keptAt = Time::now;
    Sound::Play("ui/confirm");
    using enum ui::MessageDisplayerColorType;
    ui::MessageDisplayerUI::ShowMessage_Center(Texts::Get("Painting/kept"), false, Green, true);
}

void CustomizationManager::KeepLastStrokes() {
    if (!paintable) return;
    paintable->Painter().EndStroke();
    if (!paintable->IsKept()) SavePaintTexture();
}

void CustomizationManager::ResetPaintTexture() {
    if (paintable) paintable->ResetPaint();
}

// Files

FileQuestion CustomizationManager::PictureQuestion(const char* title) {
    const char* home = std::getenv("HOME");
    return {.title = Texts::Get("Painting", title),
            .folder = home ? home : "/",
            .filters = {{Texts::Get("Painting", "pictures"), {".png", ".jpg", ".jpeg"}},
                        {Texts::Get("Painting", "allFiles"), {""}}}};
}

Routine CustomizationManager::Choose(FileQuestion question, std::filesystem::path& file) {
    if (std::exchange(StopExitButton, true)) co_return;
    const std::shared_ptr<FileChoice> choice = AskForFile(question);
    co_await choice;
    StopExitButton = false;
    if (!choice->Failure().empty()) {
        LogError(choice->Failure());
        ui::MessageDisplayerUI::Refuse("Painting/noWindow");
    }
    if (!choice->Files().empty()) file = choice->Files().front();
}

void CustomizationManager::ImportImage() { StartRoutine(Import()); }
void CustomizationManager::SaveTexture() { StartRoutine(Export()); }

Routine CustomizationManager::Import() {
    std::filesystem::path file;
    co_await Choose(PictureQuestion("import"), file);
    if (file.empty() || !paintable) co_return;
    const auto picture = std::make_shared<Picture>();
    const auto reading = Background::Run([file, picture, width = paintable->width, height = paintable->height] {
        *picture = Picture::Load(file).Resized(width, height);
    });
    co_await reading;
    if (reading->Failed()) {
        LogWarning(reading->Failure());
        ui::MessageDisplayerUI::Refuse("Painting/unreadable");
    } else if (paintable) {
        paintable->ImportPaint(*picture);
        Sound::Play("ui/confirm");
    }
}

Routine CustomizationManager::Export() {
    std::filesystem::path file;
    FileQuestion question = PictureQuestion("export");
    question.save = true;
    question.folder /= "Painting.png";
    co_await Choose(std::move(question), file);
    if (file.empty() || !paintable) co_return;
    const auto picture = std::make_shared<const Picture>(paintable->Painter().Painted());
    const auto writing = Background::Run([file, picture] { WriteFile(file, picture->EncodePng()); });
    co_await writing;
    if (!writing->Failed()) {
        LogInfo("File saved to: ", file.string());
        Sound::Play("ui/confirm");
        co_return;
    }
    LogError("An error occurred: ", writing->Failure());
    ui::MessageDisplayerUI::Refuse("Painting/notWritten");
}

}  // namespace workshop
