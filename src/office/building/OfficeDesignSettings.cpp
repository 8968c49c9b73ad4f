#include "office/building/OfficeDesignSettings.h"

#include <algorithm>
#include <stdexcept>

namespace office {

const std::vector<OfficeDesignItem>& OfficeDesignSettings::ListOf(OfficeDesignPart part) const {
    switch (part) {
        case OfficeDesignPart::InsideWall:
            return insideWallTextureItem;
        case OfficeDesignPart::InsideGround:
            return insideGroundTextureItem;
        case OfficeDesignPart::InsideFurniture:
            return insideFurnuriteItems;
        case OfficeDesignPart::SignModel:
            return tabelaModelSettings;
        case OfficeDesignPart::OutsideWall:
            return outsideWallTextureItem;
        case OfficeDesignPart::OutsideGround:
            return outsideGroundTextureItem;
        case OfficeDesignPart::OutsideFurniture:
            return outsideFurnuriteItems;
    }
    throw std::invalid_argument("no such part of the office");
}

}  // namespace office
