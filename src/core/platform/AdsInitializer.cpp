/*
 * Answers each request for an advertisement at once with false, after running the callback, so
 * callers can put their next step there.
 */
#include "core/platform/AdsInitializer.h"

#include "engine/data/describe.h"
#include "engine/object/object.h"

namespace core {

REGISTER_COMPONENT(AdsInitializer)

namespace {
engine::Ref<AdsInitializer> instance;
}

AdsInitializer* AdsInitializer::Instance() { return instance; }

void AdsInitializer::WhenCreated() {
    // A later one removes its own object, so the first stays the instance through scene changes.
    if (instance) return engine::Destroy(&Object());
    instance = this;
    engine::World::Get().KeepThroughScenes(Object());
}

bool AdsInitializer::TryShowInterstitial(const std::function<void()>& whenClosed) {
    if (whenClosed) whenClosed();
    return false;
}

bool AdsInitializer::TryShowRewarded(const std::function<void(bool getReward)>& whenClosed) {
    if (whenClosed) whenClosed(false);
    return false;
}

}  // namespace core
