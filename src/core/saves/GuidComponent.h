#pragma once

#include "core/saves/Guid.h"
#include "engine/object/Component.h"

namespace core {

/// Gives an object an identity that lasts from one run of the game to the next. An object of a scene file has one that
/// follows from its path in the scene, so that renaming or moving it there makes it another object for old saves;
/// "guid": "any name" gives it one that stays. Objects made in play get a new one.
class GuidComponent : public engine::Component {
public:
    bool staticSaveable =
        false;  // belongs to the scene for good: stays without saved data, is never made from a template

    const Guid& GetGuid() const { return guid; }
    /// Takes the identity over from whoever has it.
    void SetGuid(const Guid& newGuid);
    bool IsGuidAssigned() const { return !guid.IsEmpty(); }

protected:
    void WhenCreated() override;
    void WhenDestroyed() override;

private:
    Guid guid;

    BOOST_DESCRIBE_CLASS(GuidComponent, (engine::Component), (staticSaveable), (), (guid))
};

}  // namespace core
