#pragma once

#include "engine/ui/Graphic.h"

namespace engine {
class Group;
class Label;
}  // namespace engine

namespace world {

class NavigationMap;

/// A round piece of the town map with the player in its middle. The marked place shows on it, or at its edge in the
/// direction where it lies.
class NavigationRadar : public engine::Graphic {
public:
    void Paint(engine::Brush& brush, engine::Vec2 size) const override;

protected:
    void EachFrame() override;

private:
    engine::Ref<NavigationMap> navigationMap;
    engine::Ref<engine::Group> markPanel;  // shown while a place is marked
    engine::Ref<engine::Label> distance;
    float reach = 24;  // metres from the player to the edge

    BOOST_DESCRIBE_CLASS(NavigationRadar, (engine::Graphic), (), (), (navigationMap, markPanel, distance, reach))
};

/// Shows the radar and what belongs to it together with the rest of what lies over the world, as long as the player's
/// record wants them.
class NavigationSystemCanvasController : public engine::Component {
public:
    static NavigationSystemCanvasController* Instance() { return instance; }

    void CloseHUD() { Show(false); }
    void ActiveHUD();

protected:
    void WhenCreated() override;

private:
    void OnGameLoaded();
    void Show(bool visible);

    engine::Ref<engine::Group> radarCanvasGroup;
    engine::Ref<engine::SceneObject> indicatorPanel;
    static inline engine::Ref<NavigationSystemCanvasController> instance;

    BOOST_DESCRIBE_CLASS(NavigationSystemCanvasController, (engine::Component), (CloseHUD, ActiveHUD), (),
                         (radarCanvasGroup, indicatorPanel))
};

}  // namespace world
