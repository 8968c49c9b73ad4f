#pragma once

#include "engine/object/Component.h"

namespace decor {

/// Beside a Room: turns its lamps up when it gets dark, and down in the morning, as long as they are switched on.
class OfficeLightActivator : public engine::Component {
public:
    void Active();
    void Disable();
    void Switch(bool on);

protected:
    void WhenCreated() override;
    void WhenEnabled() override;

private:
    void Turn(float seconds);

    float byDay = 0.8f;  // strength, 0..1; in the evening they are fully on
    bool isEvening = false, isOn = true;

    BOOST_DESCRIBE_CLASS(OfficeLightActivator, (engine::Component), (Active, Disable, Switch), (), (byDay))
};

}  // namespace decor
