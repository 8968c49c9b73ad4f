#pragma once

#include "core/catalogue/FurnitureData.h"
#include "engine/ui/UiImage.h"
#include "shopfloor/carry/Openable.h"

namespace shopfloor {

/// A package with furniture in it. Whoever opens it has the furniture to place instead.
class FurnitureOpener : public Openable {
public:
    std::string paintName;  // of the furniture, when the player had painted it

    void Open(bool isPlayer) override;
    SaveList SaveMembers() override { return {isOpened, furnitureSpecialId, paintName}; }
    void LoadMembers(const SaveList& members) override;
    void OnGameLoad() override;
    void SetFurniture(int specialId);
    /// What lies in it; see GetFurnitureDataById.
    const core::FurnitureData* Furniture() const;
    void UpdateMaterial();  // prints its picture on the package

protected:
    void WhenEnabled() override;
    void WhenCreated() override;

private:
    void ActiveFurniture();

    std::vector<engine::Ref<engine::UiImage>> pictures;

    BOOST_DESCRIBE_CLASS(FurnitureOpener, (Openable), (SetFurniture), (), (pictures))
};

}  // namespace shopfloor
