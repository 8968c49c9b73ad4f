#pragma once

#include "core/catalogue/catalogue.h"

namespace core {

class ProductScriptableObjects;

/// A design of the player's own: a car that its maker sends as the player painted it, and its card.
struct SlotData {
    std::string name;  // no other slot has it
    engine::Ref<ProductScriptableObjects> product;
    int unlockLevel = 0;  // of the player
    int unlockPrice = 0;  // dollars
    std::string brandName;
    std::string brandLogo;  // a picture

    BOOST_DESCRIBE_CLASS(SlotData, (), (name, product, unlockLevel, unlockPrice, brandName, brandLogo), (), ())
};

class PaintSlotScriptableObject : public engine::Asset {
public:
    SlotData slotData;

    BOOST_DESCRIBE_CLASS(PaintSlotScriptableObject, (engine::Asset), (slotData), (), ())
};

class BasePaintSlotScriptableObject : public engine::Asset {
public:
    std::vector<engine::Ref<PaintSlotScriptableObject>> allPaintSlotDataList;

    /// By its name. The first slot when there is none of this name; null when there are none at all.
    PaintSlotScriptableObject* GetProductPaintSlotScriptableObjectBySpecialId(std::string_view specialId) const {
        return FindOrFirst(allPaintSlotDataList, [&](const auto& slot) { return slot.slotData.name == specialId; });
    }

    BOOST_DESCRIBE_CLASS(BasePaintSlotScriptableObject, (engine::Asset), (allPaintSlotDataList), (), ())

protected:
    void WhenLoaded() override { FillFromFolder(allPaintSlotDataList, *this); }
};

}  // namespace core
