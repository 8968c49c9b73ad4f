#pragma once

#include "core/Singletons.h"
#include "core/catalogue/ProductData.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Image.h"

namespace computer {

/// The car that was chosen in a list, turning before a camera of its own. Screens show what that sees.
class Car3DViewManager : public core::pinnacrest::Singleton<Car3DViewManager> {
public:
    static inline engine::Event<core::ProductScriptableObjects*> OnSelectedCarChangedAction;
    static inline engine::Event<> OnCollectionUiCloseAction;

    std::shared_ptr<engine::Image> car3DViewRenderTexture;

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    void OnSelectedCarChanged(core::ProductScriptableObjects* car);
    void OnCollectionUiClose();

    engine::Ref<core::ProductScriptableObjects> shown;
    engine::Ref<engine::SceneObject> lastCarObject;
    engine::Ref<engine::Transform> carSpawnTransform;
    engine::Ref<engine::SceneObject> parent;  // switched on while there is something to see
    engine::Ref<engine::Camera> camera;

    BOOST_DESCRIBE_CLASS(Car3DViewManager, (engine::Component), (), (), (carSpawnTransform, parent, camera))
};

}  // namespace computer
