#pragma once

#include "core/Singletons.h"
#include "core/catalogue/PaintData.h"
#include "core/saves/ISaveableComponent.h"

namespace decor {

/// The paints whose colour the player mixes, in the order of their saved colours.
class OfficePaintGlobalSettingsScriptableObject : public engine::Asset {
public:
    std::vector<engine::Ref<core::PaintScriptableObject>> wallPaintScriptableObjectList,
        groundPaintScriptableObjectList;

    const std::vector<engine::Ref<core::PaintScriptableObject>>& ListOf(core::PaintAreaType type) const {
        return type == core::PaintAreaType::Wall ? wallPaintScriptableObjectList : groundPaintScriptableObjectList;
    }
    /// The first one of the kind, with a line in the log, when there is none of this name; null when there are none.
    core::PaintScriptableObject* GetSpecialPaintByName(std::string_view paintName, core::PaintAreaType type) const;

private:
    BOOST_DESCRIBE_CLASS(OfficePaintGlobalSettingsScriptableObject, (engine::Asset),
                         (wallPaintScriptableObjectList, groundPaintScriptableObjectList), (), ())
};

struct SpecialPaintSlotSave {
    std::string color;  // as older games wrote it: "1,0,0,1"
    engine::Color colorData{1, 1, 1, 1};
    BOOST_DESCRIBE_CLASS(SpecialPaintSlotSave, (), (color, colorData), (), ())
};
struct SpecialPaintSlotSaveHolder {
    std::vector<SpecialPaintSlotSave> wallSaveDataList, groundSaveDataList;
    std::vector<SpecialPaintSlotSave>& ListOf(core::PaintAreaType type) {
        return type == core::PaintAreaType::Wall ? wallSaveDataList : groundSaveDataList;
    }
    BOOST_DESCRIBE_CLASS(SpecialPaintSlotSaveHolder, (), (wallSaveDataList, groundSaveDataList), (), ())
};

struct UnlockedPaint {
    std::string paintName;
    BOOST_DESCRIBE_CLASS(UnlockedPaint, (), (paintName), (), ())
};
struct UnlockedPaintsHolder {
    std::vector<UnlockedPaint> unlockedPaintsList;
    bool IsPaintUnlocked(std::string_view paintName) const;
    void Unlock(const std::string& paintName);  // once
    BOOST_DESCRIBE_CLASS(UnlockedPaintsHolder, (), (unlockedPaintsList), (), ())
};

/// Keeps the colours that the player mixed, and the paints that the season pass has opened.
class OfficePaintManager : public core::pinnacrest::Singleton<OfficePaintManager>, public core::ISaveableComponent {
public:
    /// A game has begun or was loaded: each area puts on its paint again.
    static inline engine::Event<> OnPaintSavesLoad;

    engine::Ref<OfficePaintGlobalSettingsScriptableObject> paintGlobalSettingsScriptableObject;
    UnlockedPaintsHolder unlockedPaintsHolder;

    bool MayBuy(const core::PaintData& paint) const {
        return !paint.unlockWithClothingPass || unlockedPaintsHolder.IsPaintUnlocked(paint.paintName);
    }
    /// Of a paint whose colour the player mixes. All areas that wear it follow.
    void SetSpecialColor(const core::PaintScriptableObject& paint, engine::Color color);

    SaveList SaveMembers() override { return {specialPaintSlotSaveHolder, unlockedPaintsHolder}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;

private:
    /// White for those that have no colour yet; then their materials wear them.
    void CreateMaterials();

    SpecialPaintSlotSaveHolder specialPaintSlotSaveHolder;

    BOOST_DESCRIBE_CLASS(OfficePaintManager, (engine::Component), (paintGlobalSettingsScriptableObject), (), ())
};

}  // namespace decor
