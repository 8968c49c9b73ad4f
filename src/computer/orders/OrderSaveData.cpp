#include "computer/orders/OrderSaveData.h"

#include "core/catalogue/BaseOnlineOrderAllDataScriptableObject.h"
#include "core/catalogue/ContainerManager.h"
#include "core/record/PlayerDatabase.h"
#include "core/saves/Guid.h"
#include "engine/base/log.h"
#include "engine/text/Texts.h"
#include "engine/time/Random.h"
#include "world/day/WorldManager.h"

#include <cmath>

namespace computer {

using core::ProductType;
using engine::Random;

void OrderSaveData::GenerateRandomNewOrder() {
    const core::ContainerManager& catalogue = *core::ContainerManager::Instance();

    OrderId = core::Guid::Random().ToText();
    int messages = 0;
    while (engine::Texts::Has("CustomerOrderMessageTable", engine::Text("Message", messages))) ++messages;
    orderTextID = Random::Int(0, messages);
    avatarIndex =
        Random::Int(0, static_cast<int>(catalogue.baseOnlineOrderAllDataScriptableObject->orderImageList.size()));

    std::vector<const core::ProductData*> orderable;
    for (const auto& product : catalogue.baseProductsScriptableObjects->allProductsDataList)
        if (catalogue.CanBeOrdered(product->productData)) orderable.push_back(&product->productData);
    Random::Shuffle(orderable);
    orderable.resize(std::min<std::size_t>(orderable.size(), Random::Int(1, 4)));

    float worth = 0;  // in the shop
    int pieces = 0;
    for (const core::ProductData* product : orderable) {
        const int count = Random::Int(1, 5);
        productsDataList.push_back({product->specialId, count, 0});
        const core::ProductSaveData* prices = product->productSaveData();
        worth += static_cast<float>(count) * (prices ? prices->currentMarketPrice : product->unitPrice);
        pieces += count;
    }
    OrderPrice = static_cast<int>(std::ceil(worth * 1.2f));
    CountDownTime = 180 + 15 * static_cast<float>(pieces);
    OrderStartDay = world::WorldManager::Today();
    OrderEndDay = OrderStartDay + Random::Int(2, 5);
}

}  // namespace computer
