#include "core/catalogue/ContainerManager.h"
#include "core/saves/LevelManager.h"
#include "customers/staff/RestBrain.h"
#include "customers/staff/StockerBrain.h"
#include "customers/staff/WorkerChairController.h"
#include "customers/staff/WorkerSpawner.h"
#include "customers/staff/WorkersManager.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "engine/ui/Theme.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/boxes/ProductCargoBox.h"
#include "shopfloor/boxes/StorageShelf.h"
#include "shopfloor/carry/BoxOpenClose.h"
#include "shopfloor/delivery/TruckItemSpawner.h"
#include "shopfloor/placing/Placeable.h"
#include "shopfloor/registry/LinnetController.h"
#include "support/TestWorld.h"
#include "world/day/WorldManager.h"
#include "world/people/Person.h"

#include <set>

using namespace customers;
using namespace engine;
using namespace shopfloor;

namespace {

/// An open field with the staff's places and the delivery area of the shop, a rack between them and a shelf.
class Staff : public TestWorld {
protected:
    Staff() {
        SceneObject& floor = World::Get().CreateInactive("Floor");
        floor.GetTransform().SetPosition({0, -0.5f, 0});
        floor.AddComponent<BoxCollider>().SetSize({90, 1, 60});
        floor.SetActive(true);
        CreateObject("Ground").AddComponent<NavGround>();
        Scenes::Add("shop/catalogue");
        Scenes::Add("shop/staff");
        Scenes::Add("shop/deliveries");
        shop = &CreateObject("Registry").AddComponent<LinnetController>();
        manager = &CreateObject("Manager").AddComponent<WorkersManager>();
        rack = Put("furniture/storage_rack", {-8, 0, 8}, 180).GetComponent<StorageShelf>();
        shelf = &Put("furniture/shop_shelf", {-6, 0, 2});
        RunSeconds(0.3f);
    }

    static SceneObject& Put(const char* what, Vec3 place, float yaw = 0) {
        return Instantiate(*Template::Find(what), place, FromEuler({0, yaw, 0}));
    }
    static int Id(const char* product) {
        return Assets::Find<core::ProductScriptableObjects>(product)->productData.specialId;
    }
    static ProductBoxController& Box(const char* product, int count, Vec3 place) {
        auto& box = Put("delivery/box", place).Need<ProductBoxController>();
        Fill(*box.placeableInteractInfoBox, product, count);
        return box;
    }
    static void Fill(PlaceableInteractInfoBase& area, const char* product, int count) {
        area.lastProductSpecialId = Id(product);
        area.SpawnProducts(count);
    }
    PlaceableInteractInfoBase& Board(int number) {
        return *shelf->GetComponentsInChildren<PlaceableInteractInfoBase>().at(std::size_t(number));
    }
    void Store(ProductBoxController& box, int place) {
        box.GetTransform().SetPosition(rack->boxPoints[std::size_t(place)]->GetTransform().Position());
        rack->boxPoints[std::size_t(place)]->AssignedSignTag = box.placeableInteractInfoBox->lastProductSpecialId;
        rack->boxPoints[std::size_t(place)]->UpdateSign();
    }
    WorkerController& Hire(const char* who) {
        const auto* worker = Assets::Find<core::WorkersScriptableObject>(who);
        manager->HireWorker(worker->workerData);
        auto& body = *World::Get().FindDeep(worker->workerData.name)->GetComponent<WorkerController>();
        body.navmeshAgent->Warp({-8, 0, 5});  // it would be a long way on foot
        return body;
    }

    Ref<LinnetController> shop;
    Ref<WorkersManager> manager;
    Ref<StorageShelf> rack;
    Ref<SceneObject> shelf;
};

}  // namespace

TEST_F(Staff, WarehouseWorkersStoreEachBoxOnceWhereItBelongs) {
    std::vector<Ref<ProductBoxController>> boxes;
    for (const char* product : {"box_basic", "box_faster", "box_basic", "keyring"})
        boxes.emplace_back(&Box(product, 3, {-14 + 0.9f * float(boxes.size()), 0, 5}));
    boxes[0]->boxOpenClose->Open(false);
    ProductBoxController& elsewhere = Box("keyring", 3, {2, 0, 2});
    ProductBoxController& empty = Box("keyring", 0, {-13, 0, 7});
    rack->boxPoints[4]->AssignedSignTag = Id("box_faster");
    rack->boxPoints[5]->AssignedSignTag = Id("mega_basic");
    const WorkerController* workers[] = {&Hire("gus"), &Hire("ines")};

    bool bothCarried = false;
    for (int i = 0; i < 900; ++i) {
        RunFrames(1, 0.1f);
        const Ref<Carryable> held[] = {workers[0]->carryController->currentCarryable,
                                       workers[1]->carryController->currentCarryable};
        if (held[0] && held[1]) {
            bothCarried = true;
            ASSERT_NE(held[0].Get(), held[1].Get());
        }
    }
    EXPECT_TRUE(bothCarried);
    std::set<StorageShelfPoint*> places;
    for (const auto& box : boxes) {
        StorageShelfPoint* place = box->AssignedStorageShelfPoint;
        ASSERT_TRUE(place);
        places.insert(place);
        EXPECT_EQ(place->AssignedSignTag, box->placeableInteractInfoBox->lastProductSpecialId);
        EXPECT_LT(glm::distance(place->GetTransform().Position(), box->GetTransform().Position()), 0.01f);
        EXPECT_FALSE(box->boxOpenClose->isOpened);
    }
    EXPECT_EQ(places.size(), boxes.size());
    EXPECT_EQ(boxes[1]->AssignedStorageShelfPoint, rack->boxPoints[4]);
    EXPECT_FALSE(elsewhere.AssignedStorageShelfPoint);
    EXPECT_FALSE(empty.AssignedStorageShelfPoint);
    for (const auto& place : rack->boxPoints) EXPECT_FALSE(place->isAnyWorkerGoingToThis);
}

TEST_F(Staff, WhoWaitsForWorkStepsOutOfNewFurniture) {
    const Transform& worker = Hire("gus").GetTransform();
    RunSeconds(20, 0.1f);
    const Vec3 place = worker.Position();
    Put("race/grand_table", place);
    RunSeconds(20, 0.1f);
    EXPECT_GT(glm::distance(worker.Position(), place), 1);
    EXPECT_TRUE(Navigation::NearestPoint(worker.Position(), 0.1f));
}

TEST_F(Staff, WhoSharedAPlaceGoesToOneThatIsFreeAgain) {
    std::vector<const Transform*> workers;
    for (const char* who : {"barnaby", "tilly", "otis", "nell", "gus", "ines", "moss", "pip"})
        workers.push_back(&Hire(who).GetTransform());
    RunSeconds(40, 0.1f);
    SceneObject& table = Put("race/grand_table", {-7.6f, 0, 10.2f}, 90);
    RunSeconds(40, 0.1f);
    Destroy(&table);
    RunSeconds(40, 0.1f);
    for (const auto* place : World::Get().FindAll<RestPoint>())
        EXPECT_TRUE(std::ranges::any_of(workers, [&](const Transform* worker) {
            return glm::distance(worker->Position(), place->GetTransform().Position()) < 0.2f;
        })) << place->Name();
}

TEST_F(Staff, NobodyFetchesABoxThatFitsNowhereAndOneOfThemSaysSo) {
    for (int i = 1; i < 6; ++i) rack->boxPoints[std::size_t(i)]->AssignedSignTag = Id("keyring");
    const Ref<ProductBoxController> boxes[] = {&Box("box_basic", 3, {-12, 0, 5}), &Box("box_basic", 3, {-13, 0, 5})};
    std::vector<int> waiting;
    StorageWorkerBrain::FindsNoPlace.Add(
        &*shop, [&](const core::ProductData& product) { waiting.push_back(product.specialId); });
    Hire("gus");
    Hire("ines");
    RunSeconds(40, 0.1f);
    EXPECT_EQ(waiting, std::vector<int>{Id("box_basic")});
    EXPECT_NE(!boxes[0]->AssignedStorageShelfPoint, !boxes[1]->AssignedStorageShelfPoint);
    EXPECT_FALSE(boxes[0]->carryable->isCurrentlyMoving || boxes[1]->carryable->isCurrentlyMoving);
}

TEST_F(Staff, AStockerFillsShelvesAndThrowsEmptyBoxesAway) {
    Fill(Board(0), "box_basic", 28);
    Fill(Board(1), "box_basic", 27);
    Fill(Board(2), "box_faster", 1);
    const Ref<ProductBoxController> small = &Box("box_basic", 4, {0, 0, 0}), large = &Box("box_basic", 6, {0, 0, 0});
    Store(*small, 0);
    Store(*large, 3);
    Hire("barnaby");
    RunSeconds(90, 0.1f);
    EXPECT_EQ(Board(0).placedProductsCount, 30);
    EXPECT_EQ(Board(1).placedProductsCount, 30);
    EXPECT_EQ(Board(2).placedProductsCount, 1) << "no box holds more of these";
    ASSERT_NE(!small, !large) << "one is used up";
    const ProductBoxController& left = small ? *small : *large;
    EXPECT_EQ(left.placeableInteractInfoBox->placedProductsCount, 5);
    EXPECT_TRUE(left.AssignedStorageShelfPoint);
}

TEST_F(Staff, AStockerSaysOnceADayWhatHasNoBoard) {
    Fill(Board(0), "box_basic", 30);
    Store(Box("box_basic", 4, {0, 0, 0}), 0);
    const auto bring = [&] {
        ProductBoxController& box = Box("box_ultra", 4, {0, 0, 0});
        Store(box, 3);
        return Ref(&box.Object());
    };
    const Ref<SceneObject> first = bring();
    std::vector<int> missing;
    StoreWorkerBrain::WaitsForBoard.Add(
        &*shop, [&](const core::ProductData& product) { missing.push_back(product.specialId); });
    Hire("barnaby");
    Hire("tilly");
    RunSeconds(30, 0.1f);
    Destroy(&*first);
    RunSeconds(10, 0.1f);
    bring();
    RunSeconds(10, 0.1f);
    EXPECT_EQ(missing, std::vector<int>{Id("box_ultra")});
    CreateObject("Clock").AddComponent<world::WorldManager>().totalDays = 1;
    RunSeconds(10, 0.1f);
    EXPECT_EQ(missing, std::vector<int>(2, Id("box_ultra")));
}

TEST_F(Staff, WearTheUniformThatWasChosenAlsoAfterALoad) {
    const Color chosen = Theme::GetColor("grape");
    const auto shirt = [](const WorkerController& who) { return who.Need<world::Person>().GetLook().colors.at("top"); };
    const WorkerController& barnaby = Hire("barnaby");
    RunFrames(2);
    EXPECT_NE(shirt(barnaby), chosen);
    manager->UniformOf(core::WorkerType::StoreWorker, true).shirt = "grape";
    WorkersManager::OnWorkerUniformCustomize.Raise();
    EXPECT_EQ(shirt(barnaby), chosen);

    const auto saved = manager->SaveMembers();
    manager->UniformOf(core::WorkerType::StoreWorker, true).shirt = "";
    manager->LoadMembers(saved);
    manager->DismissalWorker(Assets::Find<core::WorkersScriptableObject>("barnaby")->workerData);
    const WorkerController &again = Hire("barnaby"), &tilly = Hire("tilly");
    RunFrames(2);
    EXPECT_EQ(shirt(again), chosen);
    EXPECT_NE(shirt(tilly), chosen) << "women have their own";
}

TEST_F(Staff, AStockerWithABoxThatFitsNowhereServesOtherBoards) {
    Fill(Board(0), "box_basic", 28);
    Fill(Board(1), "box_faster", 1);
    const Ref<ProductBoxController> first = &Box("box_basic", 6, {0, 0, 0});
    Store(*first, 0);
    WorkerController& worker = Hire("barnaby");
    for (int i = 0; i < 600 && worker.carryController->currentCarryable != first->carryable; ++i) RunFrames(1, 0.1f);
    for (int place = 0; place < 6; ++place) Store(Box("box_faster", 5, {0, 0, 0}), place);
    RunSeconds(90, 0.1f);
    EXPECT_EQ(Board(0).placedProductsCount, 30);
    EXPECT_GT(Board(1).placedProductsCount, 5);
    ASSERT_TRUE(first);
    Fill(Board(0), "box_basic", 26);
    RunSeconds(90, 0.1f);
    EXPECT_EQ(Board(0).placedProductsCount, 30) << "the box is fetched again";
}

TEST_F(Staff, SeeToWhatOneOfThemLeftBehindAndToBothBays) {
    const ProductBoxController &left = Box("box_basic", 3, {4, 0, 0}), &other = Box("keyring", 3, {-15, 0, 19.5f}),
                               &players = Box("keyring", 3, {5, 0, 3});
    WorkerController& gus = Hire("gus");
    gus.carryController->Lift(*left.carryable);
    gus.navmeshAgent->Warp({4, 0, -2});
    manager->DismissalWorker(Assets::Find<core::WorkersScriptableObject>("gus")->workerData);
    Hire("ines");
    RunSeconds(90, 0.1f);
    EXPECT_TRUE(left.AssignedStorageShelfPoint);
    EXPECT_TRUE(other.AssignedStorageShelfPoint);
    EXPECT_FALSE(players.AssignedStorageShelfPoint) << "what the player puts down stays there";
}

TEST_F(Staff, TheOldHandEmptiesTheCrateIntoABoxAndSitsDown) {
    SceneObject& crate = World::Get().CreateInactive("Crate");
    crate.GetTransform().SetPosition({-10, 0, 9});
    auto& goods = crate.AddComponent<ProductCargoBox>();
    goods.itemTakePoints = {&crate.GetTransform()};
    const int keyring = Id("keyring");
    goods.LoadMembers({keyring, 6});
    crate.SetActive(true);
    core::LevelManager::onGameLoaded.Raise();
    ProductBoxController &box = Box("keyring", 7, {-6, 0, 6}), &spare = Box("keyring", 0, {-5, 1.4f, 6});
    spare.Need<Rigidbody>().SetKinematic(true);  // as on a pile of others
    const auto& chair = Put("furniture/staff_chair", {-8, 0, 11}).Need<WorkerChairController>();
    const Ref<SceneObject> stock = &crate;
    bool sat = false;
    for (int i = 0; i < 4000; ++i) {
        RunFrames(1, 0.1f);
        sat |= chair.HasWorker();
    }
    EXPECT_FALSE(stock);
    EXPECT_EQ(box.placeableInteractInfoBox->placedProductsCount, 12);
    EXPECT_TRUE(sat);
    EXPECT_EQ(spare.placeableInteractInfoBox->placedProductsCount, 1) << "what the full box has no room for";
}

TEST_F(Staff, WhoIsDisturbedPlansAnew) {
    Fill(Board(0), "box_basic", 20);
    const Ref<ProductBoxController> taken = &Box("box_basic", 5, {0, 0, 0}), other = &Box("box_basic", 5, {-12, 0, 5});
    Store(*taken, 2);
    WorkerController& worker = Hire("barnaby");
    const auto runUntil = [&](auto condition) {
        for (int i = 0; i < 600 && !condition(); ++i) RunFrames(1, 0.1f);
        ASSERT_TRUE(condition());
    };
    runUntil([&] { return worker.walkingState.carryable == taken->carryable; });

    // Somebody else takes the box that the worker walks to.
    SceneObject& somebody = Put("people/person", {0, 0, 0});
    auto& arms = somebody.AddComponent<CarryControllerBase>();
    arms.carryPoint = &somebody.GetTransform();
    taken->carryable->Carry(arms);
    runUntil([&] { return worker.carryController->currentCarryable == other->carryable; });

    // The shelf is moved while the worker is on the way to it, and then put elsewhere.
    runUntil([&] { return worker.walkingState.Walking; });
    auto& furniture = shelf->Need<Placeable>();
    furniture.StartMove(true);
    RunSeconds(1);
    EXPECT_TRUE(worker.carryController->currentCarryable);
    shelf->GetTransform().SetPosition({-2, 0, 3});
    furniture.OnPlace();
    runUntil([&] { return Board(0).placedProductsCount == 25; });
}

TEST_F(Staff, WalkRoundFurnitureThatIsPutInTheirWay) {
    const ProductBoxController& box = Box("box_basic", 5, {-13, 0, 5});
    WorkerController& worker = Hire("gus");
    RunSeconds(2, 0.05f);
    ASSERT_TRUE(worker.walkingState.Walking);
    const Transform& barrier = Put("furniture/shop_shelf", {-10.8f, 0, 5}, 90).GetTransform();
    for (int i = 0; i < 800 && !box.AssignedStorageShelfPoint; ++i) {
        RunFrames(1, 0.05f);
        const Vec3 place = barrier.PointToLocal(worker.GetTransform().Position());
        ASSERT_FALSE(std::abs(place.x) < 0.95f && std::abs(place.z) < 0.25f) << "walks through it";
    }
    EXPECT_TRUE(box.AssignedStorageShelfPoint);
}

TEST_F(Staff, AreHiredOnceComeWithALoadedGameAndLeaveTheirBox) {
    Ref<WorkerController> gus = &Hire("gus");
    EXPECT_EQ(&Hire("gus"), gus.Get());
    Hire("barnaby");
    const auto saved = manager->SaveMembers();
    EXPECT_EQ(manager->workersSaveDataHolder.allWorkerSaveDataList.size(), 2u);

    ProductBoxController& box = Box("box_basic", 5, {-12, 0, 5});
    gus->carryController->Lift(*box.carryable);
    manager->DismissalWorker(Assets::Find<core::WorkersScriptableObject>("gus")->workerData);
    EXPECT_FALSE(gus);
    RunSeconds(1);
    EXPECT_FALSE(box.carryable->isCurrentlyMoving);
    EXPECT_LT(box.GetTransform().Position().y, 0.1f);
    EXPECT_FALSE(manager->workersSaveDataHolder.HasWorker("gus"));

    manager->LoadMembers(saved);
    World::Get().DestroyNow(World::Get().FindDeep("Barnaby Fudge"));
    core::LevelManager::onGameLoaded.Raise();
    EXPECT_TRUE(World::Get().FindDeep("Gus Barrowby"));
    EXPECT_TRUE(World::Get().FindDeep("Barnaby Fudge"));
}
