#pragma once

#include "engine/data/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/Surface.h"

namespace casino {

/// Shows what number has come: large, and as the newest of the last fifteen. For two seconds also what it won.
class WinSequence : public engine::Component {
public:
    static constexpr int historyLength = 15;

    void ShowResult(int result, int dollarsWon = 0);
    void HideResult();  // while the next spin runs

private:
    engine::Ref<engine::Template> historyPrefab;
    engine::Ref<engine::SceneObject> historyContent, winPanel;
    engine::Ref<engine::Surface> resultPlate;
    engine::Ref<engine::Label> resultText, winText;

    BOOST_DESCRIBE_CLASS(WinSequence, (engine::Component), (), (),
                         (historyPrefab, historyContent, winPanel, resultPlate, resultText, winText))
};

}  // namespace casino
