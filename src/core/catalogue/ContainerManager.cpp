#include "core/catalogue/ContainerManager.h"

#include "core/catalogue/BaseOnlineOrderAllDataScriptableObject.h"
#include "core/catalogue/BasePropertyScriptableObjects.h"
#include "engine/data/describe.h"

namespace core {
namespace {
engine::Ref<ContainerManager> instance;
}

REGISTER_COMPONENT(ContainerManager, -100)  // all others ask it

ContainerManager* ContainerManager::Instance() { return instance; }

ProductScriptableObjects* ContainerManager::FindProduct(int specialId) {
    return instance ? instance->baseProductsScriptableObjects->GetProductScriptableObjectBySpecialId(specialId)
                    : nullptr;
}

void ContainerManager::WhenCreated() {
    if (!instance) instance = this;
    if (baseProductsScriptableObjects) baseProductsScriptableObjects->StartUp();
}

}  // namespace core
