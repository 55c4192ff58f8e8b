#pragma once

#include "engine/draw/GlHandle.h"
#include "engine/draw/Picture.h"

namespace engine
{

enum class TextureFormat
{
    Color,    // 8 bits each, multiplied with alpha
    Coverage, // 8 bits; shaders read white with this alpha, so glyphs and pictures draw alike
    Float4,   // data for shaders
    Id,       // a 32-bit number
    Depth,
};
enum class Filter
{
    Nearest,
    Linear,
    Mipmaps
};
enum class Wrap
{
    Clamp,
    Repeat
};

struct TextureSettings
{
    TextureFormat format = TextureFormat::Color;
    Filter filter = Filter::Linear;
    Wrap wrap = Wrap::Clamp;
    int layers = 0; // above 0: an array, which shaders read as sampler2DArray
};

// Pixels on the graphics card. The lower left corner of a picture has the texture coordinates (0, 0).
class Texture
{
public:
    Texture(int width, int height, const TextureSettings& settings = {}); // all zero
    explicit Texture(const Picture& picture, const TextureSettings& settings = {});

    int width() const { return size.x; }
    int height() const { return size.y; }
    int layers() const { return settings.layers; }
    TextureFormat format() const { return settings.format; }
    unsigned id() const { return handle.id(); }

    // Puts a picture in; with layers, each takes pictures of the texture's own size.
    void Write(const Picture& picture, int layer = 0);
    // Puts rows of raw values in: the first row at y, the next above it. One byte a pixel for Coverage, four
    // floats for Float4, four bytes for Color.
    void WriteRows(int x, int y, int width, int height, std::span<const std::byte> rows, int layer = 0);

    Picture Read(int layer = 0) const; // Color only

    // For Graphics: the smaller versions are made when the texture is next used, not with each write.
    bool TakeStaleMipmaps() const { return std::exchange(mipmapsAreStale, false); }

    static const Texture& White(bool array = false); // one pixel, for plain colours

private:
    void Bind() const;

    GlHandle handle{GlHandle::Kind::Texture};
    glm::ivec2 size;
    TextureSettings settings;
    mutable bool mipmapsAreStale = false;
};

} // namespace engine
