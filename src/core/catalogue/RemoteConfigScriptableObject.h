#pragma once

#include "engine/data/Asset.h"

namespace core {

/// Values that can be changed without a new version of the game. They are as authored until RemoteConfigSettings has
/// found newer ones.
class RemoteConfigScriptableObject : public engine::Asset {
public:
    static RemoteConfigScriptableObject* Instance();

    std::string ClothingPassSeasonStartDate;  // "07/01/2024 00:00:00"
    int adActiveDay = 0;                      // the first day with advertisements
    bool isMiddayInterstitialAdActive = false;
    std::vector<int> middayInterstitialDisabledDayList;

    bool RemoteConfigSettingsLoaded = false;  // newer values have been found

    BOOST_DESCRIBE_CLASS(RemoteConfigScriptableObject, (engine::Asset),
                         (ClothingPassSeasonStartDate, adActiveDay, isMiddayInterstitialAdActive,
                          middayInterstitialDisabledDayList),
                         (), ())

protected:
    void WhenLoaded() override;
};

}  // namespace core
