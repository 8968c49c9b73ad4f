#include "collection/lists/CollectionTemplateUI.h"

#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/record/ProductSaveData.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"

namespace collection {

using namespace engine;

REGISTER_COMPONENT(CollectionTemplateUI)

void CollectionTemplateUI::Figure::Show(float of100, bool secret) {
    value->SetText(secret ? "???" : std::to_string(int(of100)));
    bar->SetFill(secret ? 0 : of100 / 100);
}

void CollectionTemplateUI::Setup(core::ProductScriptableObjects& car, bool opponentRace) {
    constexpr const char* rarities[] = {"common", "uncommon", "rare", "epic", "legendary", "mythical", "special"};
    ProductScriptableObjects = &car;
    const core::ProductData& product = car.productData;
    const core::CarDataSO& data = *product.carDataSO;
    const std::string rarity = rarities[int(product.rarityValue)];
    qualityIcon->SetRarity(rarity);
    if (icon) {
        icon->SetPicture(product.marketIcon);
        bg->SetColor(Theme::GetColor("rarity." + rarity + ".tint"));
    }
    collectionNameText->SetText(product.Name());
    if (quantityText) quantityText->SetText(Text("x", Record().count));
    for (std::size_t i = 0; i < skillStarts.size(); ++i) skillStarts[i]->SetActive(int(i) < data.skillCapacity);
    ShowFigures(1, opponentRace);
    if (newNotificationIconTransform) newNotificationIconTransform->SetActive(Record().isNew);
    Object().SetActive(true);
}

void CollectionTemplateUI::ShowFigures(float share, bool opponentRace) {
    const core::CarDataSO& data = *ProductScriptableObjects->productData.carDataSO;
    speed.Show(share * data.originalSpeed, opponentRace);
    handling.Show(share * data.handlingValue);
    durability.Show(share * data.durabilityValue);
    if (carValueText) carValueText->SetText(FormatMoney(share * Price()));
}

void CollectionTemplateUI::ClearNew() {
    Record().isNew = false;
    if (newNotificationIconTransform) newNotificationIconTransform->SetActive(false);
}

CollectionSaveDataBase& CollectionTemplateUI::Record() const {
    return *CollectionSaveData(*ProductScriptableObjects->productData.carDataSO);
}

float CollectionTemplateUI::Price() const {
    return ProductScriptableObjects->productData.productSaveData()->currentMarketPrice;
}

}  // namespace collection
