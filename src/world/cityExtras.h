#pragma once

#include "engine/object/Component.h"

namespace world {

/// On the model of a street sign: its `text` becomes the name of that street in the player's language.
class StreetIdentifier : public engine::Component {
protected:
    void WhenStarted() override;

private:
    int id = 0;  // of the street

    BOOST_DESCRIBE_CLASS(StreetIdentifier, (engine::Component), (), (), (id))
};

/// Keeps turning to the player, about the upright axis.
class LookAtHelper : public engine::Component {
protected:
    void EachFrame() override;

private:
    float xAngle = 0;  // degrees, how far it leans towards them

    BOOST_DESCRIBE_CLASS(LookAtHelper, (engine::Component), (), (), (xAngle))
};

/// A trigger under the town, for what fell through a gap. The player comes back to the street and what they own to the
/// cargo bay; anything else is destroyed.
class BoxColliderUnderCity : public engine::Component {
protected:
    void WhenTriggerEntered(engine::Collider& other) override;

private:
    engine::Ref<engine::Transform> cargoBay;

    BOOST_DESCRIBE_CLASS(BoxColliderUnderCity, (engine::Component), (), (), (cargoBay))
};

}  // namespace world
