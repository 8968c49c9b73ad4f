#pragma once

#include "casino/AtmUIManager.h"
#include "casino/CasinoTable.h"

namespace casino {

/// The cash machine. Its screen answers who stands before it, and begins with its first page.
class Atm : public CasinoTable {
protected:
    void OnSeated() override {
        CasinoTable::OnSeated();
        bank->Switch(true);
    }
    void OnLeft() override {
        bank->Switch(false);
        CasinoTable::OnLeft();
    }

private:
    engine::Ref<AtmUIManager> bank;

    BOOST_DESCRIBE_CLASS(Atm, (CasinoTable), (), (), (bank))
};

}  // namespace casino
