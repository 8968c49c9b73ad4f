#pragma once

#include "core/catalogue/RemoteConfigScriptableObject.h"
#include "engine/object/object.h"

namespace core {

/// Looks for newer values of the remote configuration when the game starts, and copies them into its asset. They come
/// from the file remote_config.json in the user's folder; without one everything stays as authored. No network is
/// touched.
class RemoteConfigSettings : public engine::Component {
public:
    /// There is one for the whole run of the program; later ones go away by themselves.
    static RemoteConfigSettings* Instance();

    /// Reads the file again.
    void UpdateRemoteConfig();

protected:
    void WhenCreated() override;

private:
    engine::Ref<RemoteConfigScriptableObject> clothingRemoteConfigScriptableObject;
    bool clothingPassTest = false;  // the season began on a day of the past

    BOOST_DESCRIBE_CLASS(RemoteConfigSettings, (engine::Component), (UpdateRemoteConfig), (),
                         (clothingRemoteConfigScriptableObject, clothingPassTest))
};

}  // namespace core
