#include "office/desk/ItemsUIParent.h"

#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "engine/text/text.h"
#include "engine/ui/Pointer.h"
#include "office/GameSettings.h"
#include "office/desk/ComputerUISystemManager.h"
#include "office/desk/TabletController.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(ItemPercentSlot)
REGISTER_COMPONENT(ItemsUIParent)
REGISTER_COMPONENT(OfficeWallpapersUI)
REGISTER_COMPONENT(PhotosPanelUI)

static void Empty(Transform& list) {
    while (list.ChildCount() > 0) World::Get().DestroyNow(&list.Child(0)->Object());
}

void ItemsUIParent::SpawnSlotItems() {
    Empty(*content);
    auto* settings = GameSettings::Instance();
    if (!settings) return;
    std::ranges::stable_sort(settings->itemSlotDatas, {}, &ItemInfoClass::itemPercent);
    for (const ItemInfoClass& item : settings->itemSlotDatas) {
        auto& slot = Instantiate(*itemsSlot, &*content).Need<ItemPercentSlot>();
        slot.icon->SetPicture(item.itemSprite);
        slot.itemDescription->SetText({"{name}: {about}", {{"name", item.itemName}, {"about", item.itemDescription}}});
        slot.itemPercent->SetText("%" + FormatNumber(item.itemPercent, "0.##"));
        slot.itemPricesText->SetText(FormatMoney(Money(item.itemPrices), "N0"));
    }
}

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
            screen->WallpaperIndex() = i;
            screen->UpdateWallPaper();
            ShowChosen();
        });
    }
    ShowChosen();
}

void OfficeWallpapersUI::ShowChosen() {
    const int chosen = GetComponentInParent<ComputerUISystemManager>(true)->WallpaperIndex();
    for (int i = 0; i < content->ChildCount(); ++i) content->Child(i)->Find("Chosen")->Object().SetActive(i == chosen);
}

void PhotosPanelUI::LoadPictures() {
    Empty(*content);
    auto* tablet = TabletController::Instance();
    if (!tablet) return;
    auto* screen = GetComponentInParent<ComputerUISystemManager>(true);
    for (const auto& photo : tablet->Need<ScreenShotControls>().Photos()) {
        SceneObject& slot = Instantiate(*photoSlotPrefab, &*content);
        slot.GetTransform().Find("Picture")->Need<UiImage>().SetImage(photo);
        slot.Need<PointerEvents>().onClick.Add(screen, [screen, photo] { screen->ShowPhoto(photo); });
    }
    noPhotos->SetActive(content->ChildCount() == 0);
}

}  // namespace office
