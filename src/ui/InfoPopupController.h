#pragma once

#include "core/Singletons.h"
#include "engine/ui/Label.h"

namespace ui {

/// The one small box that explains what the pointer rests on. Put an InfoPopup on what has something to say.
class InfoPopupController : public core::pinnacrest::Singleton<InfoPopupController> {
public:
    /// Beside the pointer, or above an element; as a whole on the screen, and below them where there is no room above.
    static void ShowInfo(const std::string& message, const engine::Element* under = nullptr);
    static void HideInfo();

protected:
    void EachFrame() override;

private:
    void KeepOnScreen();

    engine::Ref<engine::Element> box;
    engine::Ref<engine::Label> text;
    engine::Vec2 offset{0};  // units from the pointer
    engine::Vec2 place{0};   // that the box would like
    float height = 0;        // of what it stands above

    BOOST_DESCRIBE_CLASS(InfoPopupController, (engine::Component), (), (), (box, text, offset))
};

}  // namespace ui
