#pragma once

#include "core/catalogue/catalogue.h"
#include "core/catalogue/productEnums.h"
#include "engine/data/Template.h"

namespace core {

struct CarPaint;

/// How a car looks in the hand and on shelves.
struct CarPrefabData {
    engine::Ref<engine::Template> modelPrefab;
    engine::Vec3 scale{1};

    BOOST_DESCRIBE_CLASS(CarPrefabData, (), (modelPrefab, scale), (), ())
};

/// A collectible toy car: what it is called and how it drives. The product that sells it points here.
class CarDataSO : public engine::Asset {
public:
    int specialId = 0;  // its number among the toy cars, and in the collection
    QualityType carType = QualityType::None;
    std::string carName;       // for players see CarName(); none: as the toy car is called
    bool isPaintable = false;  // the player may paint and rename it

    // On the race table; 0..100.
    float originalSpeed = 0, handlingValue = 0, durabilityValue = 0;
    int skillCapacity = 0;  // skill cards that it takes along

    CarPrefabData carPrefabData;
    engine::Ref<engine::Template> raceCarPrefab;     // none given: the one that takes on the look of any car
    engine::Ref<engine::Template> plasticCarObject;  // in its blister

    /// As the player named it, or as it came.
    std::string CarName() const;
    /// On the race track, in metres a second.
    float OriginalFollowerSpeed() const { return originalSpeed * 0.0105f; }

    CarPaint* CarPaintSaveData() const;  // of the running game; null when there is none

    BOOST_DESCRIBE_CLASS(CarDataSO, (engine::Asset),
                         (specialId, carType, carName, isPaintable, originalSpeed, handlingValue, durabilityValue,
                          skillCapacity, carPrefabData, raceCarPrefab, plasticCarObject),
                         (), ())

protected:
    /// What a toy car looks like and is called stands with the toy cars.
    void WhenLoaded() override;
};

class BaseCarDataSO : public engine::Asset {
public:
    std::vector<engine::Ref<CarDataSO>> allCarDataSOList;

    CarDataSO* GetCarData(int specialID) const;  // the first car when there is none of this id

    BOOST_DESCRIBE_CLASS(BaseCarDataSO, (engine::Asset), (allCarDataSOList), (), ())

protected:
    void WhenLoaded() override { FillFromFolder(allCarDataSOList, *this); }
};

}  // namespace core
