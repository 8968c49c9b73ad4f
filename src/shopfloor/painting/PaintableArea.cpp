#include "shopfloor/painting/PaintableArea.h"

#include "core/catalogue/ContainerManager.h"
#include "core/record/PlayerDatabase.h"
#include "core/utility.h"
#include "decor/paint/OfficePaintManager.h"
#include "engine/data/describe.h"
#include "engine/physics/physics.h"
#include "engine/sound/Sound.h"
#include "shopfloor/painting/FreshPaint.h"
#include "shopfloor/painting/PaintingBrushController.h"
#include "ui/MessageDisplayerUI.h"

#include <algorithm>

namespace shopfloor {

using namespace engine;
using core::PaintData;
using decor::OfficePaintManager;

REGISTER_COMPONENT(PaintableArea)

void PaintableArea::WhenCreated() {
    PaintRollerCarryable::OnPaintRollerCarryStarted.AddWhileEnabled(this, [this] { SetInteractionEnabled(true); });
    PaintRollerCarryable::OnPaintRollerCarryStop.AddWhileEnabled(this, &PaintableArea::DisableInteractable);
    OfficePaintManager::OnPaintSavesLoad.AddWhileEnabled(this, &PaintableArea::LoadMaterial);
}

void PaintableArea::WhenStarted() {
    Interactable::WhenStarted();
    SetHasButton(false);
    SetInteractionEnabled(false);
}

void PaintableArea::SetInteractionEnabled(bool on) {
    if (isDynamicPlaceableArea) {
        constexpr float room = 0.4f;  // leaning on a wall, it would be in the way of that one's paint
        const Vec3 behind = -GetTransform().Forward();
        const Ray back{GetTransform().Position() + up + behind * 0.05f, behind};
        on = on && !Physics::Raycast(back, room, LayerMask::Of({"Wall"}));
        Need<Collider>().SetEnabled(on);
    }
    Interactable::SetInteractionEnabled(on);
}

void PaintableArea::DisableInteractable() {
    SetInteractionEnabled(false);
    if (auto* outline = HoverActive() ? GetComponent<player::OutlinableFerrow>() : nullptr) outline->DisableOutline();
}

void PaintableArea::OnHoverStart(player::ICharacter& character) {
    Interactable::OnHoverStart(character);
    OnPaintableAreaHoverStart.Raise(this);
}

void PaintableArea::OnHoverEnd(player::ICharacter& character) {
    Interactable::OnHoverEnd(character);
    OnPaintableAreaHoverEnd.Raise(this);
}

bool PaintableArea::Painted(const PaintData& paint, Vec3 from) {
    if (paint.paintName == currentPaintName) return false;
    if (!core::PlayerDatabase::Instance()->TryBuy(Money(paint.price), false)) {
        ui::MessageDisplayerUI::ShowNotEnoughMoney();
        return false;
    }
    currentPaintName = paint.paintName;
    Sound::PlayAt("craft/roller", from);
    core::GetOrAddComponent<FreshPaint>(Object()).Spread(*Shapes::Get(PaintedShape(Need<Model>())), paintedSlot,
                                                         *paint.paintMaterial, from,
                                                         [this, &paint] { SetMaterial(paint); });
    return true;
}

void PaintableArea::Wear(const std::string& paintName) {
    currentPaintName = paintName;
    LoadMaterial();
}

std::string PaintableArea::PaintedShape(const Model& model) const {
    constexpr std::string_view painted = " painted=1";
    const bool changes = std::any_of(plain.begin(), plain.end(), [&](const auto& one) { return one.Get() == &model; });
    return model.Shape() + std::string(changes && !model.Shape().ends_with(painted) ? painted : "");
}

void PaintableArea::SetMaterial(const PaintData& paint) {
    Model& surface = Need<Model>();
    surface.SetMaterial(surface.FindSlot(paintedSlot), paint.paintMaterial);
    for (const Ref<SceneObject>& trim : covered) trim->SetActive(false);
    for (const Ref<Model>& model : plain)
        if (const std::string shape = PaintedShape(*model); shape != model->Shape()) model->SetShape(shape);
}

void PaintableArea::LoadMaterial() {
    if (currentPaintName.empty()) return;
    const PaintData* paint =
        core::ContainerManager::Instance()->basePaintScriptableObject->GetPaintData(currentPaintName);
    if (!paint) {
        const auto& ownPaints = *OfficePaintManager::Instance()->paintGlobalSettingsScriptableObject;
        const core::PaintScriptableObject* own = ownPaints.GetSpecialPaintByName(currentPaintName, paintAreaType);
        paint = own ? &own->paintData : nullptr;
    }
    if (paint) SetMaterial(*paint);
}

}  // namespace shopfloor
