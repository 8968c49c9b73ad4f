#pragma once

#include "engine/object/Component.h"

namespace screens {

/// Beside a Button: the player writes what they would like to tell the makers of the game. It becomes a file in the
/// folder "reports" of the user's folder, which then opens; nothing is sent.
class FeedbackController : public engine::Component {
protected:
    void WhenCreated() override;

private:
    BOOST_DESCRIBE_CLASS(FeedbackController, (engine::Component), (), (), ())
};

}  // namespace screens
