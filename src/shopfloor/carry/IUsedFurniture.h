#pragma once

namespace shopfloor {

/// On furniture or below it: says when that can't be packed, because something or somebody would go with it.
struct IUsedFurniture {
    virtual ~IUsedFurniture() = default;
    virtual bool IsInUse() const = 0;
};

}  // namespace shopfloor
