#include "workshop/PaintSidePanel.h"

#include "engine/data/describe.h"
#include "engine/time/Tween.h"

namespace workshop {

using namespace engine;

REGISTER_COMPONENT(PaintSidePanel)

namespace {

constexpr float shown = -24, hidden = 360;  // to the right of the screen's edge, in canvas units

Tween Slide(Element& panel, float to) {
    Tweens::Stop(panel);
    return Tween::Move(panel, Axis::X, to, 0.5f).SetEase(Ease::InOutBack);
}

}  // namespace

void PaintSidePanel::Open() {
    openButton->SetActive(false);
    Slide(Need<Element>(), shown);
}

void PaintSidePanel::Close() {
    Slide(Need<Element>(), hidden).WhenDone([this] { openButton->SetActive(true); });
}

/// The next one who paints finds it shut.
void PaintSidePanel::WhenDisabled() {
    Element& panel = Need<Element>();
    Tweens::Stop(panel);
    panel.SetPosition({hidden, panel.Position().y});
    openButton->SetActive(true);
}

}  // namespace workshop
