#pragma once

#include "shopfloor/areas/PlaceableInteractBase.h"

namespace shopfloor {

class PlaceableInteractInfoExhibit;

/// One slot of a stand for cars, as the player uses it. Its number is its place among its siblings.
class PlaceableInteractExhibit : public PlaceableInteractBase {
public:
    void OnHoverEnd(player::ICharacter& character) override;
    void OnInteract(player::ICharacter& character) override;
    void OnInteractSecondButton(player::ICharacter& character) override;

protected:
    void WhenCreated() override;
    void UpdateHoverStatus(player::ICharacter& character) override;

private:
    ProductsInfoBase* Car() const;  // null: the slot is empty
    void ShowMarker();
    void HideMarker();

    engine::Ref<PlaceableInteractInfoExhibit> exhibit;
    int slot = 0;
    engine::Ref<engine::SceneObject> marker;  // shows a car where one can be put, while it is shown here

    BOOST_DESCRIBE_CLASS(PlaceableInteractExhibit, (PlaceableInteractBase), (), (), ())
};

}  // namespace shopfloor
