#pragma once

#include "engine/storage/SaveList.h"

namespace core {

/// A component whose state is part of a saved game. It must be registered, and sit on or below an object that carries a
/// SaveableObject.
///
///     SaveList SaveMembers() override { return {isOpen, itemCount}; }
///     void LoadMembers(const SaveList& members) override { members.Read(isOpen, itemCount); }
class ISaveableComponent {
public:
    using SaveList = engine::SaveList;

    virtual ~ISaveableComponent() = default;
    virtual SaveList SaveMembers() = 0;
    /// Gets back what SaveMembers gave, before the game-loaded event. What it throws costs this component alone.
    virtual void LoadMembers(const SaveList& members) = 0;
    /// Whether a game can't be played without it, as without the player's record: when it can't be read, the game isn't
    /// loaded.
    virtual bool IsVital() const { return false; }
};

/// Marks managers.
class ISaveableManager {
public:
    virtual ~ISaveableManager() = default;
};

}  // namespace core
