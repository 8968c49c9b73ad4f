#include "race/table/SkillUIController.h"

#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/ContainerManager.h"
#include "engine/data/describe.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "race/RaceManager.h"
#include "race/table/CarController.h"
#include "race/table/RaceCameraController.h"
#include "race/table/RaceController.h"
#include "race/table/SkillManager.h"

namespace race {

using namespace engine;

REGISTER_COMPONENT(SkillCardEffectPrefab)
REGISTER_COMPONENT(SkillButton3D)
REGISTER_COMPONENT(SkillSlotTable)
REGISTER_COMPONENT(SkillUIController)

namespace {

constexpr float pauseOfRival = 3;  // seconds between its cards, at least

/// Null while the player races nowhere.
RaceController* Race() { return RaceManager::Instance() ? RaceManager::Instance()->raceController.Get() : nullptr; }

/// The model that a picture of a shape shows.
std::string ShapeOf(const std::string& picture) { return picture.substr(picture.find(':') + 1); }

}  // namespace

void SkillCardEffectPrefab::SetCardData(const core::BaseSkillDataSO& skill) {
    nameText->SetText(skill.SkillName);
    infoText->SetText(skill.SkillInfoText);
    qualityText->SetText(std::to_string(skill.SkillLevel));
    quality->SetColor(Theme::GetColor(skill.LevelColor()));
    skillPowerDurationValue->SetText(FormatNumber(skill.SkillDuration, "0.##"));
}

void SkillButton3D::SetData(core::BaseSkillDataSO& skill, bool isPlayers, SkillUIController& controller) {
    skillData = &skill;
    skillUIController = &controller;
    playerOrOponnent = isPlayers;
    if (isPlayers) skillRenderer->SetShape(ShapeOf(skill.SkillIcon));
    Color color;
    if (Color::Parse(std::string_view(skill.SkillIcon).substr(skill.SkillIcon.find('#'), 7), color))
        sparks->SetColor(color);
}

bool SkillButton3D::CanBeTouched() const {
    const RaceController* race = Race();
    return playerOrOponnent && !isUsed && !stunned && race && race->RaceStarted && race->skillUseReady;
}

void SkillButton3D::Grow(float size) {
    Tween::Scale(GetTransform(), size, 0.1f);
    skillUIController->ShowInfo(size > 1 ? skillData.Get() : nullptr);
}

void SkillButton3D::PointerEntered(const PointerEvent&) {
    if (!CanBeTouched()) return;
    Grow(1.2f);
    Sound::Play("ui/hover");
}

void SkillButton3D::PointerLeft(const PointerEvent&) {
    if (playerOrOponnent && !isUsed) Grow(1);
}

void SkillButton3D::PointerPressed(const PointerEvent&) {
    if (CanBeTouched()) skillUIController->ApplySkill(*this);
}

void SkillButton3D::ButtonSettings() {
    isUsed = true;
    skillCollider->SetEnabled(false);
    if (playerOrOponnent) skillUIController->ShowInfo(nullptr);
    stunImage->SetActive(false);
    Tweens::Stop(Object());
    Sequence().Append(Tween::Scale(GetTransform(), 1.2f, 0.15f)).Append(Tween::Scale(GetTransform(), 1, 0.15f));
    Tween::Fade(*skillRenderer, 0, 1).SetEase(Ease::Linear).WhenDone(this, [this] {
        skillRenderer->SetEnabled(false);
    });
    sparks->Burst(14);
}

void SkillButton3D::FlyAway() {
    const float side = Random::Float() < 0.5f ? -1.0f : 1.0f;
    isUsed = true;
    skillCollider->SetEnabled(false);
    stunImage->SetActive(false);
    Tweens::Stop(Object());
    Tween::TurnBy(GetTransform(), {0, 270 * side, 0}, 0.5f).SetEase(Ease::InOutQuad);
    Tween::MoveLocal(GetTransform(), Axis::X, 2 * side, 1).SetEase(Ease::InQuad).WhenDone(this, [this] {
        Destroy(&Object());
    });
}

void SkillButton3D::StunButtonSetter(bool isStunned) {
    stunned = isStunned;
    skillCollider->SetEnabled(!isUsed && !isStunned);
    stunImage->SetActive(isStunned && !isUsed);
    if (isUsed) return;
    if (playerOrOponnent) {
        skillRenderer->SetShape(ShapeOf(isStunned ? skillData->SkillDisableIcon : skillData->SkillIcon));
        if (isStunned) Grow(1);
        // The rival's overlap, and would go through one another.
        Tween::TurnLocal(GetTransform(), Vec3(isStunned ? -10 : 0, 0, 0), 0.2f);
    } else skillRenderer->SetColor(isStunned ? Theme::GetColor("inkFaint") : Color());
}

void SkillSlotTable::Deal(const std::vector<Ref<core::BaseSkillDataSO>>& skills, bool isPlayers, const Template& card,
                          SkillUIController& controller) {
    Clear();
    const std::size_t places = skillCardSlotItems.size(), count = std::min(skills.size(), places);
    const std::size_t first = (places - count) / 2;
    for (std::size_t i = 0; i < count; ++i) {
        const bool skipsMiddle = count % 2 == 0 && i >= count / 2, isAtFirst = i % 2 == 0;
        const std::size_t end = isAtFirst ? 0 : places - 1, place = isPlayers ? first + i + skipsMiddle : end;
        auto& dealt = Instantiate(card, &*skillCardSlotItems[place]).Need<SkillButton3D>();
        if (!isPlayers) {
            const float inwards = 0.05f * static_cast<float>(i / 2) - 0.025f, x = isAtFirst ? -inwards : inwards;
            dealt.GetTransform().SetLocalPosition({x, 0, -0.08f * x});  // one before the other
        }
        dealt.SetData(*skills[i], isPlayers, controller);
        Tween::Scale(dealt.GetTransform(), 1, 0.3f).SetFrom(0).SetDelay(0.1f * float(i)).SetEase(Ease::OutBack);
        activeSkilllist.emplace_back(&dealt);
    }
}

void SkillSlotTable::Clear() {
    for (const auto& card : activeSkilllist)
        if (card) card->isUsed ? Destroy(&card->Object()) : card->FlyAway();
    activeSkilllist.clear();
}

void SkillUIController::PlayerRaceStartAction() {
    const RaceController& race = *Race();
    race.raceCameraController->skillSlotPlayer->Deal(race.playerSkillsList, true, *skillCardPrefab, *this);
    for (const auto& car : race.carControllerList) car->OnStunStateChanged.Add(this, &SkillUIController::StunChecker);
}

void SkillUIController::CustomerSkillSlotCreate() {
    const RaceController& race = *Race();
    std::vector<Ref<core::BaseSkillDataSO>> all, drawn;
    for (const auto& skill : core::ContainerManager::Instance()->baseSkillDataSO->allSkillDataSOList)
        if (skill->skillType != core::SkillType::Sharky) all.push_back(skill);
    for (int i = 0; i < race.carControllerList.at(1)->carDataSO->skillCapacity; ++i) drawn.push_back(Random::Pick(all));
    race.raceCameraController->skillSlotOpponent->Deal(drawn, false, *opponentSkillCardPrefab, *this);
}

void SkillUIController::ClearSkillSlots() {
    IsStart = false;
    timer = 0;
    ShowInfo(nullptr);
    if (!Race()) return;
    Race()->raceCameraController->skillSlotPlayer->Clear();
    Race()->raceCameraController->skillSlotOpponent->Clear();
}

void SkillUIController::ApplySkill(SkillButton3D& card) {
    card.ButtonSettings();
    const core::BaseSkillDataSO& skill = *card.skillData;
    auto& collection = collection::PlayerCollectionsManager::Instance()->skillsCollectionsSaveData;
    collection.GetCollectionSaveData(skill.specialID)->RemoveCount(1);
    Race()->playedCards.push_back(skill.specialID);
    SkillManager::Instance()->ApplySkill(skill.skillType, skill.SkillLevel, *Race()->carControllerList.at(0));
    IsStart = true;
}

void SkillUIController::ShowInfo(const core::BaseSkillDataSO* skill) {
    if (skill) skillInfo->SetCardData(*skill);
    skillInfo->Object().SetActive(skill);
}

void SkillUIController::StunChecker() {
    if (!Race() || Race()->carControllerList.size() < 2) return;  // it is being cleared away
    const RaceController& race = *Race();
    const bool player = race.carControllerList.at(0)->IsStunned(), rival = race.carControllerList.at(1)->IsStunned();
    const auto show = [](const SkillSlotTable& table, bool own, bool other) {
        for (const auto& card : table.activeSkilllist)
            card->StunButtonSetter(own || (other && card->skillData->targetType == core::TargetType::All));
    };
    show(*race.raceCameraController->skillSlotPlayer, player, rival);
    show(*race.raceCameraController->skillSlotOpponent, rival, player);
}

void SkillUIController::EachFrame() {
    RaceController* race = Race();
    if (!IsStart || !race || race->isRaceFinish || race->carControllerList.size() < 2) return;
    CarController& rival = *race->carControllerList[1];
    if (rival.IsStunned()) return;
    timer += Time::delta;
    if (timer <= pauseOfRival || rival.usedSkillCount >= rival.carDataSO->skillCapacity) return;
    const auto& cards = race->raceCameraController->skillSlotOpponent->activeSkilllist;
    const auto card = std::find_if(cards.begin(), cards.end(), [](const auto& one) { return !one->isUsed; });
    if (card == cards.end()) return;
    timer = 0;
    ++rival.usedSkillCount;
    (*card)->ButtonSettings();
    SkillManager::Instance()->ApplySkill((*card)->skillData->skillType, (*card)->skillData->SkillLevel, rival);
}

}  // namespace race
