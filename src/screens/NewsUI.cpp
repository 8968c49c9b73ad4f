#include "screens/NewsUI.h"

#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"

namespace screens {

using core::NewsType;

REGISTER_COMPONENT(NewsUI_Template)
REGISTER_COMPONENT(NewsUI)

namespace {

void Write(const engine::Ref<engine::Label>& label, const engine::TextEntry& entry) {
    if (label && !entry.IsEmpty()) label->SetEntry(entry.table + "/" + entry.key);
}

}  // namespace

void NewsUI_Template::Show(const core::NewsData& news) {
    if (icon) icon->SetPicture(news.icon);
    Write(headerText, news.headerText);
    Write(bodyText, news.bodyText);
    const bool upcoming = news.newsType == NewsType::Upcoming;
    tag->SetEntry(upcoming ? "News/upcoming" : news.newsType == NewsType::Event ? "News/event" : "News/news");
    tag->SetColor(engine::Theme::GetColor(upcoming ? "meaning.paper.experience" : "meaning.paper.gain"));
}

void NewsUI::WhenStarted() {
    for (const core::NewsData& news : mewsDataScriptableObject->middleNewsList)
        engine::Instantiate(*middleTemplate, &content->GetTransform()).Need<NewsUI_Template>().Show(news);
    leftFrame1->Show(mewsDataScriptableObject->frameBanner1);
    leftFrame2->Show(mewsDataScriptableObject->frameBanner2);
}

void NewsUI::Open() {
    newsParent->Open();
    core::OpenScreens::Open(this, {.back = [this] { Exit(); }});
}

void NewsUI::Exit() {
    newsParent->Close();
    core::OpenScreens::Close(this);
}

}  // namespace screens
