#pragma once

#include "core/catalogue/PaintData.h"
#include "core/saves/ISaveableComponent.h"
#include "engine/graphics/Model.h"
#include "player/Interactable.h"

namespace shopfloor {

/// A wall or floor of the shop that can be painted. Only who carries the roller can aim at it. Until it is painted it
/// looks as it was built.
class PaintableArea : public player::Interactable, public core::ISaveableComponent {
public:
    static inline engine::Event<PaintableArea*> OnPaintableAreaHoverStart, OnPaintableAreaHoverEnd;

    core::PaintAreaType paintAreaType = core::PaintAreaType::Wall;
    /// On furniture. The collider beside it lies before that of the furniture, and is only there for the roller.
    bool isDynamicPlaceableArea = false;

    /// Buys the paint and puts it on, spreading from a point of the area. False, and nothing changes, when it wears
    /// that paint already or there isn't enough money.
    bool Painted(const core::PaintData& paint, engine::Vec3 from);
    const std::string& CurrentPaintName() const { return currentPaintName; }
    /// Puts on a paint that was paid before. None: as built.
    void Wear(const std::string& paintName);

    void OnHoverStart(player::ICharacter& character) override;
    void OnHoverEnd(player::ICharacter& character) override;

    SaveList SaveMembers() override { return {currentPaintName}; }
    void LoadMembers(const SaveList& members) override { members.Read(currentPaintName); }

protected:
    void WhenCreated() override;
    void WhenStarted() override;

private:
    void SetInteractionEnabled(bool on) override;
    void DisableInteractable();
    std::string PaintedShape(const engine::Model& model) const;
    void SetMaterial(const core::PaintData& paint);
    void LoadMaterial();

    std::string currentPaintName;  // none: as built
    std::string paintedSlot;       // of the model beside it
    // Once it is painted, these are gone, and these have less trim: their shapes know the value "painted".
    std::vector<engine::Ref<engine::SceneObject>> covered;
    std::vector<engine::Ref<engine::Model>> plain;

    BOOST_DESCRIBE_CLASS(PaintableArea, (player::Interactable), (paintAreaType, isDynamicPlaceableArea), (),
                         (paintedSlot, covered, plain))
};

}  // namespace shopfloor
