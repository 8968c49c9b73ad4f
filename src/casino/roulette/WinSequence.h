#pragma once

#include "engine/data/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/Surface.h"

namespace casino {

/// Shows what number has come: large, and as the newest of the last fifteen.
class WinSequence : public engine::Component {
public:
    static constexpr int historyLength = 15;

    void ShowResult(int result);
    void HideResult();  // while the next spin runs

private:
    engine::Ref<engine::Template> historyPrefab;
    engine::Ref<engine::SceneObject> historyContent;
    engine::Ref<engine::Surface> resultPlate;
    engine::Ref<engine::Label> resultText;

    BOOST_DESCRIBE_CLASS(WinSequence, (engine::Component), (), (),
                         (historyPrefab, historyContent, resultPlate, resultText))
};

}  // namespace casino
