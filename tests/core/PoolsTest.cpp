/*
 * Checks two pools that treat a shortage differently. The chips make more when they run low and
 * hand out what has waited longest, while the dusts stop at a maximum and then take back the one
 * that has been out longest. Chips must be sent back by their user, whereas dusts can also return
 * by themselves after a set time.
 */
#include "core/effects/ObjectPoolManager.h"
#include "core/effects/PoolingManager.h"
#include "core/saves/SaveableObject.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

using engine::SceneObject;
using engine::Template;
using testing::ElementsAre;

namespace core {
namespace {

class PoolsTest : public TestWorld {
protected:
    // The dust template is empty, so the PoolableObject that Puff() returns has to come from the
    // pool itself.
    PoolsTest() { WriteData({{"templates/chip.json", R"({ "SaveableObject": {} })"}, {"templates/dust.json", "{}"}}); }
    SceneObject& Take() { return chips.GetItem(*Template::Find("chip"), 2, 2, true); }
    PoolableObject* Puff(float x) { return dusts.GetObject("dust", {x, 0, 0}, engine::noTurn); }

    ObjectPoolManager& chips = engine::CreateObject("Chips").AddComponent<ObjectPoolManager>();
    PoolingManager& dusts = engine::CreateObject("Dusts").AddComponent<PoolingManager>();
};

TEST_F(PoolsTest, WhatWaitsLongestGoesFirstAndOnlyWhatIsOutIsSaved) {
    SceneObject& first = Take();
    // A chip is handed out switched off, and its user has to switch it on. Its twin waiting in the
    // pool isn't registered, or it would be saved too.
    EXPECT_FALSE(first.IsActive());
    EXPECT_THAT(SaveableObject::Registered(), ElementsAre(first.GetComponent<SaveableObject>()));
    SceneObject& second = Take();  // one was left, so two were made
    chips.SendPool(first);
    chips.SendPool(first);  // a mistake that mustn't give it to two users
    EXPECT_THAT(SaveableObject::Registered(), ElementsAre(second.GetComponent<SaveableObject>()));
    // Two others have waited longer, so the first chip comes third. Had the second return been
    // accepted, the Take() after that would hand it out again while it is in use.
    for (int waitedLonger = 0; waitedLonger < 2; ++waitedLonger) EXPECT_NE(&Take(), &first);
    EXPECT_EQ(&Take(), &first);
    EXPECT_NE(&Take(), &first);
}

TEST_F(PoolsTest, DestroyedThingsAreNeverHandedOutAndStrangersAreDestroyed) {
    chips.CreatePool(*Template::Find("chip"), 4);
    SceneObject* waiting[] = {&Take(), &Take(), &Take()};
    // They line up behind the fourth chip, which never left. With two of them destroyed, the pool
    // has to pass over both and reach the last.
    for (SceneObject* one : waiting) chips.SendPool(*one);
    for (int i : {0, 1}) engine::World::Get().DestroyNow(waiting[i]);
    Take();  // the fourth
    EXPECT_EQ(&Take(), waiting[2]);

    chips.SendPool(engine::CreateObject("Stranger"));
    RunFrames(1);
    EXPECT_FALSE(engine::World::Get().Find("Stranger"));
}

TEST_F(PoolsTest, AFullPoolTakesBackWhatWasTakenFirst) {
    dusts.CreatePool(Template::Find("dust")->Original(), 1, 3, "dust");
    PoolableObject* puffs[] = {Puff(1), Puff(2), Puff(3)};
    // Three is the maximum, so the fourth and fifth calls reuse the first and second puffs and
    // move them to the new place. Destroying the third frees a place, and the sixth call makes a
    // new puff instead of taking back another.
    EXPECT_EQ(Puff(4), puffs[0]);
    EXPECT_EQ(Puff(5), puffs[1]);
    EXPECT_EQ(puffs[1]->GetTransform().Position().x, 5);
    engine::World::Get().DestroyNow(&puffs[2]->Object());
    PoolableObject* next = Puff(6);  // there is room for a new one
    EXPECT_NE(next, puffs[0]);
    EXPECT_TRUE(next->IsActiveAndEnabled());
    EXPECT_EQ(dusts.GetObject("sparks", {}, engine::noTurn), nullptr);
}

TEST_F(PoolsTest, OneThatIsUsedAnewStaysForItsWholeTime) {
    dusts.CreatePool(Template::Find("dust")->Original(), 1, 1, "dust", 3);
    PoolableObject* puff = Puff(0);
    RunSeconds(2);
    // The pool gives a puff 3 seconds. Used again after 2, it must still be there 2 seconds later,
    // when the first time would have run out.
    EXPECT_EQ(Puff(0), puff);
    RunSeconds(2);
    EXPECT_TRUE(puff->Object().IsActive());
    EXPECT_TRUE(dusts.ReleaseObject(*puff));
    EXPECT_FALSE(dusts.ReleaseObject(*puff));
    EXPECT_EQ(Puff(0), puff);
    // The time starts over after a release as well: still there at 2 seconds, gone at 3.1.
    RunSeconds(2);
    EXPECT_TRUE(puff->Object().IsActive());
    RunSeconds(1.1f);
    EXPECT_FALSE(puff->Object().IsActive());
}

}  // namespace
}  // namespace core
