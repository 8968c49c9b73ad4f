#pragma once

#include "collection/lists/CarList.h"
#include "ui/ComputerWindowTab.h"

namespace computer {

/// The program in which the player looks through the cars that came out of boxes.
class CarCollectionsUI : public ui::ComputerWindowTab {
public:
    void OpenUI() override;

protected:
    void WhenCreated() override;
    void WhenDisabled() override;

private:
    void Choose(core::ProductScriptableObjects* car);

    engine::Ref<collection::CarList> list;
    engine::Ref<engine::UiImage> preview;
    engine::Ref<engine::Label> chosenName;

    BOOST_DESCRIBE_CLASS(CarCollectionsUI, (ui::ComputerWindowTab), (), (), (list, preview, chosenName))
};

}  // namespace computer
