#pragma once

#include "engine/object/Component.h"

namespace core {

/// Tells others, or calls what data says, when something comes into the trigger collider of this object.
class TriggerEventHandler : public engine::Component {
public:
    engine::Event<engine::Collider*> onTriggerEnter, onTriggerStay, onTriggerExit;  // with what came

protected:
    void WhenTriggerEntered(engine::Collider& other) override { onTriggerEnter.Raise(&other); }
    void WhenTriggerStayed(engine::Collider& other) override { onTriggerStay.Raise(&other); }
    void WhenTriggerLeft(engine::Collider& other) override { onTriggerExit.Raise(&other); }

private:
    BOOST_DESCRIBE_CLASS(TriggerEventHandler, (engine::Component), (onTriggerEnter, onTriggerStay, onTriggerExit), (),
                         ())
};

}  // namespace core
