#pragma once

#include "engine/text/GlyphTextures.h"

namespace engine
{

// The font of the user interface and its glyphs, shared by all texts.
class Fonts
{
public:
    static GlyphAtlas& atlas();
    static GlyphTextures& textures(); // of the open window
};

} // namespace engine
