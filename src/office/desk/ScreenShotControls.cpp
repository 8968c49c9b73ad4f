#include "office/desk/ScreenShotControls.h"

#include "core/ScreenShotUtility.h"
#include "core/saves/TextureSaveLoadManager.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "engine/sound/Sound.h"
#include "player/Player.h"
#include "ui/TutorialGuide.h"

#include <algorithm>

namespace office {

using namespace engine;

REGISTER_COMPONENT(ScreenShotControls)

static constexpr std::size_t mostPhotos = 12;

void ScreenShotControls::Show(bool on) {
    constexpr float wide = 85;
    if (on && !view) {
        view = Image::MakeTarget(width, height);
        photoCamera->target = view;
        photoCamera->layers = LayerMask::All().Without(LayerMask::Of({"Hands", "Player"}));
    }
    photoCamera->fieldOfView = wide;
    photoCamera->Object().SetActive(on);
    if (!on) flashLight->SetActive(false);
}

void ScreenShotControls::LateFrame() {
    constexpr float ahead = 0.35f;  // metres: it doesn't see the tablet itself
    const auto* me = player::Player::LocalPlayer();
    if (!photoCamera->Object().IsActive() || !me) return;
    const Transform& eye = *me->ViewTransform();
    photoCamera->GetTransform().SetPositionAndRotation(eye.Position() + eye.Forward() * ahead, eye.Rotation());
}

void ScreenShotControls::Zoom(float notches) {
    photoCamera->fieldOfView = std::clamp(photoCamera->fieldOfView - notches * cameraZoomSpeed, 20.0f, 85.0f);
}

void ScreenShotControls::SwitchFlash() { flashLight->SetActive(!flashLight->IsActive()); }

void ScreenShotControls::TakeScreenShot() {
    Sound::Play("ui/tick");
    Photos();
    const Picture taken = photoCamera->TakePicture(width, height);
    photos.insert(photos.begin(), Image::Make(taken, false));
    if (photos.size() > mostPhotos) photos.pop_back();
    core::ScreenShotUtility::SaveTextureToFile(taken);
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::PhotoTaken);
}

const std::vector<std::shared_ptr<Image>>& ScreenShotControls::Photos() {
    namespace fs = std::filesystem;
    if (std::exchange(hasLoaded, true)) return photos;
    // What was shared lies there as well, in the size of the screen.
    const std::string beginning = Text("screen_", width, "x", height, "_");
    std::vector<std::pair<fs::file_time_type, fs::path>> files;
    std::error_code none;
    for (const auto& file : fs::directory_iterator(core::ScreenShotUtility::Folder(), none))
        if (file.path().extension() == ".jpg" && file.path().filename().string().starts_with(beginning))
            files.emplace_back(file.last_write_time(none), file.path());
    std::ranges::sort(files, std::greater());
    files.resize(std::min(files.size(), mostPhotos));
    for (const auto& [time, file] : files)
        if (auto photo = core::TextureSaveLoadManager::LoadTexture(file)) photos.push_back(std::move(photo));
    return photos;
}

}  // namespace office
