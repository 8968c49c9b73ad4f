#pragma once

#include "player/Character.h"

#include <vector>

namespace player {

/// What a screen that holds the player wishes for while it is open.
struct PlayerPauseParams {
    bool UnlockCursor = false, BlurBackground = false, BlurForeground = false, EnableColorTweaks = false;

    bool operator==(const PlayerPauseParams&) const = default;
    PlayerPauseParams operator+(const PlayerPauseParams& other) const {
        return {UnlockCursor || other.UnlockCursor, BlurBackground || other.BlurBackground,
                BlurForeground || other.BlurForeground, EnableColorTweaks || other.EnableColorTweaks};
    }
};
BOOST_DESCRIBE_STRUCT(PlayerPauseParams, (), (UnlockCursor, BlurBackground, BlurForeground, EnableColorTweaks))

/// The player is paused while at least one screen or sequence holds a lock. Each lock is one of core::OpenScreens, so
/// that what is given back last is what was there first.
class PlayerPauseHandler : public CharacterBehaviour {
public:
    static PlayerPauseHandler* Instance() { return instance; }

    /// Freezes the player altogether, as the television and mini-games do; no new lock is taken then. Screens set it
    /// with ScreenWishes::freeze.
    bool StopPauseHandler = false;
    engine::Event<> onPause, onUnpause;
    engine::Event<PlayerPauseParams> onParamsChanged;  // of all locks together

    bool PauseActive() const { return m_PauseActive; }

    void RegisterLocker(engine::Referable* locker, PlayerPauseParams pauseParams = {});
    void UnregisterLocker(const engine::Referable* locker);
    void RemoveAllLockers();

protected:
    void WhenCreated() override;
    void EachFrame() override;
    void WhenDestroyed() override { RemoveAllLockers(); }

private:
    struct Locker {
        engine::Ref<engine::Referable> owner;
        PlayerPauseParams params;
        bool isScreen;  // by itself, so that it will close itself
    };
    void Update();

    static inline engine::Ref<PlayerPauseHandler> instance;
    std::vector<Locker> m_PauseLockers;
    PlayerPauseParams m_PauseParams;
    bool m_PauseActive = false;

    BOOST_DESCRIBE_CLASS(PlayerPauseHandler, (CharacterBehaviour), (onPause, onUnpause), (), ())
};

}  // namespace player
