#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <string>

namespace engine {

/// Slow work beside the game: one piece after the other. What has been handed over is still finished when the program
/// ends.
///
///     const auto writing = Background::Run([file, save = std::move(save)] { WriteSaveFile(file, save); });
///     co_await writing;
///     if (writing->Failed()) LogError(writing->Failure());
///
/// The work may touch nothing that the game uses meanwhile: no objects, no Ref.
class Background {
public:
    class Task {
    public:
        bool IsDone() const { return done.load(std::memory_order_acquire); }
        // Once it is done:
        bool Failed() const { return !failure.empty(); }
        const std::string& Failure() const { return failure; }  // what it threw

    private:
        friend class Background;
        std::function<void()> work;
        std::string failure;
        std::atomic<bool> done = false;
    };

    static std::shared_ptr<Task> Run(std::function<void()> work);
    /// The same for what nobody waits for: all other work goes first.
    static std::shared_ptr<Task> RunWhenIdle(std::function<void()> work);
    /// Waits until everything is done.
    static void Finish();

private:
    static std::shared_ptr<Task> Add(std::function<void()> work, bool whenIdle);
};

}  // namespace engine
