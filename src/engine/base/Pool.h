#pragma once

#include <cstddef>
#include <functional>
#include <memory>

namespace engine {

/// How soon work is wanted. Now: somebody waits for it. Soon: the player would miss it. Idle: it must not push the
/// game off its core.
enum class When { Now, Soon, Idle };

/// Work in numbered pieces for the one pool of threads that everything shares. Low numbers come first, several at once;
/// among others of its kind, the latest work goes first.
///
///     PoolWork painting(When::Now, 3, [&](std::size_t number) { pictures[number] = Paint(looks[number]); });
///     painting.Finish();
///
/// A piece may itself wait for other work of the pool.
class PoolWork {
public:
    PoolWork() = default;  // nothing to do
    PoolWork(When when, std::size_t count, std::function<void(std::size_t)> piece);
    PoolWork(PoolWork&&) = default;
    PoolWork& operator=(PoolWork&& other);
    ~PoolWork() { Stop(); }

    /// Helps until all pieces are done. What one threw comes out here.
    void Finish();
    /// No other piece begins; waits for those that have begun.
    void Stop();

private:
    friend class Pool;
    struct State;
    std::shared_ptr<State> state;
};

}  // namespace engine
