#pragma once

#include "engine/object/Component.h"

namespace decor {

/// Beside a Room: turns its lamps up when it gets dark, and down in the morning.
class OfficeLightActivator : public engine::Component {
public:
    void Active();
    void Disable();

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    void Turn(float strength);

    float byDay = 0.8f;  // strength, 0..1; in the evening they are fully on

    BOOST_DESCRIBE_CLASS(OfficeLightActivator, (engine::Component), (Active, Disable), (), (byDay))
};

}  // namespace decor
