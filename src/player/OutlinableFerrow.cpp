#include "player/OutlinableFerrow.h"

#include "engine/data/describe.h"
#include "engine/graphics/Model.h"

namespace player {

using engine::Color;

REGISTER_COMPONENT(OutlinableFerrow)

void OutlinableFerrow::Show(Color shown, float shownWidth) {
    for (engine::Model* model : GetComponentsInChildren<engine::Model>(true))
        if (model->GetComponentInParent<OutlinableFerrow>(true) == this) model->SetOutline(shown, shownWidth);
}

void OutlinableFerrow::ActiveOutline() {
    if (!Locked) Show(color, width);
}

void OutlinableFerrow::DisableOutline() {
    if (Locked) return;
    if (staysGreen && staysGreen()) Show(Color::Hex(0x04FF11), width);
    else Show(color, 0);
}

void OutlinableFerrow::SetColorOutline(Color newColor) {
    color = newColor;
    Show(color, width);
}

}  // namespace player
