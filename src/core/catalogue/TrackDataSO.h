#pragma once

#include "core/catalogue/catalogue.h"
#include "engine/text/Texts.h"

namespace core {

/// A race track that comes in a box.
class TrackDataSO : public engine::Asset {
public:
    std::string specialId;
    engine::TextEntry trackName;

    BOOST_DESCRIBE_CLASS(TrackDataSO, (engine::Asset), (specialId, trackName), (), ())
};

/// All race tracks.
class BaseTrackDataSO : public engine::Asset {
public:
    std::vector<engine::Ref<TrackDataSO>> allTrackDataSO;

    BOOST_DESCRIBE_CLASS(BaseTrackDataSO, (engine::Asset), (allTrackDataSO), (), ())

protected:
    void WhenLoaded() override { core::FillFromFolder(allTrackDataSO, *this); }
};

}  // namespace core
