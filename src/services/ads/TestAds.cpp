#include "engine/data/Template.h"
#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "services/ads/AdProvider.h"

namespace services {

/// The plain card that stands for an advertisement while developers try what comes of it.
class TestAdCard : public engine::Component {
public:
    std::function<void(bool watched)> closed;
    engine::Ref<engine::SceneObject> rewardButton;

    void Close() { End(false); }
    void Reward() { End(true); }

private:
    void End(bool watched) {
        if (const auto answer = std::exchange(closed, nullptr)) {
            engine::Destroy(&Object());
            answer(watched);
        }
    }

    BOOST_DESCRIBE_CLASS(TestAdCard, (engine::Component), (rewardButton, Close, Reward), (), ())
};
REGISTER_COMPONENT(TestAdCard)

namespace {

class TestAds final : public AdProvider {
    bool IsInterstitialReady() const override { return true; }
    void ShowInterstitial(std::function<void()> closed) override {
        Show([closed = std::move(closed)](bool) { closed(); }).rewardButton->SetActive(false);
    }
    bool IsRewardedReady() const override { return true; }
    void ShowRewarded(std::function<void(bool)> closed) override { Show(std::move(closed)); }

    static TestAdCard& Show(std::function<void(bool)> closed) {
        auto& card = engine::Instantiate(*engine::Template::Find("ui/test_ad")).Need<TestAdCard>();
        card.closed = std::move(closed);
        return card;
    }
};

}  // namespace

std::unique_ptr<AdProvider> MakeTestAds() { return std::make_unique<TestAds>(); }

}  // namespace services
