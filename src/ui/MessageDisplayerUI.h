#pragma once

#include "engine/base/math.h"
#include "engine/object/Event.h"

#include <boost/describe/enum.hpp>

#include <string>

namespace ui {

enum class MessageDisplayerColorType { Green, Orange, Red };
BOOST_DESCRIBE_ENUM(MessageDisplayerColorType, Green, Orange, Red)

/// Messages that come and go by themselves: one at a time in the middle, which tells why something didn't work, and a
/// few in the lower corner. Texts are given as they are to be read.
struct MessageDisplayerUI {
    /// With the spam timer, one that comes within half a second of the last is dropped.
    static void ShowMessage_Center(const std::string& text, bool playWarningSound, MessageDisplayerColorType color,
                                   bool useSpamTimer);
    /// Why something can't be done, in red and with the warning sound: Refuse("Computer/handsBusy").
    static void Refuse(const std::string& entry);
    /// For whoever was refused by PlayerDatabase::TryBuy.
    static void ShowNotEnoughMoney();
    /// One that comes within a quarter of a second of the last is dropped, unless `always` is set.
    static void ShowMessage_Left(const std::string& text, engine::Color color = {}, bool always = false);

    // For the screens that show them.
    static inline engine::Event<std::string, MessageDisplayerColorType> onCenterMessage;
    static inline engine::Event<std::string, engine::Color> onLeftMessage;
};

}  // namespace ui
