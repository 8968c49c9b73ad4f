#pragma once

#include "collection/lists/SkillTemplateUI.h"
#include "core/catalogue/BaseSkillDataSO.h"
#include "engine/data/Template.h"
#include "engine/ui/Pointer.h"
#include "ui/Panel.h"

namespace race {

/// How a place that may be locked looks.
class SkillUI : public engine::Component {
public:
    void Unlocked();
    void Locked();
    void MakeSelected();

private:
    engine::Ref<engine::SceneObject> lockImageBG, lockImage, selectedImage, unlockedImage;

    BOOST_DESCRIBE_CLASS(SkillUI, (engine::Component), (), (), (lockImageBG, lockImage, selectedImage, unlockedImage))
};

/// A place for a card that the player takes along; a click gives the card back.
class SkillSlot : public engine::Component {
public:
    engine::Event<> onGivenBack;

    /// The row that the card came from. Null: the place is free.
    collection::SkillTemplateUI* Card() const { return card; }
    void Put(collection::SkillTemplateUI* row);
    /// The car doesn't take that many along.
    bool isLocked = false;

protected:
    void WhenCreated() override;

private:
    engine::Ref<collection::SkillTemplateUI> card;
    engine::Ref<engine::UiImage> skillImage;
    engine::Ref<SkillUI> look;
    engine::Ref<engine::PointerEvents> giveBack;

    BOOST_DESCRIBE_CLASS(SkillSlot, (engine::Component), (), (), (skillImage, look, giveBack))
};

/// The cards that the player takes into the race, in their places. The race reads them from its own list, which is kept
/// in step.
class SkillSlotManager : public engine::Component {
public:
    engine::Event<> onChanged;

    /// Unlocks as many places as the car has. What lay in them is given back.
    void SetSlot(int skillSlotCount);
    /// Into the first free place. False when there is none.
    bool SelectedSkill(collection::SkillTemplateUI& row);
    void ClearSlots();

    int Places() const;
    std::vector<collection::SkillTemplateUI*> Cards() const;

protected:
    void WhenCreated() override;

private:
    void Changed();

    std::vector<engine::Ref<SkillSlot>> slots;
    engine::Ref<engine::Label> taken;  // "2 / 3"

    BOOST_DESCRIBE_CLASS(SkillSlotManager, (engine::Component), (ClearSlots), (), (slots, taken))
};

/// The screen on which the player picks skill cards for a race: one of each kind, and no more than the car takes along.
class SkillSelectionPanel : public ui::Panel {
public:
    void OpenUI() override;  // with none picked
    void CloseUI() override;

protected:
    void WhenCreated() override;

private:
    void Listemplates();
    void SelectButton(collection::SkillTemplateUI& row);

    engine::Ref<engine::Template> templatePrefab;
    engine::Ref<engine::Transform> content;
    engine::Ref<SkillSlotManager> skillSlotManager;
    engine::Ref<engine::Label> info;           // on the card under the pointer
    engine::Ref<engine::SceneObject> nothing;  // is said while the player has no cards
    std::vector<engine::Ref<collection::SkillTemplateUI>> templates;

    BOOST_DESCRIBE_CLASS(SkillSelectionPanel, (ui::Panel), (), (),
                         (templatePrefab, content, skillSlotManager, info, nothing))
};

}  // namespace race
