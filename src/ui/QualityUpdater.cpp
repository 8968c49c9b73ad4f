#include "ui/QualityUpdater.h"

#include "engine/data/describe.h"
#include "ui/KordavelRunner.h"

namespace ui {

REGISTER_COMPONENT(QualityUpdater)

void QualityUpdater::WhenCreated() {
    KordavelRunner::onApplySettings.AddWhileEnabled(this, &QualityUpdater::CloseActive);
}

void QualityUpdater::WhenEnabled() { CloseActive(); }

void QualityUpdater::CloseActive() {
    const auto* runner = KordavelRunner::Instance();
    if (!runner) return;
    const bool hide = (closeOnLow && runner->IsLow()) || (closeOnMedium && runner->IsMedium());
    for (const auto& object : objects)
        if (object) object->SetActive(!hide);
}

}  // namespace ui
