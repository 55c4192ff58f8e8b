#include "engine/draw/ObjectValues.h"

#include "engine/base/Text.h"

namespace engine
{

static constexpr float unset = -1e30f;
const ObjectValues::Packed ObjectValues::none{Vector4(unset), Vector4(unset), Vector4(unset)};

ObjectValues::ObjectValues(std::initializer_list<std::string_view> declarations)
{
    int next = 0;
    for (std::string_view declaration : declarations)
    {
        size_t space = declaration.find(' ');
        std::string type(declaration.substr(0, space));
        int count = type == "float" ? 1 : type == "vec2" ? 2 : type == "vec3" ? 3 : 4;
        if (next % 4 + count > 4) // none lies across two vectors
            next += 4 - next % 4;
        list.push_back({type, std::string(declaration.substr(space + 1)), next, count});
        next += count;
    }
    if (next > 12)
        throw std::length_error("A sprite has room for three vectors of its own values");
}

ObjectValues::Packed ObjectValues::Pack(const ShaderValues& values) const
{
    Packed packed = none;
    for (const Value& value : list)
    {
        const ShaderValue* own = values.Find(value.name);
        if (!own)
            continue;
        float* target = &packed[value.first / 4][value.first % 4];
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
    return packed;
}

std::string ObjectValues::Place(const Value& value)
{
    return fmt::format("{}.{}", value.first / 4, std::string_view("xyzw").substr(value.first % 4, value.count));
}

std::string ObjectValues::VertexDeclarations() const
{
    std::string code = "layout(location = 6) in vec4 own0;\nlayout(location = 7) in vec4 own1;\n"
                       "layout(location = 8) in vec4 own2;\nflat out vec4 object0, object1, object2;\n";
    for (const Value& value : list)
        code += fmt::format("uniform {} {};\n", value.type, value.name);
    return code;
}

std::string ObjectValues::VertexAssignments() const
{
    std::string code = "object0 = own0; object1 = own1; object2 = own2;\n";
    for (const Value& value : list)
    {
        std::string place = Place(value), first = place.substr(0, 3);
        code += fmt::format("if (own{} < -1e29) object{} = {};\n", first, place, value.name);
    }
    return code;
}

std::string ObjectValues::PixelDeclarations() const
{
    std::string code = "flat in vec4 object0, object1, object2;\n";
    for (const Value& value : list)
        code += fmt::format("#define {} object{}\n", value.name, Place(value));
    return code;
}

} // namespace engine
