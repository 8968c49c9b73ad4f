#pragma once
// What the slots of the season pass give.

#include "core/catalogue/PaintData.h"
#include "core/catalogue/ProductData.h"
#include "engine/data/Asset.h"
#include "engine/text/Texts.h"

namespace services {

/// Something that stays when the season is over. What past seasons gave is sold in the season market.
class ClothingPassSpecialReward : public engine::Asset {
public:
    int passedSeasonMarketPrice = 0;  // dollars

    virtual std::string RewardIcon() const = 0;  // a picture
    virtual std::string GetRewardValueInfoText() const = 0;
    virtual std::string Name() const = 0;  // of what it gives; empty when that is several things
    virtual void ClaimReward() = 0;
    virtual bool IsClaimed() const = 0;

private:
    BOOST_DESCRIBE_CLASS(ClothingPassSpecialReward, (engine::Asset), (passedSeasonMarketPrice), (), ())
};

/// Products that can be ordered from now on.
class ClothingPassNewProductReward : public ClothingPassSpecialReward {
public:
    std::vector<engine::Ref<core::ProductScriptableObjects>> productScriptableObject;
    std::string groupRewardIcon;  // for all of them; empty: the last one's own

    std::string RewardIcon() const override;
    std::string GetRewardValueInfoText() const override;
    std::string Name() const override;
    void ClaimReward() override;
    bool IsClaimed() const override;

private:
    BOOST_DESCRIBE_CLASS(ClothingPassNewProductReward, (ClothingPassSpecialReward),
                         (productScriptableObject, groupRewardIcon), (), ())
};

/// Paints that the paint shop sells from now on.
class ClothingPassOfficePaint_DesignReward : public ClothingPassSpecialReward {
public:
    std::vector<engine::Ref<core::PaintScriptableObject>> paintScriptableObjectList;
    std::string groupRewardIcon;

    std::string RewardIcon() const override;
    std::string GetRewardValueInfoText() const override;
    std::string Name() const override;
    void ClaimReward() override;
    bool IsClaimed() const override;

private:
    BOOST_DESCRIBE_CLASS(ClothingPassOfficePaint_DesignReward, (ClothingPassSpecialReward),
                         (paintScriptableObjectList, groupRewardIcon), (), ())
};

/// Patterns or garments for the panels of the painting screen.
class ClothingPassPaintDesignReward : public ClothingPassSpecialReward {
public:
    std::vector<std::string> specialIdList;
    std::string rewardIcon;      // a picture
    engine::TextEntry whatText;  // "new pattern"

    std::string RewardIcon() const override { return rewardIcon; }
    std::string GetRewardValueInfoText() const override;
    std::string Name() const override { return ""; }
    void ClaimReward() override;
    bool IsClaimed() const override;

private:
    BOOST_DESCRIBE_CLASS(ClothingPassPaintDesignReward, (ClothingPassSpecialReward),
                         (specialIdList, rewardIcon, whatText), (), ())
};

enum class ClothingPassRewardType { None, Money, FerrowMoney, Special };
BOOST_DESCRIBE_ENUM(ClothingPassRewardType, None, Money, FerrowMoney, Special)

/// One slot of the pass.
class RewardsSlotInfoScriptableObject : public engine::Asset {
public:
    std::string specialId;  // under which the claim is remembered
    ClothingPassRewardType rewardType = ClothingPassRewardType::None;
    int money = 0, ferrowMoney = 0;  // dollars; gems
    engine::Ref<ClothingPassSpecialReward> specialReward;

    std::string RewardIcon() const;
    std::string GetRewardValueInfoText() const;
    bool IsClaimed() const;
    /// Once, and only when the slot is open; false otherwise.
    bool ClaimReward();

private:
    /// Whoever has the special reward from an earlier season gets its price.
    int Dollars() const;

    BOOST_DESCRIBE_CLASS(RewardsSlotInfoScriptableObject, (engine::Asset),
                         (specialId, rewardType, money, ferrowMoney, specialReward), (), ())
};

/// What seasons gave. Those of the running one aren't for sale yet.
class PassedRewardsScriptableObject : public engine::Asset {
public:
    std::vector<engine::Ref<ClothingPassSpecialReward>> allOldRewards;

private:
    BOOST_DESCRIBE_CLASS(PassedRewardsScriptableObject, (engine::Asset), (allOldRewards), (), ())
};

}  // namespace services
