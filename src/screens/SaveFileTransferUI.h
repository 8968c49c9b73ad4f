#pragma once

#include "engine/object/Component.h"

namespace engine {
class Button;
}

namespace screens {

/// Offers to bring along the saves of a smaller edition of the game. Switched on, it switches itself off again when
/// there is nothing to bring or when this edition has saves of its own.
class SaveFileTransferUI : public engine::Component {
public:
    static inline bool answered = false;  // it asks once per run of the program

    engine::Ref<engine::Button> importFromDemoButtton, importFromPrologueButtton;

    void LoadUI();
    void ImportFromDemoButtonClicked();
    void ImportFromPrologueButtonClicked();
    void Exit();

protected:
    void WhenEnabled() override { LoadUI(); }

private:
    void CloseAfter(bool allCopied);

    BOOST_DESCRIBE_CLASS(SaveFileTransferUI, (engine::Component),
                         (importFromDemoButtton, importFromPrologueButtton, LoadUI, ImportFromDemoButtonClicked,
                          ImportFromPrologueButtonClicked, Exit),
                         (), ())
};

}  // namespace screens
