#pragma once

#include "core/catalogue/WorkerData.h"
#include "engine/data/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"
#include "ui/ComputerWindowTab.h"

namespace customers {
struct Uniform;
}

namespace computer {

/// Somebody in the uniform of their kind of work.
class WorkerUniformSlot : public engine::Component {
public:
    core::WorkerType work = core::WorkerType::CashierWorker;
    bool isMan = false;
    std::string person;  // the picture of one who wears it

    engine::Ref<engine::Button> button;
    engine::Ref<engine::UiImage> portrait;
    engine::Ref<engine::SceneObject> chosen;

    customers::Uniform& Uniform() const;

private:
    BOOST_DESCRIBE_CLASS(WorkerUniformSlot, (engine::Component), (work, isMan, person, button, portrait, chosen), (),
                         ())
};

/// The page of the staff program for uniforms: who, and in which colours. Whoever works wears them at once.
class WorkerUniformDesignUI : public ui::ComputerWindowTab {
public:
    void OpenUI() override;

protected:
    void WhenCreated() override;

private:
    void AddColors(engine::Transform& list, std::string customers::Uniform::*part);
    void Select(WorkerUniformSlot& slot);
    void UpdateUI();

    struct Swatch {
        engine::Ref<engine::Button> button;
        std::string customers::Uniform::*part;
        std::string color;
    };
    std::vector<Swatch> swatches;
    std::vector<engine::Ref<WorkerUniformSlot>> slots;
    engine::Ref<WorkerUniformSlot> selected;
    engine::Ref<engine::Template> swatch;
    engine::Ref<engine::Transform> shirts, aprons;

    BOOST_DESCRIBE_CLASS(WorkerUniformDesignUI, (ui::ComputerWindowTab), (), (), (slots, swatch, shirts, aprons))
};

}  // namespace computer
