#include "core/form.h"

#include "engine/graphics/Model.h"

namespace core {

using namespace engine;

Bounds FormOf(const SceneObject& thing) {
    Bounds form;
    const Mat4 toLocal = thing.GetTransform().ToLocal();
    for (const Model* model : thing.GetComponentsInChildren<Model>())
        form.Include(model->LocalBounds().Transformed(toLocal * model->GetTransform().ToWorld()));
    return form;
}

}  // namespace core
