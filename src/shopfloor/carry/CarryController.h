#pragma once

#include "core/input/InputManager.h"
#include "engine/sound/SoundClip.h"
#include "shopfloor/carry/CarryControllerBase.h"
#include "ui/MobileInputListener.h"

namespace shopfloor {

/// The player's arms: what is held can be thrown, put down, opened and sold. One of the player's modules.
class CarryController : public CarryControllerBase {
public:
    static inline engine::Event<Carryable*> OnCarry;
    static inline engine::Event<> OnCaryEnd;
    static inline engine::Event<Carryable*> OnSellStatusChanged;  // while it is held
    static inline engine::Event<> OnOpenBox, OnCloseBox;
    static inline double lastFurnitureSellTime = 0;  // the earliest time of the next sale of a package

    /// Of what is held; Normal with empty arms.
    core::PlayerActionType CurrentCarryObjectType() const;

    void CarryObject(Carryable& thing) override;
    void ThrowCarryObject() override;
    void StopCarry() override;
    void OpenClose() override;
    void StartPlaceable();  // puts it down by way of build mode
    void SellQuestion();
    void SellCarryObject();

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    void Touched(ui::MobileInputTypes button);
    void EndCarry();
    void ShowPrompts();

    double F_ButtonLastDowntime = 0;  // game time of the last key that counted
    engine::SoundClip throwSound;

    BOOST_DESCRIBE_CLASS(CarryController, (CarryControllerBase), (), (), (throwSound))
};

}  // namespace shopfloor
