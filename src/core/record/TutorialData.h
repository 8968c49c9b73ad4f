#pragma once

#include <boost/describe/class.hpp>

namespace core {

/// How far the player has come in the first tutorial.
struct TutorialData {
    bool tutorialCompleted = false;
    int currentTutorialIndex = 0;

    BOOST_DESCRIBE_CLASS(TutorialData, (), (tutorialCompleted, currentTutorialIndex), (), ())
};

}  // namespace core
