/*
 * Lays the values that an object may have for itself into an array of four-float vectors and
 * writes the GLSL that reads them back. The constructor gives each value its place; Pack and Code
 * both follow that list, so they agree on the layout. Floats that are left at `unset` make the
 * shader take the material's uniform.
 */
#include "engine/draw/ObjectValues.h"

#include "engine/base/Text.h"

namespace engine
{

const Vector4 ObjectValues::unset(-1e30f);

ObjectValues::ObjectValues(std::initializer_list<std::string_view> declarations)
{
    int next = 0;
    for (std::string_view declaration : declarations)
    {
        size_t space = declaration.find(' ');
        std::string type(declaration.substr(0, space));
        int floats = type == "float" ? 1 : type == "vec2" ? 2 : type == "vec3" ? 3 : 4;
        // "float", "vec2", "vec2" start at 0, 1 and 4: the last would need floats 3 and 4, so 3
        // stays empty. The 6 floats then take (6 + 3) / 4 = 2 vectors.
        if (next % 4 + floats > 4) // none lies across two vectors
            next += 4 - next % 4;
        list.push_back({type, std::string(declaration.substr(space + 1)), next, floats});
        next += floats;
    }
    count = (next + 3) / 4;
}

bool ObjectValues::Has(std::string_view name) const
{
    return std::any_of(list.begin(), list.end(), [&](const Value& value) { return value.name == name; });
}

void ObjectValues::Pack(const ShaderValues& values, std::span<Vector4> to) const
{
    assert(int(to.size()) >= count);
    std::fill(to.begin(), to.end(), unset);
    for (const Value& value : list)
    {
        const ShaderValue* own = values.Find(value.name);
        if (!own)
            continue;
        // Float 5 is the y of vector 1. A vector longer than declared is cut, so it can't run into
        // its neighbour.
        float* target = &to[value.first / 4][value.first % 4];
        std::visit(
            [&](const auto& given)
            {
                using T = std::decay_t<decltype(given)>;
                if constexpr (std::is_arithmetic_v<T>)
                    *target = float(given);
                else if constexpr (std::is_same_v<T, Vector2> || std::is_same_v<T, Vector3> ||
                                   std::is_same_v<T, Vector4>)
                    for (int i = 0; i < std::min<int>(value.count, T::length()); i++)
                        target[i] = given[i];
            },
            *own);
    }
}

// Each value is a uniform that the material sets; a macro of the same name chooses between it and the object's own.
std::string ObjectValues::Code(std::string_view name) const
{
    std::string code;
    for (const Value& value : list)
    {
        // A vec2 at float 5 reads as `name`1.yz.
        std::string own = fmt::format(
            "{}{}.{}", name, value.first / 4, std::string_view("xyzw").substr(value.first % 4, value.count));
        // The macro must follow the function, in whose body the name still means the uniform. Only
        // the first float is tested, with a limit well above -1e30 so that rounding doesn't
        // matter.
        code += fmt::format("uniform {0} {1};\n{0} Own{1}() {{ {0} own = {2}; return own{3} < -1e29 ? {1} : own; }}\n"
                            "#define {1} Own{1}()\n",
            value.type, value.name, own, value.count > 1 ? ".x" : "");
    }
    return code;
}

} // namespace engine
