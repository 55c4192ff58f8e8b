/*
 * Keeps values for shaders in a list of names and variants, where Set replaces a name it finds and
 * Get offers a fallback.
 */
#pragma once

#include "engine/base/Math.h"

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
    // The pointer holds only until the next Set or Remove, which can move the entries.
    const ShaderValue* Find(std::string_view name) const;
    template <typename T>
    T Get(std::string_view name, T otherwise = {}) const
    {
        const ShaderValue* value = Find(name);
        // Nothing is converted: a stored int asked for as float gives the fallback.
        const T* typed = value ? std::get_if<T>(value) : nullptr;
        return typed ? *typed : otherwise;
    }

private:
    std::vector<std::pair<std::string, ShaderValue>> values;
};

} // namespace engine
