/*
 * Ties the tool key to the wheel and tracks the one tool in hand. Pressing the key shows the wheel
 * if the local player may use it; letting go hides it and takes the tool of the picked slot, or
 * frees the hands if none was picked. What to raise for a tool comes from one table, and inHand
 * remembers whose putAway event is still owed.
 */
#include "office/handwheel/HandWheelUI_Input.h"

#include "core/GAFerrow.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "office/VisualTutorialUI.h"
#include "player/InteractionHandler.h"
#include "player/KeyboardUI.h"
#include "player/Player.h"
#include "player/PlayerPauseHandler.h"

namespace office {

using namespace engine;
using core::OpenScreens;
using player::Player;

REGISTER_COMPONENT(HandWheelUI_Input)

const std::vector<HandWheelUI_Input::ToolEvents>& HandWheelUI_Input::Tools() {
    using enum HandTool;
    static const std::vector<ToolEvents> tools = {
        {Tablet, &OnTabletOpenUIButtonSelected, nullptr, "HandWheelTabletOpen"},
        {Sponge, &OnSpongeOpenUIButtonSelected, &OnSpongeClose, "HandWheelSpongeOpen"},
        {GarageControl, &OnGarageControlOpenUIButtonSelected, &OnGarageControlClose, "GarageControlOpenClicked"},
        {Spray, &OnSprayOpenUIButtonSelected, &OnSprayClose, "HandWheelSprayOpen"},
        {PaintBrush, &OnPaintBrushOpenUIButtonSelected, &OnPaintBrushClose, "HandWheelPaintBrushOpen"},
        {Expression, &OnExpressionUIButtonSelected, &OnExpressionClose, "HandWheelExpressionOpen"},
        {Treasure, &OnTreasureUIButtonSelected, &OnTreasureClose, "HandWheelTreasuewOpen"},
    };
    return tools;
}

// Each HandTool needs a row in Tools(), since the found iterator is dereferenced as it is.
static const HandWheelUI_Input::ToolEvents& EventsOf(HandTool tool) {
    return *std::ranges::find(HandWheelUI_Input::Tools(), tool, &HandWheelUI_Input::ToolEvents::tool);
}

void HandWheelUI_Input::WhenEnabled() {
    m_InteractInput->started.Add(this, [this](InputAction*) {
        if (CanOpen()) ShowUI();
    });
    m_InteractInput->cancelled.Add(this, [this](InputAction*) { CloseUI(); });
}

void HandWheelUI_Input::WhenDisabled() {
    m_InteractInput->started.RemoveAll(this);
    m_InteractInput->cancelled.RemoveAll(this);
    HideUI();
    PutAway();
    player::KeyboardUI::Hide("handWheel");
}

void HandWheelUI_Input::EachFrame() {
    player::KeyboardUI::Show("handWheel", CanOpen());
    const Player* me = Player::LocalPlayer();
    // A missing player counts as one who has left.
    if (inHand && (!me || !IsHere(*me))) CloseAll();  // the tools stay here
}

bool HandWheelUI_Input::IsHere(const player::Character& player) const {
    // Measured along this object's own axes, so the box turns with it. abs folds both halves into
    // one: with size.x = 4, a player at local x = -1.5 gives 1.5 <= 2 and is inside.
    const Vec3 way = glm::abs(GetTransform().PointToLocal(player.GetTransform().Position()));
    return way.x <= size.x / 2 && way.y <= size.y / 2 && way.z <= size.z / 2;
}

bool HandWheelUI_Input::IsFree(const player::Character& player) const {
    const auto* input = core::InputManager::Instance();
    const auto* pause = player.GetModule<player::PlayerPauseHandler>();
    // A wave in hand blocks both the wheel and PickUp until inHand is emptied.
    return input && pause && !pause->StopPauseHandler && inHand != HandTool::Expression && !OpenScreens::Any() &&
           input->CurrentPlayerActionType == core::PlayerActionType::Normal && !input->GamePaused && IsHere(player);
}

bool HandWheelUI_Input::CanOpen() const {
    const Player* me = Player::LocalPlayer();
    return me && !me->IsHaveRycle && IsFree(*me);
}

void HandWheelUI_Input::ShowUI() {
    isActive = true;
    OpenScreens::Open(this, {.hud = core::Hud::TopBar, .back = [this] { HideUI(); }});
    Player::Module<player::PlayerPauseHandler>()->RegisterLocker(this, {.BlurBackground = true});
    Need<HandWheelUI>().Open();
    core::GAFerrow::SendEvent("HandWheelOpen");
}

bool HandWheelUI_Input::HideUI() {
    // The flag is cleared first, so a second call does nothing. If back has shut the wheel while
    // the key is still held, CloseUI gets false here and takes no tool.
    if (!std::exchange(isActive, false)) return false;
    Need<HandWheelUI>().Close();
    if (const Player* me = Player::LocalPlayer()) me->GetModule<player::PlayerPauseHandler>()->UnregisterLocker(this);
    OpenScreens::Close(this);
    return true;
}

void HandWheelUI_Input::CloseUI() {
    if (!HideUI()) return;
    // The tool already in hand isn't taken again, except the sponge: its taken event is raised
    // anew, with no putAway before it.
    const HandWheelSlotTemplate* picked = Need<HandWheelUI>().LastHoverTemplate();
    if (!picked) {
        CloseAll();
        if (auto* tutorial = VisualTutorialUI::Instance()) tutorial->OpenFirstTime(VisualTutorialType::Ev);
    } else if (inHand != picked->tool || picked->tool == HandTool::Sponge) Take(picked->tool);
}

void HandWheelUI_Input::PickUp(HandTool tool) {
    const Player* me = Player::LocalPlayer();
    if (me && IsFree(*me) && inHand != tool) Take(tool);  // rubbish in the hand falls
}

void HandWheelUI_Input::Take(HandTool tool) {
    // Must come before SetRayDistance, because CloseAll resets the distance.
    if (inHand != tool) CloseAll();
    const ToolEvents& events = EventsOf(tool);
    // The tablet has no putAway, so inHand stays empty after it is taken.
    if (events.putAway) inHand = tool;
    auto* reach = Player::Module<player::InteractionHandler>();
    if (reach && (tool == HandTool::PaintBrush || tool == HandTool::Expression)) reach->SetRayDistance(rayDistance);
    events.taken->Raise();
    core::GAFerrow::SendEvent(events.note);
}

void HandWheelUI_Input::PutAway() {
    // inHand is emptied before the event is raised, so a listener that calls CloseAll doesn't
    // raise it a second time.
    if (const auto tool = std::exchange(inHand, std::nullopt)) EventsOf(*tool).putAway->Raise();
}

void HandWheelUI_Input::CloseAll() {
    PutAway();
    if (auto* reach = Player::Module<player::InteractionHandler>()) reach->ResetRayDistance();
}

}  // namespace office
