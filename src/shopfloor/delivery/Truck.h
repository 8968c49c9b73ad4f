#pragma once

#include "engine/graphics/Model.h"

namespace shopfloor {

/// Drives while `moving`; its side is open while it unloads.
class Truck : public engine::Component {
public:
    bool moving = false;
    bool cargoBoxArrivesAtStorage = false;  // where this trip goes

    void MoveStart();
    void MoveStop();

protected:
    void EachFrame() override;

private:
    void PutPlayerAside() const;

    std::vector<engine::Ref<engine::Transform>> wheels;
    std::string shut, open;  // its shapes

    BOOST_DESCRIBE_CLASS(Truck, (engine::Component), (), (), (wheels, shut, open))
};

}  // namespace shopfloor
