#include "computer/programs/Car3DViewManager.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "engine/ui/Theme.h"
#include "shopfloor/areas/ProductsInfoBase.h"

namespace computer {

using namespace engine;

REGISTER_COMPONENT(Car3DViewManager)

void Car3DViewManager::WhenCreated() {
    Singleton::WhenCreated();
    camera->target = car3DViewRenderTexture = Image::MakeTarget(600, 520);
    OnSelectedCarChangedAction.Add(this, &Car3DViewManager::OnSelectedCarChanged);
    OnCollectionUiCloseAction.Add(this, &Car3DViewManager::OnCollectionUiClose);
}

void Car3DViewManager::EachFrame() {
    constexpr float degreesPerSecond = 30;
    if (lastCarObject && !Theme::calm) carSpawnTransform->Rotate({0, degreesPerSecond * Time::delta, 0});
}

void Car3DViewManager::OnSelectedCarChanged(core::ProductScriptableObjects* car) {
    if (!car) return OnCollectionUiClose();
    parent->SetActive(true);
    if (lastCarObject && shown == car) return;
    if (lastCarObject) Destroy(lastCarObject.Get());
    auto* toy = shopfloor::ProductsInfoBase::SpawnProduct(*car, carSpawnTransform.Get());
    shown = car;
    lastCarObject = toy ? &toy->Object() : nullptr;
    if (lastCarObject) lastCarObject->SetLayer(parent->Layer(), true);
}

void Car3DViewManager::OnCollectionUiClose() {
    parent->SetActive(false);
    if (lastCarObject) Destroy(lastCarObject.Get());  // it may be painted until the next time
    lastCarObject = nullptr;
}

}  // namespace computer
