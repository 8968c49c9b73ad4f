#pragma once

#include "collection/CarFigures.h"
#include "engine/graphics/Line.h"
#include "engine/graphics/Model.h"
#include "engine/graphics/Sprite.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Label.h"
#include "engine/ui/Surface.h"

namespace collection {

/// What is seen and heard when a card of some rarity is turned.
struct ParticleEffect {
    engine::Ref<engine::Template> turnParticle;
    engine::Ref<engine::Template> shakeparticle;  // while it keeps the player waiting; only the rarest do
    engine::SoundClip audio;

    BOOST_DESCRIBE_CLASS(ParticleEffect, (), (turnParticle, shakeparticle, audio), (), ())
};

/// A toy car on its card, as it comes out of a box: face down, until somebody turns it. What moves it from place to
/// place is the box.
class ToyCarsPack : public engine::Component {
public:
    engine::Ref<core::ProductScriptableObjects> boxData;          // that it comes from
    engine::Ref<core::ProductScriptableObjects> SelectedCarData;  // the car
    bool newPacks = false;                                        // the player had none of these
    bool openPack = false;                                        // was turned, or is being turned

    /// Draws a car from the box: first how rare it is, then which.
    void StartDataInstantiate();
    void SetCardPack(core::ProductScriptableObjects& car);
    /// From now on the player owns it.
    void AddToCollection();

    core::RarityValue Rarity() const { return SelectedCarData->productData.rarityValue; }
    /// The three that are worth holding one's breath for.
    bool IsInLastThree() const { return Rarity() >= core::RarityValue::LEGENDARY; }
    float Price() const;  // dollars on the market, today
    const ParticleEffect& Effect() const { return particleEffects.at(std::size_t(Rarity())); }

    bool IsUnder(const engine::Ray& ray) const;
    /// A light behind it tells who points at it how rare it is.
    void ShowHalo(bool on);
    /// Out of the box at `from`, in the world, to its own place.
    void FlyOut(engine::Vec3 from, float seconds);
    void Tremble(float seconds);
    /// Shows its front after half a second, then what it is worth.
    void TurnOver();
    static constexpr float turningTime = 0.5f;
    /// Makes room for another one that everybody looks at: grows darker, hides its price and stops shining.
    void Dim(bool on);
    void FlyAway(engine::Vec3 to, float delay);
    static constexpr float awayTime = 0.35f;

private:
    void ShowFront();
    void ShowPrice();
    /// At this card, for as long as it burns.
    engine::SceneObject& Light(const engine::Template& effect);

    bool isPriceShown = false;
    engine::Ref<engine::SceneObject> shine;       // since it was turned
    std::vector<ParticleEffect> particleEffects;  // from common to special
    engine::Ref<engine::Transform> body;          // all that turns
    engine::Ref<engine::Model> frame, crown, pack, newUIInfo;
    engine::Ref<engine::Sprite> halo;
    engine::Ref<engine::Trail> tail;
    engine::Ref<CarFigures> figures;
    engine::Ref<engine::Label> pricesValueText;
    engine::Ref<engine::Surface> valueInfoObject;  // the price tag

    BOOST_DESCRIBE_CLASS(ToyCarsPack, (engine::Component), (), (),
                         (particleEffects, body, frame, crown, pack, newUIInfo, halo, tail, figures, pricesValueText,
                          valueInfoObject))
};

}  // namespace collection
