#pragma once

#include "engine/object/Event.h"

#include <boost/describe/enum.hpp>

#include <string>

namespace ui {

enum class MessageDisplayerColorType { White, Green, Red, Yellow };
BOOST_DESCRIBE_ENUM(MessageDisplayerColorType, White, Green, Red, Yellow)

/// Short messages that come and go by themselves.
struct MessageDisplayerUI {
    /// Raised with each message that is to be shown in the middle; the play view shows it.
    static inline engine::Event<std::string, MessageDisplayerColorType> onCenterMessage;

    /// With the spam timer, a message within half a second of the last one is dropped.
    static void ShowMessage_Center(const std::string& text, bool playWarningSound, MessageDisplayerColorType color,
                                   bool useSpamTimer);
};

}  // namespace ui
