#pragma once

#include "casino/BlackJackNew.h"
#include "casino/CasinoTable.h"

namespace casino {

/// The seat at the blackjack table.
class BlackJackIntreact : public CasinoTable {
public:
    engine::Money Owed() const override { return engine::Money(game->Owed()); }

protected:
    void WhenCreated() override;

private:
    engine::Ref<BlackJackNew> game;

    BOOST_DESCRIBE_CLASS(BlackJackIntreact, (CasinoTable), (), (), (game))
};

}  // namespace casino
