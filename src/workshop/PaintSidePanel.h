#pragma once

#include "engine/ui/ui.h"

namespace workshop {

/// A panel that slides in at the side of the painting screen. Its button is away meanwhile.
class PaintSidePanel : public engine::Component {
public:
    void Open();
    void Close();

protected:
    void WhenDisabled() override;

private:
    engine::Ref<engine::SceneObject> openButton;

    BOOST_DESCRIBE_CLASS(PaintSidePanel, (engine::Component), (Open, Close), (), (openButton))
};

}  // namespace workshop
