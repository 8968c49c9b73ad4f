/*
 * Plays through choosing a film at the television, once to the film's end and four times broken
 * off with Escape. The fixture notes where each film stands before anything is touched, and both
 * tests compare against those positions afterwards, together with the television's state, the
 * pause flag and the words on the screen. Pointing at a film depends on the main camera, because
 * the film's place in the world is turned into a pointer position.
 */
#include "core/EventManager.h"
#include "engine/graphics/Camera.h"
#include "player/PlayerInRoom.h"
#include "support/Screen.h"
#include "world/home/Dvd_Controller.h"
#include "world/home/TV_Controller.h"

using namespace engine;

namespace world {
namespace {

class TelevisionTest : public player::PlayerInRoom {
protected:
    TelevisionTest() {
        CreateObject("Eye").AddComponent<Camera>().followsVirtual = true;
        Scenes::Add("shop/television");
        RunFrames(3);
        // ExpectEverythingInItsPlace pairs films with these positions by index, so both must walk
        // the children in the same order.
        for (const Dvd_Controller* dvd : Tv().GetComponentsInChildren<Dvd_Controller>())
            shelf.emplace_back(dvd->GetTransform().Position());
    }
    static TV_Controller& Tv() { return *World::Get().FindFirst<TV_Controller>(); }
    static Transform& Dvd(std::string_view name) {
        for (const Dvd_Controller* dvd : Tv().GetComponentsInChildren<Dvd_Controller>())
            if (dvd->Name() == name) return dvd->GetTransform();
        throw std::invalid_argument("there is no such film");
    }
    static bool Frozen() { return Part<player::PlayerPauseHandler>().StopPauseHandler; }
    static bool Reads(std::string_view words) { return Screen().find(words) != std::string::npos; }
    static void PointAtDvd(std::string_view name) {
        // The offset is in the film's own space, so the aim follows the film wherever it has
        // moved.
        Input::MovePointerTo(Vec2(Camera::Main()->WorldToScreen(Dvd(name).PointToWorld({0, 0.1f, 0}))));
        RunFrames(1);
    }
    void ExpectEverythingInItsPlace() {
        std::size_t i = 0;
        for (const Dvd_Controller* dvd : Tv().GetComponentsInChildren<Dvd_Controller>()) {
            EXPECT_LT(glm::distance(dvd->GetTransform().Position(), shelf[i++]), 0.001f) << dvd->Name();
            EXPECT_NEAR(dvd->GetTransform().LocalScale().x, 1, 0.001f);
        }
        // Notices a film that has gone missing, which the loop alone would pass over.
        EXPECT_EQ(i, shelf.size());
        EXPECT_FALSE(Tv().TvOpened());
        EXPECT_TRUE(Tv().InteractionEnabled());
        EXPECT_FALSE(Frozen());
        EXPECT_FALSE(Reads("Big Race"));
    }

    std::vector<Vec3> shelf;
};

TEST_F(TelevisionTest, AClickedFilmPlaysToItsEnd) {
    int left = 0;
    // Counts instead of setting a flag, so that leaving twice would fail too.
    core::EventManager::tvScreenExit.Add(&Tv(), [&] { ++left; });
    Tv().OnInteract(Me());
    EXPECT_TRUE(Frozen());
    EXPECT_TRUE(Input::IsPointerShown());
    RunSeconds(2);
    PointAtDvd("Picnic on the Moon");
    PointAtDvd("Gumdrop's Big Race");
    Input::MovePointerTo({2, 2});  // a click beside the films chooses none
    PressKey(Key::Mouse0);
    RunSeconds(0.5f);
    EXPECT_FALSE(Reads("Big Race"));

    PointAtDvd("Gumdrop's Big Race");
    PressKey(Key::Mouse0);
    RunSeconds(1);
    EXPECT_TRUE(Reads("Gumdrop's Big Race"));
    // The chosen film has gone far down while its neighbour is still up.
    EXPECT_LT(Dvd("Gumdrop's Big Race").Position().y, -4);
    EXPECT_GT(Dvd("Picnic on the Moon").Position().y, 0.4f);
    RunSeconds(25);
    ExpectEverythingInItsPlace();
    EXPECT_EQ(left, 1);
}

TEST_F(TelevisionTest, EscapeLeavesAtAnyTime) {
    for (const float after : {0.5f, 1.2f, 2.0f, 4.0f}) {
        SCOPED_TRACE(after);
        Tv().OnInteract(Me());
        // With 1.2 Escape comes before any pointing, with 2 while a film is pointed at but not
        // clicked, and with 4 two seconds after the click.
        RunSeconds(std::min(after, 2.0f));
        if (after >= 2) PointAtDvd("Gumdrop's Big Race");
        if (after > 2) {
            PressKey(Key::Mouse0);
            RunSeconds(after - 2);
        }
        PressKey(Key::Escape);
        ExpectEverythingInItsPlace();
        RunSeconds(2);  // nothing comes late
        ExpectEverythingInItsPlace();
    }
}

}  // namespace
}  // namespace world
