#include "core/catalogue/WorkerData.h"
#include "core/saves/LevelManager.h"
#include "customers/staff/WorkerController.h"
#include "customers/staff/WorkersManager.h"
#include "engine/storage/Background.h"
#include "screens/FerrowLogo.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/boxes/StorageShelf.h"
#include "shopfloor/carry/Carryable.h"
#include "support/Screen.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

using namespace engine;
using namespace shopfloor;
using StoreroomTest = TestWorld;

namespace {

/// Every place of every rack: what belongs there, what stands there and how much is in it; then the boxes elsewhere.
std::vector<std::string> Storeroom() {
    std::vector<std::string> all;
    for (const StorageShelf* rack : World::Get().FindAll<StorageShelf>())
        for (const auto& place : rack->boxPoints) {
            all.push_back(Text(place->Name(), " for ", place->AssignedSignTag));
            const ProductBoxController* box = place->AssignedProductBox;
            if (!box) continue;
            const float askew = glm::distance(box->GetTransform().Position(), place->GetTransform().Position());
            all.back() += Text(": ", box->placeableInteractInfoBox->placedProductsCount, askew < 0.02f ? "" : " askew",
                               box->carryable->isInStorageShelf ? "" : " loose");
        }
    for (const ProductBoxController* box : World::Get().FindAll<ProductBoxController>())
        if (!box->AssignedStorageShelfPoint)
            all.push_back(Text(box->Name(), ": ", box->placeableInteractInfoBox->placedProductsCount));
    std::sort(all.begin(), all.end());
    return all;
}

}  // namespace

TEST_F(StoreroomTest, ComesBackAsItWasAndItsWorkersWalkInAgain) {
    screens::FerrowLogo::gameOpenedFirstTime = true;
    Scenes::Load("menu");
    RunSeconds(0.5f);
    Click("Start");
    RunSeconds(5);
    const auto* gus = Assets::Find<core::WorkersScriptableObject>("gus");
    customers::WorkersManager::Instance()->HireWorker(gus->workerData);
    const auto arms = [&] {
        return World::Get().FindDeep("Gus Barrowby")->GetComponent<customers::WorkerController>()->carryController;
    };
    StorageShelf& rack = *World::Get().FindFirst<StorageShelf>();
    arms()->Lift(*World::Get().FindDeep("Forgotten stock")->GetComponent<Carryable>());
    rack.boxPoints[4]->AddBox(*arms(), false);
    RunSeconds(2);
    arms()->Lift(*World::Get().FindDeep("Old stock")->GetComponent<Carryable>());
    RunSeconds(0.4f);
    const std::vector<std::string> before = Storeroom();
    EXPECT_THAT(before, testing::IsSupersetOf({"Place 3 for 1101", "Place 5 for 1602: 6", "Old stock: 12"}));

    core::LevelManager::Instance()->SaveGame();
    RunFrames(1);
    Background::Finish();
    RunSeconds(0.1f);
    core::LevelManager::Instance()->QuitToMenu();
    RunSeconds(2);
    Click("Continue");
    RunSeconds(0.1f);
    for (int i = 0; i < 5000 && core::LevelManager::Instance()->IsLoading(); ++i) RunFrames(1);
    RunSeconds(3);
    EXPECT_EQ(Storeroom(), before);
    const SceneObject& stock = *World::Get().FindDeep("Old stock");
    EXPECT_TRUE(stock.GetTransform().Position().y < 0.2f || stock.GetComponent<Carryable>()->isCurrentlyMoving)
        << "fell from the arms that held it; a worker who comes by takes it up again";
    EXPECT_TRUE(World::Get().FindDeep("Gus Barrowby"));
}
