#pragma once

#include "shopfloor/areas/PlaceableInteractInfoBase.h"

namespace computer {

/// The order box as a place for goods: it takes what the running order needs, and nothing else.
class OnlineOrderBoxArea : public shopfloor::PlaceableInteractInfoBase {
public:
    bool Accepts(const shopfloor::ProductsInfoBase& product, engine::TextEntry& reason) override;
    void MoveProductsToPlaceableArea(shopfloor::ProductsInfoBase& product, bool isPlayer) override;

private:
    BOOST_DESCRIBE_CLASS(OnlineOrderBoxArea, (shopfloor::PlaceableInteractInfoBase), (), (), ())
};

/// Lets the order box hop out of its corner while an order runs.
class OnlineOrderBoxController : public engine::Component {
protected:
    void WhenStarted() override;

private:
    void BoxMoveOrderPos();
    void BoxMoveStartPos();
    void HopTo(const engine::Transform& place);

    engine::Ref<engine::Transform> orderBoxGameObject, startPos, orderPos;
    engine::Ref<engine::SceneObject> orderNotification_3D_Canvas;  // over the box while an order runs

    BOOST_DESCRIBE_CLASS(OnlineOrderBoxController, (engine::Component), (), (),
                         (orderBoxGameObject, startPos, orderPos, orderNotification_3D_Canvas))
};

}  // namespace computer
