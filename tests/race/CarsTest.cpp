#include "core/catalogue/CarDataSO.h"
#include "engine/time/Random.h"
#include "race/table/CarController.h"
#include "race/table/RaceController.h"
#include "support/TestWorld.h"

using namespace engine;

namespace race {
namespace {

/// A track on an empty floor, with two cars on it.
class CarsTest : public TestWorld {
protected:
    RaceController& Track(const char* name) {
        SceneObject& world = Instantiate(*Template::Find(std::string("race/") + name));
        RaceController& race = world.AddComponent<RaceController>();
        race.splineComputer = world.GetComponent<SplineTrack>();
        return race;
    }
    /// One car of the catalogue, made as fast as all others.
    static core::CarDataSO& Car(const char* id, float handling) {
        core::CarDataSO& car = *Assets::Find<core::CarDataSO>(std::string("catalogue/cars/") + id);
        car.originalSpeed = 80;
        car.handlingValue = handling;
        return car;
    }
};

TEST_F(CarsTest, TakeCurvesAsFastAsTheirHandlingAllows) {
    struct Case {
        float handling, share;
    };
    for (const Case& one : {Case{3, 0.5f}, Case{52, 0.855f}, Case{100, 1}}) {
        RaceController& race = Track("garden_loop");
        const CarController& car = race.CreateCar(Car("205", one.handling), {});
        race.CreateCar(Car("101", 3), {});
        race.StartRace();
        const float full = car.currentSplineFollower->speed;
        EXPECT_NEAR(full, 0.84f, 0.001f);
        float slowest = full;
        while (car.LapCount() == 0) {
            RunFrames(1);
            slowest = std::min(slowest, car.currentSplineFollower->speed);
        }
        EXPECT_NEAR(slowest / full, one.share, 0.001f) << one.handling;
        RunSeconds(0.2f);
        EXPECT_NEAR(car.currentSplineFollower->speed, full, 0.001f) << "after the curve";
        World::Get().DestroyNow(&race.Object());
    }
}

TEST_F(CarsTest, LoseWhenTheyAreToStayBehind) {
    RaceController& race = Track("garden_loop");
    CarController &better = race.CreateCar(Car("205", 100), {}), &other = race.CreateCar(Car("101", 3), {});
    race.StartRace();
    better.StayBehind();
    while (other.LapCount() == 0) RunFrames(1);
    EXPECT_EQ(better.LapCount(), 0);
}

/// Any two cars on any track, stunned and thrown back now and then, as tricks do.
TEST_F(CarsTest, EndAThousandRacesOnTheRoad) {
    std::vector<core::CarDataSO*> cars = Assets::All<core::CarDataSO>();
    const std::vector<const char*> tracks{"garden_loop", "harbour_eight", "moon_spiral"};
    constexpr int atOnce = 100;
    int ended = 0;
    for (int round = 0; round < 10; ++round) {
        std::vector<Ref<RaceController>> races;
        for (int i = 0; i < atOnce; ++i) {
            races.emplace_back(&Track(Random::Pick(tracks)));
            races.back()->GetTransform().SetPosition({10.0f * static_cast<float>(i), 0, 0});  // none touches another
            races.back()->OnRaceEnd.Add([&] { ++ended; });
            races.back()->BetStartCustomerRace({}, {}, *Random::Pick(cars), *Random::Pick(cars));
        }
        for (int frame = 0; frame < 2000 && ended < (round + 1) * atOnce; ++frame) {
            RunFrames(1, 0.1f);
            for (const auto& race : races)
                for (const auto& car : race->carControllerList) {
                    ASSERT_LE(std::abs(car->currentSplineFollower->offset.x), 1.801f);
                    if (!car->IsRacing()) continue;
                    if (frame % 50 == 0) car->UpdateCarSpeed(Random::Float(-0.5f, 0.1f));
                    if (frame % 50 == 10) car->UpdateCarSpeed(car->OriginalFollowerSpeed());
                }
        }
        ASSERT_EQ(ended, (round + 1) * atOnce);
        World::Get().ClearScene();
    }
}

}  // namespace
}  // namespace race
