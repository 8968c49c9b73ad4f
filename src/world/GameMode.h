#pragma once

#include "engine/object/Component.h"

namespace engine {
class Template;
}
namespace player {
class Player;
}

namespace world {

/// Feet and view of somebody who appears.
struct SpawnPointData {
    engine::Vec3 Position{0};
    engine::Quat Rotation = engine::noTurn;

    /// At the origin, looking ahead: nobody has chosen this place.
    bool IsDefault() const;
};

/// Brings the player into the scene once a game is ready: creates them, puts them at their place, and takes away the
/// camera that showed the scene until then.
class GameMode : public engine::Component {
public:
    /// Puts the player where they last slept; somebody who never did, where the game begins.
    void OnPlayerRespawn();

protected:
    void WhenCreated() override;
    void WhenStarted() override;

private:
    void OnGameLoaded();
    SpawnPointData GetSpawnData(const player::Player& player) const;

    engine::Ref<engine::SceneObject> m_SceneCamera;
    engine::Ref<engine::Template> m_PlayerPrefab, m_PlayerUIPrefab;

    BOOST_DESCRIBE_CLASS(GameMode, (engine::Component), (OnPlayerRespawn), (),
                         (m_SceneCamera, m_PlayerPrefab, m_PlayerUIPrefab))
};

}  // namespace world
