#pragma once

#include "engine/data/Template.h"
#include "player/Player.h"

namespace world {

/// Where the player may begin; a child of the game mode.
class SpawnPoint : public engine::Component {
    BOOST_DESCRIBE_CLASS(SpawnPoint, (engine::Component), (), (), ())
};

/// Brings the player into the scene once a game is ready: creates them, puts them at their place, and takes away the
/// camera that showed the scene until then.
class GameMode : public engine::Component {
protected:
    void WhenEnabled() override;
    void WhenStarted() override;
    void WhenDisabled() override;

private:
    void OnGameLoaded();
    void PlacePlayer(player::Player& player);

    engine::Ref<engine::SceneObject> m_SceneCamera;
    engine::Ref<engine::Template> m_PlayerPrefab, m_PlayerUIPrefab;

    BOOST_DESCRIBE_CLASS(GameMode, (engine::Component), (), (), (m_SceneCamera, m_PlayerPrefab, m_PlayerUIPrefab))
};

}  // namespace world
