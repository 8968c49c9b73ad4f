#pragma once

#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"

namespace race {

/// What the player asks for a game at tables of one kind.
struct TableSaveData {
    int tableFurnitureSpecialId = 0;
    float playPrice_PlayerEntered = 0;  // dollars

    float AvaragePrice() const;
    bool IsExpensivePrice() const { return playPrice_PlayerEntered >= AvaragePrice() * 1.15f; }
};

}  // namespace race
