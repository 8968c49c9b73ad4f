#pragma once

#include "engine/object/Component.h"
#include "engine/time/Routine.h"

namespace ui {

/// Lets the player show others what is on the screen: a press saves a picture of it and opens the folder with it.
class ShareButton : public engine::Component {
public:
    void ShareButtonClick();

private:
    engine::Routine Share();

    bool sharing = false;

    BOOST_DESCRIBE_CLASS(ShareButton, (engine::Component), (ShareButtonClick), (), ())
};

}  // namespace ui
