/*
 * Drives one frame through the engine's systems in a fixed order, and clears them all on reset.
 * Fixed steps run between input and the per-frame updates, and drawing follows once everything has
 * moved.
 */
#include "engine/app/Loop.h"

#include "engine/data/Scenes.h"
#include "engine/graphics/Renderer.h"
#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "engine/physics/physics.h"
#include "engine/sound/Sound.h"
#include "engine/time/Routine.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "engine/ui/Interface.h"

namespace engine {

void Loop::RunFrame(float realSeconds) {
    World& world = World::Get();
    Time::Advance(realSeconds);
    Input::RunFrame();
    Scenes::RunFrame();
    Interface::HandleInput();
    world.StartNew();

    const float frameDelta = Time::delta;
    // Code that runs in a step reads the same Time::delta as code in a frame, so it holds the
    // step's length until the loop is done.
    Time::delta = Time::step;
    Physics::BeforeSteps();
    // May run several times or not at all; the physics calls around it happen either way.
    for (int due = Time::DueSteps(); due > 0; --due) {
        world.RunStep();
        Tweens::RunStep();
        Physics::RunStep();
        Routines::RunStep();
    }
    Physics::AfterSteps();
    Time::delta = frameDelta;

    world.RunFrame();
    Tweens::RunFrame();  // before routines, so that one which waits for a tween goes on in the frame that ends it
    Routines::RunFrame();
    world.RunLateFrame();
    world.Sweep();
    Sound::RunFrame();
    Interface::Arrange();
    Renderer::DrawFrame();

    Routines::RunEndOfFrame();
}

void Loop::Reset() {
    World::Get().Clear();
    Renderer::backdrop = Renderer::Backdrop::Live;
    Renderer::awaitsScene = false;
    Physics::Clear();
    Interface::Clear();
    Input::Clear();
    Routines::Clear();
    Tweens::Clear();
    Sound::Clear();
    Time::Reset();
}

}  // namespace engine
