#pragma once

#include "engine/base/Living.h"
#include "engine/draw/Sprite.h"
#include "engine/event/Connection.h"

// A small picture of a thing. Where its size doesn't matter, take it as the sprite that it is.
struct Thumbnail
{
    engine::Sprite picture;          // none when the thing has no picture
    engine::Vector2 worldSize{0, 0}; // half of its width and height in the world: small things are shown smaller
    operator const engine::Sprite&() const { return picture; }
};

// Small pictures of the things in the world, by the ids of their full names. Nobody waits for one: what isn't made yet
// comes over the next frames.
// "man~3" is a man with the looks that go with this hair code.
//     shown = thumbnails->Get(id, *this, [this](const engine::Sprite& picture) { image->sprite(picture); });
struct IThumbnails
{
    virtual ~IThumbnails() = default;

    // Calls at once when the picture is there, else as soon as it is, unless the connection or the one who waits has
    // ended by then. An object that has none gives an empty one.
    using Receiver = std::function<void(const Thumbnail& picture)>;
    [[nodiscard]] virtual engine::Connection Get(uint32_t fullNameId, const engine::Living& who, Receiver receiver) = 0;

    static IThumbnails* CurrentOrNone() { return current; }

protected:
    static inline IThumbnails* current = nullptr; // whoever makes them sets it
};
