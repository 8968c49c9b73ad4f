#pragma once

#include "engine/object/Component.h"
#include "engine/ui/Phrase.h"
#include "engine/ui/Pointer.h"

#include <memory>
#include <optional>
#include <vector>

namespace engine {
class Camera;
class Element;
class Image;
class InputAction;
class Template;
class UiImage;
}  // namespace engine
namespace ui {
class PanelUI;
}

namespace world {

class TownPlace;

/// The town as its camera sees it from above, with the player in it. A click marks a place on the map and in the
/// world, a right click takes the mark away; under the player's own one lies what is announced or suggested.
class NavigationMap : public engine::Component, public engine::PointerTarget {
public:
    /// Shows where the player is.
    void OpenUI();
    void PinPlayerPosition();

    void TakePicture();
    /// Whether the light was ready when the picture was taken; else the town is grey on it.
    bool IsLit() const { return isLit; }
    const std::shared_ptr<engine::Image>& Picture() const { return picture; }  // none before the first was taken
    engine::Vec2 Size() const;                                                 // of the ground that it shows, in metres
    engine::Vec2 ShareOf(engine::Vec3 place) const;  // where it is on the picture, from its lower left corner
    const engine::SceneObject* Mark() const { return target->IsActive() ? &*target : nullptr; }
    /// What the marked place is called; empty for one that the player marked.
    const engine::Phrase& MarkName() const { return markName; }
    /// Something is on there, until whoever says so ends it. The latest one is marked; a place that the player has
    /// marked stays.
    void Announce(const engine::Component& by, engine::Vec3 place, engine::Phrase name);
    void EndAnnouncement(const engine::Component& by);
    /// Where one could go: marked as long as nothing is announced. Null: nowhere.
    void Suggest(const TownPlace* place);

    void PointerPressed(const engine::PointerEvent& e) override;

private:
    void MarkPlace(engine::Vec2 share);
    void NamePlaces();
    void ShowAnnounced();

    struct Announced {
        engine::Vec3 place;
        engine::Phrase name;
        const engine::Component* by = nullptr;
    };
    std::vector<Announced> announced;  // the latest one last
    std::optional<Announced> suggested;
    engine::Phrase markName;
    struct Corner {
        float x = 0, z = 0;  // metres
        BOOST_DESCRIBE_CLASS(Corner, (), (x, z), (), ())
    };

    engine::Ref<engine::Camera> camera;  // switched off; it sees exactly what lies between the corners
    engine::Ref<engine::UiImage> imageNavigationMap;
    engine::Ref<engine::Element> userLocationIndicator, orangeLocationIndicator;
    engine::Ref<engine::SceneObject> target;  // stands in the world at the marked place
    engine::Ref<engine::Template> nameTemplate;
    engine::Ref<engine::Transform> names;  // holds a sign for each TownPlace
    Corner mapBottomLeft, mapUpperRight;
    std::shared_ptr<engine::Image> picture;
    bool isLit = false;

    BOOST_DESCRIBE_CLASS(NavigationMap, (engine::Component), (), (),
                         (camera, imageNavigationMap, userLocationIndicator, orangeLocationIndicator, target,
                          nameTemplate, names, mapBottomLeft, mapUpperRight))
};

/// Opens and closes the map with its key.
class NavigationMapOpenClose : public engine::Component {
public:
    void OpenUI();

protected:
    void WhenCreated() override;

private:
    engine::Ref<engine::InputAction> m_InteractInput;
    engine::Ref<NavigationMap> navigationMap;
    engine::Ref<ui::PanelUI> panel;
    bool isOpen = false;

    BOOST_DESCRIBE_CLASS(NavigationMapOpenClose, (engine::Component), (OpenUI), (),
                         (m_InteractInput, navigationMap, panel))
};

}  // namespace world
