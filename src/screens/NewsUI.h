#pragma once

#include "core/catalogue/NewsDataScriptableObject.h"
#include "engine/data/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/Surface.h"
#include "engine/ui/UiImage.h"
#include "ui/PanelUI.h"

namespace screens {

/// One piece of news: a picture, what kind it is, a headline and, where there is room, a few words.
class NewsUI_Template : public engine::Component {
public:
    void Show(const core::NewsData& news);

private:
    engine::Ref<engine::UiImage> icon;
    engine::Ref<engine::Label> headerText, bodyText, tag;

    BOOST_DESCRIBE_CLASS(NewsUI_Template, (engine::Component), (), (), (icon, headerText, bodyText, tag))
};

/// The news of the main menu: two pieces at the side, all others in the middle.
class NewsUI : public engine::Component {
public:
    void Open();
    void Exit();

protected:
    void WhenStarted() override;

private:
    engine::Ref<core::NewsDataScriptableObject> mewsDataScriptableObject;
    engine::Ref<engine::Template> middleTemplate;
    engine::Ref<engine::SceneObject> content;  // gets the pieces in the middle
    engine::Ref<ui::PanelUI> newsParent;
    engine::Ref<NewsUI_Template> leftFrame1, leftFrame2;

    BOOST_DESCRIBE_CLASS(NewsUI, (engine::Component), (Open, Exit), (),
                         (mewsDataScriptableObject, middleTemplate, content, newsParent, leftFrame1, leftFrame2))
};

}  // namespace screens
