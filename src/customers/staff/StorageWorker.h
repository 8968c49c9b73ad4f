#pragma once

#include "core/saves/ISaveableComponent.h"
#include "customers/staff/BrainBase.h"

namespace shopfloor {
class ProductCargoBox;
class ProductsInfoBase;
}  // namespace shopfloor

namespace customers {

/// An old hand who was here before the player, and whom nobody pays: sorts what lies forgotten in crates into the boxes
/// where it belongs, strolls through the back rooms, and sits down whenever there is a chair for the staff.
class StorageWorker : public BrainBase, public core::ISaveableComponent {
public:
    engine::Routine UpdateBrain() override;

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;

private:
    engine::Routine Unpack(engine::Ref<shopfloor::ProductCargoBox> crate);
    engine::Routine SortIn();
    engine::Routine Sit();
    engine::Routine GoToIdlePoint();
    void Hold(shopfloor::ProductsInfoBase& product);

    std::vector<engine::Ref<engine::Transform>> IdlePoints;
    std::vector<engine::Ref<shopfloor::ProductsInfoBase>> carried;  // one on the other, all of a kind
    float handlerTotalHeight = 0;                                   // of that stack, in metres
    bool tired = true;                                              // sits down next

    BOOST_DESCRIBE_CLASS(StorageWorker, (BrainBase), (), (), (IdlePoints))
};

}  // namespace customers
