#pragma once

#include "engine/object/Ref.h"
#include "engine/ui/Phrase.h"

#include <string>

namespace computer {
struct OrderSaveData;
}

namespace computer {

/// An online order as the computer shows it: each row of its list has one of these.
class OnlineOrderSlotDataScriptableObject : public engine::Referable {
public:
    std::string avatarSprite;  // a picture of the customer
    engine::Phrase CustomerOrderMessage;
    computer::OrderSaveData* OrderData = nullptr;  // in the controller's list

    void Load(computer::OrderSaveData& orderSaveData);
};

}  // namespace computer
