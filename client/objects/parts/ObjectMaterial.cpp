/*
 * Builds the sprite material of world objects from two pieces of shader text. Move shifts the
 * corners sideways by _Sway and corner.y and tints each place a little differently; with a _Sway
 * of 0 it does neither. Paint multiplies the pixel by _BaseCoat, lays _TopCoat over it by its
 * alpha, adds the highlight, thins what hides the followed figure and at last lets the sprite
 * appear from the ground up by _DissHeight.
 */
#include "client/objects/parts/ObjectMaterial.h"

#include "engine/draw/SpriteShader.h"

using engine::Vector4;

// Plants bend in the wind, which runs over the land in waves, and no two of a kind have quite the same green.
static const char* const move = R"(
uniform float _wave_time;

void Move(inout vec3 world, inout vec4 color)
{
    if (_Sway == 0.0)
        return;
    float place = dot(origin.xz, vec2(0.55, 0.3)), own = fract(dot(floor(origin.xz * 3.0), vec2(0.37, 0.59)));
    float gust = 0.6 + 0.4 * sin(_wave_time * 0.35 - place * 0.4);
    world.x += _Sway * corner.y * gust * (sin(_wave_time * 1.5 - place + own) + 0.4 * sin(_wave_time * 3.1 + own * 6.0));
    color.rgb *= mix(vec3(1.0, 0.97, 0.86), vec3(0.9, 0.99, 0.98), own);
})";

// Who appears is a figure of light at first, which takes on its colours from the feet up.
static const char* const paint = R"(
uniform float _wave_time;
uniform vec3 _Followed; // the feet of the one whom the camera follows

// What stands before that one and is taller than a bush lets him be seen.
float GivesWay()
{
    float inFront = (_Followed.z - _Followed.y) - (world.z - world.y);
    vec2 away = vec2(world.x - _Followed.x, (world.y + world.z - _Followed.y - _Followed.z) * 0.7 - 1.1);
    float near = smoothstep(1.15, 0.75, length(away / vec2(0.8, 1.1)));
    return 1.0 - 0.72 * near * smoothstep(0.2, 0.35, inFront) * smoothstep(0.55, 0.75, world.y);
}

vec4 Paint(vec2 uv, vec4 color)
{
    vec4 pixel = Texel(uv) * color;
    pixel.rgb *= _BaseCoat;
    float light = dot(pixel.rgb, vec3(0.3, 0.59, 0.11));
    pixel.rgb = mix(pixel.rgb, _TopCoat.rgb * light * 1.3, _TopCoat.a);

    pixel.rgb += (pixel.a - pixel.rgb) * (pixel.rgb * 0.6 + vec3(0.1, 0.06, 0.0)) * _Highlight; // pale things keep lines
    if (_GivesWay > 0.0)
        pixel *= GivesWay();
    float shown = (_DissHeight + 1.0) / 1.9;
    if (shown < 1.0)
    {
        const vec3 glow = vec3(1.0, 0.95, 0.74);
        float wave = 0.03 * sin(world.x * 17.0 + _wave_time * 5.0) + 0.02 * sin(world.x * 29.0 - _wave_time * 7.0);
        float inside = shown * 1.2 - 0.1 - clamp((world.y - _Ground) / 1.2, 0.0, 1.0) + wave;
        vec4 ghost = vec4(glow * (0.62 * pixel.a + 0.45 * light), pixel.a) * 0.65 * smoothstep(0.0, 0.2, shown);
        pixel.rgb = mix(pixel.rgb, glow * pixel.a, smoothstep(0.09, 0.03, inside));
        pixel = mix(ghost, pixel, smoothstep(-0.01, 0.01, inside));
    }
    return pixel;
})";

const std::shared_ptr<const engine::Material>& ObjectMaterial()
{
    // Made at the first call and shared from then on. As it is const, what differs between objects
    // has to come from the values of their renderers.
    static const std::shared_ptr<const engine::Material> material = []
    {
        auto made = std::make_shared<engine::Material>();
        made->name = "ObjectSpriteMaterial";
        // The shader texts use these names as they stand, so a name changed here must change there
        // and in the values below. _wave_time and _Followed are declared in the texts themselves.
        made->shader = std::make_shared<engine::SpriteShader>("objects", paint,
            engine::ObjectValues{"vec3 _BaseCoat", "float _Highlight", "vec4 _TopCoat", "float _DissHeight",
                "float _Ground", "float _Sway", "float _GivesWay"},
            std::vector<std::string>{}, move);
        // These values leave a sprite as it is drawn: white multiplies by one, and a clear top
        // coat covers nothing.
        made->values.Set("_BaseCoat", engine::Vector3(1));
        made->values.Set("_TopCoat", engine::Color::clear);
        // Paint makes (1 + 1) / 1.9 of this, about 1.05, and skips the fading, which begins below
        // 0.9. At -1 nothing of the sprite is left.
        made->values.Set("_DissHeight", 1.0f);
        made->values.Set("_Sway", 0.0f);
        made->values.Set("_GivesWay", 0.0f);
        made->values.Set("_Highlight", 0.0f);
        return made;
    }();
    return material;
}
