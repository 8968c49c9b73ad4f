#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/object/Component.h"
#include "engine/object/Layers.h"

#include <optional>

namespace player {

/// On everything that somebody may let go or throw. What comes to rest where nobody gets it, on a roof, on the hills or
/// below the world, is soon back where that was.
class ComesBack : public engine::Component, public core::ISaveableComponent {
public:
    /// From somebody who stands at `place`.
    static void LetGo(engine::SceneObject& thing, engine::Vec3 place);
    /// At once, or beside that where something has been built or put there since. False when there is no such place.
    bool Return();
    /// The nearest place within a few steps where nothing of these layers is; `near` itself when there is none.
    static engine::Vec3 FreePlace(engine::Vec3 near, engine::LayerMask solid = {});

    SaveList SaveMembers() override { return {place}; }
    void LoadMembers(const SaveList& members) override { members.Read(place); }

protected:
    void WhenStarted() override;
    void EachFrame() override;

private:
    bool IsLost() const;

    std::optional<engine::Vec3> place;  // none: the nearest one where one can walk
    double nextLook = 0;                // game time

    BOOST_DESCRIBE_CLASS(ComesBack, (engine::Component), (), (), ())
};

}  // namespace player
