/*
 * Keeps one font and one glyph atlas, both made at the first call, and hands out textures over
 * that atlas through OnePerWindow.
 */
#include "engine/ui/Fonts.h"

#include "engine/draw/Graphics.h"

namespace engine
{

static const char* const fontFile = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";

GlyphAtlas& Fonts::atlas()
{
    static std::unique_ptr<Font> font = Font::Load(fontFile);
    static GlyphAtlas atlas(*font);
    return atlas;
}

GlyphTextures& Fonts::textures()
{
    struct Shared : GlyphTextures
    {
        Shared() : GlyphTextures(Fonts::atlas()) {}
    };
    return OnePerWindow<Shared>();
}

} // namespace engine
