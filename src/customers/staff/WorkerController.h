#pragma once

#include "customers/staff/WorkerCarryController.h"
#include "customers/visit/AIController.h"
#include "engine/ui/Label.h"

namespace customers {

/// The body of a shelf stocker or warehouse worker. What it does says the BrainsController beside it.
class WorkerController : public AIController {
public:
    engine::Ref<WorkerCarryController> carryController;

    void SetName(const std::string& name);

protected:
    void WhenCreated() override;
    void LateFrame() override;

private:
    engine::Ref<engine::Transform> nameplate;  // above the head; turns to the player
    engine::Ref<engine::Label> nameText;

    BOOST_DESCRIBE_CLASS(WorkerController, (AIController), (), (), (nameplate, nameText))
};

}  // namespace customers
