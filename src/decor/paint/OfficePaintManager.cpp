/*
 * Keeps the player's mixed colours and puts them on the materials of the special paints, and
 * records which paints are unlocked. A colour belongs to a paint by position: slot i of the wall
 * or ground list goes with paint i of the same list in the settings. CreateMaterials brings both
 * sides in line and runs on creation, after loading and after each change of colour.
 */
#include "decor/paint/OfficePaintManager.h"

#include "core/saves/LevelManager.h"
#include "core/utility.h"
#include "engine/data/describe.h"

#include <algorithm>

namespace decor {

using core::PaintAreaType;
using core::PaintScriptableObject;

REGISTER_ASSET(OfficePaintGlobalSettingsScriptableObject)
REGISTER_COMPONENT(OfficePaintManager)

PaintScriptableObject* OfficePaintGlobalSettingsScriptableObject::GetSpecialPaintByName(std::string_view paintName,
                                                                                        PaintAreaType type) const {
    const auto& paints = ListOf(type);
    for (const auto& paint : paints)
        if (paint->Name() == paintName) return paint;
    engine::LogError("Special Paint Data Null!!");
    return paints.empty() ? nullptr : &*paints.front();
}

bool UnlockedPaintsHolder::IsPaintUnlocked(std::string_view paintName) const {
    return std::any_of(unlockedPaintsList.begin(), unlockedPaintsList.end(),
                       [&](const UnlockedPaint& one) { return one.paintName == paintName; });
}

void UnlockedPaintsHolder::Unlock(const std::string& paintName) {
    // Without this check, unlocking a paint twice would put it into the save twice.
    if (!IsPaintUnlocked(paintName)) unlockedPaintsList.push_back({paintName});
}

void OfficePaintManager::WhenCreated() {
    Singleton::WhenCreated();
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, [] { OnPaintSavesLoad.Raise(); });
    CreateMaterials();
}

void OfficePaintManager::LoadMembers(const SaveList& members) {
    members.Read(specialPaintSlotSaveHolder, unlockedPaintsHolder);
    CreateMaterials();
}

void OfficePaintManager::CreateMaterials() {
    for (const PaintAreaType type : {PaintAreaType::Wall, PaintAreaType::Ground}) {
        const auto& paints = paintGlobalSettingsScriptableObject->ListOf(type);
        auto& colors = specialPaintSlotSaveHolder.ListOf(type);
        // The list only grows: with 3 saved slots and 5 paints, two white ones are added. Surplus
        // slots are kept. The loop over the paints below relies on there being a slot for each.
        if (colors.size() < paints.size()) colors.resize(paints.size());
        // Text from an older save is converted once and emptied. If it stayed, the next call would
        // put the old colour over one mixed since.
        for (SpecialPaintSlotSave& slot : colors)
            if (!slot.color.empty()) slot.colorData = core::StringToColor(std::exchange(slot.color, {}));
        for (std::size_t i = 0; i < paints.size(); ++i)
            paints[i]->paintData.paintMaterial->SetColor(colors[i].colorData);
    }
}

void OfficePaintManager::SetSpecialColor(const core::PaintScriptableObject& paint, engine::Color color) {
    const core::PaintAreaType type = paint.paintData.paintAreaType;
    const auto& paints = paintGlobalSettingsScriptableObject->ListOf(type);
    // The paint is found by address, not by name, and its position gives the slot. For a paint
    // that isn't in the list no slot changes.
    for (std::size_t i = 0; i < paints.size(); ++i)
        if (paints[i] == &paint) specialPaintSlotSaveHolder.ListOf(type)[i].colorData = color;
    CreateMaterials();
}

}  // namespace decor
