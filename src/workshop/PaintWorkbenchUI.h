#pragma once

#include "core/Singletons.h"
#include "engine/ui/ui.h"
#include "workshop/PaintWorkbench.h"

namespace workshop {

/// A car in the list.
class PaintWorkbenchUICar : public engine::Component {
public:
    engine::Ref<core::ProductScriptableObjects> car;
    engine::Ref<engine::Button> button;

    void Refresh(bool isPicked);
    int Owned() const;

private:
    engine::Ref<engine::UiImage> icon;
    engine::Ref<engine::Label> name, count;
    engine::Ref<engine::SceneObject> picked, painted, notOwned;

    BOOST_DESCRIBE_CLASS(PaintWorkbenchUICar, (engine::Component), (button), (),
                         (icon, name, count, picked, painted, notOwned))
};

/// The screen of the paint bench: which car stands on it, and what is to be done with it.
class PaintWorkbenchUI : public core::pinnacrest::Singleton<PaintWorkbenchUI> {
public:
    void OpenUI(PaintWorkbench& bench);
    void CloseUI();

    // Its buttons.
    void PaintCar();
    void PaintToyCarPack();
    void ChangeName();
    void Exit();

protected:
    void WhenCreated() override;

private:
    void ListTemplates();
    void Select(PaintWorkbenchUICar& row);
    /// Whether the chosen car can be painted; tells the player when it can't.
    bool IsOwned() const;

    engine::Ref<PaintWorkbench> paintWorkbench;  // in use
    engine::Ref<PaintWorkbenchUICar> LastPickedTemplate;
    std::vector<engine::Ref<PaintWorkbenchUICar>> templates;

    engine::Ref<engine::SceneObject> parent;
    engine::Ref<engine::Template> templatePrefab;
    engine::Ref<engine::Transform> content;
    engine::Ref<engine::Label> carName;

    BOOST_DESCRIBE_CLASS(PaintWorkbenchUI, (engine::Component), (PaintCar, PaintToyCarPack, ChangeName, Exit), (),
                         (parent, templatePrefab, content, carName))
};

}  // namespace workshop
