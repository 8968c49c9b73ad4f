#pragma once

#include "collection/lists/CarList.h"
#include "engine/graphics/Model.h"
#include "ui/Panel.h"

namespace race {

/// The screen on which the player picks one of their cars for a race. A click on the picked one gives it up again.
class CarSelectionPanel : public ui::Panel {
public:
    void OpenUI() override;  // with none picked
    void CloseUI() override;

protected:
    void WhenCreated() override;

private:
    void SelectButton(collection::CollectionTemplateUI& row);

    engine::Ref<collection::CarList> list;

    BOOST_DESCRIBE_CLASS(CarSelectionPanel, (ui::Panel), (), (), (list))
};

/// A car for everybody to see over the table, turning slowly.
class CarPodium : public engine::Component {
public:
    /// It rises with a new car. Null: it goes.
    void Show(const core::CarDataSO* car);

private:
    engine::Ref<engine::Model> model;

    BOOST_DESCRIBE_CLASS(CarPodium, (engine::Component), (), (), (model))
};

}  // namespace race
