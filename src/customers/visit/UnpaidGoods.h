#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/object/object.h"

namespace customers {

/// Customers aren't saved, but what they carry about isn't lost: in the saved game it stands where it was taken from,
/// or where else there is room for it. What has no place any more, as the shelf was filled up meanwhile, counts as
/// sold.
class UnpaidGoods : public engine::Component, public core::ISaveableComponent {
public:
    SaveList SaveMembers() override { return {soldAtSave}; }
    void LoadMembers(const SaveList& members) override { members.Read(soldAtSave); }

protected:
    void WhenCreated() override;

private:
    void GiveBack();
    void TakeMoney();

    engine::Money soldAtSave;

    BOOST_DESCRIBE_CLASS(UnpaidGoods, (engine::Component), (), (), ())
};

}  // namespace customers
