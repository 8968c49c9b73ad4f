#pragma once

#include "collection/lists/CarList.h"
#include "computer/ComputerWindowTab.h"

namespace collection {

/// The program in which the player looks through the cars that came out of boxes.
class CarCollectionsUI : public computer::ComputerWindowTab {
public:
    void OpenUI() override;

protected:
    void WhenCreated() override;

private:
    engine::Ref<CarList> list;

    BOOST_DESCRIBE_CLASS(CarCollectionsUI, (computer::ComputerWindowTab), (), (), (list))
};

}  // namespace collection
