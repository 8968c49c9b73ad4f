#pragma once

#include "shopfloor/hands/SupriseBoxProductCarryController.h"

namespace shopfloor {

/// Boxes of skill cards in the hands. Any number may be opened in a day.
class SkillSupriseBoxProductCarryController : public SupriseBoxProductCarryController {
protected:
    ui::MobileInputTypes Button() const override { return ui::MobileInputTypes::OpenSkillBox; }
    const char* Prompt() const override { return "openSkillSupriseBoxButton"; }
    bool MayOpenOne() const override { return true; }

private:
    BOOST_DESCRIBE_CLASS(SkillSupriseBoxProductCarryController, (SupriseBoxProductCarryController), (), (), ())
};

}  // namespace shopfloor
