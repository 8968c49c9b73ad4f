#pragma once

#include "engine/base/Pool.h"

namespace engine {

/// Calls `work` for each number below `count`, several at once, and returns when all are done. What one throws comes
/// out here.
template <class Work>
void InParallel(std::size_t count, const Work& work) {
    PoolWork(When::Now, count, std::cref(work)).Finish();
}

}  // namespace engine
