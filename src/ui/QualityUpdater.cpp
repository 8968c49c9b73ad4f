#include "ui/QualityUpdater.h"

#include "engine/data/describe.h"
#include "ui/KordavelRunner.h"

namespace ui {

REGISTER_COMPONENT(QualityUpdater)

void QualityUpdater::WhenEnabled() {
    if (auto* runner = KordavelRunner::Instance()) runner->onApplySettings.Add(this, &QualityUpdater::CloseActive);
    CloseActive();
}

void QualityUpdater::WhenDisabled() {
    if (auto* runner = KordavelRunner::Instance()) runner->onApplySettings.RemoveAll(this);
}

void QualityUpdater::CloseActive() {
    const auto* runner = KordavelRunner::Instance();
    if (!runner) return;
    const bool hide = (closeOnLow && runner->IsLow()) || (closeOnMedium && runner->IsMedium());
    for (const auto& object : objects)
        if (object) object->SetActive(!hide);
}

}  // namespace ui
