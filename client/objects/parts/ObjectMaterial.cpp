#include "client/objects/parts/ObjectMaterial.h"

#include "engine/draw/SpriteShader.h"

using engine::Vector4;

// Fades from the feet on, with a glow where it begins.
static const char* const paint = R"(
vec4 Paint(vec2 uv, vec4 color)
{
    vec4 pixel = Texel(uv) * color;
    pixel.rgb *= _BaseCoat.rgb;
    float light = dot(pixel.rgb, vec3(0.3, 0.59, 0.11));
    pixel.rgb = mix(pixel.rgb, _TopCoat.rgb * light * 1.3, _TopCoat.a);

    float shown = (_DissHeight + 1.0) / 1.9;
    if (shown < 1.0)
    {
        float height = clamp((world.y - _Ground) / 1.2, 0.0, 1.0) * 0.75;
        float inside = shown * 1.1 - height;
        pixel.rgb = mix(vec3(0.81, 0.75, 0.95) * pixel.a, pixel.rgb, smoothstep(0.1, 0.3, inside));
        pixel *= smoothstep(0.0, 0.2, inside);
    }
    return pixel;
})";

const std::shared_ptr<const engine::Material>& ObjectMaterial()
{
    static const std::shared_ptr<const engine::Material> material = []
    {
        auto made = std::make_shared<engine::Material>();
        made->name = "ObjectSpriteMaterial";
        made->shader = std::make_shared<engine::SpriteShader>("objects", paint,
            engine::ObjectValues{"vec4 _BaseCoat", "vec4 _TopCoat", "float _DissHeight", "float _Ground"});
        made->values.Set("_BaseCoat", engine::Color::white);
        made->values.Set("_TopCoat", engine::Color::clear);
        made->values.Set("_DissHeight", 1.0f);
        return made;
    }();
    return material;
}
