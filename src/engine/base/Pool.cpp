#include "engine/base/Pool.h"

#include <sys/resource.h>

#include <algorithm>
#include <condition_variable>
#include <exception>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

namespace engine {

struct PoolWork::State {
    const When when;
    const std::size_t count;
    const std::function<void(std::size_t)> piece;
    std::size_t next = 0, running = 0;
    std::exception_ptr failure;
};

class Pool {
public:
    using Work = std::shared_ptr<PoolWork::State>;

    /// Never destroyed: what is destroyed last may still wait for its work.
    static Pool& Get() {
        static Pool& pool = *new Pool;
        return pool;
    }

    void Add(const Work& work) {
        if (work->count == 0) return;
        {
            const std::lock_guard lock(guard);
            waiting.push_back(work);
        }
        added.notify_all();
    }

    void Finish(const Work& work) {
        std::unique_lock lock(guard);
        while (work->next < work->count) RunPiece(work, lock);
        // Only for what other threads are at: work that nobody has begun can't hold it up.
        ended.wait(lock, [&] { return work->running == 0; });
        if (work->failure) std::rethrow_exception(std::exchange(work->failure, nullptr));
    }

    void Stop(const Work& work) {
        std::unique_lock lock(guard);
        if (std::exchange(work->next, work->count) < work->count) std::erase(waiting, work);
        ended.wait(lock, [&] { return work->running == 0; });
    }

private:
    /// Threads of its own for each rank: whoever waits finds help, however long the pieces are that others are at.
    Pool() {
        const unsigned cores = std::max(2u, std::thread::hardware_concurrency());
        for (unsigned i = 1; i < cores; ++i) {  // one core stays free for the game
            Start(When::Now);
            Start(When::Soon);
        }
        Start(When::Idle);
    }

    void Start(When when) {
        std::thread([this, when] {
            // Linux: this thread alone. Where the processor draws, the picture comes first.
            if (when != When::Now) setpriority(PRIO_PROCESS, 0, 10);
            std::unique_lock lock(guard);
            for (;;) {
                if (const Work work = Next(when)) RunPiece(work, lock);
                else added.wait(lock);
            }
        }).detach();
    }

    Work Next(When when) const {
        const auto latest =
            std::find_if(waiting.rbegin(), waiting.rend(), [&](const Work& w) { return w->when == when; });
        return latest == waiting.rend() ? nullptr : *latest;
    }

    void RunPiece(const Work& work, std::unique_lock<std::mutex>& lock) {
        const std::size_t number = work->next++;
        if (work->next == work->count) std::erase(waiting, work);
        ++work->running;
        lock.unlock();
        std::exception_ptr failure;
        try {
            work->piece(number);
        } catch (...) {
            failure = std::current_exception();
        }
        lock.lock();
        if (failure) work->failure = failure;
        if (--work->running == 0) ended.notify_all();
    }

    std::mutex guard;
    std::condition_variable added, ended;
    std::vector<Work> waiting;  // with pieces that nobody has begun
};

PoolWork::PoolWork(When when, std::size_t count, std::function<void(std::size_t)> piece)
    : state(new State{when, count, std::move(piece)}) {
    Pool::Get().Add(state);
}
PoolWork& PoolWork::operator=(PoolWork&& other) {
    Stop();
    state = std::move(other.state);
    return *this;
}
void PoolWork::Finish() {
    if (state) Pool::Get().Finish(state);
}
void PoolWork::Stop() {
    if (state) Pool::Get().Stop(state);
}

}  // namespace engine
