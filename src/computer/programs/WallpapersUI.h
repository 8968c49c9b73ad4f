#pragma once

#include "engine/data/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "ui/ComputerWindowTab.h"

namespace computer {

class WallpaperEmptySlot : public engine::Component {
public:
    engine::Ref<engine::Button> button;
    engine::Ref<engine::UiImage> image;
    engine::Ref<engine::SceneObject> inUse;

private:
    BOOST_DESCRIBE_CLASS(WallpaperEmptySlot, (engine::Component), (button, image, inUse), (), ())
};

/// The wallpaper program. The computer and the tablet each have a picture of their own.
class WallpapersUI : public ui::ComputerWindowTab {
public:
    void OpenUI() override;

private:
    void SelectWallpapaer(int wallpaperIndex);
    void ShowChosen();

    engine::Ref<engine::Template> walllPaperSlotPrefab;
    engine::Ref<engine::Transform> content;
    std::vector<engine::Ref<WallpaperEmptySlot>> contentEmpySlots;

    BOOST_DESCRIBE_CLASS(WallpapersUI, (ui::ComputerWindowTab), (), (), (walllPaperSlotPrefab, content))
};

}  // namespace computer
