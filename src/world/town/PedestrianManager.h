#pragma once

#include "core/Singletons.h"
#include "engine/time/Routine.h"
#include "world/town/Point.h"

namespace engine {
class NavAgent;
class Template;
}  // namespace engine

namespace world {

/// Fills the street with people who pass by. They are used again and again, each time with another face.
class PedestrianManager : public core::pinnacrest::Singleton<PedestrianManager> {
public:
    static inline engine::Event<int> OnActivePedestrianCountChanged;

    int Walking() const { return static_cast<int>(activeHumans.size()); }
    void ActiveNpcSpawning();
    /// Empties the street.
    void DisablesNpcSpawning();

protected:
    void WhenCreated() override;
    void WhenStarted() override { ActiveNpcSpawning(); }
    void EachFrame() override;

private:
    struct Pedestrian {
        engine::Ref<engine::NavAgent> navmeshAgent;
        engine::Ref<Point> MovePointData;
        std::size_t pointIndex = 0;  // where it is going
        engine::Vec3 lastStuckPoint{0};
        double nextUpdateTime = 0;
    };

    engine::Routine SpawnHumans();
    void SpawnHuman();
    engine::NavAgent* GetPrefab();
    void ResetPedertrians();
    /// False when it has arrived at the end of its way.
    bool Walk(Pedestrian& human);

    std::vector<engine::Ref<Point>> movePoints;
    std::vector<engine::Ref<engine::Template>> humanPrefabs;  // in turn
    int maxHumans = 25;
    float spawnTime = 3;  // seconds

    std::vector<engine::Ref<engine::NavAgent>> humans;  // all that were ever made
    std::vector<Pedestrian> activeHumans;
    std::size_t lastPointIndex = 0;

    BOOST_DESCRIBE_CLASS(PedestrianManager, (engine::Component), (ActiveNpcSpawning, DisablesNpcSpawning), (),
                         (movePoints, humanPrefabs, maxHumans, spawnTime))
};

}  // namespace world
