#pragma once

#include "engine/object/Component.h"

namespace decor {

/// On a label that shows the shop's name, on a sign or a billboard. It makes long names smaller.
class OfficeSignLoader : public engine::Component {
public:
    /// The shop has this name from now on.
    static inline engine::Event<std::string> LoadOfficeSignSettingsEvent;

    void UpdateTabelaSettings(std::string tabelaName);

protected:
    void WhenCreated() override;
    void WhenEnabled() override;

private:
    float fontSize = 170, widest = 1080;  // units of its canvas

    BOOST_DESCRIBE_CLASS(OfficeSignLoader, (engine::Component), (UpdateTabelaSettings), (), (fontSize, widest))
};

}  // namespace decor
