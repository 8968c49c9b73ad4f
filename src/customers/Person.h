#pragma once

#include "engine/animation/animation.h"

#include <cstdint>
#include <map>
#include <string>

namespace customers {

/// Somebody in the shop or on the street: builds their body and clothes, keeps their eyes alive and lets them walk as
/// fast as their object is really moved. Stands beside a Figure and an Animator with the machine "people/person".
///
///     SceneObject& guest = Instantiate(*Template::Find("people/customer"));
///     guest.GetComponent<Person>()->Dress(seed);
///
/// The shop's own names steer the machine: IdleID 0..2, Sit, Extend (hold out the money), TakeDown, TakeMid, TakeUp,
/// TakeHigh, Scan, CashierButtonAnim, WinAnimation, LoseAnimation. The methods here do the same in words.
class Person : public engine::Component {
public:
    /// Makes a new person: the same seed gives the same one. Nobody near wears the same colours. `role`: cashier, shelf
    /// stocker, warehouse worker, trader, or "" for anybody.
    void Dress(std::uint32_t seed, const std::string& role = "");
    /// Exchanges one piece, by its category and name in data/people.json: ("hat", "beanie").
    void Wear(const std::string& category, const std::string& piece);
    const std::string& Worn(std::string_view category) const;

    enum class Height { Low, Middle, High, Top };  // of a shelf: 0.36, 1.01, 1.42 and 1.63 m
    /// Takes something from a shelf and puts it into the basket.
    void Reach(Height height);
    /// The same, with the hand going to the very thing.
    void ReachFor(engine::Vec3 point);
    void Sit();
    void SitAndRace();
    void StandUp();
    enum class Load { Nothing, Basket, Box };
    void Carry(Load load);
    void Pay(bool holdOut);  // until it is taken
    void Scan();
    void PressButton();
    void Win();
    void Lose();

    /// Moments of the movements: the hand has closed round the thing; it lets go over the basket; the goods are over
    /// the reader; the button is down.
    engine::Event<> onTaken, onDropped, onScanned, onPressed;

private:
    BOOST_DESCRIBE_CLASS(Person, (engine::Component),
                         (Dress, Wear, Sit, SitAndRace, StandUp, Pay, Scan, PressButton, Win, Lose, onTaken, onDropped,
                          onScanned, onPressed),
                         (), ())
};

}  // namespace customers
