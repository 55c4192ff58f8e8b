/*
 * Deals out square places on a page, row by row, and starts a new page when one is full.
 */
#include "client/objects/thumbnails/ThumbnailPages.h"

ThumbnailPages::Place ThumbnailPages::Next()
{
    if (used == row * row)
    {
        page = std::make_shared<engine::RenderTarget>(pageSide, pageSide);
        engine::DrawInto(*page).Clear();
        used = 0;
    }
    // With used at 5 this is column 1, row 1: pixels 164 to 324 of 656 both ways.
    engine::Vector2 corner = engine::Vector2(used % row, used / row) * float(side + gap);
    engine::Rectangle pixels{corner, corner + float(side)};
    used++;
    return {page, {pixels.min / float(pageSide), pixels.max / float(pageSide)},
        engine::Sprite(page->colorTexture(), 1).Part(pixels)};
}
