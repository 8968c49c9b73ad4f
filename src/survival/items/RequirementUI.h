#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"

namespace survival {

/// What something takes: a picture and how many. The template ui/camp/need is one.
///
///     Instantiate(*need, &row).Need<RequirementUI>().Display(info.m_Icon, "x3", RequirementUI::ColorOf(hasEnough));
class RequirementUI : public engine::Component {
public:
    void Display(const std::string& icon, engine::Phrase amount, engine::Color textColor) {
        m_Icon->SetPicture(icon);
        m_Amount->SetText(std::move(amount));
        m_Amount->SetColor(textColor);
    }
    static engine::Color ColorOf(bool hasEnough) {
        return engine::Theme::GetColor(hasEnough ? "ink" : "meaning.paper.loss");
    }

private:
    engine::Ref<engine::UiImage> m_Icon;
    engine::Ref<engine::Label> m_Amount;

    BOOST_DESCRIBE_CLASS(RequirementUI, (engine::Component), (), (), (m_Icon, m_Amount))
};

}  // namespace survival
