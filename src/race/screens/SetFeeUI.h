#pragma once

#include "engine/ui/ui.h"
#include "race/RaceEventsManager.h"

namespace core {
class FurnitureScriptableObject;
}

namespace race {

/// Where the player says what a game at a kind of race table costs.
class SetFeeUI : public engine::Component {
public:
    void OpenUI(const core::FurnitureScriptableObject& table);
    /// Takes the fee as it was typed, and closes.
    void ApproveButtonClick();
    void CloseUI();

protected:
    void WhenCreated() override;

private:
    void SetNewPrice();

    engine::Ref<engine::SceneObject> parent;  // all that is seen of it
    engine::Ref<engine::UiImage> tableImage;
    engine::Ref<engine::TextField> priceInputField;
    engine::Ref<engine::Label> nearbyStoresPriceTextValue;
    engine::Ref<engine::Button> approveButton;
    int tableFurnitureSpecialId = 0;

    BOOST_DESCRIBE_CLASS(SetFeeUI, (engine::Component), (ApproveButtonClick, CloseUI), (),
                         (parent, tableImage, priceInputField, nearbyStoresPriceTextValue, approveButton))
};

}  // namespace race
