#include "player/OutlinableFerrow.h"

#include "engine/data/describe.h"
#include "engine/graphics/Model.h"

namespace player {

REGISTER_COMPONENT(OutlinableFerrow)

void OutlinableFerrow::Show(float shownWidth) {
    for (engine::Model* model : GetComponentsInChildren<engine::Model>(true)) model->SetOutline(color, shownWidth);
}

void OutlinableFerrow::ActiveOutline() {
    if (!Locked) Show(width);
}

void OutlinableFerrow::DisableOutline() {
    if (!Locked) Show(0);
}

void OutlinableFerrow::SetColorOutline(engine::Color newColor) {
    color = newColor;
    Show(width);
}

}  // namespace player
