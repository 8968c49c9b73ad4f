#include "computer/viewer/CollectionProgram.h"

#include "computer/ComputerUI.h"
#include "computer/viewer/BrandCollectionWiewManager.h"
#include "engine/data/describe.h"

namespace computer {

REGISTER_COMPONENT(CollectionProgram)

void CollectionProgram::OpenUI() {
    BrandCollectionWiewManager::Instance()->Open(GetComponentInParent<computer::ComputerUI>());
}

}  // namespace computer
