#pragma once

#include "core/saves/ISaveableComponent.h"
#include "shopfloor/furniture/FurnitureInteract.h"
#include "workshop/Paintable.h"

namespace workshop {

/// A piece of furniture that the player paints where it stands, such as an empty poster.
class PaintableFurniture : public Paintable, public core::ISaveableComponent {
public:
    core::CarPaintTextureSaveData paintSaveData;

    void StartPaint();
    void ClosePaint() override;

    SaveList SaveMembers() override { return {paintSaveData}; }
    void LoadMembers(const SaveList& members) override;

protected:
    core::CarPaintTextureSaveData& Record() override { return paintSaveData; }
    engine::Picture Kept() override;

private:
    void LoadMat();

    engine::Ref<engine::SceneObject> v_Camera;  // that looks at it meanwhile

    BOOST_DESCRIBE_CLASS(PaintableFurniture, (Paintable), (), (), (v_Camera))
};

/// Its third button begins to paint.
class PosterPaintInteract : public shopfloor::FurnitureInteract {
public:
    void OnInteractThirdButton(player::ICharacter& character) override;

protected:
    void WhenStarted() override;

private:
    engine::Ref<PaintableFurniture> paintableFurniture;

    BOOST_DESCRIBE_CLASS(PosterPaintInteract, (shopfloor::FurnitureInteract), (), (), (paintableFurniture))
};

}  // namespace workshop
