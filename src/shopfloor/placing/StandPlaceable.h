#pragma once

#include "shopfloor/carry/IUsedFurniture.h"
#include "shopfloor/placing/Placeable.h"

namespace shopfloor {

class CanBePutStandPlaceable;

/// Furniture with room on top. What stands there is moved along, and until it is gone the furniture can't be packed.
class StandPlaceable : public Placeable, public IUsedFurniture {
public:
    void StartMove(bool resetLastPosition) override;
    void PlaceOperation() override;
    bool IsInUse() const override { return !connectedPlaceables.empty(); }

    void Connect(CanBePutStandPlaceable& thing);
    void Unconnect(CanBePutStandPlaceable& thing);

private:
    std::vector<engine::Ref<CanBePutStandPlaceable>> connectedPlaceables;

    BOOST_DESCRIBE_CLASS(StandPlaceable, (Placeable), (), (), ())
};

/// Furniture that may stand on such.
class CanBePutStandPlaceable : public Placeable {
public:
    void StartMove(bool resetLastPosition) override;
    void OnPlace() override;
    SaveList SaveMembers() override;

protected:
    void WhenCreated() override;
    void WhenStarted() override { CheckConnectedPlace(); }
    void WhenDisabled() override;

private:
    void CheckConnectedPlace();
    void UnconnectTable();

    engine::Ref<StandPlaceable> connectedStand;

    BOOST_DESCRIBE_CLASS(CanBePutStandPlaceable, (Placeable), (), (), ())
};

}  // namespace shopfloor
