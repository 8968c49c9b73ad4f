#include "shopfloor/placing/PlaceableBorderLine.h"

#include "core/form.h"
#include "engine/data/describe.h"
#include "shopfloor/placing/BuildableController.h"
#include "shopfloor/placing/Placeable.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(PlaceableBorderLine)

void PlaceableBorderLine::WhenCreated() {
    boxCollider = &Need<BoxCollider>();
    if (const auto* furniture = GetComponentInParent<Placeable>()) {
        const Bounds form = core::FormOf(furniture->Object());
        boxCollider->SetCenter(form.Center());
        boxCollider->SetSize(form.Size());
    }
}

void PlaceableBorderLine::WhenEnabled() {
    BuildableController::OnPlaceableObjectMoveStart.Add(
        this, [this](Placeable* moved) { boxCollider->SetEnabled(!GetTransform().IsChildOf(moved->GetTransform())); });
    BuildableController::OnPlaceEnd.Add(this, [this](Placeable*) { boxCollider->SetEnabled(false); });
}

void PlaceableBorderLine::WhenDisabled() {
    BuildableController::OnPlaceableObjectMoveStart.RemoveAll(this);
    BuildableController::OnPlaceEnd.RemoveAll(this);
}

}  // namespace shopfloor
