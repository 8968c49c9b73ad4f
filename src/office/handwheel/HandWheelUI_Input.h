#pragma once

#include "engine/object/Event.h"

namespace office {

/// For what can close the hand wheel's tools without knowing the wheel.
struct IHandWheelInputUI {
    virtual ~IHandWheelInputUI() = default;
    virtual void CloseAll() = 0;
};

/// The ring of tools that are always at hand in the old office. It doesn't know what they do: each tool listens here to
/// when it is taken and when it is put away.
class HandWheelUI_Input {
public:
    static inline engine::Event<> OnTabletOpenUIButtonSelected;
    static inline engine::Event<> OnGarageControlOpenUIButtonSelected, OnGarageControlClose;
    static inline engine::Event<> OnSpongeOpenUIButtonSelected, OnSpongeClose;
    static inline engine::Event<> OnSprayOpenUIButtonSelected, OnSprayClose;
    static inline engine::Event<> OnPaintBrushOpenUIButtonSelected, OnPaintBrushClose;
    static inline engine::Event<> OnExpressionUIButtonSelected, OnExpressionClose;
    static inline engine::Event<> OnTreasureUIButtonSelected, OnTreasureClose;
};

}  // namespace office
