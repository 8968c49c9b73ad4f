#include "engine/object/Ref.h"

#include <boost/core/demangle.hpp>

namespace engine {

void detail::ThrowEmptyReference(const std::type_info& type) {
    throw std::logic_error("used a reference to a " + boost::core::demangle(type.name()) +
                           " that is empty or destroyed");
}

Referable::~Referable() { CutReferences(); }

detail::Life* Referable::GetLife() const {
    if (!life) life = new detail::Life{const_cast<Referable*>(this), 0};
    return life;
}

void Referable::CutReferences() {
    if (!life) return;
    life->target = nullptr;
    if (life->references == 0) delete life;
    life = nullptr;
}

}  // namespace engine
