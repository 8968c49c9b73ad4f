#include "shopfloor/placing/PlaceableBorderLine.h"

#include "core/form.h"
#include "engine/data/describe.h"
#include "shopfloor/placing/BuildableController.h"
#include "shopfloor/placing/Placeable.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(PlaceableBorderLine)

void PlaceableBorderLine::WhenCreated() {
    BuildableController::OnPlaceableObjectMoveStart.AddWhileEnabled(
        this, [this](Placeable* moved) { boxCollider->SetEnabled(!GetTransform().IsChildOf(moved->GetTransform())); });
    BuildableController::OnPlaceEnd.AddWhileEnabled(this, [this](Placeable*) { boxCollider->SetEnabled(false); });
    boxCollider = &Need<BoxCollider>();
    if (const auto* furniture = GetComponentInParent<Placeable>()) {
        const Bounds form = core::FormOf(furniture->Object());
        boxCollider->SetCenter(form.Center());
        boxCollider->SetSize(form.Size());
    }
}

}  // namespace shopfloor
