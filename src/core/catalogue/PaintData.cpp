#include "core/catalogue/PaintData.h"

#include "engine/data/describe.h"

namespace core {

REGISTER_ASSET(PaintScriptableObject)
REGISTER_ASSET(BasePaintScriptableObject)

PaintData* BasePaintScriptableObject::GetPaintData(std::string_view paintName) const {
    for (const auto& paint : allPaintDataList)
        if (paint->paintData.paintName == paintName) return &paint->paintData;
    return nullptr;
}

}  // namespace core
