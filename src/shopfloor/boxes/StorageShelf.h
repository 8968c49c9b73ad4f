#pragma once

#include "core/saves/Guid.h"
#include "core/saves/ISaveableComponent.h"
#include "shopfloor/boxes/StorageShelfPoint.h"
#include "shopfloor/carry/IUsedFurniture.h"

namespace shopfloor {

class Placeable;

/// A rack: each of its places holds one box and remembers which product belongs there. Stands beside a Placeable.
class StorageShelf : public engine::Component, public core::ISaveableComponent, public IUsedFurniture {
public:
    engine::Ref<Placeable> placeable;
    std::vector<engine::Ref<StorageShelfPoint>> boxPoints;  // in tree order

    bool IsInUse() const override;  // boxes stand on it
    /// What belongs and what stands on each place.
    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;
    void WhenStarted() override;
    void WhenDisabled() override;

private:
    void Placed();
    void MoveStarts();
    void FindBoxes();

    std::vector<core::Guid> savedBoxes;  // on each place, until they are found after a load

    BOOST_DESCRIBE_CLASS(StorageShelf, (engine::Component), (), (), ())
};

}  // namespace shopfloor
