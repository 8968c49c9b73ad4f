#include "core/GAFerrow.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/storage/Background.h"
#include "engine/storage/UserFiles.h"

#include <chrono>
#include <ctime>
#include <fstream>

namespace core {
namespace {

engine::Ref<GAFerrow> instance;

std::string Now() {
    const std::time_t now = std::chrono::system_clock::to_time_t(std::chrono::system_clock::now());
    char text[32];
    return {text, std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M:%SZ", std::gmtime(&now))};
}

void Note(const std::string& event) {
    if (!instance) return;
    engine::Background::Run([file = engine::UserFolder() / "analytics.txt", line = Now() + " " + event + "\n"] {
        std::error_code ignored;  // without its folder the file can't be written either
        std::filesystem::create_directories(file.parent_path(), ignored);
        if (!(std::ofstream(file, std::ios::app) << line)) engine::LogWarning("Can't write to ", file.string());
    });
}

}  // namespace

REGISTER_COMPONENT(GAFerrow)

GAFerrow* GAFerrow::Instance() { return instance; }

void GAFerrow::SendEvent(const std::string& eventName) {
    if (!eventName.empty()) Note(eventName);
}
void GAFerrow::SendEvent(const std::string& eventName, int eventValue) {
    Note(engine::Text(eventName, " ", eventValue));
}

void GAFerrow::WhenCreated() {
    if (instance) return;
    instance = this;
    engine::World::Get().KeepThroughScenes(Object());
}

void GAFerrow::WhenStarted() {
    if (instance == this) StartRoutine(Begin());
}

engine::Routine GAFerrow::Begin() {
    co_await engine::Seconds(2);
    SendEvent("GameOpened");
}

}  // namespace core
