#pragma once

#include "core/catalogue/ContainerManager.h"

#include <deque>

namespace core {

/// A catalogue for tests of what uses it: a few products, brands and workers, made in code.
class SmallCatalogue {
public:
    /// Fill the lists first, then open it as the shop scene does.
    void Open() {
        engine::SceneObject& object = engine::World::Get().CreateInactive("Catalogue");
        ContainerManager& manager = object.AddComponent<ContainerManager>();
        manager.baseProductsScriptableObjects = &products;
        manager.baseGamePassProductsScriptableObjects = &passProducts;
        manager.baseBrandsScriptableObjects = &brands;
        manager.skillBrandsSciprtableObjects = &skillBrands;
        manager.baseCarDataSO = &cars;
        manager.baseCashierWorkerData = &cashiers;
        manager.baseAisleWorkerData = &stockers;
        manager.baseStorageWorkerData = &storageWorkers;
        object.SetActive(true);
    }

    ProductData& AddProduct(int specialId, ProductType type, float unitPrice) {
        ProductScriptableObjects& asset = productAssets.emplace_back();
        asset.productData.specialId = specialId;
        asset.productData.productType = type;
        asset.productData.unitPrice = unitPrice;
        products.allProductsDataList.emplace_back(&asset);
        return asset.productData;
    }
    void AddBrand(BaseBrandsScriptableObjects& catalogue, std::string name, bool unlockInStart) {
        BrandsScriptableObjects& asset = brandAssets.emplace_back();
        asset.brandsData.name = std::move(name);
        asset.unlockInStart = unlockInStart;
        catalogue.allBrandsDataList.emplace_back(&asset);
    }
    void AddWorker(BaseWorkersScriptableObject& catalogue, std::string specialId, int salary) {
        WorkersScriptableObject& asset = workerAssets.emplace_back();
        asset.workerData.specialId = std::move(specialId);
        asset.workerData.salary = salary;
        catalogue.allWorkerDataList.emplace_back(&asset);
    }

    BaseProductsScriptableObjects products, passProducts;
    BaseBrandsScriptableObjects brands, skillBrands;
    BaseCarDataSO cars;
    BaseWorkersScriptableObject cashiers, stockers, storageWorkers;

private:
    std::deque<ProductScriptableObjects> productAssets;
    std::deque<BrandsScriptableObjects> brandAssets;
    std::deque<WorkersScriptableObject> workerAssets;
};

}  // namespace core
