#pragma once

#include "engine/data/Template.h"
#include "engine/object/Component.h"

namespace office {

/// The pictures that the player has taken, the newest first.
class PhotosPanelUI : public engine::Component {
protected:
    void WhenEnabled() override { LoadPictures(); }

private:
    void LoadPictures();

    engine::Ref<engine::Template> photoSlotPrefab;  // with a "Picture"
    engine::Ref<engine::Transform> content;
    engine::Ref<engine::SceneObject> noPhotos;

    BOOST_DESCRIBE_CLASS(PhotosPanelUI, (engine::Component), (), (), (photoSlotPrefab, content, noPhotos))
};

}  // namespace office
