#pragma once

#include "decor/light/LightButton.h"

namespace office {

/// The light switch of the old office.
class OfficeOpenLightButton : public decor::LightButton {
public:
    void OnInteract(player::ICharacter& character) override;

private:
    BOOST_DESCRIBE_CLASS(OfficeOpenLightButton, (decor::LightButton), (), (), ())
};

}  // namespace office
