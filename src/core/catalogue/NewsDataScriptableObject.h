#pragma once

#include "engine/data/Asset.h"
#include "engine/text/Texts.h"

namespace core {

enum class NewsType { News, Upcoming, Event };
BOOST_DESCRIBE_ENUM(NewsType, News, Upcoming, Event)

/// One piece of news in the main menu.
struct NewsData {
    std::string newsID;
    NewsType newsType = NewsType::News;
    std::string icon;  // a picture
    engine::TextEntry headerText, bodyText;
    std::string dateTime;  // "2025-03-14"

    BOOST_DESCRIBE_CLASS(NewsData, (), (newsID, newsType, icon, headerText, bodyText, dateTime), (), ())
};

class NewsDataScriptableObject : public engine::Asset {
public:
    NewsData frameBanner1, frameBanner2;  // the two at the side
    std::vector<NewsData> middleNewsList;

    BOOST_DESCRIBE_CLASS(NewsDataScriptableObject, (engine::Asset), (frameBanner1, frameBanner2, middleNewsList), (),
                         ())
};

}  // namespace core
