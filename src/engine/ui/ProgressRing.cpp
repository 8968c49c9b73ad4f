#include "engine/ui/ProgressRing.h"

#include "engine/data/describe.h"
#include "engine/ui/Brush.h"

#include <algorithm>

namespace engine {

REGISTER_COMPONENT(ProgressRing, -900)

Color ProgressRing::OwnColor() const { return Theme::GetColor(onNight ? "ring.fillNight" : "sky"); }

void ProgressRing::Paint(Brush& brush, Vec2 size) const {
    const float radius = std::min(size.x, size.y) / 2, width = radius * 2 * Theme::Number("ring.width");
    brush.Ring(size * 0.5f, radius, width, onNight ? Theme::GetColor("nightLine") : Theme::GetColor("ring.track"));
    brush.Ring(size * 0.5f, radius, width, GetColor(), 0, 360 * Clamp01(fill));
}

}  // namespace engine
