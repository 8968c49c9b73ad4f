#include "engine/graphics/gl.h"

#include "engine/base/log.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <stdexcept>

namespace engine {
namespace {

GlName Compile(unsigned kind, std::string_view source, const std::string& head) {
    GlName shader(glCreateShader(kind));
    const std::string text = head + std::string(source);
    const char* pointer = text.c_str();
    glShaderSource(shader, 1, &pointer, nullptr);
    glCompileShader(shader);
    int fine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (fine) return shader;
    std::array<char, 2000> words{};
    glGetShaderInfoLog(shader, static_cast<int>(words.size()), nullptr, words.data());
    glDeleteShader(shader);
    throw std::runtime_error(Text(kind == GL_VERTEX_SHADER ? "vertex" : "fragment", " shader: ", words.data()));
}

/// Depth is part of every target that draws solid things; this is the format of all of them.
constexpr unsigned depthFormat = GL_DEPTH_COMPONENT24;

/// Always in the first place: the others may hold what is being drawn with.
void BindToChange(unsigned texture) {
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, texture);
}

/// As the card makes smaller versions: each pixel is the mean of four.
Picture Halved(const Picture& picture) {
    Picture half(picture.width / 2, picture.height / 2);
    for (int y = 0; y < half.height; y++) {
        const std::uint8_t *above = picture.At(0, 2 * y), *below = picture.At(0, 2 * y + 1);
        std::uint8_t* to = half.At(0, y);
        for (int x = 0; x < half.width; x++, above += 8, below += 8)
            for (int c = 0; c < 4; c++)
                *to++ = static_cast<std::uint8_t>((above[c] + above[c + 4] + below[c] + below[c + 4] + 2) / 4);
    }
    return half;
}

}  // namespace

Shader::Shader(std::string_view vertex, std::string_view fragment, std::string_view defines) {
    std::string head = "#version 330 core\n";
    while (!defines.empty()) {
        const std::string_view word = defines.substr(0, defines.find(' '));
        if (!word.empty()) head += Text("#define ", word, "\n");
        defines.remove_prefix(std::min(defines.size(), word.size() + 1));
    }
    const GlName first = Compile(GL_VERTEX_SHADER, vertex, head), second = Compile(GL_FRAGMENT_SHADER, fragment, head);
    program = GlName(glCreateProgram());
    glAttachShader(program, first);
    glAttachShader(program, second);
    glLinkProgram(program);
    glDeleteShader(first);
    glDeleteShader(second);
    int fine = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &fine);
    if (!fine) {
        std::array<char, 2000> words{};
        glGetProgramInfoLog(program, static_cast<int>(words.size()), nullptr, words.data());
        glDeleteProgram(program);
        throw std::runtime_error(Text("shader program: ", words.data()));
    }
    int count = 0;
    glGetProgramiv(program, GL_ACTIVE_UNIFORMS, &count);
    for (int i = 0; i < count; i++) {
        std::array<char, 200> name{};
        int size = 0;
        unsigned type = 0;
        glGetActiveUniform(program, static_cast<unsigned>(i), static_cast<int>(name.size()), nullptr, &size, &type,
                           name.data());
        std::string plain = name.data();
        plain.resize(std::min(plain.size(), plain.find('[')));
        places.emplace_back(plain, glGetUniformLocation(program, name.data()));
    }
}

Shader::~Shader() {
    if (program) glDeleteProgram(program);
}

void Shader::Use() const { glUseProgram(program); }

int Shader::Find(std::string_view name) const {
    for (const auto& [known, place] : places)
        if (known == name) return place;
    return -1;  // OpenGL passes over this one
}

void Shader::Set(std::string_view name, int value) const { glUniform1i(Find(name), value); }
void Shader::Set(std::string_view name, float value) const { glUniform1f(Find(name), value); }
void Shader::Set(std::string_view name, Vec2 value) const { glUniform2fv(Find(name), 1, &value.x); }
void Shader::Set(std::string_view name, Vec3 value) const { glUniform3fv(Find(name), 1, &value.x); }
void Shader::Set(std::string_view name, Vec4 value) const { glUniform4fv(Find(name), 1, &value.x); }
void Shader::Set(std::string_view name, const Mat4& value) const {
    glUniformMatrix4fv(Find(name), 1, GL_FALSE, &value[0].x);
}
void Shader::Set(std::string_view name, std::span<const Vec4> values) const {
    glUniform4fv(Find(name), static_cast<int>(values.size()), &values[0].x);
}

Texture::Texture(const Picture& picture, unsigned options)
    : width(picture.width), height(picture.height), options(options) {
    if (options & Coverage) {
        Create(nullptr);
        Update(picture);
    } else if (picture.HasClearPixels()) {
        Picture spread = picture;
        spread.SpreadColors();
        Create(spread.pixels.data());
    } else {
        Create(picture.pixels.data());
    }
}

Texture::Texture(int width, int height, unsigned options) : width(width), height(height), options(options) {
    const std::vector<std::uint8_t> nothing(std::size_t(width) * std::size_t(height) * 4);
    Create(nothing.data());
}

void Texture::Create(const void* pixels) {
    unsigned made = 0;
    glGenTextures(1, &made);
    id = GlName(made);
    BindToChange(id);
    const int edge = options & Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    const bool mips = !(options & NoMips);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, mips ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    // Smaller ones would mix neighbours within a sheet of many pictures.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, !mips ? 0 : options & Repeat ? 1000 : smallerVersions);
    // Only now, or room would be taken for versions that never come.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    const bool one = options & Coverage;
    glTexImage2D(GL_TEXTURE_2D, 0, one ? GL_R8 : GL_RGBA8, width, height, 0, one ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE,
                 pixels);
    if (mips) glGenerateMipmap(GL_TEXTURE_2D);
}

Texture::~Texture() {
    const unsigned mine = id;
    if (mine) glDeleteTextures(1, &mine);
}

void Texture::Update(const Picture& part, int x, int y) {
    if (part.Empty()) return;
    if (options & Coverage) {
        std::vector<std::uint8_t> coverage(part.pixels.size() / 4);
        for (std::size_t i = 0; i < coverage.size(); i++) coverage[i] = part.pixels[i * 4 + 3];
        return Update(coverage, part.width, part.height, x, y);
    }
    Picture spread;
    if (part.HasClearPixels()) {
        spread = part;
        spread.SpreadColors();
    }
    const Picture& shown = spread.Empty() ? part : spread;
    BindToChange(id);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    const auto put = [&](int level, const Picture& picture) {
        glTexSubImage2D(GL_TEXTURE_2D, level, x >> level, y >> level, picture.width, picture.height, GL_RGBA,
                        GL_UNSIGNED_BYTE, picture.pixels.data());
    };
    put(0, shown);
    if (options & NoMips) return;
    // For the whole of a large sheet the card needs longer than a frame may take.
    constexpr int step = 1 << smallerVersions;
    const bool isWhole = part.width == width && part.height == height;
    if (options & Repeat || isWhole || (x | y | part.width | part.height) % step != 0)
        return glGenerateMipmap(GL_TEXTURE_2D);
    Picture smaller = Halved(shown);
    for (int level = 1; level <= smallerVersions; level++, smaller = Halved(smaller)) put(level, smaller);
}

void Texture::Update(std::span<const std::uint8_t> coverage, int partWidth, int partHeight, int x, int y) {
    if (coverage.empty()) return;
    BindToChange(id);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, partWidth, partHeight, GL_RED, GL_UNSIGNED_BYTE, coverage.data());
    if (!(options & NoMips)) glGenerateMipmap(GL_TEXTURE_2D);
}

void Texture::Use(int unit) const {
    glActiveTexture(GL_TEXTURE0 + static_cast<unsigned>(unit));
    glBindTexture(GL_TEXTURE_2D, id);
}

Buffer::Buffer(std::initializer_list<VertexValue> layout) {
    unsigned made[3] = {};
    glGenVertexArrays(1, &made[0]);
    glGenBuffers(2, &made[1]);
    array = GlName(made[0]);
    vertices = GlName(made[1]);
    indices = GlName(made[2]);
    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
    const auto size = [](const VertexValue& v) { return v.count * (v.kind == VertexValue::Float ? 4 : 1); };
    int whole = 0;
    for (const VertexValue& value : layout) whole += size(value);
    unsigned place = 0;
    std::uintptr_t offset = 0;
    for (const VertexValue& value : layout) {
        const unsigned type = value.kind == VertexValue::Float  ? GL_FLOAT
                              : value.kind == VertexValue::Byte ? GL_UNSIGNED_BYTE
                                                                : GL_BYTE;
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, value.count, type, value.kind != VertexValue::Float, whole,
                              reinterpret_cast<const void*>(offset));
        offset += static_cast<std::uintptr_t>(size(value));
        place++;
    }
    glBindVertexArray(0);
}

Buffer::~Buffer() {
    const unsigned buffers[2] = {vertices, indices}, mine = array;
    if (mine) glDeleteVertexArrays(1, &mine);
    if (mine) glDeleteBuffers(2, buffers);
}

void Buffer::Fill(bool asIndices, const void* data, std::size_t bytes, Use use) {
    const unsigned target = asIndices ? GL_ELEMENT_ARRAY_BUFFER : GL_ARRAY_BUFFER;
    glBindVertexArray(array);
    glBindBuffer(target, asIndices ? indices : vertices);
    glBufferData(target, static_cast<GLsizeiptr>(bytes), data, use == EachFrame ? GL_STREAM_DRAW : GL_STATIC_DRAW);
}

void Buffer::UpdateIndices(std::size_t first, std::span<const std::uint32_t> some) {
    glBindVertexArray(array);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);  // Draw may have left another one there
    glBufferSubData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLintptr>(first * sizeof(std::uint32_t)),
                    static_cast<GLsizeiptr>(some.size_bytes()), some.data());
}

void Buffer::Draw(std::size_t first, std::size_t count, const Buffer& picked) const {
    if (count == 0) return;
    glBindVertexArray(array);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, picked.indices);
    if (picked.hasIndices)
        glDrawElements(GL_TRIANGLES, static_cast<int>(count), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(first * sizeof(std::uint32_t)));
    else glDrawArrays(GL_TRIANGLES, static_cast<int>(first), static_cast<int>(count));
}

namespace {

/// An empty texture to draw into.
GlName MakeLayer(int width, int height, bool asDepth, bool sharp) {
    unsigned made = 0;
    glGenTextures(1, &made);
    BindToChange(made);
    glTexImage2D(GL_TEXTURE_2D, 0, asDepth ? depthFormat : GL_RGBA8, width, height, 0,
                 asDepth ? GL_DEPTH_COMPONENT : GL_RGBA, asDepth ? GL_UNSIGNED_INT : GL_UNSIGNED_BYTE, nullptr);
    const int filter = sharp ? GL_NEAREST : GL_LINEAR;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 0);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return GlName(made);
}

GlName MakeFrame() {
    unsigned made = 0;
    glGenFramebuffers(1, &made);
    glBindFramebuffer(GL_FRAMEBUFFER, made);
    return GlName(made);
}

GlName AttachStore(unsigned place, unsigned format, int width, int height, int samples) {
    unsigned made = 0;
    glGenRenderbuffers(1, &made);
    glBindRenderbuffer(GL_RENDERBUFFER, made);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0, format, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, made);
    return GlName(made);
}

}  // namespace

RenderTarget::RenderTarget(int width, int height, unsigned options, int wantedSamples) {
    int most = 1;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    samples = std::clamp(wantedSamples, 1, most);
    for (Texture* one : {&texture, &depthTexture}) {
        one->width = width;
        one->height = height;
        one->options = Texture::NoMips;
    }
    frame = MakeFrame();
    if (options & ShadowMap) {
        texture.id = MakeLayer(width, height, true, false);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, texture.id, 0);
        glDrawBuffer(GL_NONE);
        glReadBuffer(GL_NONE);
        return;
    }
    texture.id = MakeLayer(width, height, false, false);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.id, 0);
    if (options & ReadableDepth) {
        depthTexture.id = MakeLayer(width, height, true, true);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depthTexture.id, 0);
    }
    if (samples > 1) {
        sampledFrame = MakeFrame();
        sampledColor = AttachStore(GL_COLOR_ATTACHMENT0, GL_RGBA8, width, height, samples);
    }
    if (options & (samples > 1 ? Depth | ReadableDepth : Depth) && !(samples == 1 && options & ReadableDepth))
        depth = AttachStore(GL_DEPTH_ATTACHMENT, depthFormat, width, height, samples);
}

RenderTarget::RenderTarget(const RenderTarget& other)
    : RenderTarget(other.Width(), other.Height(), None, other.samples) {
    glBindFramebuffer(GL_FRAMEBUFFER, samples > 1 ? sampledFrame : frame);
    if (other.depth) glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, other.depth);
    else glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, other.depthTexture.id, 0);
}

RenderTarget::~RenderTarget() {
    for (const unsigned buffer : {unsigned(depth), unsigned(sampledColor)})
        if (buffer) glDeleteRenderbuffers(1, &buffer);
    for (const unsigned buffer : {unsigned(frame), unsigned(sampledFrame)})
        if (buffer) glDeleteFramebuffers(1, &buffer);
}

void RenderTarget::Use() const {
    glBindFramebuffer(GL_FRAMEBUFFER, samples > 1 ? sampledFrame : frame);
    glViewport(0, 0, Width(), Height());
}

void RenderTarget::Clear(Color color) const {
    Use();
    glDepthMask(GL_TRUE);
    glClearColor(color.r, color.g, color.b, color.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void RenderTarget::Resolve() const {
    if (samples <= 1) return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, sampledFrame);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frame);
    glBlitFramebuffer(0, 0, Width(), Height(), 0, 0, Width(), Height(),
                      GL_COLOR_BUFFER_BIT | (depthTexture.id ? GL_DEPTH_BUFFER_BIT : 0), GL_NEAREST);
}

Picture RenderTarget::Read(int x, int y, int width, int height) const {
    Picture picture(width, height);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    return picture;
}

void RenderTarget::UseWindow(int width, int height) {
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, width, height);
}

}  // namespace engine
