#pragma once

#include "engine/data/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"

namespace office {

/// A program of the office's desktop: a tile, and what opens when it is pressed.
struct OfficeProgram {
    std::string id;                          // for code
    engine::TextEntry name;                  // below the tile and over the page
    std::string icon, plate;                 // of the theme
    std::string note;                        // for GAFerrow
    engine::Ref<engine::SceneObject> panel;  // its page; none: it shows something else
    engine::Event<> onOpen;
    bool onComputer = true, onTablet = true;

    BOOST_DESCRIBE_CLASS(OfficeProgram, (), (id, name, icon, plate, note, panel, onOpen, onComputer, onTablet), (), ())
};

/// The desktop of the old office, on its computer and on the hand tablet: tiles, and one page at a time. Whoever shows
/// the screen listens to onClose.
class ComputerUISystemManager : public engine::Component {
public:
    engine::Event<> onClose;   // the cross at its corner
    engine::Event<> onCamera;  // the tablet's camera is wanted

    bool IsComputer() const { return isComputer; }

    void OpenProgram(const std::string& id);
    /// Back to the tiles.
    void CloseAllUI();
    /// From the details of a house to the list that they were opened from, from everything else to the tiles.
    void HomeButtonClicked();
    /// Whether there was something to go back from.
    bool Back();
    void OpenHouse(int houseNo);

    void UpdateWallPaper();

    void Leave() { onClose.Raise(); }
    void OpenCamera() { onCamera.Raise(); }
    /// A photo, or what the tablet's camera sees, over the whole screen; null: no more.
    void ShowPhoto(std::shared_ptr<engine::Image> view);
    void PlayTakePhotoEffect();
    /// The tablet lies down, and the houses of the town rise from it.
    void OpenHologramMap();
    void CloseHologramMap();
    void OpenOfficeCustomizePanel();

protected:
    void WhenStarted() override;
    void WhenEnabled() override;

private:
    void Open(OfficeProgram& program);
    void ShowMoney();
    void UpdateAdressAndPageName(const OfficeProgram* program);  // null: the tiles

    bool isComputer = false;
    std::vector<OfficeProgram> programs;
    engine::Ref<engine::Template> programTile;
    engine::Ref<engine::Transform> homeButtons;
    engine::Ref<engine::SceneObject> webParent, webSiteInfoPanel, homeButton;
    engine::Ref<engine::UiImage> wallPaperImage, pageIcon;
    engine::Ref<engine::Label> pageNameText, moneyText;

    engine::Ref<engine::UiImage> cameraUI, flash;
    engine::Ref<engine::Transform> tapletParent, hologramTransform;  // of the tablet

    engine::Ref<engine::SceneObject> page;  // the one that was opened last
    bool mapIsOpen = false;

    BOOST_DESCRIBE_CLASS(ComputerUISystemManager, (engine::Component),
                         (onClose, onCamera, OpenProgram, CloseAllUI, HomeButtonClicked, Back, Leave, OpenCamera,
                          OpenHologramMap, OpenOfficeCustomizePanel),
                         (),
                         (isComputer, programs, programTile, homeButtons, webParent, webSiteInfoPanel, homeButton,
                          wallPaperImage, pageIcon, pageNameText, moneyText, cameraUI, flash, tapletParent,
                          hologramTransform))
};

}  // namespace office
