#pragma once

#include "engine/ui/Element.h"
#include "engine/ui/Label.h"

namespace screens {

/// What the black cover shows while a game loads: how far it is, and a tip.
class LoadingScreenUI : public engine::Component {
protected:
    void WhenEnabled() override;
    void EachFrame() override;

private:
    engine::Ref<engine::Element> bar;  // its first child grows over it
    engine::Ref<engine::Label> tip;
    bool begun = false;

    BOOST_DESCRIBE_CLASS(LoadingScreenUI, (engine::Component), (), (), (bar, tip))
};

}  // namespace screens
