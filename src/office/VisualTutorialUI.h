#pragma once

#include "core/Singletons.h"
#include "core/record/TutorialData.h"
#include "engine/ui/Group.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"

namespace office {

/// What a picture tutorial is about: the boot of a car, belongings, houses, the garage, letting, cleaning, loading up.
enum class VisualTutorialType { Bagaj, Esya, Ev, Garaj, EvKiralama, Temizlik, Yukii };
BOOST_DESCRIBE_ENUM(VisualTutorialType, Bagaj, Esya, Ev, Garaj, EvKiralama, Temizlik, Yukii)

/// Two pictures and a sentence on one matter. Closing it marks that matter as read in the player's record.
class VisualTutorialUI : public core::pinnacrest::Singleton<VisualTutorialUI> {
public:
    /// Nothing happens while one is open.
    void OpenUI(VisualTutorialType type);
    /// The same, unless the player has read it in this game.
    void OpenFirstTime(VisualTutorialType type);
    void Close();

private:
    struct Page {
        engine::Ref<engine::Group> canvasGroup;
        engine::Ref<engine::Label> tutorialHeaderText, tutorialText;
        engine::Ref<engine::UiImage> Image1, Image2;
        BOOST_DESCRIBE_CLASS(Page, (), (canvasGroup, tutorialHeaderText, tutorialText, Image1, Image2), (), ())
    };

    Page page;
    std::vector<std::string> tutorialImages;  // two for each matter
    engine::Ref<engine::SceneObject> parent;

    VisualTutorialType visualTutorialType = VisualTutorialType::Bagaj;
    bool isActiveSafe = false;

    BOOST_DESCRIBE_CLASS(VisualTutorialUI, (engine::Component), (OpenUI, Close), (), (page, tutorialImages, parent))
};

}  // namespace office
