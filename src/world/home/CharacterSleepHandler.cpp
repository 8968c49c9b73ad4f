#include "world/home/CharacterSleepHandler.h"

#include "core/EventManager.h"
#include "core/GAFerrow.h"
#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/physics/Collider.h"
#include "player/Hitbox.h"
#include "player/PlayerPauseHandler.h"
#include "world/day/WorldManager.h"
#include "world/home/LerpSleepModule.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(SleepingBag)
REGISTER_COMPONENT(CharacterSleepHandler)

// The bed

void SleepingBag::WhenCreated() {
    SetInteractionText(Phrase::Entry("General1/SleepingBag"));
    SetDescriptionText({"<color=orange>{about}</color>", {{"about", Phrase::Entry("General4/SleepBedDescription")}}});
}

Vec3 SleepingBag::SleepPosition() const { return GetTransform().PointToWorld(m_SleepPositionOffset); }

Quat SleepingBag::SleepRotation() const {
    return LookRotation(GetTransform().Up(), GetTransform().Right()) * FromEuler(m_SleepRotationOffset);
}

void SleepingBag::OnInteract(player::ICharacter& character) {
    auto* sleeper = character.GetModule<CharacterSleepHandler>();
    if (!sleeper) return;
    Interactable::OnInteract(character);
    // After closing time the way to the next morning is the evening's report.
    if (WorldManager::IsDayOver() && OnBedtime.HasListeners()) return OnBedtime.Raise();
    sleeper->Sleep(*this);
}

// The sleeper

void CharacterSleepHandler::Sleep(SleepingBag& sleepingPlace) {
    if (sleeping.IsRunning()) return;
    if (m_CheckForEnemies && AreEnemiesNear(sleepingPlace.GetTransform().Position())) {
        if (auto* voice = GetModule<AudioPlayer>()) voice->PlaySound(m_CantSleepSound);
        return;
    }
    sleeping = StartRoutine(SleepRoutine(&sleepingPlace));
}

bool CharacterSleepHandler::AreEnemiesNear(Vec3 place) const {
    const auto near = Physics::OverlapSphere(place, m_CheckForEnemiesRadius, m_EnemiesLayerMask, Triggers::Without);
    return std::any_of(near.begin(), near.end(), [this](const Collider* collider) {
        return collider->GetComponent<player::Hitbox>() && !GetCharacter()->HasCollider(*collider);
    });
}

Routine CharacterSleepHandler::SleepRoutine(Ref<SleepingBag> place) {
    LieDown(*place);
    co_await Seconds{m_GoToSleepDuration + m_SleepDelay};

    LogInfo("hourstosleep :  ", GameTime{}.Hours);
    WorldManager* clock = WorldManager::Instance();
    if (clock) clock->PassTime(0, m_SleepDuration);
    m_SleepActive = true;
    if (auto* eyes = GetModule<player::CameraEffectsHandler>()) eyes->DoAnimationEffect(m_SleepEffects);
    if (auto* voice = GetModule<AudioPlayer>()) voice->PlaySounds(m_SleepingSounds);
    onSleepStart.Raise({});
    co_await Seconds{m_SleepDuration};

    m_LastSleepPosition = GetCharacter()->GetTransform().Position();
    m_LastSleepRotation = GetCharacter()->GetTransform().Rotation();
    m_SleepActive = false;
    if (auto* voice = GetModule<AudioPlayer>()) voice->PlaySounds(m_GetUpSounds);
    onSleepEnd.Raise({});
    co_await Seconds{m_WakeUpDelay};

    if (auto* view = GetModule<LerpSleepModule>()) view->DoWakeUpEffects(m_WakeUpDuration);
    co_await Seconds{m_WakeUpDuration};
    GetUp();
    Tell();
}

void CharacterSleepHandler::LieDown(const SleepingBag& place) {
    m_OnSleepStart.Raise();
    core::OpenScreens::Open(
        this, {.mode = {}, .cursor = false, .hud = core::Hud::None, .back = [] {}});  // Escape wakes nobody
    if (auto* pause = GetModule<player::PlayerPauseHandler>()) pause->RegisterLocker(this);
    if (auto* hands = GetModule<player::IWieldablesController>()) hands->TryEquipWieldable(nullptr, 1.5f);
    if (auto* view = GetModule<LerpSleepModule>())
        view->DoSleepEffects(place.SleepPosition(), place.SleepRotation(), m_GoToSleepDuration);
}

void CharacterSleepHandler::GetUp() {
    if (!core::OpenScreens::IsOpen(this)) return;
    m_SleepActive = false;
    if (auto* pause = GetModule<player::PlayerPauseHandler>()) pause->UnregisterLocker(this);
    core::OpenScreens::Close(this);
}

void CharacterSleepHandler::Tell() {
    auto* record = core::PlayerDatabase::Instance();
    if (record && !record->tutorialData.tutorialCompleted && record->tutorialData.currentTutorialIndex == 6) {
        core::EventManager::TutorialCompleted.Raise();
        record->tutorialData.tutorialCompleted = true;
    }
    m_OnSleepEnd.Raise();
    core::EventManager::NewDayStart_PlayerWakeUp.Raise();
    core::EventManager::GenerateCityAI_Action.Raise();
    core::EventManager::updateWifeStatus.Raise();
    core::GAFerrow::SendEvent("PlayerSleep");
}

}  // namespace world
