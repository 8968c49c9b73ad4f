#pragma once

#include "engine/time/Routine.h"
#include "survival/hands/ObjectCarryController.h"
#include "survival/hands/WieldablesController.h"

namespace survival {

/// Shows as many of the things below it as there are in the arms. Part of what a CarriableDefinition lets be held.
class VisualCarriablesHandler : public engine::Component {
public:
    void UpdateVisuals(int count);

protected:
    void WhenCreated() override { UpdateVisuals(0); }

private:
    BOOST_DESCRIBE_CLASS(VisualCarriablesHandler, (engine::Component), (), (), ())
};

/// Holds in sight what is carried in the arms. Whoever takes up something else lets all of it fall.
class WieldableObjectCarryHandler : public player::CharacterBehaviour {
protected:
    void OnInitialized() override;

private:
    void Begin();
    void Show(int count);
    void Follow(const engine::Component* held);
    void End();
    engine::Routine TakeUp();

    std::map<int, engine::Ref<Wieldable>> m_Carriables;  // by the definition's id, made when first needed
    engine::Ref<Wieldable> current;                      // of what is carried; none: empty arms
    bool isHeld = false;

    BOOST_DESCRIBE_CLASS(WieldableObjectCarryHandler, (player::CharacterBehaviour), (), (), ())
};

}  // namespace survival
