#pragma once

#include "world/people/BodyShape.h"

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace world {

/// Something to wear, or a haircut. docs/people.md explains what it does to the others.
struct Piece {
    std::string name;
    float weight = 1;
    std::string figure;  // "woman", "man", or "" for both
    std::vector<std::string> shapes, clashes, hides;
    std::map<std::string, std::string> wears, recolor;
    bool naturalHair = false;
    std::optional<float> press;
};

struct Category {
    std::string category;
    std::vector<Piece> pieces;  // the first is what is worn when another gives way
};

/// How somebody looks: who they are, and what they would like to wear. What is really seen of that follows from the
/// rules about pieces that don't go together.
struct Look {
    std::string figure;  // "woman" or "man"
    Build build;
    std::map<std::string, engine::Color, std::less<>> colors;
    engine::Color naturalHair;
    std::vector<Piece> chosen;  // one for each category
};

/// Staff in the colours of a shop, each by its name in the theme; an empty one stays as it is. `apron` is also for the
/// vest and the cap.
void WearUniform(Look& look, const std::string& shirt, const std::string& apron);

/// Somebody as they are built: the skeleton, and the parts of the figure: "body", and one for each category.
struct Body {
    std::shared_ptr<const engine::Skeleton> bones;
    std::map<std::string, std::shared_ptr<const engine::FigurePart>> parts;
};

/// A height at which people take things from shelves.
struct ShelfReach {
    std::string trigger;   // of the Animator
    engine::Vec3 palm{0};  // where the hand is when it arrives
    float contact = 0;     // seconds until then
};

/// What keeps faces alive. Times in seconds, each a range to draw from.
struct Life {
    std::array<float, 2> blinkEvery{}, glanceEvery{}, lookEvery{}, lookTime{};
    float blinkTime = 0;
    std::array<float, 2> glanceMove{};  // metres that the eyes slide, sideways and up
    float lookWithin = 0;               // metres; nearer players are looked at now and then
    std::array<float, 2> lookTurn{};    // degrees that the head turns at most, sideways and up
    float lookSpeed = 0;                // degrees a second
};

/// Makes people by the rules of data/people/people.json.
class People {
public:
    /// Read at the first call. Throws when the files can't be used at all.
    static const People& Get();
    static void Check();  // for the data check

    /// The same seed always gives the same person. Colours are dealt like cards: people whose seeds follow each other
    /// never wear the same.
    Look Draw(std::uint32_t seed, const std::string& role = "") const;
    /// False, with a line in the log, when there is no such piece.
    bool Choose(Look& look, const std::string& category, const std::string& piece) const;
    std::size_t SkinCount() const;
    void SetSkin(Look& look, std::size_t index) const;
    /// What is seen of the chosen pieces, one for each category.
    std::vector<Piece> Settle(const Look& look) const;

    Body Build(const Look& look) const;  // takes some milliseconds
    const std::shared_ptr<const engine::Motions>& Movements() const { return motions; }

    const std::vector<Category>& Categories() const;
    std::vector<std::string> Roles() const;
    const std::vector<ShelfReach>& Reaches() const;  // from low to high
    const Life& Alive() const;

private:
    People();

    struct Data;
    std::shared_ptr<const Data> data;
    engine::Skeleton skeleton;
    std::shared_ptr<const engine::Motions> motions;
};

}  // namespace world
