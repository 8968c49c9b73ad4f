#pragma once

#include "engine/object/object.h"
#include "ui/Panel.h"

namespace ui {

/// A program of the shop computer. By itself it shows what stands below it in the tree.
class ComputerWindowTab : public ui::Panel {
public:
    void OpenUI() override { Object().SetActive(true); }
    void CloseUI() override { Object().SetActive(false); }

private:
    BOOST_DESCRIBE_CLASS(ComputerWindowTab, (ui::Panel), (), (), ())
};

}  // namespace ui
