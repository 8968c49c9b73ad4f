#include "collection/opening/OpenedBox.h"

#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"
#include "engine/ui/Interface.h"

namespace collection {

using namespace engine;

void OpenedBox::OpenBox(const Transform& inHand) {
    StartDataIns();
    Stage().PutBefore(GetTransform(), inHand);
    Panel().Clear();
    Panel().closeButton->Object().SetActive(true);
    StartRoutine(Come());
}

void OpenedBox::EachFrame() { clicked = Input::WentDown(Key::Mouse0) && !Interface::HasPointer(); }

Routine OpenedBox::Come() {
    constexpr float seconds = 0.42f;
    Transform& place = GetTransform();
    Tween::MoveLocal(place, Vec3(0), seconds).SetEase(Ease::OutSine);
    Tween::Scale(place, 1, seconds).SetEase(Ease::OutSine);
    Tween::TurnFullyLocal(place, {0, 270, 0}, seconds).SetFrom(Vec3(0, -90, 0)).SetEase(Ease::OutSine);
    co_await Seconds{seconds};

    state = State::Shut;
    if (progressingOpenChoose) {
        co_await Seconds{0.9f};
    } else {
        RoutineRef trembling = StartRoutine(Tremble());
        Panel().ShowHint("clickBox");
        const auto isClicked = [this] { return clicked; };
        co_await Until(isClicked);
        trembling.Stop();
        Panel().ShowHint("");
        Tweens::Finish(place);
    }
    co_await Opening();
    state = State::Gone;
    World::Get().Destroy(&Object(), 0.1f);
}

Routine OpenedBox::Tremble() {
    while (true) {
        Sound::Play("card/shake");
        if (!Theme::calm) Tween::ShakeRotation(GetTransform(), {0, 0, 5}, 0.6f);
        co_await Seconds{2.5f};
    }
}

void OpenedBox::CloseBoxOpening() {
    if (state == State::Finished) state = State::Leaving;
    if (IsOpen()) return;
    StopAllRoutines();
    Tweens::Stop(Object());
    constexpr float seconds = 0.2f;
    Tween::MoveLocal(GetTransform(), {0.2f, -0.3f, 0}, seconds).SetEase(Ease::Linear);
    Tween::Scale(GetTransform(), 0, seconds).SetEase(Ease::Linear).WhenDone(this, [this] { Destroy(&Object()); });
}

}  // namespace collection
