#pragma once

#include "customers/staff/WorkerController.h"
#include "engine/time/Routine.h"

namespace customers {

/// One thing that a worker can do. A job is a single routine, from the look for something to do until it is done or has
/// failed; after a failure it is simply planned anew.
class BrainBase : public engine::Component {
public:
    bool working = false;  // UpdateBrain clears it when there is nothing to do

    virtual engine::Routine UpdateBrain() = 0;

protected:
    void WhenCreated() override { workerController = &Need<WorkerController>(); }

    /// `arrived` says how it went.
    engine::Routine WalkTo(engine::Ref<engine::Transform> target, engine::Ref<shopfloor::Placeable> furniture = {},
                           engine::Ref<shopfloor::Carryable> thing = {});
    bool arrived = false;
    void Face(engine::Vec3 place) { workerController->Face(place); }

    engine::Ref<WorkerController> workerController;

private:
    BOOST_DESCRIBE_CLASS(BrainBase, (engine::Component), (), (), ())
};

/// Holds a box or a place of a rack for one worker, for as long as it lives.
template <class T>
class Reservation {
public:
    Reservation(T& thing, engine::Ref<engine::SceneObject> T::*holder, engine::SceneObject& worker)
        : thing(&thing), holder(holder) {
        thing.*holder = &worker;
    }
    ~Reservation() {
        if (thing) (*thing).*holder = nullptr;
    }
    Reservation(const Reservation&) = delete;

private:
    engine::Ref<T> thing;
    engine::Ref<engine::SceneObject> T::*holder;
};

}  // namespace customers
