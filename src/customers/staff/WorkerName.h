#pragma once

#include "engine/ui/Label.h"

namespace customers {

/// The name above the head of somebody who works here. It turns to the player who is near enough to read it.
class WorkerName : public engine::Component {
public:
    void SetName(const std::string& name) { nameText->SetText(name); }

protected:
    void LateFrame() override;

private:
    engine::Ref<engine::Label> nameText;

    BOOST_DESCRIBE_CLASS(WorkerName, (engine::Component), (), (), (nameText))
};

}  // namespace customers
