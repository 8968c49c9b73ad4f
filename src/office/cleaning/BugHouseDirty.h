#pragma once

#include "engine/object/Component.h"

#include <vector>

namespace office {

class BugHouseDirty;

/// An insect on its walks about the nest.
class Bug : public engine::Component {
public:
    void BugMove();
    void Die();

private:
    BOOST_DESCRIBE_CLASS(Bug, (engine::Component), (), (), ())
};

/// A nest with insects below it. Spray kills them one after the other; with the tenth the nest is given up.
class BugHouseDirty : public engine::Component {
public:
    static constexpr int enough = 10;

    /// For as long as the spray reaches it. Whoever is nearest to `place` is next, if anybody is near at all.
    void Spray(engine::Vec3 place);
    void StopSpray();

    int BugsLeft() const { return static_cast<int>(bugs.size()); }
    engine::Vec3 GetRandomMovePoint() const;  // in the world

protected:
    void WhenStarted() override;
    void EachFrame() override;

private:
    std::vector<engine::Ref<Bug>>::iterator SelectedBug();
    void ClearParent();

    std::vector<engine::Vec3> bugsPoint;  // where insects go, from here
    float timerBound = 1;                 // seconds of spray for each

    std::vector<engine::Ref<Bug>> bugs;  // alive
    bool triggerActive = false;
    engine::Vec3 sprayedPlace{0};
    float timer = 0;
    int deaCount = 0;

    BOOST_DESCRIBE_CLASS(BugHouseDirty, (engine::Component), (), (), (bugsPoint, timerBound))
};

}  // namespace office
