#pragma once

#include "engine/data/Asset.h"
#include "engine/sound/SoundClip.h"

namespace core {

/// A piece of music that the shop can play. Its clip knows who made it and what it is called.
struct MusicData {
    engine::SoundClip musicClip;
    std::string musicIcon;  // a picture

    std::string musicOwnerName() const { return musicClip.Artist(); }
    std::string musicName() const { return musicClip.Title(); }

    BOOST_DESCRIBE_CLASS(MusicData, (), (musicClip, musicIcon), (), ())
};

class MusicDataScriptableObject : public engine::Asset {
public:
    std::vector<MusicData> musicList;

    BOOST_DESCRIBE_CLASS(MusicDataScriptableObject, (engine::Asset), (musicList), (), ())
};

}  // namespace core
