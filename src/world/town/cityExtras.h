#pragma once

#include "engine/object/Component.h"

namespace engine {
class Model;
}

namespace world {

/// On the model of a street sign: its `text` becomes the name of that street in the player's language.
class StreetIdentifier : public engine::Component {
protected:
    void WhenStarted() override;

private:
    int id = 0;  // of the street

    BOOST_DESCRIBE_CLASS(StreetIdentifier, (engine::Component), (), (), (id))
};

/// Keeps turning to the player, about the upright axis. It makes room for whoever comes close.
class LookAtHelper : public engine::Component {
protected:
    void EachFrame() override;

private:
    float xAngle = 0;  // degrees, how far it leans towards them
    float room = 0;    // metres: it is gone there, and whole twice as far away; 0: it stays

    BOOST_DESCRIBE_CLASS(LookAtHelper, (engine::Component), (), (), (xAngle, room))
};

/// Wears the livery of the player's language.
class PoliceCar : public engine::Component {
protected:
    void WhenStarted() override;

private:
    void ShowLivery();

    std::vector<std::string> textures;  // for Turkish, and for all others
    std::vector<engine::Ref<engine::Model>> renderers;

    BOOST_DESCRIBE_CLASS(PoliceCar, (engine::Component), (), (), (textures, renderers))
};

/// A trigger under the town, for what fell through a gap. The player comes back to the street, what they let go to
/// where that was, and what else they own to the cargo bay; anything else is destroyed.
class BoxColliderUnderCity : public engine::Component {
protected:
    void WhenTriggerEntered(engine::Collider& other) override;

private:
    engine::Ref<engine::Transform> cargoBay;

    BOOST_DESCRIBE_CLASS(BoxColliderUnderCity, (engine::Component), (), (), (cargoBay))
};

}  // namespace world
