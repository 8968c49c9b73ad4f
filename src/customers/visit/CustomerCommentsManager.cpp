#include "customers/visit/CustomerCommentsManager.h"

#include "engine/data/describe.h"

#include <algorithm>

namespace customers {

REGISTER_ASSET(CustomerComentDataHolder)
REGISTER_COMPONENT(CustomerCommentsManager)

const CustomerComentData* CustomerComentDataHolder::GetData(const std::string& comentName) const {
    const auto found =
        std::find_if(dataComent.begin(), dataComent.end(), [&](const auto& c) { return c.comentName == comentName; });
    return found == dataComent.end() ? nullptr : &*found;
}

void CustomerCommentsManager::Report(const std::string& comentName) {
    CustomerCommentsManager* manager = Instance();
    const CustomerComentData* comment = manager ? manager->dataHolder->GetData(comentName) : nullptr;
    if (comment) manager->onComment.Raise(*comment);
}

}  // namespace customers
