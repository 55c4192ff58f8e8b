#pragma once

#include "engine/draw/Graphics.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"

namespace engine
{

// The textures of one draw call; shaders read them with `Texel`.
class TextureSlots
{
public:
    // None when all are taken: draw, then begin again.
    std::optional<uint32_t> Find(const Texture& texture)
    {
        for (int i = 0; i < used; i++)
            if (slots[i] == &texture)
                return uint32_t(i);
        if (used == Shader::slotCount)
            return std::nullopt;
        slots[used] = &texture;
        return uint32_t(used++);
    }
    void Bind() const
    {
        for (int i = 0; i < used; i++)
            Graphics::Bind(Shader::firstSlot + i, *slots[i]);
    }
    void Clear() { used = 0; }

private:
    std::array<const Texture*, Shader::slotCount> slots{};
    int used = 0;
};

} // namespace engine
