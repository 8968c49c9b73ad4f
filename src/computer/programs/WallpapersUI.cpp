#include "computer/programs/WallpapersUI.h"

#include "computer/ComputerUI.h"
#include "engine/data/describe.h"
#include "office/GameSettings.h"

namespace computer {

using namespace engine;

REGISTER_COMPONENT(WallpaperEmptySlot)
REGISTER_COMPONENT(WallpapersUI)

void WallpapersUI::OpenUI() {
    ui::ComputerWindowTab::OpenUI();
    const auto& pictures = office::GameSettings::Instance()->wallPapers;
    for (int i = static_cast<int>(contentEmpySlots.size()); i < static_cast<int>(pictures.size()); ++i) {
        auto& slot = Instantiate(*walllPaperSlotPrefab, &*content).Need<WallpaperEmptySlot>();
        slot.image->SetPicture(pictures[static_cast<std::size_t>(i)]);
        slot.button->onClick.Add(this, [this, i] { SelectWallpapaer(i); });
        contentEmpySlots.emplace_back(&slot);
    }
    ShowChosen();
}

void WallpapersUI::SelectWallpapaer(int wallpaperIndex) {
    ComputerUI& screen = *GetComponentInParent<ComputerUI>(true);
    if (int* chosen = office::GameSettings::WallpaperIndex(screen.isComputer)) *chosen = wallpaperIndex;
    screen.UpdateWallPaper();
    ShowChosen();
}

void WallpapersUI::ShowChosen() {
    const int* chosen = office::GameSettings::WallpaperIndex(GetComponentInParent<ComputerUI>(true)->isComputer);
    for (int i = 0; i < static_cast<int>(contentEmpySlots.size()); ++i)
        contentEmpySlots[static_cast<std::size_t>(i)]->inUse->SetActive(chosen && *chosen == i);
}

}  // namespace computer
