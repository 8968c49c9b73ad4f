#include "collection/PlayerCollectionsManager.h"
#include "computer/ComputerUI.h"
#include "computer/programs/ProductsSettingsUI.h"
#include "core/catalogue/CarDataSO.h"
#include "core/record/PlayerDatabase.h"
#include "core/record/ProductSaveData.h"
#include "engine/graphics/Model.h"
#include "player/PlayerInRoom.h"
#include "shopfloor/areas/PlaceableInteractExhibit.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/areas/PlaceableInteractInfoExhibit.h"
#include "shopfloor/areas/PlaceableInteractInfoShelf.h"
#include "shopfloor/areas/ProductPriceChangeUI.h"
#include "shopfloor/areas/ShelfSignInteractable.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/carry/BoxOpenClose.h"
#include "shopfloor/furniture/FurnitureInfo.h"
#include "shopfloor/hands/CarProductCarryController.h"
#include "shopfloor/hands/HeldThings.h"
#include "shopfloor/placing/BuildableController.h"
#include "shopfloor/placing/Placeable.h"
#include "support/Screen.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::HasSubstr;
using testing::Not;

namespace shopfloor {
namespace {

/// The shop on its first morning, with two full boxes on the floor.
class ShelvesTest : public player::PlayerInRoom {
protected:
    ShelvesTest() { EnterShop(); }

    template <class T = PlaceableInteractInfoShelf>
    static T& At(std::string_view path) {
        return World::Get()
            .FindDeep(path.substr(0, path.find('/')))
            ->GetTransform()
            .Find(path.substr(path.find('/') + 1))
            ->Need<T>();
    }
    static ProductBoxController& Box() { return World::Get().FindDeep("Unsold box")->Need<ProductBoxController>(); }
    /// Stands there and looks at the middle of the side towards it.
    void Face(Vec3 place, const Component& thing) {
        const Bounds bounds = thing.GetComponent<Collider>()->GetBounds();
        const Vec3 eye = place + Eye().Position() - Feet();
        const Vec3 way =
            Vec3(bounds.Center().x, bounds.Center().y, std::clamp(eye.z, bounds.min.z, bounds.max.z)) - eye;
        Part<player::CharacterControllerMotor>().TeleportNew(place, ToEuler(LookRotation(way)), true);
        RunFrames(5);
    }
    static core::PlayerActionType Mode() { return core::InputManager::Instance()->CurrentPlayerActionType; }
    void LiftBox() {
        Face({4.1f, 0, 6.6f}, Box());
        Tap(Key::F);
        RunSeconds(0.5f);
        ASSERT_EQ(HeldThings(Me()).Box(), Box().placeableInteractInfoBox.Get());
    }
    static constexpr Vec3 beforeShelf{-1.85f, 0, 6.2f};
};

TEST_F(ShelvesTest, AreFilledFromTheBoxInTheArms) {
    PlaceableInteractInfoBox& box = *Box().placeableInteractInfoBox;
    const core::ProductData& product = box.ProductToMove()->Data();
    const int onShelves = product.ShelfStock, stored = product.StorageStock;
    PlaceableInteractInfoShelf& board = At("Shelf 1/Board 1");
    LiftBox();
    Face(beforeShelf, board);
    Tap(Key::E);
    EXPECT_TRUE(Box().boxOpenClose->isOpened);
    EXPECT_EQ(box.placedProductsCount, 20) << "the first press only lifts the lid";
    EXPECT_FALSE(board.signController->Object().IsActive());
    RunSeconds(0.5f);

    Hold({Key::E}, 0.49f);
    EXPECT_NEAR(board.placedProductsCount, 10, 1) << "one each 0.05 seconds";
    EXPECT_EQ(product.ShelfStock - onShelves, board.placedProductsCount);
    EXPECT_EQ(stored - product.StorageStock, board.placedProductsCount);
    EXPECT_TRUE(board.signController->Object().IsActive());

    Hold({Key::Mouse1}, 2);
    EXPECT_EQ(box.placedProductsCount, 20) << "and back again";
    EXPECT_EQ(product.ShelfStock, onShelves);
    EXPECT_TRUE(board.signController->Object().IsActive()) << "the tag says what belongs there";
}

TEST_F(ShelvesTest, RefuseWhatDoesNotFitAndSayWhyOnce) {
    LiftBox();
    HeldThings(Me()).arms->OpenClose();
    const struct {
        const char* board;
        Vec3 from;
        const char* answer;
    } cases[] = {{"Shelf 2/Board 4", {2.25f, 0, 6.2f}, "Different product!"},
                 {"Pigeonholes/Row 2", {-3.6f, 0, 6.3f}, "This stands on: Shop Shelf"}};
    for (const auto& one : cases) {
        PlaceableInteractInfoShelf& board = At(one.board);
        const int before = board.placedProductsCount;
        Face(one.from, board);
        RunSeconds(5);  // older messages go
        Hold({Key::E}, 1.5f);
        EXPECT_EQ(board.placedProductsCount, before);
        const std::string said = Screen();
        EXPECT_THAT(said, HasSubstr(one.answer));
        EXPECT_EQ(said.find(one.answer), said.rfind(one.answer));
    }
}

TEST_F(ShelvesTest, WhoeverSellsAnEmptyBoxHasFreeHandsAtOnce) {
    LiftBox();
    PlaceableInteractInfoBox& box = *Box().placeableInteractInfoBox;
    while (!box.productsInfoList.empty()) box.RemoveProduct(*box.productsInfoList.back());
    HeldThings(Me()).arms->OpenClose();
    RunSeconds(0.5f);
    Tap(Key::X);
    PressKey(Key::Escape);  // the pause menu gives back what it found
    RunSeconds(0.5f);
    PressKey(Key::Escape);
    RunSeconds(0.5f);
    EXPECT_FALSE(HeldThings(Me()).Thing());
    EXPECT_EQ(Mode(), core::PlayerActionType::Normal);
}

TEST_F(ShelvesTest, TakeGoodsThatAnotherBoardHasJustRefused) {
    LiftBox();
    HeldThings(Me()).arms->OpenClose();
    constexpr Vec3 before{2.25f, 0, 6.2f};
    Face(before, At("Shelf 2/Board 4"));
    Input::Press(Key::E);
    RunSeconds(0.5f);
    Face(before, At("Shelf 2/Board 2"));
    RunSeconds(0.2f);
    Input::Release(Key::E);
    EXPECT_GT(At("Shelf 2/Board 2").placedProductsCount, 2) << "the key stayed down";
}

TEST_F(ShelvesTest, HandsTakeAsManyAsTheyHoldAndFillABox) {
    PlaceableInteractInfoShelf& board = At("Shelf 1/Board 3");
    Face(beforeShelf, board);
    Hold({Key::Mouse1}, 3);
    InteractProductsHandler& hands = Part<InteractProductsHandler>();
    EXPECT_EQ(hands.CarryingProductType, core::ProductType::CarSupriseBox);
    EXPECT_EQ(hands.CurrentProductCarry->placedProductsCount, 6);
    EXPECT_EQ(board.placedProductsCount, 4);
    EXPECT_EQ(Mode(), core::PlayerActionType::ProductCarrying);
    EXPECT_THAT(Screen(), HasSubstr("Your hands are full!"));

    Face({4.1f, 0, 6.6f}, Box());
    EXPECT_THAT(Screen(), Not(HasSubstr("PLACE"))) << "its lid is shut";
    Face(beforeShelf, At("Shelf 1/Board 1"));
    Hold({Key::E}, 2);
    EXPECT_FALSE(hands.HasProductInHand());
    EXPECT_EQ(At("Shelf 1/Board 1").placedProductsCount, 6);
    EXPECT_EQ(Mode(), core::PlayerActionType::Normal);
}

TEST_F(ShelvesTest, KeepAGreenLineWhereTheGoodsInTheHandsFit) {
    const auto line = [](const char* board) {
        const auto* goods = At(board).ProductToMove();
        return goods->GetComponentInChildren<Model>(true)->OutlineWidth() > 0;
    };
    Face(beforeShelf, At("Shelf 1/Board 2"));
    Hold({Key::Mouse1}, 1);
    Face(beforeShelf + Vec3(0, 0, -2), At("Shelf 2/Board 4"));
    EXPECT_TRUE(line("Shelf 1/Board 3"));
    EXPECT_FALSE(line("Shelf 2/Board 4")) << "other goods stand there";

    Face(beforeShelf, At("Shelf 1/Board 2"));
    Hold({Key::E}, 2);
    EXPECT_FALSE(line("Shelf 1/Board 3")) << "the hands are empty";
}

TEST_F(ShelvesTest, APackWallIsFilledFromACartonOfCars) {
    PlaceableInteractInfoBox& inside = *Box().placeableInteractInfoBox;
    inside.lastProductSpecialId = Assets::Find<core::ProductScriptableObjects>("101")->productData.specialId;
    inside.SpawnProducts(20);
    auto& wall = World::Get().FindDeep("Pack wall")->Need<PlaceableInteractInfoExhibit>();
    const int before = wall.placedProductsCount;
    const auto slots = wall.GetComponentsInChildren<PlaceableInteractExhibit>();
    LiftBox();
    for (const std::size_t slot : {24u, 25u}) {
        Face({0.2f, 0, 6.6f}, *slots[slot]);
        if (!Box().boxOpenClose->isOpened) Tap(Key::E);
        RunSeconds(0.5f);
        Tap(Key::E);
        RunSeconds(0.5f);
    }
    EXPECT_EQ(wall.placedProductsCount, before + 2);
    EXPECT_EQ(inside.placedProductsCount, 18);
}

TEST_F(ShelvesTest, KeepWhatIsInTheHandsThroughALoad) {
    ProductCarry& cars = *Part<InteractProductsHandler>().carProductCarry;
    cars.LoadMembers({std::vector<int>{203, 702}});
    RunSeconds(0.5f);
    ASSERT_EQ(cars.placedProductsCount, 2);
    EXPECT_EQ(cars.ProductToMove()->SpecialId(), 702) << "each is the car it was";
    EXPECT_EQ(cars.SaveMembers(), core::ISaveableComponent::SaveList(std::vector<int>{203, 702}));
    EXPECT_EQ(Mode(), core::PlayerActionType::CarCarrying);
}

TEST_F(ShelvesTest, LetCarsBeLookedAtPutBackAndCollected) {
    auto& stage = World::Get().FindDeep("Exhibit")->Need<PlaceableInteractInfoExhibit>();
    auto& cars = dynamic_cast<CarProductCarryController&>(*Part<InteractProductsHandler>().carProductCarry);
    const Component& slot = *stage.GetComponentsInChildren<PlaceableInteractExhibit>()[1];
    const ProductsInfoBase& car = *stage.productsInfoList[1];
    collection::CollectionSaveDataBase& record = *collection::CollectionSaveData(*car.Data().carDataSO);
    const int owned = record.count;
    Face({3.1f, 0, 1.7f}, slot);
    Hold({Key::Mouse1}, 0.1f);
    ASSERT_EQ(cars.ProductToMove(), &car);
    Tap(Key::E);
    EXPECT_EQ(stage.productsInfoList[1].Get(), &car);

    RunSeconds(0.5f);
    Hold({Key::Mouse1}, 0.1f);
    Tap(Key::Q);
    EXPECT_TRUE(cars.RotateModeActive);
    Tap(Key::C);
    EXPECT_EQ(record.count, owned + 1);
    EXPECT_FALSE(cars.RotateModeActive);
    EXPECT_EQ(Mode(), core::PlayerActionType::Normal);
    EXPECT_EQ(stage.placedProductsCount, 2);
}

TEST_F(ShelvesTest, GoOffSaleOneBoardAtATime) {
    PlaceableInteractInfoShelf &board = At("Shelf 1/Board 3"), &other = At("Shelf 1/Board 2");
    Tap(Key::V);
    EXPECT_FALSE(board.isShelfDisabledForSale) << "nothing is aimed at";
    Face(beforeShelf, board);
    Tap(Key::V);
    EXPECT_TRUE(board.isShelfDisabledForSale);
    EXPECT_FALSE(board.signController->Object().IsActive());
    EXPECT_FALSE(other.isShelfDisabledForSale);
    EXPECT_TRUE(other.signController->Object().IsActive());
    Tap(Key::V);
    EXPECT_FALSE(board.isShelfDisabledForSale);
    EXPECT_TRUE(board.signController->Object().IsActive());
}

TEST_F(ShelvesTest, GoOffSaleAsAWholeStand) {
    auto& stand = World::Get().FindDeep("Exhibit")->Need<PlaceableInteractInfoExhibit>();
    const auto tags = [&] { return stand.GetComponentsInChildren<SignControllerShelf>().size(); };
    Face({3.1f, 0, 1.7f}, *stand.GetComponentsInChildren<PlaceableInteractExhibit>()[1]);
    ASSERT_EQ(tags(), 3u);
    Tap(Key::V);
    EXPECT_TRUE(stand.isShelfDisabledForSale);
    EXPECT_EQ(tags(), 0u);
    Tap(Key::V);
    EXPECT_FALSE(stand.isShelfDisabledForSale);
    EXPECT_EQ(tags(), 3u);
}

TEST_F(ShelvesTest, KeepTheTagOfASoldOutBoardThroughALoad) {
    PlaceableInteractInfoShelf& board = At("Shelf 1/Board 1");
    board.LoadMembers({At("Shelf 1/Board 3").lastProductSpecialId, 0, false});
    EXPECT_TRUE(board.signController->Object().IsActive());
    board.LoadMembers({-1, 0, false});
    EXPECT_FALSE(board.signController->Object().IsActive()) << "nothing belongs there";
}

TEST_F(ShelvesTest, ATagThatWasTakenOffStaysAway) {
    PlaceableInteractInfoShelf& board = At("Shelf 1/Board 3");
    Face(beforeShelf, board);
    while (board.placedProductsCount > 0) board.RemoveProduct(*board.productsInfoList.back());
    ASSERT_TRUE(board.signController->Object().IsActive());
    board.signController->Need<ShelfSignInteractable>().OnInteractSecondButton(Me());
    EXPECT_FALSE(board.signController->Object().IsActive());
    Tap(Key::V);
    Tap(Key::V);
    EXPECT_FALSE(board.signController->Object().IsActive()) << "nothing belongs there";
}

// Packed, furniture is made anew: nothing may be on it, whatever the player last looked at. Sold, it brings half its
// price.
TEST_F(ShelvesTest, AreOnlyPackedWhenNothingIsOnThem) {
    CarryController& arms = Part<CarryController>();
    const Money& money = core::PlayerDatabase::Instance()->money;
    for (const char* name : {"Shelf 1", "Exhibit"}) {
        const Ref<Placeable> furniture = World::Get().FindDeep(name)->GetComponent<Placeable>();
        const int price = furniture->Need<FurnitureInfo>().Furniture()->unitPrice;
        furniture->StartMove(false);
        Part<BuildableController>().CarryStart();
        ASSERT_TRUE(furniture && !arms.Moving) << name;
        furniture->carryable->Carry(arms);
        ASSERT_TRUE(furniture && !arms.Moving) << name;
        for (auto* area : furniture->GetComponentsInChildren<PlaceableInteractInfoBase>())
            for (const auto& product : std::vector(area->productsInfoList))
                if (product) area->CustomerTakedProduct(*product);
        Part<BuildableController>().CarryStart();
        RunFrames(2);
        EXPECT_TRUE(!furniture && arms.Moving) << name;
        RunSeconds(0.5f);
        const Money before = money;
        Tap(Key::X);
        RunSeconds(0.5f);
        Click("Yes");
        EXPECT_EQ(money - before, Money(price / 2)) << name;
        EXPECT_FALSE(arms.Moving) << name;
        RunSeconds(0.5f);
    }
}

TEST_F(ShelvesTest, ABoxIsFilledFromAnother) {
    ProductBoxController& other =
        Instantiate(*Template::Find("delivery/box"), {-1.4f, 0.02f, 2.6f}, noTurn).Need<ProductBoxController>();
    RunSeconds(1);
    LiftBox();
    other.boxOpenClose->Open(false);
    HeldThings(Me()).arms->OpenClose();
    RunSeconds(1);
    Face({-1.4f, 0, 3.8f}, other);
    Hold({Key::E}, 1);
    const int moved = other.placeableInteractInfoBox->placedProductsCount;
    EXPECT_GT(moved, 4);
    EXPECT_EQ(HeldThings(Me()).Box()->placedProductsCount, 20 - moved);
    Hold({Key::Mouse1}, 6);
    EXPECT_EQ(other.placeableInteractInfoBox->placedProductsCount, 0);
}

TEST_F(ShelvesTest, AMatIsUnrolledAndRolledUpAgain) {
    InteractProductsHandler& hands = Part<InteractProductsHandler>();
    hands.MoveProduct(*ProductsInfoBase::SpawnProduct(*Assets::Find<core::ProductScriptableObjects>("play_mat")));
    Face({0, 0, 4.5f}, At("Shelf 1/Board 1"));
    EXPECT_THAT(Screen(), HasSubstr("UNPACK"));
    Tap(Key::Q);
    EXPECT_FALSE(hands.HasProductInHand());
    Placeable* mat = Part<BuildableController>().BuildableObject();
    ASSERT_TRUE(mat);
    RunSeconds(1);
    Tap(Key::Mouse0);
    EXPECT_TRUE(mat->isPlaced);
    mat->carryable->Carry(Part<CarryController>());
    RunSeconds(0.5f);
    ASSERT_TRUE(hands.HasProductInHand());
    EXPECT_EQ(hands.CurrentProductCarry->ProductToMove()->SpecialId(), 1605);
    EXPECT_EQ(Mode(), core::PlayerActionType::ProductCarrying);
}

TEST(TypedPriceTest, IsReadAsTheGameWritesIt) {
    const std::pair<const char*, std::optional<float>> cases[] = {{"12.5", 12.5f},
                                                                  {"12,50", 12.5f},
                                                                  {"$7", 7},
                                                                  {"4,300", 4300},
                                                                  {"4,300.00", 4300},
                                                                  {"4.300,00", 4300},
                                                                  {"1,234.5", 1234.5f},
                                                                  {".5", 0.5f},
                                                                  {"0", 0},
                                                                  {"1,234,567", 1234567},
                                                                  {"", {}},
                                                                  {"$", {}},
                                                                  {"abc", {}},
                                                                  {"-5", {}},
                                                                  {"1,23,4", {}},
                                                                  {"1,20.00", 120.0f},
                                                                  {"1 000", {}}};
    for (const auto& [typed, price] : cases) EXPECT_EQ(ReadTypedPrice(typed), price) << typed;
}

TEST_F(ShelvesTest, ShowAPriceThatWasTypedOnAllTagsOfTheProduct) {
    SignControllerBase& tag = *At("Shelf 1/Board 3").signController;
    core::ProductData& product = tag.productScriptableObject->productData;
    product.productSaveData()->marketPriceStart = 10;
    const auto open = [&] {
        Face(beforeShelf, tag);
        Tap(Key::E);
        RunSeconds(0.5f);
        ASSERT_EQ(Mode(), core::PlayerActionType::Pause);
    };
    const struct {
        const char *typed, *shown, *profit;
    } cases[] = {{"12,5", "$12.50", "+$2.50"},
                 {"10.04", "$10.04", "$0.00"},
                 {"4,300.00", "$4,300.00", "+$4,290.00"},
                 {"9999999", "$1,000,000.00", "+$"}};
    for (const auto& one : cases) {
        open();
        TypeText(one.typed);
        PressKey(Key::Enter);
        RunSeconds(0.5f);
        EXPECT_EQ(Mode(), core::PlayerActionType::Normal) << "the panel closes";
        for (const char* board : {"Shelf 1/Board 2", "Shelf 1/Board 3", "Shelf 1/Board 4"})
            EXPECT_EQ(At(board).signController->GetComponentInChildren<Label>()->GetText(), one.shown) << one.typed;
        open();
        EXPECT_THAT(Screen(), HasSubstr(one.profit)) << one.typed;
        PressKey(Key::Escape);
        RunSeconds(0.5f);
    }
    open();
    TypeText("1,2,3");
    PressKey(Key::Enter);
    EXPECT_EQ(product.productSaveData()->currentPlayerSellPrice, 1000000) << "as it was";
    product.productSaveData()->currentMarketPrice = 20;
    Click("Player interface/Price/Panel/Prices/Buttons/Market price");
    Click("Player interface/Price/Panel/Prices/Enter/More");
    EXPECT_FLOAT_EQ(product.productSaveData()->currentPlayerSellPrice, 22);
    PressKey(Key::Escape);
    RunSeconds(0.5f);
    EXPECT_EQ(Mode(), core::PlayerActionType::Normal);

    // The tablet sets the same price.
    Tap(Key::Tab);
    RunSeconds(0.5f);
    auto& tablet = *World::Get().FindDeep("Tablet")->GetComponentInChildren<computer::ComputerUI>();
    tablet.OpenProgramByName("prices");
    for (auto* row : tablet.GetComponentsInChildren<computer::ProductsSettingsUIContentTemplate>())
        if (row->ProductData == &product) row->button->Click();
    RunFrames(2);
    const std::string chosen = "Player interface/Tablet/Computer/Open program/Programs/Prices/Page/Content/Chosen/";
    EXPECT_EQ(Find(chosen + "Cost/Amount").Need<Label>().GetText(), "$10.00");
    EXPECT_EQ(Find(chosen + "Market/Amount").Need<Label>().GetText(), "$20.00");
    Click(chosen + "Price");
    TypeText("21.50");
    Click(chosen + "Set price/Button");
    EXPECT_EQ(tag.GetComponentInChildren<Label>()->GetText(), "$21.50");
}

}  // namespace
}  // namespace shopfloor
