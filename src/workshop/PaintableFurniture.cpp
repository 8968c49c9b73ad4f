#include "workshop/PaintableFurniture.h"

#include "engine/data/describe.h"
#include "engine/graphics/Image.h"
#include "workshop/CustomizationManager.h"

namespace workshop {

using namespace engine;

REGISTER_COMPONENT(PaintableFurniture)
REGISTER_COMPONENT(PosterPaintInteract)

void PaintableFurniture::StartPaint() {
    CustomizationManager* screen = CustomizationManager::Instance();
    if (!screen || IsBeingPainted()) return;
    SetComponents();
    screen->ActivePaintArea(*this, *v_Camera);
}

Picture PaintableFurniture::Kept() {
    const auto painted = paintSaveData.PaintedTexture();
    return painted ? *painted : Picture(width, height, Color());
}

void PaintableFurniture::ClosePaint() {
    UnSetComponents();
    LoadMat();
}

void PaintableFurniture::LoadMembers(const SaveList& members) {
    members.Read(paintSaveData);
    LoadMat();
}

void PaintableFurniture::LoadMat() {
    const auto painted = paintSaveData.PaintedTexture();
    if (painted) GetModel().OwnMaterial(slot).SetImage(Image::Make(*painted, false));
    else GetModel().SetMaterial(slot, nullptr);
}

void PosterPaintInteract::WhenStarted() {
    FurnitureInteract::WhenStarted();
    SetHasButton(placeable, second);
    SetHasButton(true, third);
    buttons[third].key = Key::R;
    SetInteractionText(Phrase::Entry("General2/Paint"), third);
}

void PosterPaintInteract::OnInteractThirdButton(player::ICharacter& character) {
    FurnitureInteract::OnInteractThirdButton(character);
    paintableFurniture->StartPaint();
}

}  // namespace workshop
