#pragma once

#include <algorithm>
#include <atomic>
#include <cstddef>
#include <future>
#include <thread>
#include <vector>

namespace engine {

/// Calls `work` for each number below `count`, several at once, and returns when all are done. What one throws comes
/// out here.
template <class Work>
void InParallel(std::size_t count, const Work& work) {
    std::atomic<std::size_t> next = 0;
    const auto help = [&] {
        for (std::size_t number = next++; number < count; number = next++) work(number);
    };
    std::vector<std::future<void>> helpers;
    const std::size_t most = std::min<std::size_t>(std::max(2u, std::thread::hardware_concurrency()) - 1, 5);
    for (std::size_t i = 1; i < std::min(count, most + 1); i++) helpers.push_back(std::async(std::launch::async, help));
    help();
    for (std::future<void>& helper : helpers) helper.get();
}

}  // namespace engine
