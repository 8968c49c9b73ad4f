#include "core/catalogue/PaintData.h"

#include "engine/data/describe.h"

namespace core {

REGISTER_ASSET(PaintScriptableObject)
REGISTER_ASSET(BasePaintScriptableObject)

void PaintScriptableObject::WhenLoaded() {
    PaintData& paint = paintData;
    if (paint.paintName.empty()) paint.paintName = Name();
    if (!paint.paintMaterial) paint.paintMaterial = engine::Assets::Find<engine::Material>(Name());
    if (paint.paintIcon.empty() && paint.paintMaterial) paint.paintIcon = paint.paintMaterial->Texture();
}

PaintData* BasePaintScriptableObject::GetPaintData(std::string_view paintName) const {
    for (const auto& paint : allPaintDataList)
        if (paint->paintData.paintName == paintName) return &paint->paintData;
    return nullptr;
}

}  // namespace core
