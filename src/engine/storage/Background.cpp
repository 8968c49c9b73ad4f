#include "engine/storage/Background.h"

#include <sys/resource.h>

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace engine {
namespace {

struct Worker {
    std::mutex guard;
    std::condition_variable changed;
    std::deque<std::function<void()>> waiting, whenIdle;
    bool busy = false, ending = false;
    std::thread thread{[this] { Work(); }};

    ~Worker() {
        {
            const std::lock_guard lock(guard);
            ending = true;
        }
        changed.notify_all();
        thread.join();
    }

    bool HasWork() const { return !waiting.empty() || !whenIdle.empty(); }

    void Work() {
        setpriority(PRIO_PROCESS, 0, 10);  // Linux: this thread alone; it must not push the game off its core
        std::unique_lock lock(guard);
        for (;;) {
            changed.wait(lock, [&] { return ending || HasWork(); });
            if (!HasWork()) return;
            auto& queue = waiting.empty() ? whenIdle : waiting;
            const std::function<void()> next = std::move(queue.front());
            queue.pop_front();
            busy = true;
            lock.unlock();
            next();
            lock.lock();
            busy = false;
            changed.notify_all();
        }
    }
};

/// Made at the first use, so that at the end it is finished before anything that it works with.
Worker& TheWorker() {
    static Worker worker;
    return worker;
}

}  // namespace

std::shared_ptr<Background::Task> Background::Run(std::function<void()> work) { return Add(std::move(work), false); }
std::shared_ptr<Background::Task> Background::RunWhenIdle(std::function<void()> work) {
    return Add(std::move(work), true);
}

std::shared_ptr<Background::Task> Background::Add(std::function<void()> work, bool whenIdle) {
    auto task = std::make_shared<Task>();
    task->work = std::move(work);
    Worker& worker = TheWorker();
    {
        const std::lock_guard lock(worker.guard);
        (whenIdle ? worker.whenIdle : worker.waiting).push_back([task] {
            try {
                task->work();
            } catch (const std::exception& e) {
                task->failure = *e.what() ? e.what() : "it failed without a reason";
            }
            task->work = nullptr;  // with all that it held
            task->done.store(true, std::memory_order_release);
        });
    }
    worker.changed.notify_all();
    return task;
}

void Background::Finish() {
    Worker& worker = TheWorker();
    std::unique_lock lock(worker.guard);
    worker.changed.wait(lock, [&] { return !worker.HasWork() && !worker.busy; });
}

}  // namespace engine
