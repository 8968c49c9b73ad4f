#pragma once

#include "engine/object/Component.h"
#include "engine/text/Texts.h"
#include "engine/ui/Label.h"

namespace office {

/// One bin on the ring.
class PieceRing : public engine::Component {
public:
    engine::TextEntry itemName;

    void Select();
    void DeSelect();

private:
    engine::Ref<engine::SceneObject> highlight;

    BOOST_DESCRIBE_CLASS(PieceRing, (engine::Component), (), (), (itemName, highlight))
};

/// Into which bin? Opens over the view and stays until one is chosen, or until Escape.
class RycleRing : public engine::Component {
public:
    engine::Event<int> onChosen;  // the bin, counted from 0

    void Open();
    void Close();
    /// The piece that the pointer has gone to: the first one begins on the right, the others follow to the left. -1 in
    /// the middle.
    int GetActiveElement() const;

protected:
    void WhenCreated() override;
    void EachFrame() override;
    void WhenDisabled() override;

private:
    void HighlightActiveElement(int activeElement);

    std::vector<engine::Ref<PieceRing>> ringPieces;
    engine::Ref<engine::Label> chosenName;
    float middle = 65;  // radius within which nothing is chosen

    int selection = -1;
    bool pointerMoved = false;  // since it opened: a double click on the bin chooses nothing

    BOOST_DESCRIBE_CLASS(RycleRing, (engine::Component), (onChosen), (), (ringPieces, chosenName, middle))
};

}  // namespace office
