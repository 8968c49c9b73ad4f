#include "engine/app/Loop.h"

#include "engine/data/Scenes.h"
#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "engine/time/DelayedCalls.h"
#include "engine/time/Routine.h"
#include "engine/time/Time.h"

namespace engine {

void Loop::RunFrame(float realSeconds) {
    World& world = World::Get();
    Time::Advance(realSeconds);
    Input::RunFrame();
    Scenes::RunFrame();
    world.StartNew();

    const float frameDelta = Time::delta;
    Time::delta = Time::step;
    for (int due = Time::DueSteps(); due > 0; --due) {
        world.RunStep();
        Routines::RunStep();
    }
    Time::delta = frameDelta;

    world.RunFrame();
    DelayedCalls::RunFrame();
    Routines::RunFrame();
    world.RunLateFrame();
    world.Sweep();

    Routines::RunEndOfFrame();
}

void Loop::Reset() {
    World::Get().Clear();
    Input::Clear();
    Routines::Clear();
    DelayedCalls::Clear();
    Time::Reset();
}

}  // namespace engine
