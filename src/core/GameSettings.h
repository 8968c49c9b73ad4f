#pragma once

#include "core/Singletons.h"

#include <cstdint>

namespace core {

/// Switches and lists of the whole program. They stand in data/assets/settings.json.
class GameSettings : public SingletonScriptableObject<GameSettings> {
public:
    bool isTestBuild = false;  // has a developer console
    bool isMobile = false;     // played by touch
    bool adsTest = false;      // advertisements of the service's own
    /// Once more boxes than the first number have been opened, and at most as many as the second, a mythical car comes
    /// for sure.
    int boxOpenMin = 0, boxOpenMax = 0;

    std::string steamGameUrl, discordUrl, socialUrl, twitterUrl, youtubeUrl, tiktokUrl, facebookUrl, instagramUrl;
    std::string mobileStoreUrl;               // in the store of the touch version
    std::vector<std::string> resolutionList;  // "1280x720"

    /// Only a flag that was set together with its guard counts, so that nobody becomes administrator by editing one
    /// value of a file.
    bool IsAdmin() const;
    void SetIsAdmin(bool value);
    static std::string GetMobileStoreURL() { return Instance()->mobileStoreUrl; }

private:
    bool isAdmin = false;
    std::uint32_t _asafe = 0;

    BOOST_DESCRIBE_CLASS(GameSettings, (SingletonScriptableObjectBase),
                         (isTestBuild, isMobile, adsTest, boxOpenMin, boxOpenMax, steamGameUrl, discordUrl, socialUrl,
                          twitterUrl, youtubeUrl, tiktokUrl, facebookUrl, instagramUrl, mobileStoreUrl, resolutionList),
                         (), (isAdmin, _asafe))
};

}  // namespace core
