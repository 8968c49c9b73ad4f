#pragma once

#include "engine/object/object.h"

namespace ui {

/// Hides things while the player has chosen low or medium graphics.
class QualityUpdater : public engine::Component {
public:
    void CloseActive();

protected:
    void WhenEnabled() override;
    void WhenCreated() override;

private:
    bool closeOnLow = false, closeOnMedium = false;
    std::vector<engine::Ref<engine::SceneObject>> objects;

    BOOST_DESCRIBE_CLASS(QualityUpdater, (engine::Component), (CloseActive), (), (closeOnLow, closeOnMedium, objects))
};

}  // namespace ui
