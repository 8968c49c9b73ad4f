#include "engine/ui/UiImage.h"

#include "engine/data/describe.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Window.h"
#include "engine/time/Time.h"
#include "engine/ui/Brush.h"
#include "engine/ui/Stage.h"

#include <algorithm>
#include <chrono>

namespace engine {

REGISTER_COMPONENT(UiImage, -900)

namespace {

constexpr std::string_view iconMark = "icon:";
constexpr float iconSize = 26, iconOnPlate = 0.71f;

/// The part of `whole` that is shown when it is filled up to `share` from one side.
Rect Filled(Rect whole, FillWay way, float share) {
    const float width = whole.width * share, height = whole.height * share;
    switch (way) {
        case FillWay::Right:
            return {whole.x, whole.y, width, whole.height};
        case FillWay::Left:
            return {whole.x + whole.width - width, whole.y, width, whole.height};
        case FillWay::Up:
            return {whole.x, whole.y, whole.width, height};
        case FillWay::Down:
            return {whole.x, whole.y + whole.height - height, whole.width, height};
        case FillWay::Round:
            break;
    }
    return whole;
}

/// Pictures that have to be painted first take turns, so that a list of them doesn't hold up a frame.
/// Null: not in this frame.
std::shared_ptr<Image> GetInTurn(const std::string& name) {
    constexpr auto most = std::chrono::milliseconds(8);  // of a frame
    static long frame = -1;
    static std::chrono::steady_clock::duration spent{};
    if (std::exchange(frame, Time::frame) != Time::frame) spent = {};
    if (spent >= most) return nullptr;
    const auto start = std::chrono::steady_clock::now();
    auto image = Image::Get(name);
    if (Window::Get()) image->OnCard();  // large ones take as long to send as to paint
    spent += std::chrono::steady_clock::now() - start;
    return image;
}

}  // namespace

void UiImage::SetPicture(std::string name) {
    picture = std::move(name);
    image = nullptr;
}

void UiImage::SetImage(std::shared_ptr<Image> value) {
    picture.clear();
    image = std::move(value);
}

const std::shared_ptr<Image>& UiImage::GetImage() const {
    if (!image && !picture.empty() && !picture.starts_with(iconMark)) image = Image::Get(picture);
    return image;
}

Vec2 UiImage::PreferredSize(float width) const {
    if (picture.starts_with(iconMark)) return Vec2(iconSize);
    if (!GetImage()) return Vec2(0);
    const Vec2 size(image->Width(), image->Height());
    return width >= 0 && width < size.x && keepAspect ? size * (width / std::max(size.x, 1.0f)) : size;
}

void UiImage::Paint(Brush& brush, Vec2 size) const {
    Rect area{0, 0, size.x, size.y};
    const Color tint = GetColor();
    const float share = Clamp01(fill);
    FillWay way = fillWay;
    if (brush.IsMirrored() && way == FillWay::Right) way = FillWay::Left;
    else if (brush.IsMirrored() && way == FillWay::Left) way = FillWay::Right;

    if (picture.starts_with(iconMark)) {
        Color ink = tint;
        if (!plate.empty()) {
            const float side = std::min(size.x, size.y);
            const float corner = radius > 0 ? float(radius) : Theme::Number("radius.small");
            const Rect square{(size.x - side) / 2, (size.y - side) / 2, side, side};
            brush.Box(square, corner, Theme::GetColor(plate).WithAlpha(tint.a));
            if (!color && plate.find('.') == std::string::npos) ink = Theme::GetLacquer(plate).text;
            const float inset = side * (1 - iconOnPlate) / 2;
            area = {square.x + inset, square.y + inset, side - 2 * inset, side - 2 * inset};
        }
        return brush.Icon(std::string_view(picture).substr(iconMark.size()), area, ink);
    }
    if (!image && Image::IsPainted(picture) && !(image = GetInTurn(picture))) return;
    if (!GetImage()) return brush.Box(Filled(area, way, share), radius, tint);

    const Vec2 pixels(std::max(image->Width(), 1), std::max(image->Height(), 1));
    if (covers) {
        const Vec2 seen = size / (pixels * std::max(size.x / pixels.x, size.y / pixels.y));
        return brush.Picture(area, image, tint, {(1 - seen.x) / 2, (1 - seen.y) / 2, seen.x, seen.y}, radius);
    }
    if (keepAspect) {
        const Vec2 shown = pixels * std::min(size.x / pixels.x, size.y / pixels.y);
        area = {(size.x - shown.x) / 2, (size.y - shown.y) / 2, shown.x, shown.y};
    }
    if (way == FillWay::Round && share < 1) return brush.Slice(area, image, tint, share);
    const Rect part = Filled({0, 0, 1, 1}, way, share);
    brush.Picture(Filled(area, way, share), image, tint, {part.x, 1 - part.y - part.height, part.width, part.height},
                  radius);
}

}  // namespace engine
