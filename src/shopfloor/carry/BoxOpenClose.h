#pragma once

#include "engine/animation/ClipPlayer.h"
#include "shopfloor/carry/Openable.h"

namespace shopfloor {

/// The lid of a delivered box. Its player has the clips "Open" and "Close".
class BoxOpenClose : public Openable {
public:
    void Open(bool isPlayer) override;
    void Close(bool isPlayer) override;
    void OnGameLoad() override;

private:
    void Play(const char* clip) const;

    engine::Ref<engine::ClipPlayer> animations;

    BOOST_DESCRIBE_CLASS(BoxOpenClose, (Openable), (), (), (animations))
};

}  // namespace shopfloor
