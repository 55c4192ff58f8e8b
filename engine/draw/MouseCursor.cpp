/*
 * Turns sprites into mouse cursors of the window system. Show looks for a cursor already made for
 * the sprite's name and hot spot; otherwise Paint draws the sprite into a target of its own and
 * reads the pixels back for SDL. The cursors are kept until the window goes.
 */
#include "engine/draw/MouseCursor.h"

#include "engine/draw/Quads.h"
#include "engine/draw/RenderTarget.h"

#include <SDL.h>

namespace engine
{

namespace
{

// The cursors made so far. They go with the window.
struct Cursors
{
    using Cursor = std::unique_ptr<SDL_Cursor, decltype(&SDL_FreeCursor)>;
    std::map<std::tuple<std::string, int, int>, Cursor> made;

    SDL_Cursor* Get(const Sprite& sprite, glm::ivec2 hotSpot)
    {
        auto [place, isNew] = made.try_emplace({sprite.name(), hotSpot.x, hotSpot.y}, nullptr, &SDL_FreeCursor);
        // Sprites without a name all share one key, so a cursor found there may show another
        // picture and is made anew.
        if (isNew || sprite.name().empty()) // one made while the game runs
        {
            Picture picture = MouseCursor::Paint(sprite);
            // The surface only borrows these pixels, so the picture has to live until the cursor
            // is made.
            SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
                picture.pixels.data(), picture.width, picture.height, 32, picture.width * 4, SDL_PIXELFORMAT_RGBA32);
            place->second.reset(SDL_CreateColorCursor(surface, hotSpot.x, hotSpot.y));
            SDL_FreeSurface(surface);
        }
        return place->second.get(); // none where the window system has no cursors
    }
};

Sprite current;

} // namespace

const Sprite& MouseCursor::shown() { return current; }

void MouseCursor::Show(const Sprite& picture, Vector2 hotSpot)
{
    static WindowBound<Cursors> cursors;
    if (!cursors)
        cursors = std::make_unique<Cursors>();
    // Remembered even if no cursor can be made and the default one appears instead.
    current = picture;
    SDL_Cursor* cursor = picture ? cursors->Get(picture, glm::ivec2(hotSpot)) : nullptr;
    SDL_SetCursor(cursor ? cursor : SDL_GetDefaultCursor());
}

Picture MouseCursor::Paint(const Sprite& picture)
{
    // At least one pixel each way: a sprite 0.3 wide rounds to 0 and is raised to 1.
    glm::ivec2 size = glm::max(glm::ivec2(glm::round(picture.size())), 1);
    RenderTarget target(size.x, size.y);
    DrawInto into(target);
    into.Clear();
    Quads quads;
    quads.Begin(Quads::Pixels(size.x, size.y));
    quads.Add({{0, 0}, size}, picture.texture(), picture.uv());
    quads.End();
    return into.ReadPicture({0, 0, size.x, size.y});
}

} // namespace engine
