#pragma once

#include "collection/lists/CollectionTemplateUI.h"
#include "engine/data/Template.h"
#include "engine/time/Routine.h"
#include "engine/ui/Dropdown.h"

namespace collection {

/// The cars that the player owns, to look through or to choose from: of one series, the souvenirs, or all, sorted by
/// what counts at the moment.
class CarList : public engine::Component {
public:
    engine::Event<CollectionTemplateUI&> onClicked;

    /// As the collection is now.
    void Refresh();
    /// Marks a car, in whatever order and series it is seen. Null: none.
    void Pick(core::ProductScriptableObjects* car);
    core::ProductScriptableObjects* First() const;  // that is seen; null when there is none
    core::ProductScriptableObjects* Picked() const { return picked.empty() ? nullptr : picked.front().Get(); }
    /// For lists of which several are chosen.
    void PickAll(std::vector<engine::Ref<core::ProductScriptableObjects>> cars);

private:
    void SetUp();
    engine::Routine Show(std::vector<engine::Ref<core::ProductScriptableObjects>> cars);

    engine::Ref<engine::Template> templatePrefab;
    engine::Ref<engine::Transform> content;
    engine::Ref<engine::Dropdown> orderDropDown, filterDropDown;
    engine::Ref<engine::SceneObject> nothing;  // is said while the list is empty
    std::vector<engine::Ref<CollectionTemplateUI>> templates;
    std::vector<engine::Ref<core::ProductScriptableObjects>> picked;

    BOOST_DESCRIBE_CLASS(CarList, (engine::Component), (), (),
                         (templatePrefab, content, orderDropDown, filterDropDown, nothing))
};

}  // namespace collection
