#include "engine/animation/animation.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "engine/storage/Background.h"
#include "support/TestWorld.h"
#include "world/people/Person.h"

#include <cstring>
#include <set>

using namespace world;
using namespace engine;

namespace {

class Persons : public TestWorld {
protected:
    Person& Enter(int seed, const std::string& role = "") {
        SceneObject& object = Instantiate(*Template::Find("people/person"));
        Person& person = *object.GetComponent<Person>();
        person.Dress(static_cast<std::uint32_t>(seed), role);
        RunFrames(1);
        return person;
    }
};

std::string Describe(const Look& look) {
    std::string all = look.figure + look.build.name;
    for (const auto& [name, color] : look.colors) all += color.ToHex();
    for (const Piece& piece : People::Get().Settle(look)) all += piece.name;
    return all;
}

/// How far an elbow or knee is bent, in degrees; below 0 when it bends the wrong way. `hinge` points to the right for
/// knees, to the left for elbows.
float Bent(const Skeleton& bones, const Pose& pose, std::string_view lower, float hinge) {
    const Quat turn = pose[static_cast<std::size_t>(bones.Find(lower))].turn;
    const Vec3 hanging = turn * Vec3(0, -1, 0);
    return glm::degrees(std::atan2(hanging.z * -hinge, -hanging.y));
}

}  // namespace

TEST_F(Persons, TheSameSeedIsTheSamePersonAndNeighboursDiffer) {
    const People& people = People::Get();
    std::set<std::string> tops;
    for (std::uint32_t seed = 36; seed < 54; ++seed) {
        EXPECT_EQ(Describe(people.Draw(seed)), Describe(people.Draw(seed)));
        const Look look = people.Draw(seed);
        tops.insert(look.colors.at("top").ToHex() + look.colors.at("bottom").ToHex());
    }
    EXPECT_EQ(tops.size(), 18u);  // one of each scheme
}

TEST_F(Persons, EveryPieceAndRoleBuilds) {
    const People& people = People::Get();
    const auto check = [&](const Look& look, const std::string& what) {
        const Body body = people.Build(look);
        const std::size_t joints = body.bones->Size();
        for (const auto& [name, part] : body.parts)
            for (const Mesh& mesh : part->meshes)
                for (const Vertex& v : mesh.vertices)
                    ASSERT_TRUE(v.joint < joints && std::abs(glm::length(v.normal) - 1) < 0.01f &&
                                v.position.y > -0.01f && v.position.y < 2.2f && v.color != (Color{1, 0, 1}))
                        << what << ", " << name;
    };
    for (const std::string& role : people.Roles()) check(people.Draw(7, role), role);
    for (const Category& category : people.Categories())
        for (const Piece& piece : category.pieces)
            for (std::uint32_t seed : {1u, 2u}) {
                Look look = people.Draw(seed);
                ASSERT_TRUE(people.Choose(look, category.category, piece.name));
                check(look, category.category + ": " + piece.name);
            }
}

TEST_F(Persons, WhoWasBuiltAheadIsTheSamePerson) {
    Person::Prepare(77, "cashier");
    Background::Finish();
    const Person& ready = Enter(77, "cashier");
    const Person& made = Enter(77, "cashier");  // the first one has taken what was ready
    EXPECT_EQ(Describe(ready.GetLook()), Describe(made.GetLook()));
    const Figure &one = *ready.GetComponent<Figure>(), &other = *made.GetComponent<Figure>();
    EXPECT_TRUE(one.HasPart("body"));
    EXPECT_EQ(one.Bones().PlaceOf(one.Bones().Find("head")), other.Bones().PlaceOf(other.Bones().Find("head")));
}

TEST_F(Persons, ClothesThatDoNotGoTogetherGiveWay) {
    const struct {
        const char *category, *piece, *changed, *becomes;
    } cases[] = {{"overall", "dungarees", "bottom", "turned-up jeans"},
                 {"overall", "dress", "bottom", "none"},
                 {"hat", "cap", "hair front", "none"},
                 {"hair back", "cloud", "hat", "none"}};
    for (const auto& one : cases) {
        Person& person = Enter(3);
        person.Wear("top", "tee");
        person.Wear("bottom", "shorts");
        person.Wear("hat", "beanie");
        person.Wear("hair front", "curls");
        person.Wear(one.category, one.piece);
        EXPECT_EQ(person.Worn(one.category), one.piece);
        EXPECT_EQ(person.Worn(one.changed), one.becomes) << one.piece;
    }
    Person& person = Enter(3);
    person.Wear("top", "hoodie");
    person.Wear("overall", "dungarees");
    EXPECT_EQ(person.Worn("overall"), "none");
    person.Wear("top", "tee");  // what was chosen is remembered
    EXPECT_EQ(person.Worn("overall"), "dungarees");
    person.Wear("hat", "crown");
    EXPECT_TRUE(Complained("no hat called 'crown'"));
}

TEST_F(Persons, NoElbowOrKneeBendsBackwards) {
    const People& people = People::Get();
    const auto bones = people.Build(people.Draw(1)).bones;
    for (const auto& [name, motion] : *people.Movements())
        for (float t = 0; t <= motion.length; t += 0.05f) {
            Pose pose(bones->joints.size());
            motion.Apply(t, pose);
            for (const char* elbow : {"foreArmL", "foreArmR"}) EXPECT_GT(Bent(*bones, pose, elbow, -1), -3) << name;
            for (const char* knee : {"shinL", "shinR"}) EXPECT_GT(Bent(*bones, pose, knee, 1), -3) << name;
        }
}

TEST_F(Persons, APlantedFootStaysWhereItIs) {
    for (const float speed : {0.6f, 1.0f, 1.6f}) {
        Person& person = Enter(5);
        const Figure& figure = *person.GetComponent<Figure>();
        std::map<int, Vec3> last;  // where the sole of each foot lay flat in the frame before
        int planted = 0;
        for (int i = 0; i < 150; ++i) {
            person.GetTransform().Translate(Vec3(0, 0, speed * 0.02f));
            RunFrames(1);
            for (const char* name : {"footL", "footR"}) {
                const int foot = figure.Bones().Find(name);
                const float ankle = figure.Bones().PlaceOf(foot).y;
                const Vec3 heel = figure.PlaceOf(foot, {0, -ankle, -0.06f}),
                           ball = figure.PlaceOf(foot, {0, -ankle, 0.1f});
                const bool flat = i > 50 && heel.y < 0.002f && ball.y < 0.002f;
                if (flat && last.contains(foot)) {
                    EXPECT_LT(std::abs(heel.z - last[foot].z), 0.003f) << speed;
                    ++planted;
                }
                if (flat) last[foot] = heel;
                else last.erase(foot);
            }
        }
        EXPECT_EQ(person.GetComponent<Animator>()->State(), "Walk");
        EXPECT_GT(planted, 30);
        Destroy(&person.Object());
    }
}

TEST_F(Persons, AWandererWalksAboutAndRests) {
    CreateObject("Floor").AddComponent<BoxCollider>().SetSize({20, 0.02f, 20});
    CreateObject("Ground").AddComponent<NavGround>();
    SceneObject& wanderer = Instantiate(*Template::Find("people/wanderer"));
    const Animator& animator = *wanderer.GetComponent<Animator>();
    float farthest = 0;
    int walking = 0, standing = 0;
    for (int i = 0; i < 1500; ++i) {
        RunFrames(1);
        farthest = std::max(farthest, glm::length(wanderer.GetTransform().Position()));
        (animator.IsPlaying("Walk") ? walking : standing)++;
    }
    EXPECT_GT(farthest, 0.5f);
    EXPECT_LT(farthest, 4.5f);
    EXPECT_GT(walking, 100);
    EXPECT_GT(standing, 100);
}

TEST_F(Persons, TheHandMeetsTheThing) {
    for (const Vec3 thing : {Vec3(0.1f, 0.5f, 0.45f), Vec3(0.2f, 1.1f, 0.5f), Vec3(0, 1.5f, 0.45f)}) {
        Person& person = Enter(11);
        int taken = 0, dropped = 0;
        Vec3 palm{0};
        person.onTaken.Add([&] { ++taken; });
        person.onDropped.Add([&] { ++dropped; });
        person.ReachFor(thing);
        for (int i = 0; i < 100; ++i) {
            RunFrames(1);
            if (taken && palm == Vec3(0)) palm = person.GetTransform().Find("Hand point")->Position();
        }
        EXPECT_LT(glm::distance(palm, thing), 0.04f) << thing.y;
        EXPECT_EQ(taken, 1);
        EXPECT_EQ(dropped, 1);
        Destroy(&person.Object());
    }
}

TEST_F(Persons, FaultsInTheFileAreNamedAndLeftOut) {
    const std::string good = ReadText(DataFolder() / "people/people.json");
    const std::string motions = ReadText(DataFolder() / "people/motions.json");
    const struct {
        const char *from, *to, *complaint;
    } cases[] = {{R"("beanie", "bobble"])", R"("beanie", "bubble"])", "bobble hat: there is no shape 'bubble'"},
                 {R"("hides": ["bottom"])", R"("hides": ["legs"])", "there is no category 'legs'"},
                 {R"("pole": "blush")", R"("pole": "bluish")", "there is no colour 'bluish'"},
                 {R"(["handL", )", R"(["pawL", )", "there is no joint 'pawL'"}};
    for (const auto& one : cases) {
        std::string bad = good;
        const std::size_t at = bad.find(one.from);
        ASSERT_NE(at, std::string::npos) << one.from;
        bad.replace(at, std::strlen(one.from), one.to);
        WriteData({{"people/people.json", bad}, {"people/motions.json", motions}});
        People::Check();
        EXPECT_TRUE(Complained(one.complaint)) << one.to;
    }
    WriteData({{"people/people.json", "{}"}});
    EXPECT_THROW(People::Check(), FileError);
}
