#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/ContainerManager.h"
#include "engine/sound/Sound.h"
#include "race/table/CarController.h"
#include "race/table/RaceController.h"
#include "race/table/SkillManager.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

using namespace engine;

namespace race {
namespace {

/// Two cars on a track. The first one uses the tricks; the rival is a little ahead of it.
class SkillsTest : public TestWorld {
protected:
    SkillsTest() {
        CreateObject("Catalogue").AddComponent<core::ContainerManager>().baseSkillDataSO =
            Assets::Find<core::BaseAllSkillDataSO>("catalogue/skills");
        manager = &CreateObject("Tricks").AddComponent<SkillManager>();
        StartRace();
    }

    void StartRace(const char* track = "race/garden_loop") {
        if (race) World::Get().DestroyNow(&race->Object());
        SceneObject& world = Instantiate(*Template::Find(track));
        race = &world.AddComponent<RaceController>();
        race->splineComputer = world.GetComponent<SplineTrack>();
        for (const char* id : {"catalogue/cars/205", "catalogue/cars/101"}) {
            core::CarDataSO& car = *Assets::Find<core::CarDataSO>(id);
            car.originalSpeed = 80;
            car.handlingValue = 100;  // no curve slows it down
            race->CreateCar(car, {});
        }
        user = race->carControllerList[0];
        rival = race->carControllerList[1];
        race->StartRace();
        Put(0.1f, 0.2f);
    }
    void Put(float userPlace, float rivalPlace) {
        user->currentSplineFollower->SetPlace(userPlace);
        rival->currentSplineFollower->SetPlace(rivalPlace);
        RunFrames(1);
    }
    void Use(core::SkillType type, int level = 1) { manager->ApplySkill(type, level, *user); }

    static void ExpectAsBefore(const CarController& car) {
        EXPECT_EQ(car.ActiveSkillID, -1);
        EXPECT_FALSE(car.IsStunned());
        EXPECT_FALSE(car.invulnerability);
        EXPECT_FLOAT_EQ(car.currentSplineFollower->speed, car.OriginalFollowerSpeed());
        EXPECT_EQ(car.currentSplineFollower->following, car.IsRacing());
        EXPECT_EQ(car.currentSplineFollower->turn, Vec3(0));
        EXPECT_TRUE(car.carModelTransform->Object().IsActive());
        EXPECT_LT(glm::length(car.carModelPivotTransform->LocalPosition()), 1e-4f);
        EXPECT_LT(glm::length(car.carModelTransform->LocalPosition()), 1e-4f);
        EXPECT_NEAR(car.carModelTransform->LocalScale().x, 0.025f, 1e-5f);
        EXPECT_FLOAT_EQ(car.GetTransform().LocalScale().x, 1);
    }

    Ref<SkillManager> manager;
    Ref<RaceController> race;
    Ref<CarController> user, rival;
};

TEST_F(SkillsTest, TakeHoldOfACarForTheirTimeAndLeaveItAsItWas) {
    struct Case {
        core::SkillType type;
        const char* sound;
        bool onRival, stuns;
        float pace;  // of the car that is under it, as a share of its own
        bool rivalIsBehind = false;
    };
    const Case cases[] = {
        {core::SkillType::Boost, "skill/boost", false, false, 1.4f},
        {core::SkillType::Wind, "skill/wind", true, true, 0.1f / 0.84f},
        {core::SkillType::Swap, "skill/swap", true, false, 1},
        {core::SkillType::Ice, "skill/ice", true, true, 0.5f, true},
        {core::SkillType::Rock, "skill/rock", true, true, 0, true},
        {core::SkillType::Shield, "skill/shield", false, false, 1},
        {core::SkillType::Bomb, "skill/mine", true, true, 1, true},
        {core::SkillType::Missile, "skill/missile", true, true, 0.1f / 0.84f},
        {core::SkillType::TimeRewind, "skill/rewind", true, true, -1},
        {core::SkillType::Ghost, "skill/ghost", false, false, 1.2f},
        {core::SkillType::Sharky, "skill/shark", false, true, 0},
    };
    for (const bool isProtected : {false, true})
        for (const Case& one : cases) {
            SCOPED_TRACE(testing::Message() << one.sound << (isProtected ? ", on a protected rival" : ""));
            if (isProtected && !one.onRival) continue;
            StartRace();
            if (one.rivalIsBehind) Put(0.2f, 0.1f);
            rival->invulnerability = isProtected;
            const CarController &under = one.onRival ? *rival : *user, &other = one.onRival ? *user : *rival;

            Use(one.type);
            for (int i = 0; i < 100 && under.ActiveSkillID == -1; ++i) RunFrames(1);
            EXPECT_THAT(Sound::Started(), testing::Contains(one.sound));
            EXPECT_EQ(under.ActiveSkillID == -1, isProtected);
            EXPECT_EQ(under.IsStunned(), one.stuns && !isProtected);
            if (!isProtected) {
                EXPECT_NEAR(under.currentSplineFollower->speed, one.pace * under.OriginalFollowerSpeed(), 1e-3f);
            }
            ExpectAsBefore(other);

            RunSeconds(6);
            rival->invulnerability = false;
            ExpectAsBefore(*user);
            ExpectAsBefore(*rival);
            EXPECT_TRUE(manager->SkillObjectList.empty());
        }
}

TEST_F(SkillsTest, GiveWayToTheNewestOnTheSameCar) {
    Use(core::SkillType::Sharky);
    RunSeconds(1.5f);
    ASSERT_TRUE(user->IsStunned());
    Use(core::SkillType::Boost);
    RunSeconds(0.2f);
    EXPECT_FALSE(user->IsStunned());
    EXPECT_EQ(manager->SkillObjectList.size(), 1u);

    for (int i = 0; i < 2; ++i) {
        Use(core::SkillType::Shield);
        RunSeconds(1);
        EXPECT_TRUE(user->invulnerability);
    }
    EXPECT_EQ(manager->SkillObjectList.size(), 1u);
    RunSeconds(4);
    ExpectAsBefore(*user);
}

TEST_F(SkillsTest, LetACarDriveOnThatIsShieldedRightAfterTheWind) {
    Use(core::SkillType::Wind);
    for (const bool isCaught : {true, false})
        for (int i = 0; i < 400 && (rival->ActiveSkillID != -1) != isCaught; ++i) RunFrames(1);
    manager->ApplySkill(core::SkillType::Shield, 1, *rival);
    RunSeconds(0.5f);
    EXPECT_TRUE(rival->invulnerability);
    EXPECT_FLOAT_EQ(rival->currentSplineFollower->speed, rival->OriginalFollowerSpeed());
}

TEST_F(SkillsTest, WaitForTheRivalOnlySoLong) {
    Use(core::SkillType::Ice);  // the rival is ahead of it and would be back in 6 s
    rival->UpdateCarSpeed(0);
    RunSeconds(1);
    EXPECT_EQ(manager->SkillObjectList.size(), 1u);
    RunSeconds(12);  // its user drives through it
    EXPECT_TRUE(manager->SkillObjectList.empty());
    EXPECT_EQ(user->ActiveSkillID, -1);
}

TEST_F(SkillsTest, IgnoreWhatTheCatalogueDoesNotKnow) {
    Use(core::SkillType::Bomb, 9);
    RunSeconds(0.5f);
    EXPECT_TRUE(manager->SkillObjectList.empty());
    Use(core::SkillType::None);
    EXPECT_TRUE(Complained("Skill not found in cache: None"));
}

TEST_F(SkillsTest, SwapPlacesButNeitherLanesNorLaps) {
    user->UpdateLapCount(true);
    Use(core::SkillType::Swap);
    user->UpdateCarSpeed(0);
    rival->UpdateCarSpeed(0);
    const float own = user->currentSplineFollower->Place(), others = rival->currentSplineFollower->Place();
    RunSeconds(0.5f);
    EXPECT_FLOAT_EQ(user->currentSplineFollower->Place(), others);
    EXPECT_FLOAT_EQ(rival->currentSplineFollower->Place(), own);
    EXPECT_EQ(user->currentSplineFollower->offset.x, 1);
    EXPECT_EQ(rival->currentSplineFollower->offset.x, -1);
    EXPECT_EQ(user->LapCount(), 1);
    EXPECT_EQ(rival->LapCount(), 0);
}

TEST_F(SkillsTest, TeleportTheirUserOverTheFinishForOneLap) {
    Put(0.75f, 0.3f);
    Use(core::SkillType::Teleport);
    RunSeconds(1);
    EXPECT_FALSE(user->carModelTransform->Object().IsActive());
    RunSeconds(2);
    EXPECT_EQ(user->LapCount(), 1);
    EXPECT_LT(user->trackDistance, 1.7f);
    ExpectAsBefore(*user);
    EXPECT_TRUE(manager->SkillObjectList.empty());

    // Under another trick while it grows again.
    Use(core::SkillType::Teleport);
    RunSeconds(1);
    Use(core::SkillType::Boost);
    while (!user->carModelTransform->Object().IsActive()) RunFrames(1);
    Use(core::SkillType::Shield);
    RunSeconds(6);
    ExpectAsBefore(*user);
}

TEST_F(SkillsTest, TakeLapsBackWithTime) {
    Put(0.5f, 0.99f);
    RunSeconds(0.1f);
    ASSERT_EQ(rival->LapCount(), 1);
    Use(core::SkillType::TimeRewind);
    RunSeconds(1);
    EXPECT_EQ(rival->LapCount(), 0);
    EXPECT_GT(rival->GetTransform().FindDeep("Clock")->Need<Model>().OutlineWidth(), 0);
    RunSeconds(4);
    EXPECT_EQ(rival->LapCount(), 1);
}

TEST_F(SkillsTest, LetTheSharkCatchEitherLaneNowAndThen) {
    StartRace("race/harbour_eight");
    race->totalLapCount = 40;
    int userBitten = 0, rivalBitten = 0;
    user->OnStunStateChanged.Add([&] { userBitten += user->IsStunned(); });
    rival->OnStunStateChanged.Add([&] { rivalBitten += rival->IsStunned(); });
    for (int i = 0; i < 20000 && user->IsRacing(); ++i) RunFrames(1);
    EXPECT_FALSE(user->IsRacing());
    const auto nowAndThen = testing::AllOf(testing::Gt(3), testing::Lt(20));
    EXPECT_THAT(userBitten, nowAndThen);
    EXPECT_THAT(rivalBitten, nowAndThen);
}

TEST_F(SkillsTest, LeaveCarsAtRestWhenTheRaceEnds) {
    for (const core::SkillType type :
         {core::SkillType::Sharky, core::SkillType::Teleport, core::SkillType::Wind, core::SkillType::Ghost}) {
        SCOPED_TRACE(static_cast<int>(type));
        StartRace();
        race->totalLapCount = 1;
        Use(type);
        RunSeconds(0.8f);
        EXPECT_FALSE(manager->SkillObjectList.empty());
        user->UpdateLapCount(true);
        const float place = user->currentSplineFollower->Place();
        RunSeconds(1.5f);
        EXPECT_TRUE(manager->SkillObjectList.empty());
        EXPECT_EQ(user->currentSplineFollower->Place(), place);
        ExpectAsBefore(*user);
        ExpectAsBefore(*rival);
    }
}

}  // namespace
}  // namespace race
