#pragma once

namespace shopfloor {

/// Beside a piece of furniture: hears when the player aims at it, and no longer does.
struct IAimedAt {
    virtual ~IAimedAt() = default;
    virtual void OnHoverStart() = 0;
    virtual void OnHoverEnd() = 0;
};

}  // namespace shopfloor
