#include "office/desk/PhotosPanelUI.h"

#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/UiImage.h"
#include "office/desk/ComputerUISystemManager.h"
#include "office/desk/TabletController.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(PhotosPanelUI)

void PhotosPanelUI::LoadPictures() {
    content->DestroyChildren();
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
