#include "core/catalogue/Economy.h"

#include "engine/data/describe.h"
#include "engine/time/Random.h"

#include <stdexcept>

namespace core {

REGISTER_ASSET(Economy)

float Span::Pick() const { return engine::Random::Float(from, to); }

const Economy& Economy::Get() {
    static engine::Ref<Economy> known;
    if (!known) known = engine::Assets::Find<Economy>("economy");
    if (!known) throw std::runtime_error("data/assets/economy.json holds no economy");
    return *known;
}

}  // namespace core
