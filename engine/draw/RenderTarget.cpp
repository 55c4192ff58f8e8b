/*
 * Makes framebuffers from textures, keeps track of which one is drawn into, and reads pixels back.
 * Living DrawInto objects form a stack, linked by `outer` with `top` as the innermost; each keeps
 * its own area, and Select puts its framebuffer, viewport and scissor into the GL state. When one
 * ends, the one before selects itself again. They must therefore end in the reverse order of their
 * making, as local variables do.
 */
#include "engine/draw/RenderTarget.h"

#include "engine/draw/Gl.h"

namespace engine
{

namespace
{

// The innermost living DrawInto; null while there is none.
DrawInto* top = nullptr;

// Clamps both edges rather than the width: x = -10 with width 30 gives 0 to 20. An area wholly
// outside becomes empty, never negative, because the far edge is clamped to no less than the near
// one.
PixelArea Cut(PixelArea area, glm::ivec2 size)
{
    int left = std::clamp(area.x, 0, size.x), right = std::clamp(area.x + area.width, left, size.x);
    int bottom = std::clamp(area.y, 0, size.y), upper = std::clamp(area.y + area.height, bottom, size.y);
    return {left, bottom, right - left, upper - bottom};
}

} // namespace

RenderTarget::RenderTarget(int width, int height, TextureFormat format)
    : color(std::make_shared<Texture>(width, height, TextureSettings{format})),
      depth(std::make_shared<Texture>(width, height, TextureSettings{TextureFormat::Depth}))
{
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer.id());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, color->id(), 0);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_TEXTURE_2D, depth->id(), 0);
    assert(glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE);
    // Attaching needed this framebuffer bound, so the binding goes back to the target in use, or
    // to the window. A target may thus be made in the middle of drawing.
    glBindFramebuffer(GL_FRAMEBUFFER, top && top->target() ? top->target()->framebuffer.id() : 0);
}

void RenderTarget::CopyTo(const RenderTarget& other) const
{
    assert(width() == other.width() && height() == other.height());
    // Binds the other target for reading and drawing and turns the scissor off, which would also
    // cut a blit. The next line moves only the reading side back to this one.
    DrawInto into(other);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer.id());
    // GL allows no other filter than GL_NEAREST when depth or stencil is copied.
    glBlitFramebuffer(0, 0, width(), height(), 0, 0, width(), height(),
        GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT, GL_NEAREST);
}

// `size` is declared before `area` and so is ready when `area` is made from it.
DrawInto::DrawInto(const RenderTarget& target)
    : renderTarget(&target),
      size(target.width(), target.height()),
      area{0, 0, size.x, size.y},
      outer(std::exchange(top, this))
{
    Select();
}

DrawInto::DrawInto(int width, int height)
    : size(width, height), area{0, 0, width, height}, outer(std::exchange(top, this))
{
    Select();
}

DrawInto::~DrawInto()
{
    assert(top == this);
    top = outer;
    if (top)
        top->Select();
    else
    {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glDisable(GL_SCISSOR_TEST);
    }
}

DrawInto* DrawInto::current() { return top; }

void DrawInto::Select() const
{
    glBindFramebuffer(GL_FRAMEBUFFER, renderTarget ? renderTarget->framebuffer.id() : 0);
    glViewport(area.x, area.y, area.width, area.height);
    // The viewport doesn't limit glClear; the scissor does. It is needed only if the area is
    // smaller than the target.
    bool whole = area.width == size.x && area.height == size.y;
    (whole ? glDisable : glEnable)(GL_SCISSOR_TEST);
    glScissor(area.x, area.y, area.width, area.height);
}

void DrawInto::viewport(PixelArea value)
{
    area = value;
    Select();
}

void DrawInto::Clear(Color color)
{
    // glClear respects the write masks: if the last drawing had left depth writing off, the depth
    // would stay as it was.
    Graphics::Apply({.blend = Blend::None, .depthWrite = DepthWrite::On});
    // Targets hold colours multiplied with their alpha, so the clear colour has to match.
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void DrawInto::ClearDepth()
{
    Graphics::Apply({.blend = Blend::None, .depthWrite = DepthWrite::On});
    glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void DrawInto::ClearIds()
{
    ClearDepth();
    const GLuint none[4]{};
    // glClear takes a colour of floats, which isn't defined for integer textures. An id of 0 means
    // that nothing is there to pick.
    glClearBufferuiv(GL_COLOR, 0, none);
}

Picture DrawInto::ReadPicture(PixelArea area) const
{
    area = Cut(area, size);
    Picture picture(area.width, area.height);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    // GL gives the lowest row first.
    glReadPixels(area.x, area.y, area.width, area.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());

    // Back to the top row first and to colours that stand beside their alpha.
    for (int y = 0; y < picture.height / 2; y++)
        std::swap_ranges(&picture.at(0, y), &picture.at(0, y) + picture.width, &picture.at(0, picture.height - 1 - y));
    // Alpha 0 has no colour to recover and would divide by zero; 255 changes nothing. Half of
    // alpha is added for rounding: 64 at alpha 128 gives (16320 + 64) / 128 = 128. The minimum
    // catches parts larger than their alpha.
    for (Picture::Pixel& pixel : picture.pixels)
        if (pixel.a != 0 && pixel.a != 255)
        {
            auto divided = [&](uint8_t part) { return uint8_t(std::min(255, (part * 255 + pixel.a / 2) / pixel.a)); };
            pixel = {divided(pixel.r), divided(pixel.g), divided(pixel.b), pixel.a};
        }
    return picture;
}

Picture DrawInto::ReadTexture(const Texture& texture, int layer)
{
    assert(texture.format() == TextureFormat::Color);
    // Serves to set size and viewport and to restore the previous target at the end. Its window
    // framebuffer is replaced at once by the temporary one, which is made later and so is deleted
    // before that.
    DrawInto here(texture.width(), texture.height());
    GlHandle framebuffer(GlHandle::Kind::Framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer.id());
    if (texture.layers())
        glFramebufferTextureLayer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, texture.id(), 0, layer);
    else
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.id(), 0);
    return here.ReadPicture({0, 0, texture.width(), texture.height()});
}

std::vector<uint32_t> DrawInto::ReadIds(PixelArea area) const
{
    area = Cut(area, size);
    // Each pixel is read as four whole numbers, of which the first is the id.
    std::vector<glm::uvec4> pixels(size_t(area.width) * area.height);
    glReadPixels(area.x, area.y, area.width, area.height, GL_RGBA_INTEGER, GL_UNSIGNED_INT, pixels.data());
    std::vector<uint32_t> ids(pixels.size());
    std::transform(pixels.begin(), pixels.end(), ids.begin(), [](const glm::uvec4& pixel) { return pixel.x; });
    return ids;
}

} // namespace engine
