#pragma once

#include "collection/opening/OpenedBox.h"
#include "engine/graphics/Model.h"
#include "engine/ui/Label.h"
#include "engine/ui/Surface.h"

namespace collection {

/// One skill card before the player's eyes.
class SkillBoxSkillCardInfo : public engine::Component {
public:
    void SetCardData(core::ProductScriptableObjects& card);
    void ShowHalo() { halo->SetActive(true); }  // it is the best of its box

private:
    engine::Ref<engine::Model> meshRenderer;
    engine::Ref<engine::Label> skillTypeText, stageValueText, skillDurationValueText, skillInfoText;
    engine::Ref<engine::Surface> stage;  // the plate of the level
    engine::Ref<engine::SceneObject> halo;

    BOOST_DESCRIBE_CLASS(SkillBoxSkillCardInfo, (engine::Component), (), (),
                         (meshRenderer, skillTypeText, stageValueText, skillDurationValueText, skillInfoText, stage,
                          halo))
};

/// A box of skill cards: three fly out, for a look at them.
class SkillBoxOpenable : public OpenedBox {
public:
    std::vector<engine::Ref<core::ProductScriptableObjects>> cards;  // that are in it

    /// The better, the rarer: 1, 2 or 3.
    static int GetRandomLevelByProbability();

protected:
    void StartDataIns() override;
    engine::Routine Opening() override;

private:
    engine::Ref<engine::Template> card, particleOpen;
    engine::Ref<engine::Model> boxRenderer, lid;
    engine::Ref<engine::Transform> hinge;  // of the lid

    BOOST_DESCRIBE_CLASS(SkillBoxOpenable, (OpenedBox), (), (), (card, particleOpen, boxRenderer, lid, hinge))
};

}  // namespace collection
