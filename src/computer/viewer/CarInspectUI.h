#pragma once

#include "collection/lists/CollectionTemplateUI.h"

namespace computer {

/// All about one car, beside the car itself.
class CarInspectUI : public collection::CollectionTemplateUI {
public:
    void OpenUI(core::ProductScriptableObjects& car);
    void Close() { Object().SetActive(false); }

private:
    BOOST_DESCRIBE_CLASS(CarInspectUI, (collection::CollectionTemplateUI), (), (), ())
};

}  // namespace computer
