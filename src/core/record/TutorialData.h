#pragma once

#include <boost/describe/class.hpp>

namespace core {

/// How far the player has come in the first tutorial, and which picture tutorials they have read.
struct TutorialData {
    bool tutorialCompleted = false;
    int currentTutorialIndex = 0;

    bool bagajVisualTutorialCompleted = false, esyaVisualTutorialCompleted = false, evVisualTutorialCompleted = false,
         garajVisualTutorialCompleted = false, evKiralamaVisualTutorialCompleted = false,
         temizlikVisualTutorialCompleted = false, yukiiVisualTutorialCompleted = false;

    BOOST_DESCRIBE_CLASS(TutorialData, (),
                         (tutorialCompleted, currentTutorialIndex, bagajVisualTutorialCompleted,
                          esyaVisualTutorialCompleted, evVisualTutorialCompleted, garajVisualTutorialCompleted,
                          evKiralamaVisualTutorialCompleted, temizlikVisualTutorialCompleted,
                          yukiiVisualTutorialCompleted),
                         (), ())
};

}  // namespace core
