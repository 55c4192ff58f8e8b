/*
 * Creates textures with fixed storage, fills them and reads them back. Both constructors end in
 * WriteRows, one with zeros and the other also with a picture that Write has flipped, multiplied
 * with alpha and, for Coverage, cut down to one channel. The GL calls here act on texture unit 0,
 * which Bind selects. A write only marks the smaller versions as stale; they are made at a later
 * use.
 */
#include "engine/draw/Texture.h"

#include "engine/draw/Gl.h"
#include "engine/draw/RenderTarget.h"

namespace engine
{

namespace
{

struct Format
{
    GLenum stored, channels, type;
    int bytes;
};
// Indexed by the number of a TextureFormat, so the rows must keep the order of that enum. `bytes`
// is the size of one pixel in the rows that WriteRows takes.
const Format formats[] = {
    {GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE, 4},
    {GL_R8, GL_RED, GL_UNSIGNED_BYTE, 1},
    {GL_RGBA32F, GL_RGBA, GL_FLOAT, 16},
    {GL_R32UI, GL_RED_INTEGER, GL_UNSIGNED_INT, 4},
    {GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL, GL_UNSIGNED_INT_24_8, 4},
};

// A sampler2DArray cannot read a flat texture, so there is one of each kind.
struct WhiteTextures
{
    Texture flat{Picture(1, 1, {255, 255, 255, 255})};
    Texture array{Picture(1, 1, {255, 255, 255, 255}), {.layers = 1}};
};

} // namespace

const Texture& Texture::White(bool array)
{
    auto& textures = OnePerWindow<WhiteTextures>();
    return array ? textures.array : textures.flat;
}

Texture::Texture(int width, int height, const TextureSettings& settings) : size(width, height), settings(settings)
{
    assert(width > 0 && height > 0);
    // OpenGL ES 3.0 cannot filter 32-bit floats or integers smoothly, and a texture with such a
    // filter would be incomplete. Those formats and Depth get Nearest whatever the settings ask
    // for.
    bool smooth = settings.format == TextureFormat::Color || settings.format == TextureFormat::Coverage;
    Filter filter = smooth ? settings.filter : Filter::Nearest;
    // Halves the longer side down to 1: 256 x 64 gives 1 + 8 = 9 levels.
    int levels = filter == Filter::Mipmaps ? 1 + int(std::log2(std::max(width, height))) : 1;

    GLenum target = settings.layers ? GL_TEXTURE_2D_ARRAY : GL_TEXTURE_2D;
    Bind();
    const Format& format = formats[int(settings.format)];
    // This storage is immutable: size, format and levels stay for good, and later writes change
    // only the contents.
    if (settings.layers)
        glTexStorage3D(target, levels, format.stored, width, height, settings.layers);
    else
        glTexStorage2D(target, levels, format.stored, width, height);

    glTexParameteri(target, GL_TEXTURE_MAG_FILTER, filter == Filter::Nearest ? GL_NEAREST : GL_LINEAR);
    glTexParameteri(target, GL_TEXTURE_MIN_FILTER,
        filter == Filter::Nearest   ? GL_NEAREST
        : filter == Filter::Mipmaps ? GL_LINEAR_MIPMAP_LINEAR
                                    : GL_LINEAR);
    GLint wrap = settings.wrap == Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(target, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(target, GL_TEXTURE_WRAP_T, wrap);
    // Only red is stored. Reading it in all four channels gives white multiplied with that alpha:
    // a stored 255 reads as (1, 1, 1, 1).
    if (settings.format == TextureFormat::Coverage)
        for (GLenum channel : {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
            glTexParameteri(target, channel, GL_RED);

    // The driver leaves old memory in new textures.
    if (settings.format != TextureFormat::Depth)
    {
        std::vector<std::byte> zero(size_t(width) * height * format.bytes);
        // A flat texture has 0 layers but still needs one round.
        for (int layer = 0; layer < std::max(1, settings.layers); layer++)
            WriteRows(0, 0, width, height, zero, layer);
    }
}

Texture::Texture(const Picture& picture, const TextureSettings& settings)
    : Texture(picture.width, picture.height, settings)
{
    Write(picture);
}

void Texture::Bind() const
{
    // Taking the mark away keeps Graphics::Bind from making the smaller versions between two
    // writes. It is put back below for the next real use.
    bool stale = TakeStaleMipmaps(); // more may be written yet
    Graphics::Bind(0, *this);
    glActiveTexture(GL_TEXTURE0);
    mipmapsAreStale = stale;
}

void Texture::Write(const Picture& picture, int layer)
{
    assert(picture.width == size.x && picture.height == size.y);
    std::vector<Picture::Pixel> rows(picture.pixels.size());
    auto out = rows.begin();
    // Pictures begin with their top row and textures with their lowest, so the last row goes
    // first.
    for (int y = picture.height - 1; y >= 0; y--)
        for (int x = 0; x < picture.width; x++)
        {
            Picture::Pixel pixel = picture.at(x, y);
            // Adding 127 rounds to the nearest: 255 with alpha 128 gives 32767 / 255 = 128.
            auto multiplied = [&](uint8_t part) { return uint8_t((part * pixel.a + 127) / 255); };
            *out++ = {multiplied(pixel.r), multiplied(pixel.g), multiplied(pixel.b), pixel.a};
        }
    if (settings.format == TextureFormat::Color)
        return WriteRows(0, 0, size.x, size.y, std::as_bytes(std::span(rows)), layer);
    // What is bright and opaque covers.
    std::vector<uint8_t> coverage(rows.size());
    // Red already holds its product with alpha, so opaque black gives 0 and half clear white about
    // 128.
    std::ranges::transform(rows, coverage.begin(), &Picture::Pixel::r);
    WriteRows(0, 0, size.x, size.y, std::as_bytes(std::span(coverage)), layer);
}

void Texture::WriteRows(int x, int y, int width, int height, std::span<const std::byte> rows, int layer)
{
    const Format& format = formats[int(settings.format)];
    assert(x >= 0 && y >= 0 && x + width <= size.x && y + height <= size.y);
    assert(rows.size() == size_t(width) * height * format.bytes);
    Bind();
    // GL expects rows padded to 4 bytes by default. Coverage rows 5 pixels wide would then be read
    // as 8 bytes each and come out slanted.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    if (settings.layers)
        glTexSubImage3D(
            GL_TEXTURE_2D_ARRAY, 0, x, y, layer, width, height, 1, format.channels, format.type, rows.data());
    else
        glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, format.channels, format.type, rows.data());
    // Must follow Bind, which puts the older mark back.
    mipmapsAreStale = settings.filter == Filter::Mipmaps;
}

Picture Texture::Read(int layer) const { return DrawInto::ReadTexture(*this, layer); }

} // namespace engine
