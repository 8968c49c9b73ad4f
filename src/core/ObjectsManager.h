#pragma once

#include "core/Singletons.h"
#include "engine/data/Template.h"

namespace core {

/// Objects of the shop scene that several rules need by name.
class ObjectsManager : public pinnacrest::Singleton<ObjectsManager> {
public:
    engine::Ref<engine::SceneObject> CarStandEmptyPointHologram;  // shown where a carried car can be put on a stand
    engine::Ref<engine::SceneObject> ToyCarPackHologram;          // shown where a carried pack can be hung
    engine::Ref<engine::Transform> NextDaySpawnPoint;             // where the player wakes,
    engine::Ref<engine::Transform> NextDayDoorPoint;              // and the way out of there, always free of furniture
    engine::Ref<engine::SceneObject> roomMp;
    engine::Ref<engine::Template> toyCarPack;  // a pack on its card; SetShape of its Model says with which car

    BOOST_DESCRIBE_CLASS(ObjectsManager, (engine::Component),
                         (CarStandEmptyPointHologram, ToyCarPackHologram, NextDaySpawnPoint, NextDayDoorPoint, roomMp,
                          toyCarPack),
                         (), ())
};

}  // namespace core
