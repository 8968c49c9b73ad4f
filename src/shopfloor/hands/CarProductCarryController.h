#pragma once

#include "engine/object/Event.h"
#include "shopfloor/hands/ProductCarry.h"
#include "ui/MobileInputListener.h"

namespace shopfloor {

/// Toy cars in the hands: one can be held up and turned before the eyes, or put into the collection.
class CarProductCarryController : public ProductCarry {
public:
    static inline engine::Event<> CarInspectStarted, CarInspectEnd;

    bool RotateModeActive = false;  // a car is held up
    void RotateModeActiveDisable();
    /// The front one.
    void SendToCollection();

    void OnUpdate() override;
    void AddProduct(ProductsInfoBase& product) override;

protected:
    void WhenCreated() override;
    void Emptied() override;

private:
    void Touched(ui::MobileInputTypes button);
    void TurnCar();
    static void ShowPrompts(bool on);

    static constexpr float heldAt = 200;                    // degrees to the side: half from before
    float currentRotationX = heldAt, currentRotationY = 0;  // degrees to the side, and up
    engine::Vec3 inspectPlace{0};                           // where this object is while a car is held up
    engine::Vec3 restPlace{0};

    BOOST_DESCRIBE_CLASS(CarProductCarryController, (ProductCarry), (), (), (inspectPlace))
};

}  // namespace shopfloor
