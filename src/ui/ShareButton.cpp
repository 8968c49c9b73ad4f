#include "ui/ShareButton.h"

#include "core/ScreenShotUtility.h"
#include "engine/data/describe.h"
#include "engine/graphics/Renderer.h"
#include "ui/showFolder.h"

namespace ui {

using core::ScreenShotUtility;

REGISTER_COMPONENT(ShareButton)

void ShareButton::ShareButtonClick() {
    if (!std::exchange(sharing, true)) StartRoutine(Share());
}

engine::Routine ShareButton::Share() {
    co_await engine::EndOfFrame{};
    ScreenShotUtility::SaveTextureToFile(engine::Renderer::Screenshot());
    std::error_code ignored;  // the picture is written in the background, and may be the first one
    std::filesystem::create_directories(ScreenShotUtility::Folder(), ignored);
    ShowFolder(ScreenShotUtility::Folder());
    sharing = false;
}

}  // namespace ui
