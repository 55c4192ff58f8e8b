#pragma once

#include "engine/base/Math.h"
#include "engine/draw/GlHandle.h"

namespace engine
{

class Texture;

using ShaderValue = std::variant<float, int, Vector2, Vector3, Vector4, Matrix4, std::shared_ptr<const Texture>>;

// Values for shaders by their names there.
class ShaderValues
{
public:
    void Set(std::string_view name, ShaderValue value);
    void Set(std::string_view name, Color color) { Set(name, Vector4(color.r, color.g, color.b, color.a)); }
    void Remove(std::string_view name);
    const ShaderValue* Find(std::string_view name) const;
    template <typename T>
    T Get(std::string_view name, T otherwise = {}) const
    {
        const ShaderValue* value = Find(name);
        const T* typed = value ? std::get_if<T>(value) : nullptr;
        return typed ? *typed : otherwise;
    }

private:
    std::vector<std::pair<std::string, ShaderValue>> values;
};

// A program of the graphics card: GLSL ES 3.00 for the vertices and the pixels, without the version line.
// Each keyword is defined in both, so that one text serves several variants.
class Shader
{
public:
    Shader(std::string_view name, std::string_view vertexCode, std::string_view fragmentCode,
        const std::vector<std::string>& keywords = {});

    bool valid() const { return linked; } // a mistake in the code is logged; drawing with it shows nothing

    // Makes it the current program. Each value it names is taken from the first that has it: the sources in
    // their order, then the global ones; else it is zero, or white for a texture.
    void Use(std::initializer_list<const ShaderValues*> sources) const;

    static ShaderValues& globals(); // seen by every shader

    // A draw call can hold things with different textures: each says by `slot` which one `Texel(uv)` reads.
    static constexpr int slotCount = 8, firstSlot = 8;
    static const char* const texelCode;

private:
    struct Input
    {
        std::string name;
        int location;
        unsigned type;
        int unit; // of textures
    };

    GlHandle program{GlHandle::Kind::Program};
    bool linked = false;
    std::vector<Input> inputs;
};

} // namespace engine
