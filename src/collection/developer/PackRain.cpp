#include "collection/developer/PackRain.h"

#include "collection/CarLook.h"
#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/ContainerManager.h"
#include "engine/data/describe.h"
#include "engine/data/values.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Model.h"
#include "engine/time/Random.h"

namespace collection {

using namespace engine;

REGISTER_COMPONENT(PackRain)

Routine PackRain::Fall() {
    constexpr float apart = 0.02f, width = 1.2f, height = 1.2f, ahead = 1.6f;  // seconds; metres
    const Camera* eye = Camera::Main();
    if (!eye) co_return;
    const Vec3 middle = eye->GetTransform().PointToWorld({0, 0, ahead}) + up * height;
    auto& products = *core::ContainerManager::Instance()->baseProductsScriptableObjects;
    for (int i = 0; i < packs; ++i) {
        const auto series = core::QualityType(Random::Int(1, int(AllValues<core::QualityType>().size())));
        const core::CarDataSO& car = *Random::Pick(products.GetCarList(series))->productData.carDataSO;
        const Vec3 place = middle + Vec3(Random::Float(-width, width), 0, Random::Float(-width, width)) / 2.0f;
        const Vec3 turn(Random::Float(0, 360), Random::Float(0, 360), Random::Float(0, 360));
        SceneObject& pack = Instantiate(*carPack, place, FromEuler(turn));
        pack.Need<Model>().SetShape(CarLook::OnCard(car.specialId));
        CollectionSaveData(car)->AddCount(1);
        co_await Seconds{apart};
    }
}

}  // namespace collection
