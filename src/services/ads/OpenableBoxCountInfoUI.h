#pragma once

#include "engine/ui/Label.h"

namespace services {

/// Tells how many boxes the player may still open today. Gone while there is no limit.
class OpenableBoxCountInfoUI : public engine::Component {
public:
    void UpdateUI();

protected:
    void WhenCreated() override;

private:
    engine::Ref<engine::Label> countText;

    BOOST_DESCRIBE_CLASS(OpenableBoxCountInfoUI, (engine::Component), (UpdateUI), (), (countText))
};

}  // namespace services
