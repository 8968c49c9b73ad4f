#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/data/Template.h"
#include "engine/object/Layers.h"
#include "office/displays/HouseBoxControllerr.h"

namespace office {

/// A house on the table. Only what is described is saved: the box is made anew from it.
struct SpawnedHouseBoxDatas {
    int houseNo = 0, houseModelIndex = 0;
    engine::Vec3 localPosition{0}, localEulerAngles{0};  // on the spawner
    engine::Ref<HouseBoxControllerr> box;
    BOOST_DESCRIBE_CLASS(SpawnedHouseBoxDatas, (), (houseNo, houseModelIndex, localPosition, localEulerAngles), (), ())
};

/// The middle of a table top on which a little house stands for each one that is advertised. It goes when its advert or
/// its contract ends. Adverts are events of core::EventManager.
class HouseBoxSpawner : public engine::Component, public core::ISaveableComponent {
public:
    engine::Ref<engine::Template> houseBoxPrefab;

    const std::vector<SpawnedHouseBoxDatas>& SpawnedHouseDatas() const { return spawnedHouseDatas; }
    /// Null when it isn't advertised.
    HouseBoxControllerr* GetHouseBoxByHouseNo(int houseNo) const;
    void SpawnNewHouseBoxInGame(int houseNo, int houseModelIndex);
    void RemoveHouseBox(int houseNo);

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override { members.Read(spawnedHouseDatas); }

protected:
    void WhenCreated() override;

private:
    void SpawnMissingBoxes();
    void NotePlaces();
    engine::Vec3 FindEmptyPointInArea() const;

    std::vector<SpawnedHouseBoxDatas> spawnedHouseDatas;  // those of a new game, until one is loaded
    engine::LayerMask layerMask;                          // what makes a place taken
    engine::Vec2 area{1}, step{1};  // where new ones stand: metres from the first to the last, and between two

    BOOST_DESCRIBE_CLASS(HouseBoxSpawner, (engine::Component), (houseBoxPrefab), (),
                         (spawnedHouseDatas, layerMask, area, step))
};

}  // namespace office
