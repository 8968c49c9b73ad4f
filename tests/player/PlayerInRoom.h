#pragma once

#include "core/Singletons.h"
#include "engine/data/Scenes.h"
#include "engine/input/Input.h"
#include "engine/physics/physics.h"
#include "player/InteractionHandler.h"
#include "player/Player.h"
#include "player/PlayerPauseHandler.h"
#include "player/camera/PlayerLookHandler.h"
#include "player/motion/CharacterControllerMotor.h"
#include "player/motion/PlayerMotionController.h"
#include "screens/tutorial/TutorialController.h"
#include "support/TestWorld.h"

namespace player {

/// The real player on a wide floor, driven by keys and mouse.
class PlayerInRoom : public TestWorld {
protected:
    PlayerInRoom() {
        // The first scene of a game does so.
        for (auto* asset : engine::Assets::All<core::SingletonScriptableObjectBase>()) asset->Initialize();
        input = &engine::World::Get().CreateInactive("Input").AddComponent<core::InputManager>();
        input->Object().SetActive(true);
        AddBox({0, -0.5f, 0}, {200, 1, 200}).SetLayer(engine::Layers::Find("Ground"));
        engine::Instantiate(*engine::Template::Find("player/player"));
        RunSeconds(0.2f);  // comes to rest
    }
    void TearDown() override { engine::Loop::Reset(); }  // while those who listen are still there

    /// The shop on its first morning, once the welcome has been read.
    void EnterShop() {
        engine::Scenes::Load("shop");
        screens::TutorialController::Instance()->tutorialListHolder.tutorialStarted = true;
        RunSeconds(0.5f);
    }

    /// `position` is its middle.
    static engine::SceneObject& AddBox(engine::Vec3 position, engine::Vec3 size, engine::Vec3 euler = {}) {
        engine::SceneObject& box = engine::World::Get().CreateInactive("Box");
        box.GetTransform().SetPosition(position);
        box.GetTransform().SetEulerAngles(euler);
        box.AddComponent<engine::BoxCollider>().SetSize(size);
        box.SetActive(true);
        return box;
    }

    static Player& Me() { return *Player::LocalPlayer(); }
    template <class T>
    static T& Part() {
        return *Me().GetModule<T>();
    }
    static engine::Vec3 Feet() { return Me().GetTransform().Position(); }
    static engine::Transform& Eye() { return *Me().ViewTransform(); }

    /// Feet at `place`, looking along +z turned by `yaw`.
    void PutAt(engine::Vec3 place, float yaw = 0) {
        Part<CharacterControllerMotor>().TeleportNew(place, {0.001f, yaw, 0}, true);
        RunFrames(10);
    }
    /// Stands there and looks at the middle of the first thing of that name.
    void LookFrom(engine::Vec3 place, std::string_view name) {
        const engine::SceneObject* thing = engine::World::Get().FindDeep(name);
        if (!thing) throw std::invalid_argument("there is no '" + std::string(name) + "' to look at");
        const engine::Vec3 eye = place + Eye().Position() - Feet();
        const engine::Vec3 way = thing->GetComponentInChildren<engine::Collider>()->GetBounds().Center() - eye;
        Part<CharacterControllerMotor>().TeleportNew(place, engine::ToEuler(engine::LookRotation(way)), true);
        RunFrames(3);
    }
    void Hold(std::initializer_list<engine::Key> keys, float seconds, float frame = 0.02f) {
        for (const engine::Key key : keys) engine::Input::Press(key);
        RunSeconds(seconds, frame);
        for (const engine::Key key : keys) engine::Input::Release(key);
    }
    void Tap(engine::Key key) { Hold({key}, 0.02f); }

    engine::Ref<core::InputManager> input;
};

}  // namespace player
