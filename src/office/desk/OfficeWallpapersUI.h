#pragma once

#include "engine/data/Template.h"
#include "engine/object/Component.h"

namespace office {

/// Pictures to choose the desktop's background from.
class OfficeWallpapersUI : public engine::Component {
protected:
    void WhenEnabled() override;

private:
    void ShowChosen();

    engine::Ref<engine::Template> slotPrefab;  // with a "Picture" and a "Chosen"
    engine::Ref<engine::Transform> content;

    BOOST_DESCRIBE_CLASS(OfficeWallpapersUI, (engine::Component), (), (), (slotPrefab, content))
};

}  // namespace office
