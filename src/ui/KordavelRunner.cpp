#include "ui/KordavelRunner.h"

#include "engine/data/describe.h"

namespace ui {
namespace {
engine::Ref<KordavelRunner> instance;
}

REGISTER_COMPONENT(KordavelRunner, -900)

KordavelRunner* KordavelRunner::Instance() { return instance; }

void KordavelRunner::WhenCreated() {
    if (instance) return engine::Destroy(&Object());
    instance = this;
    engine::World::Get().KeepThroughScenes(Object());
}

}  // namespace ui
