#pragma once

#include "engine/time/Random.h"

#include <boost/describe/enum.hpp>

namespace core {

/// How one of many is picked, such as the sound of a step.
enum class SelectionType { Random, RandomExcludeLast, Sequence };
BOOST_DESCRIBE_ENUM(SelectionType, Random, RandomExcludeLast, Sequence)

namespace ItemSelection {

/// Where the pick lies among `count` things, at least one. `last` is where the one before lay, and becomes this one; a
/// negative number: there was none yet.
inline int SelectIndex(int count, int& last, SelectionType selectionMethod) {
    using engine::Random;
    const bool hadOne = last >= 0 && last < count;
    if (selectionMethod == SelectionType::Sequence) last = hadOne ? (last + 1) % count : 0;
    else if (selectionMethod == SelectionType::Random || !hadOne || count == 1) last = Random::Int(0, count);
    else last = (last + Random::Int(1, count)) % count;
    return last;
}

template <class List>
auto& Select(List& list, int& last, SelectionType selectionMethod) {
    return list[static_cast<std::size_t>(SelectIndex(static_cast<int>(list.size()), last, selectionMethod))];
}

}  // namespace ItemSelection
}  // namespace core
