#pragma once

#include "engine/draw/Sprite.h"
#include "engine/event/Connection.h"

// Small pictures of the things in the world, by the ids of their full names. Nobody waits for one: what isn't made yet
// comes over the next frames.
//     shown = thumbnails->Get(id, [this](const engine::Sprite& picture) { image->sprite(picture); });
struct IThumbnails
{
    virtual ~IThumbnails() = default;

    // Calls at once when the picture is there, else as soon as it is, unless the connection has ended by then. An
    // object that has none gives an empty sprite.
    using Receiver = std::function<void(const engine::Sprite& picture)>;
    [[nodiscard]] virtual engine::Connection Get(uint32_t fullNameId, Receiver receiver) = 0;

    static IThumbnails* CurrentOrNone() { return current; }

protected:
    static inline IThumbnails* current = nullptr; // whoever makes them sets it
};
