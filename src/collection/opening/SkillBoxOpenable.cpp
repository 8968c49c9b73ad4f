#include "collection/opening/SkillBoxOpenable.h"

#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/BaseSkillDataSO.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"

namespace collection {

using namespace engine;
using core::ProductScriptableObjects;

REGISTER_COMPONENT(SkillBoxSkillCardInfo)
REGISTER_COMPONENT(SkillBoxOpenable)

namespace {

/// How the product looks on a shelf.
const std::string& ShapeOf(const ProductScriptableObjects& product) {
    return product.productData.productPrefab->Original().GetComponentInChildren<Model>(true)->Shape();
}

}  // namespace

void SkillBoxSkillCardInfo::SetCardData(ProductScriptableObjects& card) {
    const core::BaseSkillDataSO& skill = *card.productData.skillDataSO;
    const std::string& small = ShapeOf(card);
    meshRenderer->SetShape("cards/skill" + small.substr(small.find(' ')));
    skillTypeText->SetText(skill.SkillName);
    skillInfoText->SetText(skill.SkillInfoText);
    stageValueText->SetText(std::to_string(skill.SkillLevel));
    skillDurationValueText->SetText(FormatNumber(skill.SkillDuration, "0.##"));
    stage->SetColor(Theme::GetColor(skill.LevelColor()));
}

int SkillBoxOpenable::GetRandomLevelByProbability() {
    const float drawn = Random::Float();
    return drawn <= 0.5f ? 1 : drawn <= 0.9f ? 2 : 3;
}

void SkillBoxOpenable::StartDataIns() {
    boxRenderer->SetShape(ShapeOf(*boxData) + " part=1");
    lid->SetShape(ShapeOf(*boxData) + " part=2");
    const auto& list = boxData->productData.skillList;
    for (int i = 0; i < 3; ++i) {
        const Ref<ProductScriptableObjects> any = Random::Pick(list);
        const core::SkillType type = any->productData.skillDataSO->skillType;
        const int level = GetRandomLevelByProbability();
        std::vector<Ref<ProductScriptableObjects>> fitting;
        for (const auto& one : list)
            if (one->productData.skillDataSO->skillType == type && one->productData.skillDataSO->SkillLevel == level)
                fitting.push_back(one);
        if (fitting.empty()) fitting.push_back(any);  // there is none of this level
        cards.push_back(Random::Pick(fitting));
    }
}

Routine SkillBoxOpenable::Opening() {
    constexpr float apart = 0.23f, flight = 0.3f;
    Transform& place = GetTransform();
    state = State::CardsFlying;
    Panel().closeButton->Object().SetActive(false);
    auto& collection = PlayerCollectionsManager::Instance()->skillsCollectionsSaveData;
    for (const auto& one : cards) collection.GetCollectionSaveData(one->productData.specialId)->AddCount(1);
    Sound::Play("card/lid");
    Tween::TurnLocal(*hinge, Vec3(-112, 0, 0), 0.5f).SetEase(Ease::OutBack);
    Instantiate(*particleOpen, &place).GetTransform().SetRotation(noTurn);
    co_await Seconds{0.5f};
    Tween::MoveLocal(place, Axis::Y, -0.7f, 0.4f).SetEase(Ease::InQuad);

    // They hang beside the box, which has sunk away, and go with it.
    std::vector<Ref<SceneObject>> shown;
    for (std::size_t i = 0; i < cards.size(); ++i) {
        SceneObject& one = Instantiate(*card, Stage().trashPoint);
        one.Need<SkillBoxSkillCardInfo>().SetCardData(*cards[i]);
        shown.emplace_back(&one);
        Sound::Play("card/flight");
        Tween::JumpLocal(one.GetTransform(), {(float(i) - 1) * apart, 0, 0.04f}, 0.1f, 1, flight)
            .SetEase(Ease::OutQuad);
        Tween::Scale(one.GetTransform(), 1, flight).SetFrom(0.2f).SetEase(Ease::OutBack);
        co_await Seconds{0.1f};
    }
    co_await Seconds{flight};
    const auto byLevel = [](const auto& a, const auto& b) {
        return a->productData.skillDataSO->SkillLevel < b->productData.skillDataSO->SkillLevel;
    };
    const auto best = std::max_element(cards.begin(), cards.end(), byLevel) - cards.begin();
    shown[std::size_t(best)]->Need<SkillBoxSkillCardInfo>().ShowHalo();

    state = State::Finished;
    Panel().ShowHint("goOn");
    constexpr float look = 1;  // seconds; a click in a hurry, meant for the lid, doesn't send them off
    const auto isSeen = [this, from = Time::now + look] {
        return (clicked && Time::Reached(from)) || state == State::Leaving;
    };
    co_await Until(isSeen);
    state = State::Leaving;
    Panel().Clear();
    for (const auto& one : shown) Tween::Scale(one->GetTransform(), 0, 0.2f);
    co_await Seconds{0.2f};
    for (const auto& one : shown) Destroy(one);
}

}  // namespace collection
