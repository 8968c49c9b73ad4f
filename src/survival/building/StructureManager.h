#pragma once

#include "core/saves/ISaveableComponent.h"
#include "survival/building/Buildable.h"

namespace survival {

/// A place at a part of a building where others fit: a wall at the edge of a floor, a roof on a wall. Part of that
/// part's template, and turned as what stands there.
class Socket : public engine::Component {
public:
    struct Pose {
        engine::Vec3 position{0};
        engine::Quat rotation = engine::noTurn;
    };
    /// Where that part would stand. None when it doesn't fit here, or something else fills its place already.
    std::optional<Pose> PlaceFor(const Buildable& part) const;

private:
    struct PieceOffset {
        engine::Ref<engine::Template> m_Buildable;
        engine::Vec3 m_PositionOffset{0}, m_RotationOffset{0};  // from the socket, in its own space; degrees
        BOOST_DESCRIBE_CLASS(PieceOffset, (), (m_Buildable, m_PositionOffset, m_RotationOffset), (), ())
    };
    std::vector<PieceOffset> m_PieceOffsets;
    float m_Radius = 0.3f;  // metres; nearer to each other than this, two parts are in the same place

    BOOST_DESCRIBE_CLASS(Socket, (engine::Component), (), (), (m_PieceOffsets, m_Radius))
};

/// A building of several parts, which hang below it. It is made with the first one and goes with the last.
class StructureManager : public engine::Component, public core::ISaveableComponent {
public:
    /// Those that still exist, the oldest first.
    std::vector<engine::Ref<Buildable>> Buildables() const;
    Buildable& AddPart(const Buildable& pattern, engine::Vec3 position, engine::Quat rotation);
    void PlayBuildEffects() const;  // all of it is finished

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;

private:
    engine::SoundClip m_BuildAudio;
    std::vector<engine::Ref<Buildable>> m_Buildables;

    BOOST_DESCRIBE_CLASS(StructureManager, (engine::Component), (), (), (m_BuildAudio))
};

}  // namespace survival
