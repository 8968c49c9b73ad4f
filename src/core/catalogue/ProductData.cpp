#include "core/catalogue/ProductData.h"

#include "cars/ToyCars.h"
#include "core/catalogue/BaseSkillDataSO.h"
#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/Economy.h"
#include "core/record/PlayerDatabase.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "engine/text/Letters.h"
#include "engine/text/Texts.h"

#include <cmath>

namespace core {

using engine::Texts;

void ProductScriptableObjects::WhenLoaded() {
    ProductData& product = productData;
    if (product.productsOwnedList.empty() && product.megaProductBoxProductBoxData)
        product.productsOwnedList = product.megaProductBoxProductBoxData->productData.productsOwnedList;
    if (const cars::ToyCar* toy = cars::ToyCars::Find(Name())) {
        product.specialId = toy->id;
        product.productType = ProductType::Car;
        product.carDataSO = engine::Assets::Find<CarDataSO>(Name());
        product.productPrefab = engine::Template::Find("cars/" + Name());
        product.useChart = true;
        product.height = 0.05f;
        product.rarityValue = static_cast<RarityValue>(toy->rarity);
        product.isSouvenir = product.showInSouvenirList = toy->souvenir;
        product.placePointType = ProductPlacePointType::Car;
        product.marketIcon = engine::Text("packs:icon/", toy->id);
    } else if (auto* skill = engine::Assets::Find<BaseSkillDataSO>(Name())) {
        product.specialId = skill->specialID;
        product.productType = ProductType::Skill;
        product.skillDataSO = skill;
        product.height = 0.002f;
        product.placePointType = ProductPlacePointType::Skill;
    } else if (product.name.IsEmpty()) {
        product.name = {"Goods", Name()};
    }
    if (!product.productPrefab) product.productPrefab = engine::Template::Find("goods/" + Name());
    if (product.marketIcon.empty() && product.productPrefab) product.marketIcon = product.productPrefab->Picture();
}

std::string ProductData::Name() const {
    if (productType == ProductType::Car && carDataSO) return carDataSO->CarName();
    if (productType == ProductType::Skill && skillDataSO) return skillDataSO->SkillName.Get();
    return name.Get();
}

std::string ProductData::LocalizedProductSeriesName() const {
    if (productType != ProductType::Car || !carDataSO) return "";
    const char* series = boost::describe::enum_to_string(carDataSO->carType, "None");
    // The series have their English names everywhere, and so their English capitals: ELITE, not ELİTE.
    const std::string name = engine::ToUpper(Texts::Get("CarTypeTable", series), engine::culture::us);
    return engine::ToUpper(Texts::Get("General5", "Car series", {{"series", name}}));
}

ProductSaveData* ProductData::productSaveData() const {
    PlayerDatabase* player = PlayerDatabase::Instance();
    return player ? player->productsSaveDataHolder.GetProductBySpecialId(specialId) : nullptr;
}

int ProductData::GetPackCount(bool isLargePack) const {
    using Place = ProductPlacePointType;
    const Economy& economy = Economy::Get();
    if (productType == ProductType::SkillSupriseBox) return economy.pack.Of(isLargePack);
    if (productType == ProductType::RaceTrackBox) return economy.trackPack.Of(isLargePack);
    if (productType == ProductType::MegaSupriseBox) return economy.megaPack.Of(isLargePack);
    if (placePointType == Place::shelf_8x ||
        (placePointType == Place::MegaSupriseBox && productType == ProductType::Misc))
        return economy.shelfOfEight.Of(isBigBox);
    if (placePointType == Place::shelf_16x) return economy.shelfOfSixteen.Of(isBigBox);
    return economy.pack.Of(isLargePack);
}

float ProductData::GetPackPrice(bool isLargePack) const {
    const ProductSaveData* prices = productSaveData();
    const float price = (prices ? prices->marketPriceStart : unitPrice) * static_cast<float>(GetPackCount(isLargePack));
    return std::round(price * 100) / 100;  // after it has drifted, too
}

}  // namespace core
