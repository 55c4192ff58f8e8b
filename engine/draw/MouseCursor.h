#pragma once

#include "engine/draw/Sprite.h"

namespace engine
{

// The picture that follows the mouse.
//     MouseCursor::Show(Sprite::Find("ui/cursors/eat"), {16, 16});
class MouseCursor
{
public:
    // The hot spot is the pixel that points, from the upper left corner. Without a picture it is the system's arrow.
    static void Show(const Sprite& picture, Vector2 hotSpot = {0, 0});
    static const Sprite& shown();

    static Picture Paint(const Sprite& picture); // its pixels, in the size in which the sprite is meant to be seen
};

} // namespace engine
