#pragma once

#include "engine/draw/RenderTarget.h"
#include "engine/draw/Sprite.h"

// Textures that many small pictures share, so that a list of them is drawn in one go.
class ThumbnailPages
{
public:
    static constexpr int side = 160; // of a picture, in pixels

    struct Place
    {
        std::shared_ptr<const engine::RenderTarget> page;
        engine::Rectangle viewport; // in shares of the page
        engine::Sprite picture;
    };
    Place Next();

private:
    static constexpr int gap = 4, row = 4, pageSide = row * (side + gap);

    std::shared_ptr<const engine::RenderTarget> page;
    int used = row * row; // of the page
};
