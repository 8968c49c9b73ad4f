#include "customers/checkout/PosMachine.h"

#include "customers/checkout/CashierManager.h"
#include "customers/checkout/CashierPlayer.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/text/digits.h"
#include "engine/time/Tween.h"
#include "player/Player.h"

#include <charconv>

namespace customers {

using namespace engine;

REGISTER_COMPONENT(PosMachine)

void PosMachine::WhenCreated() {
    for (int key = 0; const Ref<Button>& button : keys) {
        button->onClick.Add(this, [this, key] { CallNumberPos(key); });
        ++key;
    }
}

// Up and back

void PosMachine::MoveTo(Transform& parent) {
    Tweens::Stop(GetTransform());
    GetTransform().SetParent(&parent);
    Tween::MoveLocal(GetTransform(), Vec3(0), 0.5f).SetEase(Ease::OutCubic);
    Tween::TurnLocal(GetTransform(), noTurn, 0.5f).SetEase(Ease::OutCubic);
}

void PosMachine::MovePosPosition(double total) {
    posActive = true;
    Input::StartTyping();
    currentInput.clear();
    Show();
    totalText->SetText(FormatNumber(total, "F2"));
    creditCard->SetActive(true);
    posCamera->SetActive(true);
    MoveTo(*posTransfromPosition);
}

void PosMachine::ComeBackMovePosPosition() {
    if (!std::exchange(posActive, false)) return;
    Input::StopTyping();
    currentInput.clear();
    Show();
    totalText->SetText("0.00");
    creditCard->SetActive(false);
    posCamera->SetActive(false);
    MoveTo(*posTransfromStartPosition);
}

void PosMachine::WhenDisabled() {
    if (posActive) Input::StopTyping();
}

// Typing

void PosMachine::CallNumberPos(int key) {
    if (!posActive) return;
    Sound::Play("till/key");
    const auto pointAt = currentInput.find('.');
    if (key == backspace) {
        if (!currentInput.empty()) currentInput.pop_back();
    } else if (key == point) {
        if (pointAt == std::string::npos) currentInput += '.';
    } else if (pointAt == std::string::npos || currentInput.size() <= pointAt + 2) {
        currentInput += static_cast<char>('0' + key);
    }
    Show();
}

void PosMachine::ClearResult() {
    if (posActive) Sound::Play("till/key");
    currentInput.clear();
    Show();
}

void PosMachine::Show() {
    numberText->SetText(currentInput.empty() ? "0.00" : currentInput);
    float& amount = cashierManager->moneyAmount;
    if (currentInput.empty()) amount = 0;
    else std::from_chars(currentInput.data(), currentInput.data() + currentInput.size(), amount);
}

void PosMachine::Approval() {
    const player::Player* player = player::Player::LocalPlayer();
    auto* cashier = player && posActive ? player->GetModule<CashierPlayer>() : nullptr;
    if (!cashier) return;
    cashier->PosCheckOut();
    // A wrong sum is typed anew.
    currentInput.clear();
    Show();
}

void PosMachine::EachFrame() {
    if (posActive) HandleKeyboardInput();
}

void PosMachine::HandleKeyboardInput() {
    const std::vector<Keystroke> typed = Input::Typed();
    for (const Keystroke& stroke : typed) {
        if (stroke.key == Key::Backspace) CallNumberPos(backspace);
        const std::string_view digit = DigitBelow(stroke.text);
        for (const char letter : digit.empty() ? std::string_view(stroke.text) : digit) {
            if (letter >= '0' && letter <= '9') CallNumberPos(letter - '0');
            if (letter == '.' || letter == ',') CallNumberPos(point);
        }
        const bool enter = stroke.key == Key::Enter || stroke.key == Key::KeypadEnter;
        if (enter || stroke.text == " ") return Approval();
    }
}

}  // namespace customers
