#pragma once

#include "core/saves/ISaveableComponent.h"
#include "shopfloor/boxes/StorageShelfPoint.h"

namespace shopfloor {

class Carryable;
class Placeable;

/// A rack: each of its places holds one box and remembers which product belongs there.
class StorageShelf : public engine::Component, public core::ISaveableComponent {
public:
    engine::Ref<Placeable> placeable;
    std::vector<engine::Ref<StorageShelfPoint>> boxPoints;

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenStarted() override;
    void WhenDisabled() override;

private:
    BOOST_DESCRIBE_CLASS(StorageShelf, (engine::Component), (boxPoints), (), ())
};

}  // namespace shopfloor
