/*
 * Puts the game's furniture into an empty world and checks how goods get onto it, move between
 * places, are counted, saved and found by customers. Put() makes a piece of furniture, Area()
 * picks one of its places and Fill() stocks it; MoveFromThis() then carries one product at a time,
 * and the registry reports the stock and the shelf or till to walk to. Refusals arrive as texts in
 * messages. Two tests go further: one saves and loads the whole shop scene, the other tries the
 * catalogue on the shelves and measures how the goods stand.
 */
#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/ContainerManager.h"
#include "core/record/CarPaintsSaveDataHolder.h"
#include "core/saves/LevelManager.h"
#include "customers/checkout/CashierController.h"
#include "customers/checkout/GetCashier.h"
#include "customers/visit/CustomerCart.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/areas/PlaceableInteractInfoExhibit.h"
#include "shopfloor/areas/PlaceableInteractInfoShelf.h"
#include "shopfloor/placing/Placeable.h"
#include "shopfloor/registry/LinnetController.h"
#include "support/TestWorld.h"
#include "ui/MessageDisplayerUI.h"

#include <gmock/gmock.h>

namespace shopfloor {

using namespace engine;
using core::ProductScriptableObjects;
using testing::ElementsAre;

/// The game's own furniture and goods in an empty world.
class AreasTest : public TestWorld {
protected:
    AreasTest() {
        // Inactive until it has its product list, so that the container doesn't start without one.
        SceneObject& catalogue = World::Get().CreateInactive("Catalogue");
        catalogue.AddComponent<core::ContainerManager>().baseProductsScriptableObjects =
            Assets::Find<core::BaseProductsScriptableObjects>("catalogue/products");
        catalogue.SetActive(true);
        shop = &CreateObject("Registry").AddComponent<LinnetController>();
        ui::MessageDisplayerUI::onLeftMessage.Add(shop, [this](std::string text, Color) { messages.push_back(text); });
    }

    static SceneObject& Put(const char* furniture, Vec3 place = Vec3(0)) {
        return Instantiate(*Template::Find(std::string("furniture/") + furniture), place, noTurn);
    }
    static PlaceableInteractInfoBase& Area(const SceneObject& furniture, int number = 0) {
        // Places count from 0 in the order of the children; at() throws when the furniture has
        // fewer.
        return *furniture.GetComponentsInChildren<PlaceableInteractInfoBase>().at(std::size_t(number));
    }
    static core::ProductData& Product(const char* name) {
        return Assets::Find<ProductScriptableObjects>(name)->productData;
    }
    static PlaceableInteractInfoBase& Fill(PlaceableInteractInfoBase& area, const char* product, int count) {
        // SpawnProducts() is given a count alone and takes the product from this id, so the id has
        // to be set first. A count beyond the capacity fills the place and stops there.
        area.lastProductSpecialId = Product(product).specialId;
        area.SpawnProducts(count);
        return area;
    }

    Ref<LinnetController> shop;
    std::vector<std::string> messages;
};

TEST_F(AreasTest, GoodsMoveOneByOneAndAreCounted) {
    SceneObject& shelf = Put("shop_shelf");
    PlaceableInteractInfoBase &from = Fill(Area(shelf, 0), "box_basic", 2), &to = Area(shelf, 1);
    const int id = Product("box_basic").specialId;
    Fill(Area(shelf, 2), "box_faster", 1);

    from.MoveFromThis(to, true);
    EXPECT_EQ(from.placedProductsCount, 1);
    EXPECT_EQ(to.placedProductsCount, 1);
    EXPECT_EQ(to.lastProductSpecialId, id);
    EXPECT_EQ(LinnetController::GetInStoreStockCount(id), 2);
    // A moved product travels for a while. The counts change at once, but its position can be
    // compared only after it has landed.
    RunSeconds(1);
    const Transform& moved = to.productsInfoList[0]->GetTransform();
    EXPECT_EQ(moved.Parent(), &to.GetTransform());
    EXPECT_NEAR(glm::distance(moved.LocalPosition(), to.placePointData.placePointsData[0].Point(0).position), 0, 1e-4f);

    from.MoveFromThis(to, true);
    Area(shelf, 2).MoveFromThis(from, true);  // an empty board takes anything that fits
    EXPECT_EQ(from.lastProductSpecialId, Product("box_faster").specialId);
    EXPECT_TRUE(messages.empty());
}

TEST_F(AreasTest, RefusalsExplainThemselvesToThePlayerAlone) {
    SceneObject &shelf = Put("shop_shelf"), &stand = Put("card_stand", {4, 0, 0});
    PlaceableInteractInfoBase &full = Fill(Area(shelf, 0), "box_basic", 1000),
                              &basic = Fill(Area(shelf, 1), "box_basic", 1),
                              &faster = Fill(Area(shelf, 2), "box_faster", 1), &empty = Area(shelf, 3);
    EXPECT_EQ(full.placedProductsCount, full.PlaceableAreaCapacity(core::ProductPlacePointType::Normal));
    // One pair for each reason to refuse. The second argument of MoveFromThis() decides whether
    // the player is told: each pair is tried silently first and then aloud, and neither try may
    // change a count.
    const struct {
        PlaceableInteractInfoBase &from, &to;
        const char* message;
    } cases[] = {{empty, basic, "No more product!"},
                 {faster, basic, "Different product!"},
                 {basic, full, "The shelf is full!"},
                 {basic, Area(stand), "This stands on: "}};
    for (const auto& [from, to, message] : cases) {
        const int before = from.placedProductsCount, there = to.placedProductsCount;
        messages.clear();
        from.MoveFromThis(to, false);
        EXPECT_TRUE(messages.empty()) << message;
        RunSeconds(1);  // messages in quick succession are dropped
        from.MoveFromThis(to, true);
        EXPECT_THAT(messages, ElementsAre(message));
        EXPECT_EQ(from.placedProductsCount, before) << message;
        EXPECT_EQ(to.placedProductsCount, there) << message;
    }
}

TEST_F(AreasTest, CarsStandOnTheSlotWhereTheyWerePut) {
    auto& stage = dynamic_cast<PlaceableInteractInfoExhibit&>(Area(Put("window_stage")));
    auto& pedestal = dynamic_cast<PlaceableInteractInfoExhibit&>(Area(Put("pedestal", {4, 0, 0})));
    const auto cars = [&] {
        std::vector<int> ids;
        // An empty slot is a null entry that keeps its position, so the list shows where a car
        // stands and not just which cars there are.
        for (const auto& car : stage.productsInfoList) ids.push_back(car ? car->SpecialId() : 0);
        return ids;
    };
    stage.AddProductFromCollection(303, 2);
    pedestal.AddProductFromCollection(101, 0);
    // Slot 2 holds car 303. The move is refused although two other slots are free, as the slot
    // that was pointed at counts.
    stage.InteractedPointIndex = 2;
    pedestal.MoveFromThis(stage, true);
    EXPECT_THAT(messages, ElementsAre("The shelf is full!"));
    stage.InteractedPointIndex = 0;
    pedestal.MoveFromThis(stage, true);
    EXPECT_THAT(cars(), ElementsAre(101, 0, 303));

    // Whoever takes a car gets that one, whatever the player does meanwhile.
    ProductsInfoBase& taken = *stage.GetLastProduct(303);
    // Points at car 101 on purpose: the car that is handed over has to go, not the one at this
    // index.
    stage.InteractedPointIndex = 0;
    stage.CustomerTakedProduct(taken);
    EXPECT_THAT(cars(), ElementsAre(101, 0, 0));
    EXPECT_EQ(stage.placedProductsCount, 1);
}

TEST_F(AreasTest, OrderedCarsComeAndLieThereInTheirPacks) {
    auto& box = dynamic_cast<PlaceableInteractInfoBox&>(*Instantiate(*Template::Find("delivery/box"), {0, 0, 3}, noTurn)
                                                             .GetComponentInChildren<PlaceableInteractInfoBox>(true));
    core::ProductData& car = Product("301");
    box.FillProducts(car);
    EXPECT_EQ(box.placedProductsCount, car.GetPackCount(false));
    const auto isPacked = [](const PlaceableInteractInfoBase& area) {
        // Looks at the first entry without a null check, so the car must stand on the first slot
        // of the place.
        const SceneObject* pack = area.productsInfoList.front()->ToyCarsCardProduct;
        return pack && pack->IsActive();
    };
    EXPECT_TRUE(isPacked(box));
    PlaceableInteractInfoBase &board = Area(Put("shop_shelf")), &stage = Area(Put("window_stage", {4, 0, 0}));
    box.MoveFromThis(board, true);
    EXPECT_EQ(board.placedProductsCount, 1);
    EXPECT_TRUE(isPacked(board));
    board.MoveFromThis(stage, true);
    EXPECT_EQ(stage.placedProductsCount, 1);
    EXPECT_FALSE(isPacked(stage)) << "on a stand it is unpacked";
}

TEST_F(AreasTest, ComesBackFromASaveAsItWas) {
    PlaceableInteractInfoBase& board = Fill(Area(Put("shop_shelf")), "box_ultra", 13);
    board.isShelfDisabledForSale = true;
    auto& stage = dynamic_cast<PlaceableInteractInfoExhibit&>(Area(Put("window_stage", {4, 0, 0})));
    stage.AddProductFromCollection(303, 0);
    // Slot 1 stays empty between the two cars, so a save that closed the gap would show up in the
    // comparison.
    stage.AddProductFromCollection(101, 2);

    // The shop of a new game has other goods there.
    SceneObject &shelf = Put("shop_shelf", {0, 0, 4}), &other = Put("window_stage", {4, 0, 4});
    Fill(Area(shelf), "box_basic", 5).LoadMembers(board.SaveMembers());
    Area(other).LoadMembers(stage.SaveMembers());
    // Gives the replaced goods a frame to disappear. The shelf must then hold 13 children and not
    // 5 + 13 = 18.
    RunFrames(1);
    EXPECT_EQ(Area(shelf).SaveMembers(), board.SaveMembers());
    EXPECT_EQ(Area(shelf).GetComponentsInChildren<ProductsInfoBase>().size(), 13u);
    EXPECT_TRUE(Area(shelf).isShelfDisabledForSale);
    EXPECT_EQ(Area(other).SaveMembers(), stage.SaveMembers());
    EXPECT_EQ(LinnetController::GetInStoreStockCount(Product("box_basic").specialId), 0);
    // 13 on the first shelf and 13 on the one loaded from its save. The five boxes that were
    // replaced have left the count.
    EXPECT_EQ(LinnetController::GetInStoreStockCount(Product("box_ultra").specialId), 26);
}

TEST_F(AreasTest, ABoxArrivesFullAndShowsItsGoodsWhileItIsOpen) {
    SceneObject& object = World::Get().CreateInactive("Box");
    auto& lid = object.AddComponent<Openable>();
    auto& box = object.AddComponent<PlaceableInteractInfoBox>();
    box.boxOpenable = &lid;
    box.pointsParent = &CreateObject("Goods", &object.GetTransform());
    // One row of four columns, so the box holds four. The lid and the parent of the goods are set
    // before the box becomes active.
    box.placePointData.placePointsData = {{.first = {0, 0, 0}, .step = {0.2f, 0, 0}, .columns = 4}};
    object.SetActive(true);
    PlaceableInteractInfoBase& board = Area(Put("shop_shelf", {3, 0, 0}));
    core::ProductData& product = Product("box_basic");

    box.FillProducts(Product("track_garden_loop"));
    EXPECT_EQ(box.placedProductsCount, 0) << "too large for it";
    const TwitchProductInfo gift{"A fan", 50, 1};
    box.FillProducts(product, &gift);
    EXPECT_EQ(box.placedProductsCount, 4);
    EXPECT_FALSE(box.pointsParent->IsActive());
    lid.Open(true);
    EXPECT_TRUE(box.pointsParent->IsActive());

    box.MoveFromThis(board, true);
    // What lies in a box counts as storage and what stands on a shelf as store: of the four
    // products three are left here, and the total stays the same.
    EXPECT_EQ(LinnetController::GetInStorageStockCount(product.specialId), 3);
    EXPECT_EQ(LinnetController::GetInStoreStockCount(product.specialId), 1);
    EXPECT_EQ(LinnetController::GetTotalStockCount(product.specialId), 4);
    // The box takes goods back, also from another shelf, and has four again. The next one finds no
    // room.
    Fill(Area(Put("shop_shelf", {6, 0, 0})), "box_basic", 2).MoveFromThis(box, true);
    RunSeconds(1);
    board.MoveFromThis(box, true);
    EXPECT_THAT(messages, ElementsAre("Box full!"));

    lid.Close(true);
    // The goods may disappear only when the lid is down: they still show after half a second and
    // are hidden one second later.
    RunSeconds(0.5f);
    EXPECT_TRUE(box.pointsParent->IsActive()) << "the lid is still falling";
    RunSeconds(1);
    EXPECT_FALSE(box.pointsParent->IsActive());
}

TEST_F(AreasTest, CustomersAreSentToWhatTheyCanReachAndBuy) {
    const auto ground = [](Vec3 place) {
        SceneObject& floor = CreateObject("Floor");
        floor.SetLayer(Layers::Find("Ground"));
        floor.GetTransform().SetPosition(place);
        // The floor is 0.2 thick and its centre lies at -0.1, so its top is at height 0. The two
        // floors cover x from -4 to 4 and from 16 to 24, with a gap of 12 that nobody can cross.
        floor.AddComponent<BoxCollider>().SetSize({8, 0.2f, 8});
    };
    ground({0, -0.1f, 0});
    ground({20, -0.1f, 0});  // nobody gets there
    SceneObject& customer = CreateObject("Customer");
    customer.GetTransform().SetPosition({0, 0, 3});
    SceneObject &near = Put("pigeonholes"), &far = Put("shop_shelf", {20, 0, 0});
    // The walkable ground becomes active after the floors and the furniture are in place, so that
    // it can take them into account.
    SceneObject& walkable = World::Get().CreateInactive("Walkable");
    walkable.AddComponent<NavGround>();
    walkable.SetActive(true);
    RunFrames(3);
    const auto pick = [&] { return shop->GetRandomShelf_HasProduct(customer.GetTransform()); };

    // The filled shelf stands beyond the gap, so an empty board within reach is preferred to goods
    // out of reach.
    Fill(Area(far), "box_basic", 3);
    EXPECT_EQ(pick().area->GetComponentInParent<PlaceableAreaController>(),
              near.GetComponent<PlaceableAreaController>())
        << "an empty board will do when there is nothing else";
    PlaceableInteractInfoBase& tins = Fill(Area(near, 1), "polish_tin", 3);
    const LinnetController::ShelfPick found = pick();
    EXPECT_EQ(found.area, &tins);
    EXPECT_TRUE(found.takePoint->IsChildOf(near.GetTransform()));
    EXPECT_EQ(shop->GetShelfByModelID(Product("polish_tin").specialId, customer.GetTransform()).area, &tins);
    // These boxes stand on the far shelf alone. For a product asked for by id there is no empty
    // board as a substitute, so nothing is found.
    EXPECT_FALSE(shop->GetShelfByModelID(Product("box_basic").specialId, customer.GetTransform()).area);
    tins.isShelfDisabledForSale = true;
    EXPECT_NE(pick().area, &tins);

    near.SetActive(false);
    EXPECT_FALSE(pick().area);

    // The same for tills: the free place in the shortest queue.
    customers::CustomerGetCashierPointInfo info;
    // A till with two places in a row, the first `waiting` of them taken. It has no furniture
    // around it, so it is entered into the registry by hand.
    const auto till = [&](Vec3 place, int waiting) {
        auto& added = CreateObject("Till").AddComponent<customers::CashierController>();
        for (int i = 0; i < 2; ++i) {
            Transform& stand = CreateObject("Stand").GetTransform();
            stand.SetPosition(place + Vec3(0, 0, i));
            added.customersPointHolder.customerPoints.push_back(
                {.index = i, .hasCustomer = i < waiting, .pointTransform = &stand});
        }
        shop->Enter(shop->cashierList, added);
        return &added;
    };
    const auto queue = [&] { return customers::GetCashier(customer.GetTransform(), info); };
    EXPECT_FALSE(queue().cashier);
    EXPECT_FALSE(info.hasCashierInScene);
    auto* busy = till({2, 0, 0}, 1);
    till({20, 0, 0}, 0);  // nobody gets there
    // The far till has no queue at all but can't be reached, so the customer goes to the second
    // place of this one.
    EXPECT_EQ(queue().cashier, busy);
    EXPECT_EQ(queue().point, &busy->customersPointHolder.customerPoints[1]);
    auto* idle = till({-2, 0, 0}, 0);
    EXPECT_EQ(queue().cashier, idle);
    shop->Leave(shop->cashierList, *idle);
    // Now both places here are taken and the idle till has left the list. The one free place left
    // is across the gap, and info has to tell that apart from having no till.
    busy->customersPointHolder.customerPoints[1].hasCustomer = true;
    EXPECT_FALSE(queue().cashier);
    EXPECT_TRUE(info.showPointNotWalkableMessage) << "there is a free one out of reach";
}

/// The furniture of the scene has goods of its own when a game begins, and others when one is continued.
TEST_F(AreasTest, AShopIsContinuedAsItWasLeft) {
    // The scene is to run by itself, so the fixture's catalogue and registry are cleared away
    // first.
    World::Get().Clear();
    ASSERT_TRUE(Scenes::Load("shop"));
    RunFrames(5);
    // Keyed by path and kept as text, so the shop before saving can be compared with the one after
    // loading, whose objects may be different ones. Empty places are left out.
    const auto goods = [] {
        std::map<std::string, std::string> all;
        for (auto* area : World::Get().FindAll<PlaceableInteractInfoBase>())
            if (area->placedProductsCount > 0) all[area->Object().Path()] = area->SaveMembers().ToText();
        return all;
    };
    EXPECT_GE(goods().size(), 8u) << "a new shop isn't empty";
    World& world = World::Get();
    auto& board = world.Find("Shelf 1/Board 4")->Need<PlaceableInteractInfoBase>();
    auto& pedestal = world.Find("Pedestal")->Need<PlaceableInteractInfoBase>();
    // Three kinds of change that a loaded game could undo by mistake: goods moved to another
    // shelf, a car sold from a stand and furniture removed. If the scene's own stock came back,
    // the maps would differ.
    board.MoveFromThis(world.Find("Shelf 2/Board 1")->Need<PlaceableInteractInfoBase>(), false);
    pedestal.CustomerTakedProduct(*pedestal.productsInfoList[0]);
    Destroy(world.Find("Pigeonholes"));
    RunFrames(2);
    const auto left = goods();
    // Read before loading, since board belongs to the shop that is then replaced and isn't used
    // afterwards.
    const int id = board.lastProductSpecialId, stock = LinnetController::GetInStoreStockCount(id);

    core::LevelManager& director = *core::LevelManager::Instance();
    // Saving and loading take several frames, so frames are run until each has finished. Loading
    // earlier could read an unfinished save.
    director.SaveGame();
    while (director.IsSaving()) RunFrames(1);
    ASSERT_TRUE(director.LoadGame(director.CurrentSaveId()));
    while (director.IsLoading()) RunFrames(1);
    RunFrames(5);
    EXPECT_EQ(goods(), left);
    EXPECT_EQ(LinnetController::GetInStoreStockCount(id), stock);
}

/// What stands on a place neither sticks into its neighbours nor sinks into the board nor hangs over its edge.
TEST_F(AreasTest, EveryProductFitsItsPlaces) {
    const auto& products = core::ContainerManager::Instance()->baseProductsScriptableObjects->allProductsDataList;
    std::set<core::ProductPlacePointType> sold;
    for (const Template* furniture : Template::All()) {
        if (!furniture->Id().starts_with("furniture/")) continue;
        const auto areas = furniture->Original().GetComponentsInChildren<PlaceableInteractInfoShelf>(true);
        // Furniture without shelf places is passed over, and so is a template without a controller
        // on its root.
        if (areas.empty() || !furniture->Original().GetComponent<PlaceableAreaController>()) continue;
        SceneObject& piece = Instantiate(*furniture);
        PlaceableInteractInfoBase& board = Area(piece);
        const Bounds room = board.Need<BoxCollider>().GetBounds();
        for (const auto& product : products) {
            const core::ProductData& data = product->productData;
            if (!board.placePointData.CanPlace(data.placePointType)) continue;
            sold.insert(data.placePointType);
            const std::string what = furniture->Id() + " with " + product->Id();
            // The same board is used for one product after another. The list must then hold the
            // present goods alone, as the earlier ones would stand in the same places; 1000 simply
            // means as many as fit.
            board.lastProductSpecialId = data.specialId;
            board.SpawnProducts(1000);
            std::vector<Bounds> placed;
            for (const auto& one : board.productsInfoList) {
                Bounds bounds = one->supriseBoxRenderer->WorldBounds();
                // Measured before the bounds are shrunk below: the underside has to be 0.0235
                // above the board's origin, give or take 0.003.
                EXPECT_NEAR(bounds.min.y, board.GetTransform().Position().y + 0.0235f, 0.003f) << what;
                // Goods may stand side by side without a gap, so each box gives up 0.0015 on every
                // side. Two that meet at 0.2 then end at 0.1985 and begin at 0.2015; an overlap
                // counts once it reaches 0.003.
                bounds.min += 0.0015f;
                bounds.max -= 0.0015f;
                EXPECT_TRUE(room.Contains(bounds.min) && room.Contains(bounds.max)) << what;
                // Stops the test at the first overlap. A wrong spacing would otherwise be reported
                // for a great many pairs.
                for (const Bounds& other : placed) ASSERT_FALSE(bounds.Touches(other)) << what;
                placed.push_back(bounds);
            }
            RunFrames(1);
        }
        // Removed at once and not at the end of a frame, because the next piece is put in the same
        // spot.
        World::Get().DestroyNow(&piece);
    }
    // The loop above looks at shelves, and cars stand on exhibits, so their type is added by hand.
    // A product whose type is still absent has no furniture to be sold from.
    sold.insert(core::ProductPlacePointType::Car);  // on stands
    for (const auto& product : products)
        EXPECT_TRUE(sold.contains(product->productData.placePointType)) << product->Id() << " can't be sold anywhere";
}

}  // namespace shopfloor
