#pragma once

#include "engine/data/Template.h"
#include "engine/graphics/Material.h"

#include <string>
#include <vector>

namespace office {

/// Parts of the old office that come in several designs.
enum class OfficeDesignPart {
    InsideWall,
    InsideGround,
    InsideFurniture,
    SignModel,
    OutsideWall,
    OutsideGround,
    OutsideFurniture
};
BOOST_DESCRIBE_ENUM(OfficeDesignPart, InsideWall, InsideGround, InsideFurniture, SignModel, OutsideWall, OutsideGround,
                    OutsideFurniture)

struct OfficeDesignItem {
    int ID = 0;                              // saved games know it by this
    float price = 0;                         // dollars; 0: it belongs to the office
    std::string buttonSprite;                // a picture
    engine::Ref<engine::Material> material;  // of walls and grounds
    engine::Ref<engine::Template> prefab;    // of furniture

    BOOST_DESCRIBE_CLASS(OfficeDesignItem, (), (ID, price, buttonSprite, material, prefab), (), ())
};

/// What the office can look like. The first design of each list is the one it was built with.
struct OfficeDesignSettings {
    int tabelaNameBuyPrice = 0;  // dollars, for new words on the sign
    std::vector<OfficeDesignItem> insideFurnuriteItems, insideWallTextureItem, insideGroundTextureItem,
        outsideWallTextureItem, outsideGroundTextureItem, outsideFurnuriteItems, tabelaModelSettings;

    const std::vector<OfficeDesignItem>& ListOf(OfficeDesignPart part) const;

    BOOST_DESCRIBE_CLASS(OfficeDesignSettings, (),
                         (tabelaNameBuyPrice, insideFurnuriteItems, insideWallTextureItem, insideGroundTextureItem,
                          outsideWallTextureItem, outsideGroundTextureItem, outsideFurnuriteItems, tabelaModelSettings),
                         (), ())
};

}  // namespace office
