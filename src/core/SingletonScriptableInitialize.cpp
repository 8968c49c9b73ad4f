/*
 * Initialises the assets in the order of the array, which makes their Instance() answer.
 */
#include "core/SingletonScriptableInitialize.h"

#include "engine/data/describe.h"

namespace core {

REGISTER_COMPONENT(SingletonScriptableInitialize, -1000)

void SingletonScriptableInitialize::WhenCreated() {
    for (const auto& asset : scriptableObjectManagerArray) asset->Initialize();
}

}  // namespace core
