#pragma once

#include "engine/draw/ShaderValues.h"

namespace engine
{

// The values of a shader that each sprite may have for itself without leaving the shared draw call. Declared as in
// GLSL: {"vec4 _BaseCoat", "float _DissHeight"}; three vec4 in all. What a renderer doesn't set is the material's.
class ObjectValues
{
public:
    using Packed = std::array<Vector4, 3>;
    static const Packed none;

    ObjectValues() = default;
    ObjectValues(std::initializer_list<std::string_view> declarations);

    Packed Pack(const ShaderValues& values) const;

    // For the code of the shaders: the vertices choose between own and shared values, the pixels read them by name.
    std::string VertexDeclarations() const;
    std::string VertexAssignments() const;
    std::string PixelDeclarations() const;

private:
    struct Value
    {
        std::string type, name;
        int first, count; // floats
    };
    static std::string Place(const Value& value);
    std::vector<Value> list;
};

} // namespace engine
