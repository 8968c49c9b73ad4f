#pragma once

#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "ui/PanelUI.h"

namespace decor {

class OfficeSignLoader;

/// Keeps the shop's name.
class OfficeSignCustomizeController : public core::pinnacrest::Singleton<OfficeSignCustomizeController>,
                                      public core::ISaveableComponent {
public:
    std::string tabelaName;

    /// All signs show the new one.
    void SetTabelaName(std::string name);
    bool HasOwnName() const { return tabelaName != firstName; }

    SaveList SaveMembers() override { return {tabelaName}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;

private:
    std::string firstName;  // of a new game

    BOOST_DESCRIBE_CLASS(OfficeSignCustomizeController, (engine::Component), (tabelaName), (), ())
};

/// Lets the player name the shop, with a view of the sign over its door, which follows each letter.
///
///     World::Get().FindFirst<OfficeSignCustomizeUI>()->ActiveCustomize([this] { ComeBack(); });
class OfficeSignCustomizeUI : public engine::Component {
public:
    void ActiveCustomize(std::function<void()> whenClosed);
    void CloseCustomize();  // what was typed and not confirmed is forgotten

protected:
    void WhenCreated() override;

private:
    void BuyButtonClicked();

    std::function<void()> comeBack;
    engine::Ref<ui::PanelUI> panel;
    engine::Ref<engine::TextField> inputField;
    engine::Ref<engine::Button> approveButton, closeButton;
    engine::Ref<OfficeSignLoader> sign;
    engine::Ref<engine::SceneObject> vCam;

    BOOST_DESCRIBE_CLASS(OfficeSignCustomizeUI, (engine::Component), (), (),
                         (panel, inputField, approveButton, closeButton, sign, vCam))
};

}  // namespace decor
