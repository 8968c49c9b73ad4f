#include "engine/base/parallel.h"

#include <gtest/gtest.h>

#include <atomic>
#include <numeric>
#include <stdexcept>
#include <thread>
#include <vector>

namespace engine {
namespace {

TEST(PoolTest, PiecesMayWaitForPiecesAtAnyDepth) {
    std::vector<int> sums(100);
    InParallel(sums.size(), [&](std::size_t i) {
        std::vector<int> parts(20);
        InParallel(parts.size(), [&](std::size_t k) {
            std::atomic<int> done = 0;
            InParallel(3, [&](std::size_t) { ++done; });
            parts[k] = done;
        });
        sums[i] = std::accumulate(parts.begin(), parts.end(), 0);
    });
    EXPECT_EQ(sums, std::vector<int>(100, 60));
}

TEST(PoolTest, WhoWaitsIsNotHeldUpByWhatIsLessUrgent) {
    std::atomic<bool> ends = false;
    PoolWork slow(When::Soon, 1000, [&](std::size_t) {
        while (!ends) std::this_thread::yield();
    });
    std::atomic<int> together = 0;  // two that need each other: one thread alone would never end
    InParallel(2, [&](std::size_t) {
        for (++together; together < 2;) std::this_thread::yield();
    });
    ends = true;
    slow.Finish();
}

TEST(PoolTest, StoppedWorkBeginsNothingMore) {
    std::atomic<int> begun = 0, ended = 0;
    PoolWork work(When::Soon, 100000, [&](std::size_t) {
        ++begun;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));  // all of them would take longer than any pause here
        ++ended;
    });
    while (begun == 0) std::this_thread::yield();
    work.Stop();
    const int done = begun;
    EXPECT_EQ(ended, done);
    EXPECT_LT(done, 100000);
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    EXPECT_EQ(begun, done);
}

TEST(PoolTest, AFailureComesOutOnceAllIsDone) {
    std::atomic<int> done = 0;
    EXPECT_THROW(InParallel(50,
                            [&](std::size_t i) {
                                if (i == 7) throw std::runtime_error("ink");
                                ++done;
                            }),
                 std::runtime_error);
    EXPECT_EQ(done, 49);
}

}  // namespace
}  // namespace engine
