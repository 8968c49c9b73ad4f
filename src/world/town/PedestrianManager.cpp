#include "world/town/PedestrianManager.h"

#include "engine/base/log.h"
#include "engine/data/Template.h"
#include "engine/data/describe.h"
#include "engine/navigation/navigation.h"
#include "engine/time/Time.h"
#include "world/day/WorldManager.h"
#include "world/people/Person.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(PedestrianManager)

void PedestrianManager::WhenCreated() {
    Singleton::WhenCreated();
    WorldManager::OnNextDayStarted.AddWhileEnabled(this, &PedestrianManager::ResetPedertrians);
}

void PedestrianManager::ActiveNpcSpawning() {
    StopAllRoutines();
    StartRoutine(SpawnHumans());
}

void PedestrianManager::DisablesNpcSpawning() {
    StopAllRoutines();
    for (const Pedestrian& human : activeHumans)
        if (human.navmeshAgent) human.navmeshAgent->Object().SetActive(false);
    activeHumans.clear();
    OnActivePedestrianCountChanged.Raise(0);
}

void PedestrianManager::ResetPedertrians() {
    DisablesNpcSpawning();
    ActiveNpcSpawning();
}

Routine PedestrianManager::SpawnHumans() {
    for (;;) {
        co_await Seconds{spawnTime};
        // In the evening those on their way finish it, and nobody else comes.
        if (!WorldManager::IsDayOver() && Walking() < maxHumans) SpawnHuman();
    }
}

NavAgent* PedestrianManager::GetPrefab() {
    for (const Ref<NavAgent>& human : humans)
        if (human && !human->Object().IsActive()) return human;
    if (static_cast<int>(humans.size()) >= maxHumans || humanPrefabs.empty()) return nullptr;
    humans.emplace_back(
        Instantiate(*humanPrefabs[humans.size() % humanPrefabs.size()], &GetTransform()).GetComponent<NavAgent>());
    return humans.back();
}

void PedestrianManager::SpawnHuman() {
    NavAgent* human = GetPrefab();
    if (!human) return LogInfo("There are no more people for the street");
    Point& way = *movePoints.at(++lastPointIndex % movePoints.size());
    const Vec3 start = way.points.at(0), next = way.points.at(1);
    human->GetTransform().SetPositionAndRotation(start, LookRotation(next - start));
    human->Need<Person>().Dress(Person::NextSeed());
    human->Object().SetActive(true);
    human->Warp(start);
    human->SetDestination(next);
    activeHumans.push_back({human, &way, 1, start, Time::now + 1});
    OnActivePedestrianCountChanged.Raise(Walking());
}

bool PedestrianManager::Walk(Pedestrian& human) {
    NavAgent& agent = *human.navmeshAgent;
    const std::vector<Vec3>& points = human.MovePointData->points;
    const Vec3 place = agent.GetTransform().Position();
    if (Time::now >= human.nextUpdateTime) {
        human.nextUpdateTime = Time::now + 0.3;
        if (glm::distance(place, human.lastStuckPoint) < 0.1f) agent.SetDestination(points[human.pointIndex]);
        human.lastStuckPoint = place;
    }
    if (glm::distance(place, points[human.pointIndex]) > 1 || agent.RemainingDistance() > 1) return true;
    if (++human.pointIndex >= points.size()) return false;
    agent.SetDestination(points[human.pointIndex]);
    return true;
}

void PedestrianManager::EachFrame() {
    const int before = Walking();
    std::erase_if(activeHumans, [&](Pedestrian& human) {
        if (!human.navmeshAgent || !human.MovePointData) return true;
        if (Walk(human)) return false;
        human.navmeshAgent->Object().SetActive(false);
        return true;
    });
    if (Walking() != before) OnActivePedestrianCountChanged.Raise(Walking());
}

}  // namespace world
