#pragma once

#include "collection/lists/CollectionTemplateUI.h"

namespace collection {

/// All about one car, beside the car itself.
class CarInspectUI : public CollectionTemplateUI {
public:
    void OpenUI(core::ProductScriptableObjects& car);
    void Close() { Object().SetActive(false); }

private:
    BOOST_DESCRIBE_CLASS(CarInspectUI, (CollectionTemplateUI), (), (), ())
};

}  // namespace collection
