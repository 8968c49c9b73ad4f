#pragma once

#include <boost/describe/class.hpp>

namespace legacy {

/// How far the player has come in the first tutorial.
struct TutorialData {
    bool tutorialCompleted = false;

    BOOST_DESCRIBE_CLASS(TutorialData, (), (tutorialCompleted), (), ())
};

}  // namespace legacy
