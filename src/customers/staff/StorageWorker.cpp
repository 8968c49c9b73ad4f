/*
 * Sends one worker round after round: a pass of UpdateBrain picks a single errand and waits for it
 * to end. Products go from a crate onto the stack in his arms through Unpack and Hold, and in a
 * later pass from the stack into a box through SortIn. carried and handlerTotalHeight describe
 * that stack and have to change together. A crate, box or chair can vanish while he walks or
 * waits, so the routines ask for it again afterwards. Saved games keep the stack as one product
 * and a count.
 */
#include "customers/staff/StorageWorker.h"

#include "core/catalogue/ContainerManager.h"
#include "customers/staff/WorkerChairController.h"
#include "customers/staff/WorkerUtility.h"
#include "engine/data/describe.h"
#include "engine/navigation/navigation.h"
#include "engine/time/Random.h"
#include "engine/time/Tween.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/boxes/ProductCargoBox.h"
#include "shopfloor/carry/BoxOpenClose.h"
#include "shopfloor/placing/Placeable.h"
#include "world/people/Person.h"

namespace customers {

using namespace engine;
using namespace shopfloor;

REGISTER_COMPONENT(StorageWorker)

Routine StorageWorker::UpdateBrain() {
    const Ref<ProductCargoBox> crate = World::Get().FindFirst<ProductCargoBox>();
    ProductsInfoBase* next = crate ? crate->GetProduct() : nullptr;
    const auto hasPlace = [this](ProductsInfoBase& product) {
        return WorkerUtility::GetBoxWithRoom(*workerController, product).box;
    };
    // What he holds comes first, as long as some box takes it. The flag flips in each pass that
    // gets beyond this line, even with full hands, so work and rest take turns: with a full crate
    // he sits, unpacks, sorts in, and then sits again, because sorting in leaves the flag alone.
    if (!carried.empty() && hasPlace(*carried.back())) co_await SortIn();
    else if (std::exchange(tired, !tired) && carried.empty()) co_await Sit();
    else if (carried.empty() && next && hasPlace(*next)) co_await Unpack(crate);
    else co_await GoToIdlePoint();
}

// Work

void StorageWorker::Hold(ProductsInfoBase& product) {
    Transform& place = product.GetTransform();
    place.SetParent(workerController->carryController->carryPoint);
    // The height so far is where the next product goes. Lying turned by 90 degrees, it adds the
    // depth of its collider: with two of 0.1 m the first is at 0, the second at 0.1, and the sum
    // is 0.2. One without a collider adds nothing.
    place.SetLocalPosition({0, handlerTotalHeight, 0});
    place.SetLocalEulerAngles({90, 0, 0});
    if (product.productBoxCollider) {
        product.productBoxCollider->SetEnabled(false);
        handlerTotalHeight += product.productBoxCollider->Size().z;
    }
    carried.emplace_back(&product);
    Need<world::Person>().Carry(world::Person::Load::Box);
}

Routine StorageWorker::Unpack(Ref<ProductCargoBox> crate) {
    constexpr std::size_t atOnce = 2;  // he takes his time
    const auto point = std::ranges::find_if(crate->itemTakePoints, [this](const auto& place) {
        return Navigation::CanReach(GetTransform().Position(), place->Position());
    });
    if (point == crate->itemTakePoints.end()) co_return co_await GoToIdlePoint();
    co_await WalkTo(*point);
    if (!arrived || !crate) co_return;
    Face(crate->GetTransform().Position());
    co_await Seconds(0.3f);
    // No more than fits into the box that he has in mind.
    const auto hasRoom = [this](const ProductsInfoBase& next) {
        // Products in his arms are not yet counted in the box, so they are added here. With room
        // for 12 and 11 inside, the first passes as 11 < 12, and the second fails as 12 < 12.
        const Ref<ProductBoxController> box = WorkerUtility::GetBoxWithRoom(*workerController, next).box;
        PlaceableInteractInfoBox* inside = box ? box->placeableInteractInfoBox.Get() : nullptr;
        return inside && inside->placedProductsCount + int(carried.size()) <
                             inside->PlaceableAreaCapacity(next.Data().placePointType);
    };
    while (crate && crate->GetProduct() && carried.size() < atOnce && hasRoom(*crate->GetProduct())) {
        Hold(*crate->TakeProduct_AI());
        co_await Seconds(0.3f);
    }
}

Routine StorageWorker::SortIn() {
    // Call this with something in hand and right after UpdateBrain has found a box for it: the
    // pick is used here without a test.
    const BoxPick pick = WorkerUtility::GetBoxWithRoom(*workerController, *carried.back());
    const Ref<ProductBoxController> box = pick.box;
    co_await WalkTo(pick.takePoint, box->carryable->placeable, box->carryable);
    if (!arrived || !box) co_return;
    Face(box->GetTransform().Position());
    const bool wasOpen = box->boxOpenClose->isOpened;
    if (!wasOpen) box->boxOpenClose->Open(false);
    co_await Seconds(0.6f);
    TextEntry reason;
    // The box is asked anew for each product, from the top of the stack down. What it refuses
    // stays in his arms, and the next pass looks for another box.
    while (!carried.empty() && box && box->placeableInteractInfoBox->Accepts(*carried.back(), reason)) {
        ProductsInfoBase& product = *carried.back();
        carried.pop_back();
        box->placeableInteractInfoBox->MoveProductsToPlaceableArea(product, false);
        co_await Seconds(0.3f);
    }
    // The height is reset just when the last one is gone. That is enough, as Unpack starts with
    // empty arms.
    if (carried.empty()) {
        handlerTotalHeight = 0;
        Need<world::Person>().Carry(world::Person::Load::Nothing);
    }
    co_await Seconds(0.5f);
    if (box && !wasOpen) box->boxOpenClose->Close(false);
}

// Rest

Routine StorageWorker::GoToIdlePoint() {
    working = false;
    if (!IdlePoints.empty()) co_await WalkTo(Random::Pick(IdlePoints));
    // The wait applies without any idle points too, so that a pass with nothing to do still takes
    // its time.
    co_await Seconds(Random::Float(4, 8));
}

Routine StorageWorker::Sit() {
    Ref<WorkerChairController> chair;
    Ref<Transform> way;
    // The first free chair with a walk point within reach wins; once it is set, the test for it
    // spares the others the search for a path.
    for (WorkerChairController* free : World::Get().FindAll<WorkerChairController>())
        for (const auto& point : free->walkPoint)
            if (!chair && !free->HasWorker() && !free->placeable->buildingMoveActive &&
                Navigation::CanReach(GetTransform().Position(), point->Position())) {
                chair = free;
                way = point;
            }
    if (!chair) co_return co_await GoToIdlePoint();

    // Taken before he sets out, so that nobody else picks it meanwhile, and given back below
    // whether or not he got there.
    chair->SetHasWorker(true);
    co_await WalkTo(way, chair->placeable);
    if (arrived && chair) {
        auto& person = Need<world::Person>();
        const auto move = [this](const Transform& to) {
            Tween::Move(GetTransform(), to.Position(), 0.4f);
            Tween::Turn(GetTransform(), to.Rotation(), 0.4f);
        };
        // The agent would hold him to the walkable ground, while the seat may be off it. It comes
        // back on after 0.5 seconds, when the move of 0.4 seconds back to the walk point is over.
        workerController->navmeshAgent->SetEnabled(false);
        person.Sit();
        move(*chair->sitPoint);
        co_await Seconds(Random::Float(20, 40));
        person.StandUp();
        if (way) move(*way);
        co_await Seconds(0.5f);
        workerController->navmeshAgent->SetEnabled(true);
    }
    if (chair) chair->SetHasWorker(false);
    working = false;
}

// Saved games

StorageWorker::SaveList StorageWorker::SaveMembers() {
    return {carried.empty() ? 0 : carried.back()->SpecialId(), int(carried.size())};
}

void StorageWorker::LoadMembers(const SaveList& members) {
    int product = 0, count = 0;
    members.Read(product, count);
    const auto* catalogue = core::ContainerManager::Instance();
    // Without a catalogue, a count or a known product he starts with empty arms. Otherwise Hold
    // builds the stack anew, height included.
    auto* asset = catalogue && count > 0
                      ? catalogue->baseProductsScriptableObjects->GetProductScriptableObjectBySpecialId(product)
                      : nullptr;
    for (; asset && count > 0; --count)
        if (ProductsInfoBase* made = ProductsInfoBase::SpawnProduct(*asset)) Hold(*made);
}

}  // namespace customers
