#pragma once

#include "engine/text/TextLayout.h"

namespace engine
{

class Quads;
class Texture;

// The atlas pages on the graphics card: the one place where texts meet drawing. One for each atlas and window.
//     layout.Fit(rectangle, pixelsPerUnit); // all layouts first, so that new glyphs go over in one piece
//     textures.Update();
//     quads.Add(quad.area, textures.page(quad.page), quad.texture, quad.color);
class GlyphTextures
{
public:
    explicit GlyphTextures(GlyphAtlas& atlas);
    ~GlyphTextures();

    void Update(); // copies the glyphs that are new since the last call
    const Texture& page(int number) const { return *pages[size_t(number)]; }

private:
    GlyphAtlas& atlas;
    std::vector<std::unique_ptr<Texture>> pages;
    std::vector<std::byte> rows; // kept for its memory
};

} // namespace engine
