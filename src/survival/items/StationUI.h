#pragma once

#include "player/Interactable.h"
#include "player/PlayerUIBehaviour.h"
#include "survival/items/InventoryInspectManager.h"
#include "ui/PanelUI.h"

#include <typeindex>

namespace survival {

/// What opens beside the backpack when the player uses something; found by the class of that thing.
struct IObjectInspector {
    virtual ~IObjectInspector() = default;
    virtual std::type_index InspectableType() const = 0;
    virtual void Inspect(player::Interactable& thing) = 0;
    virtual void EndInspection() = 0;
};

/// Base of the screens of stations: crates, fires, benches. Nothing else is needed to open one than its place in the
/// column "Left" of ui/camp/inventory, on a template that begins with ui/camp/station:
///
///     class CampfireUI : public StationUI<Campfire> {
///         void Opened() override { m_Cooking->AttachToContainer(Station()->Contents()); }
///         void Closed() override { m_Cooking->DetachFromContainer(); }
///     };
///
/// A thing that holds items is an IExternalContainer besides; a right click then moves items in and out.
template <class Thing>
class StationUI : public player::PlayerUIBehaviour, public IObjectInspector {
public:
    std::type_index InspectableType() const final { return typeid(Thing); }
    void Inspect(player::Interactable& thing) final {
        station = static_cast<Thing*>(&thing);
        Need<ui::PanelUI>().Open();
        Opened();
    }
    void EndInspection() final {
        Need<ui::PanelUI>().Close();
        Closed();
        station = nullptr;
    }

protected:
    /// The one that was used; null while none is open, and when it has been destroyed meanwhile.
    Thing* Station() const { return station; }
    virtual void Opened() = 0;
    virtual void Closed() = 0;

private:
    engine::Ref<Thing> station;

    BOOST_DESCRIBE_CLASS(StationUI, (player::PlayerUIBehaviour), (), (), ())
};

/// Opens the screen of whatever the player uses, among those below it.
class ObjectInspectControllerUI : public player::PlayerUIBehaviour {
public:
    void OnAttachment() override;
    void OnDetachment() override;

private:
    void Inspect(player::Interactable* thing);
    void EndInspection();

    engine::Ref<IObjectInspector> m_ActiveInspector;

    BOOST_DESCRIBE_CLASS(ObjectInspectControllerUI, (player::PlayerUIBehaviour), (), (), ())
};

}  // namespace survival
