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
    void WhenDisabled() override;

private:
    void Choose(core::ProductScriptableObjects* car);

    engine::Ref<CarList> list;
    engine::Ref<engine::UiImage> preview;
    engine::Ref<engine::Label> chosenName;

    BOOST_DESCRIBE_CLASS(CarCollectionsUI, (computer::ComputerWindowTab), (), (), (list, preview, chosenName))
};

}  // namespace collection
