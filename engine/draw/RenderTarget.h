#pragma once

#include "engine/draw/Texture.h"

namespace engine
{

struct PixelArea
{
    int x = 0, y = 0, width = 0, height = 0; // from the lower left corner
};

// Textures to draw into in place of the window: a colour or id texture, and one for depth and masks.
class RenderTarget
{
public:
    RenderTarget(int width, int height, TextureFormat format = TextureFormat::Color);

    int width() const { return color->width(); }
    int height() const { return color->height(); }
    const std::shared_ptr<Texture>& colorTexture() const { return color; }
    const std::shared_ptr<Texture>& depthTexture() const { return depth; }
    void CopyTo(const RenderTarget& other) const; // colour and depth; of the same size and format

private:
    friend class DrawInto;
    GlHandle framebuffer{GlHandle::Kind::Framebuffer};
    std::shared_ptr<Texture> color, depth;
};

// While it lives, everything is drawn into this target; then into the one before.
class DrawInto
{
public:
    explicit DrawInto(const RenderTarget& target);
    DrawInto(int width, int height); // the window
    ~DrawInto();
    DrawInto(const DrawInto&) = delete;

    void viewport(PixelArea area);          // what follows is drawn, and cleared, only there
    void Clear(Color color = Color::clear); // colour, depth and masks
    void ClearDepth();
    void ClearIds();

    // Both wait for the drawing and return at once with what is there. Areas are cut to the target.
    Picture ReadPicture(PixelArea area) const;
    std::vector<uint32_t> ReadIds(PixelArea area) const; // the lowest row first

    static Picture ReadTexture(const Texture& texture, int layer);

    static DrawInto* current();
    int width() const { return size.x; }
    int height() const { return size.y; }
    const RenderTarget* target() const { return renderTarget; } // none: the window

private:
    void Select() const;

    const RenderTarget* renderTarget = nullptr;
    glm::ivec2 size;
    PixelArea area;
    DrawInto* outer;
};

} // namespace engine
