#pragma once

#include "engine/object/Ref.h"

#include <string>

namespace computer {
struct OrderSaveData;
}

namespace core {

/// An online order as the computer shows it: each row of its list has one of these.
class OnlineOrderSlotDataScriptableObject : public engine::Referable {
public:
    std::string avatarSprite;  // a picture of the customer
    std::string CustomerOrderMessage;
    computer::OrderSaveData* OrderData = nullptr;  // in the controller's list

    /// Fills this with a new order, which the controller keeps from now on.
    void GenerateNewSlot();
    void Load(computer::OrderSaveData& orderSaveData);

    /// Its last day is over.
    bool IsOrderDayFineshed() const;
};

}  // namespace core
