#pragma once

#include "office/displays/ScrollViewContent.h"

namespace ui {
class PanelUI;
}

namespace office {

class HouseBoxSpawner;

/// The board of houses on offer. The player says which of them stand on the table as little houses. Every morning the
/// contract of the one that has stood there longest ends, and another house takes its place.
class HouseAdvertsUI : public ScrollViewContent {
public:
    void Open();
    void Close();

protected:
    void WhenCreated() override;
    void WhenStarted() override;
    void ButtonClick(int templateIndex, int buttonID) override;

private:
    struct House {
        int houseNo = 0, houseModelIndex = 0;
        BOOST_DESCRIBE_CLASS(House, (), (houseNo, houseModelIndex), (), ())
    };
    ScrollViewContentSetting SettingOf(const House& house) const;
    void Refresh();
    void EndOldestContract();

    std::vector<House> houses;
    engine::Ref<HouseBoxSpawner> table;
    engine::Ref<ui::PanelUI> panel;

    BOOST_DESCRIBE_CLASS(HouseAdvertsUI, (ScrollViewContent), (Open, Close), (), (houses, table, panel))
};

}  // namespace office
