#pragma once
// What lives on the graphics card, each as a small owning class. Make them only while a Window is open, on the main
// thread; whoever keeps one frees it before the window closes. Things that also exist without a window keep an Image.
//
// Pictures on the card have their first row at the top, drawn ones too: every projection of a View turns y over for
// this, so texture coordinates always start at the top left.

#include "engine/graphics/Picture.h"

#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// The number by which OpenGL knows a thing; moving it leaves 0 behind.
class GlName {
public:
    GlName() = default;
    explicit GlName(unsigned id) : id(id) {}
    GlName(GlName&& other) noexcept : id(std::exchange(other.id, 0)) {}
    GlName& operator=(GlName&& other) noexcept {
        std::swap(id, other.id);
        return *this;
    }
    operator unsigned() const { return id; }

private:
    unsigned id = 0;
};

/// A vertex and a fragment program. Both are written without the #version line; `defines` switches parts of them on:
/// "SHADOW TEXTURE" puts #define SHADOW and #define TEXTURE before them. Throws std::runtime_error with the compiler's
/// words when one is faulty.
class Shader {
public:
    Shader(std::string_view vertex, std::string_view fragment, std::string_view defines = {});
    ~Shader();
    Shader(Shader&&) = default;
    Shader& operator=(Shader&&) = default;

    void Use() const;
    // Values of the shader in use. A name that it doesn't have is passed over.
    void Set(std::string_view name, int value) const;
    void Set(std::string_view name, float value) const;
    void Set(std::string_view name, Vec2 value) const;
    void Set(std::string_view name, Vec3 value) const;
    void Set(std::string_view name, Vec4 value) const;
    void Set(std::string_view name, Color value) const { Set(name, Vec4(value.r, value.g, value.b, value.a)); }
    void Set(std::string_view name, const Mat4& value) const;
    void Set(std::string_view name, std::span<const Vec4> values) const;

private:
    int Find(std::string_view name) const;
    GlName program;
    std::vector<std::pair<std::string, int>> places;
};

/// A picture on the card.
class Texture {
public:
    enum Options : unsigned {
        None = 0,
        Repeat = 1,   // goes on beyond its edges; otherwise the edge does
        NoMips = 2,   // no smaller versions: for what is never seen small
        Coverage = 4  // one channel, read as r; from a picture's opacity. For letters
    };
    static constexpr int smallerVersions = 3;  // each half as large as the one before; with Repeat as many as there are

    explicit Texture(const Picture& picture, unsigned options = None);
    /// An empty one, transparent, to be filled by Update.
    Texture(int width, int height, unsigned options = None);
    ~Texture();
    Texture(Texture&&) = default;
    Texture& operator=(Texture&&) = default;

    int Width() const { return width; }
    int Height() const { return height; }
    /// Lays `part` over the picture, with its top left corner at x, y. Smaller versions are made anew: at little
    /// cost without Repeat, when edges lie on whole pixels of all of them.
    void Update(const Picture& part, int x = 0, int y = 0);
    /// One byte a pixel, for textures with Coverage.
    void Update(std::span<const std::uint8_t> coverage, int partWidth, int partHeight, int x, int y);
    void Use(int unit = 0) const;
    unsigned Id() const { return id; }

private:
    friend class RenderTarget;
    Texture() = default;
    void Create(const void* pixels);
    GlName id;
    int width = 0, height = 0;
    unsigned options = None;
};

/// One value of a corner: how many numbers, and how they are stored.
struct VertexValue {
    enum Kind { Float, Byte, SignedByte };  // bytes are read as 0..1 and -1..1
    int count;
    Kind kind = Float;
};

/// Corners and the triangles between them. The layout follows the shader's `layout(location = 0) in ...` in order, and
/// the corner type in memory without gaps:
///
///     struct Corner { Vec2 place; Vec2 uv; std::uint8_t color[4]; };
///     Buffer buffer({{2}, {2}, {4, VertexValue::Byte}});
///     buffer.SetVertices(std::span(corners), Buffer::EachFrame);
///     buffer.Draw(0, corners.size());
class Buffer {
public:
    enum Use { Rarely, EachFrame };  // how often its content changes

    explicit Buffer(std::initializer_list<VertexValue> layout);
    ~Buffer();
    Buffer(Buffer&&) = default;
    Buffer& operator=(Buffer&&) = default;

    template <class Corner>
    void SetVertices(std::span<Corner> corners, Use use = Rarely) {
        Fill(false, corners.data(), corners.size_bytes(), use);
    }
    void SetIndices(std::span<const std::uint32_t> indices, Use use = Rarely) {
        Fill(true, indices.data(), indices.size_bytes(), use);
        hasIndices = true;
    }
    /// Writes over some of them.
    void UpdateIndices(std::size_t first, std::span<const std::uint32_t> some);
    /// Triangles, by indices where there are some: `first` and `count` are then in indices, else in corners.
    void Draw(std::size_t first, std::size_t count) const { Draw(first, count, *this); }
    /// The same with the indices of another buffer.
    void Draw(std::size_t first, std::size_t count, const Buffer& picked) const;

private:
    void Fill(bool asIndices, const void* data, std::size_t bytes, Use use);
    GlName array, vertices, indices;
    bool hasIndices = false;
};

/// A picture that is drawn into instead of the window. Transparent where nothing was drawn, after Clear().
class RenderTarget {
public:
    enum Options : unsigned {
        None = 0,
        Depth = 1,          // things hide each other
        ShadowMap = 2,      // depth alone, as a texture that answers comparisons
        ReadableDepth = 4,  // Depth, which shaders can read afterwards
    };

    /// With `samples` above 1 edges are smoothed; call Resolve before reading or using the texture.
    RenderTarget(int width, int height, unsigned options = Depth, int samples = 1);
    /// Another picture of the same size behind the same depth: what hides things in `other` hides them here, too.
    explicit RenderTarget(const RenderTarget& other);
    ~RenderTarget();
    RenderTarget(RenderTarget&&) = default;
    RenderTarget& operator=(RenderTarget&&) = default;

    int Width() const { return texture.Width(); }
    int Height() const { return texture.Height(); }
    void Use() const;  // from now on everything is drawn into it
    void Clear(Color color = {0, 0, 0, 0}) const;
    void Resolve() const;
    const Texture& GetTexture() const { return texture; }
    const Texture& DepthTexture() const { return depthTexture; }  // with ReadableDepth
    Picture Read() const { return Read(0, 0, Width(), Height()); }
    Picture Read(int x, int y, int width, int height) const;
    /// Back to drawing into the window, of this size in pixels.
    static void UseWindow(int width, int height);

private:
    Texture texture, depthTexture;
    GlName frame, depth, sampledFrame, sampledColor;
    int samples = 1;
};

}  // namespace engine
