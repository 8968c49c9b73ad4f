#pragma once

#include "player/Character.h"
#include "player/characterModules.h"
#include "survival/items/ItemContainer.h"

namespace survival {

enum class InventoryInspectState { None = 0, Default = 1, External = 2, Everything = 3 };
BOOST_DESCRIBE_ENUM(InventoryInspectState, None, Default, External, Everything)

/// A thing whose contents are shown beside the player's own: a crate, a fire.
struct IExternalContainer {
    virtual ~IExternalContainer() = default;
    virtual ItemContainer* Contents() = 0;
};

/// Holds the player still while they look into their pockets, alone or beside a container of something else. Screens
/// show what is in there when it tells them to.
class InventoryInspectManager : public player::CharacterBehaviour, public player::IInventoryInspectManager {
public:
    engine::Event<InventoryInspectState> onInspectStarted;
    engine::Event<> onInspectEnded;

    InventoryInspectState InspectState() const { return m_InspectState; }
    IExternalContainer* ExternalContainer() const { return m_ExternalContainer; }

    /// Refused under an open screen, such as the shop's computer; right after the last time; and as long as no screen
    /// listens that would show anything.
    bool TryInspect(InventoryInspectState inspectState, IExternalContainer* container);

    bool IsInspecting() const override { return m_InspectState != InventoryInspectState::None; }
    bool TryInspect() override { return TryInspect(InventoryInspectState::Default, nullptr); }
    bool TryStopInspecting(bool force) override;

protected:
    void WhenDisabled() override { TryStopInspecting(true); }

private:
    float m_ToggleThreshold = 0.35f;  // seconds between opening and closing
    double m_NextAllowedToggleTime = 0;
    InventoryInspectState m_InspectState = InventoryInspectState::None;
    engine::Ref<IExternalContainer> m_ExternalContainer;

    BOOST_DESCRIBE_CLASS(InventoryInspectManager, (player::CharacterBehaviour), (onInspectStarted, onInspectEnded), (),
                         (m_ToggleThreshold))
};

}  // namespace survival
