#pragma once

#include "engine/time/Routine.h"

#include <functional>

namespace screens {

/// Every way out of a running game. Where something would be lost, it asks first and offers to save. The window's own
/// close button comes here, too.
class LeavingUI : public engine::Component {
public:
    static void ToMenu();
    static void ToDesktop();

protected:
    void WhenCreated() override;

private:
    static void Leave(std::function<void()> go);
    engine::Routine SaveAndGo(std::function<void()> go);
    bool HasSomethingToLose() const;

    static inline engine::Ref<LeavingUI> instance;
    double safeUntil = 0;  // game time of what was saved or loaded last
    double savingFrom = 0;
    bool asks = false;

    BOOST_DESCRIBE_CLASS(LeavingUI, (engine::Component), (), (), ())
};

}  // namespace screens
