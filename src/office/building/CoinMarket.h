#pragma once

#include "engine/ui/Label.h"
#include "ui/ComputerWindowTab.h"

namespace office {

/// The coin market, a program of the office's desktop. Nobody trades there; its list has a column for each of the last
/// days.
class CoinMarket : public ui::ComputerWindowTab {
public:
    /// Of the week, 0 to 6; nothing for any other.
    static engine::Phrase GetDaysName(int dayID);

protected:
    void WhenEnabled() override;

private:
    std::vector<engine::Ref<engine::Label>> dayNames;  // yesterday first

    BOOST_DESCRIBE_CLASS(CoinMarket, (ui::ComputerWindowTab), (), (), (dayNames))
};

}  // namespace office
