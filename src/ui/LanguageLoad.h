#pragma once

#include "engine/object/Component.h"

namespace ui {

/// Lets the player choose the language from the Dropdown beside it. It is kept by its code, as "PLAYER_LOCALE".
class LanguageLoad : public engine::Component {
public:
    /// For the start of the program: the player's choice, else the language of the desktop, else English.
    static void SetLocale();

protected:
    void WhenCreated() override;

private:
    BOOST_DESCRIBE_CLASS(LanguageLoad, (engine::Component), (), (), ())
};

}  // namespace ui
