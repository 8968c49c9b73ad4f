#include "office/building/OfficeController.h"

#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "office/GameSettings.h"
#include "world/home/Door.h"

#include <algorithm>

namespace office {

using namespace engine;

REGISTER_COMPONENT(OfficeSign)
REGISTER_COMPONENT(OfficeOutsideGround)
REGISTER_COMPONENT(OfficeController)

namespace {

const std::vector<OfficeDesignItem>& DesignsOf(OfficeDesignPart part) {
    return GameSettings::Instance()->officeDesignSettings.ListOf(part);
}

}  // namespace

void OfficeSign::Show(int index) {
    for (SceneObject* model : Object().ChildObjects()) model->SetActive(index-- == 0);
}

void OfficeController::WhenCreated() {
    tabelaNameValueOnUpdate.AddWhileEnabled(this, &OfficeController::UpdateTabelaText);
    tabelaColorValueOnUpdate.AddWhileEnabled(this, &OfficeController::UpdateTabelaColor);
    tabelaTextSpaceValueOnUpdate.AddWhileEnabled(this, &OfficeController::UpdateTabelaTextSpace);
    tabelaTextSizeValueOnUpdate.AddWhileEnabled(this, &OfficeController::UpdateTabelaTextSize);
    tabelaBuyButtonOnClick.AddWhileEnabled(this, &OfficeController::SaveTabela);
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, &OfficeController::ShowWorn);
}

// The sign's words

void OfficeController::UpdateTabelaText(std::string text) {
    tabelaText->SetText(text.empty() ? Phrase::Entry("OldOffice/signText") : Phrase(std::move(text)));
}

void OfficeController::SaveTabela(std::string text, float space, Color color, float size) {
    words = {std::move(text), space, size, color};
}

// Designs

void OfficeController::Cover(std::string_view slot, OfficeDesignPart part, int index) {
    Material* material = DesignsOf(part).at(static_cast<std::size_t>(index)).material;
    for (const auto* models : {&officeMesh, &outsideGroundMeshes})
        for (const Ref<Model>& model : *models)
            if (const int found = model->FindSlot(slot); found >= 0) model->SetMaterial(found, material);
}

SceneObject* OfficeController::ShowSet(Sets& sets, OfficeDesignPart part, int index) {
    const auto& designs = DesignsOf(part);
    sets.resize(std::max(sets.size(), designs.size()));
    for (const Ref<SceneObject>& set : sets)
        if (set) set->SetActive(false);
    Ref<SceneObject>& chosen = sets.at(static_cast<std::size_t>(index));
    if (chosen) {
        chosen->SetActive(true);
        return nullptr;
    }
    chosen = &Instantiate(*designs[static_cast<std::size_t>(index)].prefab, &GetTransform());
    return chosen;
}

void OfficeController::UpdateInsideFurnuriteItems(int index) {
    ShowSet(spawnedinsideFurnitureItems, OfficeDesignPart::InsideFurniture, index);
}

void OfficeController::UpdateOutSideFurnuriteItems(int index) {
    if (const SceneObject* made = ShowSet(spawnedOutsideFurnitureItems, OfficeDesignPart::OutsideFurniture, index)) {
        for (const SceneObject* child : made->ChildObjects())
            if (child->GetComponent<OfficeOutsideGround>()) outsideGroundMeshes.emplace_back(&child->Need<Model>());
        UpdateOutsideGround(Worn(OfficeDesignPart::OutsideGround));
    }
    // Its door stands open, whoever shut it last.
    const SceneObject& shown = *spawnedOutsideFurnitureItems[static_cast<std::size_t>(index)];
    if (const auto* door = shown.GetComponentInChildren<world::Door>())
        door->GetTransform().SetLocalRotation(FromEuler({0, -90, 0}));
}

void OfficeController::Show(OfficeDesignPart part, int index) {
    switch (part) {
        case OfficeDesignPart::InsideWall:
            return UpdateInsideWall(index);
        case OfficeDesignPart::InsideGround:
            return UpdateInsideGround(index);
        case OfficeDesignPart::InsideFurniture:
            return UpdateInsideFurnuriteItems(index);
        case OfficeDesignPart::SignModel:
            return signModels->Show(index);
        case OfficeDesignPart::OutsideWall:
            return UpdateOutsideWall(index);
        case OfficeDesignPart::OutsideGround:
            return UpdateOutsideGround(index);
        case OfficeDesignPart::OutsideFurniture:
            return UpdateOutSideFurnuriteItems(index);
    }
}

int OfficeController::Worn(OfficeDesignPart part) const {
    const auto design = designs.find(part);
    if (design == designs.end()) return 0;
    const auto& all = DesignsOf(part);
    const auto worn = std::ranges::find(all, design->second.worn, &OfficeDesignItem::ID);
    return worn == all.end() ? 0 : static_cast<int>(worn - all.begin());
}

bool OfficeController::IsBought(OfficeDesignPart part, int index) const {
    const OfficeDesignItem& item = DesignsOf(part).at(static_cast<std::size_t>(index));
    const auto design = designs.find(part);
    return item.price <= 0 || (design != designs.end() && std::ranges::count(design->second.bought, item.ID) > 0);
}

void OfficeController::Wear(OfficeDesignPart part, int index) {
    const int ID = DesignsOf(part).at(static_cast<std::size_t>(index)).ID;
    Design& design = designs[part];
    if (!IsBought(part, index)) design.bought.push_back(ID);
    design.worn = ID;
    Show(part, index);
}

void OfficeController::ShowWorn() {
    UpdateTabelaText(words.text);
    UpdateTabelaColor(words.color);
    UpdateTabelaTextSpace(words.space);
    UpdateTabelaTextSize(words.size);
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<OfficeDesignPart>>(
        [this](auto part) { Show(part.value, Worn(part.value)); });
}

}  // namespace office
