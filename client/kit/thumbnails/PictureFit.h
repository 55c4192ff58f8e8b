#pragma once

#include "engine/ui/Element.h"

// How large a thing is shown in its frame: small ones a little smaller than the rest.
struct PictureFit
{
    static void SetupAnchors(engine::Element& picture, engine::Vector2 worldSize)
    {
        float larger = std::max(worldSize.x, worldSize.y);
        float share = larger < 1 ? ProgressiveScale(larger, worldSize.x / worldSize.y) : 1;
        engine::Vector2 rim((1 - share) / 2);
        picture.anchors({rim, 1.f - rim});
        picture.offset({0, 0});
    }
    static float ProgressiveScale(float size, float aspect)
    {
        bool squarish = aspect > 0.7f && aspect < 1.5f;
        float scale = 0.85f + 0.15f * size;
        return squarish && size < 1 ? scale * scale : 1;
    }
};
