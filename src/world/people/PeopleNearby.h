#pragma once

#include "engine/object/Component.h"

namespace world {

/// Those below it are there while the player is near. They are switched off in the data.
class PeopleNearby : public engine::Component {
public:
    engine::Event<> onCome;  // one of them

protected:
    void EachFrame() override;
    void WhenDisabled() override;

private:
    float near = 24;      // metres
    float far = 30;       // beyond, they are gone
    bool unseen = false;  // in the open: they come and go while the player looks elsewhere

    BOOST_DESCRIBE_CLASS(PeopleNearby, (engine::Component), (onCome), (), (near, far, unseen))
};

}  // namespace world
