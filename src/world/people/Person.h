#pragma once

#include "engine/object/Component.h"
#include "world/people/People.h"

#include <cstdint>
#include <string>

namespace engine {
class Animator;
}

namespace world {

/// Somebody in the shop or on the street: builds their body and clothes, keeps their eyes alive and lets them walk as
/// fast as their object is really moved. Stands beside a Figure and an Animator with the machine "people/person".
///
///     SceneObject& guest = Instantiate(*Template::Find("people/person"), place, turn);
///     guest.GetComponent<Person>()->Carry(Person::Load::Basket);
///
/// Game code may as well set the Animator's parameters by their names in data/assets/people/movements.json: Sit,
/// Extend, TakeMid, Scan, WinAnimation. The methods here do the same in words.
class Person : public engine::Component {
public:
    /// Makes somebody new: the same seed gives the same person. `role` is one of data/people/people.json, such as
    /// "cashier", or "" for anybody.
    void Dress(std::uint32_t seed, const std::string& role = "");
    /// The seed that follows, so that nobody near wears the same colours. Those who come next are built ahead.
    static std::uint32_t NextSeed();
    /// Builds somebody beside the game, so that Dress costs no time when they appear, half a second later or more.
    static void Prepare(std::uint32_t seed, const std::string& role = "");
    /// Exchanges one piece, by its category and name: ("hat", "beanie").
    void Wear(const std::string& category, const std::string& piece);
    /// What is seen of a category: another piece may hide or replace the chosen one.
    std::string Worn(const std::string& category) const;
    const Look& GetLook() const { return look; }
    void SetLook(Look newLook);
    /// The name of a picture of them, for screens.
    std::string Portrait() const;

    enum class Height { Low, Middle, High, Top };  // of a shelf: 0.36, 1.01, 1.42 and 1.63 m
    /// Takes something from a shelf and drops it into the basket.
    void Reach(Height height);
    /// The same, with the hand going to the very thing.
    void ReachFor(engine::Vec3 point);
    void Sit(bool racing = false);
    void StandUp();
    enum class Load { Nothing, Basket, Box };
    void Carry(Load load);
    void Pay(bool holdOut);  // until it is called with false
    void Scan();
    void PressButton();
    void Win();
    void Lose();

    /// Moments of these movements: the hand has closed round the thing; it lets go over the basket; the goods cross the
    /// reader; the button is down.
    engine::Event<> onTaken, onDropped, onScanned, onPressed;

protected:
    void WhenCreated() override;
    void WhenEnabled() override;
    void EachFrame() override;
    void LateFrame() override;

private:
    void PutOn(Body made);
    void MatchSteps();
    void StretchArm();
    void Blink();
    void Glance();
    void LookAtPlayer();
    bool IsBusy();
    engine::Animator& Machine();

    void HandCloses() { onTaken.Raise(); }
    void HandOpens() { onDropped.Raise(); }
    void GoodsCrossReader() { onScanned.Raise(); }
    void ButtonIsDown() { onPressed.Raise(); }

    int seed = -1;  // none: whoever comes next
    std::string role;

    Look look;
    engine::Ref<engine::Figure> figure;
    engine::Ref<engine::Animator> animator;
    engine::Vec3 lastPlace{0};
    float pace = 0;  // metres a second, smoothed
    int head = 0, eyes = 0, hand = 0;

    Load carried = Load::Nothing;
    bool changesLoad = false;
    engine::Vec3 goal{0};  // of the stretched arm
    float reaching = -1;   // seconds since it began; below 0: it doesn't
    float contact = 0;     // seconds from there until the hand arrives

    float untilBlink = 1, untilGlance = 1, untilLook = 2;  // seconds; the last below 0 while looking
    engine::Vec2 glance{0}, glanceGoal{0};
    float lookFor = 0;         // seconds that a look at the player goes on
    engine::Vec2 headTurn{0};  // degrees, sideways and up, on top of the motion

    BOOST_DESCRIBE_CLASS(Person, (engine::Component),
                         (Dress, Wear, StandUp, Pay, Scan, PressButton, Win, Lose, onTaken, onDropped, onScanned,
                          onPressed),
                         (), (HandCloses, HandOpens, GoodsCrossReader, ButtonIsDown, seed, role))
};

}  // namespace world
