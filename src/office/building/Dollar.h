#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/object/object.h"
#include "engine/time/Routine.h"

namespace office {

/// A floating banknote. Whoever walks into it has it, once.
class Dollar : public engine::Component, public core::ISaveableComponent {
public:
    engine::Event<> onCompletedCollect;  // it is gone

    void Collect();

    SaveList SaveMembers() override { return {collected}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenTriggerEntered(engine::Collider& other) override;

private:
    engine::Routine DestroyAndPlayEventTime();

    float dolarValue = 1;
    bool collected = false;

    BOOST_DESCRIBE_CLASS(Dollar, (engine::Component), (onCompletedCollect, Collect), (), (dolarValue))
};

}  // namespace office
