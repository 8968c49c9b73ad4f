#pragma once

#include "core/catalogue/ProductData.h"
#include "engine/time/Tween.h"
#include "player/Seat.h"
#include "shopfloor/furniture/FurnitureInteract.h"
#include "workshop/Paintable.h"

#include <functional>

namespace core {
struct CarPaint;
}

namespace workshop {

class PaintWorkbench;

/// The body of a car on the paint bench, or the card beside it.
class PaintableCar : public Paintable {
public:
    engine::Ref<PaintWorkbench> Bench;
    engine::Ref<core::ProductScriptableObjects> car;

    void Show(core::ProductScriptableObjects& shown);
    /// Shows what there is to paint: the whole car, or the card without its blister.
    void StartPaint();
    void ClosePaint() override;
    bool Turn(engine::Vec2 pixels) override;
    bool IsCar() const override { return true; }
    engine::Picture TakePicture(int size) override;

protected:
    core::CarPaintTextureSaveData& Record() override;
    void WhenRecordChanged() override;
    engine::Picture Kept() override;

private:
    int Id() const;

    bool isCard = false;

    BOOST_DESCRIBE_CLASS(PaintableCar, (Paintable), (), (), (isCard))
};

/// Where toy cars and their cards are painted, one at a time. The player sits down at it and chooses a car.
class PaintWorkbench : public player::SeatAt<shopfloor::FurnitureInteract> {
public:
    engine::Ref<core::ProductScriptableObjects> carProductSO;  // that stands on it

    void OnSelectedCarChanged(core::ProductScriptableObjects& car);
    void StartCarPaint();
    void StartToyCarPackPaint() { Start(*toyCarPackPaintable, *toyCarPackPaintCamParent); }
    /// Painting is over: back to the list of cars.
    virtual void OnPaintSceneClosed();
    void Turn(engine::Vec2 pixels);

protected:
    void WhenStarted() override;
    void OnSeated() override;
    void OnLeft() override;

    engine::Ref<engine::SceneObject> focus;  // blurs what is behind

private:
    void Start(PaintableCar& painted, engine::SceneObject& view);
    void Tilt(float degrees);  // how far one looks down at the car

    engine::Tween turning;
    engine::Ref<engine::SceneObject> carPaintCamParent, toyCarPackPaintCamParent;
    engine::Ref<engine::Transform> turntable;
    engine::Ref<PaintableCar> carPaintable, toyCarPackPaintable;

    BOOST_DESCRIBE_CLASS(PaintWorkbench, (player::SeatAt<shopfloor::FurnitureInteract>), (), (focus),
                         (carPaintCamParent, toyCarPackPaintCamParent, turntable, carPaintable, toyCarPackPaintable))
};

/// A paint bench in a room of its own, to which the computer leads to design a product.
class DesignStudio : public PaintWorkbench {
public:
    /// Straight away, the car or its card; then `whenClosed`.
    void Paint(core::ProductScriptableObjects& car, bool itsCard, std::function<void()> whenClosed);
    void OnPaintSceneClosed() override;

private:
    std::function<void()> comeBack;

    BOOST_DESCRIBE_CLASS(DesignStudio, (PaintWorkbench), (), (), ())
};

}  // namespace workshop
