#pragma once

#include "engine/draw/ShaderValues.h"

namespace engine
{

// The values of a shader that each object may have for itself without leaving the shared draw call. Declared as in
// GLSL: {"vec4 _BaseCoat", "float _DissHeight"}. What a renderer doesn't set is the material's.
class ObjectValues
{
public:
    static constexpr int forSprites = 3; // vectors that a sprite has room for
    static const Vector4 unset;

    ObjectValues() = default;
    ObjectValues(std::initializer_list<std::string_view> declarations);

    int vectors() const { return count; }
    bool Has(std::string_view name) const;
    void Pack(const ShaderValues& values, std::span<Vector4> to) const;

    // Code that makes the values known by their names. It finds the own ones as `name`0, `name`1 and so on.
    std::string Code(std::string_view name) const;

private:
    struct Value
    {
        std::string type, name;
        int first, count; // floats
    };
    std::vector<Value> list;
    int count = 0;
};

} // namespace engine
