#pragma once

#include "core/Singletons.h"
#include "engine/input/InputAction.h"
#include "office/handwheel/HandWheelUI.h"
#include "player/Character.h"

namespace office {

/// The ring of tools that are always at hand in the old office: held open by a key, and the tool that the mouse has
/// gone to is taken when the key is let go; without one the hands are free again. It doesn't know what the tools do:
/// each listens here to when it is taken and when it is put away. HandTools puts them into the player's hands.
class HandWheelUI_Input : public core::pinnacrest::Singleton<HandWheelUI_Input> {
public:
    static inline engine::Event<> OnTabletOpenUIButtonSelected;
    static inline engine::Event<> OnGarageControlOpenUIButtonSelected, OnGarageControlClose;
    static inline engine::Event<> OnSpongeOpenUIButtonSelected, OnSpongeClose;
    static inline engine::Event<> OnSprayOpenUIButtonSelected, OnSprayClose;
    static inline engine::Event<> OnPaintBrushOpenUIButtonSelected, OnPaintBrushClose;
    static inline engine::Event<> OnExpressionUIButtonSelected, OnExpressionClose;
    static inline engine::Event<> OnTreasureUIButtonSelected, OnTreasureClose;

    /// What the wheel raises for a tool.
    struct ToolEvents {
        HandTool tool;
        engine::Event<>* taken;
        engine::Event<>* putAway;  // null: it puts itself away
        const char* note;          // for GAFerrow
    };
    static const std::vector<ToolEvents>& Tools();

    /// From where one lies about, without the wheel.
    void PickUp(HandTool tool);
    /// Puts away what is in hand. Whoever waves calls this at the end; the wheel stays shut until then.
    void CloseAll();

protected:
    void WhenEnabled() override;
    void EachFrame() override;
    void WhenDisabled() override;

private:
    bool IsHere(const player::Character& player) const;
    bool IsFree(const player::Character& player) const;
    bool CanOpen() const;
    void ShowUI();
    bool HideUI();   // without a choice; false when it isn't open
    void CloseUI();  // with the one that the mouse has gone to
    void Take(HandTool tool);
    void PutAway();

    engine::Ref<engine::InputAction> m_InteractInput;
    engine::Vec3 size{1};     // metres; where the tools can be used, about this object
    float rayDistance = 3.5;  // metres; how far one reaches with the brush or a wave

    bool isActive = false;
    std::optional<HandTool> inHand;

    BOOST_DESCRIBE_CLASS(HandWheelUI_Input, (engine::Component), (PickUp, CloseAll), (),
                         (m_InteractInput, size, rayDistance))
};

}  // namespace office
