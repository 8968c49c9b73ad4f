#pragma once

#include "core/Singletons.h"
#include "office/desk/ComputerUISystemManager.h"
#include "office/desk/ScreenShotControls.h"

namespace office {

/// The tablet of the hand wheel. Once it is up in the player's hands its screen is lit and the pointer is there; with
/// its camera on, the player walks about and takes pictures.
class TabletController : public core::pinnacrest::Singleton<TabletController> {
public:
    bool TabletActive() const { return state == State::Up; }
    void ActiveTable();  // up or down, unless it is just moving
    void OpenTablet();
    void CloseTablet();
    void ActiveCamera();
    void CloseCamera();

protected:
    void WhenCreated() override;
    void EachFrame() override;
    void WhenDisabled() override;

private:
    enum class State { Down, Raising, Up };
    void Light();  // has arrived
    void Hold();   // the player stands still, and has the pointer once the screen is lit
    void LetGo();
    void UseCamera();

    State state = State::Down;
    bool activeTakePhotoCamera = false;
    double cameraSince = 0;                       // real time
    engine::Ref<ComputerUISystemManager> screen;  // on the tablet in the hands

    BOOST_DESCRIBE_CLASS(TabletController, (engine::Component), (OpenTablet, CloseTablet), (), ())
};

}  // namespace office
