#include "screens/console/DevConsoleHelper.h"

#include "core/GameSettings.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/object/object.h"
#include "world/day/WorldManager.h"

#include <algorithm>
#include <charconv>
#include <sstream>

namespace screens {

using namespace engine;

REGISTER_COMPONENT(DevConsoleHelper)

namespace {

Argument Read(const std::string& word) {
    if (word == "true" || word == "false") return word == "true";
    const char* end = word.data() + word.size();
    std::int64_t whole = 0;
    if (const auto read = std::from_chars(word.data(), end, whole); read.ec == std::errc() && read.ptr == end)
        return whole;
    double number = 0;
    if (const auto read = std::from_chars(word.data(), end, number); read.ec == std::errc() && read.ptr == end)
        return number;
    return word;
}

Component* FindInScene(const Type& type) {
    for (Component* one : World::Get().FindAll<Component>())
        if (type.matches(*one)) return one;
    return nullptr;
}

}  // namespace

void DevConsoleHelper::WhenCreated() {
    const auto* settings = core::GameSettings::Instance();
    if (!settings || !settings->IsAdmin()) return Destroy(&Object());
    inputField->onSubmit.Add(this, &DevConsoleHelper::Run);
    inputField->onChange.Add(this, &DevConsoleHelper::ShowMatches);
    openButton->Object().SetActive(settings->isTestBuild);
    openButton->onClick.Add(this, [this] { Show(!panel->IsActive()); });
    runButton->onClick.Add(this, [this] { Run(inputField->GetText()); });
    setDayButton->onClick.Add(this, [this] { Run("SetTotalDay " + dayField->GetText()); });
    nextDayButton->onClick.Add(this, [this] { Run("NextDay"); });
    moneyButton->onClick.Add(this, [this] { Run("AddMoney 100000"); });
    levelButton->onClick.Add(this, [this] { Run("NextLevel"); });
    panel->SetActive(false);
}

void DevConsoleHelper::EachFrame() {
    if (Input::WentDown(Key::F1)) Show(!panel->IsActive());
}

void DevConsoleHelper::Show(bool on) {
    panel->SetActive(on);
    if (!on) return core::OpenScreens::Close(this);
    core::OpenScreens::Open(this, {.timeScale = 0.0f, .freeze = true, .back = [this] { Show(false); }});
    inputField->Focus();
    ShowDay();
}

void DevConsoleHelper::ShowDay() { dayInfoText->SetText("DAY: " + std::to_string(world::WorldManager::Today())); }

std::string DevConsoleHelper::Execute(const std::string& line, bool& done) {
    done = false;
    std::istringstream words(line);
    std::string word;
    words >> word;
    if (word.starts_with('/')) word.erase(0, 1);
    const auto command =
        std::find_if(commands.begin(), commands.end(), [&](const ConsoleCommand& one) { return one.name == word; });
    if (command == commands.end()) return Texts::Get("Console", "unknown");

    std::vector<Argument> arguments;
    for (std::string argument; words >> argument;) arguments.push_back(Read(argument));
    if (arguments.empty()) arguments.assign(command->given.begin(), command->given.end());
    else if (command->wants.IsEmpty()) return Texts::Get("Console", "nothingMore");

    const std::size_t dot = command->calls.find('.');
    const Type* type = Types::Find(command->calls.substr(0, dot));
    const Operation* operation = type ? type->FindOperation(command->calls.substr(dot + 1)) : nullptr;
    Component* target = operation ? FindInScene(*type) : nullptr;
    if (!target) return Texts::Get("Console", "notHere");
    try {
        if (arguments.size() != operation->parameters) throw std::invalid_argument("");
        operation->call(*target, arguments);
    } catch (const std::invalid_argument&) {
        return Texts::Get("Console", "wants", {{"what", command->wants.Get()}});
    }
    done = true;
    return Texts::Get("Console", "done");
}

void DevConsoleHelper::Run(const std::string& line) {
    if (line.empty()) return;
    bool done = false;
    const std::string answer = Execute(line, done);
    SceneObject& row = Instantiate(*contentPrefab, &*content);
    row.GetTransform().SetAsFirstSibling();  // where one sees it
    row.GetTransform().Find("Words/Command")->Need<Label>().SetText(line);
    auto& result = row.GetTransform().Find("Words/Result")->Need<Label>();
    result.SetText(answer);
    result.SetColor(Theme::GetColor(done ? "meaning.night.gain" : "meaning.night.loss"));
    inputField->SetText("");
    ShowMatches("");
    ShowDay();
}

void DevConsoleHelper::ShowMatches(const std::string& typed) {
    Transform& list = matches->GetTransform();
    for (int i = list.ChildCount(); i-- > 0;) Destroy(&list.Child(i)->Object());
    const std::string word = typed.substr(0, typed.find(' '));
    int shown = 0;
    for (const ConsoleCommand& command : commands) {
        if (word.empty() || !command.name.starts_with(word) || shown == 5) continue;
        SceneObject& row = Instantiate(*matchPrefab, &list);
        row.GetTransform().Find("Name")->Need<Label>().SetText(command.name);
        row.GetTransform().Find("Arguments")->Need<Label>().SetText(command.wants.Get());
        ++shown;
    }
    matches->SetActive(shown > 0);
}

}  // namespace screens
