#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/physics/physics.h"
#include "engine/time/Routine.h"
#include "player/Interactable.h"
#include "player/camera/CameraEffectsHandler.h"
#include "world/day/GameTime.h"
#include "world/sound/AudioPlayer.h"

namespace world {

/// A bed. Whoever uses it lies down in it.
class SleepingBag : public player::Interactable {
public:
    static inline engine::Event<> OnBedtime;  // used after closing time: the day is to end

    /// Where the sleeper's eyes are, and what they look at: the ceiling, as far as the offset doesn't turn them.
    engine::Vec3 SleepPosition() const;
    engine::Quat SleepRotation() const;

    void OnInteract(player::ICharacter& character) override;

protected:
    void WhenCreated() override;

private:
    engine::Vec3 m_SleepPositionOffset{0}, m_SleepRotationOffset{0};  // metres and degrees, within the bed

    BOOST_DESCRIBE_CLASS(SleepingBag, (player::Interactable), (), (), (m_SleepPositionOffset, m_SleepRotationOffset))
};

/// Lets a character sleep: the screens go, the view glides onto the bed, it gets dark, and after a while all comes
/// back. Meanwhile the clock stands. Who sleeps after closing time wakes up on the next day.
class CharacterSleepHandler : public player::CharacterBehaviour, public core::ISaveableComponent {
public:
    engine::Event<GameTime> onSleepStart, onSleepEnd;  // with the time that passes in the game: none
    engine::Event<> m_OnSleepStart, m_OnSleepEnd;      // lying down begins; up again

    bool SleepActive() const { return m_SleepActive; }
    engine::Vec3 LastSleepPosition() const { return m_LastSleepPosition; }  // the character's, zero before the first
    engine::Quat LastSleepRotation() const { return m_LastSleepRotation; }

    /// Does nothing for somebody who is already in bed, or who has enemies near it.
    void Sleep(SleepingBag& sleepingPlace);

    SaveList SaveMembers() override { return {m_LastSleepPosition, m_LastSleepRotation}; }
    void LoadMembers(const SaveList& members) override { members.Read(m_LastSleepPosition, m_LastSleepRotation); }

protected:
    void WhenDisabled() override { GetUp(); }

private:
    bool AreEnemiesNear(engine::Vec3 place) const;
    engine::Routine SleepRoutine(engine::Ref<SleepingBag> place);
    void LieDown(const SleepingBag& place);
    void GetUp();
    void Tell();

    float m_GoToSleepDuration = 2;  // seconds, as are all of these
    float m_SleepDelay = 1.5f;      // from lying to sleeping
    float m_SleepDuration = 4;
    float m_WakeUpDelay = 1.5f;  // from being awake to getting up
    float m_WakeUpDuration = 2;
    bool m_CheckForEnemies = false;
    float m_CheckForEnemiesRadius = 15;    // metres around the bed
    engine::LayerMask m_EnemiesLayerMask;  // of what can be hit
    StandardSound m_CantSleepSound;
    player::CameraEffectSettings m_SleepEffects;
    std::vector<StandardSound> m_SleepingSounds, m_GetUpSounds;

    bool m_SleepActive = false;
    engine::RoutineRef sleeping;
    engine::Vec3 m_LastSleepPosition{0};
    engine::Quat m_LastSleepRotation = engine::noTurn;

    BOOST_DESCRIBE_CLASS(CharacterSleepHandler, (player::CharacterBehaviour), (m_OnSleepStart, m_OnSleepEnd), (),
                         (m_GoToSleepDuration, m_SleepDelay, m_SleepDuration, m_WakeUpDelay, m_WakeUpDuration,
                          m_CheckForEnemies, m_CheckForEnemiesRadius, m_EnemiesLayerMask, m_CantSleepSound,
                          m_SleepEffects, m_SleepingSounds, m_GetUpSounds))
};

}  // namespace world
