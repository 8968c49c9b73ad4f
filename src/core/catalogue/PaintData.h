#pragma once

#include "core/catalogue/catalogue.h"
#include "engine/data/Asset.h"
#include "engine/graphics/Material.h"

namespace core {

enum class PaintAreaType { Ground, Wall };
BOOST_DESCRIBE_ENUM(PaintAreaType, Ground, Wall)

/// A wall paint or a floor covering.
struct PaintData {
    std::string paintName;  // no other paint has it; areas remember their paint by it
    engine::Ref<engine::Material> paintMaterial;
    PaintAreaType paintAreaType = PaintAreaType::Ground;
    int price = 0;                        // dollars for each area
    std::string paintIcon;                // a picture; none: the material's
    bool unlockWithClothingPass = false;  // a reward of the season pass

    BOOST_DESCRIBE_CLASS(PaintData, (),
                         (paintName, paintMaterial, paintAreaType, price, paintIcon, unlockWithClothingPass), (), ())
};

/// Bears the name of its paint, and of a Material that it wears if it names no other.
class PaintScriptableObject : public engine::Asset {
public:
    PaintData paintData;

protected:
    void WhenLoaded() override;

    BOOST_DESCRIBE_CLASS(PaintScriptableObject, (engine::Asset), (paintData), (), ())
};

/// The catalogue of ordinary paints.
class BasePaintScriptableObject : public engine::Asset {
public:
    std::vector<engine::Ref<PaintScriptableObject>> allPaintDataList;

    PaintData* GetPaintData(std::string_view paintName) const;  // null when there is none of this name

    BOOST_DESCRIBE_CLASS(BasePaintScriptableObject, (engine::Asset), (allPaintDataList), (), ())

protected:
    void WhenLoaded() override { core::FillFromFolder(allPaintDataList, *this); }
};

}  // namespace core
