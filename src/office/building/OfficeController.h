#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/graphics/Model.h"
#include "office/building/OfficeDesignSettings.h"
#include "office/building/SignText.h"

#include <map>

namespace office {

/// Holds the models of the sign, one below the other in the tree, of which one is seen.
class OfficeSign : public engine::Component {
public:
    void Show(int index);

private:
    BOOST_DESCRIBE_CLASS(OfficeSign, (engine::Component), (Show), (), ())
};

/// On a child of outside furniture that is a piece of ground, and follows the office's.
class OfficeOutsideGround : public engine::Component {
    BOOST_DESCRIBE_CLASS(OfficeOutsideGround, (engine::Component), (), (), ())
};

/// The look of the old office, as the player has paid for it: walls, grounds, furniture and the sign over the door. The
/// design screen first shows what it is about to sell, and ShowWorn takes that back.
class OfficeController : public engine::Component, public core::ISaveableComponent {
public:
    /// The sign is being edited, and shows it: its words, their colour, the room between letters and their size, both
    /// as the sliders have them.
    static inline engine::Event<std::string> tabelaNameValueOnUpdate;
    static inline engine::Event<engine::Color> tabelaColorValueOnUpdate;
    static inline engine::Event<float> tabelaTextSpaceValueOnUpdate, tabelaTextSizeValueOnUpdate;
    /// These words, room, colour and size were paid.
    static inline engine::Event<std::string, float, engine::Color, float> tabelaBuyButtonOnClick;

    struct Words {
        std::string text;  // none: the office's own name
        float space = 0, size = 0;
        engine::Color color;
        BOOST_DESCRIBE_CLASS(Words, (), (text, space, size, color), (), ())
    };
    /// What the sign says when nobody edits it.
    const Words& SignWords() const { return words; }

    // Each shows a design of its list, counted from 0.
    void UpdateInsideWall(int index) { Cover("old_office/inside wall", OfficeDesignPart::InsideWall, index); }
    void UpdateInsideGround(int index) { Cover("planks", OfficeDesignPart::InsideGround, index); }
    void UpdateOutsideWall(int index) { Cover("old_office/outside wall", OfficeDesignPart::OutsideWall, index); }
    void UpdateOutsideGround(int index) { Cover("old_office/forecourt", OfficeDesignPart::OutsideGround, index); }
    void UpdateInsideFurnuriteItems(int index);
    void UpdateOutSideFurnuriteItems(int index);
    void Show(OfficeDesignPart part, int index);

    int Worn(OfficeDesignPart part) const;
    bool IsBought(OfficeDesignPart part, int index) const;
    /// The player has it from now on, and the office wears it.
    void Wear(OfficeDesignPart part, int index);
    void ShowWorn();

    SaveList SaveMembers() override { return {words, designs}; }
    void LoadMembers(const SaveList& members) override { members.Read(words, designs); }

protected:
    void WhenCreated() override;
    void WhenStarted() override { ShowWorn(); }

private:
    using Sets = std::vector<engine::Ref<engine::SceneObject>>;
    struct Design {
        int worn = 0;             // IDs
        std::vector<int> bought;  // besides those that cost nothing
        BOOST_DESCRIBE_CLASS(Design, (), (worn, bought), (), ())
    };

    void UpdateTabelaText(std::string text);
    void UpdateTabelaColor(engine::Color color) { tabelaText->SetColor(color); }
    void UpdateTabelaTextSpace(float slider) { tabelaText->SetSpacing(characterSpaceMultiplier * slider); }
    void UpdateTabelaTextSize(float slider) { tabelaText->SetFontSize(tabelaStartTextFontSize + slider); }
    void SaveTabela(std::string text, float space, engine::Color color, float size);

    void Cover(std::string_view slot, OfficeDesignPart part, int index);
    /// Hides the others. Null when this one was made before.
    engine::SceneObject* ShowSet(Sets& sets, OfficeDesignPart part, int index);

    Words words;
    std::map<OfficeDesignPart, Design> designs;

    engine::Ref<SignText> tabelaText;
    engine::Ref<OfficeSign> signModels;
    float characterSpaceMultiplier = 1, tabelaStartTextFontSize = 36;  // units of the sign's canvas
    std::vector<engine::Ref<engine::Model>> officeMesh, outsideGroundMeshes;
    Sets spawnedinsideFurnitureItems, spawnedOutsideFurnitureItems;  // by design; none: not shown yet

    BOOST_DESCRIBE_CLASS(OfficeController, (engine::Component), (), (),
                         (words, tabelaText, signModels, characterSpaceMultiplier, tabelaStartTextFontSize, officeMesh,
                          outsideGroundMeshes, spawnedinsideFurnitureItems, spawnedOutsideFurnitureItems))
};

}  // namespace office
