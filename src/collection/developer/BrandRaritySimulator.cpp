#include "collection/developer/BrandRaritySimulator.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"

#include <boost/describe/enum_to_string.hpp>

namespace collection {

using namespace engine;
using core::RarityValue;

REGISTER_COMPONENT(BrandRaritySimulator)

void BrandRaritySimulator::Simulate() {
    constexpr int draws = 7500;
    for (const auto& profile : brandRarityProfiles) {
        rarityCounts.clear();
        for (int rarity = 0; rarity <= int(RarityValue::SPECIAL); ++rarity) rarityCounts[RarityValue(rarity)] = 0;
        for (int i = 0; i < draws; ++i) ++rarityCounts[profile->GetRandomRarity()];
        LogInfo("----- ", profile->brandName, " için rarity sonuçları -----");
        for (const auto& [rarity, count] : rarityCounts)
            LogInfo(boost::describe::enum_to_string(rarity, ""), ": ", count);
    }
}

void BrandRaritySimulator::FindRepeats() const {
    const auto verdict = [](int id, std::ptrdiff_t times) -> std::string {
        switch (times) {
            case 2:
                return Text("ID ", id, " appears **2 times**. Consider checking it.");
            case 3:
                return Text("ID ", id, " appears **3 times**. It's getting frequent.");
            case 4:
                return Text("ID ", id, " appears **4 times**. Watch out, pretty common!");
            case 5:
                return Text("ID ", id, " appears **5 times**. That's the maximum!");
            default:
                return Text("ID ", id, " appears ", times, " times.");
        }
    };
    const auto& ids = boxPackagesSpeacialID;
    for (auto id = ids.begin(); id != ids.end(); ++id) {
        const auto times = std::count(ids.begin(), ids.end(), *id);
        if (times > 1 && std::find(ids.begin(), id, *id) == id) LogInfo(verdict(*id, times));
    }
}

}  // namespace collection
