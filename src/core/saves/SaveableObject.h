#pragma once

#include "core/saves/GuidComponent.h"
#include "core/saves/ISaveableComponent.h"

#include "engine/object/Transform.h"

#include <vector>

namespace core {

/// Makes an object part of saved games: its place, and all ISaveableComponents on it and on its switched-on children.
///
/// After a load, an object of the scene without saved data is destroyed, for it was gone when the game was saved. One
/// that was made in play is made again from its template: copy it from a file of data/templates whose root carries this
/// component, and nothing else is needed. It then stands at the top of the scene, so save a place in the world for what
/// may hang below something else.
class SaveableObject : public GuidComponent {
public:
    struct TransformData {
        engine::Vec3 Position{0};
        engine::Quat Rotation{engine::noTurn};
        engine::Vec3 LocalScale{1};
        BOOST_DESCRIBE_CLASS(TransformData, (), (Position, Rotation, LocalScale), (), ())
    };
    struct ChildTransformData {
        std::string GameObjectPath;  // "Shelf/Slot2", seen from the saveable object; empty is that one itself
        TransformData Transform;
        BOOST_DESCRIBE_CLASS(ChildTransformData, (), (GameObjectPath, Transform), (), ())
    };
    struct ComponentData {
        std::string GameObjectPath;
        std::string ComponentType;  // its registered name
        engine::SaveList Members;
        BOOST_DESCRIBE_CLASS(ComponentData, (), (GameObjectPath, ComponentType, Members), (), ())
    };
    /// All that a save holds of one object.
    struct Data {
        std::string PrefabID;
        Guid SceneID;
        std::string Name;
        TransformData Transform;
        std::vector<ChildTransformData> ChildTransforms;
        std::vector<ComponentData> Components;
        BOOST_DESCRIBE_CLASS(Data, (), (PrefabID, SceneID, Name, Transform, ChildTransforms, Components), (), ())
    };

    bool mainScriptableObjectSave = false;  // restored before all others
    bool m_SaveInWorldPosition = false;     // position and rotation; else those within its parent
    bool m_SavePosition = true, m_SaveRotation = true, m_SaveScale = false;
    std::vector<engine::Ref<engine::Transform>> m_ChildrenToSave;  // whose places are saved too

    /// The template that it is a copy of; empty for what exists only in the scene.
    const std::string& PrefabID() const;

    Data Save();
    /// How much of the saved data came back. The worst of several counts.
    enum class Loaded { All, Partly, NotPlayable };
    /// What can't be read costs that component alone, unless the game can't be played without it.
    Loaded Load(const Data& data);
    /// Whether it has a part without which the game can't be played.
    bool IsVital() const;

    /// All that is saved, the oldest first. Objects register themselves; pools take out what rests in them. One that
    /// isn't registered is saved with the saveable object above it.
    static std::vector<engine::Ref<SaveableObject>> Registered();
    void RegisterSaveable();
    void UnRegisterSaveable();
    bool IsRegistered() const { return registered; }

protected:
    void WhenCreated() override;

private:
    bool registered = false;

    BOOST_DESCRIBE_CLASS(SaveableObject, (GuidComponent),
                         (mainScriptableObjectSave, m_SaveInWorldPosition, m_SavePosition, m_SaveRotation, m_SaveScale,
                          m_ChildrenToSave, RegisterSaveable, UnRegisterSaveable),
                         (), ())
};

}  // namespace core
