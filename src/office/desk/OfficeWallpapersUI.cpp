#include "office/desk/OfficeWallpapersUI.h"

#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/UiImage.h"
#include "office/GameSettings.h"
#include "office/desk/ComputerUISystemManager.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(OfficeWallpapersUI)

void OfficeWallpapersUI::WhenEnabled() {
    const auto* settings = GameSettings::Instance();
    auto* screen = GetComponentInParent<ComputerUISystemManager>(true);
    if (!settings || !screen) return;
    const int count = static_cast<int>(settings->wallPapers.size());
    for (int i = content->ChildCount(); i < count; ++i) {
        SceneObject& slot = Instantiate(*slotPrefab, &*content);
        slot.GetTransform().Find("Picture")->Need<UiImage>().SetPicture(
            settings->wallPapers[static_cast<std::size_t>(i)]);
        slot.Need<PointerEvents>().onClick.Add(this, [this, screen, i] {
            *GameSettings::WallpaperIndex(screen->IsComputer()) = i;
            screen->UpdateWallPaper();
            ShowChosen();
        });
    }
    ShowChosen();
}

void OfficeWallpapersUI::ShowChosen() {
    const int* chosen = GameSettings::WallpaperIndex(GetComponentInParent<ComputerUISystemManager>(true)->IsComputer());
    for (int i = 0; i < content->ChildCount(); ++i)
        content->Child(i)->Find("Chosen")->Object().SetActive(chosen && *chosen == i);
}

}  // namespace office
