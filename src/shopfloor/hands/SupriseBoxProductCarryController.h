#pragma once

#include "collection/opening/OpenedBox.h"
#include "engine/object/Event.h"
#include "player/KeyboardUI.h"
#include "shopfloor/hands/ProductCarry.h"
#include "ui/MobileInputListener.h"

namespace shopfloor {

/// Boxes of cars in the hands, which can be opened there: one after the other on the stage for it, or a mega box, out
/// of which come others.
class SupriseBoxProductCarryController : public ProductCarry {
public:
    static inline engine::Event<> SupriseBoxOpenStarted;
    static inline engine::Event<InteractProductsHandler*> SupriseBoxOpenEnd;

    bool boxOpeningStarted = false;
    engine::Ref<collection::OpenedBox> currentCarBox;

    void OpenBoxMethod();
    /// All boxes without a single click. It takes nothing from the boxes of the day.
    void ProgresingOpenBoxs();
    static constexpr int levelForQuickOpening = 30;

    void OnUpdate() override;
    void AddProduct(ProductsInfoBase& product) override;
    void RemoveProduct(ProductsInfoBase& product) override;
    SaveList SaveMembers() override;

protected:
    void WhenCreated() override;

    virtual ui::MobileInputTypes Button() const { return ui::MobileInputTypes::OpenSupriseBox; }
    virtual const char* Prompt() const { return "openSupriseBoxButton"; }
    virtual bool MayOpenOne() const;  // today

private:
    void Touched(ui::MobileInputTypes button);
    engine::Routine OpenBoxes(bool byThemselves);
    engine::Routine UnpackMegaBox();
    bool HasAnotherLike(const ProductsInfoBase& top) const;
    bool CanOpenAll() const;
    void ShowPrompts() const;
    void Stop();
    void UseUp(ProductsInfoBase& box);

    bool isLast = false;  // after this one the player goes on with something else

    BOOST_DESCRIBE_CLASS(SupriseBoxProductCarryController, (ProductCarry), (), (), ())
};

}  // namespace shopfloor
