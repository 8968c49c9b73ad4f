#pragma once

#include "casino/roulette/BetSpace.h"
#include "engine/data/Template.h"
#include "engine/ui/Element.h"
#include "engine/ui/Label.h"

namespace casino {

/// All places of the roulette cloth. It shows what is pointed at, which numbers that covers, and what lies there.
class Cloth : public engine::Component {
public:
    engine::Event<BetSpace*> onClicked;

    const std::vector<engine::Ref<BetSpace>>& Spaces() const { return spaces; }
    void PointAt(BetSpace* space);  // null: at none
    BetSpace* Pointed() const { return pointed; }
    /// Stays lit until the next spin. -1: none.
    void ShowWinner(int number);
    const engine::Template& PlaceLight() const { return *placeLight; }
    /// Where won chips are swept to.
    engine::Vec3 CollectPosition() const { return sweptTo->Position(); }

protected:
    void WhenCreated() override;
    void LateFrame() override;
    void WhenDisabled() override;

private:
    struct Place {
        BetType type;
        std::vector<int> numbers;
        engine::Vec2 at{0}, size{0};  // x and z of its middle, metres
        BOOST_DESCRIBE_CLASS(Place, (), (type, numbers, at, size), (), ())
    };
    void AddPlaces(const std::vector<Place>& some);
    void RenewLights();

    std::vector<Place> places, zeros;  // those without and those with a zero
    engine::Ref<engine::Template> placeLight;
    engine::Ref<engine::Transform> sweptTo;
    engine::Ref<engine::Element> toolTip;
    engine::Ref<engine::Label> toolTipText;

    std::vector<engine::Ref<BetSpace>> spaces;
    engine::Ref<BetSpace> pointed;
    int winner = -1;

    BOOST_DESCRIBE_CLASS(Cloth, (engine::Component), (), (), (places, zeros, placeLight, sweptTo, toolTip, toolTipText))
};

}  // namespace casino
