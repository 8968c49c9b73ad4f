#pragma once

#include "engine/data/Template.h"

namespace office {

/// The houses of the adverts as they rise from the tablet: each has the colour of the player's own, of what is for
/// sale, or of all others.
class TabletHologramManager : public engine::Component {
protected:
    void WhenEnabled() override;

private:
    engine::Ref<engine::Template> house;  // with a Model
    std::string green, orange, gray;      // colours, in that order

    BOOST_DESCRIBE_CLASS(TabletHologramManager, (engine::Component), (), (), (house, green, orange, gray))
};

}  // namespace office
