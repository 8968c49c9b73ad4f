#pragma once

#include "customers/visit/AIController.h"
#include "markets/HuntHouseManager.h"

namespace markets {

/// A visitor of the hunt house: takes one pack after the other, looks at each for a while, and leaves when no table has
/// any left.
class HuntHouseCustomer : public customers::AIController {
public:
    void Init(HuntHouseManager& house, engine::Transform& exit);

private:
    void SelectShelfAndGo();
    HuntHouseShelf* GetShelf() const;  // null: none has a pack
    void GoTo(engine::Transform& place, std::function<void()> onArrival);
    engine::Routine TakeItem();
    engine::Routine ChooseLater();

    engine::Ref<HuntHouseManager> huntHouseManager;
    engine::Ref<HuntHouseShelf> selectedShelf;
    engine::Ref<engine::Transform> exitPoint, handPoint;

    BOOST_DESCRIBE_CLASS(HuntHouseCustomer, (customers::AIController), (), (), (handPoint))
};

}  // namespace markets
