#include "markets/HuntHouseCustomer.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Random.h"
#include "world/people/Person.h"

namespace markets {

using namespace engine;

REGISTER_COMPONENT(HuntHouseCustomer)

void HuntHouseCustomer::Init(HuntHouseManager& house, Transform& exit) {
    huntHouseManager = &house;
    exitPoint = &exit;
    SelectShelfAndGo();
}

void HuntHouseCustomer::SelectShelfAndGo() {
    selectedShelf = GetShelf();
    if (!selectedShelf) return GoTo(*exitPoint, [this] { Destroy(&Object()); });
    GoTo(*Random::Pick(selectedShelf->itemTakePointsData.itemTakePoints), [this] { StartRoutine(TakeItem()); });
}

HuntHouseShelf* HuntHouseCustomer::GetShelf() const {
    std::vector<HuntHouseShelf*> filled;
    for (const auto& shelf : huntHouseManager->shelfs)
        if (!shelf->ToyCarsList.empty() && !shelf->itemTakePointsData.itemTakePoints.empty())
            filled.push_back(shelf.Get());
    return filled.empty() ? nullptr : Random::Pick(filled);
}

void HuntHouseCustomer::GoTo(Transform& place, std::function<void()> onArrival) {
    stateMachine.TransitionToState(
        walkingState.Setup(place, nullptr, std::move(onArrival), [this] { StartRoutine(ChooseLater()); }));
}

Routine HuntHouseCustomer::ChooseLater() {
    co_await Seconds{3};
    SelectShelfAndGo();
}

Routine HuntHouseCustomer::TakeItem() {
    if (selectedShelf->ToyCarsList.empty()) co_return co_await ChooseLater();  // somebody was faster
    const Ref<ToyCarsPackInteractable> pack = Random::Pick(selectedShelf->ToyCarsList);
    huntHouseManager->VisitorTakes(*pack);
    const Vec3 place = pack->GetTransform().Position();
    Face(place);
    auto& body = Need<world::Person>();
    body.ReachFor(place);
    co_await Seconds{0.4f};
    pack->GoTo(*handPoint);
    Sound::PlayAt("goods/toy_take", place, 0.4f);
    co_await Seconds{0.6f};
    body.Pay(true);  // looks at it from all sides
    co_await Seconds{2};
    body.Pay(false);
    Destroy(&pack->Object());
    SelectShelfAndGo();
}

}  // namespace markets
