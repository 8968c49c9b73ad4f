#pragma once

#include "collection/BrandRarityProfileSO.h"

#include <map>

namespace collection {

/// For developers: draws from each series often enough to see in the log whether its odds are as they were meant.
class BrandRaritySimulator : public engine::Component {
public:
    std::vector<engine::Ref<BrandRarityProfileSO>> brandRarityProfiles;
    std::map<core::RarityValue, int> rarityCounts;  // of the series drawn last
    std::vector<int> boxPackagesSpeacialID;

    void Simulate();
    /// Says which numbers of the list come several times.
    void FindRepeats() const;

private:
    BOOST_DESCRIBE_CLASS(BrandRaritySimulator, (engine::Component),
                         (brandRarityProfiles, boxPackagesSpeacialID, Simulate, FindRepeats), (), ())
};

}  // namespace collection
