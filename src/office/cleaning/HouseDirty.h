#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"
#include "office/cleaning/BugHouseDirty.h"
#include "office/cleaning/StainCollide.h"
#include "office/cleaning/Trash.h"

namespace office {

/// How dirty a house is, and the board on the wall that says so. What was cleaned stays so after a load.
class HouseDirty : public engine::Component, public core::ISaveableComponent {
public:
    int CalculateDirty() const;  // of maxDirtyValue

    // What is left to do; null: nothing.
    StainCollide* AnyStain() const;
    Trash* AnyTrash() { return trashs->AnyLying(); }
    BugHouseDirty* Nest() const { return bugParent && bugParent->BugsLeft() > 0 ? bugParent.Get() : nullptr; }

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;

protected:
    void EachFrame() override;

private:
    std::vector<TrashType> Rubbish() const;

    int maxDirtyValue = 100;
    int addValueStain = 10, addValueTrash = 10, addValueBug = 3;  // for each
    std::vector<engine::Ref<StainCollide>> stainCollides;
    engine::Ref<TrashCreatManager> trashs;
    engine::Ref<BugHouseDirty> bugParent;

    engine::Ref<engine::UiImage> dirtyFloatImage;
    engine::Ref<engine::Label> dirtyValueText;
    int shown = -1;

    BOOST_DESCRIBE_CLASS(HouseDirty, (engine::Component), (), (),
                         (maxDirtyValue, addValueStain, addValueTrash, addValueBug, stainCollides, trashs, bugParent,
                          dirtyFloatImage, dirtyValueText))
};

}  // namespace office
