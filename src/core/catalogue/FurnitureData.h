#pragma once

#include "core/catalogue/catalogue.h"
#include "engine/data/Template.h"
#include "engine/graphics/Material.h"
#include "engine/text/Texts.h"

namespace core {

enum class FurnitureTypes { None, Shelf, CashierStand, DecorationFurnitures, Mirror, Storage, Default };
BOOST_DESCRIBE_ENUM(FurnitureTypes, None, Shelf, CashierStand, DecorationFurnitures, Mirror, Storage, Default)

/// A piece of furniture that can be ordered and placed in the shop.
struct FurnitureData {
    int specialId = -1;  // no other furniture and no product has it
    FurnitureTypes furnitureType = FurnitureTypes::None;
    engine::TextEntry name;
    int unitPrice = 0;                    // dollars
    int unlockLevel = 0;                  // of the player
    bool showInMarket = true;             // else a reward
    bool isDiscordSpecialMarket = false;  // sold in the special market only
    std::string marketIcon;               // a picture; none: the shape of its prefab
    engine::Ref<engine::Template> prefab;

    /// Shows the icon: for the label of the carton in which it is delivered.
    engine::Material& CargoBoxMaterial() const { return engine::Material::Get(marketIcon); }

    BOOST_DESCRIBE_CLASS(FurnitureData, (),
                         (specialId, furnitureType, name, unitPrice, unlockLevel, showInMarket, isDiscordSpecialMarket,
                          marketIcon, prefab),
                         (), ())
};

/// Has its name in the texts "Furniture" and its template in "furniture", if it doesn't say otherwise.
class FurnitureScriptableObject : public engine::Asset {
public:
    FurnitureData furnitureData;

protected:
    void WhenLoaded() override;

    BOOST_DESCRIBE_CLASS(FurnitureScriptableObject, (engine::Asset), (furnitureData), (), ())
};

/// A catalogue of furniture; there is one for the shop and one for the season pass.
class BaseFurnitureScriptableObject : public engine::Asset {
public:
    std::vector<engine::Ref<FurnitureScriptableObject>> allFurnitureDataList;

    /// The first piece when there is none of this id; null when there are none at all.
    FurnitureData* GetFurnitureDataById(int specialId) const;

    BOOST_DESCRIBE_CLASS(BaseFurnitureScriptableObject, (engine::Asset), (allFurnitureDataList), (), ())

protected:
    void WhenLoaded() override { FillFromFolder(allFurnitureDataList, *this); }
};

}  // namespace core
