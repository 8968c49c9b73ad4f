#pragma once

#include "engine/object/object.h"

namespace shopfloor {
class Placeable;
}

namespace customers {

/// A chair for those who work here. While somebody sits on it, or is on the way there, it can't be moved.
class WorkerChairController : public engine::Component {
public:
    std::vector<engine::Ref<engine::Transform>> walkPoint;  // from where one sits down
    engine::Ref<engine::Transform> sitPoint;
    engine::Ref<shopfloor::Placeable> placeable;

    bool HasWorker() const { return hasWorker; }
    void SetHasWorker(bool taken);

protected:
    void WhenCreated() override;

private:
    bool hasWorker = false;

    BOOST_DESCRIBE_CLASS(WorkerChairController, (engine::Component), (walkPoint, sitPoint), (), ())
};

}  // namespace customers
