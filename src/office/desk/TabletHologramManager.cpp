#include "office/desk/TabletHologramManager.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Model.h"
#include "office/houses/PurchasableHouseData.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(TabletHologramManager)

void TabletHologramManager::WhenEnabled() {
    constexpr int columns = 4;
    constexpr Vec2 first{0.435f, -0.25f}, step{-0.29f, 0.42f};  // from the far left of whoever looks
    auto* houses = PurchasableHouseData::Instance();
    if (!houses) return;
    for (int i = 0; i < static_cast<int>(houses->adverts.size()); ++i) {
        const HouseAdvert& advert = houses->adverts[static_cast<std::size_t>(i)];
        const std::string& color = houses->GetHouse(advert.houseNo)->purchased ? green : advert.hasSign ? orange : gray;
        Transform* place = GetTransform().Child(i);
        if (!place) place = &Instantiate(*house, &GetTransform()).GetTransform();
        place->SetLocalPosition({first.x + step.x * float(i % columns), 0, first.y + step.y * float(i / columns)});
        place->Need<Model>().SetShape(Text("old_office/house_box main=cream roof='", color, "' ground='", color,
                                           "' number=", advert.houseNo, " model=", advert.houseNo % 3));
    }
}

}  // namespace office
