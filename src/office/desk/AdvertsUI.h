#pragma once

#include "engine/data/Template.h"
#include "engine/time/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "ui/ComputerWindowTab.h"

namespace office {

/// Adverts that the player can pay for, each once.
class AdvertsUI : public ui::ComputerWindowTab {
public:
    static inline engine::Event<> OnAdvertised;

    void AdvertiseButtonClick(int adsIndex);

protected:
    void WhenCreated() override;

private:
    struct AdvertsTemplate {
        engine::Ref<engine::Label> nameText, priceText;
        engine::Ref<engine::Button> advertiseButton;
        BOOST_DESCRIBE_CLASS(AdvertsTemplate, (), (nameText, priceText, advertiseButton), (), ())
    };

    int adsPrice = 0;
    std::vector<AdvertsTemplate> templates;

    BOOST_DESCRIBE_CLASS(AdvertsUI, (ui::ComputerWindowTab), (AdvertiseButtonClick), (), (adsPrice, templates))
};

/// Walks somebody to a place that may move. Needs a NavAgent beside it.
class NavmeshMovementBase : public engine::Component {
public:
    enum class Status { None, Move };

    engine::Event<> OnMoveComplete;

    void MoveToTarget(engine::Transform& target);
    Status GetStatus() const { return status; }

protected:
    void EachFrame() override;

private:
    engine::Ref<engine::Transform> Target;
    Status status = Status::None;

    BOOST_DESCRIBE_CLASS(NavmeshMovementBase, (engine::Component), (OnMoveComplete), (), ())
};

/// Sends somebody to look at the houses for each advert.
class AdvertVisitors : public engine::Component {
protected:
    void WhenCreated() override;

private:
    engine::Routine Visit();

    engine::Ref<engine::Template> visitor;  // with a NavmeshMovementBase
    engine::Ref<engine::Transform> from, to;
    float looksFor = 12;  // seconds

    BOOST_DESCRIBE_CLASS(AdvertVisitors, (engine::Component), (), (), (visitor, from, to, looksFor))
};

}  // namespace office
