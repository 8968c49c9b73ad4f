#pragma once

#include "player/PlayerInRoom.h"
#include "player/PlayerUIBehaviour.h"
#include "support/Screen.h"
#include "survival/items/Inventory.h"

namespace survival {

/// The player with an open view of what they carry.
class PlayerWithBackpack : public player::PlayerInRoom {
protected:
    PlayerWithBackpack() {
        engine::SceneObject& screen = engine::CreateObject("Screen");
        screen.AddComponent<engine::Canvas>();
        engine::Instantiate(*engine::Template::Find("ui/camp/inventory"), &screen.GetTransform());
        screen.AddComponent<player::PlayerUIBehavioursManager>().AttachToPlayer(&Me());
        RunFrames(1);
    }

    static ItemReference Id(std::string_view name) { return ItemDatabase::GetItemByName(name).m_Id; }
    static std::shared_ptr<Item> Make(std::string_view name, int count = 1) {
        return std::make_shared<Item>(ItemDatabase::GetItemByName(name), count);
    }
};

}  // namespace survival
