#pragma once

#include "collection/lists/CarList.h"
#include "computer/ComputerUI.h"
#include "core/Singletons.h"
#include "engine/ui/Pointer.h"

namespace computer {

/// The program that leads to the swap table. While that is open, the tablet is put away.
class TradePanelLaunchUI : public ui::ComputerWindowTab {
public:
    void OpenUI() override;

private:
    BOOST_DESCRIBE_CLASS(TradePanelLaunchUI, (ui::ComputerWindowTab), (), (), ())
};

/// A place for a car that the player offers; a click gives it back.
class CarSlotTemplate : public engine::Component {
public:
    engine::Event<> onRemove;
    engine::Ref<core::ProductScriptableObjects> productScriptableObjects;  // none: it is free

    void Put(core::ProductScriptableObjects* car);

protected:
    void WhenCreated() override;

private:
    engine::Ref<engine::UiImage> icon;
    engine::Ref<engine::PointerEvents> removeButton;

    BOOST_DESCRIBE_CLASS(CarSlotTemplate, (engine::Component), (), (), (icon, removeButton))
};

/// Where the player chooses cars of the collection to swap: as many as there are places, each once. They stay in the
/// collection.
class CarSelectionForTrade : public core::SingletonFerrow<CarSelectionForTrade> {
public:
    /// `from`: where the player gets back to.
    void OpenUI(ComputerUI& from);

    // The buttons.
    void CancelButtonClick();
    void ContinueButtonClicked();

protected:
    void WhenCreated() override;

private:
    void ResetSlots();
    void SelectButton(core::ProductScriptableObjects& car);
    void ShowChosen();

    engine::Ref<engine::SceneObject> parent;  // all that is seen of it
    std::vector<engine::Ref<CarSlotTemplate>> slotTemplates;
    engine::Ref<collection::CarList> list;
    engine::Ref<engine::Label> chosen;  // "3 / 10"
    engine::Ref<ComputerUI> computer;

    BOOST_DESCRIBE_CLASS(CarSelectionForTrade, (engine::Component), (CancelButtonClick, ContinueButtonClicked), (),
                         (parent, slotTemplates, list, chosen))
};

}  // namespace computer
