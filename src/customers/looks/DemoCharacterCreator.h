#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/data/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/ColorPicker.h"
#include "engine/ui/PanelMotion.h"
#include "player/Seat.h"
#include "shopfloor/furniture/FurnitureInteract.h"
#include "world/people/Person.h"

namespace customers {

/// What a mirror remembers of who looked into it.
struct MirrorLook {
    std::string figure;                         // "woman" or "man"; "" as long as nobody did
    int seed = 0;                               // whose colours it began with
    int skin = 0, eyes = 0;                     // presets
    std::vector<std::string> pieces;            // one for each category
    std::map<std::string, engine::Color> dyed;  // the colours that were chosen

    BOOST_DESCRIBE_CLASS(MirrorLook, (), (figure, seed, skin, eyes, pieces, dyed), (), ())
};

/// A mirror. Whoever uses it sees themselves, and tries on all that people wear: piece by piece, with skin, eyes and
/// colours, or one of five ready looks.
class DemoCharacterCreator : public player::SeatAt<shopfloor::FurnitureInteract>, public core::ISaveableComponent {
public:
    // A step through what there is, and round again. `category` as in data/people/people.json.
    void IndexUp(const std::string& category) { Step(category, 1); }
    void IndexDown(const std::string& category) { Step(category, -1); }
    void StepSkin(int way);
    void StepEyes(int way);
    /// The colour picker belongs to that category from now on.
    void SetColorPickerObject(const std::string& category);
    void SetColor(engine::Color color);
    void UpdateCharacterView(int index);

    const MirrorLook& GetLook() const { return look; }
    SaveList SaveMembers() override { return {look}; }
    void LoadMembers(const SaveList& members) override { members.Read(look); }

protected:
    void WhenStarted() override;
    void OnSeated() override;
    void OnLeft() override;
    core::ScreenWishes Wishes() const override { return {.freeze = true, .hud = core::Hud::None}; }
    bool CanSit() override;

private:
    void Step(const std::string& category, int way);
    void MakeRows();
    float FreeShare() const;  // of the way from the glass to where one stands
    void Show();

    MirrorLook look;
    engine::Ref<world::Person> character;
    std::string chosenCategory;
    bool hasRows = false;
    std::map<std::string, engine::Ref<engine::Button>> titles;  // of the rows

    engine::Ref<engine::Template> personPrefab, rowPrefab;
    engine::Ref<engine::Transform> standPoint, rows;
    engine::Ref<engine::PanelMotion> panel;
    engine::Ref<engine::ColorPicker> colorPickerControl;
    engine::Ref<engine::Button> closeButton;
    std::vector<engine::Ref<engine::Button>> readyLooks;
    std::vector<engine::Color> eyesPresets;

    BOOST_DESCRIBE_CLASS(DemoCharacterCreator, (player::SeatAt<shopfloor::FurnitureInteract>), (), (),
                         (personPrefab, rowPrefab, standPoint, rows, panel, colorPickerControl, closeButton, readyLooks,
                          eyesPresets))
};

}  // namespace customers
