#pragma once

#include "casino/CasinoTable.h"
#include "casino/roulette/SceneRoulette.h"

namespace casino {

/// The seat at the roulette table.
class RuletIntreact : public CasinoTable {
public:
    engine::Money Owed() const override { return engine::Money(sceneRoulette->GetStake()); }

protected:
    void OnSeated() override {
        CasinoTable::OnSeated();
        sceneRoulette->Open();
    }
    void OnLeft() override {
        sceneRoulette->Leave();
        CasinoTable::OnLeft();
    }

private:
    engine::Ref<SceneRoulette> sceneRoulette;

    BOOST_DESCRIBE_CLASS(RuletIntreact, (CasinoTable), (), (), (sceneRoulette))
};

}  // namespace casino
