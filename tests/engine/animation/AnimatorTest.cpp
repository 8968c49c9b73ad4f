#include "engine/animation/animation.h"
#include "engine/data/describe.h"
#include "engine/graphics/Model.h"
#include "support/TestWorld.h"

using namespace engine;

namespace {

/// Hears what clips call.
class Listener : public Component {
public:
    void Hear(const std::string& what) { heard += what; }
    std::string heard;
    BOOST_DESCRIBE_CLASS(Listener, (Component), (Hear), (), ())
};
REGISTER_COMPONENT(Listener)

class Animation : public TestWorld {
protected:
    Animation() {
        WriteData({{"assets/door.json", R"({
            "AnimationClip": {
                "shut": { "tracks": { "Leaf.rotation": [0, 0, 0] } },
                "ajar": { "tracks": { "Leaf.rotation": [0, 90, 0] } },
                "knock": { "ease": "Linear",
                    "tracks": { "position": { "0": [0, 0, 0], "1": [0, 0, 1] } },
                    "events": [{ "at": 0, "call": "Hear", "with": "a" }, { "at": 0.5, "call": "Hear", "with": "b" },
                               { "at": 1, "call": "Leaf:Listener.Hear", "with": "c" }] },
                "spin": { "ease": "Linear", "loop": true, "tracks": { "Leaf.position": { "0": [0, 0, 0], "1": [1, 0, 0] } },
                    "events": [{ "at": 0.25, "call": "Hear", "with": "s" }] },
                "lift": { "tracks": { "Leaf.position": [0, 2, 0] } } },
            "StateMachine": { "door": {
                "parameters": { "open": false, "push": "trigger", "force": 0, "rate": 1.0 },
                "layers": [
                    { "name": "leaf",
                      "any": [{ "state": "Knock", "when": ["push", "force > 1.5"] }],
                      "states": [
                        { "name": "Shut", "clip": "shut", "next": [{ "state": "Ajar", "when": "open", "fade": 1 }] },
                        { "name": "Ajar", "clip": "ajar", "next": [{ "state": "Shut", "when": "!open", "fade": 1 }] },
                        { "name": "Knock", "clip": "knock", "speedBy": "rate", "next": [{ "state": "Shut" }] },
                        { "name": "Spin", "clip": "spin" }] },
                    { "name": "lift", "weight": 0, "states": [{ "name": "Lift", "clip": "lift" }] }] } } })"},
                   {"templates/door.json", R"({ "name": "Door", "Animator": { "machine": "door" }, "Listener": {},
                        "ClipPlayer": { "clips": { "Knock": "knock" } },
                        "children": [{ "name": "Leaf", "Listener": {} }] })"}});
        object = &Instantiate(*Template::Find("door"));
        leaf = object->GetTransform().Find("Leaf");
        animator = object->GetComponent<Animator>();
    }
    float Yaw() const { return DeltaAngle(0, leaf->LocalEulerAngles().y); }
    const std::string& Heard() const { return object->GetComponent<Listener>()->heard; }

    Ref<SceneObject> object;
    Ref<Transform> leaf;
    Ref<Animator> animator;
};

}  // namespace

TEST_F(Animation, CrossFadesBetweenStatesAndTurnsRoundInTheMiddle) {
    animator->SetBool("open", true);
    RunFrames(1);
    EXPECT_EQ(animator->State(), "Ajar");
    EXPECT_TRUE(animator->IsFading());
    RunSeconds(0.5f);
    EXPECT_NEAR(Yaw(), 45, 3);
    animator->SetBool("open", false);  // half open, it closes from there without a jump
    RunFrames(2);
    EXPECT_EQ(animator->State(), "Shut");
    EXPECT_NEAR(Yaw(), 45, 5);
    RunSeconds(1.1f);
    EXPECT_NEAR(Yaw(), 0, 0.01f);
    EXPECT_FALSE(animator->IsFading());
}

TEST_F(Animation, TriggersWaitForTheirOtherConditionsAndAreUsedOnce) {
    animator->SetTrigger("push");
    RunFrames(3);
    EXPECT_EQ(animator->State(), "Shut");
    animator->SetFloat("force", 2);
    RunFrames(1);
    EXPECT_EQ(animator->State(), "Knock");
    EXPECT_FALSE(animator->GetBool("push"));
    RunSeconds(1.1f);  // no condition: back at the end of the clip, and it stays there
    EXPECT_EQ(animator->State(), "Shut");
    animator->SetTrigger("push");
    animator->ResetTrigger("push");
    RunFrames(3);
    EXPECT_EQ(animator->State(), "Shut");
}

TEST_F(Animation, CallsEventsOnceInOrderAndInEveryRound) {
    animator->Play("Knock");
    RunSeconds(0.4f);
    EXPECT_EQ(Heard(), "a");
    animator->SetFloat("rate", 10);
    RunSeconds(0.2f);
    EXPECT_EQ(Heard(), "ab");
    EXPECT_EQ(leaf->GetComponent<Listener>()->heard, "c");

    object->GetComponent<Listener>()->heard.clear();
    animator->PlayFrom("Spin", 0.5f);
    RunSeconds(3);
    EXPECT_EQ(Heard(), "sss");
    EXPECT_NEAR(animator->StateTime(), 3.5f, 0.05f);
}

TEST_F(Animation, LayersAddWhatTheirWeightSays) {
    RunFrames(1);
    EXPECT_EQ(leaf->LocalPosition(), Vec3(0));
    animator->SetLayerWeight(1, 0.5f);
    animator->SetBool("open", true);
    RunSeconds(1.1f);
    EXPECT_NEAR(leaf->LocalPosition().y, 1, 0.001f);
    EXPECT_NEAR(Yaw(), 90, 0.01f);  // the upper layer says nothing about it
}

TEST_F(Animation, UnknownNamesAreSaidOnce) {
    for (int i = 0; i < 3; ++i) animator->SetBool("opne", true), animator->Play("Nowhere");
    EXPECT_EQ(RecentLog().size(), 2u);
    EXPECT_TRUE(Complained("no parameter 'opne'"));
    EXPECT_TRUE(Complained("no state 'Nowhere'"));
}

TEST_F(Animation, ClipPlayerOpensAndTurnsRound) {
    Destroy(animator);
    auto* player = object->GetComponent<ClipPlayer>();
    int ends = 0;
    player->onEnd.Add([&] { ++ends; });
    player->Play("Knock");
    RunSeconds(0.6f);
    player->PlayBackwards("Knock");
    RunSeconds(0.3f);
    EXPECT_NEAR(object->GetTransform().LocalPosition().z, 0.3f, 0.03f);
    RunSeconds(0.5f);
    EXPECT_EQ(object->GetTransform().LocalPosition(), Vec3(0));
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(Heard(), "abba");
    player->Show("Knock", 1);
    EXPECT_EQ(object->GetTransform().LocalPosition(), Vec3(0, 0, 1));
}

TEST_F(Animation, DrivesColoursAndShapes) {
    WriteData(
        {{"shapes/flat.json", R"({ "box": [1, 1, 1] })"},
         {"shapes/tall.json", R"({ "box": [1, 3, 1] })"},
         {"shapes/fine.json", R"({ "box": [1, 1, 1], "grid": 0.5 })"},
         {"assets/pulse.json", R"({ "AnimationClip": { "pulse": { "ease": "Linear", "tracks": {
                    "color": { "0": "#FF0000", "1": "#0000FF" }, "morph:tall": { "0": 0, "1": 1 } } } } })"},
         {"templates/lamp.json", R"({ "Model": { "shape": "flat" }, "ClipPlayer": { "clips": { "Pulse": "pulse" } },
                    "Morph": { "towards": { "tall": "tall", "fine": "fine" } } })"}});
    SceneObject& lamp = Instantiate(*Template::Find("lamp"));
    lamp.GetComponent<ClipPlayer>()->Show("Pulse", 0.5f);
    RunFrames(1);
    EXPECT_NEAR(lamp.GetComponent<Model>()->GetColor().b, 0.5f, 0.01f);
    EXPECT_NEAR(lamp.GetComponent<Model>()->LocalBounds().Size().y, 2, 0.001f);
    lamp.GetComponent<Morph>()->SetWeight("fine", 1);
    RunFrames(2);
    EXPECT_TRUE(Complained("'fine' and"));
}

TEST_F(Animation, FaultyDataIsNamed) {
    const struct {
        const char *machine, *complaint;
    } cases[] = {
        {R"("states": [{ "name": "A", "next": [{ "state": "B" }] }])", "no such state"},
        {R"("states": [{ "name": "A", "next": [{ "state": "A", "when": "up" }] }])", "no parameter 'up'"},
        {R"("states": [{ "name": "A", "next": [{ "state": "A", "when": "open>1" }] }])", "no parameter 'open>1'"},
        {R"("states": [{ "name": "A", "next": [{ "state": "A", "when": "open > much" }] }])", "is no test"},
        {R"("states": [])", "a layer needs a state"},
    };
    for (const auto& one : cases) {
        WriteData(
            {{"assets/door.json", Text(R"({ "StateMachine": { "bad": { "parameters": { "open": 1 }, "layers": [{ )",
                                       one.machine, " }] } } }")}});
        ASSERT_NE(Assets::Find<StateMachine>("bad"), nullptr);
        EXPECT_TRUE(Complained(one.complaint)) << one.machine;
    }
}
