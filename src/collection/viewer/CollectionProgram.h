#pragma once

#include "computer/ComputerWindowTab.h"

namespace collection {

/// The program that takes the player from the computer to the ring of their cars.
class CollectionProgram : public computer::ComputerWindowTab {
public:
    void OpenUI() override;

private:
    BOOST_DESCRIBE_CLASS(CollectionProgram, (computer::ComputerWindowTab), (), (), ())
};

}  // namespace collection
