#pragma once

#include "core/catalogue/BaseProductsScriptableObjects.h"
#include "core/catalogue/BaseSkillDataSO.h"
#include "core/catalogue/BrandsData.h"
#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/FurnitureData.h"
#include "core/catalogue/PaintData.h"
#include "core/catalogue/RemoteConfigScriptableObject.h"
#include "core/catalogue/WorkerData.h"

namespace core {

class BaseOnlineOrderAllDataScriptableObject;
class BasePropertyScriptableObjects;

/// Where the shop scene finds every catalogue:
///
///     ContainerManager::Instance()->baseFurnituresScriptableObjects->GetFurnitureDataById(id)
///
/// Each catalogue looks things up by their id and gives its first entry when there is no such thing.
class ContainerManager : public engine::Component {
public:
    /// The first one created. None in the main menu.
    static ContainerManager* Instance();
    /// As its catalogue finds it; null where there is none.
    static ProductScriptableObjects* FindProduct(int specialId);
    /// Whether the player can order it for the shop now.
    bool CanBeOrdered(const ProductData& product) const;

    engine::Ref<BaseProductsScriptableObjects> baseProductsScriptableObjects;
    engine::Ref<BaseProductsScriptableObjects> baseGamePassProductsScriptableObjects;  // rewards of the season pass
    engine::Ref<BaseBrandsScriptableObjects> baseBrandsScriptableObjects;
    engine::Ref<BaseBrandsScriptableObjects> skillBrandsSciprtableObjects;
    engine::Ref<BasePropertyScriptableObjects> basePropertyMaterialsScriptableObjects;
    engine::Ref<BaseCarDataSO> baseCarDataSO;
    engine::Ref<BaseAllSkillDataSO> baseSkillDataSO;
    engine::Ref<BasePaintScriptableObject> basePaintScriptableObject;
    engine::Ref<BaseFurnitureScriptableObject> baseFurnituresScriptableObjects;
    engine::Ref<BaseFurnitureScriptableObject> baseGamePassScriptableObjects;  // rewards of the season pass
    engine::Ref<BaseWorkersScriptableObject> baseCashierWorkerData;
    engine::Ref<BaseWorkersScriptableObject> baseAisleWorkerData;  // shelf stockers
    engine::Ref<BaseWorkersScriptableObject> baseStorageWorkerData;
    engine::Ref<RemoteConfigScriptableObject> clothingRemoteConfigScriptableObject;
    engine::Ref<BaseOnlineOrderAllDataScriptableObject> baseOnlineOrderAllDataScriptableObject;

protected:
    void WhenCreated() override;

private:
    BOOST_DESCRIBE_CLASS(ContainerManager, (engine::Component),
                         (baseProductsScriptableObjects, baseGamePassProductsScriptableObjects,
                          baseBrandsScriptableObjects, skillBrandsSciprtableObjects,
                          basePropertyMaterialsScriptableObjects, baseCarDataSO, baseSkillDataSO,
                          basePaintScriptableObject, baseFurnituresScriptableObjects, baseGamePassScriptableObjects,
                          baseCashierWorkerData, baseAisleWorkerData, baseStorageWorkerData,
                          clothingRemoteConfigScriptableObject, baseOnlineOrderAllDataScriptableObject),
                         (), ())
};

}  // namespace core
