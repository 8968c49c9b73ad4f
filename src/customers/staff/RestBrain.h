#pragma once

#include "customers/staff/BrainBase.h"

namespace customers {

/// A place where somebody waits for work, looking the way it looks.
class RestPoint : public engine::Component {
public:
    engine::Ref<engine::SceneObject> TargetWorker;  // whose place it is; none: free

private:
    BOOST_DESCRIBE_CLASS(RestPoint, (engine::Component), (), (), ())
};

/// Waits for a while at a place of its own.
class RestBrain : public BrainBase {
public:
    engine::Routine UpdateBrain() override;
    /// Its place until furniture is put there; null when there is none anywhere.
    RestPoint* Place();

private:
    engine::Ref<RestPoint> restPoint;

    BOOST_DESCRIBE_CLASS(RestBrain, (BrainBase), (), (), ())
};

}  // namespace customers
