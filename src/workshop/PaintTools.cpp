#include "workshop/PaintTools.h"

#include "engine/data/describe.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Palette.h"
#include "engine/input/Input.h"
#include "engine/input/Keyboard.h"
#include "engine/object/object.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Sound.h"
#include "engine/text/OwnFont.h"

namespace workshop {

using namespace engine;

REGISTER_COMPONENT(PaintTin)
REGISTER_COMPONENT(PaintTools)

void PaintTin::Fill(const std::string& colorName) {
    Palette::Find(colorName, color);
    picture->SetPicture("shape:workshop/paint_pot main='" + colorName + "'");
}

void PaintTools::WhenCreated() {
    for (const auto& place : tinPlaces)
        for (const std::string& name : colors) {
            auto& one = Instantiate(*tin, place.Get()).Need<PaintTin>();
            one.Fill(name);
            one.button->onClick.Add(this, [this, &one] { Dip(one.GetColor()); });
            tins.emplace_back(&one);
        }
    tabs->onChange.Add(this, &PaintTools::ShowPage);
    picker->onChange.Add(this, [this](Color picked) { Dip(picked); });
    words->onChange.Add(this, [this](const std::string&) { WriteLetters(); });
    Dip(tins.front()->GetColor());
}

void PaintTools::WhenEnabled() {
    hand = Nothing;
    SetSticker(sticker);
}

void PaintTools::WhenDisabled() { PointerReleased({}); }

void PaintTools::ShowPage(int number) {
    page = Page(number);
    for (std::size_t i = 0; i < pages.size(); ++i) pages[i]->SetActive(int(i) == number);
}

/// All that paints and writes takes this colour.
void PaintTools::Dip(Color newColor) {
    color = newColor.WithAlpha(1);
    picker->SetQuietly(color);
    for (const auto& one : tins) one->ShowChosen(one->GetColor() == color);
    WriteLetters();
}

void PaintTools::WriteLetters() {
    const std::string& text = words->GetText();
    std::optional<OwnFont::Use> font;
    if (inOwnFont) font.emplace();
    letters = text.empty() ? nullptr : std::make_shared<const Picture>(MeshPainter::Letters(text, color));
}

void PaintTools::SetSticker(std::shared_ptr<const Picture> picture) {
    sticker = std::move(picture);
    stickerSliders.turn->SetQuietly(0);
}

void PaintTools::SetOwnFont(bool on) {
    inOwnFont = on;
    WriteLetters();
}

// What the pointer holds

std::shared_ptr<const Picture> PaintTools::Stamp() const {
    return page == Stickers ? sticker : page == Letters ? letters : nullptr;
}

/// Small sizes need finer steps than large ones.
float PaintTools::BrushSize() const {
    const float share = brushSize->Value();
    return Painted()->Length() * (0.008f + 0.3f * share * share);
}

float PaintTools::StampWidth() const {
    const float share = (page == Stickers ? stickerSliders : letterSliders).size->Value();
    const float height = Painted()->Length() * (0.03f + 0.6f * share * share);
    const std::shared_ptr<const Picture> stamp = Stamp();
    const Picture& picture = *stamp;
    // A line of text is as high as it says, a sticker as large.
    return page == Letters ? height * 0.6f * float(picture.width) / float(picture.height)
                           : height * float(picture.width) / float(std::max(picture.width, picture.height));
}

float PaintTools::StampTurn() const { return (page == Stickers ? stickerSliders : letterSliders).turn->Value(); }

Ray PaintTools::PointerRay() const { return Painted()->ToOwn(Camera::Main()->ScreenRay(Input::PointerPosition())); }
Vec3 PaintTools::ViewersRight() const {
    return Painted()->ToOwn({Vec3(0), Camera::Main()->GetTransform().Right()}).direction;
}

// What it does

void PaintTools::PointerPressed(const PointerEvent& e) {
    Paintable* painted = Painted();
    if (!painted || !Camera::Main() || e.button != 0) return;
    const Ray ray = PointerRay();
    if (!painted->Painter().Touches(ray)) {
        hand = Turning;
    } else if (page == Brush) {  // also from a lamp or a wheel on
        hand = Stroking;
        spray->Play();
    } else if (const auto picture = Stamp()) {
        if (painted->Painter().Stamp(ray, *picture, StampWidth(), StampTurn(), ViewersRight()))
            Sound::Play("craft/place");
    }
}

void PaintTools::PointerReleased(const PointerEvent&) {
    if (hand == Stroking) {
        spray->Stop();
        if (Paintable* painted = Painted(); painted && painted->IsBeingPainted()) painted->Painter().EndStroke();
    }
    hand = Nothing;
}

void PaintTools::EachFrame() {
    Paintable* painted = Painted();
    if (!painted || !Camera::Main()) return;
    if (hand == Turning) painted->Turn(Input::PointerMovement());
    if (hand == Stroking)
        painted->Painter().Stroke(
            PointerRay(),
            {.size = BrushSize(), .hardness = 1 - softness->Value(), .color = color, .opacity = strength->Value()});
    const Key z = Keyboard::PlaceOf(Key::Z);
    const bool both = Input::IsDown(Key::LeftControl) && Input::IsDown(z);
    if (both && (Input::WentDown(Key::LeftControl) || Input::WentDown(z)) && !Input::IsTyping()) Undo();
    undoButton->SetInteractable(painted->Painter().CanUndo());
    FollowPointer();
}

void PaintTools::Undo() {
    if (Painted() && Painted()->Painter().Undo()) Sound::Play("ui/tick");
}

/// Shows where and how large the next dab, sticker or word would be.
void PaintTools::FollowPointer() {
    const bool isOverTools = Interface::ObjectAt(Input::PointerPosition()) != &Object();
    const bool isFree = hand != Turning && !isOverTools;
    if (isFree && Stamp()) ShowStamp();
    else Painted()->Painter().EndTrial(), shown = {};
    const auto hit = isFree && page == Brush ? Painted()->Painter().Find(PointerRay()) : std::nullopt;
    ring->Object().SetActive(hit.has_value());
    if (!hit) return;
    const Camera& eye = *Camera::Main();
    const Transform& thing = Painted()->GetTransform();
    const Vec3 point = thing.PointToWorld(hit->point);
    const float width = BrushSize() * glm::length(TransformDirection(thing.ToWorld(), right));
    const float pixels = eye.WorldToScreen(point + eye.GetTransform().Right() * width).x - eye.WorldToScreen(point).x;
    Element& round = Element::Of(ring->Object());
    round.SetSize(Vec2(pixels / round.GetCanvas()->PixelsPerUnit()));
    round.MoveToScreen(Input::PointerPosition());
}

/// As it would lie on the surface.
void PaintTools::ShowStamp() {
    const Shown now{Stamp(), PointerRay(), StampWidth(), StampTurn()};
    if (now.picture == shown.picture && now.ray.origin == shown.ray.origin &&
        now.ray.direction == shown.ray.direction && now.width == shown.width && now.turn == shown.turn)
        return;
    shown = now;
    Painted()->Painter().TryStamp(now.ray, *now.picture, now.width, now.turn, ViewersRight());
}

}  // namespace workshop
