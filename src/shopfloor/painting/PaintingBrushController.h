#pragma once

#include "shopfloor/carry/Carryable.h"
#include "shopfloor/furniture/FurnitureInteract.h"
#include "shopfloor/painting/PaintableArea.h"

namespace shopfloor {

/// The paint roller as something to be held.
class PaintRollerCarryable : public Carryable {
public:
    static inline engine::Event<> OnPaintRollerCarryStarted, OnPaintRollerCarryStop;

    void Carry(CarryControllerBase& holder) override;
    void CarryStop() override;
    void Throw() override;

private:
    BOOST_DESCRIBE_CLASS(PaintRollerCarryable, (Carryable), (), (), ())
};

/// The paint roller as a tool: who holds it and keeps the paint key down paints each wall and floor that comes into
/// view. It has a place of its own, where it is again each morning and after each load.
class PaintingBrushController : public FurnitureInteract {
public:
    void SetSelectedPaints(core::PaintScriptableObject* wall, core::PaintScriptableObject* ground);
    void ResetPaintBrushPosition();
    void OnInteractSecondButton(player::ICharacter& character) override;

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    bool CanPaint() const;
    void Paint();
    void ShowPrompts(bool on);

    engine::Ref<core::PaintScriptableObject> selectedWallPaint, selectedGroundPaint;
    engine::Ref<PaintableArea> paintableArea;                // aimed at
    double lastKeyDownTime = 0, lastSendMessageTime = 0;     // game time
    engine::Ref<engine::Transform> paintBrushSpawnPosition;  // where it stands when nobody needs it
    engine::Ref<engine::Model> brush;

    BOOST_DESCRIBE_CLASS(PaintingBrushController, (FurnitureInteract), (), (), (paintBrushSpawnPosition, brush))
};

}  // namespace shopfloor
