#pragma once

#include "engine/data/Template.h"
#include "engine/text/Texts.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextField.h"

namespace screens {

/// A word that administrators type, and what it calls: an operation of the first component of a class in the scene.
struct ConsoleCommand {
    std::string name;         // "AddMoney"
    std::string calls;        // "ScriptableSaver.AddMoney"
    engine::TextEntry wants;  // what has to follow it
    std::vector<bool> given;  // is handed over when nothing follows it

    BOOST_DESCRIBE_CLASS(ConsoleCommand, (), (name, calls, wants, given), (), ())
};

/// The console of administrators: F1 opens it, in test builds a button, too. Enter runs what was typed. Everybody
/// else's game destroys it at once. Its commands stand in data/templates/ui/console/console.json.
class DevConsoleHelper : public engine::Component {
public:
    std::vector<ConsoleCommand> commands;

    /// What came of it, in a sentence; `done` tells whether it was.
    std::string Execute(const std::string& line, bool& done);

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    void Show(bool on);
    void Run(const std::string& line);
    void ShowMatches(const std::string& typed);
    void ShowDay();

    engine::Ref<engine::SceneObject> panel, matches;
    engine::Ref<engine::TextField> inputField, dayField;
    engine::Ref<engine::Button> openButton, runButton, setDayButton, nextDayButton, moneyButton, levelButton;
    engine::Ref<engine::Label> dayInfoText;
    engine::Ref<engine::Transform> content;
    engine::Ref<engine::Template> contentPrefab, matchPrefab;

    BOOST_DESCRIBE_CLASS(DevConsoleHelper, (engine::Component), (commands), (),
                         (panel, matches, inputField, dayField, openButton, runButton, setDayButton, nextDayButton,
                          moneyButton, levelButton, dayInfoText, content, contentPrefab, matchPrefab))
};

/// Commands of the console that belong to no other part of the game.
class DevCommands : public engine::Component {
public:
    void Lucky();  // all rarities come out of boxes equally often, or no longer
    void SetTotalDay(int day);
    void AddTotalDayCount();
    void NextLevel();
    void ShowPlayerUI(bool on);
    void ShowLog(bool on);     // F5 does so, too
    void ShowLines(bool on);   // of the world only the edges of its triangles
    void ShowFrames(bool on);  // how long one takes
    void FillAllShelves();

protected:
    void EachFrame() override;

private:
    engine::Ref<engine::Label> log, frames;  // the last lines, over everything
    float frameTime = 0;                     // seconds, smoothed

    BOOST_DESCRIBE_CLASS(DevCommands, (engine::Component),
                         (Lucky, SetTotalDay, AddTotalDayCount, NextLevel, ShowPlayerUI, ShowLog, ShowLines, ShowFrames,
                          FillAllShelves),
                         (), (log, frames))
};

}  // namespace screens
