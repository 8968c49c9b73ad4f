/*
 * Runs tasks one at a time on a pool, with ordinary work ahead of idle work. `Add` puts a task
 * into one of two queues and starts a runner if none is busy; the runner empties both and then
 * reports itself idle. The caller's `Task` carries the outcome back.
 */
#include "engine/storage/Background.h"

#include "engine/base/Pool.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <utility>

namespace engine {
namespace {

struct Queue {
    std::mutex guard;
    std::condition_variable changed;
    std::deque<std::function<void()>> waiting, whenIdle;
    bool busy = false;
    PoolWork work;  // until both are empty

    ~Queue() { Finish(); }

    void Add(std::function<void()> task, bool idle) {
        const std::lock_guard lock(guard);
        (idle ? whenIdle : waiting).push_back(std::move(task));
        // A busy runner will find the new task by itself. Starting a second would break the rule
        // of one after the other.
        if (std::exchange(busy, true)) return;
        work = PoolWork(When::Idle, 1, [this](std::size_t) { RunAll(); });
    }

    void RunAll() {
        std::unique_lock lock(guard);
        while (!waiting.empty() || !whenIdle.empty()) {
            // Chosen anew for each task, so ordinary work that arrives meanwhile goes ahead of the
            // remaining idle work.
            auto& queue = waiting.empty() ? whenIdle : waiting;
            const std::function<void()> next = std::move(queue.front());
            queue.pop_front();
            // Unlocked while the task runs, so that others, and the task itself, can add more.
            lock.unlock();
            next();
            lock.lock();
        }
        // Cleared under the same lock that found both queues empty, so no task can slip in between
        // and be left without a runner.
        busy = false;
        changed.notify_all();
    }

    void Finish() {
        std::unique_lock lock(guard);
        changed.wait(lock, [&] { return !busy; });
    }
};

/// Made at the first use, so that at the end it is finished before anything that it works with.
Queue& TheQueue() {
    static Queue queue;
    return queue;
}

}  // namespace

std::shared_ptr<Background::Task> Background::Run(std::function<void()> work) { return Add(std::move(work), false); }
std::shared_ptr<Background::Task> Background::RunWhenIdle(std::function<void()> work) {
    return Add(std::move(work), true);
}

std::shared_ptr<Background::Task> Background::Add(std::function<void()> work, bool whenIdle) {
    auto task = std::make_shared<Task>();
    task->work = std::move(work);
    const auto run = [task] {
        try {
            task->work();
        } catch (const std::exception& e) {
            // An empty message would make `Failed` say no, hence the substitute.
            task->failure = *e.what() ? e.what() : "it failed without a reason";
        }
        task->work = nullptr;  // with all that it held
        // Comes last: whoever sees `done` through the acquiring load also sees the failure.
        task->done.store(true, std::memory_order_release);
    };
    TheQueue().Add(run, whenIdle);
    return task;
}

void Background::Finish() { TheQueue().Finish(); }

}  // namespace engine
