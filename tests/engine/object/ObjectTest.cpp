#include "engine/data/describe.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace engine {
namespace {

std::vector<std::string> happened;
std::vector<std::string> Happened() { return std::exchange(happened, {}); }

class Witness : public Component {
public:
    std::string word = "w";

protected:
    void Say(const char* what) { happened.push_back(word + " " + what); }
    void WhenCreated() override { Say("created"); }
    void WhenEnabled() override { Say("enabled"); }
    void WhenStarted() override { Say("started"); }
    void EachFrame() override { Say("frame"); }
    void WhenDisabled() override { Say("disabled"); }
    void WhenDestroyed() override { Say("destroyed"); }

    BOOST_DESCRIBE_CLASS(Witness, (Component), (word), (), ())
};
REGISTER_COMPONENT(Witness)

class EarlyWitness : public Witness {
    BOOST_DESCRIBE_CLASS(EarlyWitness, (Witness), (), (), ())
};
REGISTER_COMPONENT(EarlyWitness, -10)

struct Openable {
    virtual ~Openable() = default;
    virtual int Open() = 0;
};
class Chest : public Component, public Openable {
public:
    int Open() override { return 7; }
    Ref<Transform> lid;
    std::vector<Ref<Chest>> others;
    Event<int> onOpened;
    BOOST_DESCRIBE_CLASS(Chest, (Component), (lid, others, onOpened), (), ())
};
REGISTER_COMPONENT(Chest)

class Clumsy : public Component {
public:
    int frames = 0;
    void EachFrame() override {
        Component::EachFrame();  // harmless, though there is nothing behind it
        ++frames;
        throw std::runtime_error("slipped");
    }
};

/// Switches another on when it goes, as a newspaper does that can be picked up again once it is put back.
class LastWill : public Component {
public:
    Ref<Component> heir;

protected:
    void WhenDisabled() override {
        heir->SetEnabled(false);
        heir->SetEnabled(true);
    }
};

using ObjectTest = TestWorld;

TEST_F(ObjectTest, HooksRunInOrder) {
    SceneObject& object = World::Get().CreateInactive("Thing");
    object.AddComponent<Witness>().word = "a";
    object.AddComponent<EarlyWitness>().word = "early";
    EXPECT_THAT(Happened(), IsEmpty());  // asleep, with its data already there
    object.SetActive(true);
    EXPECT_THAT(Happened(), ElementsAre("early created", "a created", "early enabled", "a enabled"));
    RunFrames(1);
    EXPECT_THAT(Happened(), ElementsAre("early started", "a started", "early frame", "a frame"));
    object.SetActive(false);
    RunFrames(1);
    object.SetActive(true);
    RunFrames(1);
    EXPECT_THAT(Happened(),
                ElementsAre("a disabled", "early disabled", "early enabled", "a enabled", "early frame", "a frame"));
    Destroy(&object);
    EXPECT_THAT(Happened(), IsEmpty());
    RunFrames(1);
    EXPECT_THAT(Happened(), ElementsAre("early frame", "a frame", "a disabled", "a destroyed", "early disabled",
                                        "early destroyed"));
}

TEST_F(ObjectTest, ReferencesToDestroyedThingsReadAsNone) {
    SceneObject& object = CreateObject("Box");
    const Ref<Component> single = &object.AddComponent<Chest>();
    Destroy(single);
    RunFrames(1);
    EXPECT_FALSE(single);
    const Ref<Openable> chest = &object.AddComponent<Chest>();  // also through an interface
    const Ref<SceneObject> reference = &object;
    EXPECT_EQ(chest->Open(), 7);
    World::Get().DestroyNow(&object);
    EXPECT_FALSE(reference);
    EXPECT_EQ(chest, nullptr);
    EXPECT_THROW(chest->Open(), std::logic_error);
}

TEST_F(ObjectTest, AComponentCanGoAlone) {
    SceneObject& object = CreateObject("Thing");
    const Ref<Witness> witness = &object.AddComponent<Witness>();
    RunFrames(1);
    Happened();
    Destroy(witness.Get());
    EXPECT_TRUE(witness);
    RunFrames(1);
    EXPECT_FALSE(witness);
    EXPECT_EQ(object.GetComponent<Witness>(), nullptr);
    EXPECT_THAT(Happened(), ElementsAre("w frame", "w disabled", "w destroyed"));
}

TEST_F(ObjectTest, NothingRunsOnThatWasSwitchedOnWhileItWasDestroyed) {
    SceneObject& object = CreateObject("Thing");
    Witness& heir = object.AddComponent<Witness>();
    CreateObject("Will", &object.GetTransform()).AddComponent<LastWill>().heir = &heir;
    Happened();
    World::Get().DestroyNow(&object);
    EXPECT_THAT(Happened(), ElementsAre("w disabled", "w destroyed", "w enabled", "w disabled"));
}

TEST_F(ObjectTest, AFailingHookIsLoggedAndTheRestGoesOn) {
    SceneObject& object = CreateObject("Cup");
    Clumsy& clumsy = object.AddComponent<Clumsy>();
    object.AddComponent<Witness>();
    ShowLogOnTerminal(false);
    RunFrames(2);
    ShowLogOnTerminal(true);
    EXPECT_EQ(clumsy.frames, 2);
    EXPECT_TRUE(Complained("on Cup, EachFrame: slipped"));
    EXPECT_THAT(Happened(), testing::Contains("w frame").Times(2));
    World::Get().Clear();
    Happened();
}

TEST_F(ObjectTest, CopiesPointIntoThemselves) {
    SceneObject& a = CreateObject("Chest");
    SceneObject& lid = CreateObject("Lid", &a.GetTransform());
    SceneObject& outside = CreateObject("Outside");
    Chest& chest = a.AddComponent<Chest>();
    chest.lid = &lid.GetTransform();
    chest.others = {&chest, &outside.AddComponent<Chest>()};
    lid.GetTransform().SetLocalPosition({0, 1, 0});

    SceneObject& parent = CreateObject("Room");
    parent.GetTransform().SetPosition({5, 0, 0});
    const Chest& copy = Instantiate(chest, &parent.GetTransform());
    EXPECT_EQ(copy.lid->Parent(), &copy.GetTransform());
    EXPECT_EQ(copy.others[0], &copy);
    EXPECT_EQ(copy.others[1], chest.others[1]);
    EXPECT_EQ(copy.lid->Position(), Vec3(5, 1, 0));

    // Also one that is to stand within its original.
    SceneObject& inner = Instantiate(a, &lid.GetTransform());
    EXPECT_EQ(inner.Parent(), &lid);
    EXPECT_EQ(inner.GetTransform().Child(0)->ChildCount(), 0);
}

TEST_F(ObjectTest, LookUpsAndTheTree) {
    SceneObject& root = CreateObject("Shop");
    SceneObject& shelf = CreateObject("Shelf", &root.GetTransform());
    SceneObject& board = CreateObject("Board", &shelf.GetTransform());
    Chest& deep = board.AddComponent<Chest>();
    shelf.SetActive(false);
    EXPECT_EQ(root.GetComponentInChildren<Openable>(), nullptr);
    EXPECT_EQ(root.GetComponentInChildren<Openable>(true), &deep);
    EXPECT_EQ(&board.Need<Openable>(), &deep);
    EXPECT_THAT([&] { shelf.Need<Openable>(); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("Shop/Shelf needs a")));
    EXPECT_EQ(World::Get().Find("Shop/Shelf/Board"), &board);
    EXPECT_EQ(root.GetTransform().FindDeep("Board"), &board.GetTransform());
    EXPECT_EQ(board.GetTransform().Find("../.."), &root.GetTransform());
    EXPECT_EQ(board.Path(), "Shop/Shelf/Board");
    board.GetTransform().SetParent(nullptr);
    EXPECT_TRUE(board.IsActiveInTree());
    EXPECT_THROW(root.GetTransform().SetParent(&shelf.GetTransform()), std::invalid_argument);
}

TEST_F(ObjectTest, ReparentingKeepsThePlaceInTheWorld) {
    Transform& parent = CreateObject("Parent").GetTransform();
    parent.SetLocalPosition({1, 2, 3});
    parent.SetLocalEulerAngles({0, 90, 0});
    parent.SetLocalScale({2, 2, 2});
    Transform& child = CreateObject("Child").GetTransform();
    child.SetLocalPosition({4, 5, 6});
    child.SetLocalEulerAngles({0, 45, 0});
    child.SetParent(&parent);
    EXPECT_LT(glm::distance(child.Position(), Vec3(4, 5, 6)), 1e-4f);
    EXPECT_LT(glm::distance(child.WorldScale(), Vec3(1)), 1e-4f);
    EXPECT_NEAR(child.EulerAngles().y, 45, 1e-3);
    parent.SetPosition({0, 0, 0});
    EXPECT_LT(glm::distance(child.Position(), Vec3(3, 3, 3)), 1e-4f);
}

TEST_F(ObjectTest, EventsCallASnapshotAndDropTheDead) {
    Event<int> event;
    std::vector<int> heard;
    SceneObject& owner = CreateObject("Owner");
    event.Add(&owner, [&](int n) { heard.push_back(n); });
    event.Add([&](int) { event.Add([&](int n) { heard.push_back(-n); }); });
    event.Add([](int) { throw std::runtime_error("deaf"); });
    ShowLogOnTerminal(false);
    event.Raise(1);
    EXPECT_THAT(heard, ElementsAre(1));
    World::Get().DestroyNow(&owner);
    event.Raise(2);
    ShowLogOnTerminal(true);
    EXPECT_THAT(heard, ElementsAre(1, -2));
    EXPECT_TRUE(Complained("deaf"));
}

}  // namespace
}  // namespace engine
