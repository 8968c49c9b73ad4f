/*
 * Opens the office design UI when a use of the brush starts; other phases, or a world without
 * OfficeCustomizeManager, change nothing.
 */
#include "office/handwheel/PaintBrush.h"

#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "office/building/OfficeCustomizeManager.h"

namespace office {

REGISTER_COMPONENT(PaintBrush)

void PaintBrush::Use(player::UsePhase phase) {
    auto* design = engine::World::Get().FindFirst<OfficeCustomizeManager>(true);
    if (phase == player::UsePhase::Start && design) design->OpenUI();
}

}  // namespace office
