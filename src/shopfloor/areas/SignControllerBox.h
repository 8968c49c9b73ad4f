#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"
#include "shopfloor/areas/SignControllerBase.h"

namespace shopfloor {

/// The label of a delivered box: a picture of what is in it, and "12/20". An empty one has none.
class SignControllerBox : public SignControllerBase {
public:
    void SetSign(int placedProductCount, int productSpecialId, PlaceableInteractInfoBase& area) override;

private:
    engine::Ref<engine::Label> countText;
    engine::Ref<engine::UiImage> productPicture;

    BOOST_DESCRIBE_CLASS(SignControllerBox, (SignControllerBase), (), (), (countText, productPicture))
};

}  // namespace shopfloor
