#pragma once

#include "engine/object/World.h"

#include <memory>

namespace engine {

/// Loads scenes: data/scenes/NAME.json, which may include further files, each with "objects":
///
///     { "include": ["shop/hall", "shop/street"],
///       "objects": [ { "name": "Lamp", "position": [0, 2.4, 0], "template": "shop/lamp", "Lamp": { "on": true } } ] }
///
/// An object has "name", "position", "rotation" (Euler angles), "scale", "active", "layer", "tag", "children", and its
/// components by type name; a list there gives several of one type. With "template" it starts as a copy, and what is
/// written next to that changes the copy; "inside": { "Lid/Handle": { ... } } changes objects within it.
class Scenes {
public:
    static inline Event<> activeSceneChanged;  // the new scene's objects exist, none has woken
    static inline Event<> sceneLoaded;         // all have woken

    /// Replaces the scene now. False, and the old scene stays, when the file can't be read.
    static bool Load(const std::string& name);
    static const std::string& Active();

    /// Loading spread over frames, with the old scene running until the end.
    class Loading {
    public:
        float Progress() const { return progress; }  // 0..1
        bool IsDone() const { return done; }
        bool Failed() const { return failed; }
        /// While false, the new scene waits at 0.9 for its turn.
        bool allowSwitch = true;

    private:
        friend class Scenes;
        std::string name;
        std::vector<std::string> files;  // as they are found
        std::vector<std::pair<std::string, std::shared_ptr<void>>> read;
        float progress = 0;
        bool done = false, failed = false;
    };
    static std::shared_ptr<Loading> LoadAsync(const std::string& name);
    /// For the frame loop.
    static void RunFrame();

    /// Adds the objects of data/scenes/NAME.json to the running scene.
    static std::vector<SceneObject*> Add(const std::string& name, Transform* parent = nullptr);
    static std::vector<std::string> All();
    /// Reads a scene as Load does, notes its faults and drops it again; nothing in it wakes.
    static void Check(const std::string& name);
};

}  // namespace engine
