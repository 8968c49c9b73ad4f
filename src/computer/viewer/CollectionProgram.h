#pragma once

#include "ui/ComputerWindowTab.h"

namespace computer {

/// The program that takes the player from the computer to the ring of their cars.
class CollectionProgram : public ui::ComputerWindowTab {
public:
    void OpenUI() override;

private:
    BOOST_DESCRIBE_CLASS(CollectionProgram, (ui::ComputerWindowTab), (), (), ())
};

}  // namespace computer
