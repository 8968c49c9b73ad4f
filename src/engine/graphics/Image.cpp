#include "engine/graphics/Image.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/parallel.h"
#include "engine/graphics/GraphicsSettings.h"
#include "engine/graphics/RepaintImages.h"
#include "engine/graphics/Window.h"
#include "engine/graphics/gl.h"

#include <algorithm>
#include <map>

namespace engine {
namespace {

struct Source {
    std::string prefix;
    std::function<Picture(std::string_view)> paint;
    PaintTraits traits;
};
std::vector<Source>& PictureSources() {
    static std::vector<Source> sources;
    return sources;
}
std::map<std::string, std::shared_ptr<Image>, std::less<>>& Named() {
    static auto& named = *new std::map<std::string, std::shared_ptr<Image>, std::less<>>;
    return named;
}
/// All that exist, so that the card's copies can be dropped together.
std::vector<Image*>& Living() {
    static auto& living = *new std::vector<Image*>;
    return living;
}

Picture Checkered() {
    Picture picture(8, 8, Color::Hex(0xF0604F));
    for (int y = 0; y < 8; y++)
        for (int x = 0; x < 8; x++)
            if ((x / 4 + y / 4) % 2 == 0) std::fill_n(picture.At(x, y), 3, std::uint8_t(250));
    return picture;
}

const Source* FindSource(std::string_view name) {
    for (const Source& source : PictureSources())
        if (name.starts_with(source.prefix)) return &source;
    return nullptr;
}

Picture FindPicture(std::string_view name, const Source* source) {
    if (source) return source->paint(name.substr(source->prefix.size()));
    if (name == "white") return {4, 4, Color()};
    const std::filesystem::path file = DataFolder() / "textures" / name;
    for (const char* ending : {".png", ".jpg"})
        if (std::filesystem::exists(file.string() + ending)) return Picture::Load(file.string() + ending);
    throw FileError(Text("there is no texture '", name, "'"));
}

Picture FindOrComplain(std::string_view name, const Source* source) {
    try {
        return FindPicture(name, source);
    } catch (const std::exception& e) {
        LogError(e.what());
        return Checkered();
    }
}

}  // namespace

std::shared_ptr<Image> Image::Get(std::string_view name) {
    const auto known = Named().find(name);
    if (known != Named().end()) return known->second;
    const Source* source = FindSource(name);
    Picture picture = FindOrComplain(name, source);
    return Named().emplace(name, Make(std::move(picture), !source || source->traits.repeats)).first->second;
}

void Image::Prepare(std::vector<std::string> names) {
    std::sort(names.begin(), names.end());
    names.erase(std::unique(names.begin(), names.end()), names.end());
    std::erase_if(names, [](const std::string& name) {
        const Source* source = FindSource(name);
        return Named().contains(name) || (source && !source->traits.onAnyThread);
    });
    std::vector<Picture> pictures(names.size());
    InParallel(names.size(), [&](std::size_t i) { pictures[i] = FindOrComplain(names[i], FindSource(names[i])); });
    for (std::size_t i = 0; i < names.size(); i++) {
        const Source* source = FindSource(names[i]);
        Named().emplace(names[i], Make(std::move(pictures[i]), !source || source->traits.repeats));
    }
}

void RepaintImages(std::string_view prefix) {
    std::vector<std::pair<std::string_view, Image*>> known;
    for (const auto& [name, image] : Named())
        if (name.starts_with(prefix)) known.emplace_back(name, image.get());
    const Source* source = FindSource(prefix);
    const auto repaint = [&](std::size_t i) {
        known[i].second->picture = FindOrComplain(known[i].first, source);
        known[i].second->Changed();
    };
    if (source && source->traits.onAnyThread) return InParallel(known.size(), repaint);
    for (std::size_t i = 0; i < known.size(); i++) repaint(i);
}

std::shared_ptr<Image> Image::Known(std::string_view name) {
    const auto known = Named().find(name);
    return known == Named().end() ? nullptr : known->second;
}

std::shared_ptr<Image> Image::Make(Picture picture, bool repeats) {
    return std::make_shared<Image>(std::move(picture), repeats);
}

std::shared_ptr<Image> Image::MakeTarget(int width, int height) {
    auto image = std::make_shared<Image>(Picture(), false);
    image->width = width;
    image->height = height;
    image->isTarget = true;
    return image;
}

void Image::AddSource(std::string prefix, std::function<Picture(std::string_view)> paint, PaintTraits traits) {
    PictureSources().push_back({std::move(prefix), std::move(paint), traits});
}

bool Image::IsPainted(std::string_view name) { return FindSource(name); }

Image::Image(Picture picture, bool repeats)
    : picture(std::move(picture)), width(this->picture.width), height(this->picture.height), repeats(repeats) {
    Living().push_back(this);
}

Image::~Image() { std::erase(Living(), this); }

Picture Image::Read() const {
    if (!isTarget) return picture;
    return target ? target->Read() : Picture(width, height);
}

void Image::Changed(int x, int y, int changedWidth, int changedHeight) {
    Part added{glm::max(Int2(x, y), Int2(0)), glm::min(Int2(x + changedWidth, y + changedHeight), Int2(width, height))};
    const auto size = [](const Part& part) {
        return std::int64_t(part.to.x - part.from.x) * (part.to.y - part.from.y);
    };
    if (added.from.x >= added.to.x || added.from.y >= added.to.y) return;
    // Strokes of a brush run into each other; prints in two corners of a sheet don't. Where a picture repeats, each
    // part would cost as much as the whole.
    for (std::size_t i = 0; i < changed.size(); ++i) {
        const Part both{glm::min(changed[i].from, added.from), glm::max(changed[i].to, added.to)};
        if (!repeats && size(both) > size(changed[i]) + size(added)) continue;
        added = both;
        changed.erase(changed.begin() + std::ptrdiff_t(i));
        i = std::size_t(-1);  // the larger one may reach others
    }
    changed.push_back(added);
}

const Texture& Image::OnCard() {
    if (isTarget) return Target()->GetTexture();
    if (!changed.empty() && !stale) {
        if (texture && texture->Width() == picture.width && texture->Height() == picture.height) {
            constexpr int step = 1 << Texture::smallerVersions;
            for (const Part& one : changed) {
                const Int2 from = one.from / step * step;
                const Int2 to = glm::min((one.to + step - 1) / step * step, Int2(picture.width, picture.height));
                Picture part(to.x - from.x, to.y - from.y);
                for (int y = 0; y < part.height; y++)
                    std::copy_n(picture.At(from.x, from.y + y), 4 * part.width, part.At(0, y));
                texture->Update(part, from.x, from.y);
            }
        } else {
            stale = true;  // the card has a smaller version
        }
    }
    changed.clear();
    if (!texture || stale) {
        width = picture.width;
        height = picture.height;
        const int smaller = 1 << GraphicsSettings::Current().textureReduction;
        const bool reduce = smaller > 1 && std::min(width, height) >= 64;
        const Picture reduced = reduce ? picture.Resized(width / smaller, height / smaller) : Picture();
        const Picture& shown = reduce ? reduced : picture;
        if (texture && texture->Width() == shown.width && texture->Height() == shown.height) texture->Update(shown);
        else texture = std::make_unique<Texture>(shown, repeats ? Texture::Repeat : Texture::None);
        stale = false;
    }
    return *texture;
}

RenderTarget* Image::Target() {
    if (isTarget && !target) {
        target = std::make_unique<RenderTarget>(width, height);
        target->Clear();
    }
    return target.get();
}

void Image::ForgetCard() {
    for (Image* image : Living()) {
        image->texture.reset();
        image->target.reset();
    }
}

void Image::Renew() {
    for (Image* image : Living()) image->stale = true;
}

void Image::Clear() { Named().clear(); }

}  // namespace engine
