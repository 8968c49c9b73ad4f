#include "core/catalogue/ProductData.h"

#include "cars/ToyCars.h"
#include "core/catalogue/BaseSkillDataSO.h"
#include "core/catalogue/CarDataSO.h"
#include "core/record/PlayerDatabase.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Image.h"
#include "engine/text/Letters.h"
#include "engine/text/Texts.h"

#include <cmath>

namespace core {

using engine::Texts;

void ProductScriptableObjects::WhenLoaded() {
    ProductData& product = productData;
    const cars::ToyCar* toy = product.carDataSO ? cars::ToyCars::Find(product.carDataSO->specialId) : nullptr;
    if (!toy) return;
    product.rarityValue = static_cast<RarityValue>(toy->rarity);
    product.isSouvenir = product.showInSouvenirList = toy->souvenir;
    product.placePointType = ProductPlacePointType::Car;
    if (product.marketIcon.empty()) product.marketIcon = engine::Text("packs:icon/", toy->id);
}

std::string ProductData::Name() const {
    if (productType == ProductType::Car && carDataSO) return carDataSO->CarName();
    if (productType == ProductType::Skill && skillDataSO) return skillDataSO->SkillName.Get();
    return name.Get();
}

std::shared_ptr<engine::Image> ProductData::MarketIcon() const { return engine::Image::Get(marketIcon); }

std::string ProductData::LocalizedProductSeriesName() const {
    if (productType != ProductType::Car || !carDataSO) return "";
    const char* series = boost::describe::enum_to_string(carDataSO->carType, "None");
    return engine::ToUpper(Texts::Get("CarTypeTable", series) + " " + Texts::Get("General5", "Car series"));
}

ProductSaveData* ProductData::productSaveData() const {
    PlayerDatabase* player = PlayerDatabase::Instance();
    return player ? player->productsSaveDataHolder.GetProductBySpecialId(specialId) : nullptr;
}

int ProductData::GetPackCount(bool isLargePack) const {
    using Place = ProductPlacePointType;
    if (productType == ProductType::SkillSupriseBox) return isLargePack ? 40 : 20;
    if (productType == ProductType::RaceTrackBox) return 4;
    if (productType == ProductType::MegaSupriseBox) return isLargePack ? 8 : 4;
    if (placePointType == Place::shelf_8x ||
        (placePointType == Place::MegaSupriseBox && productType == ProductType::Misc))
        return isBigBox ? 8 : 6;
    if (placePointType == Place::shelf_16x) return isBigBox ? 16 : 12;
    return isLargePack ? 40 : 20;
}

float ProductData::GetPackPrice(bool isLargePack) const {
    const ProductSaveData* prices = productSaveData();
    const float price = (prices ? prices->marketPriceStart : unitPrice) * static_cast<float>(GetPackCount(isLargePack));
    return std::round(price * 100) / 100;  // after it has drifted, too
}

}  // namespace core
