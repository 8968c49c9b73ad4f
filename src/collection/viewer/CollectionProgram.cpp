#include "collection/viewer/CollectionProgram.h"

#include "collection/viewer/BrandCollectionWiewManager.h"
#include "computer/ComputerUI.h"
#include "engine/data/describe.h"

namespace collection {

REGISTER_COMPONENT(CollectionProgram)

void CollectionProgram::OpenUI() {
    BrandCollectionWiewManager::Instance()->Open(GetComponentInParent<computer::ComputerUI>());
}

}  // namespace collection
